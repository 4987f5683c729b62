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

constexpr Vector2 Middle{0.5f, 0.5f}, Top{0.5f, 1};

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
    return frame <= static_cast<int>(match.Frames.size()) && match.Frames[frame - 1].Info().IsValid();
}

/// The sum up to this frame, as far as it has got.
int TotalAfter(const MatchData& match, int frame) {
    int total = 0;
    for (int i = 0; i < frame; ++i) total += match.Frames[i].Info().FullScore();
    return total;
}

struct CheerLook {
    const char* Word;    // none: the pins are told
    Color Tint;
    SoundTypes Sound;
    float Seconds;
    bool IsFeast;    // with flash and confetti
};

CheerLook LookOf(ThrowResult result) {
    switch (result) {
        case ThrowResult::Strike:
            return {"STRIKE!", Theme::Gold, SoundTypes::StrikeFx, 2, true};
        case ThrowResult::Spare:
            return {"SPARE!", Theme::Green, SoundTypes::SpareFx, 1.8f, true};
        case ThrowResult::SpareAfterSplit:
            return {"SPLIT CLEARED!", Theme::Green, SoundTypes::SpareFx, 2, true};
        case ThrowResult::Split:
            return {"SPLIT", Theme::Red, SoundTypes::SplitFX, 1.1f, false};
        case ThrowResult::Miss:
        case ThrowResult::OpenMiss:
            return {"MISS", Theme::SoftText, SoundTypes::MissFX, 1.1f, false};
        case ThrowResult::Open:
            return {nullptr, Theme::Blue, SoundTypes::OpenFX, 1.1f, false};
        default:
            return {nullptr, Theme::Blue, SoundTypes::NiceFx, 1.1f, false};
    }
}

/// Paper that rains over the pin deck.
Ref<Particles> MakeConfetti() {
    static constexpr unsigned Colors[] = {0xffb627, 0x2fbf63, 0x3d7bff, 0xe8505b, 0xffffff};
    const Ref<SceneObject> rain = SceneObject::Create("Confetti");
    rain->SetPosition({0, 1.2f, 18});
    const auto addTo = [](SceneObject& object, unsigned color) {
        return object.Add<Particles>([&](Particles& paper) {
            paper.IsLooping = false;
            paper.PlaysWhenShown = false;
            paper.Duration = 0.8f;
            paper.RateOverTime = 90;
            paper.Shape = Particles::Emitter::Box;
            paper.ShapeScale = {1.8f, 0.2f, 0.8f};
            paper.Speed = {0, 0.4f};
            paper.Lifetime = {1.4f, 2.2f};
            paper.Size = {0.012f, 0.022f};
            paper.SizeMultiplier = {1, 0.6f};
            paper.Angle = {0, 360};
            paper.Spin = {-400, 400};
            paper.Acceleration = {0, -1.6f, 0};
            paper.Drag = 0.3f;
            paper.StartColor = Color::FromHex(color);
            paper.Materials = {Make<Material>("Particles/Blended")};
        });
    };
    for (std::size_t i = 1; i < std::size(Colors); ++i) {
        const Ref<SceneObject> color = rain->AddChild("Color");
        color->SetLocalAngles({0, 72 * static_cast<float>(i), 0});    // else all colours fly the same way
        addTo(*color, Colors[i]);
    }
    return addTo(*rain, Colors[0]);
}

}    // namespace

// ---- The score in words

std::vector<std::string> BallMarks(const MatchData& match, int frame) {
    std::vector<std::string> marks;
    if (!IsThrown(match, frame)) return marks;
    for (const ThrowInfo& ball : match.Frames[frame - 1].Info().Throws) {
        if (ball.Score == FrameInfo::INVALID_SCORE) break;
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
    return root->Add<LaneScreen>([&](LaneScreen& screen) {
        screen._sound = root->Add<SoundBehaviour>();
        screen.AddSheet(*root);
        screen.AddPinMap(*root);
        screen.AddFame(*root);
        screen.AddTrouble(*root);
        screen.AddCheer(*root);
        screen._confetti = MakeConfetti();
        screen.AddResult(*root);
    });
}

void LaneScreen::AddSheet(SceneObject& root) {
    constexpr float Height = 196, Inner = Theme::Gap;
    constexpr float FrameWidths[] = {220, 220, 290}, TotalWidth = 190;
    constexpr float Width = 220 + 220 + 290 + TotalWidth + 5 * Inner;
    SceneObject& sheet = AddArea(root, "ScoreSheet", Top, {0, -26}, {Width, Height});
    Theme::AddPanel(sheet, Theme::Panel, Theme::PanelTop);

    float left = -Width / 2 + Inner;
    for (int frame = 1; frame <= FRAME_COUNT; ++frame) {
        const float width = FrameWidths[frame - 1];
        _frames[frame - 1] = AddFrame(sheet, frame, left + width / 2, {width, Height - 2 * Inner});
        left += width + Inner;
    }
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
    fame.SetActive(false);
    _fame = &fame;
}

void LaneScreen::ShowFame(const std::string& words, std::int32_t total) {
    _fame->SetActive(true);
    _fameTotal->SetText("+" + std::to_string(total));
    _fameWords->SetText(words);
    const auto pop = TweenScale(_fameWords->Host(), Vector3::One(), 0.3f, Ease::OutBack);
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
        for (std::size_t ball = 0; ball < box.Balls.size(); ++ball)
            box.Balls[ball]->SetText(ball < marks.size() ? marks[ball] : "");

        const bool isThrown = IsThrown(match, frame);
        box.Total->SetText(isThrown ? std::to_string(TotalAfter(match, frame)) : "");
        // A strike or a spare still waits for its extra balls.
        const bool isFinal = isThrown && match.Frames[frame - 1].IsCompleted();
        box.Total->SetTint(isFinal ? Theme::Text : Theme::SoftText.WithAlpha(0.55f));
        const bool isInPlay = !match.IsCompleted && frame == static_cast<int>(match.Frames.size());
        box.Edge->SetTint(isInPlay ? Theme::Gold : Color::Clear());
    }
    _total->SetText(std::to_string(match.GetScore()));
    const auto& standing = match.GetLastThrowPinsUp().OrEmpty();
    for (std::size_t pin = 0; pin < _pins.size(); ++pin) {
        const bool isUp = std::ranges::find(standing, static_cast<std::int32_t>(pin)) != standing.end();
        _pins[pin]->SetTint(isUp ? Theme::Text : Theme::Text.WithAlpha(0.18f));
    }
    for (const auto& ball : match.Throws)
        if (ball->IsThrowClosed) _lastPins = ball->GetScore();
}

