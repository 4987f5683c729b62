/*
 * Registers the sponsor templates, their bonuses and the player's throw statistics.
 */
#include "model/progression/sponsors.h"

using namespace Shared::Messages::Rpg;
using namespace Shared::Messages::Sponsors;

RECORDS((SponsorBonusTemplate), (SponsorTemplate), (PlayerRpgCharacteristics))
