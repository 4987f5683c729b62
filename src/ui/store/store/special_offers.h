#pragma once

#include "common/services.h"
#include "ui/framework/windows/base_controller.h"

namespace Shared::Messages::Entities {
struct SpecialOfferGroupEntity;
}
namespace Shared::Messages::SpecialOffer::Config {
struct SpecialOfferGroupTemplate;
}

namespace UISystem {

class SpecialOfferView;
class UIButton;

/// Asks before a one-time offer is gone.
class OneTimeSpecialOfferCloseController : public BaseController {
public:
    Event<> OnClose, OnBackToPurchase;

    void OnWindowDidShow() override;

private:
    void HandleClose(UIButton&) { OnClose.Raise(); }
    void HandleBack(UIButton&) { OnBackToPurchase.Raise(); }
};

/// An offer over the whole screen. Call SetupData and SetShowSource, then show it.
class SpecialOfferController : public BaseController {
public:
    using Offer = Shared::Messages::Entities::SpecialOfferGroupEntity;
    using OfferGroup = Shared::Messages::SpecialOffer::Config::SpecialOfferGroupTemplate;

    explicit SpecialOfferController(const Ref<Client::Services>& services);

    void SetupData(const Ref<Offer>& offer, const Ref<OfferGroup>& group, std::int32_t tier);
    void SetShowSource(std::string source) { _showSource = std::move(source); }    // "mm" by a tap, "face" by itself

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    SpecialOfferView& Shown() const;
    void HandleButton(UIButton&) { Leave("close"); }
    void HandleCross(UIButton&) { Leave("cross"); }
    void Leave(const char* way);
    void Close();
    void CloseQuestion();

    const Ref<Client::Services> _services;
    Ref<Offer> _offer;
    Ref<OfferGroup> _group;
    std::int32_t _tier = 0;
    std::string _showSource;
    Ref<OneTimeSpecialOfferCloseController> _question;    // while it is open
};

}    // namespace UISystem
