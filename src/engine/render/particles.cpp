#include "engine/render/particles.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace Engine {

template <class Do>
void Particles::ForChildren(Do&& act) const {
    for (const Ref<SceneObject>& child : Host().Children())
        for (const Ref<Particles>& below : child->FindAllBelow<Particles>()) act(*below);
}

void Particles::Play(bool withChildren) {
    if (!_isPlaying) {
        _isPlaying = true;
        if (_time >= Duration) _time = 0;
        if (_time == 0) EmitUpTo(0);
    }
    if (withChildren) ForChildren([](Particles& below) { below.Play(false); });
}

void Particles::Stop(bool withChildren) {
    _isPlaying = false;
    _time = 0;
    _owed = 0;
    if (withChildren) ForChildren([](Particles& below) { below.Stop(false); });
}

void Particles::Clear(bool withChildren) {
    _particles.clear();
    if (withChildren) ForChildren([](Particles& below) { below.Clear(false); });
}

bool Particles::IsAlive(bool withChildren) const {
    bool isAlive = _isPlaying || !_particles.empty();
    if (withChildren) ForChildren([&](const Particles& below) { isAlive |= below.IsAlive(false); });
    return isAlive;
}

void Particles::OnActivated() {
    Drawn::OnActivated();
    if (PlaysWhenShown) Play(false);
}

void Particles::OnDeactivated() {
    Drawn::OnDeactivated();
    Stop(false);
    Clear(false);
}

float Particles::Draw(Spread spread) {
    return spread.Least + (spread.Most - spread.Least) * std::uniform_real_distribution<float>(0, 1)(_chance);
}

void Particles::Emit(int count) {
    const Quaternion turn = IsInWorldSpace ? Host().Rotation() : Quaternion::Identity();
    for (; count > 0 && Count() < MaxParticles; --count) {
        Vector3 place, way = Vector3::Forward();
        const Vector3 somewhere{Draw({-1, 1}), Draw({-1, 1}), Draw({-1, 1})};
        switch (Shape) {
            case Emitter::Point:
                way = somewhere.Normalized();
                break;
            case Emitter::Ball:
                way = somewhere.Normalized();
                place = way * Draw({0, 1});
                break;
            case Emitter::Box:
                place = somewhere * 0.5f;
                break;
            case Emitter::Cone: {
                constexpr float Opening = 25;    // degrees from its middle to its side
                const float around = Draw({0, 360});
                way = Quaternion::AngleAxis(around, Vector3::Forward()) *
                      (Quaternion::AngleAxis(Draw({0, Opening}), Vector3::Up()) * Vector3::Forward());
                break;
            }
        }
        place = place * ShapeScale;

        Particle particle;
        particle.Position = IsInWorldSpace ? Host().ToWorld(place) : place;
        particle.Velocity = turn * way * Draw(Speed);
        particle.Size = SizeMultiplier * Draw(Size);
        particle.Angle = Draw(Angle);
        particle.Spin = Draw(Spin);
        particle.Tint = StartColor;
        particle.StartLifetime = particle.RemainingLifetime = Draw(Lifetime);
        _particles.push_back(particle);
    }
}

void Particles::EmitUpTo(float time) {
    for (const Burst& burst : Bursts)
        if (burst.Time <= time && (burst.Time > _time || (burst.Time == 0 && time == 0))) Emit(burst.Count);
    _owed += (time - _time) * RateOverTime;
    const float whole = std::floor(_owed);
    Emit(int(whole));
    _owed -= whole;
    _time = time;
}

void Particles::Update() { Advance(Time::FrameSeconds()); }

void Particles::Advance(float seconds) {
    if (seconds <= 0) return;

    SceneObject* goal = FliesTo.Get();
    const Vector3 end = !goal ? Vector3{} : IsInWorldSpace ? goal->Position() : Host().ToLocal(goal->Position());
    for (Particle& particle : _particles) {
        particle.Velocity += Acceleration * seconds;
        particle.Velocity *= std::max(0.0f, 1 - Drag * seconds);
        particle.Position += particle.Velocity * seconds;
        if (goal && particle.RemainingLifetime > 0)    // the pull grows, so that all arrive in time
            particle.Position = Lerp(particle.Position, end, particle.Age() * seconds / particle.RemainingLifetime);
        particle.Angle += particle.Spin * seconds;
        particle.RemainingLifetime -= seconds;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.RemainingLifetime <= 0; });

    if (!_isPlaying) return;
    if (_time + seconds < Duration) return EmitUpTo(_time + seconds);

    EmitUpTo(Duration);
    _time = 0;
    if (IsLooping)
        EmitUpTo(0);
    else
        _isPlaying = false;
}

const Mesh* Particles::MeshFor(const View& view) {
    _mesh.Clear();
    if (_particles.empty()) return nullptr;

    const Quaternion facing = IsInWorldSpace ? view.Rotation : Host().Rotation().Inverse() * view.Rotation;
    const Vector3 right = facing * Vector3::Right(), up = facing * Vector3::Up(),
                  towards = facing * -Vector3::Forward();
    const int frames = FrameColumns * FrameRows;
    for (const Particle& particle : _particles) {
        const float age = particle.Age();
        const Vector2 half = particle.Size * (SizeOverLife.At(age) * 0.5f);
        const float turn = particle.Angle * DegreesToRadians;
        Vector3 x = right * std::cos(turn) + up * std::sin(turn), y = up * std::cos(turn) - right * std::sin(turn);
        float length = half.Y;
        if (Stretch > 0) {
            const Vector3 way = particle.Velocity - towards * Dot(particle.Velocity, towards);
            if (way.SquaredLength() > 1e-6f) {
                y = way.Normalized();
                x = Cross(y, -towards).Normalized();
                length += way.Length() * Stretch * 0.5f;
            }
        }
        x *= half.X;
        y *= length;

        Vector2 least{0, 0}, size{1, 1};
        if (UsesFrames && frames > 1) {
            const int frame = std::min(int(age * FrameCycles * frames), FrameCycles * frames - 1) % frames;
            size = {1.0f / FrameColumns, 1.0f / FrameRows};
            least = {size.X * (frame % FrameColumns), size.Y * (frame / FrameColumns)};
        }
        const std::uint32_t color = PackColor(particle.Tint * ColorOverLife.At(age));
        const auto corner = [&](float dx, float dy) {
            return _mesh.AddVertex({particle.Position + x * dx + y * dy,
                                    towards,
                                    {least.X + size.X * (dx + 1) / 2, least.Y + size.Y * (1 - dy) / 2},
                                    {},
                                    color});
        };
        const auto a = corner(-1, -1), b = corner(1, -1), c = corner(1, 1), d = corner(-1, 1);
        _mesh.AddTriangle(a, b, c);
        _mesh.AddTriangle(a, c, d);
    }
    return &_mesh;
}

}    // namespace Engine
