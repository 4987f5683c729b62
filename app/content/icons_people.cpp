#include "icon_parts.h"

using namespace Engine;

namespace {

using enum Hairdo;

Color Deeper(Color color, float share) { return Lerp(color, Color::Black(), share); }

constexpr Vector2 HeadAt{0, 0.02f}, HeadSize{0.45f, 0.49f};

/// As wide as the head with its hair, down to this height.
IconBrush::Shape Crop(float height) {
    return Both(Oval(HeadAt + Vector2{0, 0.05f}, HeadSize + Vector2{0.05f, 0.07f}), Above(height));
}

/// The same, but for an oval that leaves the face free.
IconBrush::Shape Fringe(Vector2 face, Vector2 size) { return Without(Crop(-0.25f), Oval(face, size)); }

IconBrush::Shape Cloud(std::initializer_list<Vector2> middles, float radius) {
    IconBrush::Shape cloud = Disc(*middles.begin(), radius);
    for (const Vector2 middle : middles) cloud = Either(cloud, Disc(middle, radius));
    return cloud;
}

IconBrush::Shape Inside(IconBrush::Shape shape, bool isRound) {
    return isRound ? Both(std::move(shape), Disc({0, 0}, 0.84f)) : shape;
}

void HairBehind(IconBrush& brush, Hairdo hairdo, Color hair, bool isRound) {
    const IconBrush::Look look{0.035f, 0.14f, 0.25f};
    const Color dark = Deeper(hair, 0.15f);
    if (hairdo == Long)
        brush.Draw(Inside(Either(Oval({0, 0.1f}, {0.6f, 0.6f}), Box({0, -0.4f}, {0.56f, 0.5f}, 0.2f)), isRound), hair,
                   dark, look);
    if (hairdo == Curls)
        brush.Draw(Cloud({{-0.46f, 0.02f},
                          {-0.44f, 0.32f},
                          {-0.22f, 0.52f},
                          {0.06f, 0.58f},
                          {0.3f, 0.48f},
                          {0.46f, 0.28f},
                          {0.48f, 0}},
                         0.2f),
                   hair, dark, look);
    if (hairdo == Bun) brush.Draw(Disc({0.02f, 0.66f}, 0.19f), hair, dark, look);
}

void HairBefore(IconBrush& brush, Hairdo hairdo, Color hair) {
    const IconBrush::Look look{0.03f, 0.12f, 0.35f};
    const Color light = Lerp(hair, White, 0.1f);
    switch (hairdo) {
        case Short:    // swept up to one side
            brush.Draw(Either(Fringe({-0.06f, -0.16f}, {0.5f, 0.5f}),
                              Either(Oval({0.1f, 0.56f}, {0.32f, 0.15f}), Disc({0.38f, 0.52f}, 0.1f))),
                       light, hair, look);
            break;
        case Long:    // parted on the left
            brush.Draw(Fringe({0.08f, -0.24f}, {0.47f, 0.6f}), light, hair, look);
            break;
        case Cap:
            brush.Draw(Crop(0.3f), light, hair, look);
            brush.Draw(Bar({-0.36f, 0.3f}, {0.6f, 0.25f}, 0.065f), hair, Deeper(hair, 0.25f), {0.03f, 0.05f, 0.3f});
            brush.Draw(Disc({0.02f, 0.46f}, 0.1f), Cream, {0.02f, 0.04f, 0.3f});
            break;
        case Curls:
            brush.Draw(Cloud({{-0.28f, 0.4f}, {-0.1f, 0.46f}, {0.1f, 0.46f}, {0.28f, 0.4f}}, 0.13f), light, hair, look);
            break;
        case Bun:    // with a band around it
            brush.Draw(Crop(0.31f), light, hair, look);
            brush.Draw(Both(Crop(0.26f), Below(0.38f)), Red, {0.025f, 0.04f, 0.3f});
            break;
        default:    // thin above, thick at the sides
            brush.Draw(Crop(0.42f), light, hair, look);
            for (const float side : {-1.0f, 1.0f})
                brush.Draw(Oval({side * 0.47f, 0.16f}, {0.09f, 0.17f}), light, hair, look);
    }
}

void Eyes(IconBrush& brush, Color brow, Color iris) {
    for (const float side : {-1.0f, 1.0f}) {
        const Vector2 eye{side * 0.175f, 0.06f};
        brush.Stain(Oval(eye, {0.112f, 0.135f}), Hex(0x3a2018));
        brush.Stain(Oval(eye + Vector2{0, -0.008f}, {0.095f, 0.115f}), White);
        brush.Stain(Disc(eye + Vector2{-side * 0.018f, -0.008f}, 0.068f), iris);
        brush.Stain(Disc(eye + Vector2{-side * 0.018f, -0.008f}, 0.038f), Hex(0x1c1210));
        brush.Stain(Disc(eye + Vector2{0.022f, 0.035f}, 0.024f), White);
        brush.Stain(Bar({side * 0.27f, 0.235f}, {side * 0.1f, 0.265f}, 0.03f), brow);
    }
}

void Smile(IconBrush& brush, bool isWide) {
    const float half = isWide ? 0.19f : 0.14f;
    const auto mouth = Both(Disc({0, -0.14f}, half), Below(-0.155f));
    brush.Stain([mouth](Vector2 p) { return mouth(p) - 0.018f; }, Hex(0x4a1512));
    brush.Stain(mouth, Hex(0x7a211d));
    brush.Stain(Both(mouth, Oval({0, -0.155f - half}, {half * 0.7f, half * 0.5f})), Hex(0xff7d78));
    brush.Stain(Both(mouth, Above(-0.205f)), White);
}

void Body(IconBrush& brush, Color shirt, Color skin, bool isRound) {
    const auto chest = Inside(Oval({0, -0.96f}, {0.72f, 0.44f}), isRound);
    brush.Draw(chest, Lerp(shirt, White, 0.12f), shirt, {0.035f, 0.12f, 0.3f});
    brush.Stain(Both(chest, Box({0.36f, -0.8f}, {0.045f, 0.4f}, 0)), White.WithAlpha(0.85f));
    brush.Draw(Box({0, -0.5f}, {0.15f, 0.16f}, 0.08f), Deeper(skin, 0.16f), {0.02f, 0.05f, 0.1f});
    for (const float side : {-1.0f, 1.0f})    // the collar
        brush.Draw(Area({{side * 0.03f, -0.7f}, {side * 0.16f, -0.53f}, {side * 0.29f, -0.59f}, {side * 0.17f, -0.76f}},
                        0.02f),
                   Cream, {0.025f, 0.05f, 0.3f});
}

void Glasses(IconBrush& brush) {
    for (const float side : {-1.0f, 1.0f}) brush.Stain(Ring({side * 0.18f, 0.06f}, 0.145f, 0.02f), Ink);
    brush.Stain(Bar({-0.04f, 0.08f}, {0.04f, 0.08f}, 0.018f), Ink);
}

void Face(IconBrush& brush, Hairdo hairdo, Color hair, Color skin) {
    for (const float side : {-1.0f, 1.0f})
        brush.Draw(Disc({side * 0.45f, 0}, 0.1f), skin, Deeper(skin, 0.16f), {0.03f, 0.06f, 0.25f});
    brush.Draw(Oval(HeadAt, HeadSize), Lerp(skin, White, 0.08f), skin, {0.035f, 0.16f, 0.25f});
    for (const float side : {-1.0f, 1.0f})
        brush.Stain(Disc({side * 0.29f, -0.12f}, 0.04f), Hex(0xff5a4a, 0.22f), 0.12f);
    const bool hasBeard = hairdo == Cap;
    if (hasBeard)
        brush.Stain(Both(Oval(HeadAt, HeadSize), [](Vector2 p) { return p.Y + 0.1f - 1.1f * p.X * p.X; }),
                    Hex(0x5a3a28));
    const bool isBlueEyed = hairdo == Long || hairdo == Grizzled;
    Eyes(brush, hasBeard ? Hex(0x4a2e20) : Deeper(hair, 0.35f),
         isBlueEyed        ? Hex(0x3f86c9)
         : hairdo == Short ? Hex(0x3f8a4a)
                           : Hex(0x7a4a24));
    brush.Draw(Oval({0, -0.06f}, {0.06f, 0.05f}), Lerp(skin, Hex(0xff7a5a), 0.22f), {0, 0.05f, 0.4f});
    Smile(brush, hairdo != Bun);
    if (hairdo != Grizzled) return;
    for (const float side : {-1.0f, 1.0f})
        brush.Draw(Oval({side * 0.1f, -0.14f}, {0.13f, 0.055f}), Lerp(hair, White, 0.3f), hair, {0.02f, 0.04f, 0.3f});
    Glasses(brush);
}

}    // namespace

