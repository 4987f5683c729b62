/*
 * Builds and fills the cells of a vertical road that climbs from a start cell through levels,
 * steps and separators to a finish. In each cell LayOut creates the fixed tree of elements and
 * keeps references to them, and Setup then writes the data of one piece of road into them, so
 * LayOut has to come first. The same cell can be set up again for other data, which is why Setup
 * also resets what an earlier use may have left. Road and follower signs come from the shared
 * RoadCell, while pictures of levels go through LevelView. Decors are placed in Setup and taken
 * down in HideView.
 */
#include "pve_tutorial/activities/activity_cells.h"

#include "common/vocabulary.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "model/progression/fame.h"
#include "network/data/entity_templates_holder.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

// Shares of a cell's height, measured from its lower end. LayOut turns them over with 1 - share
// because boxes are measured from the top, and Setup passes the same constants to ShowSign, so
// both uses have to stay in step.
constexpr float LevelSignAt = 0.6f, StepSignAt = 0.23f;
/// Road and ground go on so far beyond the first and the last cell, for lists that are pulled too far.
constexpr float Beyond = 156 * 7;

Ref<Image> AddGround(SceneObject& root, float top, float height) {
    constexpr float beside = RoadCell::Beside;
    return AddArea(root, {-beside, top, RoadCell::Width + 2 * beside, height}, "Ground").Add<Image>();
}

/// On broad screens a level's picture goes on at both sides as in a mirror, up to its moon or cabin, and fades away.
constexpr float MirroredShare = 0.38f;

// Coordinates are those of the cell: the left strip ends at x 0 and the right one starts at the
// cell's width, so both touch the picture's edges without a gap.
Ref<Image> AddMirrored(SceneObject& root, float top, bool isLeft) {
    constexpr float width = RoadCell::Width * MirroredShare;
    const Box box{isLeft ? -width : RoadCell::Width, top, width, LevelView::Height};
    const Ref<Image> view = AddArea(root, box, "Mirrored").Add<Image>();
    view->Area().SetPivot({1, 1});    // where it is turned over
    // A scale of -1 turns the strip over about its pivot. With the pivot on the right edge, what
    // lay to the left of it comes to lie to the right, so pivot and scale have to be changed
    // together.
    view->Host().SetLocalScale({-1, 1, 1});
    const Color near = Color::White(), far = near.WithAlpha(0);
    Engine::Gradient fade;
    // The gradient runs in the strip's own space, before the turning. In the left strip position 0
    // ends up at the right, against the picture, and so gets the opaque colour; in the right strip
    // it is position 1 that touches the picture.
    fade.Colors = {{0, isLeft ? near : far}, {1, isLeft ? far : near}};
    view->SetColors(std::move(fade), 0);
    return view;
}

// Cuts out the part of the sprite that borders on the strip. For an area from 0 to 1000 the left
// strip gets 0 to 380 and the right one 620 to 1000. The strip is the same share of the cell's
// width, so the cut keeps the scale of the whole picture. No sprite gives none back.
Ref<Sprite> Mirrored(const Ref<Sprite>& view, bool isLeft) {
    if (!view) return nullptr;
    Rect part = view->Area;
    const float width = part.Width() * MirroredShare;
    (isLeft ? part.Max.X : part.Min.X) = isLeft ? part.Min.X + width : part.Max.X - width;
    return Make<Sprite>(view->Source, part);
}

// A dark base with 14 percent of the fame colour mixed in: a red of 255 lifts the base's 21 to
// about 54. Without a level the night tone takes the place of the fame colour, so null is allowed
// here.
Color GroundOf(const RoadCellLooks& looks) {
    return Lerp(Color::FromHex(0x150a48), looks.Level ? looks.Level->FameColor : Night.Middle, 0.14f);
}

Color LockedColor() { return Game::LocalConfigHolder::Default()->VisualFameLevelConfig->LockedFameColor; }

// Starts at x 276, right of the road, so decors are placed relative to that edge and not to the
// cell's.
SceneObject& AddDecorHolder(SceneObject& root, float height) {
    return AddArea(root, {276, 0, RoadCell::Width - 276, height}, "Decor");
}

}    // namespace

