#pragma once

#include <gtest/gtest.h>

#include <deque>

#include "common/services.h"
#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "foundation/resources/resource_system.h"
#include "integrations/client_analytic.h"
#include "match_rules/records/player_shared_model.h"
#include "model/configs/config_set.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "progression/leagues/league_module.h"
#include "progression/quests/quest_module.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/profile.h"
#include "server/world.h"
#include "support/server_next_door.h"
#include "support/temporary_folder.h"
#include "ui/framework/windows/root_panel.h"
#include "ui/framework/windows/windows_pool.h"

/// The menu's services on a screen of 1080 × 1920, for a player whom the server has just met.
class MenuWorld : public testing::Test {
protected:
    MenuWorld() {
        Client::ResourceSystem::Initialize();
        Interface::Current().SetScreenSize({1080, 1920});
        UISystem::CreateRootPanel();
        Services->Configs = ConfigsOfContent();
        Services->Templates = Make<Client::EntityTemplatesHolder>();
        Services->Templates->Setup();
        Services->Player = Make<Client::PlayerData>(Services->Templates);
        Services->Network = Make<Client::Network::Handler::NetworkLayer>();
        Services->Network->SetRouter(Line);
        Services->Network->OnPlayerChanged.Attach(Bind<&Client::PlayerData::UpdateComponents>(Services->Player));
        LogIn();
        Services->Quests = Make<Client::QuestModule>(Services);
        Services->Leagues = Make<Client::LeagueModule>(Services->Player, Services->Network);
    }

    /// Sends the request and takes over what its answer says has changed.
    template <class Response>
    Ref<Response> Ask(const Ref<Shared::Messages::BaseMessage>& request) {
        return Line->Ask<Response>(request);
    }

    void Run(float seconds) {
        constexpr float Frame = 1.0f / 60;
        for (float passed = 0; passed < seconds; passed += Frame) {
            Line->Deliver();
            Game.RunFrame(Frame);
        }
    }

    /// What is on its way never arrives, and the client logs in again. Then it repeats its latest request, or has to
    /// give it up, since the line had gone on to others, and asks for something else first.
    void BreakLine(bool repeats) {
        const auto unanswered = Line->Answers().empty() ? nullptr : Line->LastSent;
        Line->Answers().clear();
        Services->Network->OnReconnect.Raise();
        if (!repeats) Services->Network->OnAnswersLost.Raise();
        LogIn();
        IsRepeating = true;
        if (repeats && unanswered) Line->RouteSendedMessage(unanswered);
        if (!repeats) Line->RouteSendedMessage(Make<Shared::Messages::PlayerStateRequest>());
        IsRepeating = false;
    }

    template <class T>
    static Ref<T> Open() {
        return WindowsPool::Instance().GetActiveController<T>();
    }

    TemporaryFolder Folder;
    Runtime Game;
    Ref<ServerNextDoor> Line = Make<ServerNextDoor>(Folder.Path);
    Ref<Client::Services> Services = Make<Client::Services>();
    bool IsRepeating = false;    // the server answers what it has answered before

private:
    void LogIn() {
        auto login = Make<Shared::Messages::AuthMessageRequest>();
        login->AuthTokens = {Make<Shared::Messages::AuthToken>()};
        login->AuthTokens[0]->AuthTokenId = "a phone";
        Services->Player->SetPlayerModel(Ask<Shared::Messages::AuthMessageResponse>(login)->Player);
    }
};
