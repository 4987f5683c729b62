#include "engine/render/bloom.h"

#include <algorithm>

namespace Engine {

void Bloom::Apply(RenderTexture& source, RenderTexture* target) {
    Graphics& graphics = Graphics::Current();
    if (Intensity <= 0) return graphics.Copy(source, target);

    const int width = std::max(source.Width / 4, 1), height = std::max(source.Height / 4, 1);
    if (!_small || _small->Width != width || _small->Height != height) {
        _small = Make<RenderTexture>("bloom", width, height, false);
        _other = Make<RenderTexture>("bloom", width, height, false);
    }
    if (!_bright) {
        _bright = Make<Material>("Effects/Bright");
        _upwards = Make<Material>("Custom/SH_VerticalBlur");
        _sideways = Make<Material>("Custom/SH_HorisontalBlur");
        _sum = Make<Material>("Effects/Sum");
    }
    _bright->SetFloat("_Threshold", Threshold);
    graphics.Copy(source, _small.Get(), _bright);
    for (const float reach : {1.0f, 2.5f}) {
        _upwards->SetFloat("_Blur", reach);
        _sideways->SetFloat("_Blur", reach);
        graphics.Copy(*_small, _other.Get(), _upwards);
        graphics.Copy(*_other, _small.Get(), _sideways);
    }
    _sum->SetTexture("_GlowTex", _small);
    _sum->SetFloat("_Intensity", Intensity);
    graphics.Copy(source, target, _sum);
}

}    // namespace Engine
