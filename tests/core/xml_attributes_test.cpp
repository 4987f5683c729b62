/*
 * Checks that a record of plain fields is written as the attributes of one XML element and read
 * back from it.
 */
#include "engine/core/xml_attributes.h"

#include <gtest/gtest.h>

namespace XmlTest {

ENUM(Hand, std::int32_t, Left, Right)

struct Bowler : Record {
    FIELDS((Nick, Text), (Club, Text), (Throws, Hand), (IsMember, bool), (Average, float))
    static constexpr Engine::OtherKey OtherKey{"Nick", "nick-name"};
};

}    // namespace XmlTest

using namespace XmlTest;
RECORDS((Bowler))

TEST(XmlAttributes, HoldARecordOfPlainValues) {
    Bowler ann;
    ann.Nick = "Ann & \"Bob\"";
    ann.Throws = Hand::Right;
    ann.Average = 7.5f;
    const std::string xml = ToXmlAttributes(ann);
    // The empty Club is left out while a false IsMember is written. Nick goes under its other key,
    // with the ampersand and quotes escaped.
    EXPECT_EQ(xml,
              "<Bowler\n  nick-name=\"Ann &amp; &quot;Bob&quot;\"\n  Throws=\"Right\"\n  IsMember=\"false\"\n"
              "  Average=\"7.5\" />\n");

    Bowler back;
    // Club is not in the text, and reading leaves such a field as it was.
    back.Club = "stays";
    FromXmlAttributes(xml, back);
    EXPECT_EQ(back.Nick, ann.Nick);
    EXPECT_EQ(back.Club, "stays");
    EXPECT_EQ(back.Throws, Hand::Right);
    EXPECT_EQ(back.Average, 7.5f);
    // Single quotes and 1 for true are accepted, and an attribute without a field is passed over.
    FromXmlAttributes("<Bowler IsMember='1' Shoes='43'/>", back);
    EXPECT_TRUE(back.IsMember);

    for (const char* wrong : {"<Player/>", "<Bowler", "<Bowler Throws='Both'/>", "<Bowler Average='high'/>", ""})
        EXPECT_THROW(FromXmlAttributes(wrong, back), Error) << wrong;
}
