#include "gameplay/scene/view_helpers.h"

#include "engine/scene/time.h"
#include "engine/ui/layout.h"
#include "foundation/scheduling/director.h"

// ---- TextTyping

void TextTyping::OnActivated() {
    _story = Txt->Written();
    Txt->SetText("");
    StartRoutine(Print());
}

Routine TextTyping::Print() {
    const auto isInsideLetter = [](char byte) { return (byte & 0xc0) == 0x80; };
    for (std::size_t end = 0; end < _story.size();) {
        do ++end;
        while (end < _story.size() && isInsideLetter(_story[end]));
        Txt->SetText(_story.substr(0, end));
        co_await Seconds(0.0375f);
    }
    OnPrintEnded();
}

// ---- UIImageAnimation

void UIImageAnimation::OnCreated() {
    _image = Host().Find<Image>();
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&UIImageAnimation::UpdateImage>(this), TimeBetweenImages);
}

void UIImageAnimation::OnDeactivated() {
    Director::Instance().StateScheduler().Unschedule(Bind<&UIImageAnimation::UpdateImage>(this));
}

void UIImageAnimation::UpdateImage() {
    if (_index >= Sprites.size()) return;
    _image->SetSource(Sprites[_index++]);
    if (_index < Sprites.size()) return;

    if (Loop) _index = 0;
    if (DestroyOnEnd) Host().Destroy();
}

// ---- PatternBackScroll

void PatternBackScroll::OnActivated() {
    _paralaxOffet = 0;
    MatPrint->SetMainTextureOffset({0, 0});
    Director::Instance().StateScheduler().ScheduleUpdate(Bind<&PatternBackScroll::Scroll>(this), 0);
}

void PatternBackScroll::OnDeactivated() {
    Director::Instance().StateScheduler().Unschedule(Bind<&PatternBackScroll::Scroll>(this));
}

void PatternBackScroll::Scroll() {
    MatPrint->SetMainTextureOffset({_paralaxOffet, _paralaxOffet});
    _paralaxOffet -= Speed * Time::FrameSeconds();
    if (_paralaxOffet < -1) _paralaxOffet += 1;
}

// ---- DelayedLayoutRebuild

void DelayedLayoutRebuild::OnActivated() {
    if (Host().Find<Engine::Rectangle>()) StartRoutine(Rebuild());
}

Routine DelayedLayoutRebuild::Rebuild() {
    co_await EndOfFrame();
    Engine::Layouts::Touch(*Host().Find<Engine::Rectangle>());
}
