// What sets off a word in the chat of a match, and when the player may speak.

#include <gtest/gtest.h>

#include "engine/scene/runtime.h"
#include "engine/ui/interface.h"
#include "match_flow/chat/emoji_chat_module.h"
#include "support/server_next_door.h"

namespace {

using namespace Game;
using namespace Shared::Messages;
using namespace Shared::Messages::EmojiChat;
using Core::SlingshotThrowStatus;
using Models::FrameInfo;
using Models::ThrowInfo;
using Helper = InGameEmojiChatTriggerHelper;
using Result = Helper::CompletedState;

/// Every event is a sure cue; the one that comes first in their list is the most important.
Ref<EmojiConfig> CuesForAll() {
    auto config = Make<EmojiConfig>();
    for (const auto event : EnumValues<EventType>()) {
        auto trigger = Make<EventTrigger>();
        trigger->Event = event;
        trigger->Id = std::string(EnumName(event));
        trigger->TriggerChance = 1;
        trigger->Priority = static_cast<std::int32_t>(event);
        config->EventTriggers.Add(trigger);
    }
    return config;
}

class Chat : public testing::Test {
protected:
    Chat() {
        const auto configs = ConfigsOfContent();
        configs->Spare = [cues = CuesForAll(), others = configs->Spare](const std::string& name) {
            return name == "EmojiConfig" ? Ref<Configs::BaseConfig>(cues) : others(name);
        };
        Lane.BallSelectModule = Make<BallSelectModule>();
        Lane.EffectHelper = Make<ExtraEffectHelper>(ExtraEffectHelper::PlayerStats{}, nullptr);
        Cues = Make<Helper>(Lane);
        Cues->OnEventTriggered.Attach(Bind([this](const Text& id) { Cue = *id; }));
        Cues->Setup();
    }

    static FrameInfo Frame(std::initializer_list<std::pair<int, ThrowResult>> balls) {
        FrameInfo frame;
        std::size_t slot = 0;
        for (const auto& [pins, result] : balls)
            frame.Throws[slot++] = {pins, ThrowInfo::ThrowScoreType::CurrentFrame, result};
        return frame;
    }

    Runtime World;
    TurnParts Lane;
    Ref<Helper> Cues;
    std::string Cue;
};

TEST_F(Chat, TheMostImportantHappeningIsTheCue) {
    using Frames = Map<Text, std::vector<FrameInfo>>;
    const FrameInfo strike = Frame({{10, ThrowResult::Strike}});
    const auto choose = [&](const Text& ball) { Lane.BallSelectModule->OnBallSelected.Raise(ball); };
    const auto wait = [&](float seconds) { World.RunFor(seconds); };
    const struct {
        const char* Cue;
        bool IsPlayerTurn;
        std::function<void()> Happening;
    } cases[] = {
        {"game_start", true, [&] { Cues->OnGameStarted(); }},
        {"player_strike", true,
         [&] {
             Cues->OnThrowEnded(Frames{{"me", {strike, strike}}, {"other", {}}}, "me");
         }},
        {"opp_strike", false,
         [&] {
             Cues->OnThrowEnded(Frames{{"me", {}}, {"other", {strike}}}, "me");
         }},
        {"opp_1_pin", false,
         [&] {
             Cues->OnThrowEnded(Frames{{"other", {strike, Frame({{9, ThrowResult::AnyPin}})}}}, "me");
         }},
        {"player_spare", true,
         [&] {
             Cues->OnThrowEnded(Frames{{"me", {Frame({{7, ThrowResult::Split}, {3, ThrowResult::SpareAfterSplit}})}}},
                                "me");
         }},
        {"", true, [&] { choose("a"); }},
        {"player_ball_change", true, [&] { choose("a"), choose(nullptr), choose("b"); }},
        {"", false, [&] { choose("a"), choose("b"); }},
        {"", true, [&] { wait(14); }},
        {"player_long_turn", true, [&] { wait(15.5f); }},
        {"", false, [&] { wait(15.5f); }},
        {"player_luck", true, [&] { Lane.EffectHelper->SetExtraEffect(3, 0); }},
        {"chat_gg", true, [&] { Cues->OnPlayerEmoji("emoji_good_game"); }},
        {"post_player_win", true, [&] { Cues->OnGameResultShowed(Result::Win, 90, 20); }},
        {"post_player_70", true, [&] { Cues->OnGameResultShowed(Result::Draw, 90, 90); }},
        {"", true, [&] { Cues->OnGameResultShowed(Result::Draw, 50, 50); }},
    };
    for (const auto& c : cases) {
        Cues->Setup();
        Cues->PlayerStartTurn(c.IsPlayerTurn);
        Cue.clear();
        c.Happening();
        EXPECT_EQ(Cue, c.Cue);
    }
    Cues->ToPostgameState();
    Cues->OnPlayerEmoji("emoji_good_game");
    EXPECT_EQ(Cue, "post_chat_gg");
}

TEST_F(Chat, TheButtonKeepsOutOfTheWay) {
    const Ref<Canvas> page = SceneObject::Create("Page")->Add<Canvas>();
    const auto input = InGameEmojiChatPlayerInput::Add(page->Host(), {0, 0}, page->Host(), 1500);
    const auto output = InGameEmojiChatOutput::Add(page->Host(), {0, 0}, {0, 0});
    InGameEmojiChatModule chat(nullptr);
    chat.Prepare(input, output);
    const struct {
        const char* What;
        std::function<void()> Happening;
        bool IsLocked;
    } steps[] = {
        {"before the match", [&] { chat.SwitchInput(false); }, true},
        {"allowed, but not yet available", [&] { chat.SwitchEnabled(true); }, true},
        {"the match begins", [&] { chat.SwitchInput(true); }, false},
        {"a banner comes", [&] { chat.OnTurnNotifierLabelChanged(true); }, true},
        {"and goes", [&] { chat.OnTurnNotifierLabelChanged(false); }, false},
        {"the own rack opens", [&] { chat.OnBallSelectMenuSwitched(true); }, true},
        {"and closes", [&] { chat.OnBallSelectMenuSwitched(false); }, false},
        {"the opponent's rack opens", [&] { chat.SwitchPlayerState(false), chat.OnBallSelectMenuSwitched(true); },
         false},
        {"nobody to chat with", [&] { chat.SwitchEnabled(false), chat.SwitchInput(true); }, true},
    };
    for (const auto& step : steps) {
        step.Happening();
        EXPECT_EQ(input->IsLocked(), step.IsLocked) << step.What;
    }
}

}    // namespace
