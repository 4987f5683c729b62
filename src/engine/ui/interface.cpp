#include "engine/ui/interface.h"

#include <algorithm>
#include <limits>

#include "engine/render/drawn.h"
#include "engine/scene/runtime.h"
#include "engine/scene/time.h"
#include "engine/ui/shared_pictures.h"

namespace Engine {

namespace {

constexpr float FadingSeconds = 0.15f;

/// What an element inherits from those above it.
struct Surroundings {
    Affine Place;
    PaintClip Clip;
    float Opacity = 1;
    float PixelsPerUnit = 1;
    bool IsForTheEye = false;    // where things are seen, not where they are
};

Affine LocalPlace(const SceneObject& object) {
    const Vector3 position = object.LocalPosition(), scale = object.LocalScale();
    const Quaternion rotation = object.LocalRotation();
    if (rotation == Quaternion::Identity()) return {{scale.X, 0}, {0, scale.Y}, position.XY()};
    return {(rotation * Vector3{scale.X, 0, 0}).XY(), (rotation * Vector3{0, scale.Y, 0}).XY(), position.XY()};
}

void Enter(Surroundings& around, const SceneObject& object, const Rectangle* rectangle) {
    around.Place = around.Place * LocalPlace(object);
    if (!rectangle) return;
    if (rectangle->Live.Opacity) around.Opacity *= rectangle->Live.Opacity->Alpha();
    if (rectangle->Live.IsFitted) around.PixelsPerUnit *= object.LocalScale().X;
    for (const Appearance* seen : rectangle->Live.Seen) {
        if (!around.IsForTheEye) {
            if (seen->IsAway) around.Clip = {};
            continue;
        }
        const Vector2 middle = rectangle->Area().Center();
        around.Place = around.Place * Affine{{seen->Size, 0}, {0, seen->Size}, middle * (1 - seen->Size) + seen->Shift};
        around.Opacity *= seen->Alpha;
    }
    if (const Clip* cut = rectangle->Live.Cut)
        around.Clip.Narrow(around.Place.Bounds(rectangle->Area()), cut->Rounding * around.Place.Scale());
}

Surroundings SurroundingsOf(const SceneObject* object, Vector2 screen, bool isForTheEye) {
    if (!object) return {.Clip = Rect{{}, screen}, .IsForTheEye = isForTheEye};
    Surroundings around = SurroundingsOf(object->Parent(), screen, isForTheEye);
    Enter(around, *object, object->Find<Rectangle>().Get());
    return around;
}

/// Calls visit(graphic, its rectangle, what surrounds it) in drawing order for all that belongs to the sheet.
template <class Visit>
void WalkSheet(const SceneObject& object, const Canvas* sheet, Surroundings around, Visit&& visit) {
    if (!object.IsActiveSelf()) return;

    const Ref<Rectangle> rectangle = object.Find<Rectangle>();
    if (rectangle) {
        const Canvas* own = rectangle->Live.Sheet;
        if (own && own != sheet && own->OverridesSorting()) return;    // has its own turn
    }
    Enter(around, object, rectangle.Get());
    if (around.Clip.Width() <= 0 || around.Clip.Height() <= 0) return;
    if (rectangle) {
        for (Graphic* graphic : rectangle->Live.Graphics) visit(*graphic, *rectangle, around);
    }
    for (const Ref<SceneObject>& child : object.Children()) WalkSheet(*child, sheet, around, visit);
}

/// The way from the root to an object, as numbers that compare in tree order.
std::vector<int> PathOf(const SceneObject& object) {
    std::vector<int> path;
    for (const SceneObject* step = &object; step; step = step->Parent())
        path.push_back(step->Parent() ? step->SiblingIndex() : step->Number());
    std::reverse(path.begin(), path.end());
    return path;
}

struct Sheet {
    int Layer = 0, Order = 0;
    const Canvas* Page = nullptr;
    Drawn* Effect = nullptr;

