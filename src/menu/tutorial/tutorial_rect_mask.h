#pragma once

#include <array>
#include <functional>

#include "engine/animation/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"
#include "ui/framework/controls/button.h"

namespace Kit {
class Darkness;
}

namespace Tutorial {

/// Lies over a control of another window and lets nothing through but a tap: the control cannot be held or dragged.
class TutorialRectBlocker : public Component,
                            public Engine::TakesPointerDown,
                            public Engine::TakesPointerUp,
                            public Engine::TakesPointerClick,
                            public Engine::TakesBeginDrag,
                            public Engine::TakesDrag,
                            public Engine::TakesEndDrag {
public:
    bool IsOpen = false;    // for taps

    void OnPointerDown(PointerEvent&) override {}
    void OnPointerUp(PointerEvent&) override {}
    void OnPointerClick(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent&) override {}
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent&) override {}
};

/// Darkens all of the screen but one control. Once it is dark, the control can be tapped, and nothing else. While
/// another window lies over the control, the mask gives way to it.
class TutorialRectMask : public Component {
public:
    enum class TooltipPosition { Top, Bottom };

    struct Spotlight {
        std::string Tooltip;    // "{0}" stands for the colour of what matters; empty: none
        TooltipPosition Position = TooltipPosition::Top;
        bool ShowHand = true;
        std::function<bool()> IsReady;    // taps wait for it; none: from the start
        Handle<SceneObject> Subject;      // what the words speak of stays bright, too
    };

    static constexpr float SHOW_ANIMATION_DURATION = 0.5f;

    static Ref<TutorialRectMask> Add(SceneObject& root);    // switched off

    Event<> OnInteractionUnlocked;

    void RunShowAnimation(SceneObject& target, Spotlight spotlight);
    void BlockInputs();    // all of the screen, without darkening it
    void UpdateTooltip(std::string_view message);
    bool IsTargetShown() const { return _target && _target->IsActive(); }
    bool IsUnlocked() const { return _isUnlocked; }
    bool IsAside() const { return _isAside; }    // another window must be dealt with first
    Vector2 HoleCenter() const { return Rectangle::On(_blocker->Host())->WorldCenter().XY(); }

    void Update() override;
    void OnDeactivated() override;

private:
    void LayOut();
    void HideAll();
    bool IsTargetCovered() const;
    void GiveWay();
    Rect InUnits(const Rect& area) const;
    void PlaceHole();
    void PlaceHand();
    bool PointsFromAbove() const;
    void EndShowAnimation();
    void ShowTooltip();
    void PlaceTooltip();
    void PlayFrameSelection();
    void HandleZoneClick(UISystem::UIButton&);

    Handle<Kit::Darkness> _darkness;
    Handle<TutorialRectBlocker> _blocker;    // over the control, or everything
    Handle<SceneObject> _hand, _tooltip;
    Handle<Engine::Label> _lblTooltip;
    Handle<Rectangle> _framed;
    std::array<Handle<SceneObject>, 2> _frames;
    Ref<Sequence> _frameSequence;

    Handle<SceneObject> _target;
    Spotlight _spotlight;
    Rect _control, _bright;    // as seen, with their badges; units from the lower left corner
    float _showTime = 0, _coveredTime = 0;
    bool _hasClosedIn = false, _isUnlocked = false, _isAside = false;
};

}    // namespace Tutorial
