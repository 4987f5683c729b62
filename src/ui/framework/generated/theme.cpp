#include "ui/framework/generated/theme.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <map>
#include <string>
#include <vector>

#include "engine/animation/tween.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/font.h"
#include "engine/ui/layout.h"
#include "foundation/util/ui_utils.h"
#include "ui/framework/controls/button_style.h"
#include "ui/kit/plates.h"

namespace Theme {

using Engine::Clamp01;

namespace {

/// Is this one of the words that an element's name is made of? One or several of a thing are the same.
bool SpeaksOf(std::string_view name, std::string_view word) {
    const std::string words = " " + UIUtils::GetLowerString(Wording(name)) + " ";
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

    unsigned sum = 7;    // the same on every machine
    for (const char letter : name) sum = sum * 31 + static_cast<unsigned char>(letter);
    return PlainTile(sum);
}

namespace {

const Kit::Tone& ToneOf(Color middle) {
    for (const Kit::Tone* tone : {&Kit::Green, &Kit::Red, &Kit::Gold})
        if (tone->Middle == middle) return *tone;
    return Kit::Blue;
}

}    // namespace

Ref<Engine::Plate> Wear(SceneObject& object, Engine::PlateStyle style) {
    const Ref<Engine::Plate> plate = object.GetOrAdd<Engine::Plate>();
    plate->SetStyle(std::move(style));
    return plate;
}

Ref<Image> Paint(SceneObject& object, Shape shape, Color tint) {
    if (shape == Shape::Button) return Wear(object, Kit::Raised(ToneOf(tint), Kit::SmallButtonRelief));

    const Ref<Image> image = object.GetOrAdd<Image>();
    image->SetSource(ShapeOf(shape));
    image->SetRoundEnds(shape == Shape::Pill);
    image->SetHollow(shape == Shape::Ring);
    image->SetTint(tint);
    return image;
}

Ref<Image> PaintShaded(SceneObject& object, Shape shape, Color bottom, Color top) {
    const Ref<Image> image = Paint(object, shape, Color::White());
    image->SetColors(Engine::Gradient::Between(bottom, top));
    return image;
}

void AddPanel(SceneObject& object, const Kit::Tone& tone) {
    const Ref<Rectangle> part = Rectangle::Create("Panel", &object);
    part->Host().Add<Engine::LayoutElement>()->IsIgnored = true;
    Wear(part->Host(), Kit::Framed(tone, 48, 5, 12));
}

namespace {

/// One layer with a colour for each corner of a grid: software draws it several times as fast as lights laid over
/// one another.
class Backdrop : public Graphic {
public:
    Kit::Tone Tone;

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

    /// Brightest behind the upper half, where the lamps of the hall hang.
    Color ColorAt(Vector2 share, Vector2 size) const {
        constexpr float Reach = 1100, Strength = 0.5f;
        constexpr Vector2 lamps{0.5f, 0.68f};
        const float near = Clamp01(1 - ((share - lamps) * size).Length() / Reach);
        return Engine::Lerp(Engine::Lerp(Tone.Foot, Tone.Bottom, share.Y), Tone.Middle,
                            near * near * (3 - 2 * near) * Strength);
    }
};

}    // namespace

void AddBackdrop(SceneObject& object, const Kit::Tone& tone) {
    object.Add<Backdrop>([&tone](Backdrop& backdrop) { backdrop.Tone = tone; });
}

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
    SceneObject& hand = AddArea(object, "Finger", {0.5f, 0.5f}, {0, -Size / 2}, {Size, Size});
    Paint(hand, Shape::Hand, Text);
    hand.Add<ShowsTheWay>([&](ShowsTheWay& shows) { shows.Way = way; });
}

SceneObject& AddArea(SceneObject& parent, std::string name, Vector2 anchor, Vector2 position, Vector2 size) {
    const Ref<Rectangle> area = Rectangle::Create(std::move(name), &parent);
    area->Place(anchor, position, size);
    return area->Host();
}

Ref<Label> AddText(SceneObject& parent, std::string name, Vector2 position, Vector2 size, float letters, Color tint,
                   bool isBold) {
    return Write(AddArea(parent, std::move(name), {0.5f, 0.5f}, position, size), "", letters, tint, isBold);
}

Ref<Label> Write(SceneObject& object, std::string_view text, float size, Color tint, bool isBold) {
    const Ref<Label> label = object.GetOrAdd<Label>();
    label->SetStyle({.Size = size, .IsBold = isBold, .Align = Engine::TextAlign::Center});
    label->SetLeastSize(size * 0.45f);
    label->SetTint(tint);
    label->SetText(text);
    if (isBold && tint != Panel) Outline(*label, Kit::Plum);    // dark letters stand on paper
    return label;
}

void Outline(Label& label, const Kit::Tone& ground) {
    const float size = label.Style().Size;
    label.SetOutline(std::min(8.0f, 1 + size * 0.085f), ground.Outline, size > 40 ? 2 : 1);
}

const Kit::Tone& ButtonTone(std::string_view name) {
    static constexpr struct {
        const char* Word;
        const Kit::Tone& Tone;
    } words[] = {{"close", Kit::Red},      {"delete", Kit::Red},   {"decline", Kit::Red},   {"refuse", Kit::Red},
                 {"cancel", Kit::Red},     {"buy", Kit::Gold},     {"gold", Kit::Gold},     {"price", Kit::Gold},
                 {"shop", Kit::Gold},      {"play", Kit::Green},   {"claim", Kit::Green},   {"collect", Kit::Green},
                 {"ok", Kit::Green},       {"accept", Kit::Green}, {"confirm", Kit::Green}, {"yes", Kit::Green},
                 {"continue", Kit::Green}, {"get", Kit::Green},    {"start", Kit::Green}};
    for (const auto& word : words) {
        if (SpeaksOf(name, word.Word)) return word.Tone;
    }
    return Kit::Blue;
}

const Kit::WindowKind& KindOf(std::string_view name) {
    static constexpr struct {
        const Kit::WindowKind& Kind;
        std::initializer_list<const char*> Words;
    } kinds[] = {{Kit::StoreKind, {"store", "shop", "offer", "buy", "season", "pass"}},
                 {Kit::ArsenalKind, {"arsenal", "ball", "gear", "equip"}},
                 {Kit::ActivityKind, {"activity", "activities", "quest", "wheel", "tower", "pve", "sponsor"}},
                 {Kit::LeagueKind, {"league", "friend", "opponent", "rating"}},
                 {Kit::PrizeKind, {"reward", "prize"}}};
    for (const auto& kind : kinds)
        for (const char* word : kind.Words)
            if (SpeaksOf(name, word)) return kind.Kind;
    return Kit::PersonalKind;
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
