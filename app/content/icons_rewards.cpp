#include "icon_parts.h"

#include <cmath>

using namespace Engine;

namespace {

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
    IconBrush brush(512);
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

void Card(IconBrush& brush, Vector2 at, float size, float degrees, Color color, const IconBrush::Shape& sign) {
    brush.Draw(Moved(Box({0, 0}, {0.52f, 0.72f}, 0.1f), at, size, degrees), White, Cream, {0.04f * size, 0.05f, 0.2f});
    brush.Draw(Moved(Box({0, 0}, {0.42f, 0.62f}, 0.06f), at, size, degrees), Lerp(color, White, 0.25f), color,
               {0, 0.1f, 0.3f});
    brush.Draw(Moved(Moved(sign, {0, 0}, 0.34f), at, size, degrees), White, {0.03f * size, 0.06f, 0.2f});
}

}    // namespace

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
    const auto lid = Both(Oval({0, 0.06f}, {0.9f, 0.66f}), Above(0.06f));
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

Ref<Picture> CardPicture(Color color, int count) {
    IconBrush brush(Small);
    if (count == 1) Card(brush, {0, 0}, 1.25f, 0, color, Moved(PinShape(), {0, 0}, 1.15f));
    for (int card = 0; count > 1 && card < count; ++card)
        Card(brush, {(card - 1) * 0.3f, -std::abs(card - 1) * 0.06f}, 0.95f, (card - 1) * -15.0f, color,
             Moved(PinShape(), {0, 0}, 1.15f));
    return brush.Result();
}

void AddRewards(IconList& to) {
    for (int pile = 1; pile <= 6; ++pile) {
        to.Add("Items/Currency/ICN_coins_silver_" + std::to_string(pile),
               [=] { return Coins(pile, Silver, DeepSilver); });
        to.Add("Items/Currency/ICN_coins_gold_" + std::to_string(pile), [=] { return Coins(pile, Gold, DeepGold); });
    }

    to.Add("Items/Chests/ItmIcons/card_pack_common", [] { return CardPicture(Blue, 3); });
    to.Add("Items/Chests/ItmIcons/card_pack_rare", [] { return CardPicture(DeepGold, 3); });

    to.Add("Leagues/league_1", [] { return League(Bronze, DeepBronze, 1); });
    to.Add("Leagues/league_2", [] { return League(Silver, DeepSilver, 2); });
    to.Add("Leagues/league_3", [] { return League(Gold, DeepGold, 3); });
    to.Add("Leagues/league_4", [] { return League(Diamond, Hex(0x3a7be0), 4); });
    to.Add("Leagues/league_glow", [] {
        IconBrush brush(128);
        brush.Glow(Disc({0, 0}, 0.05f), White, 0.9f);
        return brush.Result();
    });
    to.Add("Leagues/league_gloss", [] {
        IconBrush brush(256);
        brush.Draw(Shield(), White, {0, 0.01f, 0});
        return brush.Result();
    });

    const std::pair<const char*, Color> colors[] = {{"blue", Blue}, {"gold", DeepGold}, {"violet", Violet}};
    for (const auto& [name, color] : colors) {
        to.Add(std::string("UI/IngameShop/PIC_card_stat_") + name, [=] { return CardPicture(color, 3); });
        to.Add(std::string("UI/Icons/card_") + name, [=] { return CardPicture(color, 1); });
    }
    to.Add("UI/League/ICN_medal_bronze", [] { return Medal(Bronze, DeepBronze, Blue, Star({0, 0}, 5, 0.95f, 0.42f)); });
    to.Add("UI/League/ICN_medal_silver", [] { return Medal(Silver, DeepSilver, Blue, Star({0, 0}, 5, 0.95f, 0.42f)); });
    to.Add("UI/League/ICN_medal_gold", [] { return Medal(Gold, DeepGold, Blue, Star({0, 0}, 5, 0.95f, 0.42f)); });
    to.Add("UI/Ads/PTN_ad", [] {
        IconBrush brush(Small);
        brush.Draw(Box({0, 0}, {0.88f, 0.62f}, 0.18f), Violet, Hex(0x5d31b0), {});
        brush.Draw(Area({{-0.22f, 0.34f}, {0.38f, 0}, {-0.22f, -0.34f}}, 0.05f), White, {});
        return brush.Result();
    });
    to.Add("UI/Sponsors/ICN_reward_pass", [] {    // a point for the season
        IconBrush brush(Small);
        brush.Draw(Star({0, -0.03f}, 5, 0.86f, 0.42f), Gold, DeepGold, {});
        return brush.Result();
    });
    to.Add("UI/Icons/ticket", [] {
        IconBrush brush(Small);
        const auto ticket =
            Without(Without(Box({0, 0}, {0.88f, 0.52f}, 0.1f), Disc({-0.88f, 0}, 0.16f)), Disc({0.88f, 0}, 0.16f));
        brush.Draw(Moved(ticket, {0, 0}, 1, 12), Gold, DeepGold, {});
        brush.Draw(Moved(Star({0, 0}, 5, 0.34f, 0.16f), {0, 0}, 1, 12), White, {0.03f, 0.05f, 0.2f});
        return brush.Result();
    });
}
