#pragma once

#include <string>

namespace Engine {

/// The calls that led here, innermost first, one a line: the function where it is known, else the
/// program and the place in it. Takes some microseconds.
std::string StackTrace(int skipped = 0);

}    // namespace Engine
