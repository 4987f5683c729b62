#include "pve_tutorial/activities/activities_page.h"

#include <algorithm>

#include "common/constants.h"
#include "engine/animation/tween.h"
#include "foundation/config/player_storage.h"
#include "foundation/scheduling/director.h"
#include "foundation/util/time_helper.h"
#include "integrations/track.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/entities/entity_template.h"
#include "model/progression/fame.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/profile.h"
#include "pve_tutorial/tower/rules_window.h"
#include "pve_tutorial/tower/tower_choose_screen.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/list.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/frame/item_flow.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"
#include "ui/meta_shell/frame/page_body.h"
#include "ui/meta_shell/popups/transparent_blocker.h"

using namespace Game::Constants;
using namespace Kit;
using namespace Shared::Messages::Fame;
using namespace Shared::Messages::Models::Attributes;

namespace UISystem {

// ---- The view ----

void SponsorActivitiesMenuView::LayOut(SceneObject& root) {
    SwipedPage = root.Add<UISwipedPage>();
    constexpr Color night = Color::FromHex(0x1a0a3c);
    const auto ground = AddLayer(root, "Night").Add<Image>();
    ground->SetTint(night);
    ground->SetHidesWorld(true);
    SceneObject& page = AddLayer(root, "Page");
    page.Add<Clip>();    // beside it lies the next one
    SceneObject& body = AddPageBody(page);
    Scroll = AddList(body, {},
                     {CellOf<SponsorActivitiesLevelCell>("Level"), CellOf<SponsorActivitiesStepCell>("Step"),
                      CellOf<SponsorActivitiesSeparatorCell>("Separator"), CellOf<SponsorActivitiesStartCell>("Start"),
                      CellOf<SponsorActivitiesFinishCell>("Finish")},
                     0);
    constexpr float beside = RoadCell::Beside;
    Rectangle::On(Scroll->Host())->Stretch(-beside, NavigationHeight, -beside);
    Scroll->ScrollVerticalDirection = UIScrollView::VerticalDirection::BottomToTop;
    Scroll->RightBottomPadding = {};
    Scroll->Host().Find<Clip>()->Rounding = 0;

    SceneObject& top = AddArea(body, {-beside, 0, RoadCell::Width + 2 * beside, 290}, "Top");
    AddTint(top, {{0, night}, {0.78f, night}, {1, night.WithAlpha(0)}});
    BtnFreeGold = AddButton(body, {634, 146, 290, 84}, Gold, "FREE", "UI/Icons/gold");
    BtnInfo = AddSignButton(body, {952, 146, 92, 84}, Blue, "UI/Icons/question");
    ObjCarHolder = SponsorActivitiesCar::Add(AddLayer(body, "CarHome"));
}

// ---- The controller ----

SponsorActivitiesMenuController::SponsorActivitiesMenuController(const Ref<Client::Services>& services,
                                                                 const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services), _objectProvider(objectProvider), _itemFlowController(Make<ItemFlowController>()) {
    const auto shown =
        services->Player->GetAttribute(PlayerAttributsName::FirstShowSponsorActivities).As<BooleanAttribute>();
    _isFirstShow = shown && shown->Value;
}
SponsorActivitiesMenuController::~SponsorActivitiesMenuController() = default;

Ref<UISwipedPage> SponsorActivitiesMenuController::SwipedPage() const { return Shown().SwipedPage.Lock(); }

void SponsorActivitiesMenuController::OnWindowDidShow() {
    if (_services->Templates) _unlockedItemsMap = ItemsByFameLevel(*_services->Templates);
    SponsorActivitiesMenuView& view = Shown();
    view.Scroll->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    view.Scroll->Setup(this, this);
    Listen(_services->Player->FameInfo, Bind<&SponsorActivitiesMenuController::OnFameInfoChanged>(this));
    view.Scroll->ResetScroll();
    Listen(view.BtnInfo->Command().OnClick(), Bind<&SponsorActivitiesMenuController::HandleInfoButtonClick>(this));
    Listen(view.BtnFreeGold->Command().OnClick(),
           Bind<&SponsorActivitiesMenuController::HandleFreeGoldButtonClick>(this));
    Listen(_itemFlowController->OnFlowEnded, Bind<&SponsorActivitiesMenuController::HandleFlowEnded>(this));
    TryToShowLastPlayedStep();
}

void SponsorActivitiesMenuController::OnWindowWillHide() {
    Director::Instance().StateScheduler().Unschedule(Bind<&SponsorActivitiesMenuController::UpdateFreeGoldState>(this));
    if (_firstShow) std::exchange(_firstShow, nullptr)->Kill();
    if (_transparentBlocker) WindowsPool::Instance().HideWindow(std::exchange(_transparentBlocker, nullptr));
    Shown().Scroll->Clear();
}

// ---- The road ----

void SponsorActivitiesMenuController::OnFameInfoChanged(const Ref<Shared::Messages::Models::PlayerSharedFameInfo>&) {
    UpdateFreeGoldState();
    const std::size_t before = _road.Cells.size();
    UpdateCellDataList();
    _road.Cells.size() == before ? Shown().Scroll->ReloadData() : Shown().Scroll->ResetScroll();
}

void SponsorActivitiesMenuController::UpdateCellDataList() {
    _road = BuildFameRoad(*_services->Player, _services->Templates.Get());
    constexpr float heights[] = {SponsorActivitiesLevelCell::Height, SponsorActivitiesStepCell::Height,
                                 SponsorActivitiesSeparatorCell::Height, SponsorActivitiesStartCell::Height,
                                 SponsorActivitiesFinishCell::Height};    // in the order of CellType
    _roadStarts.clear();
    float start = 0;
    for (const SponsorCellData& cell : _road.Cells) {
        _roadStarts.push_back(start);
        start += heights[static_cast<int>(cell.Type)];
    }
    _roadStarts.push_back(start);
}

float SponsorActivitiesMenuController::PlaceInUnits(float progress) const {
    const auto cell = static_cast<std::size_t>(progress);
    if (cell + 1 >= _roadStarts.size()) return _roadStarts.back();
    return Engine::Mix(_roadStarts[cell], _roadStarts[cell + 1], progress - static_cast<float>(cell));
}

/// From where the player has seen it last.
void SponsorActivitiesMenuController::RollCar() {
    constexpr const char* SeenFollowers = "fame_road_followers";
    const auto followers = static_cast<std::int32_t>(Followers());
    const std::int32_t before = PlayerStorage::GetInt(SeenFollowers);
    PlayerStorage::SetInt(SeenFollowers, followers);
    if (before >= followers || _road.Cells.empty()) return;
    Shown().ObjCarHolder->RollFrom(PlaceInUnits(_road.FollowersProgress) -
                                   PlaceInUnits(PlaceOnFameRoad(*_services->Player, before)));
}

std::int64_t SponsorActivitiesMenuController::Followers() const {
    const auto stats = _services->Player->Stats.Get();
    return stats && stats->ShortStat ? stats->ShortStat->Followers : 0;
}

Text SponsorActivitiesMenuController::GetCellTypeKeyForIndex(int index) { return EnumName(_road.Cells[index].Type); }

void SponsorActivitiesMenuController::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    const auto& holder = Game::LocalConfigHolder::Default();
    const VisualFameLevelConfig& fame = *holder->VisualFameLevelConfig;
    SponsorCellData data = _road.Cells[index];
    data.FillProgress = std::clamp(_road.FollowersProgress - static_cast<float>(index), 0.0f, 1.0f);
    const RoadCellLooks looks{fame.GetFameLvlData(data.LevelId),
                              holder->VisualSponsorConfig->GetSponsorData(data.SponsorId), _roadStarts[index],
                              PlaceInUnits(_road.FollowersProgress) - _roadStarts[index]};

