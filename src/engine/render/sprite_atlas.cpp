#include "engine/render/sprite_atlas.h"

#include <algorithm>

#include "engine/core/json.h"
#include "engine/scene/catalogue.h"

namespace Engine {
namespace {

Ref<SpriteAtlas> LoadAtlas(const std::string& path) {
    const auto file = FindContent(path);
    return file ? FromJson<SpriteAtlas>(file->Read().Bytes) : nullptr;
}

/// A sprite of an atlas that is asked for late, or else the whole of a picture.
Ref<Sprite> LoadSprite(const std::string& path) {
    const auto file = FindContent(path);
    if (const auto atlasName = file ? SpriteAtlas::NameIn(file->Read().Bytes) : std::nullopt) {
        Ref<Sprite> sprite;
        SpriteAtlas::Requested().Raise(*atlasName, Bind([&](const Ref<SpriteAtlas>& atlas) {
            if (atlas) sprite = atlas->GetSprite(path);
        }));
        return sprite;
    }
    const Ref<Picture> picture = Catalogue::Load<Picture>(path);
    if (!picture) return nullptr;
    picture->IsShrunkSmoothly = true;
    return Make<Sprite>(picture, Rect{{0, 0}, {float(picture->Width), float(picture->Height)}});
}

const struct RegisterSprites {
    RegisterSprites() {
        Catalogue::AddLoader<SpriteAtlas>(LoadAtlas);
        Catalogue::AddLoader<Sprite>(LoadSprite);
    }
} Registered;

}    // namespace

Ref<Sprite> SpriteAtlas::GetSprite(std::string_view path) const {
    const auto place = std::ranges::find(Places, path, &AtlasPlace::Path);
    const Ref<Engine::Picture> picture = Catalogue::Load<Engine::Picture>(Picture);
    if (place == Places.end() || !picture) return nullptr;
    picture->IsShrunkSmoothly = true;
    const Rect whole{{0, 0}, {float(picture->Width), float(picture->Height)}};
    const Rect area = Rect::FromSize({float(place->X), float(place->Y)}, {float(place->Width), float(place->Height)});
    const bool isInside = area.Min.X >= 0 && area.Min.Y >= 0 && area.Max.X <= whole.Max.X && area.Max.Y <= whole.Max.Y;
    return Make<Sprite>(picture, isInside ? area : whole);    // a damaged picture may be smaller
}

Event<const std::string&, const Callback<const Ref<SpriteAtlas>&>&>& SpriteAtlas::Requested() {
    static Event<const std::string&, const Callback<const Ref<SpriteAtlas>&>&> requested;
    return requested;
}

constexpr std::string_view NoteStart = "on the atlas ";

std::string SpriteAtlas::Note(const std::string& atlasName) { return NoteStart.data() + atlasName; }
std::optional<std::string> SpriteAtlas::NameIn(std::string_view file) {
    return file.starts_with(NoteStart) ? std::optional(std::string(file.substr(NoteStart.size()))) : std::nullopt;
}

}    // namespace Engine

using namespace Engine;
RECORDS((AtlasPlace), (SpriteAtlas))
