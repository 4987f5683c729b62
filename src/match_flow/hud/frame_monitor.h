#pragma once

#include "engine/core/map.h"
#include "match_flow/hud/frame_monitor_row.h"

namespace Game {

/// The score of the match: two rows, and the word that the newest throw has been counted. While a ball rolls they are
/// away, so that one sees the lane.
class FrameMonitorScreen : public Component {
public:
    using Frames = Map<Text, std::vector<FrameInfo>>;

    static Ref<FrameMonitorScreen> Add(SceneObject& sheet);

    Event<> OnScoreAnimationEnded;

    void AddFlights(SceneObject& sheet);    // once all is there that the player's points fall over
    /// Moves up into the room of the rows while they are away.
    void AddBelow(SceneObject& object);
    void SwitchPracticePlate(bool isPractice);

    void SetThrowInfos(const Frames& infos, const Text& playerId);
    /// The same, and the player's new points are seen falling into their places.
    void ApplyLastThrowInfos(const Frames& infos, const Text& playerId);
    void ForceEnd();

    void Unlock();    // the rows are as the player wants them
    void Lock();      // they are away

    void Update() override;

private:
    void OnSwitchPressed(UISystem::UIButton&);
    void Switch(bool isShown);

    Handle<FrameMonitorRow> _player, _opponent;
    Handle<SceneObject> _practicePlate;
    Handle<Kit::FaceButton> _btnSwitch;
    Handle<Image> _switchSign;
    std::vector<Handle<SceneObject>> _moved;    // the rows, and what lies below them
    Handle<SoundBehaviour> _sound;
    float _timeToEnd = 0;    // at least
    bool _isAnimated = false;
    bool _isWanted = true;    // by the player
};

}    // namespace Game
