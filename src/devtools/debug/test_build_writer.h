#pragma once

#include <string>

/// Rewrites a developer's XML file in the game's own layout.
namespace TestBuildWriter {

std::string PathToXML();
void Write();

}    // namespace TestBuildWriter
