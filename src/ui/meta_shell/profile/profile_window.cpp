#include "ui/meta_shell/profile/profile_window.h"

#include "core_loop/player/player_data.h"
#include "core_loop/presentation/visual_configs.h"
#include "foundation/config/project_configuration.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "integrations/fb_integration.h"
#include "integrations/track.h"
#include "model/configs/match/fame_levels.h"
#include "model/configs/meta/player_start.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "network/handlers/network_layer.h"
#include "progression/modules/player_visual_manager.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/profile/change_windows.h"
#include "ui/store/arsenal/item_card.h"

using namespace Shared::Messages::Configs;
using Shared::Messages::Entities::EntityType;

namespace UISystem {

ProfileMenuController::ProfileMenuController(const Ref<Client::Services>& services)
    : _services(services),
      _data(Make<PlayerProfileDataProvider>(services)),
      _changeName(Make<ChangeNameWindowController>(services)),
      _changeAvatar(Make<ChangeAvatarWindowController>(services)) {}
ProfileMenuController::~ProfileMenuController() = default;

// ---- Whose profile ----

void ProfileMenuController::ShowOwnProfile(ProfileShowSource source) {
    _data->Clear();
    _data->Setup();
    Setup(ProfileViewType::Changeable, source);
}

void ProfileMenuController::ShowProfile(const Ref<ShortPlayerData>& card, ProfileShowSource source) {
    _data->Setup(card);
    Setup(ProfileViewType::ViewOnly, source);
}

void ProfileMenuController::OnWindowDidShow() {
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&ProfileMenuController::HandleClose>(this));
    Listen(Shown().BtnChangeName->Command().OnClick(), Bind<&ProfileMenuController::HandleChangeName>(this));
    Listen(Shown().BtnChangeAvatar->Command().OnClick(), Bind<&ProfileMenuController::HandleChangeAvatar>(this));
    Listen(Shown().BtnFB->Command().OnClick(), Bind<&ProfileMenuController::HandleSocialLogin>(this));
    Listen(Shown().TopTabHolder->OnTabClicked, Bind<&ProfileMenuController::HandleTopTab>(this));
    Listen(Shown().ProfileTabHolder->OnTabClicked, Bind<&ProfileMenuController::HandleSectionTab>(this));
    Listen(Shown().JournalHolder->OnJournalProfileClicked, Bind<&ProfileMenuController::HandleJournalProfile>(this));
    Listen(_data->Nick, Bind<&ProfileMenuController::HandleNick>(this));
    Listen(_data->AvatarID, Bind<&ProfileMenuController::HandleAvatar>(this));
    Listen(_services->Player->Stats, Bind<&ProfileMenuController::HandleStats>(this));
    if (_services->Journal)
        Listen(_services->Journal->HasUnviewedNews(), Bind<&ProfileMenuController::HandleUnviewedNews>(this));
    ListenToFigures();
    Shown().JournalPhrase->ResetPhare();
    Shown().TopTabHolder->SwitchToTab(0);
    Shown().ProfileTabHolder->SwitchToTab(0);
}

/// Which of them players care for.
void ProfileMenuController::ListenToFigures() {
    constexpr const char* Facts[] = {"profile_league", "profile_rating", "profile_charisma"};
    constexpr const char* Stats[] = {"profile_games",  "profile_winrate",      "profile_winstreak", "profile_strikes",
                                     "profile_spares", "profile_perfectGames", "profile_pins"};
    for (std::size_t i = 0; i < std::size(Facts); ++i)
        Shown().TooltipFacts[i]->OnTooltipClick = Bind(this, [this, event = Facts[i]] { TrackHere(event); });
    for (std::size_t i = 0; i < std::size(Stats); ++i)
        Listen(Shown().BtnStats[i]->Command().OnClick(), Bind(this, [this, event = Stats[i]](UIButton&) {
                   if (IsOwn()) TrackHere(event);
               }));
}

