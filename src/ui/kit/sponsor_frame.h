#pragma once

#include "engine/ui/image.h"
#include "ui/kit/plates.h"
#include "ui/kit/sheet.h"

namespace UISystem {

/// A sponsor's logo: in gold when he is a premium one, else in silver.
class SponsorFrame : public Component {
public:
    /// The logo lies so far inside the frame's edge.
    static Ref<SponsorFrame> Add(SceneObject& parent, Kit::Box box, const Kit::Relief& relief, float inset);

    void SetupSponsor(const Ref<Sprite>& logo, bool isPremium);

private:
    Kit::Relief _relief{};
    Handle<Engine::Plate> _frame;
    Handle<Engine::Image> _imgLogo;
};

}    // namespace UISystem
