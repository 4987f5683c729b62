#include "foundation/scene/transfer_ui.h"

#include <utility>

#include "engine/render/graphics.h"
#include "engine/ui/canvas.h"

namespace {

constexpr int AboveAllWindows = 1'000'000;

Ref<Image> MakeCover(SceneObject& host) {
    const Ref<Rectangle> sheet = Rectangle::Create("Cover", &host);
    const Ref<Canvas> canvas = sheet->Host().Add<Canvas>();
    canvas->SetSortingOrder(AboveAllWindows);
    const Ref<Image> image = Rectangle::Create("Picture", &sheet->Host())->Host().Add<Image>();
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
    StartRoutine(RecordFrame());
}

Routine TransferUi::RecordFrame() {
    co_await EndOfFrame();
    const Ref<Picture> frame = Engine::Graphics::Current().CaptureScreen();
    const Rect whole{{0, 0}, {float(frame->Width), float(frame->Height)}};
    TransferImg->SetSource(Make<Sprite>(frame, whole));
    TransferImg->Host().SetActive(true);
    std::exchange(_onShowCallback, {})();
}

void TransferUi::Hide() {
    TransferImg->Host().SetActive(false);
    TransferImg->SetSource(nullptr);
}

bool TransferUi::IsShown() const { return TransferImg->Host().IsActive(); }
