/*
 * Turns a pick in the rack into the ball on the lane. The menu reports an index into the list
 * given for the throw; the template found there, at the item's level, supplies the stats for the
 * player's ball model and the look of the ball. Init has to run before Setup, which hands the
 * stored ball on to the menu, and SetupBallForThrow before a pick, since the index counts in its
 * list. Opening the rack takes the choice back.
 */
#include "gameplay/ball/ball_select_module.h"

#include "engine/math/whole.h"
#include "gameplay/ball/ball.h"
#include "match_rules/stats_conversion_helper.h"
#include "model/entities/item_templates.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"

namespace Game {

using ExtraEffectType = ExtraEffectHelper::ExtraEffectType;
using Shared::Messages::Configs::StatConversionConfig;
using Shared::Messages::Entities::Templates::BallLevelParam;
using Shared::Messages::Entities::Templates::BallTemplate;
namespace Stats = Kesh::Match::StatsConversionHelper;

void BallSelectModule::Init(const Ref<Client::IPlayerData>& playerData, const Ref<Ball>& ball) {
    _playerData = playerData;
    _ball = ball;
}

void BallSelectModule::Setup(const Ref<BallSelectMenu>& menu, const Ref<Client::EntityTemplatesHolder>& templateHolder,
                             const Ref<SlingshotModule>& slingshot, const Ref<ExtraEffectHelper>& extraEffectHelper,
                             const Ref<Shared::Messages::Configs::CurveData>& ballCurveData) {
    _presetMonitor = menu;
    _templateHolder = templateHolder;
    _extraEffectHelper = extraEffectHelper;
    _ballCurveData = ballCurveData;
    _heard.Listen(extraEffectHelper->EffectType(), Bind<&BallSelectModule::OnExtraEffect>(this));
    _heard.Listen(menu->BallChanged, Bind<&BallSelectModule::OnBallChanged>(this));
    _heard.Listen(menu->OnBallSelectChanged, Bind<&BallSelectModule::OnBallSelectChanged>(this));
    menu->Init(_ball.Lock(), templateHolder, slingshot);
    _ball->Init(templateHolder);
}

void BallSelectModule::SetupBallForThrow(std::vector<Ref<MatchBallState>> ballItems, bool isPlayerTurn) {
    _ballItems = std::move(ballItems);
    _presetMonitor->Setup(_ballItems, isPlayerTurn);
    _ball->HideBall();
    // The old index would point into the new list, so it goes together with the old list.
    ClearChoice();
}

void BallSelectModule::ClearChoice() {
    // The index goes first, so a listener that calls GetLastSelectedBall during the event already
    // gets null.
    _lastSelectedIndex = -1;
    _playerData->BallModel.TemplateId.Set("");
    OnBallSelected.Raise(Text());
}

Ref<BallSelectModule::MatchBallState> BallSelectModule::GetLastSelectedBall() const {
    return _lastSelectedIndex < 0 ? nullptr : _ballItems.at(_lastSelectedIndex);
}

void BallSelectModule::OnBallChanged(int index) {
    const Ref<MatchBallState> item = _ballItems.at(index);
    _lastSelectedIndex = index;
    const Text id = item->BallTemplateId;
    const auto ball = _templateHolder->GetCastedTemplateById<BallTemplate>(id);
    const auto level = ball->GetLevelParam(item->Level).As<BallLevelParam>();
    const auto config = Client::ConfigLocator::GetTypedConfig<StatConversionConfig>();
    const float mass = Stats::PowerStatToBallMassForRoom(ToWhole<std::int32_t>(level->Weight), *_ballCurveData);

    _ball->SetMass(mass);
    Client::DummyBallModel& model = _playerData->BallModel;
    model.Mass.Set(mass);
    model.Rotation.Set(Stats::SpinStatToRotation(level->Spin, *config));
    model.Spin.Set(0);    // set anew for every ball
    model.MaxSpin.Set(level->Spin, true);
    model.Trajectory.Set(Stats::TrajectoryStatToDrawPercent(level->Trajectory, *config));
    // The id comes after the stats, so whoever reacts to it, or to the event below, finds mass,
    // rotation and spin of the same ball in the model.
    model.TemplateId.Set(id);
    OnBallSelected.Raise(id);

    _presetMonitor->SetupGameplayPanel(id, item->Level);
    _ball->SetupVisual(id);
    _ball->ShowBall();
    // Set on every pick, also to false: a ball without the critical effect must not keep it from
    // the one picked before.
    _ball->SwitchCritFX(_extraEffectHelper->EffectType().Get() == ExtraEffectType::Critical &&
                        _extraEffectHelper->BallTemplateId == id);
}

void BallSelectModule::OnBallSelectChanged(bool isOpened) {
    if (!isOpened) return;
    ClearChoice();
    _ball->OnRollAnimationEnded.Attach(Bind<&BallSelectModule::OnRollAnimationEnded>(this));
    _ball->RollIn();
}

void BallSelectModule::OnRollAnimationEnded(bool isRollOut) {
    // The end of a roll out leaves the handler attached; the end of the roll in detaches it and
    // hides the ball.
    if (isRollOut) return;
    _ball->OnRollAnimationEnded.Detach(Bind<&BallSelectModule::OnRollAnimationEnded>(this));
    _ball->HideBall();
}

void BallSelectModule::OnExtraEffect(ExtraEffectType type) {
    _presetMonitor->ExplainExtraEffect(type);
    if (type != ExtraEffectType::Critical) return;
    // The effect names a template, the menu wants an index. With balls A, B, C and the effect on
    // B, the search stops at 1. The ball on the lane changes at once only if 1 is the current
    // choice; otherwise OnBallChanged decides at the next pick.
    for (std::size_t i = 0; i < _ballItems.size(); ++i) {
        if (_ballItems[i]->BallTemplateId != _extraEffectHelper->BallTemplateId) continue;
        _presetMonitor->ShowCriticalEffect(static_cast<int>(i));
        if (static_cast<int>(i) == _lastSelectedIndex) _ball->SwitchCritFX(true);
        return;
    }
}

}    // namespace Game
