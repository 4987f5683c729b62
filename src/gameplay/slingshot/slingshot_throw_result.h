#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/graphic.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "gameplay/slingshot/slingshot_throw_status.h"

namespace Game {

/// The word that grades a release.
class SlingshotThrowResult : public Component {
public:
    // Set by the scene.
    Handle<Label> Result;
    Handle<Image> Shining;           // behind it
    Handle<GroupOpacity> Warning;    // behind the lowest grade: its pale word is to be read, and not as praise

    void ShowResult(Core::SlingshotThrowStatus status);
    void SetupPosition(Vector2 ball);

    void OnActivated() override;

private:
    Ref<Sequence> _sequence;
};

}    // namespace Game
