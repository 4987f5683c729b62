#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// What the game keeps on the device between runs, apart from files. With `saveImmediately` it reaches
/// the disk at once, else with the next save.
namespace PlayerStorage {

std::int32_t GetInt(std::string_view key, std::int32_t defaultValue = 0);
void SetInt(std::string_view key, std::int32_t value, bool saveImmediately = false);
float GetFloat(std::string_view key, float defaultValue = 0);
void SetFloat(std::string_view key, float value, bool saveImmediately = false);
std::string GetString(std::string_view key, std::string_view defaultValue = {});
void SetString(std::string_view key, std::string value, bool saveImmediately = false);
bool GetBool(std::string_view key, bool byDefault);    // true only for a stored 1
void SetBool(std::string_view key, bool value, bool saveImmediately = false);
std::vector<std::string> GetList(std::string_view key);    // items hold no '|'
void SetList(std::string_view key, const std::vector<std::string>& value, bool saveImmediately = false);

bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);
void DeleteAll();    // the tokens too
void Save();

// Login tokens lie apart, in a file that only the owner can read, and are saved at once.
inline constexpr const char* DeviceToken = "deviceToken";    // the device's own identifier until one is stored
std::string GetToken(std::string_view name);
void SetToken(std::string_view name, const std::string& value);

}    // namespace PlayerStorage