// The order of adding is the order of the layers: the fade comes last and is as broad as the
// ground, so it covers the picture and both strips. The picture is returned for callers that use
// it as their background.
Ref<Image> LevelView::Add(SceneObject& root, float top) {
    _left = AddMirrored(root, top, true);
    _right = AddMirrored(root, top, false);
    const Ref<Image> picture = AddArea(root, {0, top, RoadCell::Width, Height}, "View").Add<Image>();
    _picture = picture;
    _fade = AddGround(root, top, Height);
    return picture;
}

// A missing level or background is allowed: the picture becomes a plain area in the ground colour
// and the strips are hidden, as they would have nothing to mirror.
void LevelView::Show(const FameLevelVisualData* level, Color ground) {
    const Ref<Sprite> view = level ? level->Background : nullptr;
    _picture->SetSource(view);
    _picture->SetTint(view ? Color::White() : ground);
    for (const bool isLeft : {true, false}) {
        Image& beside = isLeft ? *_left : *_right;
        beside.SetSource(Mirrored(view, isLeft));
        beside.Host().SetActive(view != nullptr);
    }
    Engine::Gradient fade;
    // Opaque ground at both ends and clear from 0.4 to 0.7, so the picture melts into the cell's
    // ground without a visible edge. This works when the caller tints its ground with the same
    // colour.
    fade.Colors = {{0, ground}, {0.4f, ground.WithAlpha(0)}, {0.7f, ground.WithAlpha(0)}, {1, ground}};
    _fade->SetColors(std::move(fade));
}

// ---- Start and finish ----

void SponsorActivitiesStartCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({Width, Height});
    // The ground reaches beyond the lower end, as this is the bottom of the road. The finish cell
    // does the same at the top, starting at -Beyond.
    ImgBack = AddGround(root, 0, Height + Beyond);
    _home.Add(root, Height - LevelView::Height);
    LayOutRoad(root, Height, Beyond);
    constexpr float line = Height * 0.2f, square = 20;
    for (int i = 0; i < 20; ++i) {
        // Two rows of ten squares. Adding the row number shifts the pattern by one: square 0 is
        // white, while square 10 below it gives 1 + 10 = 11, which is odd and therefore dark.
        const Color color = (i / 10 + i) % 2 ? Color::FromHex(0x140b2b) : Color::White();
        AddPlate(root, {36 + square * float(i % 10), line + square * float(i / 10), square, square},
                 Flat(0, color, color));
    }
    AddText(root, {276, line - 30, 768, 80}, "START", Letters::Title)->SetAlign(Engine::TextAlign::Left);
    ObjDecorHolder = &AddDecorHolder(root, Height);
}

void SponsorActivitiesStartCell::Setup(const RoadCellLooks& looks, float fill,
                                       const std::vector<FameDecorVisualData>& decors) {
    constexpr int Newcomers = 0;    // their level has no gate of its own
    ImgBack->SetTint(GroundOf(looks));
    _home.Show(Game::LocalConfigHolder::Default()->VisualFameLevelConfig->GetFameLvlData(Newcomers), GroundOf(looks));
    // The strip begins Beyond units below the cell, so its start is moved back by as much.
    // Otherwise the road here would not line up with that of the next cell.
    ShowRoad(looks.RoadStart - Beyond, fill, 0.8f);
    _decor.ShowDecors(*ObjDecorHolder, decors);
}

void SponsorActivitiesStartCell::HideView() {
    _decor.HideDecors();
    RoadCell::HideView();
}

void SponsorActivitiesFinishCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({Width, Height});
    ImgBack = AddGround(root, -Beyond, Height + Beyond);
    LayOutRoad(root, Height, 0, Beyond);
    // Covers the road and its extension upwards, from x 30 to 242, so its middle is x 136. The
    // tint stays opaque for 94 percent of the length and fades out over the rest.
    SceneObject& pit = AddArea(root, {30, -Beyond, 212, Beyond + Height}, "Pit");
    AddTint(pit, {{0, Color::FromHex(0x0b0620)}, {0.94f, Color::FromHex(0x0b0620)}, {1, Color::FromHex(0x0b0620, 0)}});
    // A radius of 17 is half of the 34 units each plate measures, which makes it a circle.
    PlateStyle pin = Flat(17, Color::White(), Color::FromHex(0xe3d9f5));
    pin.Inside = {{Color::White(), 0, 0, 6}, {Red.Middle, 0, 0, 9}};
    pin.Behind = {{Color::Black().WithAlpha(0.6f), 7, 8}};
    // Ten pins in rows of one to four, each row 34 units higher than the one before. Moving the
    // row's start left by 18.5, half the spacing of 37, keeps it centred on x 136: the last row
    // runs from 63.5 to 208.5.
    for (int row = 0; row < 4; ++row)
        for (int i = 0; i <= row; ++i)
            AddPlate(root, {119 - 18.5f * float(row) + 37 * float(i), 430 - 34 * float(row), 34, 34}, pin);
    AddGlow(root, {480, 202, 340, 340}, Gold.Middle, 0.5f);
    ObjDecorHolder = &AddDecorHolder(root, Height);
}

