#include "icon_parts.h"

#include <cmath>

using namespace Engine;

namespace {

Ref<Picture> Glove(Color cloth, Color trim, const IconBrush::Shape& sign) {
    IconBrush brush(Large);
    IconBrush::Shape hand = Box({0.02f, -0.12f}, {0.4f, 0.4f}, 0.16f);
    const Vector3 fingers[] = {
        {-0.28f, 0.56f, -0.06f}, {-0.08f, 0.74f, -0.02f}, {0.13f, 0.72f, 0.02f}, {0.32f, 0.54f, 0.05f}};
    for (const Vector3 finger : fingers) hand = Either(hand, Bar({finger.X - finger.Z, 0.1f}, finger.XY(), 0.1f));
    hand = Either(hand, Bar({-0.25f, -0.2f}, {-0.66f, 0.16f}, 0.12f));
    brush.Draw(hand, Lerp(cloth, White, 0.15f), cloth, {});
    brush.Draw(Box({0.02f, -0.66f}, {0.4f, 0.2f}, 0.07f), trim, {});
    if (sign) brush.Stain(Moved(sign, {0.04f, -0.14f}), trim);
    return brush.Result();
}

Ref<Picture> Shoe(Color leather, Color trim, Color sole) {
    IconBrush brush(Large);
    const auto upper = Area({{-0.72f, 0.42f},
                             {-0.2f, 0.46f},
                             {-0.02f, 0.06f},
                             {0.52f, -0.1f},
                             {0.8f, -0.34f},
                             {0.78f, -0.46f},
                             {-0.74f, -0.46f},
                             {-0.78f, -0.1f}},
                            0.08f);
    brush.Draw(upper, Lerp(leather, White, 0.12f), leather, {});
    brush.Stain(Both(upper, Area({{0.3f, 0.2f}, {0.42f, -0.5f}, {0.95f, -0.5f}, {0.95f, 0.2f}}, 0)), trim);
    brush.Stain(Both(upper, Bar({-0.62f, -0.3f}, {-0.3f, 0.3f}, 0.08f)), trim);
    for (int lace = 0; lace < 3; ++lace)
        brush.Draw(
            Bar({-0.12f + lace * 0.16f, 0.2f - lace * 0.12f}, {0.04f + lace * 0.16f, 0.3f - lace * 0.12f}, 0.04f),
            White, {0.025f, 0.03f, 0.2f});
    brush.Draw(Bar({-0.74f, -0.56f}, {0.82f, -0.56f}, 0.1f), sole, {});
    return brush.Result();
}

Ref<Picture> Glasses(Color frame, Color tint, const IconBrush::Shape& rim, const IconBrush::Shape& lens) {
    IconBrush brush(Large);
    brush.LookCloser({0, 0}, 0.9f);    // with room for the sides
    for (const float side : {-1.0f, 1.0f}) {
        const Vector2 middle{side * 0.46f, -0.02f};
        const auto inner = Moved(lens, middle);
        brush.Draw(Bar({side * 0.8f, 0.1f}, {side * 0.94f, 0.3f}, 0.06f), frame, {});
        brush.Draw(Moved(rim, middle), frame, {});
        brush.Draw(inner, Lerp(tint, White, 0.35f), tint, {0.015f, 0.04f, 0.3f});
        brush.Stain(Both(inner, Bar(middle + Vector2{-0.25f, -0.05f}, middle + Vector2{0.0f, 0.26f}, 0.05f)),
                    White.WithAlpha(0.6f));
    }
    brush.Draw(Bar({-0.1f, 0.06f}, {0.1f, 0.06f}, 0.07f), frame, {});
    return brush.Result();
}

Ref<Picture> RoundGlasses(Color frame, Color tint) {
    return Glasses(frame, tint, Disc({0, 0}, 0.4f), Disc({0, 0}, 0.28f));
}

Ref<Picture> Dumbbell(Color iron) {
    IconBrush brush(Large);
    brush.Draw(Bar({-0.5f, 0}, {0.5f, 0}, 0.09f), Silver, DeepSilver, {});
    for (const float side : {-1.0f, 1.0f}) {
        brush.Draw(Box({side * 0.78f, 0}, {0.12f, 0.32f}, 0.07f), iron, {});
        brush.Draw(Box({side * 0.54f, 0}, {0.13f, 0.48f}, 0.08f), Lerp(iron, White, 0.2f), iron, {});
    }
    return brush.Result();
}

Ref<Picture> SkippingRope(Color rope, Color grip) {
    IconBrush brush(Large);
    brush.Draw(Both(Ring({0, -0.12f}, 0.6f, 0.05f), Below(0.1f)), rope, {});
    for (const float side : {-1.0f, 1.0f}) brush.Draw(Bar({side * 0.6f, 0.08f}, {side * 0.48f, 0.7f}, 0.12f), grip, {});
    return brush.Result();
}

Ref<Picture> RolledMat() {
    IconBrush brush(Large);
    brush.Draw(Area({{-0.2f, -0.5f}, {0.9f, -0.5f}, {0.62f, 0.1f}, {-0.35f, 0.1f}}, 0.04f), Lerp(Violet, White, 0.3f),
               Violet, {});
    brush.Draw(Bar({-0.62f, -0.3f}, {-0.3f, 0.32f}, 0.27f), Violet, {});
    brush.Draw(Disc({-0.3f, 0.32f}, 0.25f), Lerp(Violet, White, 0.25f), {0.03f, 0.1f, 0.3f});
    brush.Stain(Ring({-0.3f, 0.32f}, 0.13f, 0.025f), Lerp(Violet, Color::Black(), 0.3f));
    return brush.Result();
}

/// What is not there yet: the same outline, dark.
Ref<Picture> Shade(const Ref<Picture>& picture) {
    for (std::uint32_t& pixel : picture->Pixels) pixel = PackColor(Hex(0x1a2148, UnpackColor(pixel).A * 0.55f));
    return picture;
}

}    // namespace

