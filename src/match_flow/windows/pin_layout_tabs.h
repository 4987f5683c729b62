#pragma once

#include <vector>

#include "engine/core/list.h"
#include "ui/kit/face_button.h"
#include "ui/kit/sheet.h"

namespace Shared::Messages::Configs {
struct PinLayoutConfig;
struct RoomPinLayout;
}    // namespace Shared::Messages::Configs

namespace UISystem {

struct SelectPinLayoutTab {
    Handle<Kit::FaceButton> Button;
    Text PinLayoutId;
};

/// The pin layouts of a room, of which one is chosen.
class SelectPinLayoutTabHolder : public Component {
public:
    static Ref<SelectPinLayoutTabHolder> Add(SceneObject& parent, Kit::Box box);

    Text SelectedPinLayoutId = "";

    /// The first one is chosen.
    void SetupPatterns(const List<Ref<Shared::Messages::Configs::RoomPinLayout>>& layouts,
                       const Ref<Shared::Messages::Configs::PinLayoutConfig>& config);
    void SwitchToTab(UIButton& button);

private:
    std::vector<SelectPinLayoutTab> _tabs;
};

}    // namespace UISystem
