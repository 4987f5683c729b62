#pragma once

#include <gtest/gtest.h>

#include <set>

#include "common/services.h"
#include "engine/scene/runtime.h"
#include "foundation/config/player_storage.h"
#include "foundation/resources/resource_system.h"
#include "integrations/ad_integration.h"
#include "integrations/client_analytic.h"
#include "integrations/fb_integration.h"
#include "integrations/game_integration_manager.h"
#include "integrations/providers/providers.h"
#include "model/configs/config_set.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "support/temporary_folder.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

struct ScriptedChannel : Client::Providers::IAdChannel {
    std::set<std::string> Ready;
    int Loads = 0, Shows = 0;

    void Load(const std::string&) override { ++Loads; }
    bool IsReady(const std::string& unit) const override { return Ready.contains(unit); }
    void Show(const std::string&, const std::string&, const std::string&) override { ++Shows; }
};

struct ScriptedAds : Client::Providers::IAds {
    Ref<ScriptedChannel> Videos = Make<ScriptedChannel>();
    bool MayNotSell = false;
    ScriptedAds() {
        Rewarded = Videos;
        Interstitial = Make<ScriptedChannel>();
    }
    void Initialize(const std::string&, const std::string&) override { Initialized.Raise(); }
    void SetExtraParameter(const std::string&, const std::string&) override {}
    void SetIsAgeRestrictedUser(bool) override {}
    void SetHasUserConsent(bool) override {}
    void SetDoNotSell(bool mayNotSell) override { MayNotSell = mayNotSell; }
    void ShowDebugger() override {}
};

struct RecordedAnalytics : Client::Providers::IProductAnalytics {
    std::vector<std::pair<std::string, Client::AnalyticData>> Events;
    bool HasStarted = false;

    void Initialize(const std::string&) override { HasStarted = true; }
    void SetUserId(const Text&) override {}
    void ClearUserProperties() override {}
    void LogEvent(const std::string& name, const Client::AnalyticData& data) override {
        Events.emplace_back(name, data);
    }
    void SetUploadPeriod(int) override {}
};

/// The client's outside services before scripted providers.
class ServiceWorld : public testing::Test {
protected:
    ServiceWorld() {
        Client::ResourceSystem::Initialize();
        UISystem::CreateRootPanel();
        Client::Providers::Set::Current().Ads = Ads;
        Client::Providers::Set::Current().Analytics = Analytics;
        Services->Configs = Make<Client::ConfigSystem>();
        Services->Configs->Spare = [this](const std::string& name) -> Ref<Shared::Messages::Configs::BaseConfig> {
            for (const auto& config : _configs.All())
                if (ShortTypeName(typeid(*config)) == name) return config;
            return nullptr;
        };
        Client::ConfigLocator::ProvideConfig(Services->Configs);
        Services->Network = Make<Client::Network::Handler::NetworkLayer>();
        Services->Player = Make<Client::PlayerData>();
        Services->Integrations = Make<Client::GameIntegrationManager>();
        Services->Social = Make<Client::FBIntegration>();
        Services->Analytics =
            Make<Client::ClientAnalytic>(Services->Player, Services->Network, Services->Social, Services->Tutorial);
        Services->Ads = Make<Client::AdIntegration>(Services->Player, Services->Network, Services->Analytics);
    }

    TemporaryFolder Folder;
    Runtime Game;
    Ref<ScriptedAds> Ads = Make<ScriptedAds>();
    Ref<RecordedAnalytics> Analytics = Make<RecordedAnalytics>();
    Ref<Client::Services> Services = Make<Client::Services>();

private:
    Shared::Messages::Configs::ConfigSet _configs{CONTENT_FOLDER "/configs"};
};
