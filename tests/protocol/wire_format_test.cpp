/*
 * Holds the binary format to fixed bytes, written as hexadecimal text. Packed gives the form
 * before compression, which the WireFormat tests compare with literal MessagePack digits, while
 * reading goes through ISerializer: Decompress for a named type, Deserialize for a message. The
 * Compression tests take small messages through Serialize and Deserialize and check where blocks
 * begin and how they may be divided.
 */
#include <gtest/gtest.h>

#include "match_rules/records/match_data.h"
#include "match_rules/records/player_attributes.h"
#include "match_rules/records/player_components.h"
#include "match_rules/records/player_shared_model.h"
#include "match_rules/records/replay_turn_data.h"
#include "match_rules/records/throw_data.h"
#include "model/configs/match/replay_selection.h"
#include "model/configs/match/throw_tuning.h"
#include "model/configs/template_configs.h"
#include "model/economy/placements.h"
#include "model/entities/items.h"
#include "model/entities/offers.h"
#include "model/progression/quests.h"
#include "protocol/messages/achievements.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/config_delivery.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/quests.h"
#include "protocol/messages/shop.h"
#include "protocol/messages/warp_time.h"
#include "protocol/serializer/serializer.h"
#include "wire_text.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::Models::Attributes;
using namespace Shared::Messages::Testing;

namespace {

/// A new record with some members set.
template <class T, class Fill>
Ref<T> With(Fill fill) {
    auto record = Make<T>();
    fill(*record);
    return record;
}

// Its packed form, 93 bytes as a message, is also what the blocks in AnyDivisionIntoBlocksIsRead
// unfold to, so a change here needs new digits there as well.
Ref<AuthMessageRequest> Login() {
    return With<AuthMessageRequest>([](auto& r) { r.Version = "1.0"; });
}
Ref<GetQuestRewardRequest> Claim(const char* quest) {
    return With<GetQuestRewardRequest>([&](auto& r) { r.QuestId = quest; });
}
// The text alone is set; the packed record also holds the span computed from it, so 1.02:00:00
// comes out as 936,000,000,000 ticks, which is 93,600 seconds of ten million each.
Ref<WarpTimeRequest> Warp(const char* span) {
    return With<WarpTimeRequest>([&](auto& r) { r.TimeSpanString = span; });
}

// Gives the record types plain functions of one signature, which a table of cases can hold as
// pointers. The result is dropped, since the caller waits for the exception.
template <class T>
void ReadAs(const std::vector<std::uint8_t>& bytes) {
    ISerializer::Create()->Decompress<T>(bytes);
}

}    // namespace

