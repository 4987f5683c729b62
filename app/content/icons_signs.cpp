#include "icon_parts.h"

#include <algorithm>
#include <cmath>

using namespace Engine;

namespace {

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

// What a ball or its bowler is good at.

void Accuracy(IconBrush& brush) {
    brush.Draw(Disc({0, 0}, 0.8f), White, {});
    brush.Stain(Ring({0, 0}, 0.58f, 0.12f), Red);
    brush.Stain(Disc({0, 0}, 0.22f), Red);
}

void Speed(IconBrush& brush) {
    for (const float x : {-0.42f, 0.06f, 0.54f})
        brush.Draw(
            Either(Bar({x - 0.2f, 0.48f}, {x + 0.14f, 0}, 0.12f), Bar({x + 0.14f, 0}, {x - 0.2f, -0.48f}, 0.12f)),
            Hex(0x6cc7ff), Blue, {});
}

void Loft(IconBrush& brush) {
    brush.Draw(Both(Ring({0, -0.5f}, 0.72f, 0.1f), Above(-0.45f)), Green, {});
    brush.Draw(Moved(Arrow(-80), {0.68f, -0.42f}, 0.38f), Green, {});
}

void Luck(IconBrush& brush) {
    brush.Draw(Bar({0, -0.1f}, {0.24f, -0.82f}, 0.07f), Hex(0x1f8a48), {});
    for (int leaf = 0; leaf < 4; ++leaf)
        brush.Draw(Moved(Moved(Heart(), {0, 0.42f}, 0.5f), {0, 0.08f}, 1, leaf * 90.0f + 45), Hex(0x6fe08f), Green, {});
}

void Focus(IconBrush& brush) {
    brush.Draw(Both(Disc({0, -0.52f}, 0.98f), Disc({0, 0.52f}, 0.98f)), White, {});
    brush.Draw(Disc({0, 0}, 0.36f), Violet, {0.02f, 0.1f, 0.5f});
    brush.Stain(Disc({0, 0}, 0.17f), Ink);
    brush.Stain(Disc({-0.1f, 0.12f}, 0.07f), White);
}

void Power(IconBrush& brush) {
    brush.Draw(Area({{-0.56f, -0.7f}, {0.56f, -0.7f}, {0.38f, 0.34f}, {-0.38f, 0.34f}}, 0.08f), Hex(0xff8a5c), Red, {});
    brush.Draw(Ring({0, 0.5f}, 0.2f, 0.07f), Red, {});
    brush.Stain(Moved(Bolt(), {0, -0.2f}, 0.36f), White);
}

void Trajectory(IconBrush& brush) {
    brush.Draw(Both(Ring({0.7f, -0.6f}, 0.95f, 0.1f), [](Vector2 p) { return std::max(p.X - 0.45f, -0.66f - p.Y); }),
               Gold, DeepGold, {});
    brush.Draw(Moved(Arrow(22), {0.46f, 0.4f}, 0.4f), Gold, DeepGold, {});
}

void Spin(IconBrush& brush) {
    brush.Draw(Both(Ring({0, 0}, 0.58f, 0.12f),
                    [](Vector2 p) { return std::min(p.Y * 0.7f + p.X * 0.7f - 0.1f, p.Y + 0.1f); }),
               Hex(0xd9a6ff), Violet, {});
    brush.Draw(Both(Ring({0, 0}, 0.58f, 0.12f), Above(-0.05f)), Hex(0xd9a6ff), Violet, {});
    brush.Draw(Moved(Arrow(-90), {0.58f, -0.14f}, 0.4f), Hex(0xd9a6ff), Violet, {});
}

void Critical(IconBrush& brush) {
    brush.Draw(Moved(Star({0, 0}, 9, 0.95f, 0.62f), {0, 0}), Hex(0xffd45c), DeepGold, {});
    brush.Draw(Moved(Bolt(), {0, 0}, 0.62f), White, {});
}

/// A magnet: it draws followers.
void Charisma(IconBrush& brush) {
    const auto turned = [](IconBrush::Shape shape) { return Moved(std::move(shape), {0, 0.02f}, 1, 28); };
    const auto legs = [](float middle, float half) {
        return Either(Box({-0.5f, middle}, {0.2f, half}, 0.02f), Box({0.5f, middle}, {0.2f, half}, 0.02f));
    };
    brush.Draw(turned(Either(Both(Ring({0, 0.16f}, 0.5f, 0.2f), Above(0.14f)), legs(-0.16f, 0.32f))), Hex(0xff7a8a),
               Red, {});
    brush.Draw(turned(legs(-0.62f, 0.17f)), White, Silver, {});
}

constexpr struct {
    const char* Name;
    void (*Draw)(IconBrush& brush);
} Stats[] = {
    {"accuracy", Accuracy}, {"speed", Speed},           {"loft", Loft}, {"luck", Luck},         {"focus", Focus},
    {"power", Power},       {"trajectory", Trajectory}, {"spin", Spin}, {"critical", Critical}, {"charisma", Charisma}};

// Signs of buttons and windows.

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
    const auto earth = Disc({0, 0}, 0.82f);
    brush.Draw(earth, Hex(0x7cc8ff), Blue, {});
    const Color line = White.WithAlpha(0.8f);
    for (const float side : {-1.0f, 1.0f}) {
        brush.Stain(Both(earth, Ring({side * 0.62f, 0}, 0.96f, 0.035f)), line);
        brush.Stain(Both(earth, Bar({-0.8f, side * 0.34f}, {0.8f, side * 0.34f}, 0.035f)), line);
    }
    return brush.Result();
}

