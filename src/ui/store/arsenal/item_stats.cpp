#include "ui/store/arsenal/item_stats.h"

#include <algorithm>

#include "common/constants.h"
#include "common/vocabulary.h"
#include "engine/animation/ease.h"
#include "engine/scene/time.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "model/entities/item_templates.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

using namespace Kit;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

// ---------------------------------------------------------------- which stats

namespace {

struct Levels {
    Ref<IEntityLevelParam> Current, Next, Top;
};
Levels LevelsOf(const ItemCardData& item) {
    const auto levels = item.Template.As<IUpgradeableEntityTemplate>();
    if (!levels) return {};
    const auto current = levels->GetLevelParam(std::max(1, item.CurrentLevel));
    return {current, item.IsItemOwned ? levels->GetLevelParam(std::min(item.CurrentLevel + 1, item.MaxLevel)) : current,
            levels->GetLevelParam(item.MaxLevel)};
}

std::vector<ItemStat> StatsOfBall(const Levels& levels) {
    std::vector<ItemStat> stats;
    const auto add = [&](BallStatTypes type, auto value) {
        const auto at = [&](const Ref<IEntityLevelParam>& level) {
            return std::int32_t(value(*level.As<BallLevelParam>()));
        };
        stats.push_back({.Name = std::string(Game::Vocabulary::GetBallStatName(type)),
                         .Explanation = Game::Vocabulary::GetBallStatTooltipMessage(type),
                         .Icon = Game::LocalConfigHolder::Default()->VisualItemsConfig->GetBallStatIcon(type),
                         .Current = at(levels.Current),
                         .Next = at(levels.Next),
                         .Top = at(levels.Top)});
    };
    add(BallStatTypes::Power, [](const BallLevelParam& level) { return level.Weight; });
    add(BallStatTypes::Trajectory, [](const BallLevelParam& level) { return level.Trajectory; });
    add(BallStatTypes::Spin, [](const BallLevelParam& level) { return level.Spin; });
    add(BallStatTypes::Critical, [](const BallLevelParam& level) { return level.Critical; });
    return stats;
}

std::vector<ItemStat> StatsOfGear(const Levels& levels, std::int32_t fullBar) {
    constexpr std::pair<PlayerStatTypes, std::int32_t EquipLevelParam::*> Order[] = {
        {PlayerStatTypes::Accuracy, &EquipLevelParam::Accuracy},
        {PlayerStatTypes::Loft, &EquipLevelParam::Loft},
        {PlayerStatTypes::Speed, &EquipLevelParam::Speed},
        {PlayerStatTypes::Stamina, &EquipLevelParam::Stamina},
        {PlayerStatTypes::Concentration, &EquipLevelParam::Concentration}};
    std::vector<ItemStat> stats;
    for (const auto& [type, member] : Order) {
        const auto at = [member = member](const Ref<IEntityLevelParam>& level) {
            return (*level.As<EquipLevelParam>()).*member;
        };
        if (at(levels.Top) < 1) continue;
        stats.push_back({.Name = std::string(Game::Vocabulary::GetPlayerStatName(type)),
                         .Explanation = std::string(Game::Vocabulary::GetPlayerStatTooltipMessage(type)),
                         .Icon = Game::LocalConfigHolder::Default()->VisualItemsConfig->GetStatSetup(type),
                         .Current = at(levels.Current),
                         .Next = at(levels.Next),
                         .Top = at(levels.Top),
                         .FullBar = fullBar});
    }
    return stats;
}

}    // namespace

std::vector<ItemStat> StatsOf(const ItemCardData& item) {
    const Levels levels = LevelsOf(item);
    if (!levels.Current || !levels.Next || !levels.Top) return {};
    if (item.IsBall()) return StatsOfBall(levels);
    using namespace Game::Constants;
    return StatsOfGear(levels,
                       item.Template->Type == EntityType::Character ? MAX_CHARACTER_STAT_VALUE : MAX_EQUIP_STAT_VALUE);
}

