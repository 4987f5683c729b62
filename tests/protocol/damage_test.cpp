// Messages, configs and replays come from outside. Whatever happened to them on the way, reading ends in
// a record or in an error, and takes no more memory than a small multiple of what arrived.
//
// Every seed damages in its own way. Try many after a change of the reader, best with the sanitizers:
//     tests_protocol --gtest_filter='Damage.*' --gtest_shuffle --gtest_repeat=100

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <new>

#include "match_rules/records/match_data.h"
#include "match_rules/records/player_match_data.h"
#include "match_rules/records/recorded_replay.h"
#include "match_rules/records/replay_turn_data.h"
#include "model/configs/base_config.h"
#include "protocol/envelope/base_message.h"
#include "protocol/serializer/compression.h"
#include "protocol/serializer/serializer.h"
#include "random_record.h"
#include "wire_text.h"

namespace {
// Releasing memory does not lower the count, so a difference also shows what was taken and given
// back in between. Being per thread, it leaves out other threads.
thread_local std::size_t allocated = 0;    // bytes, of everything that was ever allocated
}

void* operator new(std::size_t size) {
    allocated += size;
    // malloc may return null for size 0, but operator new has to return a real pointer, so at
    // least one byte is asked for.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {

using namespace Kesh::Pylk::Serializer;
using namespace Shared::Messages;
using Data = std::vector<std::uint8_t>;

// Packed is not compressed. For messages and configs Table belongs to the base type, so reading
// has to find the actual type from the bytes.
struct Sample {
    const Engine::RecordTable* Table;
    Data Packed;
};

template <class T>
Sample SampleOf(const Ref<T>& record) {
    return {&Engine::TableOf<T>(), Pack(Engine::TableOf<T>(), record.Raw())};
}

Ref<ReplayRecording::RecordedReplay> AnyRecordedMatch() {
    // Takes whichever file the folder lists first. The folder must not be empty, as the iterator
    // is used without a check.
    const std::filesystem::directory_iterator folder(CONTENT_FOLDER "/server/recorded_matches");
    std::ifstream file(folder->path(), std::ios::binary);
    const Data bytes{std::istreambuf_iterator<char>(file), {}};
    return ISerializer::Create()->Decompress<ReplayRecording::RecordedReplay>(bytes);
}

/// Messages and configs of all kinds, and a recorded match in its parts.
std::vector<Sample> MakeSamples(std::uint64_t seed) {
    const auto serializer = ISerializer::Create();
    const auto replay = AnyRecordedMatch();
    Models::ReplayTurnData& turn = *replay->MatchData->Replays[0];
    const auto commands = serializer->Decompress<Models::ReplayCommandList>(turn.CommandsData);
    const auto frames = serializer->Decompress<Models::ReplayFrameList>(turn.FramesData);
    frames->List.Items().resize(10);    // small samples are hit where it hurts
    // Cleared only after the frames were unpacked above. They become a sample of their own, and
    // the replay stays small.
    turn.FramesData.Clear();
    replay->MatchData->Replays.Items().resize(1);

    std::vector<Sample> samples;
    RandomRecord random(seed);
    for (int i = 0; i < 200; ++i) {
        for (const auto* table : {&Engine::TableOf<BaseMessage>(), &Engine::TableOf<Configs::BaseConfig>()})
            samples.push_back({table, Pack(*table, random.Make(*table).Get())});
        // 50 of the 200 passes add these three, so they make up 150 of 550 samples and are hit
        // often enough.
        if (i % 4 == 0) samples.insert(samples.end(), {SampleOf(replay), SampleOf(commands), SampleOf(frames)});
    }
    return samples;
}

void Damage(Data& bytes, std::mt19937_64& random) {
    // Headers of every kind, and the numbers at the edges.
    static constexpr std::uint8_t codes[] = {0x00, 0x7f, 0x80, 0x8f, 0x90, 0x9f, 0xa0, 0xbf, 0xc0, 0xc4, 0xc6, 0xc7,
                                             0xca, 0xcb, 0xcf, 0xd3, 0xd4, 0xd9, 0xdb, 0xdc, 0xdd, 0xde, 0xdf, 0xff};
    for (auto times = random() % 4 + 1; times > 0 && !bytes.empty(); --times) {
        // Chosen anew on each pass, because erasing and inserting invalidate iterators.
        const auto first = bytes.begin() + static_cast<std::ptrdiff_t>(random() % bytes.size());
        // Covers one to nine bytes but stops at the end: with 3 bytes left, a length of 7 becomes
        // 3.
        const auto last = first + std::min<std::ptrdiff_t>(bytes.end() - first, random() % 9 + 1);
        switch (random() % 6) {
            case 0:
                *first ^= static_cast<std::uint8_t>(1 << random() % 8);
                break;
            case 1:
                *first = codes[random() % std::size(codes)];
                break;
            case 2:
                std::fill(first, last, 0xff);
                break;
            case 3:
                bytes.erase(first, last);
                break;
            case 4: {
                // A vector must not insert a range of its own elements, hence the copy.
                const Data again(first, last);
                bytes.insert(first, again.begin(), again.end());
                break;
            }
            // Cuts off the tail in one of eight such cases and otherwise does nothing, so some
            // samples arrive undamaged.
            default:
                if (random() % 8 == 0) bytes.erase(first, bytes.end());
        }
    }
}

/// What players and log lines ask of a replay that could be read.
void LookAt(const ReplayRecording::RecordedReplay& replay) {
    // The results are dropped. What counts is that each call returns or throws an Error, which the
    // test catches.
    const Models::MatchData& match = *replay.MatchData->MetaData->MatchData;
    match.GetScore();
    match.GetFamePoints();
    for (int frame = 0; frame < 5; ++frame) match.GetFrameInfoTill(frame, 2);
    replay.MatchData->GetMatchQuality();
    for (const auto& turn : replay.MatchData->Replays) turn->GetEndPinsUpIndices();
}

}    // namespace

