#pragma once

#include "server/answers.h"
#include "server/matches.h"

namespace Server {

/// Closes the match for the player, who is paid and receives the result after the answer.
void FinishMatch(Exchange& exchange, const Matches::Running& match, bool isLeft);

/// How the player's last match ended, together with the player as they are now.
Ref<Shared::Messages::MatchCompleted> ResultFor(const Player& player);

}    // namespace Server
