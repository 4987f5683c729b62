#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"
#include "ui/kit/sheet.h"
#include "ui/kit/sponsor_frame.h"

namespace Shared::Messages::Fame {
struct SelectSponsorResponse;
}
namespace Shared::Messages::Sponsors {
struct SponsorTemplate;
}

namespace UISystem {

class BaseAlertWindowController;

/// One sponsor of a fame level with his bonuses, as fractions. A usual one has one of them, a premium one both.
class SponsorSelectButton : public Kit::FaceButton {
public:
    Text SponsorID;

    void LayOutCard(Vector2 size, bool isPremium, bool hasCards, bool hasNewCards);
    void Setup(const Text& sponsorID, const std::string& sponsorName, const Ref<Sprite>& logo, float cardMult,
               float newCardChance);
    void ShowChosen(bool isChosen) { _objChosen->SetActive(isChosen); }

private:
    Handle<Engine::Label> AddBonus(SceneObject& face, Kit::Box box, const char* picture, const char* words);

    bool _isPremium = false;
    Handle<SponsorFrame> _sponsor;
    Handle<Engine::Label> _lblTitle, _lblCardMult, _lblNewCardChance;    // either of the last two may be absent
    Handle<SceneObject> _objChosen;
};

class SponsorSelectWindowView : public BaseView {
public:
    ELEMENTS((BtnInfo, UIButton), (BtnSign, UIButton), (Selector, Rectangle), (SCard1, SponsorSelectButton),
             (SCard2, SponsorSelectButton), (SCardPremium, SponsorSelectButton))
    void LayOut(SceneObject& root);
};

/// The choice between the sponsors of a fame level. Signed once, it holds until the next level.
class SponsorSelectWindowController : public BaseController {
public:
    explicit SponsorSelectWindowController(const Ref<Client::Services>& services) : _services(services) {}

    Event<> OnSigneed;    // the server has taken it

    void OnWindowDidShow() override;
    void OnAwaitingChanged() override;

private:
    using SponsorTemplate = Shared::Messages::Sponsors::SponsorTemplate;

    SponsorSelectWindowView& Shown() const { return LocalView<SponsorSelectWindowView>(); }
    std::vector<Ref<SponsorTemplate>> OfferedSponsors() const;
    void Setup(const std::vector<Ref<SponsorTemplate>>& sponsors);
    bool HasSeasonPass() const;
    void Select(SponsorSelectButton& card);
    void HandleCard(UIButton& button);
    void HandleSign(UIButton&);
    void HandleInfo(UIButton&);
    void AskFirst();
    void HandleYes();
    void HideAlert();
    void SignSponsor();
    void SponsorSigned(const Ref<Shared::Messages::Fame::SelectSponsorResponse>& answer);

    const Ref<Client::Services> _services;
    Text _selectedSponsorID, _signedSponsorId;
    Ref<BaseAlertWindowController> _alert;
};

}    // namespace UISystem
