#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "engine/core/text.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/lists/dynamic_scroll_view.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Shared::Messages::Configs {
struct RoomsConfig;
}

namespace UISystem {

class PrepareMatchController;
class SelectPinLayoutPopupController;
class UIButton;

class RoomMenuView : public BaseView {
public:
    ELEMENTS((RoomScroll, UIDynamicScrollView), (BtnClose, UIButton))
    void LayOut(SceneObject& root);
    void Update() override;    // a new page is heard

private:
    int _heardPage = -1;
};

/// The rooms side by side, each with its prize and its rules: here a match or a practice begins.
class RoomMenuController : public BaseController, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    explicit RoomMenuController(const Ref<Client::Services>& services);
    ~RoomMenuController() override;

    Event<> OnPlay;                                      // an opponent was found
    Event<std::int32_t, const Text&> OnPlayPractice;     // room and pin layout
    Event<std::uint64_t> OnNotEnoughSilverToPlayRoom;    // so much is missing

    Ref<UIButton> GetCurrentRoomPlayButton() const;    // of the room in the middle, or none

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int) override { return ""; }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return {}; }

private:
    RoomMenuView& Shown() const { return LocalView<RoomMenuView>(); }
    int FirstRoomToShow() const;
    void HandlePlayClick(std::int32_t roomId);
    void HandlePracticeClick(std::int32_t roomId);
    void ShowPinLayouts(std::int32_t roomId);
    void HandleExplained(std::int32_t roomId, const char* subject);
    void HandleMatchFound();
    void HandleCancelMatch();
    void HandlePracticeChosen(std::int32_t roomId, const Text& layoutId) { OnPlayPractice.Raise(roomId, layoutId); }
    void Close(UIButton&);

    const Ref<Client::Services> _services;
    const Ref<PrepareMatchController> _prepareMatch;
    Ref<SelectPinLayoutPopupController> _pinLayouts;
    Ref<Shared::Messages::Configs::RoomsConfig> _rooms;
};

}    // namespace UISystem
