#pragma once

#include <array>

#include "foundation/sound/sound_behaviour.h"
#include "gameplay/turn/famepoints_module.h"
#include "ui/kit/pieces.h"

namespace Game {

/// The followers won in this match, out of all in the hall; and after a throw what they were won for.
class GameplayFamePointModule : public Component {
public:
    /// The bar on the one sheet, and what throws earn on the other, below the words for them.
    static Ref<GameplayFamePointModule> Add(SceneObject& sheet, SceneObject& reasons);

    void Setup(std::int32_t mostFamePoints, bool isShown);
    void SetCurrentFP(std::int32_t famePoints);    // with what has been won so far
    SceneObject& Panel() const { return *_panel; }
    /// One reason below another. The callback comes once, at once when there is nothing to show.
    void ShowFP(const FamepointsModule::ThrowFP& earned, const Callback<>& onEnded);
    void SwitchTable(bool isShown) { _table->SetActive(isShown); }    // of the reasons; the next ones show it again

private:
    float ShareOf(std::int32_t famePoints) const;    // in the bar
    void SetFame(std::int32_t famePoints);
    void HideReasons();
    void SetPending(std::int32_t famePoints);    // of the present throw, not won yet
    Routine ShowEarned(FamepointsModule::ThrowFP earned, Callback<> onEnded);

    Handle<SceneObject> _panel, _table, _fans;
    std::array<Handle<Label>, 4> _lines;    // on a plate each; three things can be good about a throw, and its result
    Handle<UISystem::UIProgressBarView> _bar, _pendingBar;
    Handle<SoundBehaviour> _sound;
    RoutineHandle _telling;
    std::int32_t _most = 1;
    std::int32_t _fame = 0;
    bool _isShown = true;
};

}    // namespace Game