    if (auto* level = dynamic_cast<SponsorActivitiesLevelCell*>(&cell)) {
        DrawLevel(*level, looks, data);
    } else if (auto* step = dynamic_cast<SponsorActivitiesStepCell*>(&cell)) {
        const auto unviewed = _services->Player->GetUnviewedActivities();
        step->Setup(looks, data, std::ranges::find(unviewed, data.StepId) != unviewed.end());
    } else if (auto* separator = dynamic_cast<SponsorActivitiesSeparatorCell*>(&cell)) {
        separator->Setup(looks, fame.GetFameLvlData(_road.Cells[index + 1].LevelId), data.FillProgress);
    } else if (auto* start = dynamic_cast<SponsorActivitiesStartCell*>(&cell)) {
        start->Setup(looks, data.FillProgress, fame.StartFillerDecors);
    } else if (auto* finish = dynamic_cast<SponsorActivitiesFinishCell*>(&cell)) {
        return finish->Setup(looks, fame.FinishFillerDecors);
    }
    if (index == _road.PlayerCell()) static_cast<RoadCell&>(cell).PlaceCar(*Shown().ObjCarHolder, Followers());
}

void SponsorActivitiesMenuController::DrawLevel(SponsorActivitiesLevelCell& cell, const RoadCellLooks& looks,
                                                const SponsorCellData& data) const {
    using namespace Shared::Messages::Entities;
    constexpr std::size_t Slots = 3;
    std::vector<Prize> prizes;
    std::vector<std::string> pictures(Slots);
    if (const auto items = _unlockedItemsMap.find(data.LevelId); items != _unlockedItemsMap.end()) {
        for (std::size_t i = 0; i < std::min(Slots, items->second.size()); ++i) {
            const auto& item = *items->second[i];
            const auto ball = _services->Templates->GetVisualBallData(item.Id);
            const auto gear = _services->Templates->GetVisualEquipData(item.Id);
            const Text icon = ball ? ball->icon : gear ? gear->icon : item.Icon;
            pictures[i] =
                (item.Type == EntityType::Ball ? "Items/Balls/ItmIcons/" : "Items/Equip/ItmIcons/") + icon.OrEmpty();
            prizes.push_back({pictures[i], "",
                              item.Rarity == EntityRarity::Epic   ? Violet
                              : item.Rarity == EntityRarity::Rare ? Orange
                                                                  : Blue});
        }
    }
    cell.Setup(looks, data, prizes);
}

