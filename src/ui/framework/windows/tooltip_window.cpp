#include "engine/animation/animator.h"
#include "engine/ui/layout.h"
#include "ui/framework/generated/fields.h"
#include "ui/framework/generated/theme.h"
#include "ui/framework/generated/window_registry.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/kit/plates.h"

namespace UISystem {

void TooltipView::Describe(Fields& fields) {
    fields("TitleLabel", TitleLabel);
    fields("DescriptionLabel", DescriptionLabel);
    fields("Positioner", Positioner);
}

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
    Theme::Wear(panel->Host(), Kit::Paper(28));
    const Ref<Engine::Stack> column = panel->Host().Add<Engine::Stack>();
    column->Inner = {30, 30, 24, 24};
    column->Spacing = 8;
    panel->Host().Add<Engine::FitToContent>();
    Theme::Write(Rectangle::Create("TitleLabel", &panel->Host())->Host(), "", Theme::TextSize, Kit::BrownLetters, true)
        ->SetShadow({}, Color::Clear());
    Theme::Write(Rectangle::Create("DescriptionLabel", &panel->Host())->Host(), "", Theme::SmallSize + 4, Kit::BrownLetters);

    const Ref<Rectangle> arrow = Rectangle::Create("Arrow", &tip->Host());
    arrow->Place({0.5f, 1}, {}, {48, 40});
    arrow->SetAnchors({0.5f, 0.5f});
    Theme::Paint(arrow->Host(), Theme::Shape::Arrow, Kit::Cream.Middle);

    const Ref<TooltipPosition> position = tip->Host().Add<TooltipPosition>();
    position->Arrow = arrow;
    position->Panel = panel;
}

namespace {
const RegisterWindow<TooltipController, TooltipView> tooltip{WindowLook::Overlay};
}

}    // namespace UISystem