void SponsorActivitiesFinishCell::Setup(const RoadCellLooks& looks, const std::vector<FameDecorVisualData>& decors) {
    ImgBack->SetTint(GroundOf(looks));
    // No part of the road is filled in this cell, whatever the player's progress.
    ShowRoad(looks.RoadStart, 0);
    _decor.ShowDecors(*ObjDecorHolder, decors);
}

void SponsorActivitiesFinishCell::HideView() {
    _decor.HideDecors();
    RoadCell::HideView();
}

// ---- A level ----

void SponsorActivitiesLevelCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({Width, Height});
    _ground = AddGround(root, 0, Height);
    ImgBack = _view.Add(root, 0);
    ObjDecorHolder = &AddDecorHolder(root, Height);
    LayOutRoad(root, Height);
    // Subtracting half of the sign's 72 units puts its middle, not its top, at the chosen share of
    // the height.
    LblFollowers = AddSign(root, {44, Height * (1 - LevelSignAt) - 36, 184, 72});
    Rectangle::On(LblFollowers->Host())->Place({0, 1}, {62, 0}, {112, 70});
    AddPicture(*LblFollowers->Host().Parent(), {10, 9, 50, 50}, "UI/Icons/heart");

    LblLevelTitle = AddLeftText(root, {276, 34, 768, 96}, "", Letters::Title);
    LblLevelTitle->SetSize(84);
    LblLevelCounter = AddTag(root, {276, 146, 192, 60}, Pink, "");
    LblLevelCounter->SetSize(32);
    LblSponsorTitle = AddLeftText(root, {476, 280, 560, 70}, "", Letters::Head);

    const Ref<Engine::Plate> frame = AddPlate(root, {276, 232, 168, 168}, {});
    ImgSponsorFrame = frame;
    ImgSponsorLogo = AddPicture(frame->Host(), {16, 16, 136, 136}, "");
    ObjNoSponsor = &AddPicture(frame->Host(), {14, 14, 140, 140}, "UI/Sponsors/ICN_unknown_sponsor")->Host();
    ObjUnlockedHolder = &AddArea(root, {492, 232, 552, 168}, "Unlocked");
    // The frame reaches from 232 to 400, so its middle is at 316, the value used with a minus
    // below because anchored positions count upwards.
    Rectangle::On(*ObjUnlockedHolder)->SetPivot({0, 0.5f});    // however large, it stays beside the frame's middle
    Rectangle::On(*ObjUnlockedHolder)->SetAnchoredPosition({492, -316});
}

void SponsorActivitiesLevelCell::Setup(const RoadCellLooks& looks, const SponsorCellData& cellData,
                                       const std::vector<Prize>& unlocked) {
    ShowRoad(looks.RoadStart, cellData.FillProgress);
    ShowSign(LblFollowers, cellData.Followers, LevelSignAt, looks.Car);
    const Color ground = GroundOf(looks);
    _ground->SetTint(ground);
    // Takes the very colour given to _ground, since the ends of the view's fade have to match it.
    _view.Show(looks.Level, ground);

    LblLevelTitle->SetText(looks.Level ? UIUtils::GetUpperString(looks.Level->Title) : "");
    LblLevelCounter->SetText(Format(Game::Vocabulary::SPONSOR_ACTIVITIES_FAME_LEVEL_COUNTER_FORMAT, cellData.LevelId));
    ShowSponsor(looks, cellData);
    // Prizes are rebuilt when the cell receives another level: going from 4 to 5 does it, a
    // refresh of 5 does not. The exchange stores the new id in the same step. A list that changes
    // for the same level is therefore not picked up here.
    if (std::exchange(_levelId, cellData.LevelId) != cellData.LevelId) ShowUnlocked(unlocked);
    if (looks.Level) _decor.ShowDecors(*ObjDecorHolder, looks.Level->FamelevelDecors);
}

