/*
 * Draws the current quality level and a column of buttons below it; a click hands the chosen level
 * to the quality manager.
 */
#include "foundation/quality/debug_quality_selector.h"

#include <algorithm>

#include "engine/render/screen.h"
#include "foundation/quality/quality_manager.h"

namespace Client::Quality {

void DebugQualitySelector::Draw(Engine::Widgets& widgets) {
    // A width of 540 halves all sizes; from 1080 on they stay as they are.
    const float scale = std::min(1.0f, float(Screen::Width()) / 1080);    // on a small window it would cover too much
    const float width = 350 * scale, height = 50 * scale;                 // of a button
    QualityManager& manager = QualityManagerSource::Instance();
    float top = 70 * scale;
    // Each call gives the next row and moves top down: 70, 120, 170 and 220 at full scale.
    const auto next = [&] { return Rect::FromSize({0, std::exchange(top, top + height)}, {width, height}); };
    widgets.Label(next(), EnumName(manager.Quality()));
    for (const LevelOfQuality level : {LevelOfQuality::Low, LevelOfQuality::Medium, LevelOfQuality::High})
        if (widgets.Button(next(), EnumName(level))) manager.SetQuality(level);
}

}    // namespace Client::Quality
