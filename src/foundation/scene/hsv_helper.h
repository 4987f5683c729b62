#pragma once

#include "engine/core/describe.h"
#include "engine/ui/image.h"

/// How far a picture's colours are shifted, for the colours near the picture's target colour only.
struct HSVSettings {
    FIELDS((Range, float), (Hue, float), (Saturation, float), (Value, float))

    static HSVSettings Default();    // a narrow range, and no shift
};

namespace HSVHelper {

void ApplyHSV(Image& image, const HSVSettings& settings);

}    // namespace HSVHelper
