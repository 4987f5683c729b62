/*
 * Builds the scene objects that LeagueBody drives and stores them in its fields, so Add has to run
 * before Setup. One list takes the cells of both layouts, and above it two heads share one area,
 * of which ShowLayout shows one. The pinned row, the moved rows and the waiting sign get layers of
 * their own over the same list rectangle.
 */
#include "engine/animation/tween.h"
#include "foundation/sound/sound_behaviour.h"
#include "progression/leagues/league_body.h"
#include "progression/leagues/league_info_cell.h"
#include "progression/leagues/league_zone_cell.h"
#include "ui/kit/list.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

/// Something is on its way.
class TurningBall : public Component {
public:
    void OnActivated() override {
        constexpr float SecondsARound = 1.2f;
        // One turn is made at the first activation and then reused. It ends at the angle it began
        // with and runs evenly, so the endless repeat shows no jump.
        if (!_turning) {
            _turning = TweenRoll(Host(), -360, SecondsARound, Engine::Ease::Linear);
            _turning->Times = Engine::Tween::Endless;
        }
        _turning->Restart();
    }
    void OnDeactivated() override { _turning->Pause(); }

private:
    Ref<Engine::Tween> _turning;
};

/// The evening sky behind the head's letters, darker where they stand. In a panel it fades into that.
void AddMural(SceneObject& head, Box box, bool fades) {
    constexpr float BannerShape = 2.4f;    // width by height
    constexpr Color bright = Color::White(), dim = Color::FromHex(0x7f9aa6);
    // The clip stays 5 inside the head, but a picture that fades goes down to the lower edge. For
    // a height of 200 the clip is 190 high, or 195 with the fade.
    SceneObject& clip = AddRoundClip(head, {5, 5, box.Width - 10, box.Height - (fades ? 5 : 10)}, 43);
    const Ref<Engine::Image> sky =
        AddPicture(clip, {0, -90, box.Width, box.Width / BannerShape}, "SeasonPass/Banners/season_1");
    Engine::Gradient colors;
    if (fades)
        colors.Colors = {{0.15f, bright.WithAlpha(0)}, {0.4f, bright}, {1, dim}};
    else
        colors.Colors = {{0, bright}, {1, dim}};
    sky->SetColors(colors, fades ? 90.0f : 0.0f);
}

}    // namespace

Ref<LeagueBody> LeagueBody::Add(SceneObject& object, const Place& place) {
    const Ref<LeagueBody> body = object.Add<LeagueBody>();
    body->_sound = object.Add<SoundBehaviour>();
    body->LayOutList(place);
    body->LayOutHeads(place);
    return body;
}

void LeagueBody::LayOutHeads(const Place& place) {
    const Box& box = place.Head;
    SceneObject& head = place.IsInPanel ? AddArea(Host(), box, "Head") : AddPanel(Host(), box, Forest)->Host();
    AddMural(head, box, place.IsInPanel);
    ObjPlayerHead = &AddLayer(head, "PlayerHead");
    ObjLeagueHead = &AddLayer(head, "LeagueHead");
    LayOutPlayerHead(box);
    LayOutLeagueHead(box);
}

void LeagueBody::LayOutPlayerHead(Box box) {
    // The icon ends at 20 + 256 = 276, so the texts beside it start at 300.
    constexpr float Left = 300;
    SceneObject& head = *ObjPlayerHead;
    AddGlow(head, {-40, -90, 380, 380}, Gold.Middle, 0.35f);
    ImgLeagueIcon = AddPicture(head, {20, -32, 256, 256}, "");
    LblLeagueName = AddLeftText(head, {Left, 30, box.Width - Left - 36, 76}, "", Letters::Title, Forest);

    SceneObject& current = AddLayer(head, "Current");
    for (const auto& digits : AddDaysLeft(AddPlate(current, {Left, 124, 276, 64}, Pill(64))->Host()))
        LblTimerDigits.push_back(digits);
    BtnToLeagueLayout = AddButton(current, {box.Width - 336, 112, 300, 84}, Blue, "ALL LEAGUES");
    ObjCurrentLeagueHolder = &current;

    SceneObject& previous = AddLayer(head, "Previous");
    AddLeftText(previous, {Left, 118, 500, 70}, "LAST SEASON", Letters::Head, Forest)->SetTint(WarmLetters);
    ObjPreviousLeagueHolder = &previous;
}

