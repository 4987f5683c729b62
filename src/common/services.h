#pragma once

#include "engine/core/object.h"

namespace Client {

namespace CoreLoop {
class CoreLoopStateMachine;
}
namespace Network::Handler {
class NetworkLayer;
}
class AdIntegration;
class ClientAnalytic;
class ConfigSystem;
class ConnectionModule;
class EntityTemplatesHolder;
class FBIntegration;
class GameIntegrationManager;
class JournalModule;
class LeagueModule;
class NotificationIntegration;
class PlayerData;
class PlayerVisualManager;
class PracticeModule;
class QuestModule;
class ShopModule;

}    // namespace Client

namespace Experiment {
class ExperimentModule;
}
namespace Tutorial {
class TutorialModule;
}

namespace Client {

/// All that lives for the whole run. The core loop makes them in this order. Who needs one of them takes that one;
/// windows and states that need several, or open others that do, take the whole. Any may be absent: in a test, or
/// withheld on purpose.
///
/// A member takes those that it needs, which stand above it, and never keeps the whole, or the two would hold each
/// other for ever.
struct Services : Object {
    Handle<CoreLoop::CoreLoopStateMachine> CoreLoop;
    Ref<Network::Handler::NetworkLayer> Network;
    Ref<ConnectionModule> Connection;
    Ref<ConfigSystem> Configs;
    Ref<EntityTemplatesHolder> Templates;
    Ref<PlayerData> Player;
    Ref<GameIntegrationManager> Integrations;
    Ref<FBIntegration> Social;
    Ref<Tutorial::TutorialModule> Tutorial;
    Ref<Experiment::ExperimentModule> Experiments;
    Ref<ClientAnalytic> Analytics;
    Ref<AdIntegration> Ads;
    Ref<QuestModule> Quests;
    Ref<LeagueModule> Leagues;
    Ref<JournalModule> Journal;
    Ref<ShopModule> Shop;
    Ref<PracticeModule> Practice;
    Ref<PlayerVisualManager> Visuals;
    Ref<NotificationIntegration> Notifications;

    /// The same without one of them, for a window that must not have it.
    template <class T>
    Ref<Services> Without(Ref<T> Services::*withheld) const {
        const Ref<Services> rest = Make<Services>(*this);
        rest.Get()->*withheld = nullptr;
        return rest;
    }
};

}    // namespace Client
