#include "foundation/scene/hsv_helper.h"

HSVSettings HSVSettings::Default() {
    HSVSettings settings;
    settings.Range = 0.1f;
    return settings;
}

void HSVHelper::ApplyHSV(Image& image, const HSVSettings& settings) {
    ColorShift shift = image.Shift();
    shift.Range = settings.Range;
    shift.Hue = settings.Hue;
    shift.Saturation = settings.Saturation;
    shift.Value = settings.Value;
    image.SetShift(shift);
}

RECORDS((HSVSettings))
