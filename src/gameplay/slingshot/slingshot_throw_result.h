#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/graphic.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "gameplay/slingshot/slingshot_throw_status.h"

namespace Game {

/// Where in its swing the arrow was let go.
struct AimRelease {
    Core::SlingshotThrowStatus Status;
    float Aside = 0;      // from -1, far left, to 1
    float Perfect = 0;    // so far from the middle it is perfect
};

/// The word that grades a release, and a scale that tells why: the needle stays where the arrow was.
class SlingshotThrowResult : public Component {
public:
    static constexpr float ScaleWidth = 400;

    // Set by the scene.
    Handle<Label> Result;
    Handle<Image> Shining;           // behind it
    Handle<GroupOpacity> Warning;    // behind the lowest grade: its pale word is to be read, and not as praise

    Handle<GroupOpacity> Scale;
    Handle<Rectangle> Needle, PerfectZone;    // on the scale

    void ShowResult(const AimRelease& release);
    void SetupPosition(Vector2 ball);

    void OnActivated() override;

private:
    Ref<Sequence> _sequence;
};

}    // namespace Game
