#include "ui/framework/generated/theme.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <cmath>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/animation/tween.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/font.h"
#include "engine/ui/layout.h"
#include "ui/framework/controls/button_style.h"

namespace Theme {

using Engine::Clamp01;

namespace {

/// Distance from a point to a rounded rectangle around the middle; negative inside.
float ToRounded(Vector2 point, Vector2 half, float radius) {
    const Vector2 q{std::abs(point.X) - half.X + radius, std::abs(point.Y) - half.Y + radius};
    const Vector2 outside{std::max(q.X, 0.0f), std::max(q.Y, 0.0f)};
    return outside.Length() + std::min(std::max(q.X, q.Y), 0.0f) - radius;
}
float ToStroke(Vector2 point, Vector2 from, Vector2 to) {
    const Vector2 way = to - from, start = point - from;
    return (start - way * Clamp01(Dot(start, way) / way.SquaredLength())).Length();
}
float Covered(float distance) { return Clamp01(0.5f - distance); }

/// Brightness and opacity of a point, measured in pixels from the middle, y up.
struct Spot {
    float Light = 1, Opacity = 1;
};
using Draw = std::function<Spot(Vector2)>;

Ref<Sprite> Render(int size, float border, float unitsPerPixel, const Draw& draw, Color tint = Color::White()) {
    std::vector<std::uint32_t> pixels;
    pixels.reserve(std::size_t(size) * size);
    for (int y = 0; y < size; ++y) {
        for (int x = 0; x < size; ++x) {
            const Spot spot = draw({x + 0.5f - size / 2.0f, size / 2.0f - y - 0.5f});
            pixels.push_back(Engine::PackColor((tint * spot.Light).WithAlpha(spot.Opacity)));
        }
    }
    const Engine::SharedPictures::Place place = Engine::SharedPictures::Add(size, size, pixels);
    const Ref<Sprite> sprite = Make<Sprite>(place.Source, place.Area, unitsPerPixel);
    sprite->Left = sprite->Right = sprite->Top = sprite->Bottom = border;
    return sprite;
}

Ref<Sprite> RenderShape(Shape shape) {
    switch (shape) {
        case Shape::Panel:
            return Render(96, 46, 0.75f, [](Vector2 p) { return Spot{1, Covered(ToRounded(p, {47, 47}, 44))}; });
        case Shape::Pill:
            return Render(64, 31, 0.75f, [](Vector2 p) { return Spot{1, Covered(ToRounded(p, {31, 31}, 31))}; });
        case Shape::Button:
            return Render(96, 46, 0.75f, [](Vector2 p) {
                const float foot = Covered(ToRounded(p, {44, 44}, 37));    // inside a dark edge
                const float body = Covered(ToRounded(p - Vector2{0, 5}, {44, 39}, 34));
                const float inner = Covered(ToRounded(p - Vector2{0, 3.5f}, {41, 37.5f}, 31));
                const float rim = body * (1 - inner) * Clamp01(p.Y / 30);    // light falls on the upper edge
                return Spot{0.32f + 0.3f * foot + 0.28f * body + 0.1f * rim, Covered(ToRounded(p, {47, 47}, 40))};
            });
        case Shape::Card:
            return Render(96, 46, 0.75f, [](Vector2 p) {
                const float inner = Covered(ToRounded(p, {44.5f, 44.5f}, 33.5f));
                const float rim = 0.8f + 0.2f * Clamp01(p.Y / 20) - 0.3f * Clamp01(-p.Y / 20);
                return Spot{Engine::Lerp(rim, 0.8f, inner), Covered(ToRounded(p, {47, 47}, 36))};
            });
        case Shape::Well:
            return Render(96, 46, 0.75f, [](Vector2 p) {
                const float depth = Clamp01(-ToRounded(p + Vector2{0, 6}, {47, 47}, 36) / 7);
                return Spot{0.65f + 0.35f * depth, Covered(ToRounded(p, {47, 47}, 36))};
            });
        case Shape::Header: {
            const Ref<Sprite> header = Render(96, 46, 0.75f, [](Vector2 p) {
                const float inner = Covered(ToRounded(p + Vector2{0, 50}, {43, 93}, 40));
                const float foot = Clamp01((p.Y + 44) / 2);    // a dark line where the panel goes on
                return Spot{(1 - 0.18f * inner) * (0.5f + 0.5f * foot),
                            Covered(ToRounded(p + Vector2{0, 50}, {47, 97}, 44))};
            });
            header->Bottom = 6;
            return header;
        }
        case Shape::Shadow:
            return Render(96, 47, 1, [](Vector2 p) {
                const float distance = ToRounded(p, {24, 24}, 24) / 24;    // 0 at the edge, 1 where it ends
                const float fade = Clamp01(1 - Clamp01(distance));
                return Spot{1, fade * fade};
            });
        case Shape::Ring:
            return Render(96, 46, 0.75f, [](Vector2 p) {
                return Spot{1, Covered(std::abs(ToRounded(p, {45, 45}, 42)) - 2.5f)};
            });
        case Shape::Glow:
            return Render(96, 0, 1, [](Vector2 p) {
                const float light = Clamp01(1 - p.Length() / 46);
                return Spot{1, light * light * (3 - 2 * light)};
            });
        case Shape::Cross:
            return Render(64, 0, 1, [](Vector2 p) {
                const float stroke = std::min(ToStroke(p, {-18, -18}, {18, 18}), ToStroke(p, {-18, 18}, {18, -18}));
                return Spot{1, Covered(stroke - 6.5f)};
            });
        case Shape::Check:
            return Render(64, 0, 1, [](Vector2 p) {
                const float stroke = std::min(ToStroke(p, {-18, 0}, {-5, -14}), ToStroke(p, {-5, -14}, {19, 15}));
                return Spot{1, Covered(stroke - 6)};
            });
        case Shape::Star:
            return Render(96, 0, 1, [](Vector2 p) {
                const float slice = 2 * 3.14159265f / 5;
                float angle = std::atan2(p.X, p.Y);
                angle = std::abs(angle - slice * std::round(angle / slice));
                const Vector2 turned = Vector2{std::sin(angle), std::cos(angle)} * p.Length();
                const Vector2 tip{0, 42}, notch{std::sin(slice / 2) * 20, std::cos(slice / 2) * 20}, side = notch - tip;
                const float away = ((turned.X - tip.X) * -side.Y + (turned.Y - tip.Y) * side.X) / side.Length();
                return Spot{1, Covered(away)};
            });
        case Shape::Arrow:    // points up
            return Render(48, 0, 1, [](Vector2 p) {
                const float side = (std::abs(p.X) * 24 + (p.Y - 23) * 12) / Vector2{24, 12}.Length();
                return Spot{1, Covered(std::max(side, -24 - p.Y))};
            });
        case Shape::Hand:    // its fingertip is at the upper end
            return Render(96, 0, 1, [](Vector2 p) {
                const float fingers[] = {ToStroke(p, {-8, -8}, {-8, 36}) - 8, ToStroke(p, {8, -8}, {8, 8}) - 7.5f,
                                         ToStroke(p, {21, -8}, {21, 4}) - 7, ToStroke(p, {33, -12}, {33, -2}) - 6,
                                         ToStroke(p, {-18, -26}, {-30, -6}) - 7};
                float shape = ToRounded(p - Vector2{11, -24}, {28, 20}, 14), seams = shape;
                for (const float finger : fingers) {
                    seams = std::max(std::min(seams, -std::abs(finger)), std::min(shape, finger));
                    shape = std::min(shape, finger);
                }
                const float edge = Clamp01((-shape - 2.5f) / 1.5f);
                return Spot{0.15f + 0.85f * edge, Covered(shape)};
            });
    }
    throw std::logic_error("a shape without a drawing");
}

}    // namespace

const Ref<Sprite>& ShapeOf(Shape shape) {
    static std::array<Ref<Sprite>, int(Shape::Hand) + 1> shapes;
    Ref<Sprite>& sprite = shapes.at(std::size_t(shape));
    if (!sprite) sprite = RenderShape(shape);
    return sprite;
}

namespace {

std::string Lowered(std::string_view text) {
    std::string lowered(text);
    std::ranges::transform(lowered, lowered.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return lowered;
}

/// Is this one of the words that an element's name is made of? One or several of a thing are the same.
bool SpeaksOf(std::string_view name, std::string_view word) {
    const std::string words = " " + Lowered(Wording(name)) + " ";
    const std::size_t found = words.find(" " + std::string(word));
    if (found == words.npos) return false;
    const std::string_view rest = std::string_view(words).substr(found + 1 + word.size());
    return rest.starts_with(' ') || rest.starts_with("s ");
}

/// Words in names, and the sign for them. The first that fits counts.
constexpr std::pair<std::string_view, const char*> Signs[] = {
    {"avatar", "player"},     {"player", "player"},    {"opponent", "player"}, {"profile", "player"},
    {"character", "player"},  {"silver", "silver"},    {"coin", "silver"},     {"gold", "gold"},
    {"currency", "gold"},     {"price", "gold"},       {"chest", "chest"},     {"reward", "chest"},
    {"gift", "chest"},        {"card", "card"},        {"rating", "trophy"},   {"trophy", "trophy"},
    {"cup", "trophy"},        {"league", "trophy"},    {"fame", "star"},       {"star", "star"},
    {"follower", "heart"},    {"ball", "ball"},        {"arsenal", "ball"},    {"pin", "pin"},
    {"lock", "lock"},         {"time", "clock"},       {"timer", "clock"},     {"clock", "clock"},
    {"crown", "crown"},       {"premium", "crown"},    {"winner", "crown"},    {"quest", "check"},
    {"setting", "gear"},      {"critical", "bolt"},    {"power", "bolt"},      {"close", "cross"},
    {"info", "question"},     {"next", "arrow_right"}, {"prev", "arrow_left"}, {"upgrade", "arrow_up"},
    {"arrow", "arrow_right"}, {"shop", "bag"},         {"store", "bag"},       {"language", "globe"},
    {"support", "letter"},    {"mail", "letter"},      {"message", "letter"},  {"delete", "bin"},
    {"edit", "pen"},          {"sound", "speaker"},    {"music", "note"},      {"home", "home"},
    {"add", "plus"},          {"plus", "plus"},        {"vibration", "phone"},
};

Ref<Sprite> LoadSign(std::string_view name) {
    for (const auto& [word, sign] : Signs)
        if (SpeaksOf(name, word))
            return Catalogue::Load<Sprite>(std::string("Assets/AssetBundles/Textures/UI/Icons/") + sign + ".png");
    return nullptr;
}

}    // namespace

const Ref<Sprite>& SignFor(std::string_view name) {
    static std::map<std::string, Ref<Sprite>, std::less<>> signs;
    const auto known = signs.find(name);
    return known != signs.end() ? known->second : signs.emplace(name, LoadSign(name)).first->second;
}

const Ref<Sprite>& TileFor(std::string_view name) {
    if (const Ref<Sprite>& sign = SignFor(name)) return sign;

    static constexpr unsigned Colors[] = {0x5b8def, 0x9b6bdf, 0xe0699f, 0xf0875a,
                                          0xe5b548, 0x5fbf8f, 0x4fb3c9, 0x7f8bd0};
    static std::array<Ref<Sprite>, std::size(Colors)> tiles;
    unsigned sum = 7;    // the same on every machine
    for (const char letter : name) sum = sum * 31 + static_cast<unsigned char>(letter);
    const std::size_t index = sum % tiles.size();
    if (!tiles[index]) {
        const Ref<Sprite>& star = ShapeOf(Shape::Star);
        const Picture& stars = *star->Source;
        tiles[index] = Render(
            128, 0, 1,
            [&](Vector2 p) {
                const int x = int(star->Area.Min.X + 48 + p.X), y = int(star->Area.Min.Y + 48 - p.Y);
                const bool isInside = std::abs(p.X) < 47 && std::abs(p.Y) < 47;
                const float mark = isInside ? float(stars.Pixels[std::size_t(y) * stars.Width + x] >> 24) / 255 : 0;
                return Spot{0.82f + p.Y / 128 * 0.3f + mark * 0.16f, Covered(ToRounded(p, {63, 63}, 26))};
            },
            Color::FromHex(Colors[index]));
    }
    return tiles[index];
}

Ref<Image> Paint(SceneObject& object, Shape shape, Color tint) {
    const Ref<Image> image = object.GetOrAdd<Image>();
    image->SetSource(ShapeOf(shape));
    image->SetRoundEnds(shape == Shape::Pill);
    image->SetHollow(shape == Shape::Ring);
    if (shape == Shape::Button) image->SetColors(Engine::Gradient::Between({0.85f, 0.85f, 0.85f, 1}, Color::White()));
    image->SetTint(tint);
    return image;
}

Ref<Image> PaintShaded(SceneObject& object, Shape shape, Color bottom, Color top) {
    const Ref<Image> image = Paint(object, shape, Color::White());
    image->SetColors(Engine::Gradient::Between(bottom, top));
    return image;
}

Ref<Image> PaintGlossy(SceneObject& object, Shape shape, Color color) {
    constexpr float Light = 1.3f;
    const Color top{std::min(1.0f, color.R * Light), std::min(1.0f, color.G * Light), std::min(1.0f, color.B * Light)};
    return PaintShaded(object, shape, color, top);
}

void AddPanel(SceneObject& object, Color bottom, Color top) {
    constexpr float Reach = 26;
    const auto add = [&object](const char* name) -> SceneObject& {
        const Ref<Rectangle> part = Rectangle::Create(name, &object);
        part->Host().Add<Engine::LayoutElement>()->IsIgnored = true;
        return part->Host();
    };
    SceneObject& shadow = add("Shadow");
    Rectangle::On(shadow)->Stretch(-Reach, -Reach * 1.5f, -Reach, -Reach * 0.5f);
    Paint(shadow, Shape::Shadow, Color::Black().WithAlpha(0.5f))->SetHollow(true);
    PaintShaded(add("Panel"), Shape::Panel, bottom, top);
    Paint(add("Edge"), Shape::Ring, Engine::Lerp(top, Text, 0.25f));
}

namespace {

/// One layer with a colour for each corner of a grid: software draws it several times as fast as lights laid over
/// one another.
class Backdrop : public Graphic {
public:
    void Paint(const Engine::Painting& painting) override {
        const Rect area = Area().Area();
        std::vector<Engine::PaintVertex> corners;
        std::vector<std::uint32_t> triangles;
        for (int row = 0; row <= Rows; ++row) {
            for (int column = 0; column <= Columns; ++column) {
                const Vector2 share{float(column) / Columns, float(row) / Rows};
                const Color color = ColorAt(share, area.Size()).WithAlpha(painting.Opacity);
                corners.push_back({painting.Place(area.Min + share * area.Size()), 0, 0, Engine::PackColor(color)});
                if (row == Rows || column == Columns) continue;
                const std::uint32_t corner = row * (Columns + 1) + column, above = corner + Columns + 1;
                triangles.insert(triangles.end(), {corner, above, above + 1, corner, above + 1, corner + 1});
            }
        }
        painting.List.AddTriangles(nullptr, painting.Clip, corners, triangles);
    }

private:
    static constexpr int Columns = 10, Rows = 18;

