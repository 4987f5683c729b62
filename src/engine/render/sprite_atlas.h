#pragma once

#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/event.h"
#include "engine/render/picture.h"

namespace Engine {

/// Where one small picture lies on the large one, in pixels.
struct AtlasPlace {
    FIELDS((Path, std::string), (X, std::int32_t), (Y, std::int32_t), (Width, std::int32_t), (Height, std::int32_t))
};

/// Small pictures that are often seen together, on one large picture: they are drawn at one go. The package holds one
/// where the open content has the single pictures; the game goes on asking for those.
class SpriteAtlas : public Record {
public:
    FIELDS((Picture, std::string), (Places, std::vector<AtlasPlace>))

    Ref<Sprite> GetSprite(std::string_view path) const;    // none when it is not on it

    /// Raised when somebody asks for a picture of an atlas that the program does not have yet: its name, and who takes
    /// it. It may be handed over at once or not at all.
    static Event<const std::string&, const Callback<const Ref<SpriteAtlas>&>&>& Requested();

    /// Lies in the content in the place of a picture that is on this atlas.
    static std::string Note(const std::string& atlasName);
    static std::optional<std::string> NameIn(std::string_view file);    // none: it is no such note
};

}    // namespace Engine

using Engine::SpriteAtlas;
