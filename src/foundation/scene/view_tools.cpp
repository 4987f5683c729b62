#include "foundation/scene/view_tools.h"

#include "engine/render/drawn.h"
#include "engine/render/screen.h"
#include "engine/scene/time.h"

namespace Toolbox {

void CameraTools::ViewResizer::Resize(Camera& camera, float targetWidth, float pixelsPerUnit) {
    camera.OrthographicSize = targetWidth / Screen::Width() * (Screen::Height() * 0.5f / pixelsPerUnit);
}

void Rendering::Panner::FixedUpdate() {
    const Ref<Engine::Drawn> renderer = Host().Find<Engine::Drawn>();
    const Ref<Material> material = renderer ? renderer->OwnMaterial() : nullptr;
    if (!material) return;

    const Vector2 way = Speed * Time::FrameSeconds();
    if (TextureNames.empty()) material->SetMainTextureOffset(material->MainTextureOffset() + way);
    for (const std::string& name : TextureNames)
        material->SetTextureOffset(name, material->GetTextureOffset(name) + way);
}

}    // namespace Toolbox
