#pragma once

#include "common/services.h"
#include "foundation/state/subscriptions.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/kit/pieces.h"

namespace UISystem {

class SpecialOfferController;

/// The offer whose turn it is, with its discount and how long it stands.
class SpecialOfferMMBtn : public Component {
public:
    static Ref<SpecialOfferMMBtn> Add(SceneObject& parent, Kit::Box box);

    void Setup(const Ref<Client::Services>& services);
    void Unsetup();
    void UpdateBtnVisual();

    /// Opens an offer by itself: the one that is made once, or else the one on the button.
    void TryShowOfferWindow(const Callback<>& onClose);

    void Update() override;

private:
    void HandleClick(UIButton&);
    void ShowOfferWindow(const char* source);
    void ShowOneTimeOfferWindow();
    void CountFaceShow(const Text& offerId, std::int32_t tier);
    void HandleWindowHide(const Ref<BaseController>&);

    Handle<Kit::FaceButton> _button;
    Handle<Engine::Image> _picture;
    Handle<Engine::Label> _lblDiscount, _lblTimer;
    Ref<Client::Services> _services;
    Ref<SpecialOfferController> _window;
    Callback<> _onClose;
    Subscriptions _subscriptions;
    std::int32_t _expires = 0;    // Unix seconds; 0: nothing counts down
    std::int32_t _nextTry = 0;    // to hear what follows it
    std::int64_t _shownSeconds = -1;
};

}    // namespace UISystem
