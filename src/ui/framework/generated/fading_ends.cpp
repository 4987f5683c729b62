#include "ui/framework/generated/fading_ends.h"

namespace UISystem {

namespace {
constexpr float Height = 40;
}

Handle<Image> FadingEnds::AddFade(float end) const {
    const Ref<Rectangle> place = Rectangle::Create("Fade", &Host());
    place->SetPivot({0.5f, end});
    place->SetAnchors({0, end}, {1, end});
    place->SetSizeDelta({Viewport->SizeDelta().X, Height});
    place->SetAnchoredPosition({0, end == 0 ? Viewport->OffsetMin().Y : Viewport->OffsetMax().Y});
    const Ref<Image> fade = place->Host().Add<Image>();
    const Color clear = Ground.WithAlpha(0);
    fade->SetColors(end == 0 ? Engine::Gradient::Between(Ground, clear) : Engine::Gradient::Between(clear, Ground));
    return fade;
}

void FadingEnds::OnCreated() {
    _upper = AddFade(1);
    _lower = AddFade(0);
}

/// The rows come back to full strength as the list nears its end.
void FadingEnds::AfterUpdate() {
    if (!Viewport || !Content || !_upper || !_lower) return;
    const Rect window = Viewport->WorldArea(), rows = Content->WorldArea();
    const float height = Height * Host().Scale().Y;
    _upper->SetAlpha(Engine::Clamp01((rows.Max.Y - window.Max.Y) / height));
    _lower->SetAlpha(Engine::Clamp01((window.Min.Y - rows.Min.Y) / height));
}

}    // namespace UISystem
