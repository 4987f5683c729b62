#include <gtest/gtest.h>

#include "engine/core/json.h"
#include "foundation/collections/limited_size_dictionary.h"
#include "foundation/collections/list_with_index.h"
#include "foundation/collections/serializable_dictionary.h"

namespace Bowling {

struct Asset {
    FIELDS((Name, Text), (Size, int))
    Text Key() const { return Name; }
};
struct AssetIndex : ListWithIndex<Text, Asset> {
    using ListWithIndex::ListWithIndex;
};

std::string Sizes(const AssetIndex& index) {
    std::string text;
    for (const Asset& asset : index) text += *asset.Name + std::to_string(asset.Size) + " ";
    return text;
}

TEST(ListWithIndex, KeepsOrderAndFindsTheLastOfEqualKeys) {
    AssetIndex index({{"a", 1}, {"b", 1}, {"a", 2}});
    EXPECT_EQ(index["a"].Size, 2);
    EXPECT_FALSE(index["c"].Name.Has());

    index.Add({"b", 9});    // there already
    index.Add({"c", 3});
    EXPECT_EQ(Sizes(index), "a1 b1 a2 c3 ");

    index.Remove("a");
    EXPECT_EQ(Sizes(index), "b1 c3 ");
    EXPECT_THROW(index.Add({}), AbsentError);
}

TEST(ListWithIndex, MergeReplacesWhatTheFirstHolds) {
    AssetIndex first({{"a", 1}, {"b", 1}, {"c", 1}}), second({{"b", 2}, {"d", 2}});
    EXPECT_EQ(Sizes(*AssetIndex::MergeOverwrite(&first, &second)), "a1 c1 b2 ");
    EXPECT_EQ(AssetIndex::MergeOverwrite<AssetIndex>(nullptr, &second), &second);
}

TEST(LimitedSizeDictionary, ForgetsTheEntryAddedEarliest) {
    LimitedSizeDictionary<int, int> cache(3);
    for (int key : {1, 2, 3, 4}) cache.Add(key, key * 10);
    EXPECT_FALSE(cache.ContainsKey(1));
    EXPECT_EQ(cache[2], 20);    // reading does not save it
    EXPECT_THROW(cache.Add(2, 0), Error);

    EXPECT_TRUE(cache.Remove(3));
    cache.Add(5, 50);
    cache.Add(6, 60);
    EXPECT_FALSE(cache.ContainsKey(2));
    EXPECT_EQ(cache.Count(), 3u);
    EXPECT_THROW(cache[2], Error);
}

TEST(ListWithIndex, IsFoundAgainAfterReading) {
    const auto index = FromJson<AssetIndex>(R"({"values":[{"Name":"a","Size":1},{"Name":"b","Size":2}]})");
    EXPECT_EQ((*index)["b"].Size, 2);
    EXPECT_EQ(ToJson(*index), R"({"values":[{"Name":"a","Size":1},{"Name":"b","Size":2}]})");
}

TEST(SerializableDictionary, ComesBackFromXml) {
    const SerializableDictionary<std::string, Text> texts{
        {"", " "}, {"a <b>\n", "\"&\""}, {"none", nullptr}, {"empty", ""}};
    SerializableDictionary<std::string, Text> again;
    again.ReadXml(texts.WriteXml());
    EXPECT_EQ(again, texts) << texts.WriteXml();

    SerializableDictionary<int, bool> switches;
    switches.ReadXml("<dictionary/>");
    EXPECT_TRUE(switches.empty());
    const std::string item = "<item><key>7</key><value>true</value></item>";
    switches.ReadXml("<dictionary>" + item + "</dictionary>");
    EXPECT_TRUE(switches[7]);
    for (const std::string& wrong : {item, item + "x", "<dictionary>" + item + "</dictionary>",
                                     std::string("<dictionary><item><key>8</key></item></dictionary>"),
                                     std::string("<dictionary><item><key>x</key><value>1</value></item></dictionary>")})
        EXPECT_THROW(switches.ReadXml(wrong), Error) << wrong;
}

}    // namespace Bowling

using namespace Bowling;
using AssetIndexBase = ListWithIndex<Text, Asset>;
RECORDS((Asset), (AssetIndexBase), (AssetIndex, AssetIndexBase))
