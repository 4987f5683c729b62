#include "gameplay/scene/hit_blink.h"

#include "engine/scene/time.h"
#include "foundation/scheduling/director.h"

void HitBlink::OnCreated() {
    _image = Host().Find<Image>();
    _endColor = _image->Tint();
    StopBlink();
}

void HitBlink::BlinkWithDelay(float seconds) {
    if (seconds <= 0) return Blink();
    Director::Instance().GlobalScheduler().Schedule(Bind<&HitBlink::Blink>(this), seconds);
}

void HitBlink::Blink() {
    _image->SetEnabled(true);
    _time = 0;
    Show(0);
    Director::Instance().GlobalScheduler().Schedule(Bind<&HitBlink::StopBlink>(this), AnimationDelay);
}

void HitBlink::Update() {
    if (!_image->IsEnabled()) return;
    Show(AnimationCurve.At(_time) / AnimationDelay);
    _time += Time::FrameSeconds();
}

void HitBlink::Show(float opacity) { _image->SetTint(_endColor.WithAlpha(opacity * _endColor.A)); }
