#include "ui/meta_shell/profile/profile_window.h"

#include "integrations/track.h"
#include "model/configs/meta/player_start.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/profile/change_windows.h"

using namespace Shared::Messages::Configs;

namespace UISystem {

ProfileMenuController::ProfileMenuController(const Ref<Client::Services>& services)
    : _services(services),
      _data(Make<PlayerProfileDataProvider>(services->Player)),
      _changeName(Make<ChangeNameWindowController>(services)) {}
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
    Listen(Shown().TopTabHolder->OnTabClicked, Bind<&ProfileMenuController::HandleTopTab>(this));
    Listen(Shown().ProfileTabHolder->OnTabClicked, Bind<&ProfileMenuController::HandleSectionTab>(this));
    Listen(Shown().JournalHolder->OnJournalProfileClicked, Bind<&ProfileMenuController::HandleJournalProfile>(this));
    Listen(_data->Nick, Bind<&ProfileMenuController::HandleNick>(this));
    Listen(_services->Player->Stats, Bind<&ProfileMenuController::HandleStats>(this));
    if (_services->Journal)
        Listen(_services->Journal->HasUnviewedNews(), Bind<&ProfileMenuController::HandleUnviewedNews>(this));
    Shown().JournalPhrase->ResetPhare();
    Shown().TopTabHolder->SwitchToTab(0);
    Shown().ProfileTabHolder->SwitchToTab(0);
}

void ProfileMenuController::OnWindowWillHide() {
    _data->Clear();
    _isFromJournal = false;
    Shown().TopProfile->Clear();
    Shown().Statistics->Clear();
    Shown().JournalHolder->Clear();
}

void ProfileMenuController::Setup(ProfileViewType type, ProfileShowSource source) {
    _type = type;
    if (_services->Journal && _services->Network) _services->Journal->TrackProfileViewing(_data->Shown.PlayerID);
    Shown().Dress(IsOwn());
    Shown().TopTabHolder->Host().SetActive(IsOwn());
    if (IsOwn()) Shown().JournalHolder->Setup(_services);
    Shown().LblProfileViewCount->SetText(std::to_string(_data->Shown.ProfileViews));
    Shown().TopProfile->Setup(IsOwn(), _data, _services);
    Shown().Statistics->Setup(IsOwn(), _data, _services);
    Shown().Inventory->Setup(_data->Shown, _services->Templates);
    Shown().Collection->Setup(IsOwn(), _data->Shown, _services->Templates);
    UpdateNameButton();
    if (source != ProfileShowSource::none)
        Track(*_services, "profile_open", {{"profile_player_id", _data->Shown.PlayerID}, {"profile_source", source}});
}

// ---- The name ----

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

void ProfileMenuController::HandleChangeName(UIButton&) {
    Track(*_services, "profile_username_edit");
    WindowsPool::Instance().ShowWindow(_changeName, WindowLayer::High);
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
    Shown().ComeInAgain();
}

void ProfileMenuController::HandleClose(UIButton&) {
    if (!std::exchange(_isFromJournal, false)) return WindowsPool::Instance().HideWindow(this);
    ShowOwnProfile(ProfileShowSource::none);
    Shown().TopTabHolder->SwitchToTab(1);
}

}    // namespace UISystem
