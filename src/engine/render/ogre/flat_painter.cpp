#include "engine/render/ogre/flat_painter.h"

#include <OgreHardwareBufferManager.h>
#include <OgreMaterialManager.h>
#include <OgrePass.h>
#include <OgreRenderSystem.h>
#include <OgreTechnique.h>
#include <OgreTextureUnitState.h>
#include <OgreViewport.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <string>

#include "engine/render/ogre/gpu_materials.h"

namespace Engine {

namespace {

// Colours are multiplied with their opacity before they are blended: light, which covers nothing, then needs no
// blending of its own, and a page with glows is drawn in as few steps as one without.
constexpr const char* Vertex = R"(#version 330 core
in vec2 vertex;
in vec2 uv0;
in float uv1;
in vec4 colour;
uniform vec4 screen;
out vec2 uv;
out vec4 tint;
out vec2 place;
void main() {
    gl_Position = vec4(vertex * screen.zw * 2.0 - 1.0, 0.0, 1.0);
    uv = uv0;
    tint = vec4(colour.rgb * colour.a, colour.a * (1.0 - uv1));
    place = vertex;
}
)";
constexpr const char* Fragment = R"(
in vec2 uv;
in vec4 tint;
in vec2 place;
uniform sampler2D picture;
uniform vec4 rounded;      // middle and half the size
uniform float rounding;
out vec4 result;
void main() {
    result = tint;
#ifdef HAS_PICTURE
    vec4 pixel = texture(picture, uv);
    result *= vec4(pixel.rgb * pixel.a, pixel.a);
#endif
#ifdef IS_ROUNDED
    vec2 beyond = abs(place - rounded.xy) - rounded.zw + rounding;
    result *= clamp(0.5 + rounding - length(max(beyond, 0.0)) - min(max(beyond.x, beyond.y), 0.0), 0.0, 1.0);
#endif
}
)";

}    // namespace

Ogre::MaterialPtr FlatPainter::MakeMaterial(bool hasPicture, bool isRounded) {
    const std::string name =
        std::string("flat") + (hasPicture ? " with picture" : "") + (isRounded ? " in a rounded clip" : "");
    const std::string source = std::string("#version 330 core\n") + (hasPicture ? "#define HAS_PICTURE\n" : "") +
                               (isRounded ? "#define IS_ROUNDED\n" : "") + Fragment;
    MakeProgram(name, Ogre::GPT_FRAGMENT_PROGRAM, source);
    const Ogre::MaterialPtr material = Ogre::MaterialManager::getSingleton().create(name, Ogre::RGN_INTERNAL);
    Ogre::Pass& pass = *material->getTechnique(0)->getPass(0);
    pass.setVertexProgram("flat vertex");
    pass.setFragmentProgram(name);
    pass.setSceneBlending(Ogre::SBF_ONE, Ogre::SBF_ONE_MINUS_SOURCE_ALPHA);
    pass.setDepthCheckEnabled(false);
    pass.setDepthWriteEnabled(false);
    pass.setLightingEnabled(false);
    pass.setCullingMode(Ogre::CULL_NONE);
    if (hasPicture) {
        Ogre::TextureUnitState& state = *pass.createTextureUnitState();
        state.setTextureAddressingMode(Ogre::TAM_CLAMP);
        state.setTextureFiltering(Ogre::FO_LINEAR, Ogre::FO_LINEAR, Ogre::FO_POINT);
        state.setTextureMipmapBias(-0.5f);    // takes the smaller copy only from half the size on
    }
    material->load();
    return material;
}

FlatPainter::FlatPainter(Ogre::SceneManager& scene, GpuPictures& pictures) : _scene(scene), _pictures(pictures) {
    MakeProgram("flat vertex", Ogre::GPT_VERTEX_PROGRAM, Vertex);
    for (const bool hasPicture : {false, true})
        for (const bool isRounded : {false, true})
            _materials[hasPicture][isRounded] = MakeMaterial(hasPicture, isRounded);

    auto& declaration = *_vertices.vertexDeclaration;
    declaration.addElement(0, offsetof(PaintVertex, Position), Ogre::VET_FLOAT2, Ogre::VES_POSITION);
    declaration.addElement(0, offsetof(PaintVertex, U), Ogre::VET_FLOAT2, Ogre::VES_TEXTURE_COORDINATES);
    declaration.addElement(0, offsetof(PaintVertex, Color), Ogre::VET_UBYTE4_NORM, Ogre::VES_DIFFUSE);
    declaration.addElement(0, offsetof(PaintVertex, Light), Ogre::VET_FLOAT1, Ogre::VES_TEXTURE_COORDINATES, 1);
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
    _pictures.Expect(list.Sources);    // a window that opens brings many
    Load(list);

    const Ogre::Vector4 screen(list.ScreenSize.X, list.ScreenSize.Y, 1 / list.ScreenSize.X, 1 / list.ScreenSize.Y);
    for (const auto& pair : _materials)
        for (const Ogre::MaterialPtr& material : pair)
            material->getTechnique(0)->getPass(0)->getVertexProgramParameters()->setNamedConstant("screen", screen);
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

        const bool isRounded = step.Clip.Rounding > 0;
        Ogre::Pass& pass = *_materials[step.Source != nullptr][isRounded]->getTechnique(0)->getPass(0);
        if (step.Source) pass.getTextureUnitState(0)->setTexture(_pictures.Get(const_cast<Picture*>(step.Source)));
        if (isRounded) {
            const Vector2 middle = step.Clip.Rounded.Center(), half = step.Clip.Rounded.Size() * 0.5f;
            const auto parameters = pass.getFragmentProgramParameters();
            parameters->setNamedConstant("rounded", Ogre::Vector4(middle.X, middle.Y, half.X, half.Y));
            parameters->setNamedConstant("rounding", step.Clip.Rounding);
        }
        _indices.indexStart = step.FirstIndex;
        _indices.indexCount = step.IndexCount;
        system.setScissorTest(true, Ogre::Rect(left, top, right, bottom));
        _scene.manualRender(&operation, &pass, &viewport, Ogre::Affine3::IDENTITY, Ogre::Affine3::IDENTITY,
                            Ogre::Matrix4::IDENTITY);
    }
    system.setScissorTest(false);
}

}    // namespace Engine
