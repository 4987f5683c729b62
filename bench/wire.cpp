// How fast records become bytes and back, as ratios to the LZ4 compression of the same bytes.

#include <lz4.h>
#include <time.h>

#include <algorithm>
#include <cstdio>
#include <functional>
#include <random>
#include <vector>

#include "model/configs/template_configs.h"
#include "model/entities/item_templates.h"
#include "model/entities/level_params.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/match.h"
#include "protocol/messages/profile.h"
#include "protocol/messages/quests.h"
#include "protocol/serializer/record_codec.h"

using namespace Kesh::Pylk::Serializer;
using namespace Shared::Messages;
using namespace Shared::Messages::Entities::Templates;

namespace {

double ThreadSeconds() {
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

struct Sample {
    const char* Name;
    const Engine::RecordTable& Table;
    std::vector<Ref<Object>> Records;
    std::vector<std::vector<std::uint8_t>> Packed;
    std::size_t Bytes = 0;
};

Sample MakeSample(const char* name, const Engine::RecordTable& table, std::vector<Ref<Object>> records) {
    Sample sample{name, table, std::move(records), {}, 0};
    for (const Ref<Object>& record : sample.Records) {
        Packer out;
        WriteReferred(out, table, record.Get());
        sample.Packed.emplace_back(out.Written().begin(), out.Written().end());
        sample.Bytes += out.Written().size();
    }
    return sample;
}

Sample Config() {
    std::mt19937 random;
    auto config = Make<Configs::BallTemplateConfig>();
    for (int ball = 0; ball < 150; ++ball) {
        auto entry = Make<BallTemplate>();
        entry->Id = "ball_template_" + std::to_string(ball);
        entry->Name = "Ball number " + std::to_string(ball * 7);
        entry->Icon = "Assets/Balls/" + std::to_string(ball);
        entry->LevelParams = List<Ref<BallLevelParam>>::Empty();
        for (int level = 0; level < 15; ++level) {
            const auto upTo = [&](std::uint32_t limit) { return static_cast<std::int32_t>(random() % limit); };
            auto param = Make<BallLevelParam>();
            param->Level = level;
            param->Weight = static_cast<float>(upTo(2000)) / 100;
            param->Trajectory = upTo(100);
            param->Spin = upTo(100);
            param->Critical = upTo(100);
            param->UpgradeCards = upTo(500);
            param->UpgradeSilver = upTo(100'000);
            param->UpgradeGold = upTo(200);
            param->EquipRate = upTo(10'000);
            param->Charisma = upTo(1000) / 10.0;
            entry->LevelParams.Add(param);
        }
        config->Ball.Add(entry);
    }
    return MakeSample("config", Engine::TableOf<Configs::BaseConfig>(), {config});
}

Sample Messages() {
    auto login = Make<AuthMessageRequest>();
    login->Version = "1.4.7";
    login->AuthTokens = {Make<AuthToken>()};
    login->AuthTokens[0]->AuthTokenId = "0f8fad5b-d9cb-469f-a165-70867728950e";
    auto search = Make<StartMatchRequest>();
    search->RoomID = 3;
    auto sync = Make<MatchSyncRequest>();
    sync->RequestingPlayerId = "5e2f8c1b7a";
    auto quest = Make<GetQuestRewardResponse>();
    quest->QuestId = "quest_17";
    quest->SilverReward = 1500;
    auto nick = Make<NickAvatarResponse>();
    nick->Nick = "Strike Anywhere";
    auto replay = Make<OpponentReplayRequest>();
    replay->RequestingPlayerId = "5e2f8c1b7a";
    return MakeSample("messages", Engine::TableOf<BaseMessage>(), {login, search, sync, quest, nick, replay});
}

struct Work {
    const char* Name;
    double Target;    // times the speed of LZ4
    std::function<void()> Run;
    std::vector<double> Seconds{};
};

double Median(std::vector<double> values) {
    std::nth_element(values.begin(), values.begin() + values.size() / 2, values.end());
    return values[values.size() / 2];
}

void Measure(const Sample& sample) {
    LZ4_stream_t* state = LZ4_createStream();
    std::vector<char> room(static_cast<std::size_t>(LZ4_compressBound(static_cast<int>(sample.Bytes))));
    Work works[] = {{"LZ4", 1,
                     [&] {
                         for (const auto& packed : sample.Packed) {
                             LZ4_resetStream_fast(state);
                             LZ4_compress_fast_continue(state, reinterpret_cast<const char*>(packed.data()),
                                                        room.data(), static_cast<int>(packed.size()),
                                                        static_cast<int>(room.size()), 1);
                         }
                     }},
                    {"write", 2,
                     [&] {
                         for (const Ref<Object>& record : sample.Records) {
                             Packer out;
                             WriteReferred(out, sample.Table, record.Get());
                         }
                     }},
                    {"read", 0.7, [&] {
                         for (const auto& packed : sample.Packed) {
                             Unpacker in(packed);
                             ReadReferred(in, sample.Table);
                         }
                     }}};
    const int repeats = static_cast<int>(2'000'000 / sample.Bytes) + 1;
    for (int round = 0; round < 41; ++round) {    // taking turns, so that a busy machine slows all alike
        for (Work& work : works) {
            const double start = ThreadSeconds();
            for (int i = 0; i < repeats; ++i) work.Run();
            work.Seconds.push_back(ThreadSeconds() - start);
        }
    }
    LZ4_freeStream(state);

    const double lz4 = Median(works[0].Seconds);
    std::printf("%s, %zu bytes on average\n", sample.Name, sample.Bytes / sample.Records.size());
    for (const Work& work : works) {
        const double seconds = Median(work.Seconds);
        std::printf("  %-6s %6.0f MB/s  %.2f times LZ4 (at least %.1f)\n", work.Name,
                    static_cast<double>(sample.Bytes) * repeats / seconds / 1e6, lz4 / seconds, work.Target);
    }
}

}    // namespace

int main() {
    Measure(Config());
    Measure(Messages());
}
