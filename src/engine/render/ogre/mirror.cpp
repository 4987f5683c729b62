#include "engine/render/ogre/mirror.h"

#include <OgreSceneNode.h>

#include <algorithm>

#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"

namespace Engine {

namespace {

Ogre::Vector3 ToOgre(Vector3 v) { return {v.X, v.Y, v.Z}; }
Ogre::Quaternion ToOgre(Quaternion q) { return {q.W, q.X, q.Y, q.Z}; }

/// The game's space is left-handed and OGRE's is not, so the view is mirrored and the world stays as it is.
Ogre::Affine3 ViewOf(const Camera& camera) {
    const Vector3 position = camera.Host().Position();
    const Quaternion turn = camera.Host().Rotation();
    const Vector3 right = turn * Vector3::Right(), up = turn * Vector3::Up(), forward = turn * Vector3::Forward();
    // OGRE's cameras look along their negative z.
    return {right.X,    right.Y,    right.Z,    -Dot(right, position), up.X, up.Y, up.Z, -Dot(up, position),
            -forward.X, -forward.Y, -forward.Z, Dot(forward, position)};
}

}    // namespace

/// The triangles of one material.
class Mirror::Piece : public Ogre::SimpleRenderable {
public:
    void Show(GpuMesh& mesh, std::size_t part, const Ogre::MaterialPtr& material, const Drawn& drawn) {
        mRenderOp.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
        mRenderOp.vertexData = mesh.Vertices.get();
        mRenderOp.indexData = mesh.Parts[part].get();
        mRenderOp.useIndexes = true;
        mBox = mesh.Box;
        if (mMaterial != material) setMaterial(material);
        const int order = std::clamp(100 + drawn.SortingOrder, 0, 199);
        setRenderQueueGroupAndPriority(Ogre::uint8(std::clamp(Ogre::RENDER_QUEUE_MAIN + drawn.SortingLayer, 1, 90)),
                                       Ogre::ushort(order));
        setVisibilityFlags(1u << (drawn.Host().Layer() & 31));
        setVisible(mRenderOp.indexData->indexCount > 0);
    }

    Ogre::Real getBoundingRadius() const override { return mBox.isFinite() ? mBox.getHalfSize().length() : 0; }
    Ogre::Real getSquaredViewDepth(const Ogre::Camera* camera) const override {
        return (getWorldBoundingBox(true).getCenter() - camera->getDerivedPosition()).squaredLength();
    }
    void _updateRenderQueue(Ogre::RenderQueue* queue) override {
        queue->addRenderable(this, mRenderQueueID, mRenderQueuePriority);
    }
};

Mirror::Mirror(Ogre::SceneManager& scene) : _scene(scene) {}

Mirror::~Mirror() {
    for (auto& pair : _things) Drop(pair.second);
}

void Mirror::Drop(Thing& thing) {
    thing.Node->detachAllObjects();
    thing.Pieces.clear();
    _scene.destroySceneNode(thing.Node);
}

void Mirror::DropGone() {
    for (auto at = _things.begin(); at != _things.end();) {
        Thing& thing = at->second;
        if (thing.Source && thing.Source->IsLive() && !thing.Source->IsInInterface) {
            ++at;
            continue;
        }
        Drop(thing);
        at = _things.erase(at);
    }
}

void Mirror::Forget() {
    _materials.Forget();
    _pictures.Forget();
    _meshes.Forget();
}

void Mirror::Show(Drawn& drawn, Thing& thing, const View& view) {
    const Mesh* mesh = drawn.MeshFor(view);
    const std::size_t parts = mesh ? mesh->Parts.size() : 0;
    while (thing.Pieces.size() < parts) {
        thing.Pieces.push_back(std::make_unique<Piece>());
        thing.Node->attachObject(thing.Pieces.back().get());
    }
    for (std::size_t part = parts; part < thing.Pieces.size(); ++part) thing.Pieces[part]->setVisible(false);
    if (parts == 0) return;

    GpuMesh& gpu = _meshes.Get(*mesh);
    for (std::size_t part = 0; part < parts; ++part) {
        const auto& materials = drawn.Materials;
        const Material* material = materials.empty() ? nullptr : materials[std::min(part, materials.size() - 1)].Get();
        thing.Pieces[part]->Show(gpu, part, _materials.Get(material), drawn);
    }

    if (drawn.MeshSpace() == Drawn::Space::Object) {
        const SceneObject& object = drawn.Host();
        thing.Node->setPosition(ToOgre(object.Position()));
        thing.Node->setOrientation(ToOgre(object.Rotation()));
        thing.Node->setScale(ToOgre(object.Scale()));
    }
    thing.Node->needUpdate();    // the box may have changed
}

void Mirror::Show(const Camera& camera, Ogre::Camera& through) {
    DropGone();
    const View view{camera.Host().Position(), camera.Host().Rotation()};
    for (Drawn* drawn : DrawnThings::Current().Things) {
        if (drawn->IsInInterface || !(camera.SeenLayers >> (drawn->Host().Layer() & 31) & 1)) continue;
        Thing& thing = _things[drawn];
        if (thing.Node && thing.Source.IsLost()) {
            Drop(thing);
            thing = {};
        }
        if (!thing.Node) {
            thing.Source = drawn;
            thing.Node = _scene.getRootSceneNode()->createChildSceneNode();
        }
        Show(*drawn, thing, view);
    }

    through.getParentSceneNode()->setPosition(ToOgre(view.Position));
    through.setCustomViewMatrix(true, ViewOf(camera));
    through.setNearClipDistance(camera.Near);
    through.setFarClipDistance(camera.Far);
    through.setAspectRatio(camera.Aspect());
    through.setProjectionType(camera.IsOrthographic ? Ogre::PT_ORTHOGRAPHIC : Ogre::PT_PERSPECTIVE);
    if (camera.IsOrthographic)
        through.setOrthoWindowHeight(camera.OrthographicSize * 2);
    else
        through.setFOVy(Ogre::Degree(camera.FieldOfView));
}

}    // namespace Engine
