/*
 * Feeds text lines to a console without a screen and checks which command runs, with which
 * argument, and what is logged. Each test gets a fresh console; commands made by Add write their
 * id and parsed value into Ran, so an empty Ran means that nothing ran. Further tests cover the
 * order of the commands and a watched value whose owner has gone.
 */
#include "foundation/console/console.h"

#include <gtest/gtest.h>

#include "support/log_watch.h"

namespace {

using namespace Console;

class ConsoleTest : public testing::Test {
protected:
    Ref<::Console::Console> Line = Make<::Console::Console>(false, nullptr);
    std::string Ran;

    template <class T>
    void Add(const char* id) {
        // The callback keeps the id as a bare pointer, so callers must pass text that outlives the
        // command, such as a literal.
        Line->AddCommand(Make<ConsoleCommandWithArgument<T>>(
            id, "", Bind([this, id](T value) { Ran = Engine::Join(id, " ", value); })));
    }
};

TEST_F(ConsoleTest, RunsLines) {
    Add<std::int32_t>("AddGold");
    Add<float>("Speed");
    Add<std::string>("League");
    Line->AddCommand(Make<ConsoleCommand>("Reset", "", Bind([this] { Ran = "Reset"; })));

    // A single blank separates the words, so two blanks give an empty argument that can't be
    // parsed. Words beyond the needed ones are ignored, and 99999999999 doesn't fit into 32 bits.
    // An unknown id, also one in the wrong case, passes silently.
    const struct {
        const char *Text, *Ran, *Warning;
    } cases[] = {
        {"AddGold 5 more", "AddGold 5", ""},
        {"AddGold -5", "AddGold -5", ""},
        {"AddGold  5", "", "False int parce!"},
        {"AddGold 99999999999", "", "False int parce!"},
        {"AddGold", "", "Invalid argument count!"},
        {"addgold 5", "", ""},
        {"Speed 1.5", "Speed 1.5", ""},
        {"Speed -1", "", "False float parce!"},
        {"Speed 1,5", "", "False float parce!"},
        {"League Gold Two", "League Gold", ""},
        {"Reset now", "Reset", ""},
        {"", "", ""},
    };
    for (const auto& c : cases) {
        const LogWatch log;
        Ran.clear();
        Line->HandleCommandExecution(c.Text);
        EXPECT_EQ(Ran, c.Ran) << c.Text;
        const auto entries = log.Entries();
        EXPECT_EQ(entries.empty() ? "" : entries[0].Message, c.Warning) << c.Text;
    }
}

TEST_F(ConsoleTest, KeepsOneCommandAWordInOrder) {
    for (const char* id : {"b", "a", "B", "ab", "A", "b"}) Line->AddCommand(Make<ConsoleCommand>(id, ""));
    std::string ids;
    for (const auto& command : Line->Commands()) ids += command->Id + " ";
    // Sorting ignores case, but ids that differ in case remain separate commands; the second b is
    // dropped.
    EXPECT_EQ(ids, "a A ab b B ");
}

TEST_F(ConsoleTest, AWatchedValueOutlivesItsOwner) {
    struct Rack : Object {
        int Pins = 7;
    };
    Ref<Rack> owner = Make<Rack>();
    const auto command = Make<ConsoleCommand>("Pins", "");
    command->SetLiveValue(owner.Get(), [rack = owner.Get()] { return std::to_string(rack->Pins); });
    EXPECT_EQ(command->LiveValue(), "7");
    // The reader holds a raw pointer to the rack, so it must not be called once the rack is gone.
    // The 7 has to come from the last reading.
    owner = nullptr;
    EXPECT_EQ(command->LiveValue(), "7");
}

}    // namespace