// ---------------------------------------------------------------- one row

namespace {

/// Pops up, stays long enough to be read, and rises away.
class ShownAWhile : public Engine::Appearance {
public:
    void OnActivated() override {
        Appearance::OnActivated();
        _time = 0;
        Update();
    }
    void Update() override {
        constexpr float Grown = 0.25f, Stays = 1.3f, Gone = 1.7f, Rise = 60;
        _time = std::min(_time + Time::FrameSeconds(), Gone);
        const float leaving = std::max(0.0f, (_time - Stays) / (Gone - Stays));
        Size = Engine::Easing(Engine::Ease::OutBack).At(std::min(1.0f, _time / Grown));
        Shift.Y = Rise * leaving;
        Alpha = 1 - leaving;
    }

private:
    float _time = 0;
};

}    // namespace

Ref<ArsenalItemInfoStat> ArsenalItemInfoStat::Add(SceneObject& parent, Box box) {
    constexpr float Icon = 84, BarLeft = 108, BarHeight = 38;
    SceneObject& object = AddArea(parent, box, "Stat");
    const Ref<ArsenalItemInfoStat> row = object.Add<ArsenalItemInfoStat>();
    SceneObject& card = AddCard(object, {0, 0, Icon, Icon}, Lagoon)->Host();
    card.Add<Engine::Touchable>();
    row->_tooltip = card.Add<TooltipButton>();
    row->_icon = AddPicture(card, {8, 8, 68, 68}, "UI/Stats/power");
    row->_name = AddLeftText(object, {BarLeft, -4, 560, 46}, "", Letters::Label);
    const float width = box.Width - 330;
    SceneObject& track = AddPlate(object, {BarLeft, 46, width, BarHeight}, Track(BarHeight))->Host();
    const auto addFill = [&track](const Tone& tone) {
        const Ref<Engine::Plate> fill = AddLayer(track, "Fill").Add<Engine::Plate>();
        fill->Area().Stretch(5, 5, 5, 5);
        fill->SetStyle(Kit::Fill(tone, BarHeight - 10));
        fill->SetFill(ImageFill::FromLeft);
        fill->SetRoundEnds(true);
        return fill;
    };
    row->_next = addFill(Green);
    row->_current = addFill(Gold);
    row->LblValue = AddText(object, {BarLeft + width + 8, 20, 90, 64}, "", Letters::Head);
    row->LblValue->SetSize(50);
    row->LblDelta = AddText(object, {BarLeft + width + 98, 24, 70, 56}, "", Letters::Label);
    row->LblDelta->SetTint(Green.Top);
    SceneObject& arrow = AddPlate(object, {box.Width - 50, 26, 48, 48}, Raised(Green, {16, 3, 4, 4, 6, 8}))->Host();
    AddPicture(arrow, {6, 5, 36, 36}, "UI/Icons/arrow_up");
    row->_arrow = &arrow;
    SceneObject& flash = AddGlow(object, {BarLeft - 40, -20, width + 80, 130}, Green.Top, 1)->Host();
    ComeIn(flash, Way::Flashes);
    row->_flash = &flash;
    row->_gain = AddText(object, {BarLeft + width - 150, 4, 150, 84}, "", Letters::Title, Green);
    row->_gain->SetTint(Green.Top);
    row->_gain->Host().Add<ShownAWhile>();
    row->HideFX();
    row->LblValue->Host().Add<CountsUp>();
    for (const auto& bar : {row->_current, row->_next}) bar->Host().Add<FillsSmoothly>();
    return row;
}

void ArsenalItemInfoStat::Setup(const ItemStat& stat, bool canUpgrade) {
    _stat = stat;
    _canUpgrade = canUpgrade;
    _tooltip->Description = stat.Explanation;
    _icon->SetSource(stat.Icon);
    _icon->Host().SetActive(bool(stat.Icon));
    _name->SetText(UIUtils::GetUpperString(stat.Name));
    ToCurrentState();
}

