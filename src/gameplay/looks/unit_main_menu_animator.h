#pragma once

#include <map>
#include <string>

#include "gameplay/looks/unit_animator.h"

struct CharacterVisualData;

namespace Game {

/// The bowler's figure in the main menu. It waves or looks around from time to time.
class UnitMainMenuAnimator : public Component {
public:
    static constexpr int Layer = 5;    // of the figures

    /// Shows the first character among the items of the player's preset, unless it is there already.
    void HandleInventoryUpdated(const List<Text>& itemIds);

    void PlayCallAnimation();
    void StartTimer();
    void StopTimer();

    void OnActivated() override;
    void OnDeactivated() override { StopTimer(); }

private:
    void SetupCharacter(const CharacterVisualData& look);
    void UpdateState();
    void PlayNextIn(float least, float most);    // seconds

    Handle<CharacterRoot> _character;
    std::string _activeCharacterId;
    std::map<std::string, Handle<SceneObject>> _loadedCharacters;    // hidden while another one is shown
};

}    // namespace Game
