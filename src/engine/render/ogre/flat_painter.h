#pragma once

#include <OgreSceneManager.h>
#include <OgreVertexIndexData.h>

#include "engine/render/ogre/gpu_pictures.h"
#include "engine/ui/paint_list.h"

namespace Engine {

/// Draws flat lists of triangles over what a viewport shows: the interface, the console.
class FlatPainter {
public:
    FlatPainter(Ogre::SceneManager& scene, GpuPictures& pictures);

    /// Between the viewport's update and the showing of the frame.
    void Paint(const PaintList& list, Ogre::Viewport& viewport);

private:
    static Ogre::MaterialPtr MakeMaterial(bool hasPicture, bool isRounded);
    void Load(const PaintList& list);

    Ogre::SceneManager& _scene;
    GpuPictures& _pictures;
    Ogre::MaterialPtr _materials[2][2];    // with a picture; in a rounded clip
    Ogre::VertexData _vertices;
    Ogre::IndexData _indices;
};

}    // namespace Engine
