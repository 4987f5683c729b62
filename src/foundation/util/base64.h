#pragma once

#include <string>
#include <string_view>

std::string ToBase64(std::string_view data);
