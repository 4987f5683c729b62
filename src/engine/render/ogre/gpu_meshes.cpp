#include "engine/render/ogre/gpu_meshes.h"

#include <OgreHardwareBufferManager.h>

#include <algorithm>
#include <cstddef>

namespace Engine {

namespace {

/// Room for the corners; what is drawn anew each frame gets some to spare.
void NeedVertices(Ogre::VertexData& data, std::size_t count, bool isChanging) {
    auto& manager = Ogre::HardwareBufferManager::getSingleton();
    if (data.vertexDeclaration->getElementCount() == 0) {
        const auto add = [&](std::size_t offset, Ogre::VertexElementType type, Ogre::VertexElementSemantic use,
                             unsigned short index = 0) {
            data.vertexDeclaration->addElement(0, offset, type, use, index);
        };
        add(offsetof(MeshVertex, Position), Ogre::VET_FLOAT3, Ogre::VES_POSITION);
        add(offsetof(MeshVertex, Normal), Ogre::VET_FLOAT3, Ogre::VES_NORMAL);
        add(offsetof(MeshVertex, Uv), Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES, 0);
        add(offsetof(MeshVertex, LightUv), Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES, 1);
        add(offsetof(MeshVertex, Color), Ogre::VET_UBYTE4_NORM, Ogre::VES_DIFFUSE);
    }
    if (data.vertexBufferBinding->isBufferBound(0) && data.vertexBufferBinding->getBuffer(0)->getNumVertices() >= count)
        return;
    data.vertexBufferBinding->setBinding(
        0, manager.createVertexBuffer(sizeof(MeshVertex), isChanging ? count * 2 : count,
                                      isChanging ? Ogre::HBU_CPU_TO_GPU : Ogre::HBU_GPU_ONLY));
}

void NeedIndices(Ogre::IndexData& data, std::size_t count, bool isChanging) {
    if (data.indexBuffer && data.indexBuffer->getNumIndexes() >= count) return;
    data.indexBuffer = Ogre::HardwareBufferManager::getSingleton().createIndexBuffer(
        Ogre::HardwareIndexBuffer::IT_32BIT, isChanging ? count * 2 : count,
        isChanging ? Ogre::HBU_CPU_TO_GPU : Ogre::HBU_GPU_ONLY);
}

}    // namespace

void GpuMesh::Load(const Mesh& mesh) {
    const bool isChanging = Version != 0;
    Version = mesh.Version;
    if (!Vertices) Vertices = std::make_unique<Ogre::VertexData>();
    Vertices->vertexStart = 0;
    Vertices->vertexCount = mesh.Vertices.size();
    Box.setNull();
    if (mesh.Vertices.empty()) return;

    NeedVertices(*Vertices, mesh.Vertices.size(), isChanging);
    Vertices->vertexBufferBinding->getBuffer(0)->writeData(0, mesh.Vertices.size() * sizeof(MeshVertex),
                                                           mesh.Vertices.data(), true);
    for (const MeshVertex& vertex : mesh.Vertices)
        Box.merge(Ogre::Vector3(vertex.Position.X, vertex.Position.Y, vertex.Position.Z));

    while (Parts.size() < mesh.Parts.size()) Parts.push_back(std::make_unique<Ogre::IndexData>());
    for (std::size_t part = 0; part < Parts.size(); ++part) {
        Ogre::IndexData& data = *Parts[part];
        data.indexStart = 0;
        data.indexCount = part < mesh.Parts.size() ? mesh.Parts[part].size() : 0;
        if (data.indexCount == 0) continue;
        NeedIndices(data, data.indexCount, isChanging);
        data.indexBuffer->writeData(0, data.indexCount * sizeof(std::uint32_t), mesh.Parts[part].data(), true);
    }
}

GpuMesh& GpuMeshes::Get(const Mesh& mesh) {
    auto& entry = _entries[&mesh];
    if (!entry || entry->Source.IsLost()) {
        entry = std::make_unique<GpuMesh>();
        entry->Source = &mesh;
    }
    if (entry->Version != mesh.Version) entry->Load(mesh);
    return *entry;
}

void GpuMeshes::Forget() {
    std::erase_if(_entries, [](const auto& pair) { return pair.second->Source.IsLost(); });
}

}    // namespace Engine
