#pragma once

#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/profile/profile_data_provider.h"

namespace Client {
class EntityTemplatesHolder;
}

namespace UISystem {

/// The balls and the gear that somebody takes into a match.
class ProfileMenuContentInventory : public Component {
public:
    ELEMENTS((LblEquipRate, Engine::Label), (ObjItems, SceneObject))
    static Ref<ProfileMenuContentInventory> Add(SceneObject& panel);

    void Setup(const PlayerProfileData& shown, const Ref<Client::EntityTemplatesHolder>& templates);

private:
    void ShowItems(const std::vector<PlayerProfileData::ItemInfo>& items, float top);
    void ShowItem(const PlayerProfileData::ItemInfo& item, Kit::Box box);

    Ref<Client::EntityTemplatesHolder> _templates;
};

}    // namespace UISystem
