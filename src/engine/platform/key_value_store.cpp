#include "engine/platform/key_value_store.h"

#include <boost/json.hpp>
#include <cmath>
#include <filesystem>
#include <memory>

#include "engine/core/log.h"

namespace Engine {
namespace {

constexpr const char* Second = ".second";

template <class T, class Values>
T ValueOr(const Values& values, std::string_view key, T otherwise) {
    const auto found = values.find(key);
    if (found == values.end()) return otherwise;
    const T* value = std::get_if<T>(&found->second);
    return value ? *value : otherwise;
}

/// The store of this name in the present persistent folder, opened anew when the folder has changed.
KeyValueStore& StoreNamed(const char* name, Files::Access access, std::unique_ptr<KeyValueStore>& store,
                          std::string& openPath) {
    const std::string path = PersistentFolder() + "/" + name;
    if (!store || path != openPath) {
        store = std::make_unique<KeyValueStore>(path, access);
        openPath = path;
    }
    return *store;
}

}    // namespace

KeyValueStore::KeyValueStore(std::string path, Files::Access access) : _path(std::move(path)), _access(access) {
    std::optional<std::string> text;
    try {
        text = Files::Read(_path);
    } catch (const std::exception& error) {
        _isOutOfReach = true;
        LogError("platform",
                 "stored values are out of reach; they stay as they are, and this run keeps nothing: ", error.what());
    }
    if (_isOutOfReach) return;
    if (!text) ReadSecond();
    if (!text) return;

    try {
        Parse(*text);
        KeepSecond(*text);
    } catch (const std::exception& error) {
        _values.clear();
        std::error_code ignored;
        std::filesystem::rename(_path, _path + ".damaged", ignored);
        ReadSecond();
        LogError("platform", "stored values cannot be read", _values.empty() ? " and begin anew" : " but once more",
                 "; the old file is kept beside: ", error.what());
    }
}

void KeyValueStore::KeepSecond(const std::string& text) const {
    if (_access != Files::Access::OwnerOnly) return;
    try {
        if (Files::Read(_path + Second) != text) Files::Write(_path + Second, text, _access);
    } catch (const std::exception&) {    // the first one is there
    }
}
void KeyValueStore::ReadSecond() {
    if (_access != Files::Access::OwnerOnly) return;
    try {
        Parse(Files::Read(_path + Second).value_or("{}"));
    } catch (const std::exception&) {
        _values.clear();
    }
    _isChanged = !_values.empty();
    Flush();
}

std::int32_t KeyValueStore::GetInt(std::string_view key, std::int32_t otherwise) const {
    return ValueOr(_values, key, otherwise);
}
float KeyValueStore::GetFloat(std::string_view key, float otherwise) const { return ValueOr(_values, key, otherwise); }
std::string KeyValueStore::GetString(std::string_view key, std::string_view otherwise) const {
    return ValueOr(_values, key, std::string(otherwise));
}

void KeyValueStore::SetFloat(std::string_view key, float value) {
    std::isfinite(value) ? Set(key, value) : Delete(key);
}
void KeyValueStore::Set(std::string_view key, Value value) {
    _values.insert_or_assign(std::string(key), std::move(value));
    _isChanged = true;
}
void KeyValueStore::Delete(std::string_view key) {
    const auto found = _values.find(key);
    if (found == _values.end()) return;
    _values.erase(found);
    _isChanged = true;
}
void KeyValueStore::DeleteAll() {
    _isChanged |= !_values.empty();
    _values.clear();
}

void KeyValueStore::Parse(const std::string& text) {
    boost::json::parse_options options;
    options.allow_invalid_utf8 = true;    // a text is kept as it was given
    const boost::json::value all = boost::json::parse(text, {}, options);
    for (const auto& [key, value] : all.as_object()) {
        if (value.is_int64())
            _values.emplace(key, static_cast<std::int32_t>(value.get_int64()));
        else if (value.is_double())
            _values.emplace(key, static_cast<float>(value.get_double()));
        else
            _values.emplace(key, std::string(value.as_string()));
    }
}

bool KeyValueStore::Flush() {
    if (!_isChanged) return true;
    if (_isOutOfReach) return false;

    boost::json::object all;
    for (const auto& [key, value] : _values)
        std::visit([&written = all[key]](const auto& plain) { written = plain; }, value);
    try {
        const std::string text = boost::json::serialize(all);
        Files::Write(_path, text, _access);
        KeepSecond(text);
    } catch (const std::exception& error) {
        if (!_hasFailed) LogError("platform", "stored values do not reach the disk and stay in memory: ", error.what());
        _hasFailed = true;
        return false;
    }
    _isChanged = _hasFailed = false;
    return true;
}

KeyValueStore& Preferences() {
    static std::unique_ptr<KeyValueStore> store;
    static std::string path;
    return StoreNamed("preferences.json", Files::Access::Anybody, store, path);
}
KeyValueStore& ProtectedStore() {
    static std::unique_ptr<KeyValueStore> store;
    static std::string path;
    return StoreNamed("protected.json", Files::Access::OwnerOnly, store, path);
}

}    // namespace Engine
