# game_library(NAME FOLDERS a b … [EXCEPT c …] [USES lib …] [REGISTERS])
#
# One library from every source below the folders (relative to src/), without those below EXCEPT.
# USES names the libraries whose headers it may include: a call in the wrong direction does not link.
# REGISTERS marks a library whose files register views, builders or record tables by themselves:
# programs take all of it, also what nothing calls by name.
function(game_library name)
    cmake_parse_arguments(ARG "REGISTERS" "" "FOLDERS;EXCEPT;USES" ${ARGN})
    set(sources)
    set(headers)
    foreach(folder IN LISTS ARG_FOLDERS)
        set(root ${PROJECT_SOURCE_DIR}/src/${folder})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${root}/*.cpp)
        list(APPEND sources ${found})
        file(GLOB_RECURSE found CONFIGURE_DEPENDS ${root}/*.h)
        list(APPEND headers ${found})
    endforeach()
    foreach(folder IN LISTS ARG_EXCEPT)
        list(FILTER sources EXCLUDE REGEX "/src/${folder}/")
        list(FILTER headers EXCLUDE REGEX "/src/${folder}/")
    endforeach()

    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${PROJECT_SOURCE_DIR}/src)
    target_link_libraries(${name} PUBLIC ${ARG_USES})
    target_sources(${name} PUBLIC FILE_SET HEADERS BASE_DIRS ${PROJECT_SOURCE_DIR}/src FILES ${headers})
    if(ARG_REGISTERS)
        set_property(GLOBAL APPEND PROPERTY REGISTERING_LIBRARIES ${name})
    endif()
endfunction()

# A program that takes the registering libraries whole.
function(game_program name)
    cmake_parse_arguments(ARG "" "" "SOURCES;USES" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    target_link_libraries(${name} PRIVATE ${ARG_USES})
    get_property(registering GLOBAL PROPERTY REGISTERING_LIBRARIES)
    list(JOIN registering "," names)
    set_property(TARGET ${name} PROPERTY LINK_LIBRARY_OVERRIDE "WHOLE_ARCHIVE,${names}")
endfunction()
