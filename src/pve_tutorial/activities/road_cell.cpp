/*
 * Draws the lane that runs through the cells of the road, the car on it, the signs and the decor
 * beside it. A cell calls LayOutRoad once to build its layers, and ShowRoad then divides them at
 * the player's place. The upper edge of _carPlace marks that place, and PlaceCar hangs the car
 * there. The car is one object that moves between cells and goes back to its first parent, hidden,
 * when no cell has it. Decor is spawned on demand and destroyed when its cell is hidden.
 */
#include "pve_tutorial/activities/road_cell.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/layout.h"
#include "foundation/util/ui_utils.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
// Both are centred on 136. Span uses just the left side and the width, so the zeros do not matter.
constexpr Box Lane{36, 0, 200, 0}, LaneWood{72, 0, 128, 0};

/// A part of the lane, between two shares of its cell's height.
void Span(Rectangle& part, const Box& lane, float from, float to) {
    // The anchors are shares of the height, so the part follows when the cell is resized.
    part.SetAnchors({0, from}, {0, to});
    part.SetOffsetMin({lane.Left, 0});
    part.SetOffsetMax({lane.Left + lane.Width, 0});
}

}    // namespace

// ---- The car ----

Ref<SponsorActivitiesCar> SponsorActivitiesCar::Add(SceneObject& home) {
    const Ref<SponsorActivitiesCar> car = AddArea(home, {0, 0, 120, Length}, "Car").Add<SponsorActivitiesCar>();
    car->_initialRoot = &home;
    car->LayOut();
    // Stays hidden until PlaceCar gives it a cell.
    car->Host().SetActive(false);
    return car;
}

void SponsorActivitiesCar::LayOut() {
    constexpr Color tyre = Color::FromHex(0x1a1030), line = Color::FromHex(0x5e0c2c);
    SceneObject& car = Host();
    AddGlow(car, {-70, -150, 260, 260}, Gold.Middle, 0.6f);    // its lights
    AddFloorShadow(car, {-24, 20, 168, 190});
    for (const Box wheels : {Box{-6, 26, 132, 36}, Box{-6, 118, 132, 38}}) AddPlate(car, wheels, Flat(12, tyre, tyre));
    PlateStyle body = Flat(38, Color::FromHex(0xff8f7d), Color::FromHex(0xc41f40));
    body.Middle = Color::FromHex(0xf2404f);
    body.Inside = {{Color::White().WithAlpha(0.55f), 5}};
    body.Behind = {{line, 0, 0, 5}, {Color::Black().WithAlpha(0.6f), 10, 14}};
    AddPlate(car, {4, 0, 112, Length}, std::move(body));
    constexpr Color cream = Color::FromHex(0xfff3dc), lamp = Color::FromHex(0xfff6c0);
    AddPlate(car, {48, 4, 24, 168}, Flat(0, cream, cream));
    for (const float left : {16.0f, 80.0f}) AddPlate(car, {left, 8, 24, 16}, Flat(8, lamp, lamp));
    PlateStyle glass = Flat(16, Color::FromHex(0xbdf0ff), Color::FromHex(0x4a8fd0));
    glass.Behind = {{line, 0, 0, 4}};
    // Passed as a copy, because the style serves again for the rear window with a smaller
    // rounding.
    AddPlate(car, {18, 38, 84, 36}, glass);
    glass.Rounding = 9;
    AddPlate(car, {20, 144, 80, 18}, std::move(glass));

    const Ref<Engine::Label> number = AddTimer(car, {60, 111}, false);
    number->SetSize(36);
    number->SetTint(WarmLetters);
    _lblFollowers = number;
}

void SponsorActivitiesCar::PlaceCar(SceneObject& newRoot, std::int64_t followers) {
    Host().SetActive(true);
    Host().SetParent(&newRoot, SceneObject::Keep::Local);
    Rectangle& place = *Rectangle::On(Host());
    // The upper middle of the new parent, with the pivot in the car's centre: the car stands
    // halfway over the edge that marks the player's place.
    place.SetAnchors({0.5f, 1});
    place.SetPivot({0.5f, 0.5f});
    place.SetAnchoredPosition({});
    Host().SetLocalScale(1);
    _lblFollowers->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(followers)));
    Engine::Layouts::Rebuild(place);
}

