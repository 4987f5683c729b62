#include "ui/kit/sponsor_frame.h"

#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

Ref<SponsorFrame> SponsorFrame::Add(SceneObject& parent, Box box, const Relief& relief, float inset) {
    const Ref<Engine::Plate> plate = AddPlate(parent, box, {});
    const Ref<SponsorFrame> frame = plate->Host().Add<SponsorFrame>();
    frame->_relief = relief;
    frame->_frame = plate;
    const Box logo = Box{0, 0, box.Width, box.Height}.Shrunk(inset);
    SceneObject& clip = AddRoundClip(plate->Host(), logo, relief.Rounding - inset);
    frame->_imgLogo = AddPicture(clip, {0, 0, logo.Width, logo.Height}, "");
    frame->SetupSponsor(nullptr, false);
    return frame;
}

void SponsorFrame::SetupSponsor(const Ref<Sprite>& logo, bool isPremium) {
    _imgLogo->SetSource(logo);
    _frame->SetStyle(Raised(isPremium ? Gold : Grey, _relief));
}

}    // namespace UISystem
