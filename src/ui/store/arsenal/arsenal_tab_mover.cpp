/*
 * Ties the arsenal's head to the scroll position of its list. Start notes the resting places;
 * after each update the scroll is turned into a progress from 0 to 1, which shrinks the head,
 * lifts its contents and fades the tabs.
 */
#include "ui/store/arsenal/arsenal_tab_mover.h"

#include "engine/ui/graphic.h"

namespace UISystem {

namespace {

float TopOf(SceneObject& object) { return Rectangle::On(object)->AnchoredPosition().Y; }
void Lift(SceneObject& object, float top) {
    const Ref<Rectangle> place = Rectangle::On(object);
    place->SetAnchoredPosition({place->AnchoredPosition().X, top});
}

}    // namespace

// Must run before anything has moved, as all later places are counted from these.
void ArsenalScrollTabMover::Start() {
    _headHeight = Head->Area().Height();
    _tabsTop = TopOf(*Tabs);
    _statsTop = TopOf(*Stats);
    List->OnScrollStop().Attach(Bind<&ArsenalScrollTabMover::HandleScrollStop>(this));
}

float ArsenalScrollTabMover::Progress() const {
    const UIDynamicScrollState state = List->GetScrollState();
    // Past the first row the offset no longer tells the way from the top, so the tabs count as
    // gone. Within it, an offset of 27 gives 27 / 108 = 0.25.
    return state.Index > 0 ? 1 : Engine::Clamp01(state.Offset.Y / Height);
}

void ArsenalScrollTabMover::AfterUpdate() {
    const float progress = Progress();
    // _shown begins at -1, so the first update always goes through.
    if (progress == _shown) return;
    _shown = progress;
    const float risen = Height * progress;
    Head->Area().SetSizeDelta({Head->Area().Width(), _headHeight - risen});
    Lift(*Tabs, _tabsTop + risen);
    Lift(*Stats, _statsTop + risen);
    Tabs->SetActive(progress < 1);
    // Fades twice as fast as it moves: alpha is 0.5 at progress 0.25 and 0 from 0.5 on.
    Tabs->GetOrAdd<GroupOpacity>()->SetAlpha(Engine::Clamp01(1 - 2 * progress));
}

/// Never half there.
void ArsenalScrollTabMover::HandleScrollStop() {
    // A stop this close to either end counts as arrived, so no further scroll is started. An
    // offset of 70 gives about 0.65 and scrolls on to 108.
    constexpr float Nearly = 0.02f;
    const float progress = Progress();
    if (progress > Nearly && progress < 1 - Nearly)
        List->ScrollToIndexWithOffset(0, {0, progress > 0.5f ? Height : 0}, true);
}

}    // namespace UISystem
