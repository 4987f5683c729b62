#pragma once

#include "server/answers.h"
#include "server/matches.h"

namespace Server {

/// Closes the match for the player, who is paid and receives the result after the answer.
void FinishMatch(Exchange& exchange, const Matches::Running& match, bool isLeft);

/// A newcomer wins the first match on the phone alone, and is paid for it afterwards. Of the balls nothing is known.
void CountFirstWin(World& world, Player& player);

/// The player has the match's result, and it waits only to be put away.
bool IsFinished(const Player& player, const Matches::Running& match);

/// How the player's last match ended, together with the player as they are now.
Ref<Shared::Messages::MatchCompleted> ResultFor(const Player& player);

}    // namespace Server
