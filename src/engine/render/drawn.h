#pragma once

#include <vector>

#include "engine/math/quaternion.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/scene/component.h"

namespace Engine {

class Camera;

/// Where somebody looks from, for shapes that turn towards him.
struct View {
    Vector3 Position;
    Quaternion Rotation;
};

/// Base of all that cameras see. What is live is drawn.
class Drawn : public Component {
public:
    /// One for each part of the mesh; the last one serves all further parts. Shared until somebody
    /// asks for OwnMaterial.
    std::vector<Ref<Material>> Materials;
    int SortingLayer = 0;          // above the depth: higher layers and orders are drawn later,
    int SortingOrder = 0;          // when their materials let things shine through
    bool IsInInterface = false;    // sparks in a window: the interface draws them, cameras do not see them

    const Ref<Material>& SharedMaterial() const;    // the first; none without any
    /// The first material, from now on used by this one alone.
    const Ref<Material>& OwnMaterial();

    /// What is to be drawn now, in the object's own space or in the world's.
    enum class Space { Object, World };
    virtual Space MeshSpace() const { return Space::World; }
    virtual const Mesh* MeshFor(const View& view) = 0;    // null: nothing

    void OnActivated() override;
    void OnDeactivated() override;

private:
    bool _hasOwnMaterial = false;
};

/// All that is live now, in the order it became so. The renderer mirrors it each frame.
class DrawnThings : public Object {
public:
    std::vector<Camera*> Cameras;
    std::vector<Drawn*> Things;

    static DrawnThings& Current();
};

/// A mesh that stands where its object stands.
class Model : public Drawn {
public:
    Ref<Mesh> Shape;
    Ref<Mesh> FarShape;    // from ten metres on; none: it looks the same from everywhere

    Space MeshSpace() const override { return Space::Object; }
    const Mesh* MeshFor(const View& view) override;
};

}    // namespace Engine

using Engine::Model;
