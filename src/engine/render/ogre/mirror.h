#pragma once

#include <OgreCamera.h>
#include <OgreSceneManager.h>
#include <OgreSimpleRenderable.h>

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/drawn.h"
#include "engine/render/ogre/gpu_materials.h"
#include "engine/render/ogre/gpu_meshes.h"

namespace Engine {

/// Puts what is live in the game's scenes into OGRE's scene, for one camera at a time.
class Mirror {
public:
    explicit Mirror(Ogre::SceneManager& scene);
    ~Mirror();

    /// Everything stands where it stands in the game, and the camera looks from where ours does.
    void Show(const Camera& camera, Ogre::Camera& through);
    void Forget();    // pictures, materials and meshes that the game no longer has

    GpuPictures& Pictures() { return _pictures; }
    GpuMaterials& Materials() { return _materials; }

private:
    class Piece;
    struct Thing {
        Handle<Drawn> Source;
        Ogre::SceneNode* Node = nullptr;
        std::vector<std::unique_ptr<Piece>> Pieces;    // one for each material
    };
    void Show(Drawn& drawn, Thing& thing, const View& view);
    void Drop(Thing& thing);
    void DropGone();    // what is no longer live

    Ogre::SceneManager& _scene;
    GpuPictures _pictures;
    GpuMaterials _materials{_pictures};
    GpuMeshes _meshes;
    std::unordered_map<const Drawn*, Thing> _things;
};

}    // namespace Engine