// ---- A word for a throw

void LaneScreen::AddCheer(SceneObject& root) {
    SceneObject& flash = AddArea(root, "Flash", Middle, {}, {});
    Rectangle::On(flash)->Stretch();
    _flash = flash.Add<Image>([](Image& image) { image.SetTint(Color::Clear()); });

    SceneObject& hit = AddArea(root, "Hit", Middle, {}, {});
    Rectangle::On(hit)->Stretch();
    hit.Add<Image>([](Image& image) { image.SetTint(Color::White().WithAlpha(0.18f)); });
    _hit = hit.Add<HitBlink>([](HitBlink& blink) { blink.AnimationCurve = Curve::Linear(0, 0.15f, 0.15f, 0); });

    SceneObject& cheer = AddArea(root, "Cheer", {0.5f, 0.47f}, {}, {1060, 420});
    _shine = Theme::Paint(AddArea(cheer, "Shine", Middle, {}, {1300, 560}), Theme::Shape::Glow, Color::Clear());
    _word = AddText(cheer, "Word", {}, {1040, 260}, 190);
    _word->SetShadow({0, -10}, Color::Black().WithAlpha(0.6f));
    cheer.Add<GroupOpacity>();
    cheer.SetActive(false);
    _cheer = &cheer;
}

void LaneScreen::Cheer(ThrowResult result) {
    const CheerLook look = LookOf(result);
    const std::string told = std::to_string(_lastPins) + (_lastPins == 1 ? " PIN" : " PINS");
    Say(look.Sound);
    ShowWord(look.Word ? look.Word : told, look.Tint, look.IsFeast ? 1 : 0.6f, look.Seconds);
    if (!look.IsFeast) return;
    Flash(look.Tint);
    _confetti->Play();
}

void LaneScreen::Announce(ExtraEffectHelper::ExtraEffectType effect) {
    using Effect = ExtraEffectHelper::ExtraEffectType;
    if (effect == Effect::None) return;
    const bool isCritical = effect == Effect::Critical, isFocus = effect == Effect::Focus;
    Say(isCritical ? SoundTypes::CritFX : isFocus ? SoundTypes::FocusFX : SoundTypes::LuckFX);
    ShowWord(isCritical ? "CRITICAL BALL!" : isFocus ? "FOCUS!" : "LUCKY THROW!", Theme::Gold, 0.5f, 1.4f);
}

void LaneScreen::ShowWord(const std::string& word, Color tint, float size, float seconds) {
    _word->SetText(word);
    _shine->SetTint(tint.WithAlpha(0.85f));
    _cheer->SetActive(true);
    GroupOpacity* opacity = _cheer->Find<GroupOpacity>().Get();
    opacity->SetAlpha(1);
    const auto grow = TweenScale(*_cheer, Vector3::One() * size, 0.35f, Ease::OutBack);
    grow->SetStart(Vector3::Zero());
    const auto fade = TweenValue<float>(
        opacity, [opacity] { return opacity->Alpha(); }, [opacity](float alpha) { opacity->SetAlpha(alpha); }, 0,
        0.25f);
    if (_cheering) _cheering->Kill();
    const auto show = Make<Sequence>();
    show->Append(grow).AppendPause(seconds - 0.6f).Append(fade);
    show->Play();
    _cheering = show;
}

void LaneScreen::Flash(Color tint) {
    Image* flash = _flash.Get();
    const auto fade = TweenValue<Color>(
        flash, [flash] { return flash->Tint(); }, [flash](Color now) { flash->SetTint(now); }, tint.WithAlpha(0), 0.5f,
        Ease::OutQuad);
    fade->SetStart(Lerp(tint, Color::White(), 0.5f).WithAlpha(0.55f));
    fade->Play();
}

// ---- The result

void LaneScreen::AddResult(SceneObject& root) {
    SceneObject& shade = AddArea(root, "Result", Middle, {}, {});
    Rectangle::On(shade)->Stretch();
    shade.Add<Touchable>();    // the bowler behind it is to be seen
    SceneObject& panel = AddArea(shade, "Panel", {0.5f, 0}, {0, 70}, {820, 660});
    Theme::AddPanel(panel, Theme::Panel, Theme::PanelTop);
    _resultWord = AddText(panel, "Word", {0, 230}, {760, 100}, 72);
    _resultTotal = AddText(panel, "Total", {0, 55}, {760, 260}, 220, Theme::Gold);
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
    _resultWord->SetText(score >= 60 ? "MARVELLOUS!" : score >= 40 ? "WELL BOWLED!" : "GAME OVER");
    _resultTotal->SetText(std::to_string(score));
    _result->SetActive(true);
    HideFame();
    _again->Command().OnClick().Attach(Bind<&LaneScreen::PlayAgain>(this));
}

}    // namespace Game
