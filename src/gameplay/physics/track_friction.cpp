#include "gameplay/physics/track_friction.h"

#include <algorithm>
#include <cmath>

#include "common/constants.h"
#include "engine/math/random.h"
#include "foundation/util/format.h"

using namespace Engine;

namespace Game {

void TrackFriction::Setup() {
    const FrictionData& preset = Frictions.at(SelectedFrictionData);
    _minFriction = preset.MinFriction;
    _maxFriction = preset.MaxFriction;
}

void TrackFriction::StartThrow() {
    // The ball's speed at the pins then differs by half a percent; that decides which pin a hit in the middle leaves.
    constexpr float OilShare = 0.3f;
    DeckMaterial->Friction = DeckFriction * Random::Between(1 - DeckUnevenness, 1 + DeckUnevenness);
    _oilOfThrow = 1 + OilShare * Random::Between(-DeckUnevenness, DeckUnevenness);
    IsTracked = true;

    // Two millimetres that nobody sees: a ball exactly in the middle would leave both corners far too often.
    constexpr float AsideShare = 0.015f;
    if (!TrackedObject) return;
    const float aside = AsideShare * Random::Between(-DeckUnevenness, DeckUnevenness);
    TrackedObject->SetPosition(TrackedObject->Position() + Vector3::Right() * aside);
}

float TrackFriction::GetFrictionForPosition(Vector3 position) const {
    const float t = (position.Z - StartFrictionZPosition) / (Constants::TRACK_LENGTH - StartFrictionZPosition);
    if (std::isnan(t)) return TrackMaterial->Friction;
    const float share = Clamp01(Frictions.at(SelectedFrictionData).Curve.At(Clamp01(t)));
    return _minFriction + (_maxFriction - _minFriction) * share;
}

void TrackFriction::FixedUpdate() {
    if (IsTracked && TrackedObject) ApplyFrictionForPosition(TrackedObject->Position());
}

void TrackFriction::AddConsoleCommands() {
    _consoleCommands.Clear();
    const auto add = [this](const char* id, const char* description, Callback<float> action, float& value) {
        const auto command = Make<Console::ConsoleCommandWithArgument<float>>(id, description, action);
        command->SetLiveValue(this, [&value] { return FormatNumber(value); });
        _consoleCommands.Add({command});
    };
    add("MinFriction", "Set min friction", Bind<&TrackFriction::SetMinFriction>(this), _minFriction);
    add("MaxFriction", "Set max friction", Bind<&TrackFriction::SetMaxFriction>(this), _maxFriction);
}

/// A line's colours hold eight keys at most, so a long curve takes several lines that share a key.
void TrackFriction::DrawFriction() {
    if (!FrictionRenderer) return;
    for (const Ref<Line>& line : _renderers)
        if (line->HasHost()) line->Host().Destroy();
    _renderers.clear();

    constexpr std::size_t KeysPerLine = 8;
    const auto& keys = Frictions.at(SelectedFrictionData).Curve.Keys();
    for (std::size_t first = 0; first + 1 < keys.size(); first += KeysPerLine - 1) {
        const Ref<SceneObject> object = SceneObject::Create("Friction", FrictionRenderer->Host().Parent());
        const Ref<Line> line = object->Add<Line>([this](Line& fresh) {
            fresh.Materials = FrictionRenderer->Materials;
            fresh.WidthMultiplier = FrictionRenderer->WidthMultiplier;
            fresh.LiesFlat = FrictionRenderer->LiesFlat;
        });
        std::vector<Vector3> points;
        line->Colors.Alphas.clear();
        for (std::size_t i = first; i < std::min(first + KeysPerLine, keys.size()); ++i) {
            const float length = Constants::TRACK_LENGTH - StartFrictionZPosition;
            points.push_back({0, 0.01f, StartFrictionZPosition + length * keys[i].Time});
            line->Colors.Alphas.push_back({keys[i].Time, 1 - keys[i].Value});
        }
        line->SetPoints(std::move(points));
        _renderers.push_back(line);
    }
}

}    // namespace Game
