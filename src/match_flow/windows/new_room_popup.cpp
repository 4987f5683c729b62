#include "match_flow/windows/new_room_popup.h"

#include "engine/render/particles.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/format.h"
#include "gameplay/looks/visual_configs.h"
#include "ui/framework/windows/effect_view.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {

namespace {

/// From all over the picture to all sides, then down.
SceneObject& AddStars(SceneObject& sheet, Box box) {
    SceneObject& burst = AddArea(sheet, {box.Left + box.Width / 2, box.Top + box.Height / 2}, "NewRoomFX");
    burst.SetActive(false);
    const Ref<Particles> stars = burst.Add<Particles>([box](Particles& stars) {
        stars.IsInWorldSpace = stars.IsLooping = false;
        stars.RateOverTime = 0;
        stars.Bursts = {{0, 70}};
        stars.Shape = Particles::Emitter::Ball;
        stars.ShapeScale = {box.Width / 2, box.Height / 2, 0};
        stars.Speed = {300, 900};
        stars.Acceleration = {0, -900, 0};
        stars.Drag = 1;
        stars.Lifetime = {0.8f, 1.8f};
        stars.Size = {40, 90};
        stars.Angle = {0, 360};
        stars.Spin = {-180, 180};
        stars.ColorOverLife = Engine::Gradient::Between(Color::White(), Color::White().WithAlpha(0));
        const auto look = Make<Material>("Particles/Blended");
        look->SetMainTexture(Engine::Catalogue::Load<Picture>("Assets/AssetBundles/Textures/UI/Icons/star.png"));
        stars.Materials = {look};
    });
    burst.Add<EffectView>([&](EffectView& effect) { effect.Renderers = {{stars, 1}}; });
    return burst;
}

}    // namespace

void NewRoomPopupView::LayOut(SceneObject& root) {
    AddPrizeBackdrop(root);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-420, -160, 1920, 1920}, Gold.Middle, 0.55f);
    AddGlow(sheet, {-60, 215, 1200, 1200}, Gold.Middle, 0.7f);
    AddPanel(sheet, {110, 560, 860, 520}, Sunset);
    ImgRoom = AddPicture(AddRoundClip(sheet, {140, 590, 800, 450}, 36), {0, 0, 800, 450}, "UI/Rooms/room_2");
    NewRoomFX = &AddStars(sheet, {140, 590, 800, 450});
    LblMessage = AddText(sheet, {90, 1120, 900, 330}, "", Letters::Title, Plum);
    LblMessage->SetSize(84);
    BtnClose = AddPlayButton(sheet, {230, 1560, 620, 170}, Green, "GREAT!");
    BtnClose->Caption->SetSize(92);
}

void NewRoomPopupController::OnWindowDidShow() {
    constexpr float ColourAfter = 1.2f, ButtonAfter = 5.3f;
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&NewRoomPopupController::Close>(this));
    Shown().BtnClose->Host().SetActive(false);
    Shown().NewRoomFX->SetActive(false);
    Shown().LblMessage->SetText(Format("You’ve just\nUNLOCKED\nTour {0}!", _roomId));
    const VisualRoomData* room = Game::LocalConfigHolder::Default()->VisualRoomsConfig->GetRoomData(_roomId);
    if (room) Shown().ImgRoom->SetSource(Engine::Catalogue::Load<Sprite>(room->HeaderVisualPath));
    Shown().ImgRoom->SetGrey(1);
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Schedule(Bind<&NewRoomPopupController::PlaySound>(this), ColourAfter - 0.2f);
    scheduler.Schedule(Bind<&NewRoomPopupController::Burst>(this), ColourAfter - 0.1f);
    scheduler.Schedule(Bind<&NewRoomPopupController::TurnToColour>(this), ColourAfter);
    scheduler.Schedule(Bind<&NewRoomPopupController::ShowCloseButton>(this), ButtonAfter);
}

void NewRoomPopupController::OnWindowWillHide() { Director::Instance().StateScheduler().UnscheduleAllByTarget(this); }

void NewRoomPopupController::PlaySound() {
    Shown().Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::PremiumPassPurchase, false);
}
void NewRoomPopupController::ShowCloseButton() { Shown().BtnClose->Host().SetActive(true); }
void NewRoomPopupController::Close(UIButton&) { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<NewRoomPopupController, NewRoomPopupView> window;
}

}    // namespace UISystem
