#include "support/log_watch.h"
#include "ui/framework/generated/view_builder.h"
#include "ui/framework/lists/cell_pools.h"
#include "ui/gallery_windows.h"
#include "ui/kit/controls.h"
#include "ui/kit/list.h"
#include "ui/ui_test.h"

namespace {

using namespace Kit;

/// A widget with a layout of its own, and a bare bar in it.
class PowerWidget : public BaseView {
public:
    ELEMENTS((LblPower, Engine::Label), (BarPower, UIProgressBarView))
    void LayOut(SceneObject& root) {
        LblPower = AddText(root, {0, 0, 400, 50}, "POWER", Letters::Head);
        AddArea(root, {0, 60, 400, 40}, "BarPower");
    }
};

/// Places most elements and leaves them bare.
class HastyView : public BaseView {
public:
    ELEMENTS((Tabs, UITabHolder), (ContentBalls, SceneObject), (ContentGear, SceneObject), (List, UIDynamicScrollView),
             (Widgets, std::vector<PowerWidget>), (TglSound, Engine::Toggle), (BtnForgotten, UIButton))
    void Arrange(Fields& fields) {
        fields["Tabs"].Tabs({"ContentBalls", "ContentGear"});
        fields["List"].Cell<Gallery::QuestCell>();
    }
    void LayOut(SceneObject& root) {
        AddArea(root, {40, 200, 1000, 96}, "Tabs");
        SceneObject& balls = AddArea(root, {40, 320, 1000, 900}, "ContentBalls");
        AddArea(root, {40, 320, 1000, 900}, "ContentGear");
        AddArea(balls, {0, 0, 1000, 900}, "List");
        for (const float top : {1250.0f, 1400.0f})
            Widgets.push_back(AddArea(root, {40, top, 400, 120}).Add<PowerWidget>());
        AddArea(root, {500, 1250, 500, 120}, "TglSound");
    }
};

TEST_F(UiTest, WhatALayoutLeftBareComesAliveAndWhatItForgotIsNamed) {
    const LogWatch log;
    Handle<HastyView> view;
    Make<Template>("HastyView", [&](SceneObject& root) {
        view = &UISystem::Detail::AddAndLayOut<HastyView>(root);
        UISystem::BuildWindow(root, *view, UISystem::WindowLook::Popup);
    })->Create(Panel.Get());
    const Ref<Gallery::Rows> rows = Make<Gallery::Rows>(50);
    view->List->SetPool(&ResourceSystemScrollPool::InstanceForCurrentScene());
    view->List->Setup(rows.Get(), rows.Get());
    Game.RunFor(0.5f);

    EXPECT_TRUE(view->List->GetCellForIndex(2));
    const auto tap = [](SceneObject& object) {
        Pointers::Current().Tap(Rectangle::On(object)->WorldCenter().XY());
    };
    tap(view->Tabs->Tabs[1]->Host());
    EXPECT_TRUE(view->ContentGear->IsActive() && !view->ContentBalls->IsActive());
    tap(view->TglSound->Host());
    EXPECT_TRUE(view->TglSound->IsOn());
    for (const Handle<PowerWidget>& widget : view->Widgets) {
        EXPECT_EQ(widget->LblPower->Written(), "POWER");
        EXPECT_TRUE(widget->BarPower->Img);
    }
    EXPECT_TRUE(view->BtnForgotten);
    EXPECT_EQ(log.Count("BtnForgotten"), 1);
    EXPECT_EQ(log.Count("BarPower"), 0);
}

}    // namespace
