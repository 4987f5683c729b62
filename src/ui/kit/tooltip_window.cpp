#include "engine/animation/animator.h"
#include "engine/ui/layout.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/pieces.h"
#include "ui/kit/shapes.h"

namespace UISystem {

namespace {

/// Comes in a tenth of a second, goes within the time that the view waits for.
Ref<AnimatorTable> Movements() {
    static const Ref<AnimatorTable> table = [] {
        const auto fade = [](const char* name, float seconds, float from, float to) {
            return Make<AnimationClip>(name, seconds, [=](SceneObject& root, float time) {
                root.GetOrAdd<GroupOpacity>()->SetAlpha(Engine::Lerp(from, to, time / seconds));
            });
        };
        const Ref<AnimatorTable> made = Make<AnimatorTable>(
            std::vector<AnimatorState>{{.Name = "Shown", .Seconds = 0.1f, .Clip = fade("Shown", 0.1f, 0, 1)},
                                       {.Name = "Hidden", .Seconds = 0.2f, .Clip = fade("Hidden", 0.2f, 1, 0)}});
        made->OnValue("Hide", 1, "Hidden", "Shown");
        return made;
    }();
    return table;
}

}    // namespace

void TooltipView::LayOut(SceneObject& root) {
    const Ref<Rectangle> tip = Rectangle::Create("Positioner", &root);
    tip->Place({0.5f, 0.5f}, {}, {});
    tip->Host().Add<Animator>()->SetTable(Movements());

    const Ref<Rectangle> panel = Rectangle::Create("Panel", &tip->Host());
    panel->Place({0.5f, 0.5f}, {}, {500, 0});
    Kit::Wear(panel->Host(), Kit::Paper(28));
    const Ref<Engine::Stack> column = panel->Host().Add<Engine::Stack>();
    column->Inner = {30, 30, 24, 24};
    column->Spacing = 8;
    panel->Host().Add<Engine::FitToContent>();
    TitleLabel = Kit::AddSpeech(panel->Host(), {}, "", 38);
    DescriptionLabel = Kit::AddText(panel->Host(), {}, "", Kit::Letters::Text);
    DescriptionLabel->SetSize(32);
    DescriptionLabel->SetTint(Kit::BrownLetters);

    const Ref<Rectangle> arrow = Rectangle::Create("Arrow", &tip->Host());
    arrow->Place({0.5f, 1}, {}, {48, 40});
    arrow->SetAnchors({0.5f, 0.5f});
    Kit::AddShape(arrow->Host(), Kit::Shape::Arrow, Kit::Cream.Middle);

    Positioner = tip->Host().Add<TooltipPosition>();
    Positioner->Arrow = arrow;
    Positioner->Panel = panel;
}

namespace {
const RegisterWindow<TooltipController, TooltipView> tooltip{Leaves::AtOnce};
}

}    // namespace UISystem
