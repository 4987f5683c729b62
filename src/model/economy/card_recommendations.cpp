/*
 * Registers the card rotation records, with IPlayerSharedComponent as the player record's base.
 */
#include "model/economy/card_recommendations.h"

using namespace Shared::Messages;
using namespace Shared::Messages::CardRecommendations;
RECORDS((RotationEntity), (PlayerSharedRecommendations, Models::IPlayerSharedComponent))
