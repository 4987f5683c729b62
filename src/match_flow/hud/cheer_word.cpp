/*
 * Shows a word as separate letters that drop in one after another on an arc and fade together. Add
 * creates the word hidden, with one layer for the backs of the letters and one for the fronts.
 * Show writes, measures and places the letters, restarts the clock and switches the object on.
 * Update then works out size and alpha from that clock, and switches the object off when the time
 * is up. Letters are kept for the next word.
 */
#include "match_flow/hud/cheer_word.h"

#include <algorithm>

#include "engine/animation/ease.h"
#include "engine/scene/time.h"

using namespace Kit;

namespace Game {
namespace {

constexpr float LetterSize = 244, LetterHeight = 320;

/// Of the time since a letter began to fall: twice as large at first, then a little too small.
float SizeAt(float seconds) {
    // The size is 2 at the start, 1.725 after 0.08 s (a quarter of the way, by the quadratic
    // ease), 0.9 after 0.16 s, and 1 from 0.28 s on.
    constexpr float Fall = 0.16f, Spring = 0.12f, Pressed = 0.9f;
    if (seconds < Fall) return Engine::Mix(2, Pressed, Engine::Eased(Engine::Ease::InQuad, seconds / Fall));
    return Engine::Mix(Pressed, 1, Engine::Clamp01((seconds - Fall) / Spring));
}

}    // namespace

Ref<CheerWord> CheerWord::Add(SceneObject& parent, Box box) {
    SceneObject& area = AddArea(parent, box, "Word");
    const Ref<CheerWord> word = area.Add<CheerWord>();
    word->_backs = &AddLayer(area, "Backs");
    word->_fronts = &AddLayer(area, "Fronts");
    area.SetActive(false);
    return word;
}

void CheerWord::AddLetter() {
    Letter& letter = _letters.emplace_back();
    const auto add = [](SceneObject& layer, Handle<Label>& label, Handle<Engine::Appearance>& seen) {
        label = AddText(layer, {}, "", Letters::Huge);
        seen = label->Host().Add<Engine::Appearance>();
    };
    add(*_backs, letter.Back, letter.BackSeen);
    add(*_fronts, letter.Front, letter.FrontSeen);
}

void CheerWord::Show(std::string_view word, const Tone& tone, float size, float seconds) {
    while (_letters.size() < word.size()) AddLetter();
    _count = word.size();
    _time = 0;
    _seconds = seconds;

    std::vector<float> widths;
    float width = 0;
    for (std::size_t i = 0; i < _letters.size(); ++i) {
        const Letter& letter = _letters[i];
        // Letters left over from a longer word are blanked, because the later loops stop at _count
        // and would leave them as they were.
        const Text written = i < _count ? Text(word.substr(i, 1)) : Text("");
        for (const auto& label : {letter.Back, letter.Front}) {
            label->SetText(written);
            // Back to full size before measuring, since a letter used before still has its scaled
            // size.
            label->SetSize(LetterSize);
        }
        widths.push_back(word[std::min(i, _count - 1)] == ' ' ? LetterSize / 4 : letter.Front->PreferredSize().X);
        if (i < _count) width += widths.back();
    }

    // The size is an upper limit: a word 1560 wide in a box of 780 gets a scale of 0.5 at most.
    const float scale = std::min(size, Rectangle::On(Host())->Width() / width);
    float left = -width / 2;
    for (std::size_t i = 0; i < _count; ++i) {
        const Letter& letter = _letters[i];
        letter.Back->SetOutline(34 * scale, tone.Outline, 16 * scale);
        letter.Front->SetOutline(13 * scale, tone.Middle, 8 * scale);
        for (const auto& label : {letter.Back, letter.Front}) label->SetSize(LetterSize * scale);
        const float middle = (left + widths[i] / 2) * scale;
        constexpr float Drop = 0.00034f, Turn = 0.019f;    // towards the ends
        // A letter 300 units right of the centre lies 30.6 lower and is turned by -5.7 degrees;
        // one 300 to the left lies just as low and is turned the other way.
        Place(letter, {middle, -Drop * middle * middle}, -Turn * middle);
        left += widths[i];
    }
    Host().SetActive(true);
    // Sets the first sizes and alphas at once, in place of those left by the word before.
    Update();
}

void CheerWord::Place(const Letter& letter, Vector2 middle, float degrees) const {
    for (const auto& label : {letter.Back, letter.Front}) {
        Rectangle::On(label->Host())->Place({0.5f, 0.5f}, middle, {LetterHeight, LetterHeight});
        label->Host().SetLocalAngles({0, 0, degrees});
    }
}

void CheerWord::Update() {
    constexpr float SecondsApart = 0.025f, FadeSeconds = 0.15f;
    _time += Time::FrameSeconds();
    // Stays 1 until the last 0.15 s: a word shown for 1.4 s begins to fade at 1.25 s.
    const float left = Engine::Clamp01((_seconds - _time) / FadeSeconds);
    for (std::size_t i = 0; i < _count; ++i) {
        const float fallen = _time - SecondsApart * static_cast<float>(i);
        for (const auto& seen : {_letters[i].BackSeen, _letters[i].FrontSeen}) {
            seen->Size = SizeAt(std::max(fallen, 0.0f)) * Engine::Mix(0.9f, 1, left);
            seen->Alpha = fallen > 0 ? left : 0;
        }
    }
    if (_time >= _seconds) Host().SetActive(false);
}

}    // namespace Game
