/*
 * Lists the attribute records with their bases and numbers the kinds in a union, so that one list
 * can hold text, numbers and yes-or-no values.
 */
#include "match_rules/records/player_attributes.h"

using namespace Shared::Messages::Models;
using namespace Shared::Messages::Models::Attributes;

RECORDS((PlayerAbstractAttribute), (StringAttribute, PlayerAbstractAttribute),
        (NumericAttribute, PlayerAbstractAttribute), (BooleanAttribute, PlayerAbstractAttribute),
        (PlayerAttributes, IPlayerSharedComponent))
UNION(PlayerAbstractAttribute, (0, PlayerAbstractAttribute), (1, StringAttribute), (2, NumericAttribute),
      (3, BooleanAttribute))
