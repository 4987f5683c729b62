#pragma once

#include "engine/animation/animator.h"
#include "engine/core/list.h"
#include "engine/core/text.h"
#include "engine/math/curve.h"
#include "gameplay/slingshot/throw_visual_variant.h"

namespace Game {

/// Marks the root of a bowler's figure and tells where its parts are.
class CharacterRoot : public Component {
public:
    Handle<Engine::Animator> Animator;
    Handle<SceneObject> ScaledRoot;             // moved and turned as a whole
    Handle<SceneObject> BallHolderTransform;    // the hand
    Handle<SceneObject> BodyVisual, HeadVisual;

    /// Shows the present state at that share of its length, and leaves it there.
    void AnimatorToNormalizedTime(float normalizedProgress, int layer);
};

/// The bowler's figure in a match: it carries the ball while it throws, and is glad or sad at the end.
/// Without a figure all this does nothing.
class UnitAnimator : public Component {
public:
    ENUM_MEMBER(UnitAnimationTypes, std::int32_t, Happiness, Sadness)

    // The scene's own values. Angles in degrees.
    Curve ThrowTimeCurve = Curve::Linear(0, 0, 1, 1);    // share of the throw's time to its progress
    Vector3 ThrowUnitRotation, ThrowUnitPosition;
    Vector3 AnimationUnitRotation, AnimationUnitPosition, AnimationUnitRootPosition;

    Handle<SceneObject> Celebration;    // what goes on around him after a victory, or none

    Handle<SceneObject> BallTransform;    // the ball in the hand, or none
    Event<> OnAnimatedThrow;              // the hand lets go; raised in each frame from then on

    /// Gives the bowler the figure of the first character among the items of his preset.
    void SetupCharacter(const List<Text>& itemIds);

    void ResetUnit();
    void MoveToSide(float xPosition);
    void StartThrowAnimation(ThrowVisualVariant throwVisualVariant);
    void PlayUnitAnimation(UnitAnimationTypes unitAnimationType, bool stop);
    void Celebrate();    // a victory, while he is glad
    void StopUnitAnimation();

private:
    void ApplyBallPosition();
    void StepThrow();
    void ShowBody(bool isShown);

    Handle<CharacterRoot> _character;
    float _throwTime = 0;
    float _throwStart = 0;    // share of the animation
    float _throwDuration = 1;
};

}    // namespace Game