// The server and the stored files fix every byte.
TEST(WireFormat, RecordsAreWrittenAsTheServerReadsThem) {
    // The static type handed to Packed decides the outcome: Login() alone is a map of seven, 87,
    // while the same record as a BaseMessage becomes 92 d2 00000001 and then that map, an array of
    // two that starts with the key as a full 32-bit integer. In the digits c0 is nil, c2 false and
    // ff is -1.
    const struct {
        const char* Name;
        std::string Written;
        std::string Expected;
    } cases[] = {
        {"a record is a map of all its members", Packed(Login()),
         "87aa41757468546f6b656e73c0b253746172745265706c617953657373696f6ec2a756657273696f6ea3312e30a9526571756573"
         "744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0"},
        {"a message has the key of its kind", Packed(Ref<BaseMessage>(Login())),
         "92d20000000187aa41757468546f6b656e73c0b253746172745265706c617953657373696f6ec2a756657273696f6ea3312e30a9"
         "526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0"},
        {"absent texts are nil", Packed(Ref<BaseMessage>(Make<MatchSyncRequest>())),
         "92d20000000786b252657175657374696e67506c617965724964c0b853686f756c644164644f70706f6e656e745265706c617973"
         "c2a9526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0"},
        {"answers start with request id 0", Packed(Ref<BaseMessage>(Make<SendClientInfoResponse>())),
         "92d20000008984a952657175657374496400a448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0"},
        {"a message without members of its own", Packed(Ref<BaseMessage>(Make<LeaveMatchRequest>())),
         "92d20000003584a9526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0"},
        {"an error by its number", Packed(With<ErrorResponse>([](auto& r) {
             r.RequestId = 7;
             r.Error = With<BaseError>([](auto& e) {
                 e.Type = ErrorType::MatchException;
                 e.Message = "Player is not in match";
             });
         })),
         "84a952657175657374496407a448617368c0a54572726f7282a74d657373616765b6506c61796572206973206e6f7420696e206d"
         "61746368a55f54797065cd7530b0526570726f64756365436f6e74657874c0"},
        {"members that start empty, and a union among them", Packed(Make<AchievementTemplate>()),
         "86a24964a0a44e616d65a0a744656c65746564c2af416368696576656d656e745479706500a9436f6e646974696f6e92d2000000"
         "0182a9436f6e646974696f6e00b74163686976656d656e74546172676574436f756e74657200b453636f72696e67506572696f64"
         "496e486f75727300"},
        {"a computed member", Packed(Ref<BaseMessage>(Warp("1.02:00:00"))),
         "92d20000007586ae54696d655370616e537472696e67aa312e30323a30303a3030ac5761727054696d655370616ecf000000d9ed"
         "f29000a9526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0"},
        {"a component of the player", Packed(Ref<IPlayerSharedComponent>(Make<PlayerSharedWallet>())),
         "92d20000000582a4476f6c6400a653696c76657200"},
        {"a member behind those of the base", Packed(Ref<BaseReproduceContext>(Make<AuthorizationReproduceContext>())),
         "92d20000000282a45365656400ab41625465737447726f757000"},
        {"a config", Packed(Ref<BaseConfig>(Make<AccessoryTemplateConfig>())),
         "92d20000000683a94163636573736f727990a448617368a474657374ac436f6e66696754617267657400"},
        {"bytes are a list of numbers in a list …", Packed(With<FallbackMatchData>([](auto& r) {
             r.Score = 9;
             r.DownKegs = {10, 200};
         })),
         "82a553636f726509a8446f776e4b656773920accc8"},
        {"… and one block in a block", Packed(With<ConfigListEntity>([](auto& r) {
             r.ConfigName = "RoomsConfig";
             r.Hash = "h";
             // Unlike the list above, this gets a binary header: c4, the length 03, then the raw
             // bytes.
             r.ConfigData = Bytes(std::vector<std::uint8_t>{1, 2, 3});
         })),
         "83aa436f6e6669674e616d65ab526f6f6d73436f6e666967a448617368a168aa436f6e66696744617461c403010203"},
        {"sixteen members", Packed(Ref<Quests::QuestBase>(Make<Quests::Quest>())),
         "92d200000001de0010a953706f6e736f724964c0a946616d654c6576656c00ac4475726174696f6e5479706500af457870697265"
         "54696d657374616d7000a24964c0aa54656d706c6174654964c0af436865737454656d706c6174654964c0b25175657374537461"
         "7441747472696275746500a5537461746500ad546172676574436f756e74657200af50726f6772657373436f756e74657200ae49"
         "6e697469616c436f756e74657200ac526577617264506f696e747300aa476f6c6452657761726400ac53696c7665725265776172"
         "6400a44e616d65c0"},
        {"a long key, and a computed member", Packed(Make<Placements::Placement>()),
         "86a2496400a953686f77734c65667400ac4e657874436f6f6c646f776e00d9204c617374436f6f6c646f776e43616c63756c6174"
         "696f6e54696d657374616d7000ac4175746f436f6f6c646f776ec2a743616e53686f77c2"},
        {"members by position", Packed(With<ReplayPositionData>([](auto& r) {
             r.ObjectType = ReplayObjectType::Ball;
             // Floats keep five bytes even for round values: 0.125 is ca3e000000 and 0 is
             // ca00000000. No member names are written, just arrays of three, 93.
             r.Position = {0, 0.125f, 0};
             r.Rotation = {0, 90, 0};
         })),
         "930a93ca00000000ca3e000000ca0000000093ca00000000ca42b40000ca00000000"},
        {"a map of components", Packed(With<PlayerSharedModel>([](auto& r) {
             r.PlayerId = "p1";
             r.Components.Set("PlayerSharedWallet", Make<PlayerSharedWallet>());
         })),
         "82aa436f6d706f6e656e747381b2506c6179657253686172656457616c6c657492d20000000582a4476f6c6400a653696c766572"
         "00a8506c617965724964a27031"},
    };
    for (const auto& c : cases) EXPECT_EQ(c.Written, c.Expected) << c.Name;
}

