/*
 * Sends every kind of record that can be reached from the listed root types through the binary
 * format and through JSON, and expects the same bytes afterwards. The record tables drive it, so a
 * new type joins the test as soon as a root leads to it. Records are compared by their packed
 * form, which spares them a comparison of their own.
 */
#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "engine/core/type_name.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_rules/records/short_player_data.h"
#include "model/configs/base_config.h"
#include "model/configs/match/pin_layouts.h"
#include "protocol/envelope/base_message.h"
#include "protocol/messages/achievements.h"
#include "protocol/serializer/compression.h"
#include "random_record.h"
#include "wire_text.h"

using namespace Kesh::Pylk::Serializer;

namespace {

std::vector<std::uint8_t> Write(const Engine::RecordTable& table, const Object* record) {
    return CompressValue(Pack(table, record));
}

Ref<Object> Read(const Engine::RecordTable& table, std::span<const std::uint8_t> bytes) {
    // The unpacker reads from the bytes that plain holds, so plain has to outlive it.
    const PlainValue plain(bytes);
    Unpacker in(plain.Bytes());
    return ReadReferred(in, table);
}

}    // namespace

TEST(AllRecords, ComeBackAsTheyWereWritten) {
    const auto records = ReachableFrom({
        &Engine::TableOf<Shared::Messages::BaseMessage>(),
        &Engine::TableOf<Shared::Messages::Configs::BaseConfig>(),
        &Engine::TableOf<Shared::Messages::ReplayRecording::RecordedReplay>(),
        &Engine::TableOf<Shared::Messages::Models::ReplayCommandList>(),
        &Engine::TableOf<Shared::Messages::Models::ReplayFrameList>(),
        &Engine::TableOf<Shared::Messages::Models::ReplayBallList>(),
        &Engine::TableOf<Shared::Messages::Models::PlayerBallsData>(),
        &Engine::TableOf<Shared::Messages::Configs::PinTypeConfig>(),
        &Engine::TableOf<Shared::Messages::Achievement>(),
        &Engine::TableOf<Shared::Messages::Quests::Template::QuestTemplateBase>(),
    });
    std::size_t count = 0;
    for (const Engine::RecordTable* table : records) {
        // A table without Make cannot build a record to test.
        if (!table->Make) continue;
        SCOPED_TRACE(TypeName(*table->Type));
        ++count;
        // The running number is the seed, so a failure comes back with the same values as long as
        // the list of types is unchanged.
        RandomRecord random(count);
        for (int round = 0; round < 5; ++round) {
            Ref<Object> record = Ref<Object>::Adopt(table->Make());
            // Round 0 keeps the record as it was made, which covers defaults and empty fields.
            if (round > 0) random.Fill(*table, record.Get());
            const std::vector<std::uint8_t> bytes = Write(*table, record.Get());
            EXPECT_EQ(ToHex(Write(*table, Read(*table, bytes).Get())), ToHex(bytes));

            const std::string json = Engine::WriteJson(*table, record.Get());
            Ref<Object> fromJson = Ref<Object>::Adopt(table->Make());
            // Unknown keys are refused, so a name that is written but not read shows up as an
            // error.
            Engine::ReadJson(json, *table, fromJson.Get(), Engine::UnknownKeys::Refuse);
            EXPECT_EQ(ToHex(Write(*table, fromJson.Get())), ToHex(bytes)) << json;
        }
    }
}
