/*
 * Plays the console's user without a screen: a test raises the draw event with scripted widgets
 * that press a button or type a line and record what was drawn. A press changes the console's
 * state, and the tests usually look at the result in the following pass. Time is set by hand, so
 * the messages can be checked without waiting.
 */
#include "foundation/console/console_controller.h"

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/time.h"

namespace {

using namespace Console;

/// What is on the screen in one pass, and a finger that presses the first button with a text.
class ScriptedWidgets : public Engine::Widgets {
public:
    std::string Presses, Types;
    std::vector<std::string> Labels, Buttons;
    std::string Message_, Line;
    bool HasSelectedArgument = false;

    void Box(const Rect&) override {}
    void Label(const Rect&, std::string_view text) override { Labels.emplace_back(text); }
    void Message(const Rect&, std::string_view text) override { Message_ = text; }
    bool Button(const Rect&, std::string_view text, bool isEnabled) override {
        if (isEnabled) Buttons.emplace_back(text);
        // A disabled button is neither recorded nor pressed. Clearing the wish limits it to one
        // button per pass and lets Pass notice when none matched.
        if (!isEnabled || Presses != text) return false;
        Presses.clear();
        return true;
    }
    bool InputLine(const Rect&, std::string& text, bool selectsArgument) override {
        // A line break at the end of Types stands for the enter key. The rest replaces the text
        // once, as the exchange empties Types; with nothing typed the console's own text stays.
        const bool isEntered = Types.ends_with('\n');
        if (isEntered) Types.pop_back();
        if (!Types.empty()) text = std::exchange(Types, {});
        Line = text;
        HasSelectedArgument |= selectsArgument;
        return isEntered;
    }
};

class ConsoleControllerTest : public testing::Test {
protected:
    ScriptedWidgets Pass(const std::string& press = "", const std::string& type = "") {
        ScriptedWidgets widgets;
        widgets.Presses = press;
        widgets.Types = type;
        // Raising the event draws the console synchronously, so the widgets are filled when the
        // call returns.
        Engine::Widgets::OnDraw().Raise(widgets);
        EXPECT_EQ(widgets.Presses, "") << "there is no such button";
        return widgets;
    }

    Engine::Runtime Game;
    Ref<SceneObject> Root = SceneObject::Create("Director");
    // Declared after the runtime and the root object it uses, and therefore destroyed before them.
    Ref<::Console::Console> Line = Make<::Console::Console>(true, Root.Get());
};

TEST_F(ConsoleControllerTest, RunsWhatIsPickedAndTyped) {
    int gold = 0;
    const auto addGold = Make<ConsoleCommandWithArgument<std::int32_t>>("AddGold", "More money",
                                                                        Bind([&gold](int more) { gold += more; }));
    addGold->SetLiveValue(Root.Get(), [&gold] { return std::to_string(gold); });
    Line->AddCommand(addGold);

    EXPECT_EQ(Pass().Buttons, std::vector<std::string>{"►"});
    Pass("►");
    Pass("⇒");
    // Picking the command fills the line with its name and a placeholder, and asks for the
    // argument to be selected so that typing replaces it.
    const ScriptedWidgets picked = Pass();
    EXPECT_EQ(picked.Line, "AddGold <value>");
    EXPECT_TRUE(picked.HasSelectedArgument);
    Pass("Run", "AddGold 7");
    EXPECT_EQ(gold, 7);
    EXPECT_EQ(Pass().Line, "");
    // The enter key must do the same as Run: 7 + 5 = 12, and the line is emptied afterwards.
    Pass("", "AddGold 5\n");
    EXPECT_EQ(gold, 12);
    EXPECT_EQ(Pass().Line, "");

    Pass("◡");    // watched from now on, even when the command has gone
    Line->RemoveCommand(addGold);
    // Changed after the command was removed, so the label can show 9 only if the value is still
    // read live.
    gold = 9;
    EXPECT_EQ(Pass().Labels, std::vector<std::string>{"AddGold: 9"});
    Pass("◄");
    EXPECT_EQ(Pass().Buttons, std::vector<std::string>{"►"});
}

TEST_F(ConsoleControllerTest, ShowsMessagesOneAfterTheOther) {
    Line->ShowMessage("dropped while messages are off");
    Pass("►");
    // The button carries the current state as its text; pressing it switches the messages on.
    Pass("No message");
    Time::SetRealNow(100);
    Line->ShowMessage("one");
    Line->ShowMessage("two");
    // The first message is still there at 101.9 and replaced at 102.1, and the second lasts until
    // after 104. Each has its own two seconds or so, though both were queued at 100.
    const std::pair<double, const char*> shown[] = {
        {100, "one"}, {101.9, "one"}, {102.1, "two"}, {104, "two"}, {104.2, ""}};
    for (const auto& [seconds, text] : shown) {
        Time::SetRealNow(seconds);
        EXPECT_EQ(Pass().Message_, text) << seconds;
    }
}

}    // namespace