TEST(WireFormat, ValuesTakeTheirShortestFormAndComeBack) {
    // Checks both directions: the digits of the value must occur in the packed record, and reading
    // that record and packing it again must give the same text. The search knows no byte borders,
    // so callers with short values put the member's key in front.
    const auto expect = []<class T>(const char* value, const Ref<T>& holder) {
        const std::string packed = Packed(holder);
        EXPECT_NE(packed.find(value), std::string::npos) << packed;
        EXPECT_EQ(Packed(ISerializer::Create()->Decompress<T>(FromHex(packed))), packed);
    };
    // ae announces a text of 14 letters, a0 plus 14, and the digits after it spell the member's
    // name. The a9 that the loop appends starts the next key and so pins down the end of the
    // value: 127 must appear as 7fa9.
    const std::string silverKey = ToHex(std::vector<std::uint8_t>{0xae}) + "526571756972656453696c766572";
    // Numbers on both sides of each change of width: up to 127 the number is its own byte, then
    // cc, cd, ce and cf announce one, two, four and eight bytes. The last amount does not fit a
    // signed 64-bit integer.
    const struct {
        std::uint64_t Number;
        const char* Value;
    } amounts[] = {{127, "7f"},
                   {128, "cc80"},
                   {255, "ccff"},
                   {256, "cd0100"},
                   {65535, "cdffff"},
                   {65536, "ce00010000"},
                   {0xffffffff, "ceffffffff"},
                   {0x100000000, "cf0000000100000000"},
                   {1ull << 63, "cf8000000000000000"}};
    for (const auto& c : amounts)
        expect((silverKey + c.Value + "a9").c_str(),
               With<BuySilverForGoldRequest>([&](auto& r) { r.RequiredSilver = c.Number; }));

    const std::string earnedKey = "ab546f74616c4561726e6564";
    // Negative numbers change width elsewhere: -1 to -32 fit the single bytes ff to e0, then d0,
    // d1, d2 and d3 announce one, two, four and eight bytes. The suffix ll keeps the subtraction
    // from INT32_MIN from overflowing a 32-bit int.
    const struct {
        std::int64_t Number;
        const char* Value;
    } changes[] = {{-1, "ff"},
                   {-32, "e0"},
                   {-33, "d0df"},
                   {-128, "d080"},
                   {-129, "d1ff7f"},
                   {-32768, "d18000"},
                   {-32769, "d2ffff7fff"},
                   {INT32_MIN, "d280000000"},
                   {INT32_MIN - 1ll, "d3ffffffff7fffffff"}};
    for (const auto& c : changes)
        expect((earnedKey + c.Value).c_str(), With<LeagueChanges>([&](auto& r) { r.TotalEarned = c.Number; }));

    // A key of 32 letters, and sixteen members: one more than the shortest headers hold.
    expect("d9204c617374436f6f6c646f776e43616c63756c6174696f6e54696d657374616d7000", Make<Placements::Placement>());
    expect("de0010a953706f6e736f724964c0", Make<Quests::Quest>());

    const auto clock = [](DateTime time) {
        return With<ResetWarpTimeResponse>([&](auto& r) { r.CurrentTimeUTC = time; });
    };
    // A whole second from 1970 on takes four bytes: d6 with the extension type ff, then 65e66080,
    // which is 1,709,596,800 seconds.
    expect("d6ff65e66080", clock(DateTime::At(2024, 3, 5)));
    // Half a second more, in ticks of a ten-millionth. The eight bytes hold nanoseconds in the
    // upper 30 bits and seconds in the lower 34, so 500,000,000 shifted left by two shows as
    // 77359400.
    expect("d7ff7735940065e66080", clock(DateTime::At(2024, 3, 5) + TimeSpan{5'000'000}));
    // A time before 1970 needs the form of twelve bytes, four for the nanoseconds and eight for
    // signed seconds, here -62,135,596,800.
    expect("c70cff00000000fffffff1886e0900", clock(DateTime{}));
    expect("d92430663866616435622d643963622d343639662d613136352d373038363737323839353065",
           With<MatchCompleted>([](auto& r) { r.MatchId = *Guid::Parse("0F8FAD5B-D9CB-469F-A165-70867728950E"); }));
    expect("82a34b6579ca3f800000a556616c7565ca3f000000",
           With<StatConversionConfig>([](auto& r) { r.Speed = {{.Key = 1, .Value = 0.5f}}; }));
    expect(
        "8192d20000000a85ac53696c766572416d6f756e7400aa54656d706c6174654964c0a449636f6ec0a9536f72744f7264657200a4547970"
        "6500"
        "02",    // an item as the key of a map
        With<Entities::SpecialOfferItem>([](auto& r) { r.Items.Set(Make<Entities::SilverPackItem>(), 2); }));
}

