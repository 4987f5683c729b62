#include "icon_parts.h"

#include <array>
#include <cmath>

using namespace Engine;

namespace {

Ref<Picture> Sponsor(int kind) {
    IconBrush brush(Large);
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

}    // namespace

void AddFaces(IconList& to) {
    for (int kind = 0; kind < 3; ++kind)
        to.Add("Sponsors/sponsor_" + std::to_string(kind + 1), [=] { return Sponsor(kind); });
    to.Add("UI/Sponsors/ICN_unknown_sponsor", [] { return Sponsor(3); });
    for (const char* mood : {"angry", "cool", "cry", "lol", "thanks", "hello"})
        to.Add(std::string("Emojis/") + mood, [=] { return Face(mood); });
}
