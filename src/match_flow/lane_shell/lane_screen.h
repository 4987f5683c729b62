#pragma once

#include <array>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/sound/sound_behaviour.h"
#include "match_flow/hud/game_result_fx.h"
#include "match_rules/records/match_data.h"

namespace UISystem {
class UIButton;
}

namespace Game {

/// "X", "/", "-" or the pins of each ball that belongs to the frame, from 1; the last frame counts its
/// extra balls too.
std::vector<std::string> BallMarks(const Shared::Messages::Models::MatchData& match, int frame);
/// The score sheet for a terminal.
std::string WriteScoreSheet(const Shared::Messages::Models::MatchData& match);

/// What one sees around the lane when one plays alone: the score sheet on top, a word for each throw, and
/// the result with the button for another game.
class LaneScreen : public Component {
public:
    using MatchData = Shared::Messages::Models::MatchData;

    static Ref<LaneScreen> Build(SceneObject& parent);

    void ShowScore(const MatchData& match);              // and the pins that stand
    void Cheer(Shared::Messages::ThrowResult result) { _cheers->PlayThrowResultFX(result, _lastPins); }
    void Announce(ExtraEffectHelper::ExtraEffectType effect) { _cheers->PlayExtraEffectFX(effect); }
    /// What the throw has earned up to now, and for what.
    void ShowFame(const std::string& words, std::int32_t total);
    void HideFame() { _fame->SetActive(false); }
    /// Why there is no server, in a corner of its own; "" when all is well.
    void ShowTrouble(const std::string& words);
    void BlinkForHit() { _cheers->BlinkForHit(); }
    bool IsCheering() const { return _cheers->IsAnimated(); }
    void ShowResult(const MatchData& match);
    bool IsResultShown() const { return _result->IsActive(); }
    void Say(SoundTypes sound) { _sound->Play(sound, false); }

    UISystem::UIButton& AgainButton() const { return *_again; }

private:
    struct FrameBox {
        Handle<Image> Edge;
        std::vector<Handle<Label>> Balls;
        Handle<Label> Total;
    };

    void AddSheet(SceneObject& root);
    void AddPinMap(SceneObject& root);
    void AddFame(SceneObject& root);
    void AddTrouble(SceneObject& root);
    static FrameBox AddFrame(SceneObject& sheet, int frame, float x, Vector2 size);
    void AddResult(SceneObject& root);
    void PlayAgain(UISystem::UIButton&) { _result->SetActive(false); }

    std::array<FrameBox, 3> _frames;
    Handle<Label> _total;
    std::vector<Handle<Image>> _pins;    // a dot for each
    std::int32_t _lastPins = 0;          // that the last ball has felled
    Handle<GameResultFXHolder> _cheers;

    Handle<SceneObject> _fame;
    Handle<Label> _fameTotal, _fameWords;

    Handle<SceneObject> _trouble;
    Handle<Label> _troubleWords;

    Handle<SceneObject> _result;
    Handle<Label> _resultTotal, _resultWord;
    Handle<UISystem::UIButton> _again;
    Handle<SoundBehaviour> _sound;
};

}    // namespace Game
