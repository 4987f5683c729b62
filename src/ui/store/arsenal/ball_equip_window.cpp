/*
 * Shows the window in which a ball is put into the rack. The view lays out the ball, its name and
 * level, and six slots with cards; the controller fills them from the rack in SetupItem, which
 * needs the window to be shown already. A tap on a card sends the server a changed copy of the
 * rack, and the answer closes the window. The local rack is not touched here.
 */
#include "ui/store/arsenal/ball_equip_window.h"

#include <algorithm>
#include <cmath>

#include "common/vocabulary.h"
#include "engine/scene/time.h"
#include "foundation/util/ui_utils.h"
#include "integrations/track.h"
#include "model/economy/arsenal_messages.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/movement.h"
#include "ui/kit/stage.h"
#include "ui/kit/window.h"
#include "ui/store/arsenal/ball_look.h"
#include "ui/store/arsenal/item_card.h"
#include "ui/store/chests/won_things.h"

using namespace Kit;
using namespace Shared::Messages::Inventory;

namespace UISystem {

// ---- The view ----

namespace {

/// Rocks from side to side: it may be chosen.
class Sways : public Component {
public:
    // In seconds; sets a slot's swaying apart from that of its neighbours.
    float Delay = 0;

    // Starts at a negative time, which shifts the phase of the sine and does not hold the movement
    // back.
    void OnActivated() override { _time = -Delay; }
    // Stands the slot upright again, whatever angle it had reached.
    void OnDeactivated() override { Host().SetLocalAngles({}); }
    void Update() override {
        // Up to 2.2 degrees to either side, with a full swing back and forth in 1.1 seconds.
        constexpr float Degrees = 2.2f, Seconds = 1.1f;
        _time += Time::FrameSeconds();
        Host().SetLocalAngles({0, 0, Degrees * std::sin(_time / Seconds * 2 * float(M_PI))});
    }

private:
    float _time = 0;
};

}    // namespace

class ArsenalBallEquipView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (LblTItle, Engine::Label), (LblName, Engine::Label), (LblLevel, Engine::Label))
    Handle<BallOnStage> Ball;
    Handle<Engine::Plate> LevelPlate;
    // Runs in step with ChoosedSlots: the same index means the same place in the rack.
    std::vector<Handle<ItemCardView>> PresetCards;
    std::vector<Handle<SceneObject>> ChoosedSlots;    // marks the chosen ball's own slot

    void LayOut(SceneObject& root);
};

void ArsenalBallEquipView::LayOut(SceneObject& root) {
    constexpr int Slots = 6, InLine = 3;
    // Step is larger than Card, which leaves gaps of 36 across and 62 down.
    constexpr Vector2 Card{288, 408}, Step{324, 470}, First{36, 132};
    AddVeil(root)->SetTint(Night.Foot);
    AddBackdrop(root, ArsenalKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-260, -480, 1600, 1600}, Orange.Middle, 0.34f);
    AddGlow(sheet, {40, -180, 1000, 1000}, Orange.Middle, 0.7f);
    Ball = AddBall(sheet, {320, 50, 440, 440}, "", Color::White());
    ComeIn(Ball->Host(), Way::PopsUp, 0.1f);
    LevelPlate = AddCard(sheet, {330, 376, 104, 104}, Orange);
    LblLevel = AddText(LevelPlate->Host(), {0, 0, 104, 98}, "", Letters::Title);
    LblName = AddText(sheet, {60, 500, 960, 90}, "", Letters::Title, Night);
    LblName->SetSize(72);
    SceneObject& panel = AddPanel(sheet, {36, 734, 1008, 1098}, Lagoon)->Host();
    for (int i = 0; i < Slots; ++i) {
        // Slot 4 is the second in the second line: 4 % 3 = 1 and 4 / 3 = 1, so it lies at 36 + 324
        // = 360 and 132 + 470 = 602.
        const Vector2 place{First.X + Step.X * float(i % InLine), First.Y + Step.Y * float(i / InLine)};
        constexpr Color rim = Color::FromHex(0xffe27a);
        // Shrinking by -12 makes the plate larger than the card, so it shows around it as a rim.
        ChoosedSlots.push_back(
            &AddPlate(panel, Box{place.X, place.Y, Card.X, Card.Y}.Shrunk(-12), Flat(42, rim, rim))->Host());
        SceneObject& slot = AddArea(panel, {place.X, place.Y, Card.X, Card.Y}, "Slot");
        // Turns the slot about its middle. The position then has to name the middle as well, and
        // with Y growing upwards: slot 4 goes to 360 + 144 = 504 and -(602 + 204) = -806.
        Rectangle::On(slot)->SetPivot({0.5f, 0.5f});
        Rectangle::On(slot)->SetAnchoredPosition({place.X + Card.X / 2, -place.Y - Card.Y / 2});
        slot.Add<Sways>([i](Sways& sways) { sways.Delay = 0.13f * float(i); });
        // The card is a child of the slot and sways along with it; SetupItem relies on this when
        // it looks for Sways on the card's parent.
        PresetCards.push_back(ItemCardView::Add(slot, {0, 0, Card.X, Card.Y}));
    }
    LblTItle = AddRibbon(sheet, {170, 640, 740, 168}, Blue, "");
    BtnClose = AddCloseButton(sheet, {998, 82});
}