void SponsorActivitiesMenuController::CellWillDraw(UIScrollViewCell& cell) {
    if (auto* step = dynamic_cast<SponsorActivitiesStepCell*>(&cell))
        step->OnStepClick.Attach(Bind<&SponsorActivitiesMenuController::HandleStepClicked>(this));
    Shown().Scroll->MoveCellToLastSibling(_road.PlayerCell());    // the car may reach into the next cell
}

void SponsorActivitiesMenuController::CellWillHide(UIScrollViewCell& cell) {
    if (auto* step = dynamic_cast<SponsorActivitiesStepCell*>(&cell))
        step->OnStepClick.Detach(Bind<&SponsorActivitiesMenuController::HandleStepClicked>(this));
    if (const Ref<SponsorActivitiesCar> car = cell.Host().FindBelow<SponsorActivitiesCar>()) car->ReturnCar();
}

// ---- Coming to the page ----

void SponsorActivitiesMenuController::ScrollTo(int index, bool isAnimated) {
    const float half = Rectangle::On(Shown().Scroll->Host())->Height() / 2;
    Shown().Scroll->ScrollToIndexWithOffset(index, {0, half}, isAnimated);
}

void SponsorActivitiesMenuController::SetPageActive(bool isActive) {
    const bool becomesActive = isActive && !IsPageActive();
    MetaPageController::SetPageActive(isActive);
    if (becomesActive) ScrollTo(_isFirstShow ? _road.PlayerCell() + 1 : GetCellsCount(), false);
}

void SponsorActivitiesMenuController::OnPageFocus() {
    MetaPageController::OnPageFocus();
    _isFirstShow ? Shown().Scroll->ReloadData() : PlayFirstShow();
    RollCar();
    UpdateFreeGoldButton();
}

/// The first time the player is led along the whole road, from its end to where he stands.
void SponsorActivitiesMenuController::PlayFirstShow() {
    if (_transparentBlocker || _road.Cells.empty()) return;
    constexpr float LookSeconds = 0.5f;
    _transparentBlocker = Make<TransparentBlockerWindowController>();
    WindowsPool::Instance().ShowWindow(_transparentBlocker, WindowLayer::System);
    Listen(Shown().Scroll->OnScrollStop(), Bind<&SponsorActivitiesMenuController::HandleFirstShowAnimationStop>(this));
    Listen(Pointers::Current().OnPress(), Bind<&SponsorActivitiesMenuController::CutFirstShowShort>(this));
    ShowWholeRoad();
    const auto way = Make<Engine::Sequence>();
    way->AppendPause(LookSeconds);
    way->AppendCall(Bind<&SponsorActivitiesMenuController::ScrollToPlayer>(this));
    way->Play();
    _firstShow = way;
}

/// Whoever taps has seen enough, and the tap counts.
void SponsorActivitiesMenuController::CutFirstShowShort(SceneObject*) {
    if (!_transparentBlocker) return;
    if (_firstShow) std::exchange(_firstShow, nullptr)->Kill();
    ScrollTo(_road.PlayerCell() + 1, false);
    HandleFirstShowAnimationStop();
}

void SponsorActivitiesMenuController::HandleFirstShowAnimationStop() {
    if (!_transparentBlocker || (_firstShow && _firstShow->IsPlaying())) return;
    _firstShow = nullptr;
    _isFirstShow = true;
    if (_services->Network)
        _services->Network->Send(
            Shared::Messages::SetAttribute<BooleanAttribute>(PlayerAttributsName::FirstShowSponsorActivities, true));
    WindowsPool::Instance().HideWindow(std::exchange(_transparentBlocker, nullptr));
}

