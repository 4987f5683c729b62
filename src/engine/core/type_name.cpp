#include "engine/core/type_name.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <mutex>
#include <typeindex>
#include <unordered_map>

namespace Engine {
namespace {

struct Names {
    std::string Full;
    std::string Short;
};

Names ReadNames(const std::type_info& type) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);

    Names names;
    names.Full = status == 0 ? text.get() : type.name();
    for (std::size_t at; (at = names.Full.find("::")) != std::string::npos;) names.Full.replace(at, 2, ".");

    const std::size_t arguments = names.Full.find('<');
    const std::size_t dot = names.Full.rfind('.', arguments);
    names.Short = dot == std::string::npos ? names.Full : names.Full.substr(dot + 1);
    return names;
}

const Names& NamesOf(const std::type_info& type) {
    static std::mutex mutex;
    static std::unordered_map<std::type_index, Names> known;    // references stay valid while it grows

    std::lock_guard lock(mutex);
    auto found = known.find(type);
    if (found == known.end()) found = known.emplace(type, ReadNames(type)).first;
    return found->second;
}

}    // namespace

const std::string& TypeName(const std::type_info& type) { return NamesOf(type).Full; }
const std::string& ShortTypeName(const std::type_info& type) { return NamesOf(type).Short; }

std::vector<const std::type_info*> BasesOf(const std::type_info& type) {
    if (const auto* single = dynamic_cast<const abi::__si_class_type_info*>(&type)) return {single->__base_type};

    std::vector<const std::type_info*> bases;
    if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
        for (unsigned i = 0; i < several->__base_count; ++i) bases.push_back(several->__base_info[i].__base_type);
    }
    return bases;
}

}    // namespace Engine
