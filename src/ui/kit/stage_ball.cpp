#include <algorithm>
#include <cmath>

#include "engine/render/light_baker.h"
#include "engine/render/paint.h"
#include "engine/scene/catalogue.h"
#include "engine/scene/time.h"
#include "ui/kit/stage.h"

namespace Kit {

namespace {

/// A ball whose picture holds all directions, folded to a square. No triangle lies across a fold.
const Ref<Engine::Mesh>& FoldedBall() {
    static const Ref<Engine::Mesh> ball = Make<Engine::Mesh>("folded ball", [](Engine::Mesh& mesh) {
        constexpr int Half = 24, Side = 2 * Half + 1;
        for (int row = 0; row < Side; ++row)
            for (int column = 0; column < Side; ++column) {
                const Vector3 folded{float(column - Half) / Half, 0, float(row - Half) / Half};
                const float edge = Engine::Fold({1, 0, 0}).X - 0.5f;
                const Vector2 uv = Vector2{folded.X, folded.Z} * edge + Vector2{0.5f, 0.5f};
                const Vector3 way = Engine::Unfold(uv);
                mesh.AddVertex({way, way, uv});
            }
        for (int row = 0; row + 1 < Side; ++row)
            for (int column = 0; column + 1 < Side; ++column) {
                const auto a = std::uint32_t(row * Side + column), b = a + 1, c = a + Side, d = c + 1;
                if ((row < Half) == (column < Half)) {
                    mesh.AddTriangle(a, b, c);
                    mesh.AddTriangle(b, d, c);
                } else {
                    mesh.AddTriangle(a, b, d);
                    mesh.AddTriangle(a, d, c);
                }
            }
    });
    return ball;
}

/// Blended from the four pixels around the point, or stripes would have steps.
Color PaintAt(const Picture& paint, Vector2 point) {
    const float x = point.X * float(paint.Width) - 0.5f, y = point.Y * float(paint.Height) - 0.5f;
    const int left = int(std::floor(x)), top = int(std::floor(y));
    const auto pixel = [&](int column, int row) {
        return Engine::UnpackColor(paint.Pixels[std::size_t(std::clamp(row, 0, paint.Height - 1)) * paint.Width +
                                                std::clamp(column, 0, paint.Width - 1)]);
    };
    const float right = x - float(left), below = y - float(top);
    return Engine::Lerp(Engine::Lerp(pixel(left, top), pixel(left + 1, top), right),
                        Engine::Lerp(pixel(left, top + 1), pixel(left + 1, top + 1), right), below);
}

Ref<Picture> PaintedBall(const Ref<Picture>& paint, Color color) {
    constexpr int Side = 512;
    return Make<Picture>("painted ball", Side, Side, [paint, color](Picture& picture) {
        if (paint) paint->NeedPixels();
        Engine::Paint::Fill(picture,
                            [&](Vector2 point) { return BallColor(paint.Get(), color, Engine::Unfold(point)); });
    });
}

}    // namespace

Color BallColor(const Picture* paint, Color color, Vector3 way) {
    constexpr Vector3 Holes[] = {{0.156f, 0.981f, 0.118f}, {-0.156f, 0.981f, 0.118f}, {0, 0.952f, -0.305f}};
    Color body = color;
    if (paint) {
        const Color spot = PaintAt(*paint, Engine::Fold(way));
        body = spot * Engine::Lerp(Color::White(), color, spot.A);
    }
    for (const Vector3 hole : Holes)
        body =
            Engine::Lerp(body, Color::FromHex(0x0a0b14), Engine::Paint::Smooth(0.135f, 0.115f, (way - hole).Length()));
    return body.WithAlpha(1);
}

void BallOnStage::SetLook(std::string_view paint, Color color) {
    const std::string path = "Assets/AssetBundles/Textures/Items/Balls/ItmTextures/" + std::string(paint) + ".png";
    Shown->Things[0].Look->SetMainTexture(
        PaintedBall(paint.empty() ? nullptr : Engine::Catalogue::Load<Picture>(path), color));
}

void BallOnStage::Update() {
    _degrees = std::fmod(_degrees + DegreesPerSecond * Time::FrameSeconds(), 360.0f);
    Shown->Things[0].Rotation = Quaternion::FromEuler({-44, 0, 34}) * Quaternion::FromEuler({0, _degrees, 0});
}

Ref<BallOnStage> AddBall(SceneObject& parent, Box box, std::string_view paint, Color color) {
    SceneObject& object = AddArea(parent, box, "Ball");
    const Ref<Stage> stage = object.Add<Stage>();
    const Ref<Engine::Material> look = Make<Engine::Material>("Unlit");
    look->SetColor(Color::White());
    stage->Things.push_back({.Shape = FoldedBall(), .Look = look, .Gloss = 0.9f, .Outline = 0.03f});
    stage->FieldOfView = 18;
    stage->FromAbove = 0;
    const Ref<BallOnStage> ball = object.Add<BallOnStage>([&](BallOnStage& made) { made.Shown = stage; });
    ball->SetLook(paint, color);
    return ball;
}

}    // namespace Kit
