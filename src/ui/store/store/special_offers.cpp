#include "ui/store/store/special_offers.h"

#include "integrations/track.h"
#include "model/economy/special_offers.h"
#include "model/entities/offers.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/window.h"
#include "ui/store/store/special_offer_body.h"

using namespace Kit;
using Shared::Messages::SpecialOffer::Config::SpecialOfferGroupType;

namespace UISystem {

// ---- The views ----

class SpecialOfferView : public BaseView {
public:
    ELEMENTS((BtnCross, UIButton), (BtnClose, UIButton))
    Handle<SpecialOfferBody> OfferBody;

    void LayOut(SceneObject& root) {
        AddVeil(root)->SetTint(Night.Foot);
        const Ref<OfferBackground> background =
            OfferBackground::Add(AddSheet(root, Edge::Middle), {-612, -320, 2304, 2560});
        ReachSides(background->Host(), root);
        AddTint(root, {{0, Sunset.Bottom.WithAlpha(0)},
                       {0.4f, Sunset.Middle.WithAlpha(0.4f)},
                       {0.7f, Sunset.Middle.WithAlpha(0.7f)},
                       {1, Sunset.Foot}});
        SceneObject& sheet = AddSheet(root, Edge::Middle);
        AddRays(sheet, {-420, -260, 1920, 1920}, Gold.Middle, 0.55f);
        AddGlow(sheet, {-110, 60, 1300, 1300}, Orange.Middle, 0.8f);
        AddRibbon(sheet, {150, 120, 780, 136}, Orange, "");
        AddWell(sheet, {24, 1290, 1032, 344});
        OfferBody = SpecialOfferBody::Add(sheet, {.Item = {222, 316, 636, 620},
                                                  .Header = {90, 316, 900, 600},
                                                  .Title = {170, 124, 740, 124},
                                                  .Discount = {40, 960, 1000, 200},
                                                  .Timer = {320, 1182, 440, 84},
                                                  .Cards = {36, 1310, 1008, 320},
                                                  .DiscountSize = 160});
        OfferBody->Background = background;
        BtnClose = AddButton(sheet, {360, 1690, 360, 120}, Blue, "CLOSE");
        BtnCross = AddCloseButton(sheet, {998, 82});
    }
};

class OneTimeSpecialOfferCloseView : public BaseView {
public:
    ELEMENTS((BtnBackToPurchase, UIButton), (BtnClose, UIButton))

    void LayOut(SceneObject& root) {
        AddVeil(root);
        SceneObject& panel = AddPanel(AddSheet(root, Edge::Middle), {100, 660, 880, 560}, Sunset)->Host();
        AddRibbon(panel, {120, -56, 640, 120}, Orange, "ONE-TIME OFFER");
        AddText(panel, {40, 100, 800, 200}, "This offer will not come back.\nClose it?", Letters::Text)->SetSize(44);
        BtnBackToPurchase = AddButton(panel, {60, 360, 430, 130}, Green, "BACK TO OFFER");
        BtnClose = AddButton(panel, {520, 360, 300, 130}, Blue, "CLOSE");
    }
};

namespace {
const RegisterWindow<SpecialOfferController, SpecialOfferView> offer;
const RegisterWindow<OneTimeSpecialOfferCloseController, OneTimeSpecialOfferCloseView> question;
}    // namespace

// ---- The controllers ----

void OneTimeSpecialOfferCloseController::OnWindowDidShow() {
    auto& view = LocalView<OneTimeSpecialOfferCloseView>();
    Listen(view.BtnClose->Command().OnClick(), Bind<&OneTimeSpecialOfferCloseController::HandleClose>(this));
    Listen(view.BtnBackToPurchase->Command().OnClick(), Bind<&OneTimeSpecialOfferCloseController::HandleBack>(this));
}

SpecialOfferController::SpecialOfferController(const Ref<Client::Services>& services) : _services(services) {}
SpecialOfferView& SpecialOfferController::Shown() const { return LocalView<SpecialOfferView>(); }

void SpecialOfferController::SetupData(const Ref<Offer>& shownOffer, const Ref<OfferGroup>& group, std::int32_t tier) {
    _offer = shownOffer;
    _group = group;
    _tier = tier;
    if (IsActive()) Shown().OfferBody->UpdateVisual(_services, {_offer, _group, _tier});
}

void SpecialOfferController::OnWindowDidShow() {
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&SpecialOfferController::HandleButton>(this));
    Listen(Shown().BtnCross->Command().OnClick(), Bind<&SpecialOfferController::HandleCross>(this));
    Listen(Shown().OfferBody->OnTimerEnded, Bind<&SpecialOfferController::Close>(this));
    Shown().OfferBody->Cards->Layer = Layer;
    Shown().OfferBody->UpdateVisual(_services, {_offer, _group, _tier});
}
void SpecialOfferController::OnWindowWillHide() { CloseQuestion(); }
void SpecialOfferController::Close() { WindowsPool::Instance().HideWindow(this); }

void SpecialOfferController::Leave(const char* way) {
    Track(*_services, "special_offer_exit",
          {{"special_offer_id", _group->Id},
           {"special_offer_tier_id", _tier},
           {"special_offer_source", _showSource},
           {"special_offer_exit_type", way}});
    if (_group->Type != SpecialOfferGroupType::OneTimeOffer) return Close();
    if (_question) return;
    _question = Make<OneTimeSpecialOfferCloseController>();
    _question->OnBackToPurchase.Attach(Bind<&SpecialOfferController::CloseQuestion>(this));
    _question->OnClose.Attach(Bind<&SpecialOfferController::Close>(this));
    WindowsPool::Instance().ShowWindow(_question, Layer);
}

void SpecialOfferController::CloseQuestion() {
    if (const auto question = std::exchange(_question, nullptr)) WindowsPool::Instance().HideWindow(question);
}

}    // namespace UISystem
