/*
 * Registers the league season record, which builds on no other message.
 */
#include "model/progression/league_version.h"

using namespace Shared::Messages::Leagues;

RECORDS((LeagueVersionInfo))
