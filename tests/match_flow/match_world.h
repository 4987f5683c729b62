#pragma once

#include <gtest/gtest.h>

#include <deque>

#include "common/constants.h"
#include "common/services.h"
#include "engine/render/screen.h"
#include "engine/scene/runtime.h"
#include "engine/scene/scene.h"
#include "foundation/resources/resource_system.h"
#include "gameplay/scene/object_holder.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/config_set.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/match_completed.h"
#include "server/world.h"
#include "support/server_next_door.h"
#include "support/temporary_folder.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

/// A player on the loaded lane, whom the server next door knows.
class MatchWorld : public testing::Test {
protected:
    MatchWorld() {
        Client::ResourceSystem::Initialize();
        Screen::SetSize(540, 960);
        Services->Configs = ConfigsOfContent();
        Services->Templates = Make<Client::EntityTemplatesHolder>();
        Services->Templates->Setup();
        Services->Player = Make<Client::PlayerData>(Services->Templates);
        Services->Network = Make<Client::Network::Handler::NetworkLayer>();
        Services->Network->SetRouter(Server);
        HearResults();
        LogIn();
        LoadLane();
    }

    void LogIn() {
        auto login = Make<Shared::Messages::AuthMessageRequest>();
        login->AuthTokens = {Make<Shared::Messages::AuthToken>()};
        login->AuthTokens[0]->AuthTokenId = "a phone";
        Services->Player->SetPlayerModel(Server->Ask<Shared::Messages::AuthMessageResponse>(login)->Player);
    }
    void HearResults() {
        Services->Network->RegisterHandler(Bind([this](const Ref<Shared::Messages::MatchCompleted>& result) {
            Result = result;
            Services->Player->SetLastMatchResult(result);
        }));
    }
    void LoadLane() {
        Scenes::LoadAdditive(Game::Constants::GAME_VISUAL_SCENE_NAME);
        const auto load = Scenes::LoadAdditive(Game::Constants::GAME_SCENE_NAME);
        World.RunUntil([&] { return load->IsDone(); }, 10);
        Scene = load->Loaded()->FindOnRoots<Game::ObjectHolder>();
        UISystem::CreateRootPanel();
    }

    TemporaryFolder Folder;
    Runtime World;
    Ref<ServerNextDoor> Server = Make<ServerNextDoor>(Folder.Path);
    Ref<Client::Services> Services = Make<Client::Services>();
    Handle<Game::ObjectHolder> Scene;
    Ref<Shared::Messages::MatchCompleted> Result;
};
