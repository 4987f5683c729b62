/*
 * Builds the lane's effects in code: soft pictures are painted once, wrapped in additive materials
 * and given to particles, a ring sprite and a trail. BuildLaneEffects hangs them all below one
 * root object and enters them in the manager, which later places them and switches them on. Each
 * effect starts switched off. Bursts and the ripple switch themselves off when they are done,
 * while the trail stays until it is hidden.
 */
#include <cmath>

#include "engine/animation/ease.h"
#include "engine/render/flat_sprite.h"
#include "engine/render/line.h"
#include "engine/render/paint.h"
#include "engine/render/particles.h"
#include "engine/scene/time.h"
#include "gameplay/looks/ingame_fx_manager.h"

// What the lane's effects look like.
namespace Game {

using Engine::Picture;

Ref<Picture> GlowPicture() {
    // Static, so that all glowing materials share one picture.
    static const Ref<Picture> glow = Make<Picture>("glow", 64, 64, [](Picture& picture) {
        Paint::Fill(picture, [](Vector2 p) {
            // Light falls to zero at the picture's edge, and squaring softens the fall: a quarter
            // of the width from the centre it is 0.5, which gives an alpha of 0.25.
            const float light = Engine::Clamp01(1 - (p - Vector2{0.5f, 0.5f}).Length() * 2);
            return Color{1, 1, 1, light * light};
        });
    });
    return glow;
}

namespace {

/// A thin ring that fades on both sides.
Ref<Picture> RingPicture() {
    static const Ref<Picture> ring = Make<Picture>("ring", 128, 128, [](Picture& picture) {
        Paint::Fill(picture, [](Vector2 p) {
            // Distance from a circle of radius 0.42. With a fade of 0.07 the ring reaches from
            // 0.35 to 0.49 and so ends just inside the picture's edge at 0.5.
            const float offset = std::abs((p - Vector2{0.5f, 0.5f}).Length() - 0.42f);
            return Color{1, 1, 1, 1 - Paint::Smooth(0, 0.07f, offset)};
        });
    });
    return ring;
}

// Makes a new material on each call, so effects can share a picture and still have their own
// colour.
Ref<Material> Light(const Ref<Picture>& picture, Color color) {
    auto material = Make<Material>("Particles/Additive");
    material->SetMainTexture(picture);
    material->SetColor(color);
    return material;
}

/// Switches its object off once its particles are gone, so that the next switch on plays again.
class EndsWithParticles : public Component {
public:
    void Update() override {
        const auto particles = Host().Find<Particles>();
        if (!particles->IsAlive()) Host().SetActive(false);
    }
};

/// A burst that plays when its object is switched on.
template <class SetUp>
Ref<SceneObject> AddBurst(SceneObject& parent, const char* name, int count, const Ref<Material>& material,
                          SetUp setUp) {
    const Ref<SceneObject> object = parent.AddChild(name);
    // Switched off before the particles are added, so that nothing plays until the manager
    // switches the object on.
    object->SetActive(false);
    object->Add<Particles>([&](Particles& particles) {
        particles.IsLooping = false;
        particles.Duration = 0.1f;
        particles.RateOverTime = 0;
        // With a rate of zero, the whole count comes out at once at the start.
        particles.Bursts = {{0, count}};
        particles.Shape = Particles::Emitter::Ball;
        particles.Materials = {material};
        particles.ColorOverLife = Gradient::Between(Color::White(), Color::White().WithAlpha(0));
        // Runs after the defaults above, so a burst can replace any of them as well as add its own
        // values.
        setUp(particles);
    });
    object->Add<EndsWithParticles>();
    return object;
}

/// A ring that widens on the boards and fades, each time its object is switched on.
class Ripple : public Component {
public:
    Handle<FlatSprite> Ring;

    // Starting from zero here lets a ring that was cut short by a new hit widen from the beginning
    // again.
    void OnActivated() override { Show(0); }
    void Update() override {
        // Checked before time moves on, so the fully faded ring is still set once and the object
        // goes off in the update after that.
        if (_share >= 1) return Host().SetActive(false);
        Show(_share + Time::FrameSeconds() / Seconds);
    }

private:
    static constexpr float Seconds = 0.45f, Width = 0.9f;    // metres

    void Show(float share) {
        _share = share;
        // The ring opens fast and then slows. At half its time grown is 0.75, which makes it 0.9 *
        // (0.2 + 0.6) = 0.72 wide with an alpha of 0.25; it starts at 0.18 and ends at 0.9.
        const float grown = Engine::Eased(Ease::OutQuad, Engine::Clamp01(share));
        Host().SetLocalScale(Width * (0.2f + 0.8f * grown));
        Ring->Tint = Color::White().WithAlpha(1 - grown);
    }

