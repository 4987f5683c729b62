#pragma once

#include "engine/core/event.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/sponsor_frame.h"

namespace Client {
class PlayerData;
}

namespace UISystem {

class SponsorSelectedWindowView : public BaseView {
public:
    ELEMENTS((NewSponsorFX, std::vector<Engine::Image>), (Sponsor, SponsorFrame), (LblSponsorName, Engine::Label),
             (BtnClose, UIButton))
    void LayOut(SceneObject& root);
};

/// Celebrates the sponsor that was just signed.
class SponsorSelectedWindowController : public BaseController {
public:
    explicit SponsorSelectedWindowController(const Ref<Client::PlayerData>& player) : _player(player) {}

    std::string OverridedSponsor;    // shown instead of the player's own, until the window closes
    Event<> OnClose;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    SponsorSelectedWindowView& Shown() const { return LocalView<SponsorSelectedWindowView>(); }
    Text ShownSponsor() const;
    void ShowCloseButton();
    void HandleClose(UIButton&);

    const Ref<Client::PlayerData> _player;
};

}    // namespace UISystem
