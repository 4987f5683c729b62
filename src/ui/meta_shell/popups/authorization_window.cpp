#include "ui/meta_shell/popups/authorization_window.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/popups/authorization_window_paralax.h"

using namespace Kit;

namespace UISystem {

namespace {

constexpr const char *Bowlers = "UI/Start/bowlers", *Logo = "UI/Start/logo", *Pin = "UI/Start/pin",
                     *NearPin = "UI/Start/pin_near", *Ball = "Items/Balls/Large/power_2";

/// From now on it turns about its middle.
SceneObject& TurnAboutMiddle(Image& picture, float degrees) {
    const Ref<Rectangle> rectangle = Rectangle::On(picture.Host());
    const Vector2 size = rectangle->Size();
    rectangle->SetAnchoredPosition(rectangle->AnchoredPosition() + Vector2{size.X / 2, -size.Y / 2});
    rectangle->SetPivot({0.5f, 0.5f});
    picture.Host().SetAngles({0, 0, degrees});
    return picture.Host();
}

/// The ball before the fill of the loading bar, on its way to the pin.
class RollsAhead : public Component {
public:
    Handle<UIProgressBarView> Bar;

    void OnActivated() override { _start = Rectangle::On(Host())->AnchoredPosition(); }
    void Update() override {
        const float way = (Rectangle::On(Bar->Host())->Size().X - 60) * Bar->Progress();
        Rectangle::On(Host())->SetAnchoredPosition(_start + Vector2{way, 0});
        Host().SetAngles({0, 0, -way});    // it rolls
    }

private:
    Vector2 _start;
};

}    // namespace

class AuthorizationWindowView : public BaseView {
public:
    ELEMENTS((LoadingBar, UIProgressBarView))

    void LayOut(SceneObject& root) {
        AddHall(root, -266, 1380)->SetHidesWorld(false);    // the menu is rehearsed behind it
        AddTint(root, {{0, Night.Foot.WithAlpha(0.85f)},
                       {0.3f, Night.Foot.WithAlpha(0)},
                       {0.75f, Night.Foot.WithAlpha(0)},
                       {1, Night.Foot.WithAlpha(0.95f)}});
        AddGlow(AddSheet(root, Edge::Middle), {-110, 380, 1300, 1100}, Orange.Middle, 0.6f);
        AddLayer(root, "Confetti").Add<Confetti>();

        SceneObject& front = AddSheet(root, Edge::Middle);
        const auto bowlers = AddPicture(front, {-32, -62, 1144, 2034}, Bowlers);
        const auto pin = AddPicture(front, {826, 1120, 196, 527}, Pin);
        TurnAboutMiddle(*pin, -34);
        AddPicture(front, {300, 1200, 480, 480}, Ball);
        const auto nearPin = AddPicture(front, {-160, 960, 390, 883}, NearPin);
        TurnAboutMiddle(*nearPin, 30);
        SceneObject& top = AddSheet(root, Edge::Top);
        const auto logo = AddPicture(top, {22, 96, 1036, 333}, Logo);
        ComeIn(bowlers->Host(), Way::ShootsUp);
        ComeIn(logo->Host(), Way::Drops, 0.2f);
        root.Add<AuthorizationWindowParalax>([&](AuthorizationWindowParalax& paralax) {
            paralax.Layers = {{Rectangle::On(logo->Host()), {0.1f, 0.2f}},
                              {Rectangle::On(bowlers->Host()), {0.2f, 0}},
                              {Rectangle::On(pin->Host()), {0.3f, 0.5f}},
                              {Rectangle::On(nearPin->Host()), {0.8f, 1}}};
        });
        LayOutBar(AddSheet(root, Edge::Bottom));
    }

private:
    void LayOutBar(SceneObject& sheet) {
        LoadingBar = AddBar(sheet, {110, 1774, 860, 60}, Gold);
        LoadingBar->Extension()->SetTitleType(ProgressBarTitleType::None);
        AddPicture(sheet, {930, 1692, 62, 167}, Pin);
        const auto ball = AddPicture(sheet, {82, 1746, 116, 116}, Ball);
        TurnAboutMiddle(*ball, 0).Add<RollsAhead>([&](RollsAhead& rolls) { rolls.Bar = LoadingBar; });
    }
};

std::vector<Ref<Picture>> AuthorizationWindowController::Pictures() {
    std::vector<Ref<Picture>> pictures;
    for (const char* name : {"UI/Start/hall", Bowlers, Logo, Pin, NearPin, Ball})
        if (const Ref<Sprite> sprite = PictureAt(name)) pictures.push_back(sprite->Source);
    return pictures;
}

void AuthorizationWindowController::FadeIn() {
    SceneObject& root = LocalView<AuthorizationWindowView>().Host();
    if (!root.Find<ComesIn>()) ComeIn(root, Way::Fades);
}

void AuthorizationWindowController::SetProgress(float progress) {
    LocalView<AuthorizationWindowView>().LoadingBar->Extension()->SetCurrentValue(progress);
}

void AuthorizationWindowController::UpdateProgress(float fromProgress, float toProgress, float time) {
    UIProgressBarExtention& bar = *LocalView<AuthorizationWindowView>().LoadingBar->Extension();
    bar.SetCurrentValue(fromProgress);
    bar.AnimationTime = time;
    bar.AnimationType = ProgressBarAnimationType::ConstantTime;
    bar.RunAnimatedProgress(toProgress);
}

namespace {
const RegisterWindow<AuthorizationWindowController, AuthorizationWindowView> window;
}

}    // namespace UISystem