void ProfileMenuController::OnWindowWillHide() {
    _data->Clear();
    _isFromJournal = false;
    Shown().JournalHolder->Clear();
}

void ProfileMenuController::Setup(ProfileViewType type, ProfileShowSource source) {
    _type = type;
    if (_services->Journal && _services->Network) _services->Journal->TrackProfileViewing(_data->Shown.PlayerID);
    Shown().Dress(IsOwn());
    Shown().TopTabHolder->Host().SetActive(IsOwn());
    if (IsOwn()) Shown().JournalHolder->Setup(_services);
    ShowHead();
    ShowStatistics();
    ShowInventory();
    ShowCollection();
    UpdateNameButton();
    HandleAvatar(_data->AvatarID.Get());
    if (source != ProfileShowSource::none)
        Track(*_services, "profile_open", {{"profile_player_id", _data->Shown.PlayerID}, {"profile_source", source}});
}

// ---- What it shows ----

void ProfileMenuController::ShowHead() {
    const auto& shown = _data->Shown;
    Shown().LblProfileViewCount->SetText(std::to_string(shown.ProfileViews));
    Shown().LblRating->SetText(std::to_string(shown.Rating));
    Shown().LblCharisma->SetText(Format("{0:0.00}%", shown.Charisma));
    const auto levels = Client::ConfigLocator::GetTypedConfig<FameLevelConfig>();
    const auto level = levels ? levels->GetFameLevel(shown.PlayerStats->Followers) : nullptr;
    Shown().LblRank->SetText(level ? UIUtils::GetUpperString(level->Title.OrEmpty()) : "");
    const auto league =
        _services->Templates ? _services->Templates->GetVisualLeagueData(shown.CurrentLeagueId) : nullptr;
    Shown().ImgLeagueIcon->Host().SetActive(bool(league));
    Shown().LblLeagueName->SetText(league ? league->name : Text("-"));
    if (league) Shown().ImgLeagueIcon->SetSource(Kit::PictureAt("Leagues/" + league->icon.OrEmpty()));
}

void ProfileMenuController::ShowStatistics() {
    const auto& stats = *_data->Shown.PlayerStats;
    Shown().LblLifetimeSilver->SetText(std::to_string(_data->Shown.Silver));
    Shown().LblLifetimeFollowers->SetText(std::to_string(stats.TotalFollowers));
    const std::string figures[] = {std::to_string(stats.TotalMatches),     Format("{0}%", int(stats.WinRate * 100)),
                                   std::to_string(stats.LongestWinStreak), std::to_string(stats.TotalStrikes),
                                   std::to_string(stats.TotalSpares),      std::to_string(stats.IdealMatches),
                                   std::to_string(stats.DownedPins)};
    for (std::size_t i = 0; i < std::size(figures); ++i) Shown().LblStats[i]->SetText(figures[i]);
    ShowLogin();
}

void ProfileMenuController::ShowLogin() {
    const bool isOffered = IsOwn() && _services->Social && !ProjectConfiguration::Instance().ReviewMode;
    const bool isLoggedIn = isOffered && _services->Social->IsLoggedIn();
    Shown().BtnFB->Host().SetActive(isOffered);
    Shown().LblFBTitle->Host().SetActive(isOffered && !isLoggedIn);
    Shown().BtnFB->SetText(isLoggedIn ? "LOGGED IN WITH" : "LOG IN WITH");
    Shown().BtnFB->SetEnable(!isLoggedIn);
}

void ProfileMenuController::ShowInventory() {
    Shown().LblEquipRate->SetText(std::to_string(_data->Shown.EquipRate));
    for (const Ref<SceneObject>& item : std::vector(Shown().ObjItems->Children())) item->DestroyNow();
    ShowItems(_data->Shown.Balls, 884);
    ShowItems(_data->Shown.Gears, 1328);
}

