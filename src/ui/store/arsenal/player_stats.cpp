#include "ui/store/arsenal/player_stats.h"

#include <algorithm>
#include <cmath>

#include "common/vocabulary.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "player/player_data.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

Ref<ArsenalStat> ArsenalStat::Add(SceneObject& parent, Box box) {
    SceneObject& object = AddArea(parent, box, "Stat");
    const Ref<ArsenalStat> stat = object.Add<ArsenalStat>();
    object.Add<Engine::Touchable>();
    stat->_tooltip = object.Add<TooltipButton>();
    stat->_tooltip->OnTooltipClick = Bind<&ArsenalStat::HandleTooltip>(stat);
    stat->_name = AddText(object, {-6, 0, box.Width + 12, 38}, "", Letters::Tiny);
    stat->_icon = AddPicture(object, {0, 40, 58, 58}, "UI/Stats/power");
    stat->_value = AddText(object, {60, 42, box.Width - 60, 56}, "", Letters::Head);
    stat->_value->SetTint(WarmLetters);
    stat->_bar = AddBar(object, {0, 108, box.Width, 30}, Gold);
    return stat;
}

void ArsenalStat::Setup(const Look& look, BindType<std::int32_t>& value, const Ref<Client::Services>& services) {
    Desetup();
    _look = look;
    _services = services;
    _name->SetText(UIUtils::GetUpperString(look.Name));
    _icon->SetSource(look.Icon);
    _tooltip->Description = look.Explanation;
    _bar->Extension()->Reset(true);
    _bar->Extension()->SetTitleType(ProgressBarTitleType::None);
    _subscriptions.Listen(value, Bind<&ArsenalStat::HandleValue>(this));
}

void ArsenalStat::HandleValue(std::int32_t value) {
    constexpr float Seconds = 0.2f;
    const float share = float(std::min(value, _look.Most)) / float(_look.Most);
    _value->SetText(Format("{0}%", int(std::ceil(share * 100))));
    const Ref<UIProgressBarExtention> bar = _bar->Extension();
    bar->AnimationType = ProgressBarAnimationType::ConstantTime;
    bar->AnimationTime = Seconds;
    bar->RunAnimatedProgress(share);
}

void ArsenalStat::HandleTooltip() {
    if (_services) Track(*_services, _look.Event);
}

Ref<ArsenalPlayerStats> ArsenalPlayerStats::Add(SceneObject& parent, Box box) {
    constexpr int Most = 5;
    SceneObject& object = AddArea(parent, box, "Stats");
    const Ref<ArsenalPlayerStats> stats = object.Add<ArsenalPlayerStats>();
    for (int i = 0; i < Most; ++i) stats->_stats.push_back(ArsenalStat::Add(object, {0, 0, 146, box.Height}));
    return stats;
}

void ArsenalPlayerStats::Clear() {
    for (const auto& stat : _stats) stat->Desetup();
}

void ArsenalPlayerStats::Place(std::size_t count) {
    Clear();
    const float step = (Rectangle::On(Host())->Width() + 14) / float(count);
    for (std::size_t i = 0; i < _stats.size(); ++i) {
        _stats[i]->Host().SetActive(i < count);
        Rectangle::On(_stats[i]->Host())->SetAnchoredPosition({step * float(i) + (step - 160) / 2, 0});
    }
}

void ArsenalPlayerStats::ToBallsLayout(const Ref<Client::Services>& services) {
    constexpr std::int32_t SixBalls = 600;
    Client::PlayerItemStats& sums = services->Player->PlayerItemStats;
    const std::tuple<BallStatTypes, BindType<std::int32_t>*, const char*> stats[] = {
        {BallStatTypes::Power, &sums.PowerStat, "inv_power_info"},
        {BallStatTypes::Trajectory, &sums.TrajectoryStat, "inv_trajectory_info"},
        {BallStatTypes::Spin, &sums.SpinStat, "inv_spin_info"},
        {BallStatTypes::Critical, &sums.CriticalStat, "inv_critical_info"}};
    Place(std::size(stats));
    for (std::size_t i = 0; i < std::size(stats); ++i) {
        const auto& [type, value, event] = stats[i];
        _stats[i]->Setup({.Name = std::string(Game::Vocabulary::GetBallStatName(type)),
                          .Explanation = Game::Vocabulary::GetBallStatTooltipMessage(type),
                          .Icon = Game::LocalConfigHolder::Default()->VisualItemsConfig->GetBallStatIcon(type),
                          .Most = SixBalls,
                          .Event = event},
                         *value, services);
    }
}

void ArsenalPlayerStats::ToGearsLayout(const Ref<Client::Services>& services) {
    Client::PlayerItemStats& sums = services->Player->PlayerItemStats;
    const std::tuple<PlayerStatTypes, BindType<std::int32_t>*, const char*> stats[] = {
        {PlayerStatTypes::Speed, &sums.SpeedStat, "inv_speed_info"},
        {PlayerStatTypes::Accuracy, &sums.AccuracyStat, "inv_accuracy_info"},
        {PlayerStatTypes::Loft, &sums.LoftStat, "inv_loft_info"},
        {PlayerStatTypes::Concentration, &sums.ConcentrationStat, "inv_focus_info"},
        {PlayerStatTypes::Stamina, &sums.StaminaStat, "inv_luck_info"}};
    Place(std::size(stats));
    for (std::size_t i = 0; i < std::size(stats); ++i) {
        const auto& [type, value, event] = stats[i];
        _stats[i]->Setup({.Name = std::string(Game::Vocabulary::GetPlayerStatName(type)),
                          .Explanation = std::string(Game::Vocabulary::GetPlayerStatTooltipMessage(type)),
                          .Icon = Game::LocalConfigHolder::Default()->VisualItemsConfig->GetStatSetup(type),
                          .Event = event},
                         *value, services);
    }
}

}    // namespace UISystem
