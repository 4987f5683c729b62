#include "pve_tutorial/activities/sponsor_window.h"

#include <algorithm>

#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "match_rules/records/player_shared_fame_info.h"
#include "model/configs/find.h"
#include "model/configs/match/fame_levels.h"
#include "model/progression/fame.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "pve_tutorial/tower/rules_window.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/list.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"

using namespace Kit;
using namespace Shared::Messages::Configs;
using Shared::Messages::Entities::EntityRarity;

namespace UISystem {

namespace {

constexpr float CellWidth = 888, CellHeight = 250, Gap = 24;
constexpr const char* UnknownSponsor = "UI/Sponsors/ICN_unknown_sponsor";

const Tone& ToneOf(EntityRarity rarity) {
    return rarity == EntityRarity::Epic ? Violet : rarity == EntityRarity::Rare ? Orange : Blue;
}

/// Half of the way between two levels, behind the number of followers.
Ref<Engine::Plate> AddWay(SceneObject& root, float top) {
    return AddPlate(root, {110, top, 24, CellHeight / 2 + Gap / 2}, Flat(0, Night.Middle, Night.Middle));
}
void Light(const Handle<Engine::Plate>& way, bool isSeen, bool isLit) {
    const Color color = isLit ? Gold.Middle : Night.Middle;
    way->Host().SetActive(isSeen);
    way->SetStyle(Flat(0, color, color));
}

}    // namespace

// ---- One level ----

void SponsorCell::LayOut(SceneObject& root) {
    _ground = AddListRow(root, {CellWidth, CellHeight}, Blue);
    LinePrevious = AddWay(root, -Gap / 2);
    LineNext = AddWay(root, CellHeight / 2);
    SceneObject& sweep = AddRoundClip(root, {4, 4, CellWidth - 8, CellHeight - 12}, 28);
    AddRays(sweep, {-330, -330, 900, 900}, Cream.Middle, 0.5f);
    ObjSweep = &sweep;
    ObjFollowersShine = &AddGlow(root, {2, 5, 240, 240}, Gold.Middle)->Host();
    LblFollowers = AddTag(root, {32, 92, 180, 66}, Pink, "");

    LblLevelName = AddLeftText(root, {244, 58, 260, 126}, "", Letters::Head);
    Sponsor = SponsorFrame::Add(root, {520, 24, 150, 150}, {40, 5, 7, 5, 14, 16}, 14);
    ObjSecret = &AddPicture(root, {520, 46, 150, 150}, UnknownSponsor)->Host();
    LblSponsorName = AddText(root, {470, 182, 250, 48}, "", Letters::Tiny);
    ImgReward = AddPicture(root, {706, 41, 160, 160}, "");
}

void SponsorCell::SetupMain(EntityRarity rarity, const std::string& fameLevelName, std::int32_t followers,
                            const Ref<Sprite>& reward, const Ref<Sprite>& sponsorLogo, const std::string& sponsorName,
                            CellState cellState) {
    _ground->SetStyle(Row(ToneOf(rarity)));
    LblLevelName->SetText(fameLevelName);
    LblFollowers->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(followers)));
    const bool isKnown = cellState == CellState::Default;
    Sponsor->SetupSponsor(sponsorLogo, false);
    Sponsor->Host().SetActive(isKnown);
    LblSponsorName->SetText(isKnown ? sponsorName : "");
    ObjSecret->SetActive(cellState == CellState::SecretSponsor);
    ImgReward->SetSource(reward);
    ImgReward->Host().SetActive(reward && cellState != CellState::NoSponsor);
}

void SponsorCell::SetupState(bool isFirstLevel, bool isLastLevel, bool isOwnedLevel, bool isLastOwnedLevel) {
    ObjFollowersShine->SetActive(isOwnedLevel);
    ObjSweep->SetActive(isLastOwnedLevel);
    Light(LinePrevious, !isFirstLevel, isOwnedLevel);
    Light(LineNext, !isLastLevel, isOwnedLevel && !isLastOwnedLevel);
}

// ---- The window ----