Ref<Picture> Medal(Color light, Color deep, Color ribbon, const IconBrush::Shape& sign) {
    IconBrush brush(Large);
    brush.Draw(Area({{-0.5f, 0.95f}, {-0.12f, 0.95f}, {0.22f, 0.1f}, {-0.14f, 0}}, 0.02f), ribbon,
               Lerp(ribbon, Color::Black(), 0.25f), {});
    brush.Draw(Area({{0.5f, 0.95f}, {0.12f, 0.95f}, {-0.22f, 0.1f}, {0.14f, 0}}, 0.02f), Lerp(ribbon, White, 0.2f),
               ribbon, {});
    brush.Draw(Disc({0, -0.3f}, 0.58f), light, deep, {0.05f, 0.12f, 0.5f});
    brush.Stain(Ring({0, -0.3f}, 0.44f, 0.03f), deep);
    brush.Draw(Moved(sign, {0, -0.3f}, 0.32f), Lerp(light, White, 0.6f), {0.03f, 0.06f, 0.4f});
    return brush.Result();
}

void AddGear(IconList& to) {
    const std::string equip = "Items/Equip/ItmIcons/";
    to.Add(equip + "gloves_1", [] { return Glove(Hex(0x4a6fd8), Gold, Disc({0, 0}, 0.17f)); });
    to.Add(equip + "gloves_2", [] { return Glove(Hex(0xe0503f), White, Moved(Bolt(), {0, 0}, 0.34f)); });
    to.Add(equip + "gloves_3", [] { return Glove(Hex(0x2b2f48), Diamond, Star({0, 0}, 5, 0.24f, 0.11f)); });
    to.Add(equip + "gloves_4", [] { return Glove(Hex(0xf0b64a), Hex(0xb8432f), Disc({0, 0}, 0.2f)); });
    to.Add(equip + "gloves_5", [] { return Glove(Hex(0xf3e6cf), Hex(0x3f7dd8), Star({0, 0}, 4, 0.26f, 0.1f)); });
    to.Add(equip + "shoes_1", [] { return Shoe(Hex(0xd84b3a), Hex(0x2a6bdb), Cream); });
    to.Add(equip + "shoes_2", [] { return Shoe(Hex(0x2c9e78), White, Hex(0xd8a05a)); });
    to.Add(equip + "shoes_3", [] { return Shoe(Hex(0x33395e), Hex(0xff5f9c), White); });
    to.Add(equip + "shoes_4", [] { return Shoe(Gold, Hex(0x2a2f55), Silver); });
    to.Add(equip + "shoes_5", [] { return Shoe(Hex(0x3f6f52), Gold, Hex(0x2a2430)); });
    to.Add(equip + "shoes_6", [] { return Shoe(Hex(0xf2f0fa), Hex(0xe0503f), Hex(0x39406b)); });
    to.Add(equip + "shoes_7", [] { return Shoe(Hex(0x8a5a34), Hex(0xf0e0c0), Hex(0x2f7f96)); });
    to.Add(equip + "glasses_1", [] { return RoundGlasses(Hex(0x39406b), Hex(0x6cc7ff)); });
    to.Add(equip + "glasses_2", [] {
        return Glasses(Red, Hex(0x3a2540), Box({0, 0}, {0.42f, 0.3f}, 0.12f), Box({0, 0}, {0.31f, 0.2f}, 0.07f));
    });
    to.Add(equip + "glasses_3", [] {
        return Glasses(Gold, Hex(0xd04fd8), Star({0, 0}, 5, 0.52f, 0.3f), Star({0, 0}, 5, 0.34f, 0.18f));
    });
    to.Add(equip + "glasses_4", [] { return RoundGlasses(Silver, Hex(0xbfd4ff)); });
    to.Add(equip + "glasses_5", [] {
        return Glasses(Hex(0x7a4a2a), Hex(0xffa24a), Box({0, 0}, {0.44f, 0.34f}, 0.2f),
                       Box({0, 0}, {0.33f, 0.23f}, 0.14f));
    });
    to.Add(equip + "medallions_1", [] { return Medal(Bronze, DeepBronze, Blue, Disc({0, 0}, 0.7f)); });
    to.Add(equip + "medallions_2", [] { return Medal(Silver, DeepSilver, Red, Star({0, 0}, 5, 0.95f, 0.42f)); });
    to.Add(equip + "medallions_3", [] { return Medal(Gold, DeepGold, Violet, Crown()); });
    to.Add(equip + "medallions_4", [] { return Medal(Silver, DeepSilver, Green, Moved(Bolt(), {0, 0}, 0.9f)); });
    to.Add(equip + "medallions_5", [] { return Medal(Bronze, DeepBronze, Hex(0x7a4a2a), PinShape()); });
    to.Add(equip + "workout_1", [] { return Dumbbell(Blue); });
    to.Add(equip + "workout_2", [] { return SkippingRope(Gold, Red); });
    to.Add(equip + "workout_3", RolledMat);
    to.Add(equip + "workout_4", [] { return SkippingRope(Hex(0x6cc7ff), Hex(0x2c9e78)); });
    to.Add(equip + "workout_5", [] { return Dumbbell(Hex(0x2fb8c9)); });

    to.Add("UI/Arsenal/empty_ball", [] {
        IconBrush brush(Small);
        BallPicture(brush, {0, 0.02f}, 0.86f, Blue, nullptr);
        return Shade(brush.Result());
    });
    to.Add("UI/Arsenal/empty_gloves", [] { return Shade(Glove(White, White, nullptr)); });
    to.Add("UI/Arsenal/empty_shoes", [] { return Shade(Shoe(White, White, White)); });
    to.Add("UI/Arsenal/empty_glasses", [] { return Shade(RoundGlasses(White, White)); });
    to.Add("UI/Arsenal/empty_character", [] { return Shade(Bowler(White, White, White, White, Hairdo::Short)); });
    to.Add("UI/Arsenal/empty_accessory", [] { return Shade(Medal(White, White, White, Crown())); });
    to.Add("UI/Arsenal/empty_workout", [] { return Shade(Dumbbell(Blue)); });
}
