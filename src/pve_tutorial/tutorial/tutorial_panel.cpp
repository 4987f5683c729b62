#include "pve_tutorial/tutorial/tutorial_panel.h"

#include "common/vocabulary.h"
#include "foundation/util/format.h"
#include "pve_tutorial/tutorial/tutorial_delayed_tap.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/kit/plates.h"

using namespace Kit;

namespace UISystem {

void TutorialPanel::LayOut(SceneObject& root) {
    const Vector2 size = Rectangle::On(root)->Size();
    SceneObject& everywhere = AddArea(root, {-2500, -3500, 6000, 7000}, "BtnCloseFull");
    everywhere.Add<Engine::Touchable>();
    BtnClose = everywhere.Add<UIButton>();
    BtnClose->Command().OnClick().Attach(Bind<&TutorialPanel::HandleCloseClick>(this));
    everywhere.SetActive(false);

    SceneObject& paper = AddPlate(root, {0, 0, size.X, size.Y}, Paper(48))->Host();
    ComeIn(paper, Way::Drops);
    LblTitle = AddSpeech(paper, {30, 20, size.X - 60, size.Y - 40}, "", size.Y * 0.28f);
    const auto hint =
        AddText(root, {0, size.Y + 24, size.X, 70}, Game::Vocabulary::TAP_TO_CONTINUE_LABEL, Letters::Head);
    hint->Host().Add<Breathes>();
    hint->Host().SetActive(false);
    ObjTapToContinue = &hint->Host();
    everywhere.Add<Tutorial::TutorialDelayedTapToContinue>([this](Tutorial::TutorialDelayedTapToContinue& delayed) {
        delayed.ObjTapToContinue = ObjTapToContinue;
        delayed.Button = BtnClose;
    });
}

void TutorialPanel::ShowPanel(std::string_view text, bool withContinue) {
    LblTitle->SetText(Format(text, Game::Vocabulary::TUTORIAL_FOCUSED_TEXT_COLOR));
    Host().SetActive(true);
    BtnClose->Host().SetActive(false);    // the moment begins anew
    BtnClose->Host().SetActive(withContinue);
    if (Speaker) Speaker->SetActive(withContinue);
}

void TutorialPanel::HandleCloseClick(UIButton&) {
    BtnClose->SetEnable(false);            // once
    const Callback<> onClick = OnClick;    // it may set the next one
    onClick();
}

void TutorialPanel::HidePanel() {
    if (Speaker) Speaker->SetActive(false);
    Host().SetActive(false);
}

}    // namespace UISystem
