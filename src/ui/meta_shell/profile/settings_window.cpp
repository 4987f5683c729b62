#include "ui/meta_shell/profile/settings_window.h"

#include "foundation/config/call_support.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/settings.h"
#include "foundation/quality/quality_manager.h"
#include "foundation/sound/sound_manager.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/input/vibration.h"
#include "integrations/game_integration_manager.h"
#include "integrations/track.h"
#include "modules/tutorial_module.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/controls.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/profile/account_windows.h"
#include "ui/meta_shell/profile/developer_popup.h"

using namespace Kit;
using Client::Quality::LevelOfQuality;
using Client::Quality::QualityManagerSource::Instance;

namespace UISystem {

// ---- The view ----

namespace {
constexpr float Width = 936, MetaHeight = 1300, MatchHeight = 920, Inner = 848, Left = 44;
constexpr float WaysTop = 946, PersonalHeight = 182;    // of what follows the last switch, and that switch's room
}    // namespace

void SettingsView::LayOut(SceneObject& root) {
    const Kit::Window window = Kit::AddWindow(root, {72, 330, Width, MetaHeight}, PersonalKind, "SETTINGS");
    SceneObject& panel = window.Panel->Host();
    SettingsBack = Rectangle::On(panel);
    BtnClose = window.BtnClose;
    SoundToggle = AddSwitchLine(panel, {Left, 108, Inner, 120}, "UI/Icons/speaker", "SOUND");
    MusicToggle = AddSwitchLine(panel, {Left, 248, Inner, 120}, "UI/Icons/note", "MUSIC");
    VibrationToggle = AddSwitchLine(panel, {Left, 388, Inner, 120}, "UI/Icons/phone", "VIBRATION");
    LayOutMeta(panel);

    SceneObject& leave = AddLayer(panel, "LeaveMatch");
    LeaveMatchHolder = &leave;
    AddLine(leave, {Left, 612}, Inner);
    BtnLeaveMatch = AddButton(leave, {218, 696, 500, 136}, Red, "LEAVE MATCH");
    leave.SetActive(false);
}

namespace {

Ref<FaceButton> AddWay(SceneObject& parent, float left, std::string_view picture, std::string_view words) {
    constexpr float Width = 266, Side = 112;
    const Ref<FaceButton> way = AddCardButton(parent, {left, 48, Width, 220}, Blue);
    AddPicture(way->Face->Host(), {(Width - Side) / 2, 26, Side, Side}, picture);
    AddText(way->Face->Host(), {10, 148, Width - 20, 44}, words, Letters::Label, Blue);
    return way;
}

}    // namespace

void SettingsView::LayOutMeta(SceneObject& panel) {
    SceneObject& meta = AddLayer(panel, "Meta");
    MetaHolder = &meta;
    AddText(meta, {0, 540, Width, 50}, "GRAPHICS", Letters::Label)->SetTint(SoftLetters);
    QualityTabs = AddTabs(meta, {Left, 604, Inner, 120}, {{"LOW"}, {"MEDIUM"}, {"HIGH"}}, Violet);
    PersonalInformationToggle = AddSwitchLine(meta, {Left, 764, Inner, 136}, "UI/Icons/player", "DO NOT SELL MY DATA");
    SceneObject& ways = AddArea(meta, {0, WaysTop, Width, 300}, "Ways");
    ObjWays = &ways;
    AddLine(ways, {Left, 0}, Inner);
    BtnSupport = AddWay(ways, Left, "UI/Icons/letter", "SUPPORT");
    BtnSocial = AddWay(ways, 335, "UI/Icons/globe", "SOCIAL");
    BtnPrivacy = AddWay(ways, 626, "UI/Icons/lock", "PRIVACY");
    BtnShowDebug = AddSignButton(ways, {426, 316, 84, 76}, Grey, "UI/Icons/gear");
}

// ---- The controller ----

SettingsController::SettingsController(const Ref<Client::Services>& services, bool inMetaState)
    : _services(services), _inMetaState(inMetaState) {}

void SettingsController::OnWindowDidShow() {
    Arrange();
    ShowValues();
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&SettingsController::HandleClose>(this));
    Listen(Shown().BtnLeaveMatch->Command().OnClick(), Bind<&SettingsController::HandleLeave>(this));
    Listen(Shown().BtnSupport->Command().OnClick(), Bind<&SettingsController::HandleSupport>(this));
    Listen(Shown().BtnSocial->Command().OnClick(), Bind<&SettingsController::HandleSocial>(this));
    Listen(Shown().BtnPrivacy->Command().OnClick(), Bind<&SettingsController::HandlePrivacy>(this));
    Listen(Shown().BtnShowDebug->Command().OnClick(), Bind<&SettingsController::HandleShowDebug>(this));
    Listen(Shown().SoundToggle->OnChanged(), Bind<&SettingsController::HandleSound>(this));
    Listen(Shown().MusicToggle->OnChanged(), Bind<&SettingsController::HandleMusic>(this));
    Listen(Shown().VibrationToggle->OnChanged(), Bind<&SettingsController::HandleVibration>(this));
    Listen(Shown().QualityTabs->OnTabClicked, Bind<&SettingsController::HandleQuality>(this));
    Listen(Shown().PersonalInformationToggle->OnChanged(), Bind<&SettingsController::HandlePersonalInformation>(this));
}

