#pragma once

#include <string>
#include <string_view>

/// What is left behind when the program breaks down: what was noted, the last lines of the log, and the calls that led
/// there. A program that ends as it should leaves nothing.
namespace Engine::CrashReport {

/// Listens from here on, and gives the report of an earlier run that lies in the file; empty when there is none.
std::string Open(const std::string& file);
void Note(std::string_view name, std::string_view value);    // a later value replaces the one before

}    // namespace Engine::CrashReport
