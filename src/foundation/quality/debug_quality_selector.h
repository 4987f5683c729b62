#pragma once

#include "engine/scene/component.h"
#include "engine/ui/widgets.h"

namespace Client::Quality {

/// Lets developers change the level while they look at the scene.
class DebugQualitySelector : public Component {
public:
    void OnActivated() override { Engine::Widgets::OnDraw().Attach(Bind<&DebugQualitySelector::Draw>(this)); }
    void OnDeactivated() override { Engine::Widgets::OnDraw().Detach(Bind<&DebugQualitySelector::Draw>(this)); }

private:
    void Draw(Engine::Widgets& widgets);
};

}    // namespace Client::Quality
