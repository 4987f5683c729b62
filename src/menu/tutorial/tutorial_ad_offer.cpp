/*
 * Offers an item in return for a rewarded video. SetupForPlacement fills the shown view: titles
 * from the vocabulary, item and count from the placements config. A click on the watch button asks
 * for the video, and the reward, when it arrives, opens a chest window whose closing also closes
 * the offer. The cross closes nothing by itself but brings up a question, and the answer either
 * returns to the offer or ends it.
 */
#include "menu/tutorial/tutorial_ad_offer.h"

#include "common/vocabulary.h"
#include "foundation/util/format.h"
#include "integrations/ad_integration.h"
#include "integrations/track.h"
#include "model/configs/find.h"
#include "model/configs/meta/ad_placements.h"
#include "network/data/config_system.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"
#include "ui/store/chests/chest_open_window.h"
#include "ui/store/store/special_offers.h"

using namespace Kit;

namespace UISystem {

using Shared::Messages::Configs::AdPlacementsConfig;
using Shared::Messages::Entities::BaseEntity;
using Shared::Messages::Placements::Configs::PlacementTemplate;

void TutorialAdOfferView::LayOut(SceneObject& root) {
    const Window window = AddWindow(root, {70, 330, 940, 1260}, StoreKind, " ");
    SceneObject& panel = window.Panel->Host();
    BtnCloseCross = window.BtnClose;
    LblTitle = window.Title;
    LblSubtitle = AddText(panel, {40, 90, 860, 80}, "", Letters::Head, Sunset);
    AddRays(panel, {20, 130, 900, 900}, Gold.Middle, 0.5f);
    AddGlow(panel, {120, 230, 700, 700}, Gold.Middle, 0.6f);
    ItemCard = ChestOpenItemCard::Add(panel, {270, 210, 400, 620});
    LblCount = AddTag(panel, {560, 520, 160, 90}, Gold, "");
    BtnWatch = AddPlayButton(panel, {170, 1040, 600, 150}, Green, "GET IT", "UI/Ads/PTN_ad");
}

// The question is made once and shown again for each click on the cross, so its events are
// attached here and not in OnWindowDidShow, where they would be added with each showing.
TutorialAdOfferController::TutorialAdOfferController(const Ref<Client::Services>& services)
    : _services(services), _question(Make<OneTimeSpecialOfferCloseController>()) {
    _question->OnBackToPurchase.Attach(Bind<&TutorialAdOfferController::HandleStay>(this));
    _question->OnClose.Attach(Bind<&TutorialAdOfferController::HandleClose>(this));
}
TutorialAdOfferController::~TutorialAdOfferController() = default;

void TutorialAdOfferController::OnWindowDidShow() {
    Listen(Shown().BtnWatch->Command().OnClick(), Bind<&TutorialAdOfferController::HandleWatch>(this));
    Listen(Shown().BtnCloseCross->Command().OnClick(), Bind<&TutorialAdOfferController::HandleCross>(this));
    // There may be no ad service, and then there is nothing to listen to. HandleWatch makes the
    // same test.
    if (_services->Ads)
        Listen(_services->Ads->AdRewardForPlacementReceived, Bind<&TutorialAdOfferController::HandleReward>(this));
}

// Takes the question down too, which would otherwise stay on the screen without its offer.
void TutorialAdOfferController::OnWindowWillHide() { HandleStay(); }

// ---- What is offered

void TutorialAdOfferController::SetupForPlacement(PlacementId placement) {
    _placement = placement;
    const auto& titles = Game::Vocabulary::TUTORIAL_AD_OFFER_TITLE_MAP;
    const auto title = titles.find(placement);
    if (title == titles.end()) {
        // The labels keep the text they had, and the card is still filled in below.
        LogWarning("ads", "the offer for ", EnumName(placement), " has no title");
    } else {
        Shown().LblTitle->SetText(title->second.first);
        Shown().LblSubtitle->SetText(title->second.second);
    }
    SetupCard();
}

void TutorialAdOfferController::SetupCard() {
    const auto config = Client::ConfigLocator::GetTypedConfig<AdPlacementsConfig>();
    const auto row = config ? Shared::Messages::Configs::FindRow(config->PlacementTemplates.OrEmpty(),
                                                                 &PlacementTemplate::Id, _placement)
                            : nullptr;
    // Without a config or a row for this placement, the card and the count stay as they are.
    if (!row) return;
    const std::vector<WonThing> things =
        ThingsIn(*_services, {{row->RewardEntityId, row->RewardCount}}, List<Text>::Empty(), 0, 0);
    // The card has room for one thing, so the first is shown and any others are left out.
    if (!things.empty()) Shown().ItemCard->Show(*_services, things.front());
    Shown().LblCount->SetText(Format("x{0}", row->RewardCount));
    // The label's parent is switched, so that its surroundings go with it: a count of 1 hides
    // them, a count of 3 shows "x3".
    Shown().LblCount->Host().Parent()->SetActive(row->RewardCount > 1);
}

// ---- What becomes of it

void TutorialAdOfferController::TrackFor(PlacementId placement, const char* what) const {
    // The suffix is added to the name: TutorialItem2 with "_rewardreceived" becomes
    // "tutor_ad_offer2_grab_rewardreceived". Other placements have no name and are not tracked.
    const char* name = placement == PlacementId::TutorialItem    ? "tutor_ad_offer_getagear"
                       : placement == PlacementId::TutorialItem2 ? "tutor_ad_offer2_grab"
                       : placement == PlacementId::TutorialItem3 ? "tutor_ad_offer3_grab"
                                                                 : nullptr;
    if (name) Track(*_services, std::string(name) + what);
}

void TutorialAdOfferController::HandleWatch(UIButton&) {
    OnWatchAdClicked.Raise(_placement);
    TrackFor(_placement, "");
    if (_services->Ads) _services->Ads->TryShowRewardedVideo(_placement);
}

void TutorialAdOfferController::HandleReward(PlacementId placement, const Ref<BaseEntity>& reward) {
    // Uses the placement that came with the reward, not the one this window was set up for.
    TrackFor(placement, "_rewardreceived");
    const auto window = OpenChest(_services, AsChest(reward), "");
    // With no chest window there is no closing to wait for, so the offer goes at once.
    if (!window) return WindowsPool::Instance().HideWindow(this);
    Listen(window->OnWindowHide(), Bind<&TutorialAdOfferController::HandleChestClosed>(this));
}

void TutorialAdOfferController::HandleChestClosed(const Ref<BaseController>&) {
    WindowsPool::Instance().HideWindow(this);
}

void TutorialAdOfferController::HandleCross(UIButton&) { WindowsPool::Instance().ShowWindow(_question, Layer); }

// Also runs whenever the offer hides, when the question may not be up at all, hence the test.
void TutorialAdOfferController::HandleStay() {
    if (_question->IsActive()) WindowsPool::Instance().HideWindow(_question);
}

void TutorialAdOfferController::HandleClose() {
    // A listener to OnCloseClicked may let go of the last reference to this controller. The local
    // one keeps it alive until HideWindow has returned.
    const Ref<Object> kept = this;
    OnCloseClicked.Raise(_placement);
    WindowsPool::Instance().HideWindow(this);
}

namespace {
const RegisterWindow<TutorialAdOfferController, TutorialAdOfferView> window{Leaves::AtOnce};
}

}    // namespace UISystem
