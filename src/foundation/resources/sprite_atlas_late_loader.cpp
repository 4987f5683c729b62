/*
 * Answers requests for sprite atlases by loading them through ResourceSystem.
 */
#include "foundation/resources/sprite_atlas_late_loader.h"

#include "foundation/resources/resource_system.h"
#include "foundation/util/format.h"

namespace Client {

SpriteAtlasLateLoader::SpriteAtlasLateLoader() {
    SpriteAtlas::Requested().Attach(Bind<&SpriteAtlasLateLoader::HandleAtlasRequested>(this));
}

void SpriteAtlasLateLoader::HandleAtlasRequested(const std::string& atlasName,
                                                 const Callback<const Ref<SpriteAtlas>&>& callback) {
    const Ref<ResourceSystem> resources = ResourceSystem::Instance();
    // Before readiness the callback is not called at all. Afterwards "Icons" is loaded as
    // "Assets/AssetBundles/Atlases/Icons.spriteatlas", and a null result is passed on too.
    if (resources && resources->IsReady())
        callback(resources->LoadAsset<SpriteAtlas>(Format(SPRITE_ATLAS_PATH_FORMAT, atlasName)));
}

}    // namespace Client
