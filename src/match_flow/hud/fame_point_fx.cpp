/*
 * Lets tinted hearts come from the ball, more of them the higher the predicted score of a kind.
 * Add makes one particle effect for each of three kinds, and ShowPredictedFP sets the score of one
 * and starts it. AfterUpdate moves the effects to the ball and turns score and place on the lane
 * into rate and size; without a ball it leaves them as they are.
 */
#include "match_flow/hud/fame_point_fx.h"

#include <algorithm>

#include "engine/scene/catalogue.h"
#include "gameplay/cameras/match_cameras.h"

namespace Game {
namespace {

constexpr float MaxParticles = 13;

/// How much there is to see where the ball is on the lane.
const Curve& Intensity() {
    // Even before the lane, greatest at Z 12 and nothing at Z 18. With a full score the rate at Z
    // 12 is 13 * 1.6 = 20.8.
    static const Curve curve = Curve::Smooth({{-1, 0.8f}, {0, 0.8f}, {12, 1.6f}, {18, 0}});
    return curve;
}

Ref<Particles> MakeHearts(Color tint) {
    // Created on its own and not under the holder, so OnDestroy has to remove it.
    const Ref<SceneObject> object = SceneObject::Create("Hearts");
    object->SetLayer(AimLayer());
    return object->Add<Particles>([&](Particles& hearts) {
        hearts.PlaysWhenShown = false;
        // Nothing is emitted over time until AfterUpdate gives a rate.
        hearts.RateOverTime = 0;
        hearts.Shape = Particles::Emitter::Ball;
        hearts.ShapeScale = {0.3f, 0.12f, 0.05f};
        hearts.Speed = {0.05f, 0.2f};
        hearts.Acceleration = {0, 0.5f, 0};
        hearts.Lifetime = {0.9f, 1.5f};
        hearts.Angle = {-18, 18};
        hearts.SizeOverLife = Curve::Smooth({{0, 0}, {0.2f, 1}, {1, 0.7f}});
        hearts.ColorOverLife = Gradient::Between(Color::White(), Color::White().WithAlpha(0));
        hearts.StartColor = tint;
        const auto material = Make<Material>("Particles/Blended");
        material->SetMainTexture(Catalogue::Load<Picture>("Assets/AssetBundles/Textures/UI/Icons/heart.png"));
        hearts.Materials = {material};
    });
}

}    // namespace

Ref<FamePointFXHolder> FamePointFXHolder::Add(SceneObject& parent) {
    return parent.AddChild("FamePointFX")->Add<FamePointFXHolder>([](FamePointFXHolder& holder) {
        holder._effects = {{{Kind::Toss, MakeHearts(Color::White())},
                            {Kind::Spin, MakeHearts(Color::FromHex(0xffb0f0))},
                            {Kind::Accuracy, MakeHearts(Color::FromHex(0xffe08a))}}};
    });
}

void FamePointFXHolder::ShowPredictedFP(Kind kind, float progress) {
    for (FamePointFX& effect : _effects) {
        if (effect.Type != kind) continue;
        // Progress outside 0 to 1 is held at the nearer end; 0.5 gives a score of 6.5.
        effect.Score = std::clamp(progress, 0.0f, 1.0f) * MaxParticles;
        if (!effect.Hearts->IsPlaying()) effect.Hearts->Play();
    }
}

void FamePointFXHolder::ResetScores() {
    // The effects are not stopped; their rate falls to 0 with the next AfterUpdate that has a
    // ball.
    for (FamePointFX& effect : _effects) effect.Score = 0;
}

void FamePointFXHolder::StopEmittion() {
    // The scores stay, and hearts already in the air are not cleared as they are in Clear.
    for (const FamePointFX& effect : _effects) effect.Hearts->Stop();
}

void FamePointFXHolder::Clear() {
    ResetScores();
    for (const FamePointFX& effect : _effects) {
        effect.Hearts->Stop();
        effect.Hearts->Clear();
    }
}

void FamePointFXHolder::AfterUpdate() {
    if (!_ball) return;
    constexpr float Size = 0.085f;    // metres
    const Vector3 place = _ball->Position();
    const float intensity = Intensity().At(place.Z);
    for (const FamePointFX& effect : _effects) {
        effect.Hearts->Host().SetPosition(place);
        effect.Hearts->RateOverTime = intensity * effect.Score;
        // The added 0.3 keeps a size where the intensity is 0: 0.0255 at Z 18, against 0.1615 at Z
        // 12.
        effect.Hearts->Size = Size * (intensity + 0.3f);
    }
}

void FamePointFXHolder::OnDestroy() {
    // An effect whose hearts are already gone is passed over.
    for (const FamePointFX& effect : _effects)
        if (effect.Hearts) effect.Hearts->Host().Destroy();
}

}    // namespace Game