void SponsorActivitiesLevelCell::ShowSponsor(const RoadCellLooks& looks, const SponsorCellData& cellData) {
    // Both are needed, because the sponsor's look takes its tone from the level's colour. If
    // either is missing, the cell shows the unknown sponsor in the locked colour.
    const bool hasSponsor = looks.Sponsor && looks.Level;
    ObjNoSponsor->SetActive(!hasSponsor);
    ImgSponsorLogo->Host().SetActive(hasSponsor);
    LblSponsorTitle->Host().SetActive(hasSponsor);
    const Tone tone = BrightTone(hasSponsor ? looks.Level->FameColor : LockedColor());
    LblLevelTitle->SetOutline(7, tone.Outline, 3);
    LblLevelCounter->SetOutline(3.5f, tone.Outline, 1);
    // The label sits on the tag's plate, so the plate to be dressed is found on its parent.
    LblLevelCounter->Host().Parent()->Find<Engine::Plate>()->SetStyle(Raised(tone, {20, 3, 0, 4, 8, 10}));
    constexpr Relief frame{44, 5, 7, 5, 18, 20};
    ImgSponsorFrame->SetStyle(!hasSponsor                 ? Framed(Night, 44, 4, 7)
                              : cellData.IsSponsorPremium ? Raised(Gold, frame)
                                                          : Raised(Grey, frame));
    // Title, counter and frame are visible in either case and are dressed by now. Logo and name
    // are hidden without a sponsor and may keep their old content.
    if (!hasSponsor) return;
    ImgSponsorLogo->SetSource(looks.Sponsor->Texture);
    LblSponsorTitle->SetText(looks.Sponsor->Name);
    LblSponsorTitle->SetOutline(4.5f, tone.Outline, 2);
}

/// One or two items are shown larger. The sponsor's name makes room for them.
void SponsorActivitiesLevelCell::ShowUnlocked(const std::vector<Prize>& items) {
    constexpr float UsualHeight = 164, LargeHeight = UsualHeight * 1.2f;
    ObjUnlockedHolder->SetActive(!items.empty());
    // Has to precede ShowPrizes, as the height is what differs for a short list. The larger one is
    // 196.8; with the pivot in the middle the holder grows by 16.4 both upwards and downwards.
    Rectangle::On(*ObjUnlockedHolder)->SetHeight(items.size() < 3 ? LargeHeight : UsualHeight);
    ShowPrizes(*ObjUnlockedHolder, items, Engine::TextAlign::Left);
    // Without items the name returns to the place LayOut gave it, beside the frame. With items it
    // moves up to the line of the level counter: 70 units from 141 and the tag's 60 from 146 share
    // the middle 176.
    Rectangle::On(LblSponsorTitle->Host())
        ->SetAnchoredPosition(items.empty() ? Vector2{476, -280} : Vector2{492, -141});
}

void SponsorActivitiesLevelCell::HideView() {
    _decor.HideDecors();
    RoadCell::HideView();
}

// ---- A step ----

void SponsorActivitiesStepCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({Width, Height});
    ImgBack = AddGround(root, 0, Height);
    ObjDecorHolder = &AddDecorHolder(root, Height);
    LayOutRoad(root, Height);
    LblFollowers = AddSign(root, {56, Height * (1 - StepSignAt) - 28, 160, 56});

    const Box card{276, 24, 768, 222};
    BtnSelectLevel = AddCardButton(root, card, Pink);
    _calls = BtnSelectLevel->Host().Add<Breathes>();
    // What follows is added to the button's face, so positions count from the card's corner and
    // not from the cell's.
    SceneObject& face = BtnSelectLevel->Face->Host();
    SceneObject& clip = AddRoundClip(face, {4, 4, card.Width - 8, card.Height - 8}, 28);
    // Far larger than the card and cut off by the clip. Their centre falls at x 134 of the face,
    // close to the chest's 132.
    _rays = &AddRays(clip, {-170, -190, 600, 600}, Cream.Middle, 0.35f)->Host();
    AddFloorShadow(face, {24, 182, 220, 40});
    ImgChest = AddPicture(face, {14, -24, 236, 236}, "");
    // The pivot is at the middle of the lower edge, and the position below names that point: 14 +
    // 118 = 132 and -24 + 236 = 212. ShowOpen scales the chest, which then stays on its shadow: at
    // 0.8 its top sinks from -24 to 23.2 while its foot keeps its place.
    ImgChest->Area().SetPivot({0.5f, 0});
    ImgChest->Area().SetAnchoredPosition({132, -212});
    LblStepTitle = AddLeftText(face, {264, 32, 480, 76}, "", Letters::Title);
    ImgSponsorLogo = AddPicture(face, {264, 118, 84, 84}, "");
    ObjProgressHolder = &AddPlate(face, {368, 118, 150, 84}, Pill(60))->Host();
    LblProgress = AddText(*ObjProgressHolder, {0, 0, 150, 80}, "", Letters::Head);
    LblProgress->SetSize(52);
    // Shares its corner with the progress plate, so the two must not be shown together.
    ObjCompleted = &AddPlate(face, {368, 118, 84, 84}, Raised(Green, MarkRelief))->Host();
    AddPicture(*ObjCompleted, {6, 6, 72, 72}, "UI/Icons/check");

    // Hangs on the root and not on the button, so it does not move with the button's animation. It
    // is added after the button to lie above it.
    const Ref<Engine::Plate> lock = AddPlate(root, card, Framed(Night, 32, 4, 8));    // over the whole card
    lock->SetHitTarget(true);
    AddPicture(lock->Host(), {66, 50, 120, 120}, "UI/Icons/lock");
    _lockedTitle = AddLeftText(lock->Host(), {250, 74, 500, 74}, "", Letters::Title);
    _lockedTitle->SetTint(Color::FromHex(0xb9b3dc));
    ObjLock = &lock->Host();
    // The parent is kept so that hiding the badge removes the plate along with the text.
    NewBadge = AddTag(root, {966, 8, 96, 54}, Red, "NEW")->Host().Parent();
}

void SponsorActivitiesStepCell::Setup(const RoadCellLooks& looks, const SponsorCellData& cellData, bool isNew) {
    _levelId = cellData.LevelId;
    _stepId = cellData.StepId;
    // Stays null when the level or its step is unknown. The title is then empty and no decors are
    // placed.
    const FameStepVisualData* step = looks.Level ? looks.Level->GetStepData(_stepId) : nullptr;
    const std::string title = UIUtils::GetUpperString(step ? step->Title : "");
    ImgBack->SetTint(GroundOf(looks));
    ShowRoad(looks.RoadStart, cellData.FillProgress);
    ShowSign(LblFollowers, cellData.Followers, StepSignAt, looks.Car);
    LblStepTitle->SetText(title);
    _lockedTitle->SetText(title);

    // No progress record counts as locked. ShowOpen reads StepProgress without a check of its own,
    // so it may run only when this is true.
    const bool isOpen = cellData.StepProgress && cellData.StepProgress->Unlocked;
    BtnSelectLevel->SetEnable(isOpen);
    ObjLock->SetActive(!isOpen);
    LblStepTitle->Host().SetActive(isOpen);    // the lock's plate has a title of its own
    isOpen ? ShowOpen(looks, cellData) : ShowLocked();
    if (step) _decor.ShowDecors(*ObjDecorHolder, step->Decors);
    NewBadge->SetActive(isNew);
}