void ArsenalItemInfoStat::FitInto(float height) {
    constexpr float Gap = 18;
    Rectangle& card = *Rectangle::On(_tooltip->Host());
    const float scale = std::min(1.0f, (height - Gap) / card.Height());
    card.Host().SetLocalScale(scale);
    card.SetAnchoredPosition({card.Width() * (1 - scale) / 2, 0});
}

void ArsenalItemInfoStat::Fill(const Handle<Engine::Plate>& bar, std::int32_t value) const {
    bar->SetFillAmount(float(value) / float(_stat.FullBar));
}

void ArsenalItemInfoStat::ToCurrentState() {
    const bool hasMore = ShowsUpgrade();
    _arrow->SetActive(hasMore);
    LblDelta->Host().SetActive(hasMore);
    LblDelta->SetText(Format("+{0}", _stat.Next - _stat.Current));
    LblValue->SetText(std::to_string(_stat.Current));
    LblValue->SetTint(Color::White());
    Fill(_current, _stat.Current);
    Fill(_next, hasMore ? _stat.Next : 0);
}

void ArsenalItemInfoStat::ToMaxState() {
    _arrow->SetActive(false);
    LblDelta->Host().SetActive(false);
    Fill(_next, 0);
    Fill(_current, _stat.Top);
    if (_stat.Current >= _stat.Top) return;
    LblValue->SetText(std::to_string(_stat.Top));
    LblValue->SetTint(WarmLetters);
}

void ArsenalItemInfoStat::TryShowFXOnUpgrade() {
    _gain->SetText(Format("+{0}", _stat.Next - _stat.Current));
    HideFX();
    _flash->SetActive(ShowsUpgrade());
    _gain->Host().SetActive(ShowsUpgrade());
}

void ArsenalItemInfoStat::HideFX() {
    _flash->SetActive(false);
    _gain->Host().SetActive(false);
}

// ---------------------------------------------------------------- all rows

Ref<ArsenalItemStatHolder> ArsenalItemStatHolder::Add(SceneObject& parent, Box box) {
    constexpr int Rows = 5;
    constexpr float RowHeight = 88;
    SceneObject& object = AddArea(parent, box, "Stats");
    const Ref<ArsenalItemStatHolder> holder = object.Add<ArsenalItemStatHolder>();
    const float step = box.Height / Rows;
    for (int i = 0; i < Rows; ++i)
        holder->_rows.push_back(ArsenalItemInfoStat::Add(object, {0, step * float(i), box.Width, RowHeight}));
    return holder;
}

void ArsenalItemStatHolder::SetupStats(const ItemCardData& item) {
    const std::vector<ItemStat> stats = StatsOf(item);
    const bool canUpgrade = item.IsItemOwned && !item.IsBeginnerItem() && item.CardCount >= item.CardToUpgrade;
    const float height = Rectangle::On(Host())->Height();
    const float step = height / float(std::max<std::size_t>(4, stats.size()));
    for (std::size_t i = 0; i < _rows.size(); ++i) {
        _rows[i]->Host().SetActive(i < stats.size());
        if (i >= stats.size()) continue;
        Rectangle::On(_rows[i]->Host())->SetAnchoredPosition({0, -step * float(i)});
        _rows[i]->FitInto(step);
        _rows[i]->Setup(stats[i], canUpgrade);
    }
}
void ArsenalItemStatHolder::ToCurrentState() {
    for (const auto& row : _rows) row->ToCurrentState();
}
void ArsenalItemStatHolder::ToMaxState() {
    for (const auto& row : _rows) row->ToMaxState();
}
void ArsenalItemStatHolder::TryShowFXOnUpgrade() {
    for (const auto& row : _rows) row->TryShowFXOnUpgrade();
}
void ArsenalItemStatHolder::HideFX() {
    for (const auto& row : _rows) row->HideFX();
}

}    // namespace UISystem
