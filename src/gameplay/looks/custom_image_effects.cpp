/*
 * Draws a motion blur over the camera's picture with a shader that is given a small copy of an
 * earlier picture and a matrix leading back to it. ChangeBlurPower eases the strength and switches
 * the effect on and off, unless the quality setting forbids it. Apply then hands the strength to
 * the material and stores what the next picture needs. SetUp has to make the material first; until
 * then pictures are copied through unchanged.
 */
#include "gameplay/looks/custom_image_effects.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/scene_object.h"
#include "foundation/quality/quality_manager.h"

using namespace Engine;

namespace {

constexpr int CopySize = 256;    // of the last picture; the blur needs no more

Matrix Product(const Matrix& a, const Matrix& b) {
    Matrix product{};
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            for (int i = 0; i < 4; ++i) product[row * 4 + column] += a[row * 4 + i] * b[i * 4 + column];
    return product;
}

// Each axis is the image of a unit step less the object's place, so turn and scale are both kept.
// The place fills the last column: an unturned object at x = 5 gets the first row 1, 0, 0, 5.
Matrix ToWorld(const SceneObject& object) {
    const Vector3 place = object.Position();
    const Vector3 right = object.ToWorld({1, 0, 0}) - place, up = object.ToWorld({0, 1, 0}) - place,
                  forward = object.ToWorld({0, 0, 1}) - place;
    return {right.X, up.X, forward.X, place.X, right.Y, up.Y, forward.Y, place.Y,
            right.Z, up.Z, forward.Z, place.Z, 0,       0,    0,         1};
}

}    // namespace

void CustomImageEffects::ApplyCurrentQualitySettings() {
    SetEnabled(false);
    _isEnabled = Client::Quality::QualityManagerSource::Instance().Quality() >= Client::Quality::LevelOfQuality::Medium;
}

void CustomImageEffects::ChangeBlurPower(float throwPower, bool isPlayerTurn) {
    if (!_isEnabled) return;
    const float most = isPlayerTurn ? MAX_BLUR_POWER_PLAYER : MAX_BLUR_POWER_OPPONENT;
    // Half a throw gives 1.5 on the player's turn and 0.5 on the opponent's.
    const float power = std::max(MIN_BLUR_POWER, MIN_BLUR_POWER + (most - MIN_BLUR_POWER) * Clamp01(throwPower));
    if (_change) _change->Kill();
    if (power == motionBlurPower) return SetEnabled(power > 0);

    if (!IsEnabled()) {
        SetEnabled(true);
        // The stored picture and matrix date from before the pause, so two pictures pass unblurred
        // while they are renewed.
        _prewarmedFrames = 2;
    }
    _change = TweenValue<float>(
        this, [this] { return motionBlurPower; }, [this](float value) { motionBlurPower = value; }, power, 0.25f,
        Ease::OutCubic);
    _change->Completed.Attach(Bind(this, [this] {
        // Switching off waits for the end of the tween, so that the blur fades out instead of
        // breaking off.
        if (motionBlurPower <= 0) SetEnabled(false);
    }));
    _change->Play();
}

void CustomImageEffects::SetUp() {
    if (!HasShader(shader) || _material) {
        LogWarning("picture", Host().Name(), ": Shader is not assigned. Disabling image effect.");
        return;
    }
    _material = Make<Material>(shader);
    _copyFrame = Make<RenderTexture>("last picture", CopySize, CopySize, false);
    // A square of 256 halves down to 1 in nine sizes, so this number depends on CopySize.
    _material->SetInt("_CopyFrameMipCount", 9);
}

void CustomImageEffects::OnDestroy() {
    _material = nullptr;
    _copyFrame = nullptr;
}

void CustomImageEffects::Apply(RenderTexture& source, RenderTexture* target) {
    Graphics& graphics = Graphics::Current();
    if (!_material) return graphics.Copy(source, target);

    _material->SetFloat("_motionBlurPower", motionBlurPower);
    _material->SetFloat("_motionBlurOffset", motionBlurOffset);
    _material->SetFloat("_motionBlurScreenFade", motionBlurScreenFade);
    if (_prewarmedFrames > 0) {
        graphics.Copy(source, target);
        --_prewarmedFrames;
    } else {
        graphics.Copy(source, target, _material);
    }
    // Taken from the source, not the blurred target, so that blur does not pile up from picture to
    // picture.
    graphics.Copy(source, _copyFrame.Get());
    _material->SetTexture("_CopyFrame", _copyFrame);
    // Uses the matrix stored by the previous call, so it must come before the line that replaces
    // it.
    _material->SetMatrix("_Reprojection", Product(_previousVP, ToWorld(Host())));
    _previousVP = Host().Find<Camera>()->PictureMatrix();
}
