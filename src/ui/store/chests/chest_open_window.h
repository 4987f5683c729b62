#pragma once

#include <vector>

#include "common/services.h"
#include "engine/render/picture.h"
#include "engine/scene/routine.h"
#include "engine/scene/scene_object.h"
#include "model/entities/consumables.h"
#include "player/analytic_data.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {

class ChestOpenWindowView;
class UIButton;

/// Hands over what the server has granted: a chest drops, opens and deals its cards, one a tap, and ends with all of
/// them side by side. A reward without a chest is dealt at once. Made for one opening.
class ChestOpenWindowController : public BaseController {
public:
    using ChestItem = Shared::Messages::Entities::ChestItem;

    /// The statistics hear of chests with a source, such as "store".
    ChestOpenWindowController(const Ref<Client::Services>& services, const Ref<ChestItem>& chestItem,
                              std::string_view source = "");

    // Set before it is shown.
    Ref<Tutorial::TutorialModule> TutorialModule;    // only for the first chest
    Text SelectedSponsorId = "";                     // printed on the chests of towers
    bool IsTutorialQuest = false;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnWindowDidHide() override;

private:
    enum class Tap { Nothing, OpensChest, DealsCard };

    ChestOpenWindowView& Shown() const;
    bool IsFirstChest() const;    // of the tutorial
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
    static void SendToInventory(const std::vector<Ref<SceneObject>>& cards);

    const Ref<Client::Services> _services;
    const Ref<ChestItem> _chestItem;
    const Client::AnalyticData _analyticData;    // where the chest is from
    Tap _tap = Tap::Nothing;
    RoutineHandle _course;    // ends with the window
};

/// Opens the chest that the server has given, above all windows. No window when it is none.
Ref<ChestOpenWindowController> OpenChest(const Ref<Client::Services>& services,
                                         const Ref<Shared::Messages::Entities::BaseEntity>& given,
                                         std::string_view source);
/// Any reward as a chest: money and cards are dealt like the contents of one. None for none.
Ref<Shared::Messages::Entities::ChestItem> AsChest(const Ref<Shared::Messages::Entities::BaseEntity>& reward);

}    // namespace UISystem
