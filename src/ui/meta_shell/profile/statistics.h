#pragma once

#include "common/services.h"
#include "engine/core/task.h"
#include "foundation/state/subscriptions.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/profile/profile_data_provider.h"

namespace Client {
struct SocialLoginResult;
}

namespace UISystem {

/// What somebody has reached in all his matches. The player logs in to the social network here.
class ProfileMenuContentStatistics : public Component {
public:
    ELEMENTS((LblLifetimeSilver, Engine::Label), (LblLifetimeFollowers, Engine::Label),
             (LblStats, std::vector<Engine::Label>), (BtnStats, std::vector<UIButton>), (LblFBTitle, Engine::Label),
             (BtnFB, UIButton))
    static Ref<ProfileMenuContentStatistics> Add(SceneObject& panel);

    void Setup(bool isOwn, const Ref<PlayerProfileDataProvider>& data, const Ref<Client::Services>& services);
    void Clear() { _heard.End(); }

private:
    SceneObject& AddFigureCard(int index, float width);
    void Dress(bool isOwn);
    void ShowLogin(bool isOwn);
    void HandleSocialLogin(UIButton&);
    void HandleLoggedIn(const Client::SocialLoginResult& result);

    std::vector<Handle<Engine::Plate>> _cards;
    Ref<Client::Services> _services;
    Subscriptions _heard;
    Task<> _leaving;
};

}    // namespace UISystem
