#include "core_loop/states/meta_network_task.h"

#include "common/constants.h"
#include "foundation/config/project_configuration.h"
#include "integrations/ad_integration.h"
#include "integrations/fb_integration.h"
#include "integrations/game_integration_manager.h"
#include "integrations/track.h"
#include "match_rules/records/player_shared_model.h"
#include "model/economy/arsenal_messages.h"
#include "model/economy/chests.h"
#include "model/economy/special_offer_messages.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/auth.h"
#include "protocol/messages/match.h"
#include "protocol/messages/match_completed.h"
#include "protocol/messages/shop.h"
#include "ui/store/chests/chest_open_window.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Inventory;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::RewardLine;
using namespace Shared::Messages::WheelOfFortune::Requests;

namespace Client {
namespace {

List<Ref<IPlayerSharedComponent>> ComponentsOf(const Ref<PlayerSharedModel>& model) {
    auto components = List<Ref<IPlayerSharedComponent>>::Empty();
    if (model)
        for (const auto& [name, component] : model->Components) components.Add(component);
    return components;
}

}    // namespace

MetaNetworkTask::MetaNetworkTask(const Ref<Services>& services) : _services(services) {}

template <class Answer, class Handler>
void MetaNetworkTask::Hear(Handler handler) {
    const Callback<const Ref<Answer>&> callback =
        Bind(this, [handler](const Ref<Answer>& answer) { handler(*answer); });
    _services->Network->RegisterSuccessHandler(callback.During(*_listening));
}

void MetaNetworkTask::Start() {
    _listening = Make<Object>();
    _services->Network->OnPlayerChanged.Attach(Bind<&MetaNetworkTask::TakeOver>(this).During(*_listening));
    HearPlayer();
    HearItems();
    HearChests();
    if (_services->Ads)
        _services->Ads->AdRewardForPlacementReceived.Attach(
            Bind<&MetaNetworkTask::HandleAdForPlacementReceived>(this).During(*_listening));
}

void MetaNetworkTask::Stop() { _listening = nullptr; }

void MetaNetworkTask::HearPlayer() {
    PlayerData& player = *_services->Player;
    Hear<MatchCompleted>([this, &player](MatchCompleted& answer) {
        player.SetLastMatchResult(&answer);
        if (!answer.Player) return;
        player.SetPlayerModel(answer.Player);
        UpdateProfileMode(ComponentsOf(answer.Player));
    });
    Hear<AuthMessageResponse>([this, &player](AuthMessageResponse& answer) {
        if (!answer.Player) return;
        player.SetPlayerModel(answer.Player);
        UpdateProfileMode(ComponentsOf(answer.Player));
        if (_services->Integrations)
            _services->Integrations->SetUserID(answer.Player->PlayerId,
                                               !player.GetAttribute(Game::Constants::PlayerAttributsName::IsNewPlayer));
    });
    Hear<MatchSyncResponse>([&player](MatchSyncResponse& answer) { player.SetLastPlayerRoomId(answer.RoomId); });
    Hear<PlayerAttributesResponse>(
        [&player](PlayerAttributesResponse& answer) { player.SetPlayerAttributes(answer.Attributes); });
    Hear<NickAvatarResponse>([&player](NickAvatarResponse& answer) { player.SetPlayerVisual(answer); });
    Hear<GetPlayerTokensResponse>([this](GetPlayerTokensResponse& answer) {
        for (const auto& token : answer.Tokens.OrEmpty()) {
            if (!token || token->AuthTokenType != TokenType::Facebook) continue;
            if (_services->Social) _services->Social->SetFBToken(token->AuthTokenId.OrEmpty());
            return;
        }
    });
}

void MetaNetworkTask::HearItems() {
    PlayerData& player = *_services->Player;
    Hear<ArsenalPresetResponse>([&player](ArsenalPresetResponse& answer) { player.SetArsenalPresets(answer); });
    Hear<RackspotPresetResponse>([&player](RackspotPresetResponse& answer) { player.SetRackspotPreset(answer); });
    Hear<UpgradeEntityResponse>([&player](UpgradeEntityResponse& answer) { player.UpgradeItem(answer); });
    Hear<GetCurrentOneTimeOfferResponse>(
        [&player](GetCurrentOneTimeOfferResponse& answer) { player.SetCurrentOneTimeOffer(answer.OneTimeOffer); });
    Hear<GetSpinnerItemsResponse>(
        [&player](GetSpinnerItemsResponse& answer) { player.SetWheelOfFortuneItems(&answer); });
}

void MetaNetworkTask::HearChests() {
    PlayerData& player = *_services->Player;
    Hear<GetWinChestsResponse>([&player](GetWinChestsResponse& answer) { player.SetWinChestList(answer.Chests); });
    Hear<GiveTutorialWinChestResponse>([&player](GiveTutorialWinChestResponse& answer) {
        if (answer.WinChest) player.SetWinChestList({answer.WinChest});
    });
    Hear<GetMainMenuChestResponse>([&player](GetMainMenuChestResponse& answer) { player.SetMMChest(answer.Chest); });
}

void MetaNetworkTask::TakeOver(const Components& components) {
    _services->Player->UpdateComponents(components);
    UpdateProfileMode(components);
}

void MetaNetworkTask::UpdateProfileMode(const Components& components) {
    for (const auto& component : components.OrEmpty()) {
        const auto info = component.As<PlayerSharedInfo>();
        if (!info) continue;
        ProjectConfiguration::Instance().UserDebugMode =
            info->ProfileMode == ProfileMode::Debug ? DebugMode::developer : DebugMode::user;
        return OnDebugModeUpdated.Raise();
    }
}

/// The extra card of a chest is dealt like a chest of its own.
void MetaNetworkTask::HandleAdForPlacementReceived(Placements::Configs::PlacementId placement,
                                                   const Ref<Entities::BaseEntity>& entity) {
    if (placement != Placements::Configs::PlacementId::ChestExtraCard || !entity) return;
    Track(*_services, "chest_open_summary_ad_watch_rewardreceived");
    UISystem::OpenChest(_services, UISystem::AsChest(entity), "");
}

}    // namespace Client
