#pragma once

#include "common/services.h"
#include "foundation/state/finite_state_machine.h"
#include "match_flow/client_match_module.h"
#include "match_flow/lane_setup.h"
#include "match_flow/windows/ingame_window.h"

namespace Core {
ENUM(InGameState, std::int32_t, Prepair, Ready, Turn, Score, End)
}

namespace Shared::Messages::ReplayRecording {
struct RecordedReplay;
}
namespace Replayer {
class ReplayObjectProvider;
}

namespace Game {

class FamepointsModule;
class GameAnalyticContext;
class InGameEmojiChatModule;
class ThrowTally;

/// One match against another player, or a practice: from the loaded lane until the player goes back to the menu.
/// Whoever makes it starts it, updates it, and clears it before the scene goes.
class GameStateMachine final : public FiniteStateMachine<Core::InGameState> {
public:
    GameStateMachine(const Ref<Client::Services>& services, const Ref<Game::ObjectHolder>& scene,
                     const Ref<Shared::Messages::MatchSyncResponse>& sync);
    ~GameStateMachine() override;

    Event<> OnGameEnded;        // the result is about to be shown
    Event<> OnMainMenuClick;    // the player leaves the lane

    // What the states work with.
    const Ref<Client::Services> Services;
    const Ref<Shared::Messages::Configs::RoomGame> RoomData;
    const Ref<LaneSetup> Lane;
    const Ref<ClientMatchModule> Match;
    const Ref<FamepointsModule> Fame;
    const Ref<GameAnalyticContext> AnalyticContext;
    const Ref<Replayer::ReplayObjectProvider> ReplayObjects;
    const Ref<InGameEmojiChatModule> Chat;
    const Ref<UISystem::InGameController> Window;
    const Ref<ThrowTally> Tally;
    Ref<Shared::Messages::ReplayRecording::RecordedReplay> Recorded;    // for developers who keep their matches
    bool IsMatchLeaved = false;                                         // by the player's own wish

    ObjectHolder& Scene() const { return *Lane->Parts.ObjectHolder; }
    UISystem::InGameView& Screen() const { return Window->Shown(); }
    const Text& LocalId() const { return Services->Player->PlayerId.Value(); }
    bool IsPractice() const { return Match->CustomNetworkMode == Core::CustomNetworkMode::Practice; }
    Ref<Shared::Messages::Models::PlayerMatchData> Opponent() const;    // the player himself when alone
    std::int32_t MostFamePoints() const;                                // followers in the hall

    void Start() { SetStartState(Core::InGameState::Prepair); }
    void Update(float seconds);
    void FixedUpdate(float seconds);
    void OnTurnEnded();    // the next one, or the end of the match
    void OnMainMenu();
    void Clear();

private:
    void LogOpponents() const;
    void HandleMatchLeave();
    void MatchEnded();
};

}    // namespace Game
