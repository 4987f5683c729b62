#pragma once

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>

#include <algorithm>
#include <vector>

#include "match_rules/records/player_shared_model.h"
#include "model/economy/placement_templates.h"
#include "model/entities/base_entity.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/cheats.h"
#include "protocol/messages/shop.h"
#include "protocol/messages/warp_time.h"
#include "server/world.h"
#include "support/temporary_folder.h"

/// A player who talks to the server without a socket between them.
class ServerWorld : public testing::Test {
protected:
    ServerWorld() {
        Me = Ask<Shared::Messages::AuthMessageResponse>(LogIn())->Player;
        World.HasDevelopers = true;    // from now on: the player is a common one who may cheat
    }

    static Ref<Shared::Messages::AuthMessageRequest> LogIn() {
        auto login = Make<Shared::Messages::AuthMessageRequest>();
        login->AuthTokens = {Make<Shared::Messages::AuthToken>()};
        login->AuthTokens[0]->AuthTokenId = "a phone";
        return login;
    }

    std::vector<Ref<Shared::Messages::BaseMessage>> Send(const Ref<Shared::Messages::BaseMessage>& request) {
        request->RequestId = ++LastId;
        std::vector<Ref<Shared::Messages::BaseMessage>> answers;
        for (const auto& packet : World.Receive(Connection, ::Server::Serializer().Serialize(request)))
            answers.push_back(::Server::Serializer().Deserialize(packet));
        return answers;
    }
    /// The answer; what it says has changed is taken over as the client does.
    template <class Response>
    Ref<Response> Ask(const Ref<Shared::Messages::BaseMessage>& request) {
        const auto answer = Send(request).front().As<Response>();
        if (const auto delta = answer.template As<Shared::Messages::DeltaResponse>())
            for (const auto& component : delta->ChangedComponents.OrEmpty()) Me->SetComponent(component);
        return answer;
    }
    Shared::Messages::ErrorType Refused(const Ref<Shared::Messages::BaseMessage>& request) {
        const auto answer = Send(request).front();
        return answer->Error ? answer->Error->Type : Shared::Messages::ErrorType::Ok;
    }
    template <class T>
    Ref<T> Mine() const {
        return Me->GetComponent<T>();
    }
    void Pass(const char* time) {
        auto warp = Make<Shared::Messages::Testing::WarpTimeRequest>();
        warp->TimeSpanString = time;
        Ask<Shared::Messages::Testing::WarpTimeResponse>(warp);
    }
    /// Gives what the client is to show for the advertisement.
    Ref<Shared::Messages::Entities::BaseEntity> Watch(Shared::Messages::Placements::Configs::PlacementId place) {
        const auto packet = World.PayForAd(Me->PlayerId, static_cast<std::int32_t>(place)).front();
        const auto push =
            ::Server::Serializer().Deserialize(packet).As<Shared::Messages::AdPlacementRewardReceivedResponse>();
        for (const auto& component : push->ChangedComponents) Me->SetComponent(component);
        return push->Reward;
    }
    void BecomeRich() {
        auto gold = Make<Shared::Messages::CheatGoldRequest>();
        gold->AddGold = 10'000;
        Ask<Shared::Messages::CheatGoldResponse>(gold);
        auto silver = Make<Shared::Messages::CheatSilverRequest>();
        silver->AddSilver = 1'000'000;
        Ask<Shared::Messages::CheatSilverResponse>(silver);
    }

    /// No file can grow beyond so many bytes.
    static void FillDisk(rlim_t room = 0) {
        signal(SIGXFSZ, SIG_IGN);    // writing fails, then
        rlimit length{};
        getrlimit(RLIMIT_FSIZE, &length);
        length.rlim_cur = std::min(room, length.rlim_max);
        setrlimit(RLIMIT_FSIZE, &length);
    }
    static void EmptyDisk() { FillDisk(RLIM_INFINITY); }

    TemporaryFolder Folder;
    ::Server::World World{CONTENT_FOLDER, Folder.Path};
    ::Server::Connection Connection;
    std::int32_t LastId = 0;
    Ref<Shared::Messages::Models::PlayerSharedModel> Me;
};
