#pragma once

#include <optional>
#include <string>

/// Downloaded bundles, on disk for the next start. The hash is the MD5 of the bundle's file.
namespace Engine::BundleCache {

bool IsVersionCached(const std::string& name, const std::string& hash);
std::optional<std::string> Read(const std::string& name, const std::string& hash);
void Keep(const std::string& name, const std::string& hash, const std::string& data);    // instead of older versions
void Drop(const std::string& name);

}    // namespace Engine::BundleCache