    const SceneObject& Host() const { return Page ? Page->Host() : Effect->Host(); }
    bool operator<(const Sheet& b) const {
        if (Layer != b.Layer) return Layer < b.Layer;
        if (Order != b.Order) return Order < b.Order;
        if (!Effect != !b.Effect) return !Effect;
        return PathOf(Host()) < PathOf(b.Host());
    }
};

std::vector<Sheet> Sorted(const std::vector<Canvas*>& canvases) {
    const int hidden = SortingLayers::Rank(SortingLayers::Hidden);
    std::vector<Sheet> sheets;
    for (const Canvas* canvas : canvases) {
        if (canvas->OverridesSorting() || canvas->IsRoot())
            sheets.push_back({SortingLayers::Rank(canvas->SortingLayer()), canvas->SortingOrder(), canvas, nullptr});
    }
    for (Drawn* effect : DrawnThings::Current().Things) {
        if (effect->IsInInterface) sheets.push_back({effect->SortingLayer, effect->SortingOrder, nullptr, effect});
    }
    std::erase_if(sheets, [hidden](const Sheet& sheet) { return sheet.Layer == hidden; });
    std::sort(sheets.begin(), sheets.end());
    return sheets;
}

bool HidesWorld(const Graphic& graphic, const Rectangle& rectangle, const Surroundings& around, Vector2 screen) {
    constexpr float HalfPixel = 0.5f;
    const auto fillsScreen = [&](const Rect& area) {
        return area.Min.X < HalfPixel && area.Min.Y < HalfPixel && area.Max.X > screen.X - HalfPixel &&
               area.Max.Y > screen.Y - HalfPixel;
    };
    return graphic.HidesWorld() && around.Opacity * graphic.Tint().A >= 1 && fillsScreen(around.Clip) &&
           fillsScreen(around.Place.Bounds(rectangle.Area()));
}

/// Sparks and the like, flat on the screen.
void PaintEffect(Drawn& effect, const Surroundings& above, PaintList& list) {
    const Mesh* mesh = effect.MeshFor({{0, 0, -1000}, {}});
    if (!mesh || mesh->Vertices.empty()) return;

    const Affine place =
        effect.MeshSpace() == Drawn::Space::Object ? above.Place * LocalPlace(effect.Host()) : Affine();
    for (std::size_t part = 0; part < mesh->Parts.size(); ++part) {
        const Ref<Material> look =
            effect.Materials.empty() ? nullptr : effect.Materials[std::min(part, effect.Materials.size() - 1)];
        const bool hasPicture = look && look->MainTexture();
        const SharedPictures::Place& white = SharedPictures::White();
        const Ref<Picture>& source = hasPicture ? look->MainTexture() : white.Source;
        Color tint = look && look->Has("_Color") ? look->GetColor() : Color::White();
        tint.A *= above.Opacity;
        const float light = look && look->Shader() == "Particles/Additive" ? 1 : 0;

        std::vector<PaintVertex> vertices;
        for (const MeshVertex& corner : mesh->Vertices) {
            const Vector2 uv =
                hasPicture ? corner.Uv : white.Area.Center() / float(white.Source->Width);    // the picture is square
            vertices.push_back(
                {place(corner.Position.XY()), uv.X, uv.Y, PackColor(UnpackColor(corner.Color) * tint), light});
        }
        list.AddTriangles(source, above.Clip, vertices, mesh->Parts[part]);
    }
}

}    // namespace

Interface::Interface() {
    Runtime::Current().At(FrameStage::Input).Attach(Bind<&Interface::FollowScreen>(this));
    Runtime::Current().At(FrameStage::Layout).Attach(Bind<&Interface::FollowScreen>(this));
}

Interface& Interface::Current() { return Runtime::Current().Part<Interface>(); }

void Interface::SetScreenSize(Vector2 size) {
    Screen::SetSize(int(size.X), int(size.Y));
    if (size == _screenSize) return;
    _screenSize = size;
    for (Canvas* canvas : std::vector(_canvases)) Fit(*canvas);
}

void Interface::Fit(Canvas& canvas) const {
    if (!canvas.IsRoot()) return;
    const Ref<CanvasScaler> scaler = canvas.Host().Find<CanvasScaler>();
    const float pixelsPerUnit = scaler ? scaler->PixelsPerUnit() : 1;
    canvas.Host().SetLocalScale(pixelsPerUnit);
    Rectangle::On(canvas.Host())->Live.IsFitted = true;
    Rectangle::On(canvas.Host())->Place({0.5f, 0.5f}, _screenSize * 0.5f, _screenSize / pixelsPerUnit);
}

void Interface::Paint(PaintList& list) const {
    list.Clear();
    list.ScreenSize = _screenSize;
    auto fading = _fading.begin();
    const auto paintFadingBelow = [&](int layer, int order) {
        for (; fading != _fading.end() && std::pair(fading->Layer, fading->Order) < std::pair(layer, order); ++fading) {
            const float share = float(Time::RealNow() - fading->Start) / FadingSeconds;
            if (share < 1) list.AddFading(fading->Picture, 1 - 0.1f * share, 1 - share);
        }
    };
    for (const Sheet& sheet : Sorted(_canvases)) {
        paintFadingBelow(sheet.Layer, sheet.Order);
        const Surroundings above = SurroundingsOf(sheet.Host().Parent(), _screenSize, true);
        if (sheet.Effect) {
            PaintEffect(*sheet.Effect, above, list);
            continue;
        }
        LeavesSoftly* leaving = Rectangle::On(sheet.Page->Host())->Live.Leaving;
        PaintList& target = leaving ? leaving->Picture : list;
        if (leaving) target.Clear();
        target.ScreenSize = _screenSize;
        WalkSheet(sheet.Host(), sheet.Page, above,
                  [&](Graphic& graphic, const Rectangle& rectangle, const Surroundings& around) {
                      if (around.Opacity * graphic.Tint().A <= 0.001f) return;
                      if (!around.Place.Bounds(rectangle.Area()).Overlaps(around.Clip)) return;
                      if (HidesWorld(graphic, rectangle, around, _screenSize)) {    // and all that has been painted
                          list.Clear();
                          target.Clear();
                          list.HidesWorld = true;
                      }
                      graphic.Paint({target, around.Place, around.Clip, around.Opacity, around.PixelsPerUnit});
                  });
        if (leaving) list.Add(target);
    }
    paintFadingBelow(std::numeric_limits<int>::max(), 0);
}

void Interface::LetFade(const Canvas& canvas, PaintList picture) {
    const double now = Time::RealNow();
    std::erase_if(_fading, [now](const Fading& old) { return now - old.Start > FadingSeconds; });
    const std::pair place{SortingLayers::Rank(canvas.SortingLayer()), canvas.SortingOrder()};
    const auto above = std::ranges::find_if(
        _fading, [place](const Fading& other) { return std::pair(other.Layer, other.Order) > place; });
    _fading.insert(above, {place.first, place.second, std::move(picture), now});
}

std::vector<SceneObject*> Interface::HitsAt(Vector2 point) const {
    std::vector<SceneObject*> hits;
    for (const Sheet& sheet : Sorted(_canvases)) {
        if (!sheet.Page) continue;
        WalkSheet(sheet.Host(), sheet.Page, SurroundingsOf(sheet.Host().Parent(), _screenSize, false),
                  [&](Graphic& graphic, const Rectangle& rectangle, const Surroundings& around) {
                      if (!graphic.IsHitTarget() || !around.Clip.Contains(point)) return;
                      Vector2 local;
                      if (!around.Place.Undo(point, local) || !rectangle.Area().Contains(local)) return;
                      SceneObject* object = &graphic.Host();
                      if (hits.empty() || hits.back() != object) hits.push_back(object);
                  });
    }
    std::reverse(hits.begin(), hits.end());
    return hits;
}

void Interface::Enter(Canvas& canvas) {
    _canvases.push_back(&canvas);
    Fit(canvas);
}
void Interface::Leave(Canvas& canvas) { std::erase(_canvases, &canvas); }

}    // namespace Engine
