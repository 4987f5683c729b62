#pragma once

#include <gtest/gtest.h>

#include "common/services.h"
#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "foundation/config/player_storage.h"
#include "foundation/resources/resource_system.h"
#include "foundation/util/time_helper.h"
#include "model/configs/config_set.h"
#include "modules/journal_module.h"
#include "modules/player_visual_manager.h"
#include "modules/practice_module.h"
#include "modules/shop_module.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "progression/quests/quest_module.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

/// Keeps what the client sends, and hands it the answers that a test wants.
class WrittenLine : public Client::Network::Handler::INetworkRouter {
public:
    using Message = Ref<Shared::Messages::BaseMessage>;

    bool RouteSendedMessage(const Message& message) override {
        Sent.push_back(message);
        message->RequestId = int(Sent.size());
        return true;
    }
    bool RouteRecevedMessage(const Message&) override { return false; }
    void SendMatchComplete() override {}
    void SetMatchModule(Ref<Kesh::Match::MatchModule>) override {}
    void SetNetworkReceiver(Client::Network::Handler::INetworkReceiver* receiver) override { _receiver = receiver; }
    Core::CustomNetworkMode CustomMode() const override { return Core::CustomNetworkMode::Debug; }

    void Answer(const Message& answer) { _receiver->OnReceve(answer); }
    /// The latest sent message of this kind, or none.
    template <class T>
    Ref<T> Last() const {
        for (auto message = Sent.rbegin(); message != Sent.rend(); ++message)
            if (const Ref<T> found = message->As<T>()) return found;
        return nullptr;
    }

    std::vector<Message> Sent;

private:
    Client::Network::Handler::INetworkReceiver* _receiver = nullptr;
};

/// A player in the menu, on a screen of 1080 × 1920 units.
class MenuTest : public testing::Test {
protected:
    MenuTest() {
        Client::ResourceSystem::Initialize();
        Interface::Current().SetScreenSize({1080, 1920});
        UISystem::CreateRootPanel();
        const auto configs = Make<Client::ConfigSystem>();
        configs->Spare = [](const std::string& name) -> Ref<Shared::Messages::Configs::BaseConfig> {
            static const Shared::Messages::Configs::ConfigSet set{CONTENT_FOLDER "/configs"};
            for (const auto& config : set.All())
                if (ShortTypeName(typeid(*config)) == name) return config;
            return nullptr;
        };
        Client::ConfigLocator::ProvideConfig(configs);
        Services->Templates = Make<Client::EntityTemplatesHolder>();
        Services->Templates->Setup();
        Services->Player = Make<Client::PlayerData>(Services->Templates);
        Services->Player->PlayerId.Set("me");
        Services->Player->Nick.Set("Robin");
        Services->Player->AvatarID.Set("avatar_1");
        Services->Network = Make<Client::Network::Handler::NetworkLayer>();
        Services->Network->SetRouter(Line);
        Services->Journal = Make<Client::JournalModule>(Services->Player, Services->Network);
        Services->Visuals = Make<Client::PlayerVisualManager>(Services->Player, Services->Network);
        Services->Quests = Make<Client::QuestModule>(Services);
        Services->Leagues = Make<Client::LeagueModule>(Services->Player, Services->Network);
        Services->Shop = Make<Client::ShopModule>(Services->Network);
        Services->Practice = Make<Client::PracticeModule>();
        PlayerStorage::DeleteAll();
    }

    template <class T>
    static Ref<T> Open() {
        return WindowsPool::Instance().GetActiveController<T>();
    }

    Runtime Game;
    Ref<WrittenLine> Line = Make<WrittenLine>();
    Ref<Client::Services> Services = Make<Client::Services>();
};