void SponsorActivitiesStepCell::ShowOpen(const RoadCellLooks& looks, const SponsorCellData& cellData) {
    const std::size_t towers = cellData.PVELevels.size(), won = cellData.StepProgress->LevelProgress.OrEmpty().size();
    // Counts the entries in the progress and does not look into them: 3 entries for 5 towers show
    // "3/5", 5 show the check mark. A missing record counts as 0, and a step without towers is
    // done at once, as 0 equals 0.
    const bool isDone = won == towers;
    const Color fame = looks.Level ? looks.Level->FameColor : LockedColor();
    const Tone tone = isDone ? DeepTone(fame) : BrightTone(fame);
    BtnSelectLevel->Dress(tone, CardRelief);
    LblStepTitle->SetOutline(6, tone.Outline, 2);
    LblProgress->SetOutline(5, tone.Outline);
    _rays->SetActive(!isDone);
    _calls->SetEnabled(!isDone);

    const auto icon = Client::EntityTemplatesHolder::GetPathToChestIcon(cellData.ChestIconName);
    // Switched on again, like the progress label further down, because ShowLocked may have hidden
    // it during an earlier use of the cell.
    ImgChest->Host().SetActive(true);
    // A blank name clears the picture, so the chest of an earlier step does not remain.
    ImgChest->SetSource(cellData.ChestIconName.IsBlank() ? nullptr : Engine::Catalogue::Load<Sprite>(icon));
    ImgChest->Host().SetLocalScale(cellData.TowerType == 2 ? 0.9f : cellData.TowerType == 1 ? 0.8f : 1);
    ImgSponsorLogo->Host().SetActive(looks.Sponsor != nullptr);
    ImgSponsorLogo->SetSource(looks.Sponsor ? looks.Sponsor->Texture : nullptr);
    LblProgress->Host().SetActive(true);
    LblProgress->SetText(Format("{0}/{1}", won, towers));
    ObjProgressHolder->SetActive(!isDone);
    ObjCompleted->SetActive(isDone);
}

// Undoes what ShowOpen may have left on the card beneath the lock: the breathing, the chest, the
// number and the check mark. The empty progress plate stays on.
void SponsorActivitiesStepCell::ShowLocked() {
    _calls->SetEnabled(false);
    ImgChest->Host().SetActive(false);
    ObjProgressHolder->SetActive(true);
    LblProgress->Host().SetActive(false);
    ObjCompleted->SetActive(false);
}

void SponsorActivitiesStepCell::ShowView(int priority) {
    RoadCell::ShowView(priority);
    // Attached while the cell is shown and detached in HideView with an equal binding. The calls
    // have to stay paired, so that a hidden cell does not listen.
    BtnSelectLevel->Command().OnClick().Attach(Bind<&SponsorActivitiesStepCell::HandleClick>(this));
}

void SponsorActivitiesStepCell::HideView() {
    _decor.HideDecors();
    BtnSelectLevel->Command().OnClick().Detach(Bind<&SponsorActivitiesStepCell::HandleClick>(this));
    RoadCell::HideView();
}

// ---- Between two levels ----

void SponsorActivitiesSeparatorCell::LayOut(SceneObject& root) {
    constexpr float Border = 45;
    Rectangle::On(root)->SetSizeDelta({Width, Height});
    // The next level's ground lies on top and the current one's below it, since the road climbs.
    ImgBackNextLevel = AddGround(root, 0, Border);
    ImgBackCurrentLevel = AddGround(root, Border, Height - Border);
    // Laid out with no height, as that depends on the sprite, which becomes known in Setup.
    ImgSeparator = AddArea(root, {-Beside, Border - 18, Width + 2 * Beside, 0}, "Separator").Add<Image>();
    LayOutRoad(root, Height);
    // 76 units high and starting 38 above the border, so the bridge is centred on the line between
    // the two grounds. It is added after the road to lie over it.
    ImgBridge = AddPicture(root, {24, Border - 38, 224, 76}, "");
}

void SponsorActivitiesSeparatorCell::Setup(const RoadCellLooks& looks, const FameLevelVisualData* next, float fill) {
    ImgBackCurrentLevel->SetTint(GroundOf(looks));
    // Looks with nothing but a level are enough, as GroundOf reads no other field. With no next
    // level the colour falls back to the night tone.
    ImgBackNextLevel->SetTint(GroundOf({next}));
    const Ref<Sprite> separator = looks.Level ? looks.Level->Separator : nullptr;
    const Ref<Sprite> bridge = looks.Level ? looks.Level->Bridge : nullptr;
    ImgSeparator->SetSource(separator);
    // The height follows the sprite's own size, and goes back to 0 without one so that no empty
    // strip remains from an earlier level.
    ImgSeparator->Area().SetHeight(separator ? separator->OwnSize().Y : 0);
    ImgBridge->SetSource(bridge);
    ImgBridge->Host().SetActive(bool(bridge));
    ShowRoad(looks.RoadStart, fill);
}

}    // namespace UISystem
