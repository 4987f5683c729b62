#include "ui/meta_shell/profile/change_windows.h"

#include <algorithm>

#include "common/vocabulary.h"
#include "gameplay/looks/bowler_portrait.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "model/configs/meta/player_start.h"
#include "modules/player_visual_manager.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/controls.h"
#include "ui/kit/list.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/popups/alert_window.h"

using namespace Kit;

namespace UISystem {

namespace {

const std::vector<AvatarData>& Offered() { return Game::LocalConfigHolder::Default()->VisualPlayerConfig->AvatarData; }

}    // namespace

// ---- The picture ----

namespace {

constexpr float Side = 196, Gap = 21, LineHeight = Side + Gap;

}    // namespace

void ChangeAvatarCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({Side, LineHeight});
    BtnAvatar = AddAvatar(root, {0, 0, Side, Side}, Violet, "");
    ObjTick = &AddTick(root, {178, 178});
}

void ChangeAvatarCell::OnCreated() {
    BtnAvatar->Command().OnClick().Attach(Bind<&ChangeAvatarCell::HandleClick>(this));
}

void ChangeAvatarCell::Setup(const AvatarData& avatar, bool isSelected) {
    _avatarId = avatar.ID;
    AvatarOn(*BtnAvatar)->SetSource(avatar.AvatarTexture);
    BtnAvatar->Dress(isSelected ? Green : Violet, AvatarRelief);
    ObjTick->SetActive(isSelected);
}

void ChangeAvatarWindowView::LayOut(SceneObject& root) {
    constexpr int InLine = 4, MostLines = 3;    // more of them scroll
    constexpr float Around = 12;                // for the shadows of those at the edge
    AddVeil(root);
    const int lines = std::min((int(Offered().size()) + InLine - 1) / InLine, MostLines);
    const float height = 344 + (LineHeight + Gap) * float(lines);
    SceneObject& panel =
        AddPanel(AddSheet(root, Edge::Middle), {72, 960 - height / 2, 936, height}, PersonalKind.Panel)->Host();
    AddRibbon(panel, {138, -56, 660, 120}, PersonalKind.Ribbon, "YOUR AVATAR");
    const Box box{44 - Around, 112 - Around, InLine * (Side + Gap) - Gap + 2 * Around, height - 344 + Around};
    AvatarGrid = AddGrid(panel, box, InLine, {CellOf<ChangeAvatarCell>("main")}, Gap);
    AvatarGrid->LeftTopPadding = {Around, Around};
    AvatarGrid->RightBottomPadding = {Around, 0};
    BtnCancel = AddButton(panel, {44, height - 180, 330, 128}, Red, "CANCEL");
    BtnChange = AddButton(panel, {410, height - 180, 482, 128}, Green, "CHANGE");
}

void ChangeAvatarWindowController::OnWindowDidShow() {
    if (_services->Visuals) {
        _services->Visuals->SetAvatarWindowShowed(true);
        Listen(_services->Visuals->OnAvatarChanged, Bind<&ChangeAvatarWindowController::HandleChanged>(this));
        Listen(_services->Visuals->OnChangeFailed, Bind<&ChangeAvatarWindowController::HandleFailed>(this));
    }
    Listen(Shown().BtnCancel->Command().OnClick(), Bind<&ChangeAvatarWindowController::HandleCancel>(this));
    Listen(Shown().BtnChange->Command().OnClick(), Bind<&ChangeAvatarWindowController::HandleChange>(this));
    Shown().BtnCancel->SetEnable(true);
    Shown().AvatarGrid->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    Shown().AvatarGrid->Setup(this, this);
    Select(_services->Player->AvatarID.Get().OrEmpty());
}

