#include "core_loop/quality/debug_quality_selector.h"

#include "core_loop/quality/quality_manager.h"

namespace Client::Quality {

void DebugQualitySelector::Draw(Engine::Widgets& widgets) {
    constexpr float Width = 350, Height = 50;    // of a button
    QualityManager& manager = QualityManagerSource::Instance();
    float top = 70;
    const auto next = [&] { return Rect::FromSize({0, std::exchange(top, top + Height)}, {Width, Height}); };
    widgets.Label(next(), EnumName(manager.Quality()));
    for (const LevelOfQuality level : {LevelOfQuality::Low, LevelOfQuality::Medium, LevelOfQuality::High})
        if (widgets.Button(next(), EnumName(level))) manager.SetQuality(level);
}

}    // namespace Client::Quality
