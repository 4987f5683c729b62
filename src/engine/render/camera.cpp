#include "engine/render/camera.h"

#include <algorithm>
#include <cmath>

#include "engine/render/drawn.h"
#include "engine/render/screen.h"
#include "engine/scene/scene_object.h"

namespace Engine {

RenderTexture::RenderTexture(std::string name, int width, int height, bool hasDepth)
    : Picture(std::move(name), width, height), HasDepth(hasDepth) {}

Rect Camera::PixelArea() const {
    const Vector2 whole = Target ? Vector2{float(Target->Width), float(Target->Height)} : Screen::Size();
    return {whole * Area.Min, whole * Area.Max};
}

float Camera::Aspect() const {
    if (FixedAspect > 0) return FixedAspect;
    const Vector2 size = PixelArea().Size();
    return size.Y > 0 ? size.X / size.Y : 1;
}

Vector2 Camera::HalfExtentAt(float distance) const {
    const float half = IsOrthographic ? OrthographicSize : distance * std::tan(FieldOfView * 0.5f * DegreesToRadians);
    return {half * Aspect(), half};
}

Vector3 Camera::ScreenToWorldPoint(Vector3 point) const {
    const Rect area = PixelArea();
    const Vector2 half = HalfExtentAt(point.Z);
    const Vector3 seen{((point.X - area.Min.X) / area.Width() * 2 - 1) * half.X,
                       ((point.Y - area.Min.Y) / area.Height() * 2 - 1) * half.Y, point.Z};
    return Host().Position() + Host().Rotation() * seen;
}

Ray Camera::ScreenPointToRay(Vector2 point) const {
    const Vector3 start = ScreenToWorldPoint({point.X, point.Y, Near});
    const Vector3 further = ScreenToWorldPoint({point.X, point.Y, Near + 1});
    return {start, (further - start).Normalized()};
}

Vector3 Camera::WorldToScreenPoint(Vector3 point) const {
    const Vector3 seen = Host().Rotation().Inverse() * (point - Host().Position());
    const Rect area = PixelArea();
    const Vector2 half = HalfExtentAt(seen.Z);
    if (half.X == 0 || half.Y == 0) return {area.Min.X, area.Min.Y, seen.Z};
    return {(seen.X / half.X + 1) * 0.5f * area.Width() + area.Min.X,
            (seen.Y / half.Y + 1) * 0.5f * area.Height() + area.Min.Y, seen.Z};
}

Matrix Camera::PictureMatrix() const {
    const Vector3 position = Host().Position();
    const Quaternion turn = Host().Rotation();
    const Vector2 half = HalfExtentAt(1);
    Matrix matrix{};
    const auto measure = [&](int row, Vector3 way) {    // how far along the way a point lies from the camera
        const float parts[] = {way.X, way.Y, way.Z, -Dot(way, position)};
        std::copy_n(parts, 4, matrix.begin() + 4 * row);
    };
    measure(0, turn * Vector3::Right() / half.X);
    measure(1, turn * Vector3::Up() / half.Y);
    measure(2, turn * Vector3::Forward());
    if (IsOrthographic)
        matrix[15] = 1;
    else
        measure(3, turn * Vector3::Forward());
    return matrix;
}

std::vector<Camera*> Camera::All() {
    std::vector<Camera*> cameras = DrawnThings::Current().Cameras;
    std::ranges::stable_sort(cameras, {}, &Camera::Order);
    return cameras;
}

Camera* Camera::Main() {
    for (Camera* camera : All())
        if (!camera->Target) return camera;
    return nullptr;
}

void Camera::OnActivated() { DrawnThings::Current().Cameras.push_back(this); }
void Camera::OnDeactivated() { std::erase(DrawnThings::Current().Cameras, this); }

}    // namespace Engine