void SponsorWindowView::LayOut(SceneObject& root) {
    const Window window = AddWindow(root, {60, 170, 960, 1600}, ActivityKind, "SPONSORS");
    BtnClose = window.BtnClose;
    SponsorScroll = AddList(window.Panel->Host(), {36, 100, CellWidth, 1456}, {CellOf<SponsorCell>()}, Gap);
    InfoBtn = AddSignButton(window.Panel->Host(), {-22, -30, 92, 88}, Blue, "UI/Icons/question");
}

void SponsorWindowController::OnWindowDidShow() {
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&SponsorWindowController::HandleClose>(this));
    Listen(Shown().InfoBtn->Command().OnClick(), Bind<&SponsorWindowController::HandleInfo>(this));
    _levels = Client::ConfigLocator::GetTypedConfig<FameLevelConfig>();
    Shown().SponsorScroll->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    Shown().SponsorScroll->Setup(nullptr, this);
    Shown().SponsorScroll->ResetScroll();
}

void SponsorWindowController::OnWindowWillHide() {
    Shown().SponsorScroll->Clear();
    _levels = nullptr;
}

int SponsorWindowController::GetCellsCount() { return _levels ? int(_levels->FameLevels.Count()) : 0; }

void SponsorWindowController::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    constexpr std::int32_t FirstRare = 5, FirstEpic = 8;
    const Ref<FameLevel>& level = _levels->FameLevels[index];
    const auto stats = _services->Player->Stats.Get();
    const auto reached = _levels->GetFameLevel(stats && stats->ShortStat ? stats->ShortStat->Followers : 0);
    const std::int32_t reachedId = reached ? reached->Id : -1;
    const bool isOwned = reachedId >= level->Id;
    const auto* sponsor = Game::LocalConfigHolder::Default()->VisualSponsorConfig->GetSponsorData(SponsorOf(*level));
    const auto state = index == 0           ? SponsorCell::CellState::NoSponsor
                       : isOwned && sponsor ? SponsorCell::CellState::Default
                                            : SponsorCell::CellState::SecretSponsor;
    std::string name = level->Title.OrEmpty();
    std::ranges::replace(name, ' ', '\n');
    const EntityRarity rarity = level->Id >= FirstEpic   ? EntityRarity::Epic
                                : level->Id >= FirstRare ? EntityRarity::Rare
                                                         : EntityRarity::Common;
    auto& row = dynamic_cast<SponsorCell&>(cell);
    row.SetupMain(rarity, name, level->Followers, RewardOf(*level), sponsor ? sponsor->Texture : nullptr,
                  sponsor ? sponsor->Name : "", state);
    row.SetupState(index == 0, index + 1 == GetCellsCount(), isOwned, level->Id == reachedId);
}

/// The one that the player has signed there, else the first that the level offers.
Text SponsorWindowController::SponsorOf(FameLevel& level) const {
    const auto fame = _services->Player->FameInfo.Get();
    const auto progress =
        fame ? FindRow(fame->Progress, &Shared::Messages::Fame::FameLevelProgress::FameLevel, level.Id) : nullptr;
    if (progress && !progress->SelectedSponsor.IsBlank()) return progress->SelectedSponsor;
    const List<Text>& offered = level.GetAvailableSponsors();
    return offered.Count() > 0 ? offered[0] : Text();
}

Ref<Sprite> SponsorWindowController::RewardOf(const FameLevel& level) const {
    const Client::EntityTemplatesHolder& templates = *_services->Templates;
    const std::int32_t room = _services->Player->LastUnlockerRoomId.Get();
    const auto look = templates.GetVisualChestData(templates.GetChestFromGroup(level.DailyChestId, room));
    if (!look) return PictureAt(UnknownSponsor);
    return Engine::Catalogue::Load<Sprite>(Client::EntityTemplatesHolder::GetPathToChestIcon(look->Icon));
}

void SponsorWindowController::HandleInfo(UIButton&) {
    WindowsPool::Instance().ShowWindow(Make<PVERulesWindowController>(), Layer);
}
void SponsorWindowController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<SponsorWindowController, SponsorWindowView> window;
}

}    // namespace UISystem