Ref<Picture> Letter() {
    IconBrush brush(128);
    brush.Draw(Box({0, 0}, {0.84f, 0.58f}, 0.12f), White, Silver, {});
    for (const float side : {-1.0f, 1.0f}) brush.Stain(Bar({side * 0.74f, 0.46f}, {0, -0.12f}, 0.05f), Blue);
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

Ref<Picture> Tower() {
    IconBrush brush(Small);
    brush.Draw(Bar({0, 0.5f}, {0, 0.88f}, 0.04f), White, Silver, {});
    brush.Draw(Area({{0.03f, 0.9f}, {0.5f, 0.74f}, {0.03f, 0.58f}}, 0.03f), Hex(0xff8a6a), Red, {});
    brush.Draw(Box({0, 0.3f}, {0.34f, 0.2f}, 0.05f), Hex(0xd9a6ff), Violet, {});
    brush.Draw(Box({0, -0.14f}, {0.5f, 0.22f}, 0.05f), Hex(0x8fd0ff), Blue, {});
    brush.Draw(Box({0, -0.62f}, {0.68f, 0.24f}, 0.05f), Gold, DeepGold, {});
    for (const float x : {-0.16f, 0.16f}) brush.Stain(Box({x, 0.3f}, {0.07f, 0.08f}, 0.02f), White);
    for (const float x : {-0.28f, 0.0f, 0.28f}) brush.Stain(Box({x, -0.14f}, {0.07f, 0.09f}, 0.02f), White);
    brush.Stain(Either(Disc({0, -0.58f}, 0.12f), Box({0, -0.7f}, {0.12f, 0.14f}, 0)), DarkWood);
    return brush.Result();
}

Ref<Picture> Lock() {
    IconBrush brush(Large);
    const auto shackle = [](Vector2 at) {    // half a ring on two legs, which end within the body
        const float out = at.Y > 0.26f ? (at - Vector2{0, 0.26f}).Length() : std::abs(at.X);
        return std::abs(out - 0.36f) - 0.1f;
    };
    brush.Draw(Both(shackle, Above(-0.2f)), Silver, DeepSilver, {});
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
    brush.Stain(Star({0, -0.34f}, 5, 0.17f, 0.08f), Red);
    return brush.Result();
}

Ref<Picture> KingsCrown() {
    IconBrush brush(Large);
    brush.Draw(Crown(), Hex(0xffdf5a), DeepGold, {0.05f, 0.16f, 0.5f});
    for (const Vector2 tip : {Vector2{-0.83f, 0.5f}, {0, 0.74f}, {0.83f, 0.5f}})
        brush.Draw(Disc(tip, 0.11f), Hex(0xfff0a0), Gold, {0.045f, 0.08f, 0.6f});
    brush.Draw(Box({0, -0.46f}, {0.74f, 0.13f}, 0.06f), Hex(0xffe680), Gold, {0.045f, 0.08f, 0.5f});
    for (const float x : {-0.46f, 0.46f})
        brush.Draw(Disc({x, -0.46f}, 0.075f), Hex(0x6fd0ff), Blue, {0.03f, 0.05f, 0.7f});
    brush.Draw(Moved(Box({0, 0}, {0.09f, 0.09f}, 0.02f), {0, -0.46f}, 1, 45), Hex(0xff8a9a), Red, {0.03f, 0.05f, 0.7f});
    brush.Draw(Moved(Box({0, 0}, {0.11f, 0.11f}, 0.02f), {0, 0.06f}, 1, 45), Hex(0xff8a9a), Red, {0.035f, 0.06f, 0.7f});
    return brush.Result();
}

}    // namespace

