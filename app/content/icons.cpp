#include "icons.h"

#include <array>
#include <cmath>

#include "engine/render/light_baker.h"
#include "engine/scene/catalogue.h"
#include "gameplay/scene/hall_plan.h"
#include "icon_brush.h"
#include "model/configs/sheets/visual_tables.h"

using namespace Engine;

namespace {

constexpr Color Hex(unsigned rgb, float alpha = 1) { return Color::FromHex(rgb, alpha); }
const Color White = Hex(0xffffff), Cream = Hex(0xfff4df), Red = Hex(0xe23b3b), Blue = Hex(0x3d7bff),
            Green = Hex(0x2fbf63), Gold = Hex(0xffc12e), DeepGold = Hex(0xe8860f), Silver = Hex(0xdfe6f5),
            DeepSilver = Hex(0x8e9cc0), Bronze = Hex(0xe09a5c), DeepBronze = Hex(0x9c5a2c), Wood = Hex(0xa8683a),
            DarkWood = Hex(0x6f3f22), Violet = Hex(0x9a5cf0), Ink = Hex(0x2a2f55), Skin = Hex(0xf3bd94),
            Diamond = Hex(0x7fe6ff);

constexpr int Small = 192;

// ------------------------------------------------------------------ signs, used inside other icons too

IconBrush::Shape Crown(float size = 1) {
    return Moved(Area({{-0.72f, -0.55f},
                       {-0.85f, 0.45f},
                       {-0.38f, 0.05f},
                       {0, 0.7f},
                       {0.38f, 0.05f},
                       {0.85f, 0.45f},
                       {0.72f, -0.55f}}),
                 {0, 0}, size);
}
IconBrush::Shape Arrow(float degrees) {
    return Moved(Area({{-0.75f, -0.26f},
                       {0.02f, -0.26f},
                       {0.02f, -0.66f},
                       {0.8f, 0},
                       {0.02f, 0.66f},
                       {0.02f, 0.26f},
                       {-0.75f, 0.26f}},
                      0.05f),
                 {0, 0}, 1, degrees);
}
IconBrush::Shape Cross() {
    return Either(Bar({-0.52f, -0.52f}, {0.52f, 0.52f}, 0.19f), Bar({-0.52f, 0.52f}, {0.52f, -0.52f}, 0.19f));
}
IconBrush::Shape Check() {
    return Either(Bar({-0.58f, -0.02f}, {-0.16f, -0.46f}, 0.18f), Bar({-0.16f, -0.46f}, {0.6f, 0.48f}, 0.18f));
}
IconBrush::Shape Gear() {
    IconBrush::Shape shape = Disc({0, 0}, 0.6f);
    for (int tooth = 0; tooth < 4; ++tooth) shape = Either(shape, Box({0, 0}, {0.84f, 0.16f}, 0.06f, tooth * 45.0f));
    return Without(shape, Disc({0, 0}, 0.26f));
}
IconBrush::Shape Heart() {
    return Either(Either(Disc({-0.33f, 0.24f}, 0.42f), Disc({0.33f, 0.24f}, 0.42f)),
                  Area({{-0.66f, 0.0f}, {0, -0.72f}, {0.66f, 0.0f}, {0, 0.4f}}, 0.05f));
}
IconBrush::Shape Bolt() {
    return Area({{0.12f, 0.85f},
                 {-0.5f, -0.1f},
                 {-0.06f, -0.1f},
                 {-0.16f, -0.85f},
                 {0.5f, 0.2f},
                 {0.04f, 0.2f},
                 {0.3f, 0.85f}});
}
IconBrush::Shape Question() {
    return Either(
        Both(Ring({0, 0.3f}, 0.32f, 0.13f), [](Vector2 p) { return std::min(-p.Y + 0.12f, -p.X - 0.02f) * 0.8f; }),
        Either(Bar({0.06f, -0.02f}, {0, -0.22f}, 0.13f), Disc({0, -0.62f}, 0.16f)));
}

void Coin(IconBrush& brush, Vector2 at, float size, Color light, Color deep) {
    brush.Draw(Disc(at, 0.5f * size), light, deep, {0.045f * size, 0.1f * size, 0.5f});
    brush.Stain(Ring(at, 0.37f * size, 0.03f * size), deep.WithAlpha(0.75f));
    brush.Stain(Moved(Crown(), at + Vector2{0, -0.01f * size}, 0.25f * size), deep);
    brush.Stain(Moved(Bar({-0.2f, 0.3f}, {0.1f, 0.42f}, 0.03f), at, size), White.WithAlpha(0.7f), 0.02f);
}

Ref<Picture> Coins(int count, Color light, Color deep) {
    static const std::vector<std::vector<Vector3>> piles = {
        // middle and size
        {{0, 0, 1.7f}},
        {{-0.28f, -0.2f, 1.2f}, {0.3f, 0.22f, 1.2f}},
        {{0, 0.38f, 1.05f}, {-0.42f, -0.32f, 1.05f}, {0.42f, -0.32f, 1.05f}},
        {{-0.36f, 0.36f, 0.95f},
         {0.36f, 0.36f, 0.95f},
         {-0.42f, -0.36f, 0.95f},
         {0.42f, -0.36f, 0.95f},
         {0, -0.02f, 0.95f}},
        {{0, 0.58f, 0.72f},
         {-0.33f, 0.26f, 0.76f},
         {0.33f, 0.26f, 0.76f},
         {-0.58f, -0.34f, 0.8f},
         {0.58f, -0.34f, 0.8f},
         {0, -0.28f, 0.88f}},
    };
    IconBrush brush(Small);
    if (count < 6) {
        for (const Vector3 coin : piles[count - 1]) Coin(brush, coin.XY(), coin.Z, light, deep);
        return brush.Result();
    }
    for (const Vector3 coin : {Vector3{-0.42f, 0.3f, 0.66f}, {0.4f, 0.34f, 0.66f}, {0, 0.48f, 0.72f}})
        Coin(brush, coin.XY(), coin.Z, light, deep);
    brush.Draw(Area({{-0.62f, 0.12f}, {-0.8f, -0.6f}, {-0.55f, -0.82f}, {0.55f, -0.82f}, {0.8f, -0.6f}, {0.62f, 0.12f}},
                    0.06f),
               Wood, DarkWood, {});
    brush.Draw(Bar({-0.6f, 0.14f}, {0.6f, 0.14f}, 0.09f), Hex(0xd9a066), {});
    Coin(brush, {0, -0.36f}, 0.62f, light, deep);
    return brush.Result();
}

Ref<Picture> Chest(Color body, Color trim, float size, int gems) {
    IconBrush brush(256);
    const auto at = [&](IconBrush::Shape shape) { return Moved(std::move(shape), {0, -0.06f}, size); };
    brush.Glow(Oval({0, -0.78f * size}, {0.8f * size, 0.05f}), Hex(0x10142e, 0.5f), 0.16f);
    brush.Draw(at(Box({0, -0.36f}, {0.84f, 0.42f}, 0.08f)), body, Lerp(body, Color::Black(), 0.35f), {});
    const auto lid = Both(Oval({0, 0.06f}, {0.9f, 0.66f}), [](Vector2 p) { return 0.06f - p.Y; });
    brush.Draw(at(lid), Lerp(body, White, 0.2f), body, {0.05f, 0.2f, 0.4f});
    for (const float x : {-0.6f, 0.6f}) {
        brush.Draw(at(Both(Box({x, 0}, {0.11f, 0.9f}, 0.02f), Either(lid, Box({0, -0.36f}, {0.84f, 0.42f}, 0.08f)))),
                   trim, Lerp(trim, Color::Black(), 0.3f), {0.02f, 0.06f, 0.4f});
    }
    brush.Draw(at(Box({0, 0.04f}, {0.9f, 0.08f}, 0.04f)), trim, {0.03f, 0.06f, 0.4f});
    brush.Draw(at(Box({0, -0.08f}, {0.2f, 0.24f}, 0.08f)), Lerp(trim, White, 0.3f), trim, {0.04f, 0.08f, 0.4f});
    brush.Stain(at(Either(Disc({0, -0.04f}, 0.07f),
                          Area({{-0.03f, -0.04f}, {-0.06f, -0.22f}, {0.06f, -0.22f}, {0.03f, -0.04f}}, 0))),
                Ink);
    for (int gem = 0; gem < gems; ++gem) {
        const float x = gems == 1 ? 0 : (gem - (gems - 1) * 0.5f) * 0.34f;
        brush.Draw(at(Moved(Star({0, 0}, 4, 0.16f, 0.09f), {x, 0.42f})), Diamond, {0.03f, 0.05f, 0.6f});
    }
    return brush.Result();
}

// ------------------------------------------------------------------ what one wears

Ref<Picture> Glove(Color cloth, Color trim, int sign) {
    IconBrush brush(Small);
    IconBrush::Shape hand = Box({0.02f, -0.12f}, {0.4f, 0.4f}, 0.16f);
    const Vector3 fingers[] = {
        {-0.28f, 0.56f, -0.06f}, {-0.08f, 0.74f, -0.02f}, {0.13f, 0.72f, 0.02f}, {0.32f, 0.54f, 0.05f}};
    for (const Vector3 finger : fingers) hand = Either(hand, Bar({finger.X - finger.Z, 0.1f}, finger.XY(), 0.1f));
    hand = Either(hand, Bar({-0.25f, -0.2f}, {-0.66f, 0.16f}, 0.12f));
    brush.Draw(hand, Lerp(cloth, White, 0.15f), cloth, {});
    brush.Draw(Box({0.02f, -0.66f}, {0.4f, 0.2f}, 0.07f), trim, {});
    const Vector2 middle{0.04f, -0.14f};
    if (sign == 0) brush.Stain(Disc(middle, 0.17f), trim);
    if (sign == 1) brush.Stain(Moved(Bolt(), middle, 0.34f), trim);
    if (sign == 2) brush.Stain(Star(middle, 5, 0.24f, 0.11f), trim);
    return brush.Result();
}

Ref<Picture> Shoe(Color leather, Color trim, Color sole) {
    IconBrush brush(Small);
    brush.Draw(Area({{-0.72f, 0.42f},
                     {-0.2f, 0.46f},
                     {-0.02f, 0.06f},
                     {0.52f, -0.1f},
                     {0.8f, -0.34f},
                     {0.78f, -0.46f},
                     {-0.74f, -0.46f},
                     {-0.78f, -0.1f}},
                    0.08f),
               Lerp(leather, White, 0.12f), leather, {});
    const auto inside = Area({{-0.72f, 0.42f},
                              {-0.2f, 0.46f},
                              {-0.02f, 0.06f},
                              {0.52f, -0.1f},
                              {0.8f, -0.34f},
                              {0.78f, -0.46f},
                              {-0.74f, -0.46f},
                              {-0.78f, -0.1f}},
                             0.07f);
    brush.Stain(Both(inside, Area({{0.3f, 0.2f}, {0.42f, -0.5f}, {0.95f, -0.5f}, {0.95f, 0.2f}}, 0)), trim);
    brush.Stain(Both(inside, Bar({-0.62f, -0.3f}, {-0.3f, 0.3f}, 0.08f)), trim);
    for (int lace = 0; lace < 3; ++lace)
        brush.Draw(
            Bar({-0.12f + lace * 0.16f, 0.2f - lace * 0.12f}, {0.04f + lace * 0.16f, 0.3f - lace * 0.12f}, 0.04f),
            White, {0.025f, 0.03f, 0.2f});
    brush.Draw(Bar({-0.74f, -0.56f}, {0.82f, -0.56f}, 0.1f), sole, {});
    return brush.Result();
}

Ref<Picture> Glasses(Color frame, Color lens, int kind) {
    IconBrush brush(Small);
    for (const float side : {-1.0f, 1.0f}) {
        const Vector2 middle{side * 0.46f, -0.02f};
        const auto outer = kind == 0   ? Disc(middle, 0.4f)
                           : kind == 1 ? Box(middle, {0.42f, 0.3f}, 0.12f)
                                       : Star(middle, 5, 0.52f, 0.3f);
        const auto inner = kind == 0   ? Disc(middle, 0.28f)
                           : kind == 1 ? Box(middle, {0.31f, 0.2f}, 0.07f)
                                       : Star(middle, 5, 0.34f, 0.18f);
        brush.Draw(Bar({side * 0.8f, 0.1f}, {side * 0.94f, 0.3f}, 0.06f), frame, {});
        brush.Draw(outer, frame, {});
        brush.Draw(inner, Lerp(lens, White, 0.35f), lens, {0.015f, 0.04f, 0.3f});
        brush.Stain(Both(inner, Bar(middle + Vector2{-0.25f, -0.05f}, middle + Vector2{0.0f, 0.26f}, 0.05f)),
                    White.WithAlpha(0.6f));
    }
    brush.Draw(Bar({-0.1f, 0.06f}, {0.1f, 0.06f}, 0.07f), frame, {});
    return brush.Result();
}

Ref<Picture> Bowler(Color back, Color hair, Color shirt, Color skin, int kind) {
    IconBrush brush(Small);
    const auto frame = Disc({0, 0}, 0.92f);
    brush.Draw(frame, Lerp(back, White, 0.25f), back, {0.05f, 0.1f, 0.3f});
    const auto inside = [&](IconBrush::Shape shape) { return Both(std::move(shape), Disc({0, 0}, 0.84f)); };
    if (kind == 1) brush.Draw(inside(Oval({0, 0.06f}, {0.5f, 0.6f})), hair, {0.03f, 0.1f, 0.2f});
    brush.Draw(inside(Oval({0, -0.82f}, {0.72f, 0.42f})), shirt, {0.035f, 0.12f, 0.3f});
    brush.Draw(inside(Box({0, -0.36f}, {0.13f, 0.2f}, 0.05f)), Lerp(skin, Color::Black(), 0.15f), {0.02f, 0.05f, 0.1f});
    brush.Draw(Oval({0, 0.1f}, {0.36f, 0.43f}), skin, {0.035f, 0.14f, 0.22f});
    if (kind == 0)
        brush.Draw(Both(Oval({0, 0.16f}, {0.4f, 0.44f}), [](Vector2 p) { return 0.3f - 0.25f * p.X - p.Y; }), hair,
                   {0.03f, 0.1f, 0.3f});
    if (kind == 1)
        brush.Draw(
            Both(Oval({0, 0.14f}, {0.42f, 0.46f}), [](Vector2 p) { return 0.3f + 0.5f * std::abs(p.X) * p.X - p.Y; }),
            hair, {0.03f, 0.1f, 0.3f});
    if (kind == 2) {
        brush.Draw(Both(Oval({0, 0.2f}, {0.41f, 0.42f}), [](Vector2 p) { return 0.28f - p.Y; }), hair,
                   {0.03f, 0.1f, 0.3f});
        brush.Draw(Bar({-0.3f, 0.3f}, {0.56f, 0.26f}, 0.05f), Lerp(hair, Color::Black(), 0.2f), {0.03f, 0.04f, 0.2f});
        brush.Stain(Both(Oval({0, 0.1f}, {0.36f, 0.43f}), [](Vector2 p) { return p.Y + 0.14f - 0.5f * p.X * p.X; }),
                    Hex(0x5a3a28, 0.9f));
        brush.Stain(Oval({0, -0.16f}, {0.12f, 0.04f}), Hex(0xd98a70));
    }
    for (const float side : {-1.0f, 1.0f}) {
        brush.Stain(Oval({side * 0.14f, 0.1f}, {0.045f, 0.065f}), Hex(0x2a1d1a));
        brush.Stain(Disc({side * 0.14f - 0.012f, 0.125f}, 0.016f), White);
        brush.Stain(Bar({side * 0.2f, 0.215f}, {side * 0.09f, 0.235f}, 0.018f), Lerp(hair, Color::Black(), 0.3f));
    }
    if (kind != 2)
        brush.Stain(Both(Ring({0, -0.02f}, 0.13f, 0.022f), [](Vector2 p) { return p.Y + 0.09f; }), Hex(0x9c4a38));
    return brush.Result();
}

Ref<Picture> Medal(Color light, Color deep, Color ribbon, const IconBrush::Shape& sign) {
    IconBrush brush(Small);
    brush.Draw(Area({{-0.5f, 0.95f}, {-0.12f, 0.95f}, {0.22f, 0.1f}, {-0.14f, 0}}, 0.02f), ribbon,
               Lerp(ribbon, Color::Black(), 0.25f), {});
    brush.Draw(Area({{0.5f, 0.95f}, {0.12f, 0.95f}, {-0.22f, 0.1f}, {0.14f, 0}}, 0.02f), Lerp(ribbon, White, 0.2f),
               ribbon, {});
    brush.Draw(Disc({0, -0.3f}, 0.58f), light, deep, {0.05f, 0.12f, 0.5f});
    brush.Stain(Ring({0, -0.3f}, 0.44f, 0.03f), deep);
    brush.Draw(Moved(sign, {0, -0.3f}, 0.32f), Lerp(light, White, 0.6f), {0.03f, 0.06f, 0.4f});
    return brush.Result();
}

Ref<Picture> Workout(int kind) {
    IconBrush brush(Small);
    if (kind == 0) {
        brush.Draw(Bar({-0.5f, 0}, {0.5f, 0}, 0.09f), Silver, DeepSilver, {});
        for (const float side : {-1.0f, 1.0f}) {
            brush.Draw(Box({side * 0.78f, 0}, {0.12f, 0.32f}, 0.07f), Blue, {});
            brush.Draw(Box({side * 0.54f, 0}, {0.13f, 0.48f}, 0.08f), Lerp(Blue, White, 0.2f), Blue, {});
        }
    } else if (kind == 1) {
        brush.Draw(Both(Ring({0, -0.12f}, 0.6f, 0.05f), [](Vector2 p) { return p.Y - 0.1f; }), Gold, {});
        for (const float side : {-1.0f, 1.0f})
            brush.Draw(Bar({side * 0.6f, 0.08f}, {side * 0.48f, 0.7f}, 0.12f), Red, {});
    } else {
        brush.Draw(Area({{-0.2f, -0.5f}, {0.9f, -0.5f}, {0.62f, 0.1f}, {-0.35f, 0.1f}}, 0.04f),
                   Lerp(Violet, White, 0.3f), Violet, {});
        brush.Draw(Bar({-0.62f, -0.3f}, {-0.3f, 0.32f}, 0.27f), Violet, {});
        brush.Draw(Disc({-0.3f, 0.32f}, 0.25f), Lerp(Violet, White, 0.25f), {0.03f, 0.1f, 0.3f});
        brush.Stain(Ring({-0.3f, 0.32f}, 0.13f, 0.025f), Lerp(Violet, Color::Black(), 0.3f));
    }
    return brush.Result();
}

// ------------------------------------------------------------------ leagues, sponsors, faces

IconBrush::Shape Shield() {
    return Area({{-0.66f, 0.66f},
                 {0, 0.82f},
                 {0.66f, 0.66f},
                 {0.64f, -0.05f},
                 {0.38f, -0.56f},
                 {0, -0.82f},
                 {-0.38f, -0.56f},
                 {-0.64f, -0.05f}},
                0.08f);
}

Ref<Picture> League(Color light, Color deep, int stars) {
    IconBrush brush(256);
    for (const float side : {-1.0f, 1.0f})    // wings grow with the league
        for (int feather = 0; feather < stars; ++feather)
            brush.Draw(Bar({side * 0.5f, 0.2f - feather * 0.2f}, {side * 0.88f, 0.46f - feather * 0.24f}, 0.07f), Cream,
                       {0.03f, 0.05f, 0.3f});
    brush.Draw(Moved(Shield(), {0, 0}, 0.98f), light, deep, {0.05f, 0.1f, 0.5f});
    brush.Draw(Moved(Shield(), {0, 0}, 0.74f), Hex(0x3b2f7a), Hex(0x232a5c), {0.025f, 0.08f, 0.3f});
    brush.Draw(Moved(PinShape(), {0, -0.06f}, 0.46f), White, Hex(0xd9cfe6), {0.035f, 0.08f, 0.35f});
    for (const float y : {0.11f, 0.17f})
        brush.Stain(Both(Moved(PinShape(), {0, -0.06f}, 0.46f), Box({0, y}, {0.3f, 0.018f}, 0)), Red);
    for (int star = 0; star < stars; ++star)
        brush.Draw(Star({(star - (stars - 1) * 0.5f) * 0.3f, 0.62f - 0.05f * std::abs(star - (stars - 1) * 0.5f)}, 5,
                        0.15f, 0.07f),
                   Gold, DeepGold, {0.03f, 0.04f, 0.5f});
    return brush.Result();
}

Ref<Picture> Sponsor(int kind) {
    IconBrush brush(Small);
    const std::array backs{Hex(0x28b5c9), Hex(0xff7a45), Hex(0x7a4de0), Hex(0x5a6390)};
    brush.Draw(Box({0, 0}, {0.9f, 0.9f}, 0.34f), Lerp(backs[kind], White, 0.25f), backs[kind], {});
    if (kind == 0) {    // a soda in a paper cup
        brush.Draw(Bar({0.08f, 0.3f}, {0.3f, 0.86f}, 0.05f), Red, {0.03f, 0.04f, 0.3f});
        brush.Draw(Area({{-0.4f, 0.36f}, {0.4f, 0.36f}, {0.28f, -0.7f}, {-0.28f, -0.7f}}, 0.03f), White, Cream, {});
        brush.Stain(Both(Area({{-0.4f, 0.36f}, {0.4f, 0.36f}, {0.28f, -0.7f}, {-0.28f, -0.7f}}, 0.03f),
                         Box({0, -0.16f}, {0.6f, 0.17f}, 0)),
                    Blue);
        brush.Draw(Bar({-0.42f, 0.38f}, {0.42f, 0.38f}, 0.08f), Cream, {});
    } else if (kind == 1) {    // a burger
        brush.Draw(Both(Oval({0, 0.1f}, {0.64f, 0.5f}), [](Vector2 p) { return 0.12f - p.Y; }), Hex(0xf5b455),
                   Hex(0xd98426), {});
        brush.Draw(Bar({-0.56f, 0.04f}, {0.56f, 0.04f}, 0.07f), Green, {0.03f, 0.04f, 0.3f});
        brush.Draw(Bar({-0.54f, -0.14f}, {0.54f, -0.14f}, 0.1f), Hex(0x7b4526), {0.03f, 0.05f, 0.3f});
        brush.Draw(Box({0, -0.38f}, {0.62f, 0.13f}, 0.1f), Hex(0xf0a848), Hex(0xd07c22), {});
        for (const Vector2 seed : {Vector2{-0.3f, 0.34f}, {0, 0.46f}, {0.28f, 0.36f}})
            brush.Stain(Oval(seed, {0.05f, 0.03f}), Cream);
    } else if (kind == 2) {    // headphones
        brush.Draw(Both(Ring({0, -0.05f}, 0.52f, 0.075f), [](Vector2 p) { return -0.1f - p.Y; }), Silver, {});
        for (const float side : {-1.0f, 1.0f})
            brush.Draw(Box({side * 0.5f, -0.26f}, {0.16f, 0.27f}, 0.12f), Gold, DeepGold, {});
    } else {
        brush.Draw(Moved(Question(), {0, 0}, 0.8f), White, {});
    }
    return brush.Result();
}

Ref<Picture> Face(std::string_view mood) {
    IconBrush brush(Small);
    const Color skin = mood == "angry" ? Hex(0xff7043) : Hex(0xffcf3f),
                deep = mood == "angry" ? Hex(0xd8362a) : Hex(0xf59a1b), dark = Hex(0x4a2412);
    brush.Draw(Disc({0, 0}, 0.86f), skin, deep, {0.05f, 0.3f, 0.4f});
    const auto eyes = [&](const std::function<IconBrush::Shape(float side)>& eye) {
        for (const float side : {-1.0f, 1.0f}) brush.Stain(eye(side), dark);
    };
    const auto dot = [](float side) { return Oval({side * 0.3f, 0.2f}, {0.1f, 0.15f}); };
    const auto mouth = Both(Disc({0, -0.12f}, 0.46f), [](Vector2 p) { return p.Y + 0.14f; });
    if (mood == "cool") {
        for (const float side : {-1.0f, 1.0f})
            brush.Draw(Box({side * 0.33f, 0.2f}, {0.28f, 0.17f}, 0.1f), Hex(0x39406b), Hex(0x14172e),
                       {0.02f, 0.05f, 0.6f});
        brush.Stain(Bar({-0.7f, 0.3f}, {0.7f, 0.3f}, 0.05f), Hex(0x14172e));
        brush.Stain(Both(Ring({0.05f, -0.05f}, 0.4f, 0.05f), [](Vector2 p) { return p.Y + 0.3f; }), dark);
    } else if (mood == "angry") {
        eyes(dot);
        for (const float side : {-1.0f, 1.0f})
            brush.Stain(Bar({side * 0.52f, 0.5f}, {side * 0.14f, 0.32f}, 0.06f), dark);
        brush.Stain(Both(Ring({0, -0.72f}, 0.38f, 0.06f), [](Vector2 p) { return -0.5f - p.Y; }), dark);
    } else if (mood == "cry") {
        eyes(dot);
        brush.Stain(Both(Ring({0, -0.66f}, 0.3f, 0.05f), [](Vector2 p) { return -0.5f - p.Y; }), dark);
        for (const float side : {-1.0f, 1.0f})
            brush.Draw(
                Either(Disc({side * 0.42f, -0.26f}, 0.12f),
                       Area({{side * 0.42f - 0.08f, -0.22f}, {side * 0.42f, 0.04f}, {side * 0.42f + 0.08f, -0.22f}},
                            0.01f)),
                Hex(0x6cc7ff), {0.025f, 0.05f, 0.5f});
    } else {
        if (mood == "lol")
            eyes([](float side) {
                return Either(Bar({side * 0.48f, 0.34f}, {side * 0.2f, 0.2f}, 0.05f),
                              Bar({side * 0.2f, 0.2f}, {side * 0.48f, 0.08f}, 0.05f));
            });
        else
            eyes(dot);
        brush.Stain(mouth, Hex(0x6a1f1a));
        brush.Stain(Both(mouth, Oval({0, -0.56f}, {0.26f, 0.16f})), Hex(0xff6b6b));
        brush.Stain(Both(mouth, Box({0, -0.18f}, {0.5f, 0.07f}, 0)), White);
        if (mood == "thanks")
            for (const float side : {-1.0f, 1.0f})
                brush.Draw(Moved(Heart(), {side * 0.3f, 0.24f}, 0.26f), Red, {0.02f, 0.04f, 0.4f});
        if (mood == "hello") {
            IconBrush::Shape hand = Disc({0.62f, -0.5f}, 0.2f);
            for (int finger = 0; finger < 4; ++finger) {
                const float angle = 0.35f + finger * 0.4f;
                hand = Either(
                    hand, Bar({0.62f, -0.5f},
                              {0.62f + 0.36f * std::cos(angle + 0.3f), -0.5f + 0.36f * std::sin(angle + 0.3f)}, 0.06f));
            }
            brush.Draw(hand, Skin, {0.03f, 0.06f, 0.3f});
        }
    }
    return brush.Result();
}

// ------------------------------------------------------------------ cards, offers, banners

void Card(IconBrush& brush, Vector2 at, float size, float degrees, Color color, const IconBrush::Shape& sign) {
    brush.Draw(Moved(Box({0, 0}, {0.52f, 0.72f}, 0.1f), at, size, degrees), White, Cream, {0.04f * size, 0.05f, 0.2f});
    brush.Draw(Moved(Box({0, 0}, {0.42f, 0.62f}, 0.06f), at, size, degrees), Lerp(color, White, 0.25f), color,
               {0, 0.1f, 0.3f});
    brush.Draw(Moved(Moved(sign, {0, 0}, 0.34f), at, size, degrees), White, {0.03f * size, 0.06f, 0.2f});
}

Ref<Picture> CardPicture(Color color, int count) {
    IconBrush brush(Small);
    if (count == 1) Card(brush, {0, 0}, 1.25f, 0, color, Moved(PinShape(), {0, 0}, 1.15f));
    for (int card = 0; count > 1 && card < count; ++card)
        Card(brush, {(card - 1) * 0.3f, -std::abs(card - 1) * 0.06f}, 0.95f, (card - 1) * -15.0f, color,
             Moved(PinShape(), {0, 0}, 1.15f));
    return brush.Result();
}

/// A painted ball, seen in a studio.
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

