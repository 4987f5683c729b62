#include "icon_parts.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "gameplay/hall/hall_plan.h"

using namespace Engine;

namespace {

/// A part of the picture over the pins, from its middle.
Ref<Picture> Banner(int width, int height, int hall) {
    const Picture& mural = MuralOf(hall);
    const float share = float(width) / height / (float(mural.Width) / mural.Height);
    auto picture = Make<Picture>("banner", width, height);
    Paint::Fill(*picture, [&](Vector2 at) { return MuralAt(mural, {0.5f + (at.X - 0.5f) * share, at.Y}); });
    return picture;
}

/// A room's card: its view, and the pins on their deck.
Ref<Picture> RoomPicture(int hall) {
    IconBrush brush(Banner(960, 540, hall));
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

Ref<Picture> PinPattern() {
    IconBrush brush(256);
    for (int row = 0; row < 2; ++row)
        for (int column = 0; column < 2; ++column)
            brush.Draw(Moved(PinShape(), {column - 0.5f, row - 0.5f}, 0.38f, (row + column) % 2 ? 18.0f : -18.0f),
                       White.WithAlpha(0.35f), {0, 0.01f, 0});
    return brush.Result();
}

/// A golden bar across the road of fame, with its shadow. One column: it is as wide as the screen.
Ref<Picture> Separator() {
    struct Stripe {
        float Height;    // pixels
        Color Top, Bottom;
    };
    const Stripe stripes[] = {{4, Hex(0x743303), Hex(0x743303)},          {3, Hex(0xfff8c8), Hex(0xfff8c8)},
                              {9, Hex(0xfff08a), Hex(0xffc22e)},          {11, Hex(0xffc22e), Hex(0xf79a13)},
                              {4, Hex(0xb15a06), Hex(0xb15a06)},          {4, Hex(0x743303), Hex(0x743303)},
                              {9, Hex(0x000000, 0.45f), Hex(0x000000, 0)}};
    auto picture = Make<Picture>("separator", 4, 44);
    Paint::Fill(*picture, [&](Vector2 at) {
        float left = at.Y * float(picture->Height);
        for (const auto& [height, top, bottom] : stripes) {
            if (left < height) return Lerp(top, bottom, left / height);
            left -= height;
        }
        return stripes[std::size(stripes) - 1].Bottom;
    });
    return picture;
}

/// Boards between golden rails, over the bar.
Ref<Picture> Bridge() {
    constexpr float Side = 2.9f;
    IconBrush brush(448, 152);
    brush.Draw(Box({0, 0}, {Side - 0.1f, 0.78f}, 0.05f), Hex(0xe6b981), Wood, {0.05f, 0.06f, 0.2f});
    for (const float y : {-0.39f, 0.0f, 0.39f}) brush.Stain(Box({0, y}, {Side, 0.025f}, 0), DarkWood.WithAlpha(0.7f));
    for (const float x : {0.16f - Side, Side - 0.16f})
        brush.Draw(Box({x, 0}, {0.15f, 0.94f}, 0.12f), Gold, DeepGold, {0.06f, 0.1f, 0.4f});
    return brush.Result();
}

}    // namespace

const Picture& MuralOf(int hall) {
    using namespace Gameplay::Hall;
    static std::map<int, Ref<Picture>> murals;
    Ref<Picture>& mural = murals[hall];
    if (!mural) {    // larger than in the hall, where it is seen from afar
        mural = Make<Picture>("mural", 3072, 544);
        Styles()[hall].PaintMural(*mural);
    }
    return *mural;
}

Color MuralAt(const Picture& mural, Vector2 at) {
    const float x = at.X * mural.Width - 0.5f, y = at.Y * mural.Height - 0.5f;
    const int left = int(std::floor(x)), top = int(std::floor(y));
    const auto pixel = [&](int column, int row) {
        column = std::clamp(column, 0, mural.Width - 1);
        row = std::clamp(row, 0, mural.Height - 1);
        return UnpackColor(mural.Pixels[std::size_t(row) * mural.Width + column]);
    };
    const auto across = [&](int row) { return Lerp(pixel(left, row), pixel(left + 1, row), x - left); };
    return Lerp(across(top), across(top + 1), y - top).WithAlpha(1);
}

void AddPlaces(IconList& to) {
    for (int hall = 0; hall < int(Gameplay::Hall::Styles().size()); ++hall) {
        to.Add("UI/Rooms/room_" + std::to_string(hall + 1), [=] { return RoomPicture(hall); });
        to.Add("UI/Fame/level_" + std::to_string(hall), [=] { return Banner(1080, 450, hall); });
    }
    to.Add("UI/Fame/separator", Separator);
    to.Add("UI/Fame/bridge", Bridge);

    to.Add("UI/Offers/PIC_pattern_pins", PinPattern);
}