int ChangeAvatarWindowController::GetCellsCount() { return int(Offered().size()); }
void ChangeAvatarWindowController::UpdateCellAtIndex(UIScrollViewCell& cell, int index) {
    const AvatarData& avatar = Offered()[index];
    dynamic_cast<ChangeAvatarCell&>(cell).Setup(avatar, avatar.ID == _selectedAvatarId);
}
void ChangeAvatarWindowController::CellWillDraw(UIScrollViewCell& cell) {
    dynamic_cast<ChangeAvatarCell&>(cell).OnAvatarClick.Attach(Bind<&ChangeAvatarWindowController::Select>(this));
}
void ChangeAvatarWindowController::CellWillHide(UIScrollViewCell& cell) {
    dynamic_cast<ChangeAvatarCell&>(cell).OnAvatarClick.Detach(Bind<&ChangeAvatarWindowController::Select>(this));
}

void ChangeAvatarWindowController::Select(const std::string& avatarId) {
    _selectedAvatarId = avatarId;
    Shown().AvatarGrid->ReloadData();
    Shown().BtnChange->SetEnable(avatarId != _services->Player->AvatarID.Get().OrEmpty());
}

void ChangeAvatarWindowController::SetButtonsEnabled(bool areEnabled) {
    Shown().BtnChange->SetEnable(areEnabled);
    Shown().BtnCancel->SetEnable(areEnabled);
}

void ChangeAvatarWindowController::HandleCancel(UIButton&) { WindowsPool::Instance().HideWindow(this); }

void ChangeAvatarWindowController::HandleChange(UIButton&) {
    if (_selectedAvatarId.empty() || !_services->Visuals) return;
    Track(*_services, "profile_userpic_change",
          {{"cur_userpic", _services->Player->AvatarID.Get()}, {"new_userpic", _selectedAvatarId}});
    SetButtonsEnabled(false);
    _services->Visuals->ChangeAvatar(_selectedAvatarId);
}

/// Each login brings the picture and the name too, also while the player still chooses.
void ChangeAvatarWindowController::HandleChanged(const Text&) {
    if (!Shown().BtnCancel->Enable()) WindowsPool::Instance().HideWindow(this);
}
void ChangeAvatarWindowController::HandleFailed(const Ref<Shared::Messages::BaseError>&) { SetButtonsEnabled(true); }

// ---- The name ----

void ChangeNameWindowView::LayOut(SceneObject& root) {
    AddVeil(root)->SetAlpha(0.9f);                        // the old name lies behind the bowler
    SceneObject& sheet = AddSheet(root, Edge::Middle);    // high: the keyboard takes the lower half
    AddGlow(sheet, {90, 20, 900, 900}, Gold.Middle, 0.4f);
    AddPicture(sheet, {90, 0, 900, 600}, "UI/Fame/bowler_glad")
        ->Host()
        .Add<Game::BowlerPortrait>([](Game::BowlerPortrait& portrait) {
            portrait.Top = 1.65f;
            portrait.Bottom = 0.98f;
            portrait.IsWaving = portrait.IsAlone = true;
        });
    SceneObject& panel = AddPanel(sheet, {72, 560, 936, 600}, PersonalKind.Panel)->Host();
    AddRibbon(panel, {158, -56, 620, 120}, PersonalKind.Ribbon, "YOUR NAME");
    constexpr Box field{54, 116, 828, 140};
    ImgRedFrame = &AddPlate(panel, field.Shrunk(-12), Flat(42, Red.Middle, Red.Middle))->Host();
    NameInputField = AddField(panel, field, "");
    for (const auto& letters : NameInputField->Host().FindAllBelow<Engine::Label>())
        letters->SetStyle({.Size = 60, .IsBold = true, .Align = Engine::TextAlign::Center, .IsPlain = true});
    LblNameDescription = AddText(panel, {40, 290, 856, 60}, "You can change it only once.", Letters::Text);
    LblNameDescription->SetTint(SoftLetters);
    SceneObject& error = AddLayer(panel, "Error");
    ObjErrorHolder = &error;
    AddPlate(error, {54, 272, 828, 104}, Raised(Red, TagRelief));
    AddText(error, {70, 276, 796, 94}, "Sorry, this seems wierd\nTry again!", Letters::Label, Red);
    BtnCancel = AddButton(panel, {54, 404, 320, 128}, Red, "CANCEL");
    BtnChange = AddButton(panel, {410, 404, 472, 128}, Green, "CHANGE");
}

