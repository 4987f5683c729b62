#include "model/progression/emoji_chat.h"

#include "engine/core/start_empty.h"
namespace Shared::Messages::EmojiChat {
namespace {

/// A missing list counts as an empty one.
template <class T, class Member, class Value>
Ref<T> First(const List<Ref<T>>& rows, Member T::*member, const Value& value) {
    for (const Ref<T>& row : rows.OrEmpty())
        if ((*row).*member == value) return row;
    return nullptr;
}

}    // namespace

Ref<BotReaction> BotProfile::GetReaction(const EventTrigger& trigger) const {
    return First(Reactions, &BotReaction::TriggerId, trigger.Id);
}

EmojiConfig::EmojiConfig() {
    StartEmpty(EventTriggers);
    StartEmpty(Emojis);
    StartEmpty(BotProfiles);
}

Ref<EventTrigger> EmojiConfig::GetTrigger(EventType eventType) const {
    return First(EventTriggers, &EventTrigger::Event, eventType);
}
Ref<Emoji> EmojiConfig::GetEmoji(const Text& id) const { return First(Emojis, &Emoji::Id, id); }

bool EmojiConfig::IsValid(const IConfigProvider*, std::string& errorMessage) const {
    errorMessage.clear();
    for (const auto& profile : BotProfiles.OrEmpty()) {
        for (const auto& reaction : profile->Reactions.OrEmpty()) {
            std::string missing;
            for (const Text& id : reaction->AvailableEmojis.OrEmpty())
                if (!GetEmoji(id)) missing += (missing.empty() ? "" : ",") + id.OrEmpty();
            if (!missing.empty())
                errorMessage += "Missing emojis in reaction " + reaction->Id.OrEmpty() +
                                ". Add to emoji visual config: " + missing + " \n";
            if (!First(EventTriggers, &EventTrigger::Id, reaction->TriggerId))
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
