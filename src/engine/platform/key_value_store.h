#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "engine/platform/files.h"

namespace Engine {

/// Numbers and texts under text keys, kept in one file. A key holds one kind of value; asking for a
/// missing one, or for another kind, gives the caller's default. Changes are seen at once and reach
/// the disk with the next Flush. Main thread only. What only the owner may read is kept twice: it tells who the player
/// is.
class KeyValueStore {
public:
    explicit KeyValueStore(std::string path, Files::Access access = Files::Access::Anybody);

    std::int32_t GetInt(std::string_view key, std::int32_t otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetString(std::string_view key, std::string_view otherwise = {}) const;
    void SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value);    // what is no finite number counts as missing
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }

    bool Has(std::string_view key) const { return _values.contains(key); }
    void Delete(std::string_view key);
    void DeleteAll();

    /// False when the disk refuses; the values stay here and the next Flush tries again.
    bool Flush();

private:
    using Value = std::variant<std::int32_t, float, std::string>;

    void Parse(const std::string& text);
    void KeepSecond(const std::string& text) const;
    void ReadSecond();
    void Set(std::string_view key, Value value);

    std::string _path;
    Files::Access _access;
    std::map<std::string, Value, std::less<>> _values;
    bool _isOutOfReach = false;    // there is a file that could not be opened; it is never written over
    bool _isChanged = false;
    bool _hasFailed = false;    // and said so
};

/// Both lie in the persistent folder of the moment.
KeyValueStore& Preferences();
KeyValueStore& ProtectedStore();    // secrets; never put one into a log line

}    // namespace Engine

using Engine::KeyValueStore;
using Engine::Preferences;
using Engine::ProtectedStore;
