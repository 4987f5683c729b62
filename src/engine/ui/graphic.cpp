#include "engine/ui/graphic.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/interface.h"

namespace Engine {

void Painting::AddQuad(const Ref<Picture>& source, const Rect& area, const Rect& pixels,
                       const Color (&corners)[4]) const {
    const float width = float(source->Width), height = float(source->Height);
    const float left = pixels.Min.X / width, right = pixels.Max.X / width;
    const float top = pixels.Min.Y / height, bottom = pixels.Max.Y / height;
    const auto color = [this](Color tint) { return PackColor(tint.WithAlpha(tint.A * Opacity)); };
    List.AddQuad(source, Clip,
                 {{Place(area.Min), left, bottom, color(corners[0])},
                  {Place({area.Min.X, area.Max.Y}), left, top, color(corners[1])},
                  {Place(area.Max), right, top, color(corners[2])},
                  {Place({area.Max.X, area.Min.Y}), right, bottom, color(corners[3])}});
}

void Painting::AddQuad(const Ref<Picture>& source, const Rect& area, const Rect& pixels, const Color& color) const {
    AddQuad(source, area, pixels, {color, color, color, color});
}

void Painting::AddPlain(const Rect& area, const Color (&corners)[4]) const {
    if (std::ranges::all_of(corners, [](const Color& color) { return color.A <= 0; })) return;
    const auto color = [this](Color tint) { return PackColor(tint.WithAlpha(tint.A * Opacity)); };
    List.AddQuad(nullptr, Clip,
                 {{Place(area.Min), 0, 0, color(corners[0])},
                  {Place({area.Min.X, area.Max.Y}), 0, 0, color(corners[1])},
                  {Place(area.Max), 0, 0, color(corners[2])},
                  {Place({area.Max.X, area.Min.Y}), 0, 0, color(corners[3])}});
}

bool Painting::IsAtRest() const {
    return Place.X.Y == 0 && Place.Y.X == 0 && Place.X.X > 0 && std::abs(Place.X.X / PixelsPerUnit - 1) < 0.001f;
}

bool Painting::IsLarge(const Rect& area) const {
    constexpr float Pixels = 100'000;
    return area.Width() * area.Height() * std::abs(Place.Determinant()) > Pixels;
}

Rectangle& Graphic::Area() const { return *Rectangle::On(Host()); }

void Graphic::OnActivated() { Area().Live.Graphics.push_back(this); }
void Graphic::OnDeactivated() {
    if (const Ref<Rectangle> rectangle = Host().Find<Rectangle>()) std::erase(rectangle->Live.Graphics, this);
}

float Graphic::GreyShare() const {
    return _look && _look->Has("_GrayscaleAmount") ? Clamp01(_look->GetFloat("_GrayscaleAmount")) : 0;
}

void Clip::OnActivated() { Rectangle::On(Host())->Live.Cut = this; }
void Clip::OnDeactivated() {
    if (const Ref<Rectangle> rectangle = Host().Find<Rectangle>()) rectangle->Live.Cut = nullptr;
}

void GroupOpacity::OnActivated() { Rectangle::On(Host())->Live.Opacity = this; }
void GroupOpacity::OnDeactivated() {
    if (const Ref<Rectangle> rectangle = Host().Find<Rectangle>()) rectangle->Live.Opacity = nullptr;
}

void Appearance::OnActivated() { Rectangle::On(Host())->Live.Seen.push_back(this); }
void Appearance::OnDeactivated() {
    if (const Ref<Rectangle> rectangle = Host().Find<Rectangle>()) std::erase(rectangle->Live.Seen, this);
}

void LeavesSoftly::OnActivated() { Rectangle::On(Host())->Live.Leaving = this; }
void LeavesSoftly::OnDeactivated() {
    const Ref<Rectangle> rectangle = Host().Find<Rectangle>();
    if (rectangle) rectangle->Live.Leaving = nullptr;
    const Ref<Canvas> canvas = Host().Find<Canvas>();
    if (canvas && !Picture.Steps.empty()) Interface::Current().LetFade(*canvas, std::move(Picture));
    Picture = {};
}

}    // namespace Engine
