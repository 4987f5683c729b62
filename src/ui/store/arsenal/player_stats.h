#pragma once

#include <vector>

#include "common/services.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/state/subscriptions.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/kit/sheet.h"

namespace UISystem {

class TooltipButton;

/// One of the player's stats, as a share of the most that it can be.
class ArsenalStat : public Component {
public:
    static Ref<ArsenalStat> Add(SceneObject& parent, Kit::Box box);

    struct Look {
        std::string Name, Explanation;
        Ref<Sprite> Icon;
        std::int32_t Most = 100;
        const char* Event = "";    // for the statistics, when it is explained
    };
    void Setup(const Look& look, BindType<std::int32_t>& value, const Ref<Client::Services>& services);
    void Desetup() { _subscriptions.End(); }

private:
    void HandleValue(std::int32_t value);
    void HandleTooltip();

    Look _look;
    Ref<Client::Services> _services;
    Subscriptions _subscriptions;
    Handle<Engine::Label> _name, _value;
    Handle<Engine::Image> _icon;
    Handle<UIProgressBarView> _bar;
    Handle<TooltipButton> _tooltip;
};

/// What all that is equipped gives together: of the balls, or of the gear.
class ArsenalPlayerStats : public Component {
public:
    static Ref<ArsenalPlayerStats> Add(SceneObject& parent, Kit::Box box);

    void ToBallsLayout(const Ref<Client::Services>& services);
    void ToGearsLayout(const Ref<Client::Services>& services);
    void Clear();

private:
    void Place(std::size_t count);

    std::vector<Handle<ArsenalStat>> _stats;
};

}    // namespace UISystem
