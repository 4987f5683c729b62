#pragma once

#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/profile/profile_data_provider.h"

namespace Client {
class EntityTemplatesHolder;
}

namespace UISystem {

/// How many of all balls and gear somebody has, by their rarity.
class ProfileMenuContentCollection : public Component {
public:
    ELEMENTS((LblCollection, std::vector<Engine::Label>), (BarCollection, std::vector<UIProgressBarView>))
    static Ref<ProfileMenuContentCollection> Add(SceneObject& panel);

    void Setup(bool isOwn, const PlayerProfileData& shown, const Ref<Client::EntityTemplatesHolder>& templates);

private:
    std::vector<Handle<Engine::Plate>> _rows;
};

}    // namespace UISystem