/// Six cards in two rows; a player who has up to three sees them large.
void ProfileMenuController::ShowItems(const std::vector<PlayerProfileDataProvider::ItemInfo>& items, float top) {
    constexpr std::size_t Most = 6, InRow = 3;
    const float height = items.size() > InRow ? 158 : 330;
    for (std::size_t i = 0; i < std::min(items.size(), Most); ++i)
        ShowItem(items[i], {44 + 318 * float(i % InRow), top + 182 * float(i / InRow), 296, height});
}

void ProfileMenuController::ShowItem(const PlayerProfileDataProvider::ItemInfo& item, Kit::Box box) {
    const auto& templates = _services->Templates;
    const auto itemTemplate = templates ? templates->GetTemplateById(item.TemplateID) : nullptr;
    if (!itemTemplate) return;
    const auto ball = templates->GetVisualBallData(item.TemplateID);
    const auto gear = templates->GetVisualEquipData(item.TemplateID);
    const Text icon = ball ? ball->icon : gear ? gear->icon : item.TemplateID;
    const Text name = ball ? ball->name : gear ? gear->name : itemTemplate->Name;
    const ItemCardData data(itemTemplate, nullptr);
    const Kit::Tone& tone = ToneOf(data);
    SceneObject& card = Kit::AddCard(*Shown().ObjItems, box, tone)->Host();

    const bool isLarge = box.Height > 200;
    const float side = isLarge ? 200 : 134, textLeft = isLarge ? 12 : 138;
    if (itemTemplate->Rarity == EntityRarity::Epic) {
        constexpr float Reach = 260;
        SceneObject& clip = Kit::AddRoundClip(card, Kit::Box{0, 0, box.Width, box.Height}.Shrunk(4), 28);
        const Vector2 middle{(isLarge ? 48.0f : 2) + side / 2 - 4, 6 + side / 2};
        Kit::AddRays(clip, {middle.X - Reach, middle.Y - Reach, 2 * Reach, 2 * Reach}, Kit::Cream.Middle, 0.5f);
    }
    const std::string folder = itemTemplate->Type == EntityType::Ball ? "Items/Balls/" : "Items/Equip/";
    Kit::AddPicture(card, {isLarge ? 48.0f : 2, 10, side, side}, folder + "ItmIcons/" + icon.OrEmpty());
    const auto title = Kit::AddText(card, {textLeft, isLarge ? 196.0f : 10, box.Width - textLeft - 10, 76},
                                    UIUtils::GetStringWithUpperLetter(name).OrEmpty(), Kit::Letters::Tiny, tone);
    title->SetSize(isLarge ? 34 : 29);
    const bool isBeginner = data.IsBeginnerItem();
    const float width = isBeginner ? 140 : 66;
    Kit::AddTag(card, {isLarge ? (box.Width - width) / 2 : 138 + (148 - width) / 2, box.Height - 62, width, 46},
                isBeginner ? Kit::Grey : Kit::Gold, isBeginner ? "BEGINNER" : std::to_string(item.Level));
}

void ProfileMenuController::ShowCollection() {
    const auto& stats = *_data->Shown.PlayerStats;
    const auto& templates = _services->Templates;
    const std::uint64_t totals[] = {templates ? templates->TotalCommonItems : 0,
                                    templates ? templates->TotalRareItems : 0,
                                    templates ? templates->TotalEpicItems : 0};
    const std::uint64_t earned[] = {stats.EarnedCommonItems, stats.EarnedRareItems, stats.EarnedEpicItems};
    Shown().LblCollection[0]->SetText(
        Format("{0} / {1}", earned[0] + earned[1] + earned[2], totals[0] + totals[1] + totals[2]));
    for (int i = 0; i < 3; ++i) {
        Shown().LblCollection[i + 1]->SetText(Format("{0} / {1}", earned[i], totals[i]));
        Shown().BarCollection[i]->SetProgress(totals[i] > 0 ? float(earned[i]) / float(totals[i]) : 0);
    }
}

// ---- Name and picture ----

