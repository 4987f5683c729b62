#pragma once

#include "engine/render/sprite_atlas.h"

namespace Client {

/// Brings the atlases that pictures turn out to lie on, out of the bundles, as long as it lives.
class SpriteAtlasLateLoader final : public Object {
public:
    static constexpr const char* SPRITE_ATLAS_PATH_FORMAT = "Assets/AssetBundles/Atlases/{0}.spriteatlas";

    SpriteAtlasLateLoader();

private:
    void HandleAtlasRequested(const std::string& atlasName, const Callback<const Ref<SpriteAtlas>&>& callback);
};

}    // namespace Client
