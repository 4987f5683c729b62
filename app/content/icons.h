#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/render/picture.h"

/// Every small picture of the interface: items, coins, chests, signs, rooms.
struct IconList {
    struct Entry {
        std::string Path;    // as the game asks for it
        std::function<Ref<Picture>()> Paint;
    };
    std::vector<Entry> Entries;

    /// The path without folder and ending that all have in common.
    void Add(const std::string& path, std::function<Ref<Picture>()> paint) {
        Entries.push_back({"Assets/AssetBundles/Textures/" + path + ".png", std::move(paint)});
    }
};

IconList AllIcons();
