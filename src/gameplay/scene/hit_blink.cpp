/*
 * Flashes the neighbouring graphic by fading its alpha along a curve, and switches it off through
 * a scheduled call.
 */
#include "gameplay/scene/hit_blink.h"

#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"

void HitBlink::OnCreated() {
    _light = Host().Find<Engine::Graphic>();
    _endColor = _light->Tint();
    StopBlink();
}

void HitBlink::BlinkWithDelay(float seconds) {
    if (seconds <= 0) return Blink();
    Director::Instance().GlobalScheduler().Schedule(Bind<&HitBlink::Blink>(this), seconds);
}

void HitBlink::Blink() {
    _light->SetEnabled(true);
    _time = 0;
    Show(0);
    Director::Instance().GlobalScheduler().Schedule(Bind<&HitBlink::StopBlink>(this), AnimationDelay);
}

void HitBlink::Update() {
    if (!_light->IsEnabled()) return;
    // The default curve rises to AnimationDelay, so the division brings it to 0..1: after 0.075 s
    // it gives 0.075 / 0.15 = 0.5.
    Show(AnimationCurve.At(_time) / AnimationDelay);
    _time += Time::FrameSeconds();
}

void HitBlink::Show(float opacity) { _light->SetTint(_endColor.WithAlpha(opacity * _endColor.A)); }
