#pragma once

#include "common/services.h"
#include "foundation/state/subscriptions.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/profile/profile_data_provider.h"

namespace UISystem {

class ChangeAvatarWindowController;

/// Picture, rank, league, rating and charisma. In his own profile the player changes the picture here.
class ProfileMenuContentTopProfile : public Component {
public:
    ELEMENTS((ImgBack, Engine::Glow), (ImgAvatar, Engine::Image), (ObjAvatarDot, SceneObject),
             (BtnChangeAvatar, UIButton), (LblRank, Engine::Label), (ImgLeagueIcon, Engine::Image),
             (LblLeagueName, Engine::Label), (LblRating, Engine::Label), (LblCharisma, Engine::Label),
             (TooltipFacts, std::vector<TooltipButton>))
    static Ref<ProfileMenuContentTopProfile> Add(SceneObject& panel);

    void Setup(bool isOwn, const Ref<PlayerProfileDataProvider>& data, const Ref<Client::Services>& services);
    void Clear() { _heard.End(); }

private:
    void HandleAvatar(const Text& avatarId);
    void HandleChangeAvatar(UIButton&);

    bool _isOwn = false;
    Ref<PlayerProfileDataProvider> _data;
    Ref<Client::Services> _services;
    Ref<ChangeAvatarWindowController> _changeAvatar;
    Subscriptions _heard;
};

}    // namespace UISystem
