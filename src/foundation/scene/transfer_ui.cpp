#include "foundation/scene/transfer_ui.h"

#include <utility>

#include "engine/render/graphics.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"

namespace {

constexpr int AboveTheMenu = 15'004;    // the last place below the layer Blocker: alerts stay in reach

Ref<Image> MakeCover(SceneObject& host) {
    SceneObject& cover = Rectangle::Create("Cover", &host)->Host();
    const Ref<Canvas> canvas = cover.Add<Canvas>();
    canvas->SetSortingLayer(Engine::SortingLayers::UI);
    canvas->SetSortingOrder(AboveTheMenu);
    cover.Add<Engine::LeavesSoftly>();    // the next scene shines through
    const Ref<Image> image = cover.Add<Image>();
    image->SetHitTarget(true);    // what lies below it is on its way out
    return image;
}

}    // namespace

void TransferUi::OnCreated() {
    Host().Persist();
    if (!TransferImg) TransferImg = MakeCover(Host());
    Hide();
}

void TransferUi::Show(const Callback<>& callback) {
    _onShowCallback = callback;
    const Ref<Picture> frame = Engine::Graphics::Current().CaptureScreen();
    const Rect whole{{0, 0}, {float(frame->Width), float(frame->Height)}};
    const Ref<Sprite> picture = Make<Sprite>(frame, whole);
    Cover(picture);
    StartRoutine(StayAfterFrame(picture));
}

void TransferUi::Cover(const Ref<Sprite>& picture) {
    TransferImg->SetSource(picture);
    TransferImg->Host().SetActive(true);
}

/// Whoever hides it until then means an earlier one.
Routine TransferUi::StayAfterFrame(Ref<Sprite> picture) {
    co_await EndOfFrame();
    Cover(picture);
    std::exchange(_onShowCallback, {})();
}

void TransferUi::Hide() {
    TransferImg->Host().SetActive(false);
    TransferImg->SetSource(nullptr);
}

bool TransferUi::IsShown() const { return TransferImg->Host().IsActive(); }