namespace {
// Pairs the controller with its view when the program starts.
const RegisterWindow<ArsenalBallEquipController, ArsenalBallEquipView> window;
}

// ---- The controller ----

ArsenalBallEquipController::ArsenalBallEquipController(const Ref<Client::Services>& services) : _services(services) {}
ArsenalBallEquipView& ArsenalBallEquipController::Shown() const { return LocalView<ArsenalBallEquipView>(); }
void ArsenalBallEquipController::Close() { WindowsPool::Instance().HideWindow(this); }

void ArsenalBallEquipController::OnWindowDidShow() {
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&ArsenalBallEquipController::HandleClose>(this));
    // Every card reports to the same handler and is told apart by its item id.
    for (const auto& card : Shown().PresetCards)
        Listen(card->OnCellClicked, Bind<&ArsenalBallEquipController::HandlePresetItemClicked>(this));
}

// Can be called again for another ball: each slot is set either way, shown or hidden, swaying or
// still.
void ArsenalBallEquipController::SetupItem(const Ref<ItemCardData>& itemData) {
    _itemData = itemData;
    ArsenalBallEquipView& view = Shown();
    const auto rack = _services->Player->PlayerInventory.Rackspot();
    const std::vector<Text> ids = rack ? rack->Entities.OrEmpty() : std::vector<Text>();
    for (std::size_t i = 0; i < view.PresetCards.size(); ++i) {
        // Null for a slot beyond the end of the rack and for an id the inventory has no item for;
        // the card is then hidden.
        const auto item = i < ids.size() ? _services->Player->PlayerInventory.GetInventoryItem(ids[i]) : nullptr;
        const Handle<ItemCardView>& card = view.PresetCards[i];
        const bool isOwnPlace = item && ids[i] == itemData->Id();
        card->Host().SetActive(bool(item));
        // The chosen ball's own slot stands still with a rim around it, while the others sway.
        card->Host().Parent()->Find<Sways>()->SetEnabled(!isOwnPlace);
        view.ChoosedSlots[i]->SetActive(isOwnPlace);
        if (!item) continue;
        card->ResetCard();
        card->ShowEquipLabel = false;
        card->Setup(MakeCard(*_services, item->EntityTemplate, false));
    }
    ShowBall(_services->Templates, itemData->Id(), *view.Ball);
    view.LevelPlate->SetStyle(Raised(ToneOf(*itemData), CardRelief));
    view.LblLevel->SetText(std::to_string(itemData->CurrentLevel));
    view.LblName->SetText(UIUtils::GetUpperString(itemData->Name.OrEmpty()));
    // The title depends on whether the ball already has a place in the rack, where a tap swaps it,
    // or is to replace another.
    const bool isInRack = std::ranges::find(ids, itemData->Id()) != ids.end();
    view.LblTItle->SetText(isInRack ? Game::Vocabulary::ARSENAL_BALL_SELECT_TITLE
                                    : Game::Vocabulary::ARSENAL_BALL_EQUIP_TITLE);
}

// Null if no slot's card holds the item.
Ref<ItemCardView> ArsenalBallEquipController::GetPresetCardForId(const Text& itemId) const {
    for (const auto& card : Shown().PresetCards)
        if (card->ItemId() == itemId) return card.Lock();
    return nullptr;
}

void ArsenalBallEquipController::HandlePresetItemClicked(const Text& tappedId) {
    const auto rack = _services->Player->PlayerInventory.Rackspot();
    // Lets one request run at a time: taps made while an answer is awaited are dropped.
    if (IsAwaiting() || !rack || !_services->Network) return;
    Track(*_services, "ballmenu_choose");
    const auto request = Make<RackspotPresetRequest>();
    request->Command = Shared::Messages::Operation::Set;
    // Works on a copy, so the player's rack stays as it was until the server has decided.
    request->Preset = rack->Clone();
    const Text chosenId = _itemData->Id();
    // Puts the chosen ball in the tapped place and, if it was in the rack, the tapped ball in its
    // old one. With A B C in the rack, choosing A and tapping C gives C B A; choosing a D from
    // outside and tapping C gives A B D. Each entry is changed at most once, so the swap cannot
    // undo itself.
    for (Text& id : request->Preset->Entities) {
        if (id == tappedId)
            id = chosenId;
        else if (id == chosenId)
            id = tappedId;
    }
    Ask(*_services->Network, request, Bind<&ArsenalBallEquipController::HandleAnswer>(this));
}

/// After a refusal too: the rack is as the server has it.
void ArsenalBallEquipController::HandleAnswer(const Ref<RackspotPresetResponse>&) {
    // The player may have closed the window while the answer was on its way.
    if (HasStayedOpen()) Close();
}

}    // namespace UISystem