void SettingsController::Arrange() {
    const bool hasPersonal = _services->Integrations && _services->Integrations->ShowCCPAButton;
    const float saved = hasPersonal ? 0 : PersonalHeight;
    const float height = _inMetaState ? MetaHeight - saved : MatchHeight;
    Shown().SettingsBack->SetSizeDelta({Width, height});
    Shown().SettingsBack->SetAnchoredPosition(
        {Shown().SettingsBack->AnchoredPosition().X, -330 - (MetaHeight - height) / 2});
    const Ref<Engine::Rectangle> ways = Rectangle::On(*Shown().ObjWays);
    ways->SetAnchoredPosition({ways->AnchoredPosition().X, saved - WaysTop});
    Shown().MetaHolder->SetActive(_inMetaState);
    Shown().LeaveMatchHolder->SetActive(!_inMetaState);
    Shown().BtnShowDebug->Host().SetActive(ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer);
    Shown().PersonalInformationToggle->Host().SetActive(hasPersonal);
}

void SettingsController::ShowValues() {
    Vibration::Enable = Settings::Vibration().Get();
    Shown().VibrationToggle->SetSilently(Vibration::Enable);
    Shown().SoundToggle->SetSilently(SoundManager::Instance().IsSoundEnable());
    Shown().MusicToggle->SetSilently(SoundManager::Instance().IsMusicEnable());
    Shown().PersonalInformationToggle->SetSilently(_services->Integrations &&
                                                   !_services->Integrations->IsCCPAAllowed());
    Shown().QualityTabs->SwitchToTab(int(Instance().Quality()));
}

void SettingsController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

void SettingsController::HandleSound(bool isOn) { SoundManager::Instance().SetSoundEnable(isOn); }
void SettingsController::HandleMusic(bool isOn) { SoundManager::Instance().SetMusicEnable(isOn); }

void SettingsController::HandleVibration(bool isOn) {
    Vibration::Enable = isOn;
    Settings::Vibration().Set(isOn);
    if (isOn) Vibration::Taptic(Vibration::PresetType::HeavyImpact);
}

void SettingsController::HandleQuality(int tab) {
    const auto level = LevelOfQuality(tab);
    Track(*_services, "quality_changed", {{"new_quality", UIUtils::GetLowerString(EnumName(level))}});
    Instance().SetQuality(level);
}

void SettingsController::HandlePersonalInformation(bool isWithheld) {
    if (_services->Integrations) _services->Integrations->SetCCPAAllowed(!isWithheld);
}

void SettingsController::HandleLeave(UIButton&) {
    if (_services->Tutorial && _services->Tutorial->IsActive())
        Track(*_services, "tutor_leave");
    else
        Track(*_services, "match_leave", {{"room_id", _services->Player->LastMatchData.LastPlayedRoomId}});
    OnMatchLeavePressed.Raise(this);
}

void SettingsController::HandleSupport(UIButton&) { UIUtils::CallSupport(_services->Player->PlayerId.Get().OrEmpty()); }
void SettingsController::HandlePrivacy(UIButton&) {
    WindowsPool::Instance().ShowWindow(Make<PrivacyPopupController>(_services), Layer);
}
void SettingsController::HandleShowDebug(UIButton&) {
    WindowsPool::Instance().ShowWindow(Make<DeveloperPopupController>(_services), Layer);
}
void SettingsController::HandleSocial(UIButton&) {
    WindowsPool::Instance().ShowWindow(Make<SocialPopupController>(), Layer);
}

namespace {
const RegisterWindow<SettingsController, SettingsView> window;
}

}    // namespace UISystem