TEST(WireFormat, ClockOffsetsAreReadAsTimeSpans) {
    // The number of parts decides their meaning: one is days, two are hours and minutes, four are
    // days to seconds, so 1:02:03:04 is 86400 + 7200 + 180 + 4. Blanks around the text are
    // ignored. An hour of 24, words or a fifth part give zero.
    const struct {
        const char* Text;
        std::int64_t Seconds;
    } cases[] = {
        {"1.02:00:00", 93600},
        {" -1.02:00:00 ", -93600},
        {"1", 86400},
        {"2:30", 9000},
        {"1:02:03:04", 93784},
        {"0:0:1.5", 1},
        {"24:00", 0},
        {"tomorrow", 0},
        {"", 0},
        {"99999999999", 0},
        {"10675199", 0},
        {"1:2:3:4:5", 0},
        {"1.2", 0},
    };
    // The division drops fractions, which makes 0:0:1.5 one second. The result is dereferenced for
    // unreadable texts too, so they must yield a zero span rather than none.
    for (const auto& c : cases)
        EXPECT_EQ(Warp(c.Text)->ParseTimeSpan()->Ticks / TimeSpan::TicksPerSecond, c.Seconds) << c.Text;
}

// Peers may order, leave out and add members, and encode numbers in any width.
TEST(WireFormat, ReadingIsLenientWhereTheServerMayChange) {
    const auto leave = [](std::int32_t id) -> Ref<BaseMessage> {
        return With<LeaveMatchRequest>([&](auto& r) { r.RequestId = id; });
    };
    // The input may use shorter widths than the writer, which spends five bytes on the key that
    // 920780 gives in one. A member spelled requestId is unknown, so RequestId keeps its initial
    // -1.
    const struct {
        const char* Name;
        const char* Bytes;
        Ref<BaseMessage> Expected;
    } cases[] = {
        {"a short key, no members", "920780", Make<MatchSyncRequest>()},
        {"an answer without request id has 0", "920880", Make<MatchSyncResponse>()},
        {"another letter case is another member", "923581a972657175657374496405", leave(-1)},
        {"the last of equal members counts", "923582a952657175657374496405a952657175657374496406", leave(6)},
        {"an unknown member is skipped whole", "923582a17881a179920181a17ac0a952657175657374496405", leave(5)},
        {"the base's key holds a further pair", "9200923580", leave(-1)},
        {"an unknown kind is none", "922c81a16101", nullptr},
        {"nil is none", "c0", nullptr},
    };
    const Ref<ISerializer> serializer = ISerializer::Create();
    for (const auto& c : cases)
        EXPECT_EQ(Packed(serializer->Deserialize(FromHex(c.Bytes))), Packed(c.Expected)) << c.Name;

    // What lies behind a message is left alone, also behind a kind that is skipped.
    std::size_t used = 0;
    // The message ends after six bytes, 922c81a16101, although its kind is unknown; the trailing
    // 05 must not be counted.
    EXPECT_FALSE(serializer->Deserialize(FromHex("922c81a1610105"), &used));
    EXPECT_EQ(used, 6u);

    // cd3039 is 12345, a number without a name in the enum. It is kept and not refused, and
    // EnumName then gives the digits.
    const auto error = serializer->Decompress<BaseError>(FromHex("81a55f54797065cd3039"));
    EXPECT_EQ(EnumName(error->Type), "12345");
    EXPECT_FALSE(error->Message.Has());
    const auto attribute =
        serializer->Decompress<PlayerAbstractAttribute>(FromHex("9200920182a556616c7565a176a44e616d65a16e"));
    EXPECT_EQ(attribute.As<StringAttribute>()->Value, "v");
    EXPECT_FALSE(serializer->Decompress<ThrowData>(FromHex("90"))->SelectedBall.Has());
}

