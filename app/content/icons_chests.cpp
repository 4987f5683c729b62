#include "icon_parts.h"

using namespace Engine;

namespace {

constexpr float BandAt = 0.58f;    // the metal bands, from the middle

struct ChestLook {
    const char* Name;
    Color Body, Trim;
    int Gems;

    /// Golden chests would look grey in their shades, so theirs are orange.
    bool IsGolden() const { return Body.R > 0.8f && Body.G > 0.5f && Body.B < 0.2f; }
    Color Dark(float share) const { return Lerp(Body, Hex(0x1a0b45), share); }
    Color Pale(float share) const { return Lerp(Body, White, share); }
    Color LidTop() const { return IsGolden() ? Hex(0xffe98a) : Pale(0.28f); }
    Color LidLow() const { return IsGolden() ? Hex(0xf0a01c) : Dark(0.1f); }
    Color BoxTop() const { return IsGolden() ? Hex(0xffc22e) : Dark(0.02f); }
    Color BoxLow() const { return IsGolden() ? Hex(0xc4700c) : Dark(0.42f); }
    Color TrimTop(float share) const { return Lerp(Trim, White, share); }
    Color TrimLow() const {
        return IsGolden() ? Hex(0xdba548) : Trim.R > Trim.B + 0.3f ? Hex(0xe88f16) : Lerp(Trim, Hex(0x1a0b45), 0.3f);
    }
};

const ChestLook Chests[] = {
    {"win_newbie_chest", Hex(0x4caf6e), Silver, 0},
    {"win_common_chest", Wood, DeepSilver, 0},
    {"win_rare_chest", Hex(0x3567d6), Gold, 1},
    {"fame_chest", Hex(0xe2574f), Gold, 1},
    {"league_chest", Hex(0x6d46c9), Silver, 2},
    {"season_pass_common_chest", Hex(0x2aa5b8), Silver, 0},
    {"season_pass_epic_chest", Hex(0xb03bd0), Gold, 3},
    {"shop_small_chest", Hex(0xc9813f), Silver, 0},
    {"shop_medium_chest", Hex(0x2f8fe0), Silver, 1},
    {"shop_big_chest", Hex(0xe0a021), Hex(0xfff0b8), 3},
    {"tower_chest", Hex(0x5a6390), Gold, 1},
};

/// A joint between two planks, with light on the lower one.
void Joint(IconBrush& brush, const IconBrush::Shape& within, float y, const ChestLook& look) {
    brush.Stain(Both(within, Box({0, y}, {2, 0.007f}, 0)), look.Dark(0.55f).WithAlpha(0.5f), 0.004f);
    brush.Stain(Both(within, Box({0, y - 0.014f}, {2, 0.006f}, 0)), White.WithAlpha(0.22f), 0.006f);
}

void Rivet(IconBrush& brush, Vector2 at, const ChestLook& look) {
    brush.Draw(Disc(at, 0.032f), look.TrimTop(0.6f), Lerp(look.Trim, Ink, 0.1f), {0.012f, 0.03f, 0.5f});
}

void Bands(IconBrush& brush, const IconBrush::Shape& within, const ChestLook& look) {
    for (const float x : {-BandAt, BandAt})
        brush.Draw(Both(Box({x, 0}, {0.115f, 2}, 0.02f), within), look.TrimTop(0.25f), look.TrimLow(),
                   {0.022f, 0.06f, 0.4f});
}

void Gems(IconBrush& brush, float y, const ChestLook& look) {
    const float size = look.Gems == 1 ? 1 : 0.82f;
    for (int gem = 0; gem < look.Gems; ++gem) {
        const Vector2 at{(gem - (look.Gems - 1) * 0.5f) * 0.34f, y};
        brush.Draw(Disc(at, 0.185f * size), look.TrimTop(0.25f), look.TrimLow(), {0.02f, 0.05f, 0.4f});
        brush.Draw(Star(at, 4, 0.14f * size, 0.08f * size), Lerp(Diamond, White, 0.4f), Hex(0x2fa8ef),
                   {0.012f, 0.05f, 0.6f});
    }
}

void Keyhole(IconBrush& brush, Vector2 at, float size) {
    brush.Draw(Moved(Either(Disc({0, 0.06f}, 0.065f),
                            Area({{-0.03f, 0.06f}, {-0.055f, -0.1f}, {0.055f, -0.1f}, {0.03f, 0.06f}}, 0)),
                     at, size),
               Ink, {0.01f, 0, 0});
}

Ref<Picture> ClosedChest(const ChestLook& look) {
    IconBrush brush(512);
    const IconBrush::Shape box = Box({0, -0.44f}, {0.82f, 0.41f}, 0.09f),
                           lid = Both(Oval({0, -0.02f}, {0.88f, 0.72f}), Above(-0.02f));
    brush.Glow(Oval({0, -0.86f}, {0.78f, 0.03f}), Hex(0x10142e, 0.45f), 0.1f);
    brush.Draw(box, look.BoxTop(), look.BoxLow(), {0.03f, 0.12f, 0.3f});
    brush.Draw(lid, look.LidTop(), look.LidLow(), {0.03f, 0.22f, 0.5f});
    for (const float y : {0.18f, 0.38f, 0.54f}) Joint(brush, lid, y, look);
    for (const float y : {-0.32f, -0.57f}) Joint(brush, box, y, look);
    Bands(brush, Either(lid, box), look);
    for (const float x : {-BandAt, BandAt})
        for (const float y : {0.4f, 0.2f, -0.28f, -0.69f}) Rivet(brush, {x, y}, look);
    Gems(brush, 0.38f, look);
    brush.Draw(Box({0, -0.04f}, {0.9f, 0.083f}, 0.05f), look.TrimTop(0.4f), look.TrimLow(), {0.028f, 0.06f, 0.45f});
    brush.Draw(Box({0, -0.16f}, {0.2f, 0.225f}, 0.09f), look.TrimTop(0.55f), look.Trim, {0.03f, 0.08f, 0.45f});
    Keyhole(brush, {0, -0.18f}, 1);
    return brush.Result();
}

/// The parts of a chest that has depth, as seen from the front: the lid, below it the box, then lock, side, metal and
/// the light inside.
Ref<Picture> SpreadChest(const ChestLook& look) {
    IconBrush brush(512);
    const IconBrush::Shape lid = Box({0, 0.6f}, {1.1f, 0.41f}, 0), box = Box({0, -0.2f}, {1.1f, 0.41f}, 0);
    const IconBrush::Look flat{0, 0, 0};
    brush.Draw(box, look.BoxTop(), look.BoxLow(), flat);
    brush.Draw(lid, look.LidTop(), look.LidLow(), flat);
    for (const float y : {0.43f, 0.62f, 0.81f}) Joint(brush, lid, y, look);
    for (const float y : {-0.08f, -0.34f}) Joint(brush, box, y, look);
    const float across = 1 / 0.85f;    // the picture is as wide as the box
    for (const float x : {-BandAt * across, BandAt * across}) {
        brush.Draw(Box({x, 0.2f}, {0.135f, 1}, 0.02f), look.TrimTop(0.25f), look.TrimLow(), {0.022f, 0.06f, 0.4f});
        for (const float y : {0.64f, 0.43f}) Rivet(brush, {x, y}, look);
        for (const float y : {-0.04f, -0.45f}) Rivet(brush, {x, y}, look);
    }
    Gems(brush, 0.62f, look);

    const auto fill = [&](float middle, Color top, Color bottom) {
        brush.Draw(Box({middle, -0.8f}, {0.2f, 0.199f}, 0), top, bottom, flat);
    };
    fill(-0.8f, look.TrimTop(0.3f), look.TrimTop(0.3f));
    brush.Draw(Box({-0.8f, -0.8f}, {0.2f, 0.199f}, 0.08f), look.TrimTop(0.3f), look.TrimTop(0.3f), {0, 0.07f, 0.5f});
    Keyhole(brush, {-0.8f, -0.8f}, 0.9f);
    fill(-0.4f, look.BoxTop(), look.BoxLow());
    fill(0, look.TrimLow(), look.TrimLow());
    brush.Stain(Box({0, -0.71f}, {0.25f, 0.05f}, 0), look.TrimTop(0.4f), 0.1f);
    brush.Draw(Box({0.6f, -0.8f}, {0.4f, 0.199f}, 0), Hex(0xff981a), Hex(0xff981a), flat);
    brush.Stain(Oval({0.6f, -0.8f}, {0.2f, 0.05f}), Hex(0xfff07a, 0.95f), 0.14f);
    return brush.Result();
}

}    // namespace

void AddChests(IconList& to) {
    for (const ChestLook& look : Chests) {
        to.Add(std::string("Items/Chests/ItmIcons/") + look.Name, [&look] { return ClosedChest(look); });
        to.Add(std::string("Items/Chests/ItmTextures/") + look.Name, [&look] { return SpreadChest(look); });
    }
}
