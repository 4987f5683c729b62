#pragma once

#include "common/services.h"
#include "ui/kit/pieces.h"

namespace UISystem {

/// The season pass: how far the next level is, or that a reward waits.
class MMRewards : public Component {
public:
    ENUM_MEMBER(QuestButtonState, std::int32_t, Default, SeasonPassReward)

    static Ref<MMRewards> Add(SceneObject& parent, Kit::Box box);

    Handle<Kit::FaceButton> ClaimButton;
    QuestButtonState QuestBtnState = QuestButtonState::Default;

    void Setup(const Ref<Client::Services>& services) { _services = services; }
    void UpdateRewardButton();

private:
    void SetupRewardPointBar();

    Ref<Client::Services> _services;
    Handle<Engine::Image> _imgPattern, _imgReward;
    Handle<Engine::Label> _lblName, _lblLevel;
    Handle<UIProgressBarView> _bar;
    Handle<SceneObject> _objProgress, _objHighlight;
};

}    // namespace UISystem
