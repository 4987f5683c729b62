#include "menu/tutorial/context_tutorial_window.h"

#include "common/vocabulary.h"
#include "menu/meta_menu_holder.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/store/arsenal/arsenal_page.h"
#include "ui/store/arsenal/item_card.h"

namespace UISystem {

using Position = Tutorial::TutorialRectMask::TooltipPosition;
using namespace Game::Vocabulary;

ContextTutorialController::ContextTutorialController(const Ref<Client::Services>& services,
                                                     const Ref<MetaMenuHolder>& menu)
    : GuideController(services), _menu(menu) {}
ContextTutorialController::~ContextTutorialController() = default;

void ContextTutorialController::ShowContextTutorial(ContextTutorialStage stage) {
    if (stage == ContextTutorialStage::BallUpgradeAndEquip) Follow(UpgradeAndEquipBall());
    if (stage == ContextTutorialStage::GearEquip) Follow(EquipGear());
}

void ContextTutorialController::End(bool isComplete) {
    const Ref<Object> kept = this;
    Leave();
    if (isComplete) OnContextTutorialEnded.Raise();
}

Routine ContextTutorialController::GoToArsenal(Spotlight spotlight, const char* event) {
    const Ref<UIButton> page = _menu->GetArsenalPageButton();
    const Ref<Object> moving = Make<Object>();
    bool hasArrived = false;
    _menu->OnPageAnimationEnded.Attach(Bind(this, [&hasArrived](int) { hasArrived = true; }).During(*moving));
    co_await Press(&page->Host(), &page->Command().OnClick(), std::move(spotlight));
    Track(event);
    BlockInputs();
    const std::function<bool()> isThere = [&hasArrived] { return hasArrived; };
    co_await Wait(isThere);
}

Routine ContextTutorialController::WaitForWindow(const BaseController& window) {
    BlockInputs();
    const std::function<bool()> isOpen = [&window] { return window.IsActive(); };
    co_await Wait(isOpen);
}

bool ContextTutorialController::IsInRack(const Text& ball) const {
    const auto rack = _services->Player->PlayerInventory.Rackspot();
    return rack && rack->Entities.Contains(ball);
}

Ref<ItemCardView> ContextTutorialController::FindCard(bool isBall) const {
    ArsenalMenuController& arsenal = *_menu->GetArsenalController();
    const Text id = isBall ? TUTORIAL_UPGRADE_BALL_ID : TUTORIAL_EQUIP_ITEM_ID;
    isBall ? arsenal.SwitchToBallSection() : arsenal.SwitchToEquipSection();
    return arsenal.GetItemCard(isBall ? arsenal.ScrollToBall(id) : arsenal.ScrollToEquip(id), id);
}

// ---- The ball

Routine ContextTutorialController::UpgradeAndEquipBall() {
    const Spotlight look{.Tooltip =
                             "Let’s go to the <color={0}>INVENTORY</color>\nto have a look at\nyour "
                             "<color={0}>NEW BALL.</color>"};
    co_await GoToArsenal(look, "ball_tutorial_mm_inventory");
    const Ref<ItemCardView> card = FindCard(true);
    if (!card) co_return End(false);
    const Spotlight proBall{.Tooltip = "That’s your\n<color={0}>FIRST PRO BALL</color>.\nSee what it is really like.",
                            .Position = Position::Bottom};
    co_await Press(&card->Host(), &card->OnCellClicked, proBall);
    Track("ball_tutorial_ball_info");

    const Ref<ArsenalItemController> item = _menu->GetArsenalController()->ItemWindow();
    co_await WaitForWindow(*item);
    if (!item->IsActive()) co_return End(false);
    const Ref<UIButton> upgrade = item->GetUpgradeButton();
    const Spotlight better{.Tooltip = "All pro balls can perform\nbetter when <color={0}>UPGRADED</color>.\nDo it now!",
                           .Subject = &item->GetStats()};
    co_await Press(&upgrade->Host(), &upgrade->Command().OnClick(), better);
    if (!_isPressed) co_return End(false);
    Track("ball_tutorial_ball_upgrade");
    OnBallUpgraded.Raise();
    BlockInputs();
    constexpr float UpgradeSeconds = 1.1f;
    co_await Seconds(UpgradeSeconds);
    if (IsInRack(TUTORIAL_UPGRADE_BALL_ID)) {    // it came to a free place, so nothing is left to do
        WindowsPool::Instance().HideWindow(item);
        co_return End(true);
    }
    const Ref<UIButton> equip = item->GetEquipButton();
    const std::function<bool()> canEquip = [equip] { return equip->Enable(); };
    co_await Wait(canEquip);
    const Spotlight nextGame{.Tooltip = "<color={0}>EQUIP</color> to play your\nnext game with it.",
                             .Subject = &item->GetStats()};
    co_await Press(&equip->Host(), &equip->Command().OnClick(), nextGame);
    Track("ball_tutorial_ball_equip");
    co_await PutInPlaceOfBeginnerBall();
}

Routine ContextTutorialController::PutInPlaceOfBeginnerBall() {
    const Ref<ArsenalBallEquipController> rack = _menu->GetArsenalController()->BallEquipWindow();
    const auto beginnerBall = [rack] {
        return rack->IsActive() ? rack->GetPresetCardForId(TUTORIAL_EQUIP_REPLACED_BALL_ID) : nullptr;
    };
    const std::function<bool()> isOpen = [beginnerBall] { return bool(beginnerBall()); };
    BlockInputs();
    co_await Wait(isOpen);
    if (const Ref<ItemCardView> card = beginnerBall()) {
        const Spotlight bye{.Tooltip = "Bye-bye, beginner ball.\n<color={0}>TIME TO GO PRO!</color>"};
        co_await Press(&card->Host(), &card->OnCellClicked, bye);
        Track("ball_tutorial_ball_change_slot");
    }
    _menu->GetArsenalController()->SwitchToBallSection();
    End(true);
}

// ---- The shoes

Routine ContextTutorialController::EquipGear() {
    const Spotlight plain;
    co_await GoToArsenal(plain, "shoes_tutorial_mm_inventory");
    const Ref<ItemCardView> card = FindCard(false);
    if (!card) co_return End(false);
    co_await Press(&card->Host(), &card->OnCellClicked, plain);
    Track("shoes_tutorial_shoes_info");

    const Ref<ArsenalItemController> item = _menu->GetArsenalController()->ItemWindow();
    co_await WaitForWindow(*item);
    if (!item->IsActive()) co_return End(false);
    const Ref<UIButton> equip = item->GetEquipButton();
    if (!equip->Enable()) co_return End(true);    // they are worn since an earlier visit
    const Spotlight better{.Subject = &item->GetStats()};
    co_await Press(&equip->Host(), &equip->Command().OnClick(), better);
    if (!_isPressed) co_return End(false);
    Track("shoes_tutorial_shoes_equip");
    _menu->GetArsenalController()->SwitchToEquipSection();
    End(true);
}

namespace {
const RegisterWindow<ContextTutorialController, ContextTutorialView> window{Leaves::AtOnce};
}

}    // namespace UISystem
