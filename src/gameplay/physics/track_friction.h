#pragma once

#include <string>
#include <vector>

#include "engine/math/curve.h"
#include "engine/physics/physics_material.h"
#include "engine/render/line.h"
#include "engine/scene/scene_object.h"
#include "foundation/console/command_list.h"

namespace Game {

/// Oil on the lane: how much it grips depends on how far the ball has come, so a spinning ball skids first
/// and hooks late.
class TrackFriction : public Component {
public:
    struct FrictionData {
        std::string Description;
        float MinFriction = 0, MaxFriction = 0;
        Engine::Curve Curve;    // along the oiled part, 0 to 1: from the least friction to the most
    };

    static constexpr float DeckFriction = 1.08f;

    // Set by the scene.
    Ref<PhysicsMaterial> TrackMaterial;
    Handle<SceneObject> BorderHolder;
    Handle<Line> FrictionRenderer;    // template for the drawing of the curve; may be missing
    std::vector<FrictionData> Frictions;
    int SelectedFrictionData = 0;
    float StartFrictionZPosition = 0;

    /// What the pins stand on. No two throws find it alike: its grip differs by up to this share, or whoever always
    /// does the same would always leave the same pin. None where throws are compared with each other.
    Ref<PhysicsMaterial> DeckMaterial;
    float DeckUnevenness = 0.15f;

    Handle<SceneObject> TrackedObject;
    bool IsTracked = false;

    void Setup();         // takes the bounds of the selected preset
    void StartThrow();    // tracks the ball, towards a deck as this throw finds it
    void SwitchBorders(bool areShown) { BorderHolder->SetActive(areShown); }

    float GetFrictionForPosition(Vector3 position) const;    // only z matters
    void ApplyFrictionForPosition(Vector3 position) {
        TrackMaterial->Friction = GetFrictionForPosition(position) * _oilOfThrow;
    }
    void ResetFriction() { TrackMaterial->Friction = 0; }

    void AddConsoleCommands();
    void RemoveConsoleCommands() { _consoleCommands.Clear(); }

    /// Shows the curve as a line on the lane, for its makers.
    void DrawFriction();

    void FixedUpdate() override;

private:
    void SetMinFriction(float value) { _minFriction = value; }
    void SetMaxFriction(float value) { _maxFriction = value; }

    std::vector<Ref<Line>> _renderers;
    Console::CommandList _consoleCommands;
    float _maxFriction = 0, _minFriction = 0;
    float _oilOfThrow = 1;    // no throw finds the lane quite alike either
};

}    // namespace Game
