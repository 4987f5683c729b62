#include "progression/quests/quest_popup.h"

#include <algorithm>

#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

// Seconds.
constexpr float SlideTime = 0.2f, BeforeProgressTime = 0.2f, FillTime = 0.5f, CompletionTime = 0.3f, StayTime = 1.1f,
                HideDelayTime = 0.4f;

constexpr Vector2 CardSize{1024, 216};
constexpr float Rounding = 48, HiddenAbove = 320;    // how far up the card waits, out of sight

PlateStyle PaperStyle() {
    PlateStyle style = Raised(Cream, CardRelief);
    style.Rounding = Rounding;
    return style;
}
PlateStyle GoldenStyle() {
    PlateStyle style = Raised(Gold, CardRelief);
    style.Rounding = Rounding;
    return style;
}

}    // namespace

void QuestPopupView::LayOut(SceneObject& root) {
    constexpr Color dusk = Night.Foot;
    SceneObject& veil = AddLayer(root, "Veil");
    AddTint(veil, {{0, dusk.WithAlpha(0.96f)}, {0.13f, dusk.WithAlpha(0.94f)}, {0.22f, dusk.WithAlpha(0)}});
    _veil = &veil;
    SceneObject& middle = AddArea(AddSheet(root, Edge::Top), {540, 0, 0, 0}, "Middle");    // it may shrink towards it
    _middle = &middle;
    BackShine = &AddGlow(middle, {-600, -160, 1200, 560}, Gold.Middle, 0.9f)->Host();
    _card = AddPlate(middle, {-CardSize.X / 2, 40, CardSize.X, CardSize.Y}, PaperStyle());
    SceneObject& card = _card->Host();
    Slide = card.Add<Engine::Appearance>();
    SceneObject& clip = AddRoundClip(card, {0, 0, CardSize.X, CardSize.Y}, Rounding);
    _rays = &AddRays(clip, {-260, -290, 800, 800}, Cream.Middle, 0.7f)->Host();

    SceneObject& sign = AddCard(card, {28, 28, 156, 152}, Teal)->Host();
    AddPicture(sign, {14, 10, 128, 128}, "UI/Stats/accuracy");
    SceneObject& tick = AddPicture(sign, {76, 70, 108, 108}, "UI/Icons/check")->Host();
    ComeIn(tick, Way::PopsUp);
    ObjTick = &tick;
    Title = AddLeftText(card, {224, 26, 760, 76}, "", Letters::Title, Gold);
    Title->SetSize(54);
    Bar = AddBar(card, {224, 116, 760, 64}, Blue);
    Bar->LblProgressText->SetSize(40);
    _fill = Bar->Img.Lock().As<Plate>();
}

void QuestPopupView::StepBack(bool isSmall) {
    _veil->SetActive(!isSmall);
    _middle->SetLocalScale(isSmall ? 0.55f : 1);
}

void QuestPopupView::ShowCompleted(bool isCompleted) {
    for (const Handle<SceneObject>& light : {BackShine, ObjTick, _rays}) light->SetActive(isCompleted);
    _card->SetStyle(isCompleted ? GoldenStyle() : PaperStyle());
    _fill->SetStyle(Fill(isCompleted ? Green : Blue, 48));
    Title->SetTint(isCompleted ? Color::White() : BrownLetters);
    Title->SetOutline(isCompleted ? 6.0f : 0.0f, Gold.Outline, isCompleted ? 2.0f : 0.0f);
}

void QuestPopupController::OnWindowDidShow() {
    auto& view = LocalView<QuestPopupView>();
    view.ShowCompleted(false);
    view.StepBack(std::ranges::any_of(WindowsPool::Instance().ActiveWindows(), [this](const auto& window) {
        return window != this && !dynamic_cast<IMetaCoreController*>(window.Get());
    }));
    view.Title->SetText(_progress.Title);
    const Ref<UIProgressBarExtention> bar = view.Bar->Extension();
    bar->Reset(true);
    bar->SetTitleType(ProgressBarTitleType::Value);
    bar->SetMaxValue(static_cast<float>(_progress.TargetValue));
    bar->SetCurrentValue(static_cast<float>(_progress.PrevValue));
    Play();
}

void QuestPopupController::OnWindowWillHide() { _course->Kill(); }

/// One course for all, so that a popup ends whatever the game does meanwhile.
void QuestPopupController::Play() {
    Engine::Appearance* card = LocalView<QuestPopupView>().Slide.Get();
    card->Shift.Y = HiddenAbove;
    const auto slide = [card](float to, Engine::Ease ease) {
        return TweenValue<float>(
            card, [card] { return card->Shift.Y; }, [card](float height) { card->Shift.Y = height; }, to, SlideTime,
            ease);
    };
    _course = Make<Sequence>();
    _course->Append(slide(0, Engine::Ease::OutBack));
    _course->AppendPause(BeforeProgressTime);
    _course->AppendCall(Bind<&QuestPopupController::FillBar>(this));
    _course->AppendPause(FillTime);
    if (_progress.IsCompleted()) {
        _course->AppendCall(Bind<&QuestPopupController::ShowCompletion>(this));
        _course->AppendPause(CompletionTime);
    }
    _course->AppendPause(StayTime);
    _course->Append(slide(HiddenAbove, Engine::Ease::InQuad));
    _course->AppendPause(HideDelayTime);
    _course->AppendCall(Bind<&QuestPopupController::Close>(this));
    _course->Play();
}

void QuestPopupController::FillBar() {
    const Ref<UIProgressBarExtention> bar = LocalView<QuestPopupView>().Bar->Extension();
    bar->AnimationType = ProgressBarAnimationType::ConstantTime;
    bar->AnimationTime = FillTime;
    bar->RunAnimatedProgress(static_cast<float>(_progress.CurrentValue));
}

void QuestPopupController::ShowCompletion() { LocalView<QuestPopupView>().ShowCompleted(true); }
void QuestPopupController::Close() { WindowsPool::Instance().HideWindow(this); }

namespace {
const RegisterWindow<QuestPopupController, QuestPopupView> window{Leaves::AtOnce};
}

}    // namespace UISystem
