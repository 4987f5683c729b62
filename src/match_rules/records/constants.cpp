/*
 * Holds the table that maps a set of standing pins, packed into one integer, to the name of the
 * split.
 */
#include "match_rules/records/constants.h"

namespace Shared::Messages::Constants {

// The comments count pins from 1, the bits from 0: 4-6-7-8-10 are bits 3, 5, 6, 7 and 9, so 8 + 32
// + 64 + 128 + 512 = 744. A key matches only that exact set. Keys must be unique, since the map
// keeps one entry for each. An empty name is still an entry, so test for presence by the iterator
// and not by the text.
const std::map<std::int32_t, std::string_view> SplitMap{
    {744, "Greek Church"},    // 4-6-7-8-10
    {872, "Greek Church"},    // 4-6-7-9-10
    {620, "Big Five"},        // 3-4-6-7-10
    {618, "Big Five"},        // 2-4-6-7-10
    {746, "Big Six"},         // 2-4-6-7-8-10
    {876, "Big Six"},         // 3-4-6-7-9-10
    {592, "Sour Apple"},      // 5-7-10
    {578, "Cocked Hat"},      // 2-7-10
    {580, "Cocked Hat"},      // 3-7-10
    {576, "Snake Eyes"},      // 7-10
    {616, "Big Four"},        // 4-6-7-10
    {66, "Baby Split"},       // 2-7
    {9, "Baby Split"},        // 1-4
    {33, "Baby Split"},       // 1-6
    {516, "Baby Split"},      // 3-10
    {258, "Baby Split"},      // 2-9
    {68, "Baby Split"},       // 3-7
    {6, "Side-by-Side"},      // 2-3
    {24, "Side-by-Side"},     // 4-5
    {48, "Side-by-Side"},     // 5-6
    {192, "Side-by-Side"},    // 7-8
    {384, "Side-by-Side"},    // 8-9
    {768, "Side-by-Side"},    // 9-10
    {548, ""},                // 3-6-10
    {640, ""},                // 8-10
    {80, ""},                 // 5-7
    {26, ""},                 // 2-4-5
    {52, ""},                 // 3-5-6
    {75, ""},                 // 1-2-4-7
    {549, ""},                // 1-3-6-10
    {40, ""},                 // 4-6
    {320, ""},                // 7-9
    {17, ""},                 // 1-5
    {130, ""},                // 2-8
    {260, ""},                // 3-9
    {528, ""},                // 5-10
};

}    // namespace Shared::Messages::Constants