TEST(Damage, EndsInARecordOrAnError) {
    // GoogleTest gives 0 here unless it shuffles, so a plain run repeats itself. Samples and
    // damage share the seed, which makes a failure reproducible.
    const auto seed = static_cast<std::uint64_t>(testing::UnitTest::GetInstance()->random_seed());
    const std::vector<Sample> samples = MakeSamples(seed);
    std::mt19937_64 random(seed);
    int readable = 0;
    for (int i = 0; i < 50'000; ++i) {
        const Sample& sample = samples[random() % samples.size()];
        const bool isCompressed = random() % 4 == 0;
        Data bytes = isCompressed ? CompressValue(sample.Packed) : sample.Packed;
        Damage(bytes, random);

        Ref<Object> record;
        // Starts as the size that arrived and grows to the unpacked size if decompression
        // succeeds, as that memory is needed rightly.
        std::size_t size = bytes.size();
        const std::size_t before = allocated;
        try {
            const PlainValue plain(bytes);
            size = std::max(size, plain.Bytes().size());
            Unpacker in(plain.Bytes());
            record = ReadReferred(in, *sample.Table);
        } catch (const Error&) {
        }
        // Holds for errors as well as for records. An input of 500 bytes may allocate less than
        // 15,000 in all, so a forged length cannot reserve a huge block.
        ASSERT_LT(allocated - before, 10'000 + 10 * size);
        if (!record) continue;

        ++readable;
        // Compared with a fresh packing and not with the damaged bytes, which may be readable and
        // still differ from what the writer produces. An Error here is not caught and fails the
        // test.
        const Data written = Pack(*sample.Table, record.Get());
        Unpacker again(written);
        ASSERT_EQ(ToHex(Pack(*sample.Table, ReadReferred(again, *sample.Table).Get())), ToHex(written));
        try {
            if (const auto replay = record.As<ReplayRecording::RecordedReplay>()) LookAt(*replay);
            if (const auto message = record.As<BaseMessage>()) message->ToString();
        } catch (const Error&) {
        }
    }
    // More than a tenth must still be readable, or the checks on records would hardly be
    // exercised.
    EXPECT_GT(readable, 5000);
}
