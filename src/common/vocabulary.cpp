/*
 * Turns enum values into the words, tooltips and quest texts shown to the player. Most lookups
 * scan a small constant table and fall back to an empty text, the enum's own name or a bare "{0}"
 * when no row fits. Two texts are put together at run time: the Critical tooltip, which reads the
 * shared GameParameters, and the quests tied to a tour, whose number comes from the label's place
 * in its enum range. The other texts are literals, so views of them stay valid for the whole run.
 */
#include "common/vocabulary.h"

#include <charconv>
#include <cmath>
#include <iterator>

#include "common/game_parameters.h"
#include "engine/math/random.h"

namespace Game::Vocabulary {
namespace {

// One row of a lookup table. The key's type is a parameter, so a table of one enum cannot take a
// key of another by mistake.
template <class Key>
struct Entry {
    Key Type;
    std::string_view Name;
    // Left out in tables that have only names, such as BallTypes and EntityTitles.
    std::string_view Tooltip = "";
};

// The words differ from the enum in two rows: Stamina is shown as "luck" and Concentration as
// "focus".
constexpr Entry<PlayerStatTypes> PlayerStats[] = {
    {PlayerStatTypes::Accuracy, ACCURACY_STAT, "Higher Accuracy slows down the aiming pointer"},
    {PlayerStatTypes::Speed, SPEED_STAT, "How fast you get the ball rolling down the lane"},
    {PlayerStatTypes::Loft, LOFT_STAT,
     "Loft increases the impact force when the ball hits the pins, and a chance of a strike too!"},
    {PlayerStatTypes::Stamina, LUCK_STAT, "A chance of an unexpected gain! Last standing pins can fall down by luck"},
    {PlayerStatTypes::Concentration, FOCUS_STAT, "Higher Focus gives a better chance of a guaranteed perfect shot"},
};

// The Critical text ends in a space because GetBallStatTooltipMessage appends the percentage to
// it. The other rows are complete sentences.
constexpr Entry<BallStatTypes> BallStats[] = {
    {BallStatTypes::Power, POWER_STAT, "How hard the ball hits the pins. More powerful balls knock more pins down!"},
    {BallStatTypes::Trajectory, TRAJECTORY_STAT, "How much of the ball's trajectory line you see when aiming"},
    {BallStatTypes::Spin, SPIN_STAT, "Spin is able to make the ball curve and gain you Followers"},
    {BallStatTypes::Critical, CRITICAL_STAT, "Critical gives you a chance of getting "},    // and how much
};

// These words describe a ball, so they differ from the stat names: a Trajectory ball is "accurate"
// and a Spin ball "spinning".
constexpr Entry<BallCategory> BallTypes[] = {
    {BallCategory::Newbie, BALL_CATEGORY_NEWBIE},
    {BallCategory::Power, BALL_CATEGORY_POWER},
    {BallCategory::Trajectory, BALL_CATEGORY_TRAJECTORY},
    {BallCategory::Spin, BALL_CATEGORY_SPIN},
};

// A type without a row here is shown under its enum name, so a new EntityType still gets a text.
constexpr Entry<EntityType> EntityTitles[] = {
    {EntityType::Character, "Character"}, {EntityType::Shoes, "Shoes"},       {EntityType::Gloves, "Gloves"},
    {EntityType::Glasses, "Glasses"},     {EntityType::Accessory, "Amulets"}, {EntityType::Workout, "Activities"},
};

using Quest = QuestStatAttributeLabel;
// ForOne falls back to Name when a row gives only two values. SponsorSilverEarned does so and
// keeps its "{0}" even for a target of 1.
struct QuestWords {
    Quest Type;
    std::string_view Name, ForOne = Name;
};
// The GamesRoom and GamesWonRoom labels have no rows, as GetQuestDescriptionFormat builds their
// texts from ranges.
constexpr QuestWords QuestDescriptions[] = {
    {Quest::Strikes, "Make {0} strikes", "Make a strike"},
    {Quest::Spares, "Pick up {0} spares", "Pick up a spare"},
    {Quest::Splits, "Pick up {0} splits", "Pick up a split"},
    {Quest::Shots, "Make {0} shots", "Make a shot"},
    {Quest::Pins, "Shoot {0} pins", "Shoot a pin"},
    {Quest::SilverEarned, "Earn {0} Silver coins", "Earn a Silver coin"},
    {Quest::SilverSpent, "Spend {0} Silver coins", "Spend a Silver coin"},
    {Quest::GoldSpent, "Spend {0} Gold coins", "Spend a Gold coin"},
    {Quest::SponsorSilverEarned, "Earn {0} Silver coins with Sponsor bonus"},
    {Quest::FollowersEarned, "Earn {0} Followers", "Earn a Follower"},
    {Quest::Games, "Play {0} games", "Play a game"},
    {Quest::GamesWon, "Win {0} games", "Win a game"},
    {Quest::Cards, "Get {0} of any Cards", "Get any Card"},
    {Quest::CommonCards, "Get {0} Common Cards", "Get a Common Card"},
    {Quest::RareCards, "Get {0} Rare Cards", "Get a Rare Card"},
    {Quest::EpicCards, "Get {0} Epic Cards", "Get an Epic Card"},
    {Quest::BallCards, "Get {0} Balls Cards", "Get a Ball Card"},
    {Quest::NoballCards, "Get {0} Gear Cards", "Get a Gear Card"},
    {Quest::PerfectShots, "Make {0} Perfect shots", "Make a Perfect shot"},
    {Quest::SpinningShots, "Make {0} shots with a Spinning ball", "Make a shot with a Spinning ball"},
    {Quest::AccurateShots, "Make {0} shots with an Accurate ball", "Make a shot with an Accurate ball"},
    {Quest::PowerShots, "Make {0} shots with a Powerful ball", "Make a shot with a Powerful ball"},
    {Quest::Chests, "Open {0} of any Boxes", "Open any Box"},
    {Quest::Rating, "Earn {0} Rating points", "Earn a Rating point"},
    {Quest::UpgradesDone, "Upgrade any {0} items of the Inventory", "Upgrade any item of the Inventory"},
};

constexpr std::string_view ProfileJournalPhrases[] = {
    "Bowl like no one\nis watching!",
    "You don’t lose only\nif you don’t play.",
    "You have every\nreason to celebrate!",
    "You can't win\nif you don't play.",
    "Who’s got it\nbetter than you?",
    "I think\nfame suits you.",
    "Opponents come\nand go, you stay!",
    "Head up!\nYou’ll nail it\nnext time!",
    "Eat. Bowl. Sleep.\nRepeat!",
    "Just keep\ntaking chances.\nAnd having fun!",
    "It smells like\ngold in here!\nLet’s dig for it!",
    "You don't get lucky.\nYou make your\nown luck!",
    "Right, right,\nyou need to focus!\nKeep it up!",
    "You rock!",
    "You — like that!",
    "Who’s got it\nbetter than you?",
    "And who wants\nto settle for less\nthan ideal?",
    "Keep calm\nand roll the balls.",
    "Man, you’ll be\nqualified for the Olympics\nwith such stats!",
    "You play to win\nthe game. You play — to win\nthe game!",
    "Champions\nkeep playing until\nthey get it right.",
};

// Returns the first row with this key, or null. The return type follows the table's own row, so
// the same scan serves Entry and QuestWords. The pointer leads into the table and needs no
// release.
template <class Table, class Key>
auto Find(const Table& table, Key type) -> decltype(&table[0]) {
    for (const auto& entry : table)
        if (entry.Type == type) return &entry;
    return nullptr;
}
template <class Table, class Key>
std::string_view NameOf(const Table& table, Key type) {
    const auto* entry = Find(table, type);
    return entry ? entry->Name : "";
}

/// 0.15 is "+15%", 0.125 "+12.5%".
std::string SignedPercent(float fraction) {
    // Sixteen characters hold the shortest form of any float. to_chars writes no terminating zero,
    // so the text is cut at the returned end.
    char text[16];
    // Scaling by 1000, rounding and dividing by 10 keeps one decimal: 0.1234 becomes 123.4, then
    // 123, then 12.3. Rounding also drops the small error of a float such as 0.15.
    const float percent = std::round(std::abs(fraction) * 1000) / 10;
    const auto end = std::to_chars(text, std::end(text), percent).ptr;
    // The sign comes from the fraction, since percent is already absolute: -0.05 gives "-5%" and 0
    // gives "+0%".
    return (fraction < 0 ? "-" : "+") + std::string(text, end) + "%";
}

}    // namespace

// Holds just the three tutorial placements. The map is const, so it has no operator[]; a reader
// has to use find or at and reckon with a missing key.
const std::map<PlacementId, std::pair<std::string_view, std::string_view>> TUTORIAL_AD_OFFER_TITLE_MAP{
    {PlacementId::TutorialItem, {"FIRST GAME KIT", "Get geared for your first game!"}},
    {PlacementId::TutorialItem2, {"POWER YOUR BALL", "Get cards to perform better!"}},
    {PlacementId::TutorialItem3, {"POWER YOUR SHOES", "Get cards to perform better!"}},
};

std::string_view GetPlayerStatName(PlayerStatTypes stat) { return NameOf(PlayerStats, stat); }
std::string_view GetBallStatName(BallStatTypes stat) { return NameOf(BallStats, stat); }
std::string_view GetBallTypeName(BallCategory category) { return NameOf(BallTypes, category); }

std::string_view GetPlayerStatTooltipMessage(PlayerStatTypes stat) {
    const auto* entry = Find(PlayerStats, stat);
    return entry ? entry->Tooltip : "";
}

// Returns a string of its own, unlike its player counterpart, because the Critical text is
// assembled on each call.
std::string GetBallStatTooltipMessage(BallStatTypes stat) {
    const auto* entry = Find(BallStats, stat);
    if (!entry) return "";
    const std::string text(entry->Tooltip);
    if (stat != BallStatTypes::Critical) return text;
    // Read afresh each time, so a value changed by the server's config shows at once. The
    // parameters must be loadable here. With 0.2 the text ends in "getting +20% speed".
    return text + SignedPercent(GameParameters::Default()->CriticalEffectSpeedIncreasePercent) + " speed";
}

// The table is asked first and the tour ranges after it. "{0}" is left in place for the caller to
// fill in; a target of 1 picks the wording without a number where there is one.
std::string GetQuestDescriptionFormat(QuestStatAttributeLabel label, std::int64_t target) {
    const bool isOne = target == 1;
    if (const auto* entry = Find(QuestDescriptions, label)) return std::string(isOne ? entry->ForOne : entry->Name);
    const auto inTour = [label](Quest first, std::string_view text) {
        // The tour is the label's distance from the first of its range, plus one: GamesRoom_3 with
        // a target of 5 gives "Play {0} games in Tour 3". This holds only while the labels of a
        // range have consecutive values in rising order.
        return std::string(text) + " in Tour " + std::to_string(static_cast<int>(label) - static_cast<int>(first) + 1);
    };
    // Both ends are part of the range. A further room needs its label placed right after the last
    // one and this bound moved.
    if (label >= Quest::GamesRoom_1 && label <= Quest::GamesRoom_12)
        return inTour(Quest::GamesRoom_1, isOne ? "Play a game" : "Play {0} games");
    if (label >= Quest::GamesWonRoom_1 && label <= Quest::GamesWonRoom_12)
        return inTour(Quest::GamesWonRoom_1, isOne ? "Win a game" : "Win {0} games");
    return "{0}";
}

std::string GetTitleForEntityType(EntityType type) {
    const auto* entry = Find(EntityTitles, type);
    // EnumName serves types without a title, which is why the result is a string and not a view.
    return entry ? std::string(entry->Name) : EnumName(type);
}

std::string_view GetRandomProfileJournalPhrase() {
    // The bound is taken from the array, so phrases can be added or removed without a change here.
    return ProfileJournalPhrases[Random::Below(static_cast<int>(std::size(ProfileJournalPhrases)))];
}

}    // namespace Game::Vocabulary