void LeagueBody::LayOutLeagueHead(Box box) {
    SceneObject& head = *ObjLeagueHead;
    // Both titles lie in the same place, and one is shown at a time. The width leaves room for the
    // button: the text ends at box.Width - 382, and the button starts at box.Width - 366.
    const auto addTitle = [&](const char* words) {
        SceneObject& title = AddLayer(head, "Title");
        AddLeftText(title, {48, 62, box.Width - 430, 96}, words, Letters::Title, Forest)->SetSize(72);
        return &title;
    };
    ObjCurrentLeagueInfoHolder = addTitle("ALL LEAGUES");
    ObjPromotedLeagueInfoHolder = addTitle("NEW LEAGUE!");
    // The button is a child of the first title, so it goes away with it during a promotion.
    BtnToPlayerLayout = AddButton(*ObjCurrentLeagueInfoHolder, {box.Width - 366, 70, 330, 84}, Blue, "LEADERBOARD");
}

void LeagueBody::LayOutList(const Place& place) {
    const auto fill = [&](SceneObject& object) -> SceneObject& {
        Rectangle::On(object)->Stretch(place.ListSides, place.ListBottom, place.ListSides, place.ListTop);
        return object;
    };
    // All kinds of cells are registered at once, because the two layouts share this list and swap
    // its data provider.
    Scroll = AddList(
        Host(), {},
        {CellOf<LeaguePlayerCell>("Player"), CellOf<LeagueZoneCell>("PlayerZone"), CellOf<LeagueInfoCell>("Info")}, 0);
    Scroll->CellsForceExpand = true;
    Scroll->LeftTopPadding = {0, 8};
    Scroll->RightBottomPadding = {0, 28};    // the last strip ends below its row
    fill(Scroll->Host());

    // Takes the list's own rectangle, so that the anchors 0 and 1 set in HandleOwnRowVisibility
    // are the list's lower and upper edges.
    SceneObject& pinned = fill(AddLayer(Host(), "PinnedRow"));
    SceneObject& row = AddLayer(pinned, "Row");
    PlayerCell = row.Add<LeaguePlayerCell>();
    PlayerCell->LayOut(row);
    // A row that is lifted is larger than the list; those that have left the list are not seen.
    constexpr float Larger = 120;
    SceneObject& seen = AddLayer(Host(), "MovedRows");
    // The clip reaches 120 past the list at the sides and 30 above it, and the inner layer takes
    // the same amounts back. With ListSides 20 and ListTop 300 the clip gets -100 and 270, and the
    // rows lie at 20 and 300 again, as in the list.
    Rectangle::On(seen)->Stretch(place.ListSides - Larger, place.ListBottom, place.ListSides - Larger,
                                 place.ListTop - Larger / 4);
    seen.Add<Clip>();
    ObjMovedContentHolder = &AddLayer(seen, "Rows");
    Rectangle::On(*ObjMovedContentHolder)->Stretch(Larger, 0, Larger, Larger / 4);

    constexpr float BallSize = 140;
    SceneObject& waiting = fill(AddLayer(Host(), "Waiting"));
    SceneObject& ball = AddPicture(waiting, {}, "Items/Balls/Large/spin_1")->Host();
    Rectangle::On(ball)->Place({0.5f, 0.5f}, {}, {BallSize, BallSize});
    ball.Add<TurningBall>();
    ObjWaiting = &waiting;
}

}    // namespace UISystem