void ProfileMenuController::HandleNick(const Text& nick) {
    const auto rules = Client::ConfigLocator::GetTypedConfig<PlayerNameSettings>();
    const std::size_t longest = rules ? std::size_t(rules->MaxLength) : 25;
    std::string shown;
    std::size_t letters = 0;
    for (const char byte : nick.OrEmpty()) {
        if ((byte & 0xC0) != 0x80 && ++letters > longest) break;    // a letter may have several bytes
        shown += byte;
    }
    Shown().LblName->SetText(shown);
    Shown().PlaceNameButton();
}

void ProfileMenuController::UpdateNameButton() {
    const auto rules = Client::ConfigLocator::GetTypedConfig<PlayerNameSettings>();
    const auto stats = _services->Player->Stats.Get();
    const std::int32_t changes = stats ? stats->NickChangesCount : 0;
    Shown().BtnChangeName->Host().SetActive(IsOwn() && changes < (rules ? rules->MaxChangeCount : 1));
}

void ProfileMenuController::HandleAvatar(const Text& avatarId) {
    if (const auto* avatar = Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(avatarId))
        Shown().ImgAvatar->SetSource(avatar->AvatarTexture);
    Shown().BtnChangeAvatar->Host().SetActive(IsOwn());
    Shown().ObjAvatarDot->SetActive(IsOwn() && _services->Visuals && !_services->Visuals->IsAvatarWindowShowed());
}

void ProfileMenuController::HandleChangeName(UIButton&) {
    Track(*_services, "profile_username_edit");
    WindowsPool::Instance().ShowWindow(_changeName, WindowLayer::High);
}

void ProfileMenuController::HandleChangeAvatar(UIButton&) {
    Shown().ObjAvatarDot->SetActive(false);
    Track(*_services, "profile_userpic");
    WindowsPool::Instance().ShowWindow(_changeAvatar, WindowLayer::High);
}

// ---- Tabs and the journal ----

void ProfileMenuController::TrackHere(const char* event) const {
    Track(*_services, event, {{"profile_player_id", _data->Shown.PlayerID}});
}

void ProfileMenuController::HandleSectionTab(int tab) {
    constexpr const char* Events[] = {"profile_tab_statistics", "profile_tab_inventory", "profile_tab_collection"};
    if (tab >= 0 && tab < 3) TrackHere(Events[tab]);
}

void ProfileMenuController::HandleTopTab(int tab) {
    if (tab != 1 || !_services->Journal) return;
    _services->Journal->MarkAllMessagesAsViewed();
    Track(*_services, "profile_tab_journal");
}

void ProfileMenuController::HandleUnviewedNews(bool hasUnviewed) {
    Shown().ObjJournalBadge->SetActive(hasUnviewed);
    if (hasUnviewed && IsOwn() && Shown().TopTabHolder->SelectedTabIndex == 1)
        _services->Journal->MarkAllMessagesAsViewed();
}

void ProfileMenuController::HandleJournalProfile(const Ref<ShortPlayerData>& card) {
    _isFromJournal = true;
    _data->Clear();
    Shown().TopTabHolder->SwitchToTab(0);
    ShowProfile(card, ProfileShowSource::journal);
}

void ProfileMenuController::HandleClose(UIButton&) {
    if (!std::exchange(_isFromJournal, false)) return WindowsPool::Instance().HideWindow(this);
    ShowOwnProfile(ProfileShowSource::none);
    Shown().TopTabHolder->SwitchToTab(1);
}

// ---- The social network ----

void ProfileMenuController::HandleSocialLogin(UIButton&) {
    Track(*_services, "fb_login_tap");
    _services->Social->Login(Bind<&ProfileMenuController::HandleLoggedIn>(this));
}

/// The next sign-in carries the new account.
void ProfileMenuController::HandleLoggedIn(const Client::SocialLoginResult& result) {
    if (result.Error.Has() || result.IsCancelled) return;
    Track(*_services, "fb_login_success");
    if (_services->Network) _leaving = _services->Network->Disconnect();
}

}    // namespace UISystem
