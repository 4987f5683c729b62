#pragma once

#include "common/services.h"
#include "engine/core/event.h"
#include "gameplay/scene/tips_util.h"
#include "match_flow/windows/prepare_match_stats.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/pieces.h"

namespace Shared::Messages {
struct StartMatchRequest;
struct StartMatchResponse;
}    // namespace Shared::Messages

namespace UISystem {

/// One of the two who are introduced.
class PrepareMatchSide : public BaseView {
public:
    ELEMENTS((LblNick, Label), (LblRating, Label), (ImgAvatar, Image))
    static Ref<PrepareMatchSide> Add(SceneObject& sheet, Kit::Box box, const Kit::Tone& tone, const Kit::Tone& light);

    void Show(const Text& nick, const Text& avatar, std::int32_t rating);
    /// The faces of all whom one may meet run by; in the end nobody may be there.
    void ShowSearch(bool isGoingOn);

private:
    void SwitchFaces(bool areRunning);

    Kit::Tone _tone{};
    Handle<Engine::Plate> _panel;
    Handle<SceneObject> _faces, _rating, _shine;
};

class PrepareMatchView : public BaseView {
public:
    ELEMENTS((LblTips, Label), (BtnCancel, UIButton), (LblPrize, Label), (Stats, PrepareMatchStats))
    void LayOut(SceneObject& root);

    Handle<PrepareMatchSide> Player, Opponent;

    void ShowSearch(bool isGoingOn);
    void ShowMeeting();    // the opponent crashes in, then their figures follow
};

/// Looks for an opponent, then introduces the two players to each other.
class PrepareMatchController : public BaseController {
public:
    static constexpr float FAKE_WAITING_TIME = 4;    // seconds, at least

    explicit PrepareMatchController(const Ref<Client::Services>& services);
    ~PrepareMatchController() override;

    std::int32_t SelectedRoomId = 0;
    Event<> OnMatchFound;    // some seconds after the opponent was shown
    Event<> OnCancelMatch;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    PrepareMatchView& Shown() const { return LocalView<PrepareMatchView>(); }
    void ShowTip(const std::string& tip) { Shown().LblTips->SetText(tip); }
    void RequestServerMatch();
    void HandleAnswersLost();
    void OnMatchFoundResponse(const Ref<Shared::Messages::StartMatchResponse>& response);
    void Announce() { OnMatchFound.Raise(); }
    void Cancel(UIButton&);

    const Ref<Client::Services> _services;
    const Ref<Utilities::TipsUtil> _tips = Make<Utilities::TipsUtil>();
    Ref<Shared::Messages::StartMatchRequest> _asked;    // for an opponent, until the answer
};

}    // namespace UISystem
