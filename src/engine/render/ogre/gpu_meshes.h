#pragma once

#include <OgreAxisAlignedBox.h>
#include <OgreVertexIndexData.h>

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/render/mesh.h"

namespace Engine {

/// A mesh as the graphics card holds it.
struct GpuMesh {
    Handle<const Mesh> Source;
    std::uint32_t Version = 0;
    std::unique_ptr<Ogre::VertexData> Vertices;
    std::vector<std::unique_ptr<Ogre::IndexData>> Parts;
    Ogre::AxisAlignedBox Box;

    void Load(const Mesh& mesh);
};

class GpuMeshes {
public:
    GpuMesh& Get(const Mesh& mesh);
    void Forget();    // those whose meshes have gone

private:
    std::unordered_map<const Mesh*, std::unique_ptr<GpuMesh>> _entries;
};

}    // namespace Engine