        Color body = color;
        if (paint) {
            const Vector2 uv = Fold(way);
            const int x = std::min(int(uv.X * paint->Width), paint->Width - 1),
                      y = std::min(int(uv.Y * paint->Height), paint->Height - 1);
            const Color spot = UnpackColor(paint->Pixels[std::size_t(y) * paint->Width + x]);
            body = spot * Lerp(White, color, spot.A);
        }
        for (const Vector3 hole : {Vector3{0.156f, 0.981f, 0.118f}, {-0.156f, 0.981f, 0.118f}, {0, 0.952f, -0.305f}})
            body = Lerp(body, Hex(0x0a0b14), Paint::Smooth(0.135f, 0.115f, (way - hole).Length()));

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

Color ReadColor(const Text& text) {
    std::array<float, 4> parts{1, 1, 1, 1};
    std::sscanf(text.OrEmpty().c_str(), "%f,%f,%f,%f", &parts[0], &parts[1], &parts[2], &parts[3]);
    return {parts[0], parts[1], parts[2], 1};
}

const Picture* PaintOfBall(const Text& name) {
    const auto paint =
        Catalogue::Load<Picture>("Assets/AssetBundles/Textures/Items/Balls/ItmTextures/" + name.OrEmpty() + ".png");
    if (paint) paint->NeedPixels();
    return paint.Get();
}

Ref<Picture> Offer(int kind) {
    IconBrush brush(384, 256);
    brush.Glow(Disc({0, 0}, 0.2f), Hex(0xffe7a0, 0.6f), 0.8f);
    const std::array colors{Hex(0x2a6bdb), Hex(0xdb2a4b), Hex(0x8e3de0), Hex(0x2fae68)};
    const char* paints[] = {"marble", "claws", "comet", "gyro"};
    Coin(brush, {0.82f, -0.42f}, 0.72f, Gold, DeepGold);
    Coin(brush, {-0.9f, -0.5f}, 0.62f, Silver, DeepSilver);
    brush.Draw(Moved(PinShape(), {-0.62f, 0.02f}, 0.78f, 10), White, Hex(0xd9cfe6), {});
    brush.Draw(Moved(PinShape(), {0.66f, 0.06f}, 0.78f, -12), White, Hex(0xd9cfe6), {});
    BallPicture(brush, {0, -0.14f}, 0.62f, colors[kind], PaintOfBall(paints[kind]));
    if (kind == 2) brush.Draw(Moved(Crown(), {0, 0.68f}, 0.34f), Gold, DeepGold, {});
    if (kind == 3) brush.Draw(Moved(Arrow(90), {0, 0.66f}, 0.32f), Green, {});
    return brush.Result();
}

Ref<Picture> Banner(int width, int height, int hall = 0) {    // from the picture over the pins
    using namespace Gameplay::Hall;
    const Ref<Picture>& mural = PaintOf(Mural, Styles()[hall]);
    mural->NeedPixels();
    auto picture = Make<Picture>("banner", width, height);
    const float share = float(width) / height / (float(mural->Width) / mural->Height);
    Paint::Fill(*picture, [&](Vector2 at) {
        const float x = (0.5f + (at.X - 0.5f) * share) * mural->Width - 0.5f, y = at.Y * mural->Height - 0.5f;
        const auto pixel = [&](int column, int row) {
            return UnpackColor(mural->Pixels[std::size_t(std::clamp(row, 0, mural->Height - 1)) * mural->Width +
                                             std::clamp(column, 0, mural->Width - 1)]);
        };
        const int left = int(std::floor(x)), top = int(std::floor(y));
        const auto across = [&](int row) { return Lerp(pixel(left, row), pixel(left + 1, row), x - left); };
        return Lerp(across(top), across(top + 1), y - top).WithAlpha(1);
    });
    return picture;
}

/// A room's card: its view, and the pins on their deck.
Ref<Picture> RoomPicture(int hall) {
    IconBrush brush(640, 360);
    const Ref<Picture> view = Banner(640, 360, hall);
    brush.Fill([&](Vector2 p) {
        const int x = int((p.X / (640.0f / 360) + 1) * 320), y = int((1 - p.Y) * 180);
        return UnpackColor(view->Pixels[std::size_t(std::clamp(y, 0, 359)) * 640 + std::clamp(x, 0, 639)]);
    });
    brush.Draw(Area({{-0.62f, -0.42f}, {0.62f, -0.42f}, {1.15f, -1.1f}, {-1.15f, -1.1f}}, 0), Hex(0xe6b981),
               Hex(0xc98f55), {0.02f, 0.02f, 0.1f});
    for (int row = 3; row >= 0; --row)
        for (int pin = 0; pin <= row; ++pin) {
            const Vector2 at{(pin - row * 0.5f) * 0.34f, -0.02f - (3 - row) * 0.1f};
            const auto shape = Moved(PinShape(), at, 0.36f + (3 - row) * 0.02f);
            brush.Draw(shape, White, Hex(0xd5cbe0), {0.018f, 0.08f, 0.35f});
            for (const float y : {0.27f, 0.42f})
                brush.Stain(Both(shape, Box(at + Vector2{0, y * 0.38f}, {0.2f, 0.016f}, 0)), Red);
        }
    return brush.Result();
}

/// What is not there yet: the same outline, dark.
Ref<Picture> Shade(const Ref<Picture>& picture) {
    for (std::uint32_t& pixel : picture->Pixels) pixel = PackColor(Hex(0x1a2148, UnpackColor(pixel).A * 0.55f));
    return picture;
}

Ref<Picture> Plate(Color top, Color bottom, int width, int height, float rounding) {
    IconBrush brush(width, height);
    const float aspect = float(width) / height;
    brush.Draw(Box({0, 0}, {aspect * 0.96f, 0.92f}, rounding), top, bottom, {0.03f, 0.08f, 0.25f});
    return brush.Result();
}

Ref<Picture> Stat(std::string_view name) {
    IconBrush brush(128);
    if (name == "accuracy") {
        brush.Draw(Disc({0, 0}, 0.8f), White, {});
        brush.Stain(Ring({0, 0}, 0.58f, 0.12f), Red);
        brush.Stain(Disc({0, 0}, 0.22f), Red);
    } else if (name == "speed") {
        for (const float x : {-0.42f, 0.06f, 0.54f})
            brush.Draw(
                Either(Bar({x - 0.2f, 0.48f}, {x + 0.14f, 0}, 0.12f), Bar({x + 0.14f, 0}, {x - 0.2f, -0.48f}, 0.12f)),
                Hex(0x6cc7ff), Blue, {});
    } else if (name == "loft") {
        brush.Draw(Both(Ring({0, -0.5f}, 0.72f, 0.1f), [](Vector2 p) { return -0.45f - p.Y; }), Green, {});
        brush.Draw(Moved(Arrow(-80), {0.68f, -0.42f}, 0.38f), Green, {});
    } else if (name == "luck") {
        brush.Draw(Bar({0, -0.1f}, {0.24f, -0.82f}, 0.07f), Hex(0x1f8a48), {});
        for (int leaf = 0; leaf < 4; ++leaf)
            brush.Draw(Moved(Moved(Heart(), {0, 0.42f}, 0.5f), {0, 0.08f}, 1, leaf * 90.0f + 45), Hex(0x6fe08f), Green,
                       {});
    } else if (name == "focus") {
        brush.Draw(Both(Disc({0, -0.52f}, 0.98f), Disc({0, 0.52f}, 0.98f)), White, {});
        brush.Draw(Disc({0, 0}, 0.36f), Violet, {0.02f, 0.1f, 0.5f});
        brush.Stain(Disc({0, 0}, 0.17f), Ink);
        brush.Stain(Disc({-0.1f, 0.12f}, 0.07f), White);
    } else if (name == "power") {
        brush.Draw(Area({{-0.56f, -0.7f}, {0.56f, -0.7f}, {0.38f, 0.34f}, {-0.38f, 0.34f}}, 0.08f), Hex(0xff8a5c), Red,
                   {});
        brush.Draw(Ring({0, 0.5f}, 0.2f, 0.07f), Red, {});
        brush.Stain(Moved(Bolt(), {0, -0.2f}, 0.36f), White);
    } else if (name == "trajectory") {
        brush.Draw(
            Both(Ring({0.7f, -0.6f}, 0.95f, 0.1f), [](Vector2 p) { return std::max(p.X - 0.45f, -0.66f - p.Y); }), Gold,
            DeepGold, {});
        brush.Draw(Moved(Arrow(22), {0.46f, 0.4f}, 0.4f), Gold, DeepGold, {});
    } else if (name == "spin") {
        brush.Draw(Both(Ring({0, 0}, 0.58f, 0.12f),
                        [](Vector2 p) { return std::min(p.Y * 0.7f + p.X * 0.7f - 0.1f, p.Y + 0.1f) - 0.0f; }),
                   Hex(0xd9a6ff), Violet, {});
        brush.Draw(Both(Ring({0, 0}, 0.58f, 0.12f), [](Vector2 p) { return -p.Y - 0.05f; }), Hex(0xd9a6ff), Violet, {});
        brush.Draw(Moved(Arrow(-90), {0.58f, -0.14f}, 0.4f), Hex(0xd9a6ff), Violet, {});
    } else {
        brush.Draw(Moved(Star({0, 0}, 9, 0.95f, 0.62f), {0, 0}), Hex(0xffd45c), DeepGold, {});
        brush.Draw(Moved(Bolt(), {0, 0}, 0.62f), White, {});
    }
    return brush.Result();
}

Ref<Picture> FameView(int hall) {
    IconBrush brush(270, 480);
    const Ref<Picture> view = Banner(270, 480, hall);
    brush.Fill([&](Vector2 p) {
        const int x = int((p.X / (270.0f / 480) + 1) * 135), y = int((1 - p.Y) * 240);
        return Lerp(UnpackColor(view->Pixels[std::size_t(std::clamp(y, 0, 479)) * 270 + std::clamp(x, 0, 269)]),
                    Hex(0x232a5c), 0.35f)
            .WithAlpha(1);
    });
    return brush.Result();
}

Ref<Picture> PinPattern() {
    IconBrush brush(256);
    for (int row = 0; row < 2; ++row)
        for (int column = 0; column < 2; ++column)
            brush.Draw(Moved(PinShape(), {column - 0.5f, row - 0.5f}, 0.38f, (row + column) % 2 ? 18.0f : -18.0f),
                       White.WithAlpha(0.35f), {0, 0.01f, 0});
    return brush.Result();
}

Ref<Picture> Sign(const IconBrush::Shape& shape, Color top, Color bottom) {
    IconBrush brush(128);
    brush.Draw(shape, top, bottom, {});
    return brush.Result();
}

Ref<Picture> Bag() {
    IconBrush brush(128);
    brush.Draw(Ring({0, 0.34f}, 0.3f, 0.07f), Gold, DeepGold, {});
    brush.Draw(Area({{-0.6f, 0.34f}, {0.6f, 0.34f}, {0.72f, -0.78f}, {-0.72f, -0.78f}}, 0.1f), Hex(0xff8a6a), Red, {});
    brush.Stain(Star({0, -0.24f}, 5, 0.32f, 0.15f), White.WithAlpha(0.9f));
    return brush.Result();
}

Ref<Picture> Globe() {
    IconBrush brush(128);
    brush.Draw(Disc({0, 0}, 0.82f), Hex(0x7cc8ff), Blue, {});
    const Color line = White.WithAlpha(0.8f);
    for (const float side : {-1.0f, 1.0f}) {
        brush.Stain(Ring({side * 0.62f, 0}, 0.96f, 0.035f), line);
        brush.Stain(Bar({-0.8f, side * 0.34f}, {0.8f, side * 0.34f}, 0.035f), line);
    }
    return brush.Result();
}

Ref<Picture> Letter() {
    IconBrush brush(128);
    brush.Draw(Box({0, 0}, {0.84f, 0.58f}, 0.12f), White, Silver, {});
    for (const float side : {-1.0f, 1.0f}) brush.Stain(Bar({side * 0.74f, 0.46f}, {0, -0.12f}, 0.05f), Blue);
    return brush.Result();
}

Ref<Picture> Bin() {
    IconBrush brush(128);
    brush.Draw(Area({{-0.52f, 0.4f}, {0.52f, 0.4f}, {0.42f, -0.82f}, {-0.42f, -0.82f}}, 0.08f), White, Silver, {});
    brush.Draw(Box({0, 0.66f}, {0.22f, 0.12f}, 0.06f), White, Silver, {});
    brush.Draw(Box({0, 0.5f}, {0.7f, 0.1f}, 0.08f), White, Silver, {});
    for (const float place : {-0.2f, 0.0f, 0.2f})
        brush.Stain(Bar({place, 0.16f}, {place * 0.85f, -0.56f}, 0.04f), DeepSilver);
    return brush.Result();
}

Ref<Picture> Pen() {
    IconBrush brush(128);
    const auto part = [&](IconBrush::Shape shape, Color top, Color bottom) {
        brush.Draw(Moved(std::move(shape), {0, 0}, 1, -45), top, bottom, {});
    };
    part(Area({{-0.2f, -0.48f}, {0.2f, -0.48f}, {0, -0.95f}}, 0.04f), Skin, Wood);
    part(Box({0, 0.1f}, {0.2f, 0.56f}, 0.03f), Gold, DeepGold);
    part(Box({0, 0.76f}, {0.2f, 0.14f}, 0.06f), Hex(0xff9aa5), Red);
    return brush.Result();
}

Ref<Picture> Speaker() {
    IconBrush brush(128);
    for (const float radius : {0.5f, 0.8f})
        brush.Draw(Both(Ring({-0.1f, 0}, radius, 0.07f), [](Vector2 p) { return 0.2f - p.X + std::abs(p.Y) * 0.5f; }),
                   White, Silver, {});
    brush.Draw(
        Area({{-0.82f, 0.26f}, {-0.5f, 0.26f}, {0, 0.66f}, {0, -0.66f}, {-0.5f, -0.26f}, {-0.82f, -0.26f}}, 0.06f),
        White, Silver, {});
    return brush.Result();
}

Ref<Picture> Note() {
    const auto heads = Either(Oval({-0.46f, -0.54f}, {0.28f, 0.22f}), Oval({0.44f, -0.4f}, {0.28f, 0.22f}));
    const auto stems = Either(Bar({-0.26f, -0.5f}, {-0.26f, 0.54f}, 0.07f), Bar({0.64f, -0.36f}, {0.64f, 0.7f}, 0.07f));
    return Sign(Either(Either(heads, stems), Bar({-0.26f, 0.54f}, {0.64f, 0.7f}, 0.13f)), White, Silver);
}

Ref<Picture> Phone() {
    IconBrush brush(128);
    for (const float side : {-1.0f, 1.0f})
        brush.Draw(Bar({side * 0.74f, -0.34f}, {side * 0.74f, 0.34f}, 0.08f), White, Silver, {});
    brush.Draw(Box({0, 0}, {0.46f, 0.82f}, 0.14f), White, Silver, {});
    brush.Stain(Box({0, 0.08f}, {0.34f, 0.58f}, 0.05f), Blue);
    return brush.Result();
}

Ref<Picture> Home() {
    IconBrush brush(128);
    brush.Draw(Box({0, -0.3f}, {0.54f, 0.46f}, 0.06f), White, Silver, {});
    brush.Draw(Area({{-0.86f, 0.02f}, {0, 0.82f}, {0.86f, 0.02f}}, 0.1f), Hex(0xff8a6a), Red, {});
    brush.Draw(Box({0, -0.5f}, {0.15f, 0.26f}, 0.05f), Wood, DarkWood, {});
    return brush.Result();
}

Ref<Picture> Trophy() {
    IconBrush brush(Small);
    for (const float side : {-1.0f, 1.0f}) brush.Draw(Ring({side * 0.5f, 0.3f}, 0.24f, 0.07f), DeepGold, {});
    brush.Draw(
        Area({{-0.5f, 0.74f}, {0.5f, 0.74f}, {0.44f, 0.2f}, {0.2f, -0.1f}, {-0.2f, -0.1f}, {-0.44f, 0.2f}}, 0.07f),
        Gold, DeepGold, {0.05f, 0.2f, 0.5f});
    brush.Draw(Box({0, -0.3f}, {0.1f, 0.2f}, 0.03f), DeepGold, {});
    brush.Draw(Box({0, -0.64f}, {0.42f, 0.2f}, 0.06f), Wood, DarkWood, {});
    brush.Draw(Star({0, 0.38f}, 5, 0.24f, 0.11f), White, {0.03f, 0.04f, 0.2f});
    return brush.Result();
}

Ref<Picture> Lock() {
    IconBrush brush(Small);
    brush.Draw(Either(Both(Ring({0, 0.26f}, 0.36f, 0.1f), [](Vector2 p) { return 0.26f - p.Y; }),
                      Either(Box({-0.36f, 0.1f}, {0.1f, 0.2f}, 0), Box({0.36f, 0.1f}, {0.1f, 0.2f}, 0))),
               Silver, DeepSilver, {});
    brush.Draw(Box({0, -0.34f}, {0.62f, 0.46f}, 0.14f), Gold, DeepGold, {});
    brush.Stain(Either(Disc({0, -0.24f}, 0.12f), Bar({0, -0.24f}, {0, -0.52f}, 0.06f)), Hex(0x5a3208));
    return brush.Result();
}

Ref<Picture> Clock() {
    IconBrush brush(Small);
    brush.Draw(Disc({0, 0}, 0.84f), Blue, Hex(0x274fb8), {});
    brush.Draw(Disc({0, 0}, 0.64f), White, Cream, {0.02f, 0.08f, 0.2f});
    brush.Stain(Either(Bar({0, 0}, {0, 0.44f}, 0.06f), Bar({0, 0}, {0.3f, -0.12f}, 0.06f)), Ink);
    return brush.Result();
}

Ref<Picture> Pin() {
    IconBrush brush(Small);
    brush.Draw(Moved(PinShape(), {0, 0}, 0.93f), White, Hex(0xd5cbe0), {0.05f, 0.2f, 0.4f});
    for (const float y : {0.27f, 0.42f})
        brush.Stain(Both(Moved(PinShape(), {0, 0}, 0.93f), Box({0, y}, {0.4f, 0.04f}, 0)), Red);
    brush.Stain(Moved(Crown(), {0, -0.36f}, 0.16f), Red);
    return brush.Result();
}

}    // namespace

