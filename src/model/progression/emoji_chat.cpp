/*
 * Finds the bot's reaction to a match event and checks that the emoji lists fit together. An event
 * type leads to a trigger, the trigger's id to a reaction in a bot's profile, and the reaction to
 * emoji ids that GetEmoji resolves. IsValid follows the same links and collects every broken one.
 */
#include "model/progression/emoji_chat.h"

#include "model/configs/find.h"

namespace Shared::Messages::EmojiChat {

using Configs::FindRow;

Ref<BotReaction> BotProfile::GetReaction(const EventTrigger& trigger) const {
    return FindRow(Reactions.OrEmpty(), &BotReaction::TriggerId, trigger.Id);
}

Ref<EventTrigger> EmojiConfig::GetTrigger(EventType eventType) const {
    return FindRow(EventTriggers.OrEmpty(), &EventTrigger::Event, eventType);
}
Ref<Emoji> EmojiConfig::GetEmoji(const Text& id) const { return FindRow(Emojis.OrEmpty(), &Emoji::Id, id); }

bool EmojiConfig::IsValid(const IConfigProvider*, std::string& errorMessage) const {
    // Must start empty, since the result is judged by whether anything was written here.
    errorMessage.clear();
    for (const auto& profile : BotProfiles.OrEmpty()) {
        for (const auto& reaction : profile->Reactions.OrEmpty()) {
            std::string missing;    // each after a comma
            // Each missing id adds a comma and itself, so a and b give ",a,b"; substr(1) below
            // then leaves "a,b".
            for (const Text& id : reaction->AvailableEmojis.OrEmpty())
                if (!GetEmoji(id)) missing += "," + id.OrEmpty();
            if (!missing.empty())
                errorMessage += "Missing emojis in reaction " + reaction->Id.OrEmpty() +
                                ". Add to emoji visual config: " + missing.substr(1) + " \n";
            // Checked even when emojis are missing, so one run reports both faults of a reaction.
            if (!FindRow(EventTriggers.OrEmpty(), &EventTrigger::Id, reaction->TriggerId))
                errorMessage += "Missing trigger in reaction " + reaction->Id.OrEmpty() +
                                ". Add to triggers config: " + reaction->TriggerId.OrEmpty() + " \n";
        }
    }
    return errorMessage.empty();
}

}    // namespace Shared::Messages::EmojiChat

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::EmojiChat;
RECORDS((EventTrigger), (Emoji), (BotReaction), (BotProfile), (EmojiConfig, BaseConfig))
