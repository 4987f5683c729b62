#include "foundation/config/player_storage.h"

#include "engine/platform/key_value_store.h"
#include "engine/platform/system.h"
#include "foundation/config/stored_names.h"

namespace {

constexpr char ItemEnd = '|';

void SaveIf(bool saveImmediately) {
    if (saveImmediately) Preferences().Flush();
}

}    // namespace

namespace PlayerStorage {

std::int32_t GetInt(std::string_view key, std::int32_t defaultValue) { return Preferences().GetInt(key, defaultValue); }
void SetInt(std::string_view key, std::int32_t value, bool saveImmediately) {
    Preferences().SetInt(key, value);
    SaveIf(saveImmediately);
}
float GetFloat(std::string_view key, float defaultValue) { return Preferences().GetFloat(key, defaultValue); }
void SetFloat(std::string_view key, float value, bool saveImmediately) {
    Preferences().SetFloat(key, value);
    SaveIf(saveImmediately);
}
std::string GetString(std::string_view key, std::string_view defaultValue) {
    return Preferences().GetString(key, defaultValue);
}
void SetString(std::string_view key, std::string value, bool saveImmediately) {
    Preferences().SetString(key, std::move(value));
    SaveIf(saveImmediately);
}

bool GetBool(std::string_view key, bool byDefault) { return GetInt(key, byDefault) == 1; }
void SetBool(std::string_view key, bool value, bool saveImmediately) { SetInt(key, value, saveImmediately); }

std::vector<std::string> GetList(std::string_view key) {
    const std::string text = GetString(key);
    std::vector<std::string> items;
    if (text.empty()) return items;
    for (std::size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
        end = text.find(ItemEnd, start);
        items.push_back(text.substr(start, end - start));
    }
    return items;
}
void SetList(std::string_view key, const std::vector<std::string>& value, bool saveImmediately) {
    std::string text;
    for (const std::string& item : value) {
        if (&item != &value.front()) text += ItemEnd;
        text += item;
    }
    SetString(key, text, saveImmediately);
}

bool HasKey(std::string_view key) { return Preferences().Has(key); }
void DeleteKey(std::string_view key) {
    Preferences().Delete(key);
    Save();
}
void DeleteAll() {
    Preferences().DeleteAll();
    Save();
    for (std::string_view token : {Game::Vocabulary::FB_TOKEN, std::string_view(DeviceToken)})
        ProtectedStore().Delete(token);
    ProtectedStore().Flush();
}
void Save() { Preferences().Flush(); }

std::string GetToken(std::string_view name) {
    if (name == DeviceToken && !ProtectedStore().Has(name)) return DeviceIdentifier();
    return ProtectedStore().GetString(name);
}
void SetToken(std::string_view name, const std::string& value) {
    if (ProtectedStore().Has(name) && ProtectedStore().GetString(name) == value) return;
    ProtectedStore().SetString(name, value);
    ProtectedStore().Flush();
}

}    // namespace PlayerStorage
