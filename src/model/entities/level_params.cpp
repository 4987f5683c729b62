/*
 * Lists the kinds of level rows with their bases and numbers them for the union, the two abstract
 * ones included.
 */
#include "model/entities/level_params.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

RECORDS((IBaseParam), (IEntityLevelParam, IBaseParam), (EquipLevelParam, IEntityLevelParam),
        (EquipLevelUpgradeableParam, EquipLevelParam), (BallLevelParam, IEntityLevelParam))
UNION(IBaseParam, (0, IBaseParam), (1, IEntityLevelParam), (2, EquipLevelParam), (3, EquipLevelUpgradeableParam),
      (4, BallLevelParam))
