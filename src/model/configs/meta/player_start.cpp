#include "model/configs/meta/player_start.h"

using namespace Shared::Messages::Configs;

RECORDS((InventoryEntity), (RackspotConfigEntity), (PlayerStartupSettings, BaseConfig),
        (PlayerNameSettings, BaseConfig), (FoulWord), (FoulDictionarySettings, BaseConfig))
