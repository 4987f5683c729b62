#pragma once

#include "services/analytic_data.h"

namespace Tutorial {
class TutorialModule;
}

namespace Client {

class PlayerData;
class QuestModule;
struct Services;

/// What every analytics event says of the player.
class ClientAnalyticHelper final : public Object {
public:
    explicit ClientAnalyticHelper(const Ref<Services>& services);

    /// What was added before an error stays.
    void FillBaseAnalyticParams(AnalyticData& data);

private:
    Ref<PlayerData> _playerData;
    Ref<Tutorial::TutorialModule> _tutorial;
    Handle<QuestModule> _quests;    // it holds the statistics, and they hold this
};

}    // namespace Client
