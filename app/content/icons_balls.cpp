#include "icon_parts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>

#include "engine/render/light_baker.h"
#include "engine/scene/catalogue.h"
#include "model/configs/sheets/visual_tables.h"
#include "ui/kit/stage.h"

using namespace Engine;

namespace {

Color ReadColor(const Text& text) {
    std::array<float, 4> parts{1, 1, 1, 1};
    std::sscanf(text.OrEmpty().c_str(), "%f,%f,%f,%f", &parts[0], &parts[1], &parts[2], &parts[3]);
    return {parts[0], parts[1], parts[2], 1};
}

/// A ball between pins and coins.
IconBrush Offer(Color ball, const char* paint) {
    IconBrush brush(384, 256);
    brush.Glow(Disc({0, 0}, 0.2f), Hex(0xffe7a0, 0.6f), 0.8f);
    Coin(brush, {0.82f, -0.42f}, 0.72f, Gold, DeepGold);
    Coin(brush, {-0.9f, -0.5f}, 0.62f, Silver, DeepSilver);
    brush.Draw(Moved(PinShape(), {-0.62f, 0.02f}, 0.78f, 10), White, Hex(0xd9cfe6), {});
    brush.Draw(Moved(PinShape(), {0.66f, 0.06f}, 0.78f, -12), White, Hex(0xd9cfe6), {});
    BallPicture(brush, {0, -0.14f}, 0.62f, ball, PaintOfBall(paint));
    return brush;
}

Ref<Picture> CrownedOffer() {
    IconBrush brush = Offer(Hex(0x8e3de0), "comet");
    brush.Draw(Moved(Crown(), {0, 0.68f}, 0.34f), Gold, DeepGold, {});
    return brush.Result();
}

Ref<Picture> LevelOffer() {
    IconBrush brush = Offer(Hex(0x2fae68), "gyro");
    brush.Draw(Moved(Arrow(90), {0, 0.66f}, 0.32f), Green, {});
    return brush.Result();
}

}    // namespace

void BallPicture(IconBrush& brush, Vector2 at, float radius, Color color, const Picture* paint) {
    brush.Glow(Oval(at + Vector2{0.05f, -radius * 0.96f}, {radius * 0.7f, 0.04f}), Hex(0x10142e, 0.55f), 0.14f);
    const Quaternion turn = Quaternion::FromEuler({-52, 24, 12});
    const Vector3 lamp = Vector3{-0.45f, 0.75f, -0.6f}.Normalized(), rimLamp = Vector3{0.8f, -0.1f, 0.45f}.Normalized();
    brush.Fill([&](Vector2 p) {
        const Vector2 on = (p - at) / radius;
        const float out = on.Length();
        if (out > 1.06f) return Color::Clear();
        const float depth = std::sqrt(std::max(0.0f, 1 - out * out));
        const Vector3 normal{on.X, on.Y, -depth};
        const Vector3 way = turn.Inverse() * normal;

        const Color body = Kit::BallColor(paint, color, way);
        const float light = 0.38f + 0.85f * std::max(0.0f, Dot(normal, lamp));
        const Vector3 back = normal * (2 * -normal.Z) - Vector3{0, 0, -1};
        const float window = Paint::Smooth(0.86f, 0.93f, Dot(back, lamp));
        const float rim = std::pow(std::max(0.0f, Dot(normal, rimLamp)), 3.0f) * (1 - depth) * 0.9f;
        const auto part = [&](float value) {
            return Clamp01(std::min(1.0f, value * light) + window * 0.75f + rim * 0.7f);
        };
        const Color shown{part(body.R), part(body.G), part(body.B), 1};
        return Lerp(Hex(0x14162b), shown, Paint::Smooth(1.0f, 0.975f, out)).WithAlpha(Paint::Smooth(1.06f, 1.03f, out));
    });
}

const Picture* PaintOfBall(const Text& name) {
    const auto paint =
        Catalogue::Load<Picture>("Assets/AssetBundles/Textures/Items/Balls/ItmTextures/" + name.OrEmpty() + ".png");
    if (paint) paint->NeedPixels();
    return paint.Get();
}

void AddBalls(IconList& to) {
    constexpr int OfBalls = 512;    // a won one fills half the width of the screen
    if (const auto balls = Catalogue::Load<Sheets::ballsVisual>("Assets/Data/ExportData/ballsVisual.asset"))
        for (const auto& ball : balls->dataArray)
            to.Add("Items/Balls/ItmIcons/" + *ball->icon, [ball] {
                IconBrush brush(OfBalls);
                BallPicture(brush, {0, 0.02f}, 0.86f, ReadColor(ball->color), PaintOfBall(ball->maincube));
                return brush.Result();
            });

    const std::string offers = "Items/SpecialOffers/MM/PIC_offer_MM_";
    to.Add(offers + "starter", [] { return Offer(Hex(0x2a6bdb), "marble").Result(); });
    to.Add(offers + "room", [] { return Offer(Hex(0xdb2a4b), "claws").Result(); });
    to.Add(offers + "mega", CrownedOffer);
    to.Add(offers + "level", LevelOffer);
    to.Add("Items/SpecialOffers/Headers/Offer_pic_risingstar", CrownedOffer);
}