void SponsorActivitiesCar::ReturnCar() {
    Host().SetParent(_initialRoot.Get(), SceneObject::Keep::Local);
    Host().SetActive(false);
}

// Lets the car arrive from below without moving its rectangle's position. The way is cut at 1400
// units, which take 2 seconds. A way of 210 would take 0.3, so it is stretched to 0.6.
void SponsorActivitiesCar::RollFrom(float below) {
    constexpr float Furthest = 1400, UnitsPerSecond = 700, Shortest = 0.6f;
    const float way = std::min(below, Furthest);
    // The tween's setter looks this component up without a check, so it has to exist first.
    const Ref<Engine::Appearance> seen = Host().GetOrAdd<Engine::Appearance>();
    // Otherwise two tweens would write to the same shift.
    if (_rolling) _rolling->Kill();
    _rolling = Engine::TweenValue<float>(
        this, [way] { return -way; }, [this](float left) { Host().Find<Engine::Appearance>()->Shift.Y = left; }, 0,
        std::max(Shortest, way / UnitsPerSecond), Engine::Ease::InOutSine);
    // Set at once, so that the car is not seen at its goal before the tween's first step.
    seen->Shift.Y = -way;
    _rolling->Play();
}

// ---- The lane ----

void RoadSurface::Paint(const Engine::Painting& painting) {
    if (!_wood) _wood = PictureAt("UI/Fame/road");
    if (!_wood) return;
    const Rect area = Area().Area();
    // The height of one picture when it is scaled to the lane's width.
    const float tile = _wood->Area.Height() * area.Width() / _wood->Area.Width();
    // With a tile of 400, a start of 1000 gives 200, so the wood runs on from the cell below
    // without a seam. Rounding down keeps the result positive for a negative start, too: -100
    // gives 300.
    float place = Start - std::floor(Start / tile) * tile;    // in the tile that the piece begins in
    for (float from = area.Min.Y; from < area.Max.Y; place = 0) {
        // Up to the end of the tile or of the area. From place 200, an area of 500 is filled by
        // pieces of 200 and 300.
        const float length = std::min(tile - place, area.Max.Y - from);
        Rect pixels = _wood->Area;    // its rows run downwards
        const float bottom = pixels.Max.Y, scale = _wood->Area.Height() / tile;
        pixels.Max.Y = bottom - place * scale;
        pixels.Min.Y = bottom - (place + length) * scale;
        painting.AddQuad(_wood->Source, {{area.Min.X, from}, {area.Max.X, from + length}}, pixels, Tint());
        from += length;
    }
}

void RoadCell::LayOutRoad(SceneObject& root, float height, float beyondBelow, float beyondAbove) {
    const float whole = height + beyondBelow + beyondAbove;
    // The lane reaches past the cell above and below by the given lengths. The top is negative
    // because a box is measured downwards.
    SceneObject& edge = AddArea(root, {Lane.Left - 6, -beyondAbove, Lane.Width + 12, whole}, "Edge");
    edge.Add<Image>()->SetTint(Night.Foot);    // a plate's soft ends would be lines across the lane
    _surface = AddArea(edge, {6, 0, Lane.Width, whole}, "Surface").Add<RoadSurface>();

    const Ref<Image> ahead = AddLayer(root, "Ahead").Add<Image>();
    ahead->SetTint(Color::FromHex(0x160a38, 0.66f));
    _ahead = Rectangle::On(ahead->Host());
    const Ref<Image> done = AddLayer(root, "Done").Add<Image>();
    done->SetTint(Color::FromHex(0xffc23e, 0.4f));
    _rtFillProgress = Rectangle::On(done->Host());
    _carPlace = Rectangle::On(AddLayer(root, "CarPlace"));
}

