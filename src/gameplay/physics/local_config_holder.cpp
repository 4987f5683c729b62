#include "gameplay/physics/local_config_holder.h"

#include "gameplay/physics/shared_asset.h"

namespace Game {

Ref<LocalConfigHolder> LocalConfigHolder::Default() { return SharedAsset<LocalConfigHolder>(); }

}    // namespace Game
