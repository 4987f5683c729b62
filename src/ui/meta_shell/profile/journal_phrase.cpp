#include "ui/meta_shell/profile/journal_phrase.h"

#include "common/vocabulary.h"
#include "engine/scene/time.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/profile/round_portrait.h"

using namespace Kit;

namespace UISystem {

Ref<ProfileMenuContentTopJournal> ProfileMenuContentTopJournal::Add(SceneObject& parent, Box box) {
    constexpr float TextLeft = 308;
    SceneObject& area = AddArea(parent, box, "Phrase");
    AddRoundPortrait(area, {0, 0, 248, 248});

    const auto addTip = [](SceneObject& parent, Vector2 place, PlateStyle style) {
        AddPlate(parent, {place.X, place.Y, 56, 56}, std::move(style))
            ->Host()
            .SetLocalRotation(Quaternion::FromEuler({0, 0, 45}));
    };
    addTip(area, {TextLeft - 22, 84}, Paper(10));
    const Box bubble{TextLeft, 6, box.Width - TextLeft, 220};
    SceneObject& paper = AddPlate(area, bubble, Paper(40))->Host();
    const Color middle = Lerp(Cream.Top, Cream.Bottom, 0.5f);
    SceneObject& joint = AddRoundClip(area, {TextLeft - 50, 60, 51, 110}, 0);    // no line between paper and tip
    addTip(joint, {28, 24}, Flat(10, middle, middle));
    const auto phrase = area.Add<ProfileMenuContentTopJournal>();
    const Ref<Engine::Label> label = AddText(paper, {24, 10, bubble.Width - 48, bubble.Height - 24}, "", Letters::Text);
    label->SetStyle({.Size = 46, .IsBold = true, .IsItalic = true, .Align = Engine::TextAlign::Center});
    label->SetTint(BrownLetters);
    phrase->_lblPhrase = label;
    return phrase;
}

void ProfileMenuContentTopJournal::ResetPhare() {
    _lblPhrase->SetText('"' + std::string(Game::Vocabulary::GetRandomProfileJournalPhrase()) + '"');
    _seconds = 0;
    _isWhole = false;
}

void ProfileMenuContentTopJournal::Update() {
    constexpr float SecondsForLetter = 0.05f;
    if (_isWhole) return;
    _seconds += Time::FrameSeconds();
    Show(std::size_t(_seconds / SecondsForLetter) + 1);
}

void ProfileMenuContentTopJournal::Show(std::size_t letters) {
    const std::string& all = _lblPhrase->Written();
    while (letters < all.size() && (all[letters] & 0xC0) == 0x80) ++letters;    // a letter may have several bytes
    _isWhole = letters >= all.size();
    _lblPhrase->DrawInstead(_isWhole ? "" : all.substr(0, letters));
}

}    // namespace UISystem