    static Color ColorAt(Vector2 share, Vector2 size) {
        constexpr float Reach = 950;
        constexpr struct {
            Vector2 Place;
            Color Tint;
            float Strength;
        } lights[] = {{{0.95f, 0.85f}, Blue, 0.28f}, {{0.05f, 0.2f}, Red, 0.16f}};
        Color color = Engine::Lerp(Page, PageTop, share.Y);
        for (const auto& light : lights) {
            const float near = Clamp01(1 - ((share - light.Place) * size).Length() / Reach);
            color = Engine::Lerp(color, light.Tint, near * near * (3 - 2 * near) * light.Strength);
        }
        return color;
    }
};

}    // namespace

void AddBackdrop(SceneObject& object) { object.Add<Backdrop>(); }

namespace {

class ShowsTheWay : public Component {
public:
    Vector2 Way;

    void OnActivated() override {
        Rectangle* place = Rectangle::On(Host()).Get();
        _tween = Engine::TweenValue<float>(
            this, [] { return 0.0f; },
            [this, place](float share) {
                place->SetAnchoredPosition(Way * share - Vector2{0, place->Height() / 2});
            },
            1, 0.9f, Engine::Ease::InOutSine);
        _tween->Times = Engine::Tween::Endless;
        _tween->Play();
    }
    void OnDeactivated() override { _tween->Kill(); }

private:
    Ref<Engine::ValueTween<float>> _tween;
};

}    // namespace

void AddHand(SceneObject& object, Vector2 way) {
    constexpr float Size = 190;
    const Ref<SceneObject> hand = object.AddChild("Finger");
    Rectangle::On(*hand)->Place({0.5f, 0.5f}, {0, -Size / 2}, {Size, Size});
    Paint(*hand, Shape::Hand, Text);
    hand->Add<ShowsTheWay>([&](ShowsTheWay& shows) { shows.Way = way; });
}

Ref<Label> Write(SceneObject& object, std::string_view text, float size, Color tint, bool isBold) {
    const Ref<Label> label = object.GetOrAdd<Label>();
    label->SetStyle({.Size = size, .IsBold = isBold, .Align = Engine::TextAlign::Center});
    label->SetLeastSize(size * 0.45f);
    label->SetTint(tint);
    label->SetText(text);
    if (isBold) label->SetShadow({0, -size * 0.06f}, Color::Black().WithAlpha(0.35f));
    return label;
}

Color ButtonColor(std::string_view name) {
    static constexpr struct {
        const char* Word;
        Color Tint;
    } words[] = {{"close", Red},      {"delete", Red},  {"decline", Red},  {"refuse", Red},    {"buy", Amber},
                 {"gold", Amber},     {"price", Amber}, {"shop", Amber},   {"play", Green},    {"claim", Green},
                 {"collect", Green},  {"ok", Green},    {"accept", Green}, {"confirm", Green}, {"yes", Green},
                 {"continue", Green}, {"get", Green},   {"start", Green}};
    for (const auto& word : words) {
        if (SpeaksOf(name, word.Word)) return word.Tint;
    }
    return Blue;
}

std::string Wording(std::string_view fieldName) {
    while (!fieldName.empty() && fieldName.front() == '_') fieldName.remove_prefix(1);
    for (const std::string_view prefix : {"btn", "lbl", "img", "obj", "bar", "Btn", "Lbl", "Img", "Obj", "Bar"}) {
        if (fieldName.starts_with(prefix) && fieldName.size() > prefix.size() &&
            !std::islower(static_cast<unsigned char>(fieldName[prefix.size()]))) {
            fieldName.remove_prefix(prefix.size());
            break;
        }
    }
    std::string words;
    for (std::size_t i = 0; i < fieldName.size(); ++i) {
        const auto letter = static_cast<unsigned char>(fieldName[i]);
        const auto before = static_cast<unsigned char>(i > 0 ? fieldName[i - 1] : 'A');
        const bool startsWord =
            (std::isupper(letter) && !std::isupper(before)) || (std::isdigit(letter) && std::isalpha(before) && i > 0);
        if (startsWord) words += ' ';
        words += char(i == 0 ? std::toupper(letter) : startsWord ? std::tolower(letter) : letter);
    }
    return words;
}

namespace {

/// Pressed buttons darken and shrink a little, those that cannot be pressed fade.
struct RegisterDefaultStyle {
    RegisterDefaultStyle() {
        const Ref<UIButtonStyle> style = Make<UIButtonStyle>();
        style->Pressed.Image = {0.8f, 0.8f, 0.8f, 1};
        style->Locked.Image = style->Disabled.Image = {0.6f, 0.62f, 0.75f, 0.55f};
        style->PressedScale = {0.95f, 0.95f, 1};
        Catalogue::Add("Styles/ButtonStyleDefault", style);
    }
} const registerDefaultStyle;

}    // namespace
}    // namespace Theme
