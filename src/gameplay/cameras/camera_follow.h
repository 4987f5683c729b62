#pragma once

#include "engine/math/curve.h"
#include "engine/scene/scene_object.h"

namespace Game {

/// A way for the camera (the source) to go after the ball (the target): a tuned set of offsets,
/// dampings and limits. Dampings are shares of the way taken in a frame, 1 is at once.
class BaseFollow : public Object {
public:
    Handle<SceneObject> Source;
    Handle<SceneObject> Target;
    bool IsFollow = true;     // moves the camera
    bool IsLooking = true;    // turns it

    void Prepare();        // remembers the two flags
    void ResetFollow();    // and brings them back
    void Update();

protected:
    virtual void OnPrepare() {}
    virtual void OnResetFollow() {}
    virtual void FollowTarget() {}
    virtual void LookAtTarget() {}

private:
    bool _initialIsFollow = true;
    bool _initialIsLooking = true;
};

/// Behind the own ball: faces down the lane, and stays once the ball is past the end position.
class PlayerTurnFollow : public BaseFollow {
public:
    float ZEndPosition = 0;
    float ZDistance = 3;
    Vector3 Offset;
    Vector3 LookOffset;
    float YRotationDamping = 1;
    Vector3 PositionDamping;    // x and y

protected:
    void FollowTarget() override;
    void LookAtTarget() override;
};

/// Beside the opponent's ball, nearing the middle of the lane on the way, and turning after it to the end.
class OpponentTurnFollow : public BaseFollow {
public:
    float ZEndPosition = 0;
    Curve ZDistance;    // over the ball's lane position
    Vector3 Offset;
    Vector3 LookOffset;
    float YRotationDamping = 1;
    Vector3 PositionDamping;                      // x and y
    float XOffsetToZeroByTargetZPosition = 10;    // where the sideways offset has faded out

protected:
    void FollowTarget() override;
    void LookAtTarget() override;
};

/// For trying out camera paths: follows in all directions and turns its offset on the way.
class TestFollow : public BaseFollow {
public:
    float ZEndPosition = 0;
    Vector3 Offset;
    Vector3 LookOffset;
    Vector3 PositionDamping;
    float YAngle = 0;
    Curve YAngleApply;    // share of the angle over the lane position

protected:
    void OnPrepare() override;
    void FollowTarget() override;
    void LookAtTarget() override;

private:
    Vector3 _previousTargetPosition;    // zero: none yet
};

/// Sits on the camera's place and runs the follow of whoever's turn it is, after all else has moved.
class CameraFollowController : public Component {
public:
    Handle<SceneObject> Target;
    Ref<BaseFollow> PlayerTurn;
    Ref<BaseFollow> OpponentTurn;

    void OnPlayerTurn() { Activate(PlayerTurn); }
    void OnOpponentTurn() { Activate(OpponentTurn); }
    const Ref<BaseFollow>& ActiveFollow() const { return _activeFollow; }

    void AfterUpdate() override;

private:
    void Activate(const Ref<BaseFollow>& follow);

    Ref<BaseFollow> _activeFollow;
};

}    // namespace Game
