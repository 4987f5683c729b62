#pragma once

#include <random>

#include "engine/math/curve.h"
#include "engine/render/drawn.h"

namespace Engine {

/// A value drawn anew for each particle.
struct Spread {
    float Least = 0, Most = 0;

    constexpr Spread() = default;
    constexpr Spread(float value) : Least(value), Most(value) {}
    constexpr Spread(float least, float most) : Least(least), Most(most) {}
};

struct Particle {
    Vector3 Position, Velocity;
    Vector2 Size;
    float Angle = 0, Spin = 0;    // degrees, and degrees a second
    Color Tint;
    float StartLifetime = 0, RemainingLifetime = 0;    // seconds

    float Age() const { return StartLifetime > 0 ? 1 - RemainingLifetime / StartLifetime : 1; }    // 0…1
};

/// Sparks, dust, confetti, flying coins. They live by game time, with or without a window.
class Particles : public Drawn {
public:
    // The whole.
    float Duration = 5;    // seconds of one run
    bool IsLooping = true;
    bool PlaysWhenShown = true;
    int MaxParticles = 1000;
    bool IsInWorldSpace = true;    // otherwise they move with the object

    // What comes out.
    float RateOverTime = 10;    // particles a second
    struct Burst {
        float Time = 0;
        int Count = 0;
    };
    std::vector<Burst> Bursts;
    Spread Lifetime = 2, Speed = 1, Size = 0.1f, Angle = 0, Spin = 0;
    Vector2 SizeMultiplier{1, 1};
    Color StartColor;

    // Where from. The shape lies about the object and is scaled by ShapeScale.
    enum class Emitter { Point, Ball, Box, Cone };    // a narrow cone opens along the object's forward direction
    Emitter Shape = Emitter::Cone;
    Vector3 ShapeScale = Vector3::One();

    // What becomes of them.
    Vector3 Acceleration;    // {0, -9.81, 0} for things that fall
    float Drag = 0;          // share of the speed lost in a second
    Gradient ColorOverLife = Gradient::Between(Color::White(), Color::White());
    Curve SizeOverLife = Curve::Linear(0, 1, 1, 1);
    Handle<SceneObject> FliesTo;    // they end their lives there
    float Stretch = 0;              // seconds of movement that a particle is long

    // The picture may hold the frames of an animation, row by row.
    bool UsesFrames = false;
    int FrameColumns = 1, FrameRows = 1;
    int FrameCycles = 1;    // over a life

    void Play(bool withChildren = true);
    void Stop(bool withChildren = true);    // those that are there live on
    void Clear(bool withChildren = true);
    bool IsPlaying() const { return _isPlaying; }
    bool IsAlive(bool withChildren = true) const;    // still emitting or not all gone
    int Count() const { return int(_particles.size()); }
    const std::vector<Particle>& All() const { return _particles; }

    Space MeshSpace() const override { return IsInWorldSpace ? Space::World : Space::Object; }
    const Mesh* MeshFor(const View& view) override;

    void OnActivated() override;
    void OnDeactivated() override;
    void Update() override;

private:
    template <class Do>
    void ForChildren(Do&& act) const;
    float Draw(Spread spread);
    void Advance(float seconds);
    void Emit(int count);
    void EmitUpTo(float time);

    std::vector<Particle> _particles;
    Mesh _mesh{"particles"};
    std::minstd_rand _chance{1};    // its own, so that no effect changes the course of a match
    float _time = 0;                // into this run
    float _owed = 0;                // parts of particles
    bool _isPlaying = false;
};

}    // namespace Engine

using Engine::Particles;
