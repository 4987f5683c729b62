#pragma once

#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/core/event.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "gameplay/looks/visual_configs.h"

namespace UISystem {
class UIButton;
}

/// Small components that views carry.

/// Writes its label's text letter by letter, each time it is shown.
class TextTyping : public Component {
public:
    Handle<Label> Txt;
    Callback<> OnPrintEnded;

    void OnActivated() override;

private:
    Routine Print();

    std::string _story;
};

/// Shows pictures one after the other on the image beside it.
class UIImageAnimation : public Component {
public:
    std::vector<Ref<Engine::Sprite>> Sprites;
    float TimeBetweenImages = 0.5f;
    bool Loop = true;
    bool DestroyOnEnd = false;

    void OnCreated() override;
    void OnDeactivated() override;

private:
    void UpdateImage();

    std::size_t _index = 0;
    Handle<Image> _image;
};

/// Sends a bright band over the image beside it, again and again.
class LightMoving : public Component {
public:
    float AnimationTime = 1, AnimationPauseTime = 5;    // seconds

    void Update() override;

private:
    float _time = 0;
};

/// The clock of an offer that will end.
class VisualTimer : public Component {
public:
    Handle<Image> ImgTimerBack, ImgClockhand;
    Handle<Engine::Animator> Animator;
};

/// Lets the pattern of a material drift along its diagonal.
class PatternBackScroll : public Component {
public:
    float Speed = 0.2f;    // of the pattern's size in a second
    Ref<Material> MatPrint;

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void Scroll();

    float _paralaxOffet = 0;    // above -1, up to 0
};

/// Tells when its object is shown and hidden.
class GameObjectStateNotifier : public Component {
public:
    Event<> OnGOEnabled;
    Event<> OnGODisabled;

    void OnActivated() override { OnGOEnabled.Raise(); }
    void OnDeactivated() override { OnGODisabled.Raise(); }
};

/// Gives a green picture the colour of another kind of button.
class HSVApplier : public Component {
public:
    VisualHSVConfig::HSVButtonType ButtonType = VisualHSVConfig::HSVButtonType::Green;
    Color TargetColor;

    void ApplyButtonHSVToGreenButton();
    void ApplyTargetColor();    // from the colour that the shift lies around
};

/// The switch for vibration: crossed out while it is off.
class VibrationButton : public Component {
public:
    Event<> OnClick;
    Handle<SceneObject> CrossLine;

    void Setup(bool enable, bool enableEffect);    // with the effect the phone shakes once

    void OnActivated() override;
    void OnDeactivated() override;

private:
    void TellClick(UISystem::UIButton&) { OnClick.Raise(); }
};

/// Has the rectangle laid out anew once the frame that showed it is over.
class DelayedLayoutRebuild : public Component {
public:
    void OnActivated() override;

private:
    Routine Rebuild();
};
