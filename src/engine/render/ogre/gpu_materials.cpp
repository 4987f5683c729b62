#include "engine/render/ogre/gpu_materials.h"

#include <OgreGpuProgramParams.h>
#include <OgreHighLevelGpuProgram.h>
#include <OgreHighLevelGpuProgramManager.h>
#include <OgreMaterialManager.h>
#include <OgrePass.h>
#include <OgreTechnique.h>
#include <OgreTextureUnitState.h>

#include "engine/render/material.h"
#include "engine/render/ogre/shaders.h"

namespace Engine {

namespace {

void SetBlend(Ogre::Pass& pass, ShaderSource::Blend blend) {
    if (blend == ShaderSource::Blend::None) return;
    pass.setDepthWriteEnabled(false);
    if (blend == ShaderSource::Blend::Additive)
        pass.setSceneBlending(Ogre::SBF_SOURCE_ALPHA, Ogre::SBF_ONE);
    else
        pass.setSceneBlending(Ogre::SBT_TRANSPARENT_ALPHA);
}

void SetNumbers(Ogre::GpuProgramParameters& parameters, const ShaderValues& values) {
    for (const auto& number : values.Numbers()) {
        if (!parameters._findNamedConstantDefinition(number.Name, false)) continue;
        const float* parts = number.Parts.data();
        if (number.Count == 16)
            parameters.setNamedConstant(
                number.Name,
                Ogre::Matrix4(parts[0], parts[1], parts[2], parts[3], parts[4], parts[5], parts[6], parts[7], parts[8],
                              parts[9], parts[10], parts[11], parts[12], parts[13], parts[14], parts[15]));
        else
            parameters.setNamedConstant(number.Name, parts, std::size_t(number.Count), 1);
    }
}

}    // namespace

/// Solid things need no opacity. For a mirror they leave there how high above the floor they are, in units of 2 m.
std::string WithHeight(const std::string& fragment) {
    return "#define main Shade\n" + fragment + R"(
#undef main
uniform float _HeightAsOpacity;
void main() {
    Shade();
    if (_HeightAsOpacity > 0.0) result.a = clamp(place.y * 0.5, 0.0, 1.0);
}
)";
}

Ogre::GpuProgramPtr MakeProgram(const std::string& name, Ogre::GpuProgramType type, const std::string& source) {
    const auto program =
        Ogre::HighLevelGpuProgramManager::getSingleton().createProgram(name, Ogre::RGN_INTERNAL, "glsl", type);
    program->setSource(source);
    program->getDefaultParameters()->setIgnoreMissingParams(true);
    return program;
}

Ogre::MaterialPtr GpuMaterials::Make(std::string_view shader) {
    const auto known = _plain.find(shader);
    if (known != _plain.end()) return known->second;

    const ShaderSource& source = FindShaderSource(shader);
    const std::string name(shader);
    const auto vertex = MakeProgram(name + " vertex", Ogre::GPT_VERTEX_PROGRAM, std::string(VertexSource));
    const bool isSolid = source.Blends == ShaderSource::Blend::None && !source.HasTwoSides;
    const auto fragment =
        MakeProgram(name + " fragment", Ogre::GPT_FRAGMENT_PROGRAM,
                    std::string(FragmentHead) + (isSolid ? WithHeight(source.Fragment) : source.Fragment));

    auto material = Ogre::MaterialManager::getSingleton().create(name, Ogre::RGN_INTERNAL);
    Ogre::Pass& pass = *material->getTechnique(0)->getPass(0);
    pass.setVertexProgram(vertex->getName());
    pass.setFragmentProgram(fragment->getName());
    SetBlend(pass, source.Blends);
    if (source.HasTwoSides) pass.setCullingMode(Ogre::CULL_NONE);
    pass.setLightingEnabled(false);
    // Nothing casts shadows: this tells what has hard edges.
    material->setReceiveShadows(source.Blends == ShaderSource::Blend::None);

    using Parameters = Ogre::GpuProgramParameters;
    const auto ofVertex = pass.getVertexProgramParameters(), ofFragment = pass.getFragmentProgramParameters();
    ofVertex->setNamedAutoConstant("worldViewProj", Parameters::ACT_WORLDVIEWPROJ_MATRIX);
    ofVertex->setNamedAutoConstant("world", Parameters::ACT_WORLD_MATRIX);
    ofFragment->setNamedAutoConstant("viewer", Parameters::ACT_CAMERA_POSITION);
    for (int unit = 0; unit < int(source.Textures.size()); ++unit) {
        pass.createTextureUnitState();
        ofFragment->setNamedConstant(source.Textures[unit], unit);
    }
    _plain.emplace(name, material);
    return material;
}

Ogre::MaterialPtr GpuMaterials::Get(const Material* material) {
    static const Ref<Material> plain = Engine::Make<Material>("Unlit");
    if (!material) material = plain.Get();

    Entry& entry = _entries[material];
    if (entry.Made && entry.Source.IsLost()) {
        Ogre::MaterialManager::getSingleton().remove(entry.Made);
        entry = {};
    }
    if (!entry.Made) {
        static int count = 0;
        entry.Source = material;
        entry.Made = Make(material->Shader())->clone(material->Shader() + " #" + std::to_string(++count));
    }
    Refresh(entry, *material);
    return entry.Made;
}

void GpuMaterials::Refresh(Entry& entry, const Material& material) {
    Ogre::Pass& pass = *entry.Made->getTechnique(0)->getPass(0);
    const ShaderValues& global = GlobalShaderValues();
    const auto& names = FindShaderSource(material.Shader()).Textures;
    for (std::size_t unit = 0; unit < names.size(); ++unit) {    // pictures may have changed by themselves
        const Ref<Picture>& own = material.GetTexture(names[unit]);
        Picture* picture = own ? own.Get() : global.GetTexture(names[unit]).Get();
        const Ogre::TexturePtr texture = _pictures.Get(picture);
        Ogre::TextureUnitState& state = *pass.getTextureUnitState(unsigned(unit));
        if (state._getTexturePtr() == texture) continue;

        state.setTexture(texture);
        state.setTextureAddressingMode(picture && picture->IsRepeating ? Ogre::TAM_WRAP : Ogre::TAM_CLAMP);
        if (picture && picture->IsShrunkSmoothly) {
            state.setTextureFiltering(Ogre::FO_LINEAR, Ogre::FO_LINEAR, Ogre::FO_LINEAR);
            state.setTextureMipmapBias(-0.75f);    // sharper; anisotropic filtering is too slow in software
        } else
            state.setTextureFiltering(Ogre::FO_LINEAR, Ogre::FO_LINEAR, Ogre::FO_NONE);
    }
    if (entry.Version == material.Version() && entry.GlobalVersion == global.Version()) return;

    entry.Version = material.Version();
    entry.GlobalVersion = global.Version();
    const Vector2 scale = material.GetTextureScale("_MainTex"), offset = material.GetTextureOffset("_MainTex");
    pass.getVertexProgramParameters()->setNamedConstant("_MainTex_ST",
                                                        Ogre::Vector4(scale.X, scale.Y, offset.X, offset.Y));
    Ogre::GpuProgramParameters& parameters = *pass.getFragmentProgramParameters();
    SetNumbers(parameters, global);
    SetNumbers(parameters, material);
}

void GpuMaterials::Forget() {
    std::erase_if(_entries, [](auto& pair) {
        if (!pair.second.Source.IsLost()) return false;
        Ogre::MaterialManager::getSingleton().remove(pair.second.Made);
        return true;
    });
}

}    // namespace Engine
