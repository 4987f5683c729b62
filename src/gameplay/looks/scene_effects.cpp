#include "gameplay/looks/scene_effects.h"

#include "engine/scene/time.h"

void FastMobileBloomEnabler::OnQualityChanged(Client::Quality::LevelOfQuality level) {
    if (MobileBloom) MobileBloom->Intensity = level > Client::Quality::LevelOfQuality::Low ? Intensity : 0;
}

void FastMobileBloomEnabler::Update() {
    if (!MobileBloom) return;
    const bool isShining = MobileBloom->Intensity > 0;
    if (MobileBloom->IsEnabled() != isShining) MobileBloom->SetEnabled(isShining);
}

void Rotater::Update() {
    constexpr float DegreesPerSecond = 100;
    Angle.Y += DegreesPerSecond * Time::FrameSeconds();
    Host().SetLocalAngles(Angle);
}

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
