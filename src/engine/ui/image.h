#pragma once

#include <optional>

#include "engine/math/curve.h"
#include "engine/ui/graphic.h"
#include "engine/ui/recolor.h"

namespace Engine {

/// How much of an image is shown, and from where it fills.
enum class ImageFill { Whole, FromLeft, FromRight, FromBottom, FromTop, Round };

/// A picture, or a plain area when it has none. The corners of a sprite with borders keep their size.
class Image : public Graphic {
public:
    const Ref<Sprite>& Source() const { return _sprite; }
    void SetSource(Ref<Sprite> sprite) { _sprite = std::move(sprite); }

    ImageFill Fill() const { return _fill; }
    void SetFill(ImageFill fill) { _fill = fill; }
    float FillAmount() const { return _fillAmount; }
    void SetFillAmount(float amount) { _fillAmount = Clamp01(amount); }
    /// Another amount for the eye alone; none: the one that is set.
    void SetSeenFill(std::optional<float> amount) { _seenFill = amount; }
    void SetKeepsShape(bool keepsShape) { _keepsShape = keepsShape; }    // fits the sprite in undistorted
    /// The corners grow with the element until its ends are half circles.
    void SetRoundEnds(bool hasRoundEnds) { _hasRoundEnds = hasRoundEnds; }
    /// Leaves out the middle between the borders: for edges, and for shadows of what covers them.
    void SetHollow(bool isHollow) { _isHollow = isHollow; }

    // Effects.
    const ColorShift& Shift() const { return _shift; }
    void SetShift(const ColorShift& shift) { _shift = shift; }
    float Grey() const { return _grey; }    // 0 in colour, 1 grey
    void SetGrey(float share) { _grey = Clamp01(share); }
    /// Multiplied with the picture. 0 degrees run to the right, 90 upwards; other directions than upwards show
    /// the colours of both ends only.
    const Gradient& Colors() const { return _gradient; }
    void SetColors(Gradient gradient, float degrees = 90) {
        _gradient = std::move(gradient);
        _gradientDegrees = degrees;
    }
    float ShinePlace() const { return _shine; }    // a bright band at this share of the width; negative: none
    void SetShinePlace(float place) { _shine = place; }

    void Paint(const Painting& painting) override;

protected:
    Rect Filled(const Rect& area) const;    // the part of it that the fill leaves
    float SeenFill() const { return _seenFill.value_or(_fillAmount); }

private:
    void PaintParts(const Painting& painting, const Rect& area, const Sprite& sprite, const Rect& whole) const;
    void PaintRound(const Painting& painting, const Rect& area, const Sprite* sprite) const;
    void PaintShine(const Painting& painting, const Rect& area) const;
    void AddPart(const Painting& painting, const Ref<Picture>& source, Rect area, Rect pixels, const Rect& whole) const;
    void AddPlainPart(const Painting& painting, const Rect& area, const Rect& whole, Color color) const;
    Color ColorAt(const Rect& whole, Vector2 point) const;
    std::vector<Rect> BetweenColors(const Rect& area, const Rect& whole) const;

    Ref<Sprite> _sprite;
    ImageFill _fill = ImageFill::Whole;
    float _fillAmount = 1;
    std::optional<float> _seenFill;
    bool _keepsShape = false, _hasRoundEnds = false, _isHollow = false;
    ColorShift _shift;
    float _grey = 0;
    Gradient _gradient;
    float _gradientDegrees = 90;
    float _shine = -1;
};

/// Moves a bright band over the image beside it.
class ShineSweep : public Component {
public:
    float Seconds = 1, DelaySeconds = 0;
    bool Repeats = false;

    void Play();
    void Stop();
    bool IsPlaying() const { return _isPlaying; }

    void Update() override;

private:
    float _time = 0;
    bool _isPlaying = false;
};

}    // namespace Engine

using Engine::Image;
using Engine::ImageFill;
using Engine::ShineSweep;
