#pragma once

#include "engine/ui/controls.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/stage.h"

/// Windows made of the pieces of ui/kit, to look at and to test.
namespace Gallery {

/// Every piece once, as on the designers' own sheet.
class PiecesView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (BtnAgree, UIButton), (BtnBuy, UIButton), (BtnLater, UIButton),
             (Bar, UIProgressBarView))
    void LayOut(SceneObject& root);

private:
    void LayOutPanel(SceneObject& sheet);
    void LayOutMarks(SceneObject& sheet);
};
class PiecesController : public BaseController {};

/// What can be set and chosen, in a window above a page.
class ControlsView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (Tabs, UITabHolder), (TglSound, Engine::Toggle), (TglNews, Engine::Toggle),
             (InpName, Engine::TextInput), (BtnLess, UIButton), (BtnMore, UIButton), (LblCount, Engine::Label))
    void LayOut(SceneObject& root);

private:
    void LayOutSettings(SceneObject& sheet);
    void LayOutBalls(SceneObject& sheet);
};
class ControlsController : public BaseController {};

/// A chest and a ball with depth, and the cards of what is won.
class PrizesView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (Chest, Kit::ChestOnStage), (Ball, Kit::BallOnStage), (Prizes, SceneObject))
    void LayOut(SceneObject& root);
};
class PrizesController : public BaseController {};

/// A panel with a list whose rows are laid out by hand.
class TableView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (Players, UIDynamicScrollView))
    void LayOut(SceneObject& root);
};

class TableController : public BaseController, public IScrollViewDataSource {
public:
    void OnWindowDidShow() override;

    int GetCellsCount() override { return 200; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int) override { return {}; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return {}; }
};

}    // namespace Gallery