TEST(WireFormat, WhatCannotBeReadIsToldAndTheNextReadIsFine) {
    const std::string union_ = "Invalid Union data was detected. Type:global::Shared.Messages.BaseMessage";
    const std::string deep = "exceeds the maximum depth allowed of 200.";
    const std::string cut = "The data ends before the value does.";
    const std::string block = "LZ4 block is corrupted, or invalid length has been given.";
    // Cause is searched for within the message and need not be the whole of it. In the range cases
    // cd0100 is 256, cd012c is 300 and ff is -1, each outside what its member can hold.
    const struct {
        const char* Name;
        void (*Read)(const std::vector<std::uint8_t>& bytes);
        std::string Bytes;
        std::string Cause;
    } cases[] = {
        {"nothing", ReadAs<BaseMessage>, "", cut},
        {"an empty pair", ReadAs<BaseMessage>, "90", union_},
        {"a pair of one", ReadAs<BaseMessage>, "9101", union_},
        {"a pair of three", ReadAs<BaseMessage>, "93078001", union_},
        {"a number above its member", ReadAs<AuthToken>, "8152c3f3bb333ccd74741da065b3986e5137", "range"},
        {"a negative number for an unsigned member", ReadAs<AuthToken>, "81e7e6ffe49c95801418a8a1d310c7de", "range"},
        {"a version above a byte", ReadAs<ReplayTurnData>, "91cd012c", "range"},
        {"a pair that may not be absent", ReadAs<BaseConfig>, "920281a5537065656491c0",
         "typecode is null, struct not supported"},
        {"a short identifier", ReadAs<BaseMessage>, "920c81a74d617463684964a178", "Unexpected length of string."},
        {"a text for a number", ReadAs<BaseMessage>, "923581a9526571756573744964a135", "Expected a number"},
        {"a key that is no text", ReadAs<BaseMessage>, "9235810505", "Expected a string"},
        {"pairs in pairs without end", ReadAs<BaseMessage>,
         [] {
             // Each 9200 opens a pair with key 0 and leads into the next, so the input asks for
             // 100,000 levels of nesting; the limit of 200 has to stop it before the stack runs
             // out.
             std::string pairs;
             for (int i = 0; i < 100'000; ++i) pairs += "9200";
             return pairs;
         }(),
         deep},
        {"four billion elements", ReadAs<ConfigListRequest>, "81ab436f6e6669674e616d6573ddffffffff", cut},
        {"a million records of a byte each", ReadAs<AuthMessageRequest>,
         [] {
             // dd000f4240 announces 1,000,000 elements, and the loop supplies them all as empty
             // maps. The data is complete, so the check for a premature end cannot catch it, and a
             // separate bound on memory must.
             std::string tokens = "81aa41757468546f6b656e73dd000f4240";
             for (int i = 0; i < 1'000'000; ++i) tokens += "80";
             return tokens;
         }(),
         "too much memory"},
        {"a text longer than the data", ReadAs<AuthToken>, "810f1a1829da2a72c4940768ce4ebe5a", cut},
        {"eight balls in a match", ReadAs<MatchData>, "92989090909090909090c2", "no more than seven"},
        {"a wrong length of a block", ReadAs<BaseMessage>, "92d46240c60000000450c0c0c0", block},
        {"a length that no such block can have", ReadAs<BaseMessage>, "92d762ce7fffffffc40250c0", block},
        {"an empty block", ReadAs<BaseMessage>, "92d46200c40100", "Output is empty."},
        {"a block that is cut short", ReadAs<BaseMessage>, "92d46240c600000042f03192d2", cut},
    };
    for (const auto& c : cases) {
        try {
            c.Read(FromHex(c.Bytes));
            // Reached when nothing was thrown; the remaining cases still run. An exception of
            // another type is not caught here and ends the test.
            ADD_FAILURE() << c.Name << " was read";
        } catch (const Kesh::Pylk::Serializer::SerializationError& error) {
            const std::string_view text = error.what();
            EXPECT_TRUE(text.starts_with("Failed to deserialize Shared.Messages.")) << text;
            EXPECT_NE(text.find(c.Cause), std::string::npos) << c.Name << ": " << text;
        }
        // Runs after each failed read, so that state left over from the failure would show up in
        // this short valid message.
        EXPECT_TRUE(ISerializer::Create()->Deserialize(FromHex("920780")).As<MatchSyncRequest>());
    }
}

TEST(Compression, StartsAtSixtyFourBytes) {
    const Ref<ISerializer> serializer = ISerializer::Create();
    // With five letters the message has 63 bytes, one under the limit, so Serialize must give the
    // plain form.
    EXPECT_EQ(ToHex(serializer->Serialize(Claim("abcde"))), Packed(Ref<BaseMessage>(Claim("abcde"))));

    const std::vector<std::uint8_t> compressed = serializer->Serialize(Claim("abcdef"));
    // One letter more makes 64: d462 is an extension of one byte, 40 the unpacked length, and c6
    // introduces the block with a four-byte length.
    EXPECT_TRUE(ToHex(compressed).starts_with("92d46240c6000000")) << ToHex(compressed);
    EXPECT_EQ(Packed(serializer->Deserialize(compressed)), Packed(Ref<BaseMessage>(Claim("abcdef"))));
}

TEST(Compression, AnyDivisionIntoBlocksIsRead) {
    // The same message of 93 bytes, 5d, in four layouts. The second splits it into 50 and 43
    // bytes, 32 and 2b, with both lengths ahead of the blocks; the third gives the block's size in
    // one byte, c45f, instead of four. The blocks hold plain literals: f04e stands for 15 + 78 =
    // 93 of them.
    const char* forms[] = {
        // one block
        "92d4625dc60000005ff04e92d20000000187aa41757468546f6b656e73c0b253746172745265706c617953657373696f6ec2a756"
        "657273696f6ea3312e30a9526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0",
        // two blocks
        "93d562322bc600000034f02392d20000000187aa41757468546f6b656e73c0b253746172745265706c617953657373696f6ec2a7"
        "56657273696f6ea3312ec60000002df01c30a9526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365"
        "436f6e74657874c0",
        // its length in another form
        "92d4625dc45ff04e92d20000000187aa41757468546f6b656e73c0b253746172745265706c617953657373696f6ec2a756657273"
        "696f6ea3312e30a9526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0",
        // an extension instead of an array
        "c76463d20000005df04e92d20000000187aa41757468546f6b656e73c0b253746172745265706c617953657373696f6ec2a75665"
        "7273696f6ea3312e30a9526571756573744964ffa448617368c0a54572726f72c0b0526570726f64756365436f6e74657874c0"};
    for (const char* form : forms) {
        std::vector<std::uint8_t> bytes = FromHex(form);
        const std::size_t size = bytes.size();
        // MessagePack assigns no meaning to this byte, so a reader that went past the message
        // would stumble over it.
        bytes.push_back(0xc1);    // another message's business
        std::size_t used = 0;
        EXPECT_EQ(Packed(ISerializer::Create()->Deserialize(bytes, &used)), Packed(Ref<BaseMessage>(Login()))) << form;
        EXPECT_EQ(used, size) << form;
    }
}
