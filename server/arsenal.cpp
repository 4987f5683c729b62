// What the player owns and wears.

#include "match_rules/records/player_components.h"
#include "model/economy/arsenal_messages.h"
#include "model/entities/base_entity.h"
#include "model/progression/quest_templates.h"
#include "server/inventory.h"
#include "server/progress.h"
#include "server/quests.h"
#include "server/world.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::Models;

namespace Server {
namespace {

Ref<GetArsenalResponse> Respond(Exchange& exchange, const GetArsenalRequest&) {
    auto answer = Make<GetArsenalResponse>();
    answer->PlayerInventory = Ref<PlayerSharedInventory>(&exchange.Player.Get<PlayerSharedInventory>());
    return answer;
}

Ref<ArsenalPresetResponse> Respond(Exchange& exchange, const ArsenalPresetRequest& request) {
    auto& inventory = exchange.Player.Get<PlayerSharedInventory>();
    if (request.Command == Operation::Set) {
        const auto& presets = request.Presets.OrEmpty();
        Require(request.ActivePreset >= 0 && request.ActivePreset < std::ssize(presets), ErrorType::PresetNotFound,
                "there is no such preset");
        for (const auto& preset : presets)
            Require(preset && preset->Validate(exchange.World.Templates, inventory), ErrorType::PresetIsInvalid,
                    "the player cannot wear that");
        inventory.Presets = request.Presets;
        inventory.ActivePreset = request.ActivePreset;
        UpdateEquipRate(exchange.World, exchange.Player);
    }
    auto answer = Make<ArsenalPresetResponse>();
    answer->Preset = inventory.Presets;
    answer->ActivePreset = inventory.ActivePreset;
    answer->EquipRate = inventory.EquipRate;
    return answer;
}

Ref<RackspotPresetResponse> Respond(Exchange& exchange, const RackspotPresetRequest& request) {
    auto& inventory = exchange.Player.Get<PlayerSharedInventory>();
    if (request.Command == Operation::Set) {
        // A shorter rack could leave a match without a choice of balls.
        Require(request.Preset && request.Preset->Validate(exchange.World.Templates, inventory) &&
                    request.Preset->Entities.Count() >= inventory.Rackspot->Entities.Count(),
                ErrorType::PresetIsInvalid, "the rack cannot hold that");
        inventory.Rackspot = request.Preset;
        UpdateEquipRate(exchange.World, exchange.Player);
    }
    auto answer = Make<RackspotPresetResponse>();
    answer->Preset = inventory.Rackspot;
    answer->EquipRate = inventory.EquipRate;
    return answer;
}

Ref<UpgradeEntityResponse> Respond(Exchange& exchange, const UpgradeEntityRequest& request) {
    auto& [world, player, pushes] = exchange;
    const auto item = player.Get<PlayerSharedInventory>().GetArsenalItem(request.EntityId).As<BaseUpgradeableEntity>();
    Require(bool(item), ErrorType::EntityNotFound, "the player does not own that");
    const auto found = world.Templates.GetTemplate(item->TemplateId).As<Templates::IUpgradeableEntityTemplate>();
    Require(bool(found), ErrorType::EntityNotFound, "there is no such item any more");
    const auto& wallet = player.Get<PlayerSharedWallet>();
    const ErrorType refusal = PlayerRules::WhyNotUpgrade(*item, found, {.Gold = wallet.Gold, .Silver = wallet.Silver});
    Require(refusal == ErrorType::Ok, refusal, "the item cannot be upgraded now");

    const auto next = found->GetLevelParam(item->Level + 1);
    Pay(world, player, {.Gold = next->UpgradeGold, .Silver = next->UpgradeSilver});
    item->CardsCount -= next->UpgradeCards;
    ++item->Level;
    Count(player, Quests::Template::QuestStatAttributeLabel::UpgradesDone, 1);

    auto answer = Make<UpgradeEntityResponse>();
    answer->Gold = wallet.Gold;
    answer->Silver = wallet.Silver;
    answer->Entity = item;
    return answer;
}

}    // namespace

void AddArsenalAnswers(AnswerTable& table) {
    table.Add<GetArsenalRequest>(&Respond);
    table.Add<ArsenalPresetRequest>(&Respond);
    table.Add<RackspotPresetRequest>(&Respond);
    table.Add<UpgradeEntityRequest>(&Respond);
}

}    // namespace Server