IconBrush::Shape Crown(float size) {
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

void AddSigns(IconList& to) {
    for (const auto& stat : Stats)
        to.Add(std::string("UI/Stats/") + stat.Name, [&stat] {
            IconBrush brush(128);
            stat.Draw(brush);
            return brush.Result();
        });

    const std::string signs = "UI/Icons/";
    to.Add(signs + "silver", [] { return Coins(1, Silver, DeepSilver); });
    to.Add(signs + "gold", [] { return Coins(1, Gold, DeepGold); });
    to.Add(signs + "player", [] { return Bowler(Hex(0x35a7c8), Hex(0x5a3018), Red, Skin, Hairdo::Short); });
    to.Add(signs + "trophy", Trophy);
    to.Add(signs + "lock", Lock);
    to.Add(signs + "tower", Tower);
    to.Add(signs + "clock", Clock);
    to.Add(signs + "pin", Pin);
    to.Add(signs + "ball", [] {
        IconBrush brush(Small);
        BallPicture(brush, {0, 0.02f}, 0.86f, Blue, PaintOfBall("marble"));
        return brush.Result();
    });
    to.Add(signs + "chest", [] { return Chest(Hex(0x3567d6), Gold, 1, 1); });
    to.Add(signs + "card", [] { return CardPicture(Blue, 1); });
    to.Add(signs + "gear", [] { return Sign(Gear(), Silver, DeepSilver); });
    to.Add(signs + "cross", [] { return Sign(Cross(), Hex(0xff7a7a), Red); });
    to.Add(signs + "check", [] { return Sign(Check(), Hex(0x7be79d), Green); });
    to.Add(signs + "star", [] { return Sign(Star({0, -0.03f}, 5, 0.86f, 0.42f), Gold, DeepGold); });
    to.Add(signs + "crown", KingsCrown);
    to.Add(signs + "heart", [] { return Sign(Heart(), Hex(0xff7a8a), Red); });
    to.Add(signs + "bolt", [] { return Sign(Bolt(), Gold, DeepGold); });
    to.Add(signs + "question", [] { return Sign(Question(), White, Silver); });
    to.Add(signs + "bag", Bag);
    to.Add(signs + "globe", Globe);
    to.Add(signs + "letter", Letter);
    to.Add(signs + "pen", Pen);
    to.Add(signs + "speaker", Speaker);
    to.Add(signs + "note", Note);
    to.Add(signs + "home", Home);
    to.Add(signs + "phone", Phone);
    const std::pair<const char*, float> ways[] = {{"right", 0}, {"up", 90}, {"left", 180}, {"down", 270}};
    for (const auto& [way, degrees] : ways)
        to.Add(signs + "arrow_" + way, [degrees = degrees] { return Sign(Arrow(degrees), White, Silver); });
}
