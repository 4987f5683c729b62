#pragma once

#include "gameplay/turn/extra_effect_helper.h"
#include "player/player_data.h"
#include "ui/kit/pieces.h"
#include "ui/kit/sponsor_frame.h"

namespace PVE {

/// Who plays, for which sponsor, and what helps the present throw.
class PVEPlayerMonitorScreen : public Component {
public:
    static Ref<PVEPlayerMonitorScreen> Add(SceneObject& sheet);

    void SetupPlayer(const Client::PlayerData& player, const Text& sponsorId);
    void SetExtraEffectHelper(const Ref<Game::ExtraEffectHelper>& helper);
    void ResetState() { _objExtraEffectBack->SetActive(false); }    // at the start of a throw

private:
    void HandleEffect(Game::ExtraEffectHelper::ExtraEffectType effect);

    Handle<Engine::Image> _avatar, _imgExtraEffectIcon;
    Handle<UISystem::SponsorFrame> _sponsor;
    Handle<Engine::Label> _nick;
    Handle<SceneObject> _objExtraEffectBack;
};

}    // namespace PVE
