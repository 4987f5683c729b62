#include "meta/progression/fame/new_fame_level_helper.h"

namespace Client {

bool NewFameLevelHelper::CanShowNewFameLevelPopups(std::int64_t) const { return false; }
void NewFameLevelHelper::ShowNewFameLevelPopups(std::int64_t) {}

}    // namespace Client