std::vector<IconEntry> AllIcons() {
    const std::string textures = "Assets/AssetBundles/Textures/";
    std::vector<IconEntry> icons;
    const auto add = [&](const std::string& path, std::function<Ref<Picture>()> paint) {
        icons.push_back({textures + path + ".png", std::move(paint)});
    };

    if (const auto balls = Catalogue::Load<Sheets::ballsVisual>("Assets/Data/ExportData/ballsVisual.asset"))
        for (const auto& ball : balls->dataArray)
            add("Items/Balls/ItmIcons/" + *ball->icon, [ball] {
                IconBrush brush(Small);
                BallPicture(brush, {0, 0.02f}, 0.86f, ReadColor(ball->color), PaintOfBall(ball->maincube));
                return brush.Result();
            });

    for (int pile = 1; pile <= 6; ++pile) {
        add("Items/Currency/ICN_coins_silver_" + std::to_string(pile), [=] { return Coins(pile, Silver, DeepSilver); });
        add("Items/Currency/ICN_coins_gold_" + std::to_string(pile), [=] { return Coins(pile, Gold, DeepGold); });
    }

    const struct {
        const char* Name;
        Color Body, Trim;
        float Size;
        int Gems;
    } chests[] = {
        {"win_newbie_chest", Hex(0x4caf6e), Silver, 0.86f, 0},
        {"win_common_chest", Wood, DeepSilver, 0.86f, 0},
        {"win_rare_chest", Hex(0x3567d6), Gold, 0.92f, 1},
        {"fame_chest", Hex(0xe2574f), Gold, 0.95f, 1},
        {"league_chest", Hex(0x6d46c9), Silver, 0.95f, 2},
        {"season_pass_common_chest", Hex(0x2aa5b8), Silver, 0.9f, 0},
        {"season_pass_epic_chest", Hex(0xb03bd0), Gold, 1, 3},
        {"shop_small_chest", Hex(0xc9813f), Silver, 0.82f, 0},
        {"shop_medium_chest", Hex(0x2f8fe0), Silver, 0.92f, 1},
        {"shop_big_chest", Hex(0xe0a021), Hex(0xfff0b8), 1, 3},
        {"tower_chest", Hex(0x5a6390), Gold, 0.95f, 1},
    };
    for (const auto& chest : chests)
        for (const char* folder : {"ItmIcons/", "ItmTextures/"})
            add(std::string("Items/Chests/") + folder + chest.Name,
                [=] { return Chest(chest.Body, chest.Trim, chest.Size, chest.Gems); });
    add("Items/Chests/ItmIcons/card_pack_common", [] { return CardPicture(Blue, 3); });
    add("Items/Chests/ItmIcons/card_pack_rare", [] { return CardPicture(DeepGold, 3); });

    const std::string equip = "Items/Equip/ItmIcons/";
    add(equip + "gloves_1", [] { return Glove(Hex(0x4a6fd8), Gold, 0); });
    add(equip + "gloves_2", [] { return Glove(Hex(0xe0503f), White, 1); });
    add(equip + "gloves_3", [] { return Glove(Hex(0x2b2f48), Diamond, 2); });
    add(equip + "shoes_1", [] { return Shoe(Hex(0xd84b3a), Hex(0x2a6bdb), Cream); });
    add(equip + "shoes_2", [] { return Shoe(Hex(0x2c9e78), White, Hex(0xd8a05a)); });
    add(equip + "shoes_3", [] { return Shoe(Hex(0x33395e), Hex(0xff5f9c), White); });
    add(equip + "shoes_4", [] { return Shoe(Gold, Hex(0x2a2f55), Red); });
    add(equip + "glasses_1", [] { return Glasses(Hex(0x39406b), Hex(0x6cc7ff), 0); });
    add(equip + "glasses_2", [] { return Glasses(Red, Hex(0x3a2540), 1); });
    add(equip + "glasses_3", [] { return Glasses(Gold, Hex(0xd04fd8), 2); });
    add(equip + "character_1", [] { return Bowler(Hex(0x35a7c8), Hex(0x5a3018), Red, Skin, 0); });
    add(equip + "character_2", [] { return Bowler(Hex(0xf08a4b), Hex(0x8a2f1c), Hex(0x5a46c9), Hex(0xffd3ae), 1); });
    add(equip + "character_3", [] { return Bowler(Hex(0x7a5bd6), Hex(0x1f2a4d), Green, Hex(0xa9714b), 2); });
    add(equip + "medallions_1", [] { return Medal(Bronze, DeepBronze, Blue, Disc({0, 0}, 0.7f)); });
    add(equip + "medallions_2", [] { return Medal(Silver, DeepSilver, Red, Star({0, 0}, 5, 0.95f, 0.42f)); });
    add(equip + "medallions_3", [] { return Medal(Gold, DeepGold, Violet, Crown()); });
    for (int kind = 0; kind < 3; ++kind)
        add(equip + "workout_" + std::to_string(kind + 1), [=] { return Workout(kind); });

    add("Leagues/league_1", [] { return League(Bronze, DeepBronze, 1); });
    add("Leagues/league_2", [] { return League(Silver, DeepSilver, 2); });
    add("Leagues/league_3", [] { return League(Gold, DeepGold, 3); });
    add("Leagues/league_4", [] { return League(Diamond, Hex(0x3a7be0), 4); });
    add("Leagues/league_glow", [] {
        IconBrush brush(128);
        brush.Glow(Disc({0, 0}, 0.05f), White, 0.9f);
        return brush.Result();
    });
    add("Leagues/league_gloss", [] {
        IconBrush brush(256);
        brush.Draw(Shield(), White, {0, 0.01f, 0});
        return brush.Result();
    });

    for (int kind = 0; kind < 3; ++kind)
        add("Sponsors/sponsor_" + std::to_string(kind + 1), [=] { return Sponsor(kind); });
    add("UI/Sponsors/ICN_unknown_sponsor", [] { return Sponsor(3); });
    for (const char* mood : {"angry", "cool", "cry", "lol", "thanks", "hello"})
        add(std::string("Emojis/") + mood, [=] { return Face(mood); });

    add("UI/IngameShop/PIC_card_stat_blue", [] { return CardPicture(Blue, 1); });
    add("UI/IngameShop/PIC_card_stat_gold", [] { return CardPicture(DeepGold, 1); });
    add("UI/IngameShop/PIC_card_stat_violet", [] { return CardPicture(Violet, 1); });
    add("UI/League/ICN_medal_bronze", [] { return Medal(Bronze, DeepBronze, Blue, Star({0, 0}, 5, 0.95f, 0.42f)); });
    add("UI/League/ICN_medal_silver", [] { return Medal(Silver, DeepSilver, Blue, Star({0, 0}, 5, 0.95f, 0.42f)); });
    add("UI/League/ICN_medal_gold", [] { return Medal(Gold, DeepGold, Blue, Star({0, 0}, 5, 0.95f, 0.42f)); });
    add("UI/Offers/PIC_pattern_pins", PinPattern);
    add("UI/Ads/PTN_ad", [] {
        IconBrush brush(Small);
        brush.Draw(Box({0, 0}, {0.88f, 0.62f}, 0.18f), Violet, Hex(0x5d31b0), {});
        brush.Draw(Area({{-0.22f, 0.34f}, {0.38f, 0}, {-0.22f, -0.34f}}, 0.05f), White, {});
        return brush.Result();
    });
    add("UI/Sponsors/ICN_reward_pass", [] {
        IconBrush brush(Small);
        const auto ticket =
            Without(Without(Box({0, 0}, {0.88f, 0.52f}, 0.1f), Disc({-0.88f, 0}, 0.16f)), Disc({0.88f, 0}, 0.16f));
        brush.Draw(Moved(ticket, {0, 0}, 1, 12), Gold, DeepGold, {});
        brush.Draw(Moved(Star({0, 0}, 5, 0.34f, 0.16f), {0, 0}, 1, 12), White, {0.03f, 0.05f, 0.2f});
        return brush.Result();
    });

    const char* offers[] = {"starter", "room", "mega", "level"};
    for (int kind = 0; kind < 4; ++kind)
        add(std::string("Items/SpecialOffers/MM/PIC_offer_MM_") + offers[kind], [=] { return Offer(kind); });
    add("Items/SpecialOffers/Headers/Offer_pic_risingstar", [] { return Offer(2); });
    add("SeasonPass/Banners/season_1", [] { return Banner(768, 256); });
    add("SeasonPass/Prints/season_1", [] { return Banner(512, 512); });

    const struct {
        Color Back, Hair, Shirt, Skin;
        int Kind;
    } faces[] = {
        {Hex(0x35a7c8), Hex(0x5a3018), Red, Hex(0xf3bd94), 0},
        {Hex(0xf08a4b), Hex(0x8a2f1c), Hex(0x5a46c9), Hex(0xffd3ae), 1},
        {Hex(0x7a5bd6), Hex(0x1f2a4d), Green, Hex(0xa9714b), 2},
        {Hex(0x4caf6e), Hex(0x2b1a14), Gold, Hex(0x8a5638), 0},
        {Hex(0xe0699f), Hex(0xf0c65a), Hex(0x35a7c8), Hex(0xffdcc0), 1},
        {Hex(0xffc12e), Hex(0xc93a3a), Hex(0x33395e), Hex(0xe8b088), 2},
        {Hex(0x5b8def), Hex(0xb8bfd6), Hex(0x2fbf63), Hex(0xf0c2a0), 0},
        {Hex(0x8e3de0), Hex(0x1a1420), Hex(0xff7a45), Hex(0x9c6440), 1},
    };
    for (int face = 0; face < int(std::size(faces)); ++face)
        add("Avatars/avatar_" + std::to_string(face + 1),
            [face = faces[face]] { return Bowler(face.Back, face.Hair, face.Shirt, face.Skin, face.Kind); });
    add("Avatars/avatar_coach", [] { return Trophy(); });

    for (const char* stat : {"accuracy", "speed", "loft", "luck", "focus", "power", "trajectory", "spin", "critical"})
        add(std::string("UI/Stats/") + stat, [=] { return Stat(stat); });
    const std::pair<const char*, Color> rarities[] = {
        {"beginner", Hex(0x6f7bb8)}, {"common", Blue}, {"rare", DeepGold}, {"epic", Violet}};
    for (const auto& [rarity, color] : rarities) {
        const Color pale = Lerp(color, White, 0.25f);
        add(std::string("UI/Arsenal/cell_") + rarity,
            [=, color = color] { return Plate(pale, color, 192, 224, 0.16f); });
        add(std::string("UI/Arsenal/title_") + rarity,
            [=, color = color] { return Plate(pale, color, 320, 64, 0.5f); });
        add(std::string("UI/Arsenal/fill_") + rarity, [=, color = color] { return Plate(pale, color, 256, 32, 0.8f); });
    }
    add("UI/Arsenal/fill_upgrade", [] { return Plate(Hex(0x7be79d), Green, 256, 32, 0.8f); });
    add("UI/Arsenal/empty_ball", [] {
        IconBrush brush(Small);
        BallPicture(brush, {0, 0.02f}, 0.86f, Blue, nullptr);
        return Shade(brush.Result());
    });
    add("UI/Arsenal/empty_gloves", [] { return Shade(Glove(White, White, 3)); });
    add("UI/Arsenal/empty_shoes", [] { return Shade(Shoe(White, White, White)); });
    add("UI/Arsenal/empty_glasses", [] { return Shade(Glasses(White, White, 0)); });
    add("UI/Arsenal/empty_character", [] { return Shade(Bowler(White, White, White, White, 0)); });
    add("UI/Arsenal/empty_accessory", [] { return Shade(Medal(White, White, White, Crown())); });
    add("UI/Arsenal/empty_workout", [] { return Shade(Workout(0)); });

    for (int hall = 0; hall < 3; ++hall) {
        add("UI/Rooms/room_" + std::to_string(hall + 1), [=] { return RoomPicture(hall); });
        add("UI/Fame/level_" + std::to_string(hall), [=] { return FameView(hall); });
    }
    add("UI/Fame/separator", [] { return Plate(Gold, DeepGold, 540, 24, 0.5f); });
    add("UI/Fame/bridge", [] { return Plate(Hex(0xe6b981), Hex(0xa8683a), 96, 192, 0.12f); });

    const std::string signs = "UI/Icons/";
    add(signs + "silver", [] { return Coins(1, Silver, DeepSilver); });
    add(signs + "gold", [] { return Coins(1, Gold, DeepGold); });
    add(signs + "player", [] { return Bowler(Hex(0x35a7c8), Hex(0x5a3018), Red, Skin, 0); });
    add(signs + "trophy", Trophy);
    add(signs + "lock", Lock);
    add(signs + "clock", Clock);
    add(signs + "pin", Pin);
    add(signs + "ball", [] {
        IconBrush brush(Small);
        BallPicture(brush, {0, 0.02f}, 0.86f, Blue, PaintOfBall("marble"));
        return brush.Result();
    });
    add(signs + "chest", [] { return Chest(Hex(0x3567d6), Gold, 1, 1); });
    add(signs + "card", [] { return CardPicture(Blue, 1); });
    add(signs + "gear", [] { return Sign(Gear(), Silver, DeepSilver); });
    add(signs + "cross", [] { return Sign(Cross(), Hex(0xff7a7a), Red); });
    add(signs + "check", [] { return Sign(Check(), Hex(0x7be79d), Green); });
    add(signs + "star", [] { return Sign(Star({0, -0.03f}, 5, 0.86f, 0.42f), Gold, DeepGold); });
    add(signs + "crown", [] { return Sign(Crown(), Gold, DeepGold); });
    add(signs + "heart", [] { return Sign(Heart(), Hex(0xff7a8a), Red); });
    add(signs + "bolt", [] { return Sign(Bolt(), Gold, DeepGold); });
    add(signs + "question", [] { return Sign(Question(), White, Silver); });
    add(signs + "plus", [] {
        return Sign(Either(Bar({-0.6f, 0}, {0.6f, 0}, 0.2f), Bar({0, -0.6f}, {0, 0.6f}, 0.2f)), Hex(0x7be79d), Green);
    });
    add(signs + "bag", Bag);
    add(signs + "globe", Globe);
    add(signs + "letter", Letter);
    add(signs + "bin", Bin);
    add(signs + "pen", Pen);
    add(signs + "speaker", Speaker);
    add(signs + "note", Note);
    add(signs + "home", Home);
    add(signs + "phone", Phone);
    const std::pair<const char*, float> ways[] = {{"right", 0}, {"up", 90}, {"left", 180}, {"down", 270}};
    for (const auto& [way, degrees] : ways)
        add(signs + "arrow_" + way, [degrees = degrees] { return Sign(Arrow(degrees), White, Silver); });
    return icons;
}
