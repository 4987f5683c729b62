#pragma once

#include <string>

namespace Client {

/// Labels draw letters from left to right. This turns each line of a Hebrew or an Arabic text round, with its letters
/// in the shapes that they have beside each other; any other text stays as it is. Such a text breaks its lines itself
/// and holds no foreign words.
std::string InDisplayOrder(const std::string& text);

}    // namespace Client
