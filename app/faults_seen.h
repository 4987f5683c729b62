#pragma once

#include <string>
#include <vector>

/// What is wrong with the open windows as they are now, a line each: texts that do not fit, are too small to read or
/// lie on one another, and buttons of the newest window that something covers.
std::vector<std::string> FaultsSeen();
