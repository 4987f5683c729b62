#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/color.h"
#include "engine/render/picture.h"

namespace Engine {

/// Rows of a 4 by 4 matrix.
using Matrix = std::array<float, 16>;

/// Named values that a shader reads when it draws. Reading one that was never set gives its zero.
class ShaderValues {
public:
    struct Texture {
        std::string Name;
        Ref<Picture> Source;
        Vector2 Scale{1, 1}, Offset;
    };
    struct Number {
        std::string Name;
        Matrix Parts{};
        int Count = 1;    // 1: a number, 4: a colour or vector, 16: a matrix
    };

    void SetFloat(std::string_view name, float value) { Set(name, &value, 1); }
    void SetInt(std::string_view name, int value) { SetFloat(name, float(value)); }
    void SetColor(std::string_view name, Color value) { Set(name, &value.R, 4); }
    void SetVector(std::string_view name, const std::array<float, 4>& value) { Set(name, value.data(), 4); }
    void SetMatrix(std::string_view name, const Matrix& value) { Set(name, value.data(), 16); }
    void SetTexture(std::string_view name, Ref<Picture> source);
    void SetTextureOffset(std::string_view name, Vector2 offset);

    bool Has(std::string_view name) const;
    float GetFloat(std::string_view name) const;
    int GetInt(std::string_view name) const { return int(GetFloat(name)); }
    Color GetColor(std::string_view name) const;
    const Ref<Picture>& GetTexture(std::string_view name) const;
    Vector2 GetTextureOffset(std::string_view name) const;
    Vector2 GetTextureScale(std::string_view name) const;

    const std::vector<Number>& Numbers() const { return _numbers; }
    const std::vector<Texture>& Textures() const { return _textures; }
    std::uint32_t Version() const { return _version; }    // goes up with each change

private:
    void Set(std::string_view name, const float* parts, int count);
    const Number* FindNumber(std::string_view name) const;
    const Texture* FindTexture(std::string_view name) const;
    Texture& EditTexture(std::string_view name);

    std::vector<Number> _numbers;
    std::vector<Texture> _textures;
    std::uint32_t _version = 1;
};

/// How a surface looks: a shader and its values. Several renderers may share one; a copy (Make of a
/// copy) goes its own way.
class Material : public Object, public ShaderValues {
public:
    /// Throws std::logic_error when no shader has this name; ask HasShader first where that may be.
    explicit Material(std::string_view shader);

    const std::string& Shader() const { return _shader; }

    // The colour that everything is multiplied with and the first picture.
    Color GetColor() const { return ShaderValues::GetColor("_Color"); }
    void SetColor(Color color) { ShaderValues::SetColor("_Color", color); }
    const Ref<Picture>& MainTexture() const { return GetTexture("_MainTex"); }
    void SetMainTexture(Ref<Picture> source) { SetTexture("_MainTex", std::move(source)); }
    Vector2 MainTextureOffset() const { return GetTextureOffset("_MainTex"); }
    void SetMainTextureOffset(Vector2 offset) { SetTextureOffset("_MainTex", offset); }

    using ShaderValues::GetColor;
    using ShaderValues::SetColor;

private:
    std::string _shader;
};

bool HasShader(std::string_view name);

/// Values that every shader can read, whatever the material.
ShaderValues& GlobalShaderValues();

}    // namespace Engine

using Engine::Material;
