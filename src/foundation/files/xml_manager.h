#pragma once

#include <map>
#include <optional>
#include <string>
#include <variant>

/// Flat XML files: names and their texts below one root.
namespace XMLManager {

/// A text, or names and values of its own.
struct Value;
using Values = std::map<std::string, Value>;
struct Value {
    std::variant<std::string, Values> Content;
};

/// None for an empty path or a file that cannot be read.
std::optional<std::map<std::string, std::string>> LoadXMLData(const std::string& pathToFileWithName);
/// Keeps the root of a file that is there, and nothing else of it.
bool SaveDataToXML(const std::string& pathToFileWithName, const Values& data);
bool SaveDataToXML(const std::string& pathToFileWithName, const std::map<std::string, std::string>& data);

}    // namespace XMLManager
