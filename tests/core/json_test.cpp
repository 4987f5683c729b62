#include "engine/core/json.h"

#include <gtest/gtest.h>

namespace JsonTest {

ENUM(Finish, std::int32_t, Matt, Glossy)

struct Part : Record {
    FIELDS((Size, float))
};
struct Sticker : Part {
    FIELDS((Words, Text))
};
struct Tray : Record {
    FIELDS((Name, Text), (Look, Finish), (Slots, std::uint8_t), (Parts, List<Ref<Part>>),
           (Prices, Map<Text, std::int64_t>), (Owners, Map<std::int32_t, Text>), (Spare, std::optional<std::int32_t>))
    Tray() { Slots = 6; }
};

}    // namespace JsonTest

using namespace JsonTest;

RECORDS((Part), (Sticker, Part), (Tray))
UNION(Part, (1, Sticker))

TEST(Json, FillsARecordThroughItsDescription) {
    const auto tray = FromJson<Tray>(
        "\xEF\xBB\xBF"
        R"({
        // how it looks in a hand-written file
        "Look": "Glossy", "Parts": [{"Size": 2}, {"kind": "Sticker", "Words": "Strike!"}],
        "Prices": {"gold": 9007199254740993}, "Owners": {"2": "Ann"}, "Spare": 3,
    }   // that is all
    )");
    EXPECT_FALSE(tray->Name.Has());
    EXPECT_EQ(tray->Look, Finish::Glossy);
    EXPECT_EQ(tray->Slots, 6);
    EXPECT_EQ(tray->Parts[0]->Size, 2);
    EXPECT_EQ(tray->Parts[1].As<Sticker>()->Words, "Strike!");
    EXPECT_EQ(*tray->Prices.Find("gold"), 9007199254740993);
    EXPECT_EQ(*tray->Owners.Find(2), "Ann");
    EXPECT_EQ(tray->Spare, 3);
}

TEST(Json, SaysWhereAFileIsWrong) {
    const struct {
        const char* Json;
        const char* Reason;
    } cases[] = {
        {R"({"Parts": [{"Size": 1}, {"Sise": 2}]})", "Parts[1].Sise: Part has no such member"},
        {R"({"Slots": 300})", "Slots: a whole number from 0 to 255 is expected"},
        {R"({"Owners": {"two": "Ann"}})", "Owners[two]: a whole number"},
        {R"({"Look": "Shiny"})", "Look: 'Shiny' is no value of this enumeration"},
        {R"({"Parts": [{"kind": "Lid"}]})", "Parts[0]: 'Lid' is no kind of Part"},
        {"{\n\"Name\": \"a\",\n\"Slots\" 4}", "JSON, line 3: "},
        {"{\"Name\": ", "JSON, line 1: "},
        {"{\n\"Slots\": 4 } }", "JSON, line 2: "},
    };
    for (const auto& c : cases) {
        try {
            FromJson<Tray>(c.Json);
            ADD_FAILURE() << "accepted " << c.Json;
        } catch (const Error& error) {
            EXPECT_EQ(std::string(error.what()).substr(0, std::string(c.Reason).size()), c.Reason);
        }
    }
    EXPECT_EQ(FromJson<Tray>(R"({"New": {"a": 1}, "Slots": 2})", Engine::UnknownKeys::Skip)->Slots, 2);
}