    float _share = 0;    // of its time
};

Ref<SceneObject> AddRipple(SceneObject& parent, const char* name, Color color) {
    const Ref<SceneObject> object = parent.AddChild(name);
    object->SetActive(false);
    const Ref<SceneObject> flat = object->AddChild("Ring");
    // Lifts the ring off the boards. Ripple scales the parent, and this lift with it, so it grows
    // from about 0.0007 to 0.0036.
    flat->SetLocalPosition({0, 0.004f, 0});
    // A quarter turn about X lays the upright sprite flat on the lane.
    flat->SetLocalAngles({90, 0, 0});
    const Ref<Picture> picture = RingPicture();
    const auto ring = flat->Add<FlatSprite>([&](FlatSprite& sprite) {
        const Vector2 size{static_cast<float>(picture->Width), static_cast<float>(picture->Height)};
        // One over the picture's width makes the sprite one unit wide, so the scale that Ripple
        // sets is the ring's width in metres.
        sprite.Image = Make<Engine::Sprite>(picture, Rect{{}, size}, 1 / size.X);
        sprite.Materials = {Light(picture, color)};
    });
    object->Add<Ripple>([&](Ripple& ripple) { ripple.Ring = ring; });
    return object;
}

/// One short glare that belongs to a burst.
void AddGlare(SceneObject& burst, float metres, Color color) {
    const Ref<SceneObject> object = burst.AddChild("Glare");
    object->SetLocalPosition({0, 0.25f, 0});
    object->Add<Particles>([&](Particles& glare) {
        glare.IsLooping = false;
        glare.Duration = 0.1f;
        glare.RateOverTime = 0;
        glare.Bursts = {{0, 1}};
        glare.Shape = Particles::Emitter::Point;
        glare.Speed = 0;
        // Shorter than the 0.25 seconds that the briefest sparks of the pin burst live. The glare
        // is a child of that burst and would be cut off if the burst's object went dark first.
        glare.Lifetime = 0.22f;
        glare.Size = metres;
        // Swells quickly and shrinks a little: a glare of 0.6 metres starts at 0.18, is full after
        // about 0.07 seconds and ends at 0.48.
        glare.SizeOverLife = Curve::Smooth({{0, 0.3f}, {0.3f, 1}, {1, 0.8f}});
        glare.ColorOverLife = Gradient::Between(Color::White(), Color::White().WithAlpha(0));
        glare.Materials = {Light(GlowPicture(), color)};
    });
}

Ref<BallTrail> AddTrail(SceneObject& parent) {
    const Ref<SceneObject> object = parent.AddChild("BallTrail");
    object->SetActive(false);
    object->Add<Engine::Trail>([](Engine::Trail& trail) {
        trail.Seconds = 0.35f;
        trail.LiesFlat = true;
        trail.WidthMultiplier = 0.2f;
        // Width and colour run the same way: the end that is a tenth as wide, 0.02, is also the
        // fully transparent one.
        trail.Width = Curve::Linear(0, 0.1f, 1, 1);
        trail.Colors = Gradient::Between({0.2f, 0.5f, 1, 0}, {0.6f, 0.85f, 1, 0.55f});
        trail.Materials = {Light(GlowPicture(), Color::White())};
    });
    object->Add<Particles>([](Particles& sparks) {
        // At 50 a second and lives of 0.2 to 0.45 seconds, about 16 sparks are in the air at a
        // time.
        sparks.RateOverTime = 50;
        sparks.Lifetime = {0.2f, 0.45f};
        sparks.Speed = {0.1f, 0.5f};
        sparks.Size = {0.02f, 0.05f};
        sparks.Shape = Particles::Emitter::Ball;
        sparks.ShapeScale = {0.08f, 0.08f, 0.08f};
        sparks.ColorOverLife = Gradient::Between({0.7f, 0.9f, 1, 0.9f}, {0.3f, 0.5f, 1, 0});
        sparks.Materials = {Light(GlowPicture(), Color::White())};
    });
    // Sits on the same object as the trail and the sparks, so moving and hiding that one object
    // governs both.
    return object->Add<BallTrail>();
}

}    // namespace

Ref<IngameFXManager> BuildLaneEffects(SceneObject& parent) {
    const Ref<SceneObject> root = parent.AddChild("LaneEffects");
    return root->Add<IngameFXManager>([&](IngameFXManager& effects) {
        effects.BallTrail = AddTrail(*root);
        effects.BlowFX = AddBurst(*root, "Blow", 26, Light(GlowPicture(), {0.6f, 0.85f, 1, 1}), [](Particles& air) {
            air.Lifetime = {0.2f, 0.5f};
            air.Speed = {0.6f, 1.8f};
            air.Size = {0.03f, 0.09f};
            air.Drag = 0.9f;
            air.ShapeScale = {0.1f, 0.1f, 0.1f};
        });
        effects.BallHitLaneFX = AddRipple(*root, "BallHitLane", {1, 0.9f, 0.7f, 0.8f});
        effects.BallHitPinFX =
            AddBurst(*root, "BallHitPin", 60, Light(GlowPicture(), {1, 0.82f, 0.45f, 1}), [](Particles& sparks) {
                sparks.Lifetime = {0.25f, 0.7f};
                sparks.Speed = {1.5f, 4.5f};
                sparks.Size = {0.015f, 0.05f};
                // Pulls the sparks down, so that they fall in an arc instead of flying straight
                // out.
                sparks.Acceleration = {0, -6, 0};
                sparks.Stretch = 0.03f;
                sparks.Drag = 0.6f;
            });
        AddGlare(*effects.BallHitPinFX, 0.6f, {0.55f, 0.42f, 0.25f, 1});    // the pins are to be seen falling
        effects.LuckyPinTossedFX =
            AddBurst(*root, "LuckyPinTossed", 30, Light(GlowPicture(), {0.5f, 1, 0.55f, 1}), [](Particles& luck) {
                luck.Lifetime = {0.5f, 1};
                luck.Speed = {0.2f, 0.7f};
                luck.Size = {0.02f, 0.06f};
                luck.ShapeScale = {0.08f, 0.2f, 0.08f};
                luck.Acceleration = {0, 1, 0};
            });
        // PlayPinTossed replaces X and Z but keeps this height, so 0.3 is where the burst plays
        // above any pin's spot.
        effects.LuckyPinTossedFX->SetPosition({0, 0.3f, 0});
    });
}

}    // namespace Game
