#pragma once

#include "engine/core/start_empty.h"
#include "model/configs/base_config.h"

namespace Shared::Messages::Configs {

/// The test numbers from Min up to, but without, Max.
struct GroupRange : Record {
    FIELDS((Min, int32_t), (Max, int32_t), (Letter, Text))
};

struct ABGroupingConfig : BaseConfig {
    FIELDS((Groups, List<Ref<GroupRange>>))
    ABGroupingConfig() { StartEmpty(Groups); }

    /// The group that holds the number, the one that ends lowest if several do, or none.
    Ref<GroupRange> GetGroup(int32_t number) const;
};

struct RfmByAB : Record {
    FIELDS((AbGroup, Text), (RFM, Text))
};

/// A test in which each group of players is treated as one fixed player segment.
struct RfmAbTestConfig : BaseConfig {
    FIELDS((Enabled, bool), (RfmsByAB, List<Ref<RfmByAB>>))
    RfmAbTestConfig() { StartEmpty(RfmsByAB); }

    Ref<RfmByAB> GetRFM(const Text& group) const;    // or none; ask Enabled first
};

}    // namespace Shared::Messages::Configs
