#pragma once

#include "common/services.h"
#include "engine/ui/label.h"
#include "pve_tutorial/match/pve_match_module.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"

namespace Shared::Messages::Fame {
struct PurchaseSaveProgressResponse;
}

namespace UISystem {

class PVEPostgameLastChanceView : public BaseView {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblReason, Engine::Label), (BtnRestart, UIButton), (LblPrice, Engine::Label),
             (BtnGiveup, UIButton), (LblPlayerGold, Engine::Label), (BtnPlayerGold, UIButton))
    void LayOut(SceneObject& root);
};

/// After a lost frame: pay to play it once more, or give up. The server takes the gold, once for each answer.
class PVEPostgameLastChanceController : public BaseController {
public:
    /// The title's second line says why.
    PVEPostgameLastChanceController(const Ref<Client::Services>& services, std::string title,
                                    const Ref<PVE::PVEMatchModule>& rules);

    Callback<> OnRestart;    // it has been paid for
    Callback<> OnGiveUP;

    void OnWindowDidShow() override;
    void OnAwaitingChanged() override;

private:
    PVEPostgameLastChanceView& Shown() const { return LocalView<PVEPostgameLastChanceView>(); }
    void Track(const char* event) const;
    void HandleGold(std::uint64_t gold);
    void HandleRestart(UIButton&);
    void HandleGiveUp(UIButton&);
    void HandleGoldTapped(UIButton&) { ShowGoldBuyPopup(_price); }
    void HandleAnswer(const Ref<Shared::Messages::Fame::PurchaseSaveProgressResponse>& answer);
    void ShowGoldBuyPopup(std::uint64_t price);

    const Ref<Client::Services> _services;
    const std::string _titleMsg;
    const Ref<PVE::PVEMatchModule> _pveMatchModule;
    std::uint64_t _price = 0;
};

}    // namespace UISystem
