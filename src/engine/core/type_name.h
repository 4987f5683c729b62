#pragma once

#include <string>
#include <typeinfo>
#include <vector>

namespace Engine {

/// Full name of a type with '.' between namespaces, as it stands in messages, files and log lines.
const std::string& TypeName(const std::type_info& type);
/// The same without its namespaces.
const std::string& ShortTypeName(const std::type_info& type);

/// The classes that a class derives from directly.
std::vector<const std::type_info*> BasesOf(const std::type_info& type);

template <class T>
const std::string& TypeName() {
    return TypeName(typeid(T));
}
template <class T>
const std::string& ShortTypeName() {
    return ShortTypeName(typeid(T));
}

}    // namespace Engine

using Engine::ShortTypeName;
using Engine::TypeName;
