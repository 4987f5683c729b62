/*
 * Registers the season pass design records, from single slots to whole seasons and paid passes.
 */
#include "model/economy/season_templates.h"

using namespace Shared::Messages::RewardLine::Template;

RECORDS((RewardSlotTemplate), (RewardLineItemTemplate), (RewardLineTemplate), (RewardLevelTemplate), (SeasonTemplate),
        (PaidSeasonPassInApp), (SeasonPassRecommendationTemplate))
