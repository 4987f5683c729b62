#pragma once

#include <array>

#include "engine/core/map.h"
#include "foundation/sound/sound_behaviour.h"
#include "match_rules/records/frame_info.h"
#include "ui/kit/pieces.h"

namespace Game {

using Shared::Messages::Models::FrameInfo;

/// "X", "/", "-" or the pins; the sum as soon as it is final. The last frame of a row shows two strikes as "XX".
std::string FrameScoreText(const FrameInfo& frame, bool showAllResults);

/// One player's frames and their sum.
class FrameMonitorRow : public Component {
public:
    static Ref<FrameMonitorRow> Add(SceneObject& parent, Kit::Box box, const Kit::Tone& tone);

    void Show(const std::vector<FrameInfo>& frames, bool isAnimated);
    void Finish();    // the sum that still counts up
    bool IsCounting() const { return _shownTotal != _total; }

    void Update() override;

private:
    static constexpr float INCREMENT_DELTA_TIME = 0.025f;    // a point each

    std::array<Handle<Label>, 3> _cells;
    Handle<Label> _lblTotal;
    int _total = 0, _shownTotal = 0;
    float _waited = 0;
};

/// The score of the match: two rows, and the word that the newest throw has been counted. While a ball rolls they are
/// away, so that one sees the lane.
class FrameMonitorScreen : public Component {
public:
    using Frames = Map<Text, std::vector<FrameInfo>>;

    static Ref<FrameMonitorScreen> Add(SceneObject& sheet);

    Event<> OnScoreAnimationEnded;

    /// Moves up into the room of the rows while they are away.
    void AddBelow(SceneObject& object);
    void SwitchForPractice(bool isPractice);

    void SetThrowInfos(const Frames& infos, const Text& playerId) { Show(infos, playerId, false); }
    /// Lets what is new jump into its place.
    void ApplyLastThrowInfos(const Frames& infos, const Text& playerId);
    void ForceEnd();

    void Unlock();    // the rows are as the player wants them
    void Lock();      // they are away

    void Update() override;

private:
    void Show(const Frames& infos, const Text& playerId, bool isAnimated);
    void OnSwitchPressed(UISystem::UIButton&);
    void Switch(bool isShown);

    Handle<FrameMonitorRow> _player, _opponent;
    Handle<SceneObject> _practicePlate;
    Handle<Kit::FaceButton> _btnSwitch;
    Handle<Image> _switchSign;
    std::vector<Handle<SceneObject>> _moved;    // the rows, and what lies below them
    Handle<SoundBehaviour> _sound;
    float _timeToEnd = 0;    // of the animation
    bool _isAnimated = false;
    bool _isWanted = true;    // by the player
};

}    // namespace Game