void ChangeNameWindowController::OnWindowDidShow() {
    const auto rules = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PlayerNameSettings>();
    Engine::TextInput& field = *Shown().NameInputField;
    field.SetCharacterLimit(rules ? rules->MaxLength : 25);
    field.SetText("");
    Listen(field.OnChanged(), Bind<&ChangeNameWindowController::HandleText>(this));
    Listen(field.OnSelected(), Bind<&ChangeNameWindowController::HandleEdit>(this));
    Listen(Shown().BtnCancel->Command().OnClick(), Bind<&ChangeNameWindowController::HandleCancel>(this));
    Listen(Shown().BtnChange->Command().OnClick(), Bind<&ChangeNameWindowController::HandleChange>(this));
    if (_services->Visuals) {
        Listen(_services->Visuals->OnNameChanged, Bind<&ChangeNameWindowController::HandleChanged>(this));
        Listen(_services->Visuals->OnChangeFailed, Bind<&ChangeNameWindowController::HandleFailed>(this));
    }
    Shown().BtnCancel->SetEnable(true);
    Shown().BtnChange->SetEnable(false);
    ShowError(false);
    field.Select();
}

void ChangeNameWindowController::ShowError(bool isWrong) {
    Shown().ImgRedFrame->SetActive(isWrong);
    Shown().ObjErrorHolder->SetActive(isWrong);
    Shown().LblNameDescription->Host().SetActive(!isWrong);
}

/// Whether it will do the server says: a grey button would leave the player without a word.
void ChangeNameWindowController::HandleText(const std::string& text) {
    Shown().BtnChange->SetEnable(text != _services->Player->Nick.Get().OrEmpty());
}

void ChangeNameWindowController::SetButtonsEnabled(bool areEnabled) {
    Shown().BtnChange->SetEnable(areEnabled);
    Shown().BtnCancel->SetEnable(areEnabled);
}

void ChangeNameWindowController::HandleCancel(UIButton&) { WindowsPool::Instance().HideWindow(this); }

void ChangeNameWindowController::HandleChange(UIButton&) {
    _alert = Make<BaseAlertWindowController>("Change username now?", "You’ll be unable\nto change it again.");
    _alert->AddButton(HSVButtonType::Red, std::string(Game::Vocabulary::CANCEL_LABEL),
                      Bind(this, [this] { WindowsPool::Instance().HideWindow(_alert); }));
    _alert->AddButton(HSVButtonType::Green, std::string(Game::Vocabulary::CHANGE_LABEL),
                      Bind<&ChangeNameWindowController::HandleConfirmed>(this));
    WindowsPool::Instance().ShowWindow(_alert, Layer);
}

void ChangeNameWindowController::HandleConfirmed() {
    WindowsPool::Instance().HideWindow(_alert);
    const std::string name = Shown().NameInputField->Written();
    Track(*_services, "profile_username_change",
          {{"cur_username", _services->Player->Nick.Get()}, {"new_username", name}});
    if (!_services->Visuals) return;
    SetButtonsEnabled(false);
    _services->Visuals->ChangeName(name);
}

void ChangeNameWindowController::HandleChanged(const Text&) {
    if (!Shown().BtnCancel->Enable()) WindowsPool::Instance().HideWindow(this);
}
void ChangeNameWindowController::HandleFailed(const Ref<Shared::Messages::BaseError>&) {
    SetButtonsEnabled(true);
    ShowError(true);
}

namespace {
const RegisterWindow<ChangeAvatarWindowController, ChangeAvatarWindowView> avatar;
const RegisterWindow<ChangeNameWindowController, ChangeNameWindowView> name;
}    // namespace

}    // namespace UISystem
