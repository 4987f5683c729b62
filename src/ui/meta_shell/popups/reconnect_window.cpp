#include "ui/meta_shell/popups/reconnect_window.h"

#include <cmath>
#include <numbers>

#include "engine/scene/time.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/window.h"

using namespace Kit;

namespace UISystem {
namespace {

/// A light that runs round a circle of dots.
class LightRunsRound : public Component {
public:
    std::vector<Handle<Image>> Dots;

    void Update() override {
        constexpr double RoundSeconds = 1.2;
        const double now = Time::RealNow() / RoundSeconds;
        for (std::size_t i = 0; i < Dots.size(); ++i) {
            const double behind = now - static_cast<double>(i) / static_cast<double>(Dots.size());
            const auto light = static_cast<float>(1 - (behind - std::floor(behind)));
            Dots[i]->SetTint(Color::White().WithAlpha(0.2f + 0.8f * light));
        }
    }
};

}    // namespace

class ReconnectWindowView : public BaseView {
public:
    ELEMENTS((LblTitle, Engine::Label), (LblMessage, Engine::Label))

    void LayOut(SceneObject& root) {
        AddVeil(root);
        SceneObject& panel = AddPanel(AddSheet(root, Edge::Middle), {140, 560, 800, 800}, Plum)->Host();
        AddGlow(panel, {100, -20, 600, 600}, Violet.Middle, 0.55f);
        AddPicture(panel, {275, 155, 250, 250}, "Items/Balls/Large/power_2");
        panel.Add<LightRunsRound>([&](LightRunsRound& light) {
            constexpr int Count = 10;
            constexpr float Radius = 196, Dot = 44;
            for (int i = 0; i < Count; ++i) {
                const float angle = 2 * std::numbers::pi_v<float> * i / Count;
                const float left = 400 + Radius * std::sin(angle), top = 280 - Radius * std::cos(angle);
                light.Dots.push_back(AddPicture(panel, {left - Dot / 2, top - Dot / 2, Dot, Dot}, "UI/Icons/gold"));
            }
        });
        LblTitle = AddText(panel, {40, 550, 720, 90}, "RECONNECTING", Letters::Title);
        LblMessage = AddText(panel, {40, 650, 720, 110}, "The server can't be reached\nor has trouble. We keep trying.",
                             Letters::Text);
        LblMessage->SetTint(SoftLetters);
    }
};

namespace {
const RegisterWindow<ReconnectWindowController, ReconnectWindowView> window;
}

}    // namespace UISystem
