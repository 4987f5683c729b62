#pragma once

#include "foundation/state/subscriptions.h"
#include "gameplay/ball/ball_select_menu.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "player/player_data.h"

namespace Shared::Messages::Configs {
struct CurveData;
}

namespace Game {

class Ball;

/// Offers the balls of a throw, and makes the ball on the lane what the thrower has picked. A choice holds
/// until the rack opens again.
class BallSelectModule : public Object {
public:
    using MatchBallState = BallSelectMenu::MatchBallState;

    Event<const Text&> OnBallSelected;    // the template id; absent when the choice is taken back

    void Init(const Ref<Client::IPlayerData>& playerData, const Ref<Ball>& ball);
    /// `ballCurveData` turns the power of a ball into its mass, as the room wants it.
    void Setup(const Ref<BallSelectMenu>& menu, const Ref<Client::EntityTemplatesHolder>& templateHolder,
               const Ref<SlingshotModule>& slingshot, const Ref<ExtraEffectHelper>& extraEffectHelper,
               const Ref<Shared::Messages::Configs::CurveData>& ballCurveData);
    void Destroy() { _heard.End(); }    // it hears of no more choices

    void SetupBallForThrow(std::vector<Ref<MatchBallState>> ballItems, bool isPlayerTurn);
    void SelectBall(int index) { _presetMonitor->SelectBall(index); }
    Ref<MatchBallState> GetLastSelectedBall() const;    // none before a choice

    Ref<BallSelectMenu> ReplayCommandSender() const { return _presetMonitor.Lock(); }
    Ref<BallSelectMenu> ReplayCommandReceiver() const { return _presetMonitor.Lock(); }

private:
    void OnBallChanged(int index);
    void OnBallSelectChanged(bool isOpened);
    void OnRollAnimationEnded(bool isRollOut);
    void OnExtraEffect(ExtraEffectHelper::ExtraEffectType type);
    void ClearChoice();

    Handle<BallSelectMenu> _presetMonitor;
    Handle<Client::IPlayerData> _playerData;
    Handle<Ball> _ball;
    Handle<Client::EntityTemplatesHolder> _templateHolder;
    Ref<Shared::Messages::Configs::CurveData> _ballCurveData;
    Handle<ExtraEffectHelper> _extraEffectHelper;
    int _lastSelectedIndex = -1;
    std::vector<Ref<MatchBallState>> _ballItems;
    Subscriptions _heard;
};

}    // namespace Game
