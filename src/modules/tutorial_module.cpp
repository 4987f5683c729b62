#include "modules/tutorial_module.h"

#include <algorithm>

#include "common/constants.h"
#include "foundation/config/player_storage.h"
#include "foundation/config/project_configuration.h"
#include "foundation/config/stored_names.h"
#include "match_rules/records/player_attributes.h"
#include "model/economy/chests.h"
#include "modules/routers/tutorial_network_router.h"
#include "network/handlers/network_layer.h"
#include "player/player_data.h"
#include "protocol/messages/profile.h"

using namespace Shared::Messages;
using namespace Game::Constants;
using Shared::Messages::Models::Attributes::NumericAttribute;

namespace Tutorial {
namespace {

TutorialStage After(TutorialStage stage) { return static_cast<TutorialStage>(static_cast<std::int32_t>(stage) + 1); }

/// Empty for a new player, and for a word that names no stage.
TutorialStage StoredStage() {
    const std::string stored = PlayerStorage::GetString(Game::Vocabulary::LAST_TUTORIAL_STEP);
    return Engine::ParseEnum<TutorialStage>(stored).value_or(TutorialStage::Empty);
}

}    // namespace

TutorialModule::TutorialModule(const Ref<Client::PlayerData>& player,
                               const Ref<Client::Network::Handler::NetworkLayer>& network)
    : _playerData(player), _networkLayer(network) {}

bool TutorialModule::IsActive() const {
    return _currentStage != TutorialStage::Empty && _currentStage < TutorialStage::Last;
}

bool TutorialModule::IsEnded() const {
    return _currentStage >= TutorialStage::Last || !ProjectConfiguration::Instance().StaticData->IsTutorialOn;
}

void TutorialModule::CheckAndStart() {
    const TutorialStage stored = StoredStage();
    if (stored != TutorialStage::Empty) _lastCompletedStage = stored;
    _currentStage = After(stored);
    ActivateState();
}

void TutorialModule::OnAuthorisationCompleted() {
    const auto complete = _playerData->GetAttribute(PlayerAttributsName::TutorialComplete).As<NumericAttribute>();
    if (complete && complete->Value > 0) CompleteStage(TutorialStage::Eight);
    if (IsEnded()) SaveTutorialComplition();
}

/// A lesson that was still open when the rest was skipped leads nobody back.
void TutorialModule::CompleteStage(TutorialStage stage) {
    if (stage < _currentStage) return;
    _lastCompletedStage = stage;
    if (stage < TutorialStage::Last) {
        _currentStage = After(stage);
        ActivateState();
    } else {
        _currentStage = TutorialStage::Last;
    }
    if (IsEnded()) {
        SaveTutorialComplition();
        DeactivateTutorialRouter();
    }
    PlayerStorage::SetString(Game::Vocabulary::LAST_TUTORIAL_STEP, EnumName(_lastCompletedStage), true);
}

void TutorialModule::ActivateState() {
    if (IsStageActive(TutorialStage::Six)) return _networkLayer->Send(Make<RewardLine::GiveTutorialWinChestRequest>());
    PrepareNextMatch();
}

void TutorialModule::PrepareNextMatch() {
    PredefinedEmojiChatBotProfileId.clear();
    constexpr TutorialStage Played[] = {TutorialStage::First, TutorialStage::Second, TutorialStage::Fifth,
                                        TutorialStage::Eight};
    std::ranges::find(Played, _currentStage) != std::end(Played) ? ActivateTutorialRouter()
                                                                 : DeactivateTutorialRouter();
}

void TutorialModule::ActivateTutorialRouter() {
    ReplayDirectoryPath = "Replays/TutorialSecondStage/Slingshot";
    _networkLayer->SetRouter(Make<Client::Network::Handler::TutorialNetworkRouter>(_playerData, _currentStage));
}

void TutorialModule::DeactivateTutorialRouter() {
    ReplayDirectoryPath.clear();
    _networkLayer->ResetRouter();
}

/// Sent again at every login: an answer may have been lost.
void TutorialModule::SaveTutorialComplition() {
    _networkLayer->Send(SetAttribute<NumericAttribute>(PlayerAttributsName::TutorialComplete, 1));
}

}    // namespace Tutorial
