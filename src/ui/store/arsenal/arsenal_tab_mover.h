#pragma once

#include "engine/ui/plate.h"
#include "ui/framework/lists/dynamic_scroll_view.h"

namespace UISystem {

/// Slides the tabs of the arsenal's head away while its list is scrolled, and leaves the list their room.
class ArsenalScrollTabMover : public Component {
public:
    static constexpr float Height = 108;    // of the tabs

    Handle<Engine::Plate> Head;
    Handle<SceneObject> Tabs, Stats;     // on the head, one below the other
    Handle<UIDynamicScrollView> List;    // begins as far up as the head can shrink

    void Start();    // once all of it is set
    void AfterUpdate() override;

private:
    float Progress() const;    // 0: the tabs are there, 1: they are gone
    void HandleScrollStop();

    float _shown = -1;
    float _headHeight = 0, _tabsTop = 0, _statsTop = 0;
};

}    // namespace UISystem
