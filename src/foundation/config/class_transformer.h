#pragma once

#include <map>
#include <string>

#include "engine/core/describe.h"

/// A record of plain values as names and texts, and back.
namespace ClassTransformer {

std::map<std::string, std::string> ClassToDictionary(const Engine::RecordTable& table, const void* record);
/// An entry that its member cannot hold is logged, and the others are still set.
void DictionaryToClass(const Engine::RecordTable& table, void* record, const std::map<std::string, std::string>& info);

template <class T>
std::map<std::string, std::string> ClassToDictionary(const T& record) {
    return ClassToDictionary(Engine::TableOf<T>(), &record);
}
template <class T>
void DictionaryToClass(T& record, const std::map<std::string, std::string>& info) {
    DictionaryToClass(Engine::TableOf<T>(), &record, info);
}

}    // namespace ClassTransformer
