#include "engine/render/ogre/flat_painter.h"

#include <OgreHardwareBufferManager.h>
#include <OgreHighLevelGpuProgram.h>
#include <OgreHighLevelGpuProgramManager.h>
#include <OgreMaterialManager.h>
#include <OgrePass.h>
#include <OgreRenderSystem.h>
#include <OgreTechnique.h>
#include <OgreTextureUnitState.h>
#include <OgreViewport.h>

#include <algorithm>
#include <cmath>
#include <cstddef>

namespace Engine {

namespace {

constexpr const char* Vertex = R"(#version 330 core
in vec2 vertex;
in vec2 uv0;
in vec4 colour;
uniform vec4 screen;
out vec2 uv;
out vec4 tint;
void main() {
    gl_Position = vec4(vertex * screen.zw * 2.0 - 1.0, 0.0, 1.0);
    uv = uv0;
    tint = colour;
}
)";
constexpr const char* Fragment = R"(#version 330 core
in vec2 uv;
in vec4 tint;
uniform sampler2D picture;
out vec4 result;
void main() { result = texture(picture, uv) * tint; }
)";
constexpr const char* PlainFragment = R"(#version 330 core
in vec4 tint;
out vec4 result;
void main() { result = tint; }
)";

Ogre::HighLevelGpuProgramPtr MakeProgram(const char* name, Ogre::GpuProgramType type, const char* source) {
    auto program =
        Ogre::HighLevelGpuProgramManager::getSingleton().createProgram(name, Ogre::RGN_INTERNAL, "glsl", type);
    program->setSource(source);
    return program;
}

}    // namespace

Ogre::MaterialPtr FlatPainter::MakeMaterial(const char* name, const char* fragmentProgram) {
    const Ogre::MaterialPtr material = Ogre::MaterialManager::getSingleton().create(name, Ogre::RGN_INTERNAL);
    Ogre::Pass& pass = *material->getTechnique(0)->getPass(0);
    pass.setVertexProgram("flat vertex");
    pass.setFragmentProgram(fragmentProgram);
    pass.setSceneBlending(Ogre::SBT_TRANSPARENT_ALPHA);
    pass.setDepthCheckEnabled(false);
    pass.setDepthWriteEnabled(false);
    pass.setLightingEnabled(false);
    pass.setCullingMode(Ogre::CULL_NONE);
    return material;
}

FlatPainter::FlatPainter(Ogre::SceneManager& scene, GpuPictures& pictures) : _scene(scene), _pictures(pictures) {
    MakeProgram("flat vertex", Ogre::GPT_VERTEX_PROGRAM, Vertex);
    MakeProgram("flat fragment", Ogre::GPT_FRAGMENT_PROGRAM, Fragment);
    MakeProgram("flat plain fragment", Ogre::GPT_FRAGMENT_PROGRAM, PlainFragment);
    _withPicture = MakeMaterial("flat", "flat fragment");
    Ogre::TextureUnitState& state = *_withPicture->getTechnique(0)->getPass(0)->createTextureUnitState();
    state.setTextureAddressingMode(Ogre::TAM_CLAMP);
    state.setTextureFiltering(Ogre::FO_LINEAR, Ogre::FO_LINEAR, Ogre::FO_NONE);
    _withPicture->load();
    _plain = MakeMaterial("flat plain", "flat plain fragment");
    _plain->load();

    auto& declaration = *_vertices.vertexDeclaration;
    declaration.addElement(0, offsetof(PaintVertex, Position), Ogre::VET_FLOAT2, Ogre::VES_POSITION);
    declaration.addElement(0, offsetof(PaintVertex, U), Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES);
    declaration.addElement(0, offsetof(PaintVertex, Color), Ogre::VET_UBYTE4_NORM, Ogre::VES_DIFFUSE);
}

void FlatPainter::Load(const PaintList& list) {
    auto& manager = Ogre::HardwareBufferManager::getSingleton();
    auto& binding = *_vertices.vertexBufferBinding;
    if (!binding.isBufferBound(0) || binding.getBuffer(0)->getNumVertices() < list.Vertices.size())
        binding.setBinding(0, manager.createVertexBuffer(sizeof(PaintVertex), list.Vertices.size() * 3 / 2 + 256,
                                                         Ogre::HBU_CPU_TO_GPU));
    if (!_indices.indexBuffer || _indices.indexBuffer->getNumIndexes() < list.Indices.size())
        _indices.indexBuffer = manager.createIndexBuffer(Ogre::HardwareIndexBuffer::IT_32BIT,
                                                         list.Indices.size() * 3 / 2 + 256, Ogre::HBU_CPU_TO_GPU);
    binding.getBuffer(0)->writeData(0, list.Vertices.size() * sizeof(PaintVertex), list.Vertices.data(), true);
    _indices.indexBuffer->writeData(0, list.Indices.size() * sizeof(std::uint32_t), list.Indices.data(), true);
    _vertices.vertexStart = 0;
    _vertices.vertexCount = list.Vertices.size();
}

void FlatPainter::Paint(const PaintList& list, Ogre::Viewport& viewport) {
    if (list.Indices.empty()) return;
    Load(list);

    Ogre::Pass& withPicture = *_withPicture->getTechnique(0)->getPass(0);
    Ogre::Pass& plain = *_plain->getTechnique(0)->getPass(0);
    for (const Ogre::Pass* pass : {&withPicture, &plain})
        pass->getVertexProgramParameters()->setNamedConstant(
            "screen",
            Ogre::Vector4(list.ScreenSize.X, list.ScreenSize.Y, 1 / list.ScreenSize.X, 1 / list.ScreenSize.Y));
    Ogre::RenderOperation operation;
    operation.operationType = Ogre::RenderOperation::OT_TRIANGLE_LIST;
    operation.vertexData = &_vertices;
    operation.indexData = &_indices;
    operation.useIndexes = true;

    Ogre::RenderSystem& system = *_scene.getDestinationRenderSystem();
    system._setViewport(&viewport);    // no camera may have drawn before
    const float width = float(viewport.getActualWidth()), height = float(viewport.getActualHeight());
    const Vector2 scale{width / list.ScreenSize.X, height / list.ScreenSize.Y};
    for (const PaintStep& step : list.Steps) {
        const int left = int(std::lround(std::clamp(step.Clip.Min.X * scale.X, 0.0f, width))),
                  right = int(std::lround(std::clamp(step.Clip.Max.X * scale.X, 0.0f, width))),
                  top = int(std::lround(std::clamp(height - step.Clip.Max.Y * scale.Y, 0.0f, height))),
                  bottom = int(std::lround(std::clamp(height - step.Clip.Min.Y * scale.Y, 0.0f, height)));
        if (right <= left || bottom <= top) continue;

        if (step.Source)
            withPicture.getTextureUnitState(0)->setTexture(_pictures.Get(const_cast<Picture*>(step.Source)));
        _indices.indexStart = step.FirstIndex;
        _indices.indexCount = step.IndexCount;
        system.setScissorTest(true, Ogre::Rect(left, top, right, bottom));
        _scene.manualRender(&operation, step.Source ? &withPicture : &plain, &viewport, Ogre::Affine3::IDENTITY,
                            Ogre::Affine3::IDENTITY, Ogre::Matrix4::IDENTITY);
    }
    system.setScissorTest(false);
}

}    // namespace Engine
