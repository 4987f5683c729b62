#include "engine/render/material.h"

#include <algorithm>
#include <stdexcept>

namespace Engine {

void ShaderValues::Set(std::string_view name, const float* parts, int count) {
    auto found = std::ranges::find(_numbers, name, &Number::Name);
    if (found == _numbers.end()) found = _numbers.insert(found, Number{std::string(name)});
    found->Count = count;
    std::copy_n(parts, count, found->Parts.begin());
    ++_version;
}

const ShaderValues::Number* ShaderValues::FindNumber(std::string_view name) const {
    const auto found = std::ranges::find(_numbers, name, &Number::Name);
    return found == _numbers.end() ? nullptr : &*found;
}

const ShaderValues::Texture* ShaderValues::FindTexture(std::string_view name) const {
    const auto found = std::ranges::find(_textures, name, &Texture::Name);
    return found == _textures.end() ? nullptr : &*found;
}

ShaderValues::Texture& ShaderValues::EditTexture(std::string_view name) {
    ++_version;
    const auto found = std::ranges::find(_textures, name, &Texture::Name);
    return found == _textures.end() ? _textures.emplace_back(Texture{std::string(name)}) : *found;
}

void ShaderValues::SetTexture(std::string_view name, Ref<Picture> source) {
    EditTexture(name).Source = std::move(source);
}
void ShaderValues::SetTextureOffset(std::string_view name, Vector2 offset) { EditTexture(name).Offset = offset; }

bool ShaderValues::Has(std::string_view name) const { return FindNumber(name) || FindTexture(name); }

float ShaderValues::GetFloat(std::string_view name) const {
    const Number* number = FindNumber(name);
    return number ? number->Parts[0] : 0;
}

Color ShaderValues::GetColor(std::string_view name) const {
    const Number* number = FindNumber(name);
    return number ? Color{number->Parts[0], number->Parts[1], number->Parts[2], number->Parts[3]} : Color::Clear();
}

const Ref<Picture>& ShaderValues::GetTexture(std::string_view name) const {
    static const Ref<Picture> none;
    const Texture* texture = FindTexture(name);
    return texture ? texture->Source : none;
}

Vector2 ShaderValues::GetTextureOffset(std::string_view name) const {
    const Texture* texture = FindTexture(name);
    return texture ? texture->Offset : Vector2::Zero();
}

Vector2 ShaderValues::GetTextureScale(std::string_view name) const {
    const Texture* texture = FindTexture(name);
    return texture ? texture->Scale : Vector2::One();
}

namespace {

const std::vector<std::string_view>& ShaderNames() {
    static const std::vector<std::string_view> names{
        // surfaces
        "Baked",    // lit by a picture of baked light
        "Shadow",
        "Unlit",                         // its picture and colour as they are
        "Bowling/Ball",                  // polished, with veins or a picture
        "Bowling/BallOutline",           // only its edge, for a ball that is elsewhere
        "Bowling/DeckGlow",              // _BallImpact: 0 dark, 1 full
        "Bowling/Figure",                // skin and cloth
        "Bowling/Lane",                  // boards under oil that mirror the room
        "Bowling/Pin",                   // lacquered plastic with stripes
        "Bowling/Pin/PinTransparent",    // a pin that no longer counts
        "Particles/Additive",            // light that adds up
        "Particles/Blended",             // smoke, confetti, dust
        // pictures of the interface
        "Custom/SH_UIGrayscale",    // _GrayscaleAmount: 0 coloured, 1 grey
        "Custom/UI/UIHSVModifier",
        "Custom/UI/ShinyTransparent",
        // whole pictures
        "Effects/MotionBlur",                           // _motionBlurPower, _motionBlurOffset, _motionBlurScreenFade
        "Hidden/SH_ReflectionCameraTexturePosition",    // heights, from a picture with _HeightAsOpacity
        "Effects/Copy",
        "Effects/Stretch",
        "Effects/Bright",    // what is brighter than _Threshold
        "Effects/Soften",
        "Effects/Edges",
        "Effects/Sum",               // the picture and the light of _GlowTex
        "Custom/SH_VerticalBlur",    // _Blur: how far
        "Custom/SH_HorisontalBlur",
    };
    return names;
}

}    // namespace

bool HasShader(std::string_view name) { return std::ranges::find(ShaderNames(), name) != ShaderNames().end(); }

Material::Material(std::string_view shader) : _shader(shader) {
    if (!HasShader(shader)) throw std::logic_error("there is no shader \"" + _shader + "\"");
    SetColor(Color::White());
}

ShaderValues& GlobalShaderValues() {
    static ShaderValues values;
    return values;
}

}    // namespace Engine