Ref<Picture> Bowler(Color back, Color hair, Color shirt, Color skin, Hairdo hairdo, bool isRound) {
    IconBrush brush(Large);
    if (isRound) {
        brush.Draw(Disc({0, 0}, 0.92f), Lerp(back, White, 0.35f), back, {0.05f, 0.1f, 0.3f});
    } else {    // fills the frame that it is put into
        brush.Draw(Box({0, 0}, {1, 1}, 0.16f), Lerp(back, White, 0.45f), back, {0, 0, 0});
        brush.LookCloser({0, -0.03f}, 1.2f);
    }
    HairBehind(brush, hairdo, hair, isRound);
    Body(brush, shirt, skin, isRound);
    Face(brush, hairdo, hair, skin);
    HairBefore(brush, hairdo, hair);
    return brush.Result();
}

void AddPeople(IconList& to) {
    const std::string equip = "Items/Equip/ItmIcons/";
    to.Add(equip + "character_1", [] { return Bowler(Hex(0x35a7c8), Hex(0x5a3018), Red, Skin, Short); });
    to.Add(equip + "character_2",
           [] { return Bowler(Hex(0xf08a4b), Hex(0x8a2f1c), Hex(0x5a46c9), Hex(0xffd3ae), Long); });
    to.Add(equip + "character_3", [] { return Bowler(Hex(0x7a5bd6), Hex(0x1f2a4d), Green, Hex(0xa9714b), Cap); });

    const struct {
        Color Back, Hair, Shirt, Skin;
        Hairdo Worn;
    } faces[] = {
        {Hex(0x35a7c8), Hex(0x5a3018), Red, Hex(0xf3bd94), Short},
        {Hex(0xf08a4b), Hex(0x8a2f1c), Hex(0x5a46c9), Hex(0xffd3ae), Long},
        {Hex(0x7a5bd6), Hex(0x1f2a4d), Green, Hex(0xa9714b), Cap},
        {Hex(0x4caf6e), Hex(0x2b1a14), Gold, Hex(0x8a5638), Curls},
        {Hex(0xe0699f), Hex(0xf0c65a), Hex(0x35a7c8), Hex(0xffdcc0), Bun},
        {Hex(0xffc12e), Hex(0xc93a3a), Hex(0x33395e), Hex(0xe8b088), Cap},
        {Hex(0x5b8def), Hex(0xb8bfd6), Hex(0x2fbf63), Hex(0xf0c2a0), Grizzled},
        {Hex(0x8e3de0), Hex(0x1a1420), Hex(0xff7a45), Hex(0x9c6440), Long},
    };
    for (int face = 0; face < int(std::size(faces)); ++face)
        to.Add("Avatars/avatar_" + std::to_string(face + 1),
               [face = faces[face]] { return Bowler(face.Back, face.Hair, face.Shirt, face.Skin, face.Worn, false); });
}