// The shares run from the cell's foot. The light begins at lightFrom, and the maximum keeps a part
// from turning upside down: with lightFrom 0.3 and fill 0 the lit part is empty and the dark one
// goes from 0.3 to 1.
void RoadCell::ShowRoad(float start, float fill, float lightFrom) {
    _surface->Start = start;
    Span(*_rtFillProgress, LaneWood, lightFrom, std::max(lightFrom, fill));
    Span(*_carPlace, LaneWood, lightFrom, std::max(lightFrom, fill));
    Span(*_ahead, Lane, std::max(lightFrom, fill), 1);
}

void RoadCell::PlaceCar(SponsorActivitiesCar& car, std::int64_t playerFollowers) {
    _carPlace->Host().MoveToFront();    // over the signs on the lane
    car.PlaceCar(_carPlace->Host(), playerFollowers);
}

Handle<Engine::Label> RoadCell::AddSign(SceneObject& root, Box box) {
    const Ref<Engine::Label> sign = AddTag(root, box, Gold, "");
    sign->SetSize(box.Height * 0.6f);
    return sign;
}

// The car is given in units from the cell's foot. A sign in its way gives room: with room 120 and
// a place of 100, a car at 150 pushes the reached sign down to 30, and a car at 90 pushes the sign
// ahead up to 210. Farther off, the sign keeps its place.
void RoadCell::ShowSign(const Handle<Engine::Label>& sign, std::int32_t followers, float shareOfCell, float car) {
    constexpr float Gap = 6, Tolerance = 0.5f;
    const float height = Rectangle::On(Host())->Height(), place = height * shareOfCell;
    // Half a unit of tolerance, so that rounding does not leave a sign grey when the car stands
    // right on it.
    const bool isReached = car >= place - Tolerance;
    Rectangle& plate = *Rectangle::On(*sign->Host().Parent());
    const float room = (SponsorActivitiesCar::Length + plate.Height()) / 2 + Gap;
    const float seen = isReached ? std::min(place, car - room) : std::max(place, car + room);
    // From the foot to an offset from the cell's top: in a cell of 270, a plate of 40 seen at 60
    // gets 60 + 20 - 270 = -190.
    plate.SetAnchoredPosition({plate.AnchoredPosition().X, seen + plate.Height() / 2 - height});

    const Tone& tone = isReached ? Gold : Grey;
    sign->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(followers)));
    sign->SetOutline(3.5f, tone.Outline, 1);
    Relief relief = TagRelief;
    relief.Rounding = plate.Height() / 2;
    plate.Host().Find<Engine::Plate>()->SetStyle(Raised(tone, relief));
}

// ---- Beside the road ----

void SponsorActivitiesHelper::ShowDecors(SceneObject& holder, const std::vector<FameDecorVisualData>& decors) {
    // A second call changes nothing, even with other decors, until HideDecors has cleared the
    // flag.
    if (std::exchange(_isDecorShowed, true)) return;
    for (const FameDecorVisualData& decor : decors) {
        for (const auto& [x, y, scale, degrees] : decor.PositionOffset) {
            Ref<SceneObject> thing;
            // A picture goes before a prefab, and an entry with neither is skipped.
            if (decor.Decor) {
                const Ref<Image> image = AddLayer(holder, "Decor").Add<Image>();
                image->SetSource(decor.Decor);
                thing = &image->Host();
                Rectangle::On(*thing)->Place({0.5f, 0.5f}, {x, y}, decor.Decor->OwnSize());
            } else if (decor.Prefab) {
                thing = decor.Prefab->Create(&holder);
                thing->SetLocalPosition({x, y, 0});
            } else {
                continue;
            }
            thing->SetLocalScale(scale);
            thing->SetLocalRotation(Quaternion::FromEuler({0, 0, degrees}));
            _spawned.push_back(thing);
        }
    }
}

void SponsorActivitiesHelper::HideDecors() {
    _isDecorShowed = false;
    // The list is emptied before the things are destroyed, and a handle whose object is already
    // gone is passed over.
    for (const Handle<SceneObject>& thing : std::exchange(_spawned, {}))
        if (thing) thing->Destroy();
}

}    // namespace UISystem
