#pragma once

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "engine/ui/pointers.h"
#include "foundation/resources/resource_system.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

/// A running game with a screen on which a unit is a pixel, and a panel for windows.
struct UiTest : testing::Test {
    UiTest() {
        Client::ResourceSystem::Initialize();
        Interface::Current().SetScreenSize({1080, 1920});
        Panel = UISystem::CreateRootPanel();
    }

    static Ref<SceneObject> NewArea(const char* name, SceneObject* parent, Rect area) {
        const Ref<SceneObject> object = SceneObject::Create(name, parent);
        Rectangle::On(*object)->Place({0, 0}, area.Min, area.Size());
        return object;
    }

    Runtime Game;
    Ref<SceneObject> Panel;
};
