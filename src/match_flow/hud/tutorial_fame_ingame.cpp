/*
 * Builds an overlay with a caption, a bar and a button, and plays a looping film of captions and
 * bar levels on it. Prepare switches the overlay on with its content hidden and the film reset;
 * Show reveals the content and starts the clock, which Update turns into a scene number. The
 * button only raises OnEnded, so closing the lesson is left to whoever listens.
 */
#include "match_flow/hud/tutorial_fame_ingame.h"

#include "engine/scene/time.h"
#include "match_flow/hud/pop.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace Game {

namespace {

constexpr float SceneSeconds = 1.3f;
// The last entry stands there twice, so the full bar stays for 2.6 s of the 6.5 s loop, and its
// caption jumps a second time.
constexpr struct {
    const char* Reason;
    float Followers;    // the share of the bar
} Film[] = {{"", 0}, {"AIM WELL", 0.2f}, {"CLEAR THE PINS", 0.45f}, {"STRIKE!", 1}, {"STRIKE!", 1}};

}    // namespace

Ref<TutorialFameIngame> TutorialFameIngame::Add(SceneObject& root) {
    SceneObject& overlay = AddLayer(root, "FameLesson");
    const Ref<TutorialFameIngame> lesson = overlay.Add<TutorialFameIngame>();
    SceneObject& back = AddLayer(overlay, "Back");
    AddVeil(back);
    SceneObject& sheet = AddSheet(back, Edge::Middle);
    SceneObject& panel = AddPanel(sheet, {90, 480, 900, 760}, Wine)->Host();
    AddRibbon(panel, {140, -60, 620, 120}, Pink, "FOLLOWERS");
    SceneObject& picture = AddWell(panel, {50, 100, 800, 460})->Host();
    AddGlow(picture, {150, -20, 500, 500}, Gold.Middle, 0.6f);
    AddPicture(picture, {290, 40, 220, 220}, "UI/Icons/pin");
    lesson->LblReason = AddText(picture, {30, 290, 740, 130}, "", Letters::Title, Wine);
    lesson->BarFollowers = AddBar(panel, {190, 610, 640, 70}, Pink);
    AddPicture(panel, {50, 580, 124, 124}, "UI/Icons/heart");
    lesson->NextButton = AddPlayButton(sheet, {300, 1310, 480, 180}, Green, "OK");
    lesson->NextButton->Command().OnClick().Attach(Bind<&TutorialFameIngame::HandleNext>(lesson.Get()));
    lesson->ObjBack = &back;
    overlay.SetActive(false);
    return lesson;
}

void TutorialFameIngame::Prepare() {
    Host().SetActive(true);
    ObjBack->SetActive(false);
    Clear();
}

void TutorialFameIngame::Show() {
    ObjBack->SetActive(true);
    _isPlaying = true;
}

void TutorialFameIngame::Clear() {
    _isPlaying = false;
    _seconds = 0;
    ShowScene(0);
}

void TutorialFameIngame::Update() {
    if (!_isPlaying) return;
    _seconds += Time::FrameSeconds();
    // After 7 s, 7 / 1.3 is cut to 5, and 5 % 5 is scene 0 again.
    const int scene = int(_seconds / SceneSeconds) % int(std::size(Film));
    // Only on a change, or the caption would start its jump anew each frame.
    if (scene != _scene) ShowScene(scene);
}

void TutorialFameIngame::ShowScene(int scene) {
    _scene = scene;
    LblReason->SetText(Film[scene].Reason);
    BarFollowers->SetProgress(Film[scene].Followers);
    // Clear stops the film first, so going back to the empty scene makes nothing jump.
    if (_isPlaying) PopAgain(LblReason->Host());
}

}    // namespace Game