// ---- The towers ----

void SponsorActivitiesMenuController::HandleStepClicked(std::int32_t levelId, const Text& stepId) {
    const Text id = stepId;    // the cell that names it may be drawn anew meanwhile
    Track(*_services, "pve_activity_tap", {{"pve_step_id", id}});
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::FameLevelConfig>();
    const auto level = config ? config->GetFameLevelById(levelId) : nullptr;
    const auto step = level ? Shared::Messages::Configs::FindRow(level->FameSteps,
                                                                 &Shared::Messages::Configs::FameStep::FameStepId, id)
                            : nullptr;
    if (!step) return LogWarning("towers", "there is no step ", id, " in fame level ", levelId);
    _services->Player->MarkPVEActivityViewed(id);
    const auto screen = Make<TowerChooseScreenController>(_services, step, levelId);
    screen->OnPlayClicked = Bind<&SponsorActivitiesMenuController::HandlePlayClicked>(this);
    WindowsPool::Instance().ShowWindow(screen, WindowLayer::Blocker);
}

void SponsorActivitiesMenuController::HandlePlayClicked(std::int32_t levelId, const Text& stepId,
                                                        const Text& pveLevelId) {
    Track(*_services, "pve_level_play_tap", {{"pve_level_id", pveLevelId}});
    OnPVELevelStart.Raise(levelId, stepId, pveLevelId);
    _services->Player->LastPVEMatchData.Get()->Setup(levelId, stepId);
}

void SponsorActivitiesMenuController::TryToShowLastPlayedStep() {
    const auto last = _services->Player->LastPVEMatchData.Get();
    if (last && !last->IsEmpty()) HandleStepClicked(last->FameLvlID, last->ActivityID);
}

void SponsorActivitiesMenuController::HandleInfoButtonClick(UIButton&) {
    Track(*_services, "pve_rules");
    WindowsPool::Instance().ShowWindow(Make<PVERulesWindowController>(), WindowLayer::High);
}

// ---- Gold, once a day ----

namespace {
bool IsGoldTaken(const Client::PlayerData& player) {
    const auto fame = player.FameInfo.Get();
    return !fame || !fame->GoldInfo || fame->GoldInfo->IsGaned(TimeHelper::UnixNow());
}
}    // namespace

void SponsorActivitiesMenuController::UpdateFreeGoldButton() {
    const bool isTaken = IsGoldTaken(*_services->Player);
    Shown().BtnFreeGold->SetEnable(!IsAwaiting() && !isTaken);
    Shown().BtnFreeGold->Caption->SetText(isTaken ? "TOMORROW" : "FREE");
}

/// It wakes up by itself at the start of the next day.
void SponsorActivitiesMenuController::UpdateFreeGoldState() {
    const auto update = Bind<&SponsorActivitiesMenuController::UpdateFreeGoldState>(this);
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Unschedule(update);
    UpdateFreeGoldButton();
    const auto fame = _services->Player->FameInfo.Get();
    if (!fame || !fame->GoldInfo || !IsGoldTaken(*_services->Player)) return;
    const int wait = fame->GoldInfo->GetNextDailyGold() - TimeHelper::UnixNow();
    scheduler.Schedule(update, static_cast<float>(std::max(1, wait)));
}

void SponsorActivitiesMenuController::HandleFreeGoldButtonClick(UIButton&) {
    Track(*_services, "pve_free_gold_tap");
    if (_services->Network)
        Ask(*_services->Network, Make<GainDailyPVEGoldRequest>(),
            Bind<&SponsorActivitiesMenuController::OnDailyPVEGoldResponse>(this));
}

void SponsorActivitiesMenuController::OnDailyPVEGoldResponse(const Ref<GainDailyPVEGoldResponse>& answer) {
    if (answer->Error || !IsActive()) return;
    Track(*_services, "pve_free_gold_success");
    WindowsPool::Instance().ShowWindow(_itemFlowController, Layer);
    _itemFlowController->Play(&Shown().BtnFreeGold->Host(), _objectProvider->GoldCoinRoot.Get(),
                              ItemFlowController::FlowType::Gold, SoundTypes::PVECollectFreeGold);
}

void SponsorActivitiesMenuController::HandleFlowEnded() { WindowsPool::Instance().HideWindow(_itemFlowController); }

namespace {
const RegisterWindow<SponsorActivitiesMenuController, SponsorActivitiesMenuView> window;
}

}    // namespace UISystem
