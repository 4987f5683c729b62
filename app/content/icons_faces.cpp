#include "icon_parts.h"

#include <cmath>

using namespace Engine;

namespace {

// Sponsors: what they sell, on a tile.

IconBrush Tile(Color color, int size = Large) {
    IconBrush brush(size);
    brush.Draw(Box({0, 0}, {0.9f, 0.9f}, 0.34f), Lerp(color, White, 0.25f), color, {});
    return brush;
}

Ref<Picture> Soda() {
    IconBrush brush = Tile(Hex(0x28b5c9));
    const auto cup = Area({{-0.4f, 0.36f}, {0.4f, 0.36f}, {0.28f, -0.7f}, {-0.28f, -0.7f}}, 0.03f);
    brush.Draw(Bar({0.08f, 0.3f}, {0.3f, 0.86f}, 0.05f), Red, {0.03f, 0.04f, 0.3f});
    brush.Draw(cup, White, Cream, {});
    brush.Stain(Both(cup, Box({0, -0.16f}, {0.6f, 0.17f}, 0)), Blue);
    brush.Draw(Bar({-0.42f, 0.38f}, {0.42f, 0.38f}, 0.08f), Cream, {});
    return brush.Result();
}

Ref<Picture> Burger() {
    IconBrush brush = Tile(Hex(0xff7a45));
    brush.Draw(Both(Oval({0, 0.1f}, {0.64f, 0.5f}), Above(0.12f)), Hex(0xf5b455), Hex(0xd98426), {});
    brush.Draw(Bar({-0.56f, 0.04f}, {0.56f, 0.04f}, 0.07f), Green, {0.03f, 0.04f, 0.3f});
    brush.Draw(Bar({-0.54f, -0.14f}, {0.54f, -0.14f}, 0.1f), Hex(0x7b4526), {0.03f, 0.05f, 0.3f});
    brush.Draw(Box({0, -0.38f}, {0.62f, 0.13f}, 0.1f), Hex(0xf0a848), Hex(0xd07c22), {});
    for (const Vector2 seed : {Vector2{-0.3f, 0.34f}, {0, 0.46f}, {0.28f, 0.36f}})
        brush.Stain(Oval(seed, {0.05f, 0.03f}), Cream);
    return brush.Result();
}

Ref<Picture> Headphones() {
    IconBrush brush = Tile(Hex(0x7a4de0));
    brush.Draw(Both(Ring({0, -0.05f}, 0.52f, 0.075f), Above(-0.1f)), Silver, {});
    for (const float side : {-1.0f, 1.0f})
        brush.Draw(Box({side * 0.5f, -0.26f}, {0.16f, 0.27f}, 0.12f), Gold, DeepGold, {});
    return brush.Result();
}

Ref<Picture> UnknownSponsor() {
    IconBrush brush = Tile(Hex(0x5a6390), Small);
    brush.Draw(Moved(Question(), {0, 0}, 0.8f), White, {});
    return brush.Result();
}

// Emojis: a round face in some mood.

const Color Dark = Hex(0x4a2412), Shades = Hex(0x14172e);

IconBrush Head(Color top = Hex(0xffcf3f), Color bottom = Hex(0xf59a1b)) {
    IconBrush brush(Small);
    brush.Draw(Disc({0, 0}, 0.86f), top, bottom, {0.05f, 0.3f, 0.4f});
    return brush;
}

void Eyes(IconBrush& brush) {
    for (const float side : {-1.0f, 1.0f}) brush.Stain(Oval({side * 0.3f, 0.2f}, {0.1f, 0.15f}), Dark);
}

void Laugh(IconBrush& brush) {
    const auto mouth = Both(Disc({0, -0.12f}, 0.46f), Below(-0.14f));
    brush.Stain(mouth, Hex(0x6a1f1a));
    brush.Stain(Both(mouth, Oval({0, -0.56f}, {0.26f, 0.16f})), Hex(0xff6b6b));
    brush.Stain(Both(mouth, Box({0, -0.18f}, {0.5f, 0.07f}, 0)), White);
}

Ref<Picture> Cool() {
    IconBrush brush = Head();
    for (const float side : {-1.0f, 1.0f})
        brush.Draw(Box({side * 0.33f, 0.2f}, {0.28f, 0.17f}, 0.1f), Hex(0x39406b), Shades, {0.02f, 0.05f, 0.6f});
    brush.Stain(Bar({-0.7f, 0.3f}, {0.7f, 0.3f}, 0.05f), Shades);
    brush.Stain(Both(Ring({0.05f, -0.05f}, 0.4f, 0.05f), Below(-0.3f)), Dark);
    return brush.Result();
}

Ref<Picture> Angry() {
    IconBrush brush = Head(Hex(0xff7043), Hex(0xd8362a));
    Eyes(brush);
    for (const float side : {-1.0f, 1.0f}) brush.Stain(Bar({side * 0.52f, 0.5f}, {side * 0.14f, 0.32f}, 0.06f), Dark);
    brush.Stain(Both(Ring({0, -0.72f}, 0.38f, 0.06f), Above(-0.5f)), Dark);
    return brush.Result();
}

Ref<Picture> Cry() {
    IconBrush brush = Head();
    Eyes(brush);
    brush.Stain(Both(Ring({0, -0.66f}, 0.3f, 0.05f), Above(-0.5f)), Dark);
    for (const float side : {-1.0f, 1.0f}) {
        const float x = side * 0.42f;
        brush.Draw(
            Either(Disc({x, -0.26f}, 0.12f), Area({{x - 0.08f, -0.22f}, {x, 0.04f}, {x + 0.08f, -0.22f}}, 0.01f)),
            Hex(0x6cc7ff), {0.025f, 0.05f, 0.5f});
    }
    return brush.Result();
}

Ref<Picture> Lol() {
    IconBrush brush = Head();
    for (const float side : {-1.0f, 1.0f})    // squeezed shut
        brush.Stain(Either(Bar({side * 0.48f, 0.34f}, {side * 0.2f, 0.2f}, 0.05f),
                           Bar({side * 0.2f, 0.2f}, {side * 0.48f, 0.08f}, 0.05f)),
                    Dark);
    Laugh(brush);
    return brush.Result();
}

Ref<Picture> Thanks() {
    IconBrush brush = Head();
    Eyes(brush);
    Laugh(brush);
    for (const float side : {-1.0f, 1.0f})
        brush.Draw(Moved(Heart(), {side * 0.3f, 0.24f}, 0.26f), Red, {0.02f, 0.04f, 0.4f});
    return brush.Result();
}

Ref<Picture> Hello() {
    IconBrush brush = Head();
    Eyes(brush);
    Laugh(brush);
    constexpr Vector2 Palm{0.62f, -0.5f};
    IconBrush::Shape hand = Disc(Palm, 0.2f);
    for (int finger = 0; finger < 4; ++finger) {
        const float angle = 0.35f + finger * 0.4f + 0.3f;
        hand = Either(hand, Bar(Palm, Palm + Vector2{0.36f * std::cos(angle), 0.36f * std::sin(angle)}, 0.06f));
    }
    brush.Draw(hand, Skin, {0.03f, 0.06f, 0.3f});
    return brush.Result();
}

}    // namespace

void AddFaces(IconList& to) {
    to.Add("Sponsors/sponsor_1", Soda);
    to.Add("Sponsors/sponsor_2", Burger);
    to.Add("Sponsors/sponsor_3", Headphones);
    to.Add("UI/Sponsors/ICN_unknown_sponsor", UnknownSponsor);

    to.Add("Emojis/angry", Angry);
    to.Add("Emojis/cool", Cool);
    to.Add("Emojis/cry", Cry);
    to.Add("Emojis/lol", Lol);
    to.Add("Emojis/thanks", Thanks);
    to.Add("Emojis/hello", Hello);
}
