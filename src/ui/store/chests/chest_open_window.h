#pragma once

#include "core_loop/services.h"
#include "engine/render/picture.h"
#include "engine/scene/routine.h"
#include "model/entities/consumables.h"
#include "services/analytic_data.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class ChestOpenWindowView;
class UIButton;

/// Hands over what the server has granted: a chest drops, opens and deals its cards, one a tap, and ends with all of
/// them side by side. A reward without a chest is dealt at once. Made for one opening.
class ChestOpenWindowController : public BaseController {
public:
    using ChestItem = Shared::Messages::Entities::ChestItem;

    ChestOpenWindowController(const Ref<Client::Services>& services, const Ref<ChestItem>& chestItem);

    // Set before it is shown.
    Ref<Tutorial::TutorialModule> TutorialModule;    // only for the first chest
    Client::AnalyticData AnalyticData;               // where the chest is from; empty: nothing is told
    Text SelectedSponsorId = "";                     // printed on the chests of towers
    bool IsTutorialQuest = false;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnWindowDidHide() override;

private:
    enum class Tap { Nothing, OpensChest, DealsCard };

    ChestOpenWindowView& Shown() const;
    bool IsFirstChest() const;    // of the tutorial
    void Track(const char* event, const Client::AnalyticData& data = {}) const;
    void TrackChest(const char* event) const;
    void Expect(Tap tap);
    void ShowChest();
    Ref<Sprite> GetSponsorIcon() const;
    bool HasAdCard() const;

    Routine Drop();
    Routine Open();
    Routine ShowSummary();

    void HandleNext(UIButton&);
    void HandleAllCardOpened();
    void HandleClose(UIButton&) { Close(); }
    void HandleWatchAd(UIButton&);
    void Close();

    const Ref<Client::Services> _services;
    const Ref<ChestItem> _chestItem;
    Tap _tap = Tap::Nothing;
    RoutineHandle _course;    // ends with the window
};

}    // namespace UISystem
