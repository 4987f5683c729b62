/*
 * Looks up towers and sponsors by id, and checks that no two pins in a tower's frame share a cell.
 */
#include "model/configs/match/pve_levels.h"

#include <set>

#include "model/configs/find.h"
#include "model/configs/parse.h"
#include "model/progression/sponsors.h"

namespace Shared::Messages::Configs {

Ref<PVELevel> PVELevelConfig::GetPveLevel(const Text& pveLevelId) const {
    return FindRow(PVELevels, &PVELevel::PVELevelId, pveLevelId);
}

bool PVELevelConfig::IsValid(const IConfigProvider*, std::string& errorMessage) const {
    // The text doubles as the result: it is emptied first, and the config is valid if it stays
    // empty.
    errorMessage.clear();
    for (const auto& level : PVELevels) {
        for (const auto& frame : level->Frames) {
            // One set per frame, shared by all pin kinds in it, so a small and a big pin on one
            // cell collide, while two frames may use the same cell.
            std::set<int32_t> taken;
            for (const auto& pins : frame->PinLayout) {
                for (const std::string& cell : FilledParts(pins->Positions.OrEmpty(), ',')) {
                    const int32_t position = ParseInt(cell);
                    // Cells "44,53,44" pass twice; the third is already in the set and adds a
                    // line.
                    if (taken.insert(position).second) continue;
                    errorMessage += Join("Pin ", position,
                                         " is not unique in PveFramePins position. Remove from all except one. \n");
                }
            }
        }
    }
    return errorMessage.empty();
}

Ref<Sponsors::SponsorTemplate> SponsorsConfig::GetSponsor(const Text& sponsorId) const {
    return FindRow(SponsorsTemplates, &Sponsors::SponsorTemplate::Id, sponsorId);
}

}    // namespace Shared::Messages::Configs

using namespace Shared::Messages::Configs;

RECORDS((PVEFrame), (PVELevel), (PVELevelConfig, BaseConfig), (PVESettingsConfig, BaseConfig),
        (SponsorsConfig, BaseConfig))
