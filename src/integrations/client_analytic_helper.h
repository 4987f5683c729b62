#pragma once

#include "player/analytic_data.h"

namespace Tutorial {
class TutorialModule;
}

namespace Shared::Messages::Configs {
struct FameLevelConfig;
}

namespace Client {

class PlayerData;

/// What every analytics event says of the player.
class ClientAnalyticHelper final : public Object {
public:
    ClientAnalyticHelper(const Ref<PlayerData>& player, const Ref<Tutorial::TutorialModule>& tutorial);

    /// What was added before an error stays.
    void FillBaseAnalyticParams(AnalyticData& data);

private:
    std::int32_t FameLevelOf(std::int64_t followers);

    Ref<PlayerData> _playerData;
    Ref<Tutorial::TutorialModule> _tutorial;
    Ref<Shared::Messages::Configs::FameLevelConfig> _fameLevels;    // from the first event on
};

}    // namespace Client
