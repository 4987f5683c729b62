#include "menu/tutorial/comix_ui.h"

void ComixUI::Advance() {
    if (Step + 1 >= std::ssize(Steps)) return;
    for (const Handle<SceneObject>& added : Steps[++Step]) added->SetActive(true);
    BtnContinue->Host().SetActive(true);
}

void ComixIntro::OnCreated() {
    if (Typing) Typing->OnPrintEnded = Bind<&ComixIntro::OnTypeEnded>(this);
}

Routine ComixIntro::Hide() {
    co_await Seconds(2);
    const Callback<> onHide = OnHide;    // this routine ends with the object's live time
    Host().SetActive(false);
    onHide();
}
