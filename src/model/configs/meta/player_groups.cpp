#include "model/configs/meta/player_groups.h"

#include "model/configs/find.h"

namespace Shared::Messages::Configs {

Ref<GroupRange> ABGroupingConfig::GetGroup(int32_t number) const {
    for (const auto& group : SortedBy(Groups, &GroupRange::Max)) {
        if (group->Min <= number && number < group->Max) return group;
    }
    return nullptr;
}

Ref<RfmByAB> RfmAbTestConfig::GetRFM(const Text& group) const { return FindRow(RfmsByAB, &RfmByAB::AbGroup, group); }

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((GroupRange), (ABGroupingConfig, BaseConfig), (RfmByAB), (RfmAbTestConfig, BaseConfig))
