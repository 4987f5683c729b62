/*
 * Puts the road of fame levels on a scrolling menu page. The controller is both data source and
 * delegate of the list: the list asks it for the number of cells and the type key of each, then
 * has it fill a cell by index, and the count comes straight from _road. Beside the list it handles
 * the choice of a tower, announced through OnPVELevelStart, and the button for free gold.
 */
#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "pve_tutorial/activities/activity_cells.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/meta_shell/frame/meta_controller.h"

namespace Shared::Messages::Fame {
struct GainDailyPVEGoldResponse;
}
namespace Shared::Messages::Models {
struct PlayerSharedFameInfo;
}

namespace UISystem {

class ItemFlowController;
struct MetaMenuObjectProvider;
class TransparentBlockerWindowController;

class SponsorActivitiesMenuView : public BaseView {
public:
    ELEMENTS((SwipedPage, UISwipedPage), (BtnInfo, UIButton), (BtnFreeGold, UIButton), (Scroll, UIDynamicScrollView),
             (ObjCarHolder, SponsorActivitiesCar))
    void LayOut(SceneObject& root);
};

/// The menu's last page: the long road of fame levels and their activities. An open activity leads to its towers.
class SponsorActivitiesMenuController : public MetaPageController,
                                        public IScrollViewDataSource,
                                        public IScrollViewDelegate {
public:
    SponsorActivitiesMenuController(const Ref<Client::Services>& services,
                                    const Ref<MetaMenuObjectProvider>& objectProvider);
    ~SponsorActivitiesMenuController() override;

    /// The player chose a tower: fame level, step of it, level of the tower.
    Event<std::int32_t, const Text&, const Text&> OnPVELevelStart;

    Ref<UISwipedPage> SwipedPage() const override;
    void SetPageActive(bool isActive) override;
    void OnPageFocus() override;

    int GetCellsCount() override { return static_cast<int>(_road.Cells.size()); }
    Text GetCellTypeKeyForIndex(int index) override;
    // No size is named here for any cell. The cell classes fix their own in LayOut through
    // SetSizeDelta, so a change of height belongs there.
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return std::nullopt; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;
    void CellWillHide(UIScrollViewCell& cell) override;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnAwaitingChanged() override { UpdateFreeGoldButton(); }

private:
    // Const, yet it hands out a mutable view, so the const methods here can still change what is
    // on screen.
    SponsorActivitiesMenuView& Shown() const { return LocalView<SponsorActivitiesMenuView>(); }

    // The road.
    void OnFameInfoChanged(const Ref<Shared::Messages::Models::PlayerSharedFameInfo>&);
    void UpdateCellDataList();
    void DrawLevel(SponsorActivitiesLevelCell& cell, const RoadCellLooks& looks, const SponsorCellData& data) const;
    std::int64_t Followers() const;
    void ScrollTo(int index, bool isAnimated);
    void PlayFirstShow();
    // The index is one past the last cell: with 12 cells it is 12 while the last cell has 11.
    // ScrollTo therefore has to cope with an index equal to the count, and with 0 on an empty
    // road.
    void ShowWholeRoad() { ScrollTo(GetCellsCount(), false); }
    float PlaceInUnits(float progress) const;
    void RollCar();
    // Aims one cell beyond the player's, which also equals the count when the player is in the
    // last cell.
    void ScrollToPlayer() { ScrollTo(_road.PlayerCell() + 1, true); }
    void CutFirstShowShort(SceneObject* pressed);
    void HandleFirstShowAnimationStop();

    // The towers.
    void HandleStepClicked(std::int32_t levelId, const Text& stepId);
    void HandlePlayClicked(std::int32_t levelId, const Text& stepId, const Text& pveLevelId);
    void TryToShowLastPlayedStep();

    // Gold, once a day.
    void UpdateFreeGoldState();
    void UpdateFreeGoldButton();
    void HandleFreeGoldButtonClick(UIButton&);
    void OnDailyPVEGoldResponse(const Ref<Shared::Messages::Fame::GainDailyPVEGoldResponse>& answer);
    void HandleFlowEnded();
    void HandleInfoButtonClick(UIButton&);

    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    const Ref<ItemFlowController> _itemFlowController;
    FameRoad _road;
    // Three cells make four entries, and the difference between two neighbours is the length of
    // one cell.
    std::vector<float> _roadStarts;    // of each cell and behind the last, in units
    UnlockedItems _unlockedItemsMap;
    bool _isFirstShow = false;    // the road has been shown to this player from end to end
    Ref<TransparentBlockerWindowController> _transparentBlocker;
    Ref<Engine::Tween> _firstShow;
};

}    // namespace UISystem
