/*
 * Lays out the teaching aids that lie over the lane: a panel of words, two arrows, a backdrop
 * behind the speaker, and a darkness with a framed hole for the ball. LayOut builds them, and most
 * start hidden. ShowOnlyBall and ShowAll then switch between the darkened view and the open one
 * and move the panel to suit. The controller puts all this into its quiet state when the window is
 * shown; from there the lessons fill the panel and place the arrows.
 */
#include "pve_tutorial/tutorial/ingame_tutorial_window.h"

#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/outline.h"
#include "ui/kit/pieces.h"
#include "ui/kit/plates.h"

using namespace Kit;

namespace UISystem {
namespace {

/// Its tip stands where it is put.
SceneObject& AddPointer(SceneObject& sheet, const char* name, float size) {
    SceneObject& pointer = AddArea(sheet, {0, 0, size, size}, name);
    // The pivot is the middle of the lower edge, so a position given later is that of the arrow's
    // point, not of its centre.
    Rectangle::On(pointer)->SetPivot({0.5f, 0});
    AddPicture(pointer, {0, 0, size, size}, "UI/Icons/arrow_down");
    pointer.Add<Breathes>();
    pointer.SetActive(false);
    return pointer;
}

constexpr float PanelTop = 90, PanelTopBelowFriend = 700, FrameRounding = 56;

}    // namespace

/// The words stand above the pins, who says them in front of the lane.
void InGameTutorialView::LayOut(SceneObject& root) {
    SceneObject& speaker = AddLayer(root, "Speaker");
    AddTint(speaker, {{0, Night.Foot.WithAlpha(0.7f)}, {1, Night.Foot.WithAlpha(0.45f)}});
    SceneObject& floor = AddSheet(speaker, Edge::Bottom);
    AddGlow(floor, {-160, 640, 1400, 1400}, Violet.Middle, 0.7f);
    SceneObject& friendly = AddPicture(floor, {190, 850, 700, 1083}, "UI/Tutorial/friend")->Host();
    ComeIn(friendly, Way::ShootsUp);
    speaker.SetActive(false);

    _aroundBall = &AddLayer(root, "AroundBall");
    _darkness = AddLayer(*_aroundBall, "Darkness").Add<Kit::Darkness>();
    _darkness->SetTint(Night.Foot.WithAlpha(0.77f));
    _darkness->Rounding = FrameRounding;
    for (std::size_t i = 0; i < _frames.size(); ++i) {
        // The inner frame takes the rounding of the hole, 56; the outer one lies further out and
        // gets 56 + 24 = 80. Both are clear, so the ball stays visible through them. Their size is
        // set in ShowOnlyBall.
        PlateStyle frame = Flat(FrameRounding + 24 * static_cast<float>(i), Color::Clear(), Color::Clear());
        frame.Inside = {{WarmLetters.WithAlpha(i == 0 ? 1 : 0.45f), 0, 0, 8}};
        _frames[i] = Rectangle::On(AddPlate(*_aroundBall, {}, std::move(frame))->Host());
    }

    SceneObject& sheet = AddSheet(root, Edge::Top);
    _friend = &AddArea(sheet, {-160, 120, 900, 900}, "Friend");
    AddGlow(*_friend, {0, 0, 900, 900}, Violet.Middle, 0.7f);
    // On the sheet this area reaches from 120 - 120 = 0 down to 740. The picture ends 153 lower
    // and is cut there; the panel, moved to 700, overlaps the cut by 40.
    SceneObject& half = AddArea(*_friend, {0, -120, 900, 740}, "Half");
    half.Add<Clip>();    // she rises from behind the words, for a moment larger than she stays
    ComeIn(AddPicture(half, {220, 150, 480, 743}, "UI/Tutorial/friend")->Host(), Way::ShootsUp);
    ObjPanel = AddWidget<TutorialPanel>(sheet, {60, PanelTop, 960, 290});
    ObjPanel->Speaker = &speaker;
    ObjPanel->Host().SetActive(false);

    SceneObject& lane = AddSheet(root, Edge::Middle);
    OjbReleasePointer = &AddPointer(lane, "ReleasePointer", 100);
    ObjPinPointer = &AddPointer(lane, "PinPointer", 76);
}

// The first lesson calls this every frame while it waits for the pull, so each value is set
// outright and nothing adds up.
void InGameTutorialView::ShowOnlyBall(Vector2 ball) {
    constexpr float Aside = 218, Above = 160, Below = 560, Edge = 36, Apart = 28;
    const Rectangle& screen = *Rectangle::On(*_aroundBall);
    const Rect whole = screen.WorldArea();
    // Turns pixels into units of the layer. If the layer is 1080 units wide on 540 pixels, a ball
    // 270 pixels from the left is at 540, and the hole reaches from 322 to 758.
    const Vector2 middle = (ball - whole.Min) * (screen.Width() / whole.Width());    // from the lower left corner
    const Rect hole{{middle.X - Aside, std::max(Edge, middle.Y - Below)}, {middle.X + Aside, middle.Y + Above}};
    // The hole is measured in the layer's own coordinates and needs this corner added; the frames
    // are placed from the corner itself.
    const Vector2 corner = screen.Area().Min;
    _darkness->Hole = {corner + hole.Min, corner + hole.Max};
    for (std::size_t i = 0; i < _frames.size(); ++i) {
        const Vector2 rim = Vector2::One() * Apart * static_cast<float>(i);
        _frames[i]->Place({0, 0}, hole.Min - rim, hole.Size() + rim * 2);
    }
    _aroundBall->SetActive(true);
    _friend->SetActive(true);
    Rectangle::On(ObjPanel->Host())->SetAnchoredPosition({60, -PanelTopBelowFriend});
}

// Leaves the panel shown or hidden as it was; just its place changes.
void InGameTutorialView::ShowAll() {
    _aroundBall->SetActive(false);
    _friend->SetActive(false);
    Rectangle::On(ObjPanel->Host())->SetAnchoredPosition({60, -PanelTop});
}

void InGameTutorialController::OnWindowDidShow() {
    TutorialView().ShowAll();
    TutorialView().ObjPanel->HidePanel();
    TutorialView().OjbReleasePointer->SetActive(false);
    TutorialView().ObjPinPointer->SetActive(false);
}

namespace {
const RegisterWindow<InGameTutorialController, InGameTutorialView> window{Leaves::AtOnce};
}

}    // namespace UISystem
