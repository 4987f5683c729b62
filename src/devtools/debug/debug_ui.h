#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/label.h"

/// Frames a second, in a corner of the screen, for whoever looks after the game's speed.
class DebugUI : public Component {
public:
    static inline bool Enable = true;    // followed from frame to frame

    Handle<Label> FpsCounter;
    Handle<Canvas> Sheet;
    float Frequency = 0.5f;    // seconds of game time between two measurements

    int FramesPerSec() const { return _framesPerSec; }

    void OnCreated() override;
    void Update() override;

    /// With a label of its own, above everything else.
    static Ref<DebugUI> Build(SceneObject* parent = nullptr);

private:
    Routine Measure();

    int _framesPerSec = 0;
    RoutineHandle _measuring;
};

/// Half goes to the even neighbour.
int RoundFrameRate(double framesPerSecond);

/// Counter and log, once for the whole run: they outlast all scenes.
void BuildDevelopersCorner();
