#include "engine/render/bloom.h"

#include <algorithm>

namespace Engine {

void Bloom::Apply(RenderTexture& source, RenderTexture* target) {
    Graphics& graphics = Graphics::Current();
    if (Intensity <= 0) return graphics.Copy(source, target);

    // Few and small pictures: each one must be finished before the next can look at it.
    const int width = std::max(source.Width / 8, 1), height = std::max(source.Height / 8, 1);
    if (!_bright || _bright->Width != width || _bright->Height != height) {
        _bright = Make<RenderTexture>("bright", width, height, false);
        _soft = Make<RenderTexture>("soft", width, height, false);
    }
    if (!_pick) {
        _pick = Make<Material>("Effects/Bright");
        _soften = Make<Material>("Effects/Soften");
        _sum = Make<Material>("Effects/Sum");
    }
    _pick->SetFloat("_Threshold", Threshold);
    graphics.Copy(source, _bright.Get(), _pick);
    graphics.Copy(*_bright, _soft.Get(), _soften);
    _sum->SetTexture("_GlowTex", _soft);
    _sum->SetFloat("_Intensity", Intensity);
    graphics.Copy(source, target, _sum);
}

}    // namespace Engine
