#pragma once

#include <optional>

#include "engine/physics/physics_body.h"
#include "engine/scene/component.h"

namespace Engine {

class PhysicsSpace;

/// Makes its object a rigid body. The colliders on the object and below it are its shape.
class Body : public Component, public PhysicsBody {
public:
    void OnActivated() override;
    void OnDeactivated() override;

    /// Off when the look of the object turns in its own way.
    bool IsTurnSmooth = true;

    void OnShapeChanged() { _isShapeKnown = false; }    // a collider came, went or changed

private:
    friend class PhysicsSpace;
    void CollectParts();
    void TakeObject();    // the object's place becomes the body's, if somebody moved it
    void MoveObject();    // and the other way round

    // A frame falls between two steps. There the object is seen on its way, or whatever is quick would stumble.
    void ShowOnWay(float share);
    void ShowArrived();

    Pose ObjectPose() const;
    void Place(const Pose& pose);

    Ref<PhysicsSpace> _space;
    Pose _shown;                     // where the object stood when both last agreed
    Pose _before;                    // and one step earlier
    std::optional<Pose> _arrived;    // its place while it is seen on its way
    Vector3 _shownScale;
    bool _isShapeKnown = false;
};

/// One solid piece of the nearest body above it. Without a body it is a fixed part of the scene.
class Collider : public Component {
public:
    SolidShape Shape;
    Vector3 Center;
    Ref<PhysicsMaterial> Material;

    /// A trigger stops nothing and touches nothing.
    bool IsTrigger() const { return _isTrigger; }
    void SetTrigger(bool isTrigger);

    void OnActivated() override;
    void OnDeactivated() override;

private:
    bool _isTrigger = false;
};

}    // namespace Engine

using Engine::Body;
using Engine::Collider;
