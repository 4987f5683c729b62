/*
 * Turns a match into marks and sums, and draws them with the other panels that surround the lane
 * in solo play. Build creates all widgets once and keeps handles to them; the later calls only
 * change texts, tints and visibility, and rely on every handle being set. The terminal sheet and
 * the screen share the same helpers, so both show the same marks and totals. ShowScore also stores
 * the pins of the last closed throw, which the cheering reads later.
 */
#include "match_flow/lane_shell/lane_screen.h"

#include <algorithm>
#include <iomanip>
#include <sstream>

#include "engine/ui/canvas.h"
#include "gameplay/physics/pin_layout_helper.h"
#include "gameplay/scene/view_helpers.h"
#include "match_rules/records/constants.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/button_animator.h"
#include "ui/framework/generated/theme.h"

using namespace Engine;

namespace Game {

using Shared::Messages::ThrowResult;
using Shared::Messages::Models::FrameInfo;
using Shared::Messages::Models::MatchData;
using Shared::Messages::Models::ThrowInfo;

namespace {

using Shared::Messages::Constants::FRAME_COUNT;
using Shared::Messages::Constants::PIN_COUNT;
using Theme::AddArea;
using Theme::AddText;

// Anchors as shares of the parent's size: the centre, and the middle of the upper edge.
constexpr Vector2 Middle{0.5f, 0.5f}, Top{0.5f, 1};

// The result decides before the score does, so a ball that completes a spare reads "/" and not its
// own pins. A miss is "-", and 7 pins give "7".
std::string MarkOf(const ThrowInfo& ball) {
    switch (ball.Result) {
        case ThrowResult::Strike:
            return "X";
        case ThrowResult::Spare:
        case ThrowResult::SpareAfterSplit:
            return "/";
        default:
            return ball.Score == 0 ? "-" : std::to_string(ball.Score);
    }
}

bool IsThrown(const MatchData& match, int frame) {
    // Frames count from 1 while the vector counts from 0. A frame not yet opened, or opened
    // without a valid score, counts as not thrown.
    return frame <= static_cast<int>(match.Frames.size()) && match.Frames[frame - 1].Info().IsValid();
}

/// The sum up to this frame, as far as it has got.
int TotalAfter(const MatchData& match, int frame) {
    // The caller must have asked IsThrown first, because the frames are indexed without a check.
    // Full scores of 20 and 7 give 27 for frame 2.
    int total = 0;
    for (int i = 0; i < frame; ++i) total += match.Frames[i].Info().FullScore();
    return total;
}

}    // namespace

// ---- The score in words

std::vector<std::string> BallMarks(const MatchData& match, int frame) {
    std::vector<std::string> marks;
    if (!IsThrown(match, frame)) return marks;
    for (const ThrowInfo& ball : match.Frames[frame - 1].Info().Throws) {
        // Throws are filled in order, so the first one without a score ends the list.
        if (ball.Score == FrameInfo::INVALID_SCORE) break;
        // Before the last frame, the throws that only add to a strike or spare are left out: a
        // strike in frame 1 stays "X", and the balls after it appear in their own frame. The last
        // frame has no successor, so its extra balls are shown there.
        if (frame < FRAME_COUNT && ball.Type != ThrowInfo::ThrowScoreType::CurrentFrame) break;
        marks.push_back(MarkOf(ball));
    }
    return marks;
}

std::string WriteScoreSheet(const MatchData& match) {
    std::ostringstream balls, totals;
    for (int frame = 1; frame <= FRAME_COUNT; ++frame) {
        std::string marks;
        for (const std::string& mark : BallMarks(match, frame)) marks += (marks.empty() ? "" : " ") + mark;
        // Two characters of border and six of text make eight, the width of each column in the
        // heading. The longest marks, three with spaces as in "X 3 /", take five. setw holds for
        // one output only and is therefore repeated.
        balls << "| " << std::left << std::setw(6) << marks;
        totals << "| " << std::left << std::setw(6)
               << (IsThrown(match, frame) ? std::to_string(TotalAfter(match, frame)) : "");
    }
    return "|   1   |   2   |   3   |\n" + balls.str() + "|\n" + totals.str() + "|  total " +
           std::to_string(match.GetScore()) + "\n";
}

// ---- The score on the screen

Ref<LaneScreen> LaneScreen::Build(SceneObject& parent) {
    const Ref<SceneObject> root = parent.AddChild("LaneScreen");
    Rectangle::On(*root)->Stretch();
    // The fields are filled inside this callback. The public methods use them without testing, so
    // a new panel must be added here before anything can show it.
    return root->Add<LaneScreen>([&](LaneScreen& screen) {
        screen._sound = root->Add<SoundBehaviour>();
        screen.AddSheet(*root);
        screen.AddPinMap(*root);
        screen.AddFame(*root);
        screen.AddTrouble(*root);
        screen._cheers = GameResultFXHolder::Add(*root);
        screen.AddResult(*root);
    });
}

void LaneScreen::AddSheet(SceneObject& root) {
    constexpr float Height = 196, Inner = Theme::Gap;
    constexpr float FrameWidths[] = {220, 220, 290}, TotalWidth = 190;
    // Four boxes with a gap before each and one after the last, hence five gaps. Were the gap 10,
    // the width would be 970, the first box would start at -475 with its centre at -365, and the
    // next would start at -245.
    constexpr float Width = 220 + 220 + 290 + TotalWidth + 5 * Inner;
    SceneObject& sheet = AddArea(root, "ScoreSheet", Top, {0, -26}, {Width, Height});
    Theme::AddPanel(sheet, Theme::Panel, Theme::PanelTop);

    float left = -Width / 2 + Inner;
    // FrameWidths and _frames have three entries each, so a different FRAME_COUNT needs both
    // changed, along with the width above and the heading of the terminal sheet.
    for (int frame = 1; frame <= FRAME_COUNT; ++frame) {
        const float width = FrameWidths[frame - 1];
        _frames[frame - 1] = AddFrame(sheet, frame, left + width / 2, {width, Height - 2 * Inner});
        left += width + Inner;
    }
    // The loop has left the cursor one gap past the last frame, which is where the column for the
    // total begins.
    AddText(sheet, "TotalWord", {left + TotalWidth / 2, 52}, {TotalWidth, 40}, Theme::SmallSize, Theme::SoftText)
        ->SetText("TOTAL");
    _total = AddText(sheet, "Total", {left + TotalWidth / 2, -20}, {TotalWidth, 110}, 92, Theme::Gold);
}

/// The pins from above, as the bowler sees them.
void LaneScreen::AddPinMap(SceneObject& root) {
    constexpr float Dot = 30, Edge = 14;
    constexpr Vector2 Spread{180, 270};
    SceneObject& map = AddArea(root, "PinMap", Vector2::One(), {-26, -244}, {208, 178});
    Theme::Paint(map, Theme::Shape::Panel, Theme::Inset.WithAlpha(0.7f));
    // The head pin lies in the middle of the area over which the icons are spread.
    SceneObject& area = AddArea(map, "Pins", {0.5f, 0}, {0, Edge + (Dot - Spread.Y) / 2}, Spread);
    std::vector<Ref<SceneObject>> icons;
    for (int pin = 0; pin < PIN_COUNT; ++pin) {
        icons.push_back(&AddArea(area, "Pin", Middle, {}, {Dot, Dot}));
        // The position in _pins is the pin's index, which ShowScore compares with the indices of
        // the standing pins. The icons are needed only to be laid out below.
        _pins.push_back(Theme::Paint(*icons.back(), Theme::Shape::Pill, Theme::Text));
    }
    Client::PinLayoutHelper::SetupPinPositionsForPinLayout(Spread, icons, "");
}

/// Takes the place of the ball's description while the ball is on its way.
void LaneScreen::AddFame(SceneObject& root) {
    SceneObject& fame = AddArea(root, "Fame", {0, 1}, {26, -244}, {330, 178});
    Theme::AddPanel(fame, Theme::Panel, Theme::PanelTop);
    AddText(fame, "Title", {0, 58}, {310, 40}, Theme::SmallSize, Theme::SoftText)->SetText("FOLLOWERS");
    _fameTotal = AddText(fame, "Total", {0, 6}, {310, 80}, 68, Theme::Gold);
    _fameWords = AddText(fame, "Words", {0, -54}, {310, 50}, Theme::TextSize);
    // Hidden until ShowFame. The trouble panel, by contrast, is left active, and the first
    // ShowTrouble decides about it.
    fame.SetActive(false);
    _fame = &fame;
}

void LaneScreen::ShowFame(const std::string& words, std::int32_t total) {
    _fame->SetActive(true);
    _fameTotal->SetText("+" + std::to_string(total));
    _fameWords->SetText(words);
    const auto pop = TweenScale(_fameWords->Host(), Vector3::One(), 0.3f, Ease::OutBack);
    // Starting from zero makes the words pop anew at each call, even if the previous pop left them
    // at full size. OutBack swells slightly beyond full size before it settles.
    pop->SetStart(Vector3::Zero());
    pop->Play();
}

void LaneScreen::AddTrouble(SceneObject& root) {
    SceneObject& trouble = AddArea(root, "Trouble", Top, {60, -244}, {450, 178});
    Theme::Paint(trouble, Theme::Shape::Panel, Theme::Inset.WithAlpha(0.85f));
    AddText(trouble, "Title", {0, 58}, {430, 40}, Theme::SmallSize, Theme::Gold)->SetText("PLAYING OFFLINE");
    _troubleWords = AddText(trouble, "Words", {0, -22}, {420, 112}, Theme::SmallSize);
    _troubleWords->SetLeastSize(16);
    _trouble = &trouble;
}

void LaneScreen::ShowTrouble(const std::string& words) {
    // An empty text means there is no trouble and hides the whole panel.
    _trouble->SetActive(!words.empty());
    _troubleWords->SetText(words);
}

LaneScreen::FrameBox LaneScreen::AddFrame(SceneObject& sheet, int frame, float x, Vector2 size) {
    constexpr float Cell = 74;
    SceneObject& box = AddArea(sheet, "Frame", Middle, {x, 0}, size);
    Theme::Paint(box, Theme::Shape::Panel, Theme::Inset);
    FrameBox made;
    made.Edge = Theme::Paint(AddArea(box, "Edge", Middle, {}, size), Theme::Shape::Ring, Color::Clear());

    const int ballCount = frame == FRAME_COUNT ? 3 : 2;
    // Sets the cells flush right, 8 from the edge. In a box 220 wide the two centres are -9 and
    // 65, and the last cell ends at 102 = 110 - 8; in the last frame, 290 wide, they are -48, 26
    // and 100.
    const float first = size.X / 2 - Cell * (static_cast<float>(ballCount) - 0.5f) - 8;
    AddText(box, "Number", {-size.X / 2 + 26, 44}, {40, 50}, Theme::SmallSize, Theme::SoftText)
        ->SetText(std::to_string(frame));
    for (int ball = 0; ball < ballCount; ++ball)
        made.Balls.push_back(AddText(box, "Ball", {first + Cell * static_cast<float>(ball), 40}, {Cell, 64}, 48));
    made.Total = AddText(box, "Total", {0, -32}, {size.X - 30, 80}, 60);
    return made;
}

void LaneScreen::ShowScore(const MatchData& match) {
    for (int frame = 1; frame <= FRAME_COUNT; ++frame) {
        FrameBox& box = _frames[frame - 1];
        const std::vector<std::string> marks = BallMarks(match, frame);
        // Runs over the labels and not over the marks, so that places without a ball are blanked
        // and nothing of the previous game remains.
        for (std::size_t ball = 0; ball < box.Balls.size(); ++ball)
            box.Balls[ball]->SetText(ball < marks.size() ? marks[ball] : "");

        const bool isThrown = IsThrown(match, frame);
        box.Total->SetText(isThrown ? std::to_string(TotalAfter(match, frame)) : "");
        // A strike or a spare still waits for its extra balls.
        const bool isFinal = isThrown && match.Frames[frame - 1].IsCompleted();
        box.Total->SetTint(isFinal ? Theme::Text : Theme::SoftText.WithAlpha(0.55f));
        // The last frame the match holds is the one being bowled; once the match is complete no
        // frame is ringed.
        const bool isInPlay = !match.IsCompleted && frame == static_cast<int>(match.Frames.size());
        box.Edge->SetTint(isInPlay ? Theme::Gold : Color::Clear());
    }
    _total->SetText(std::to_string(match.GetScore()));
    // A missing list of pins counts as empty, which dims every dot.
    const auto& standing = match.GetLastThrowPinsUp().OrEmpty();
    for (std::size_t pin = 0; pin < _pins.size(); ++pin) {
        const bool isUp = std::ranges::find(standing, static_cast<std::int32_t>(pin)) != standing.end();
        _pins[pin]->SetTint(isUp ? Theme::Text : Theme::Text.WithAlpha(0.18f));
    }
    // Does not stop at the first hit, so the latest closed throw wins. While none is closed, the
    // old value stays.
    for (const auto& ball : match.Throws)
        if (ball->IsThrowClosed) _lastPins = ball->GetScore();
}

// ---- The result

void LaneScreen::AddResult(SceneObject& root) {
    // Position and size are left empty because Stretch sets them.
    SceneObject& shade = AddArea(root, "Result", Middle, {}, {});
    Rectangle::On(shade)->Stretch();
    shade.Add<Touchable>();    // the bowler behind it is to be seen
    SceneObject& panel = AddArea(shade, "Panel", {0.5f, 0}, {0, 70}, {820, 660});
    Theme::AddPanel(panel, Theme::Panel, Theme::PanelTop);
    _resultWord = AddText(panel, "Word", {0, 230}, {760, 100}, 72);
    _resultTotal = AddText(panel, "Total", {0, 55}, {760, 260}, 220, Theme::Gold);
    // Three frames of at most 30 each, a strike followed by two more: 3 x 30 = 90. The text is
    // fixed and does not follow FRAME_COUNT.
    AddText(panel, "Pins", {0, -90}, {760, 60}, Theme::TextSize, Theme::SoftText)->SetText("of 90 points");

    SceneObject& button = AddArea(panel, "Again", Middle, {0, -215}, {560, 150});
    Theme::Paint(button, Theme::Shape::Button, Theme::Green)->SetHitTarget(true);
    button.Add<UISystem::UIButtonAnimator>();
    button.Add<LightMoving>();
    const auto caption = AddText(button, "Caption", {0, 6}, {520, 100}, Theme::TitleSize);
    _again = button.Add<UIButton>([&](UIButton& again) {
        again.MixColors = true;
        again.Caption = caption;
        caption->SetText("PLAY AGAIN");
    });
    shade.SetActive(false);
    _result = &shade;
}

void LaneScreen::ShowResult(const MatchData& match) {
    const int score = match.GetScore();
    // From 60 up the first word, from 40 to 59 the second, below 40 the last. The bound of 40 also
    // decides the bowler's mood in FreePlay::ShowBowler.
    _resultWord->SetText(score >= 60 ? "MARVELLOUS!" : score >= 40 ? "WELL BOWLED!" : "GAME OVER");
    _resultTotal->SetText(std::to_string(score));
    _result->SetActive(true);
    HideFame();
    _again->Command().OnClick().Attach(Bind<&LaneScreen::PlayAgain>(this));
}

}    // namespace Game
