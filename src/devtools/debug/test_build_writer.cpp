/*
 * Loads the XML file and saves it back to the same path; when loading yields nothing, nothing is
 * written.
 */
#include "devtools/debug/test_build_writer.h"

#include "engine/platform/files.h"
#include "foundation/files/xml_manager.h"

namespace TestBuildWriter {

std::string PathToXML() { return Engine::PersistentFolder() + "/testxml.xml"; }

void Write() {
    if (const auto data = XMLManager::LoadXMLData(PathToXML())) XMLManager::SaveDataToXML(PathToXML(), *data);
}

}    // namespace TestBuildWriter
