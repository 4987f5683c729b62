/*
 * Plays the gains of the last match one after another. The check needs both an active window and
 * the two scene objects from Setup(), so it starts from whichever of Setup() and OnWindowDidShow()
 * comes second. ShowNext() then starts one flight, and the end of that flight calls it again. When
 * no gain is left, it hides both windows and calls the callback.
 */
#include "menu/home/match_result_flow.h"

#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "match_rules/records/match_rewards.h"
#include "player/player_data.h"
#include "protocol/messages/match_completed.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/sheet.h"
#include "ui/meta_shell/frame/item_flow.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"

namespace UISystem {

using State = Shared::Messages::MatchCompleted::CompletedState;
using FlowType = ItemFlowController::FlowType;

void MatchResultFlowView::LayOut(SceneObject& root) { Kit::AddLayer(root, "Shield").Add<Touchable>(); }

MatchResultFlowController::MatchResultFlowController(const Ref<Client::PlayerData>& player,
                                                     const Ref<MetaMenuObjectProvider>& objectProvider)
    : _player(player), _objectProvider(objectProvider), _flow(Make<ItemFlowController>()) {
    // The first arrival updates the counter while the flight may still go on; the end of the
    // flight starts the next gain.
    _flow->OnFlowFirstReachEnd.Attach(Bind<&MatchResultFlowController::CountArrived>(this));
    _flow->OnFlowEnded.Attach(Bind<&MatchResultFlowController::ShowNext>(this));
}
// Defaulted here because the header knows ItemFlowController just by name.
MatchResultFlowController::~MatchResultFlowController() = default;

void MatchResultFlowController::Setup(SceneObject& start, SceneObject& followers, const Callback<>& onEnded) {
    _start = &start;
    _followers = &followers;
    _callback = onEnded;
    if (IsActive()) CheckLastMatchResult();
}

void MatchResultFlowController::OnWindowDidShow() {
    if (_start && _followers) CheckLastMatchResult();
}

void MatchResultFlowController::CheckLastMatchResult() {
    _gains = GainsOfLastMatch();
    // With no gains the flow window stays closed, yet ShowNext() still runs, so the callback comes
    // in that case too.
    if (!_gains.empty()) WindowsPool::Instance().ShowWindow(_flow, WindowLayer::Blocker);
    ShowNext();
}

std::vector<MatchResultFlowController::Gain> MatchResultFlowController::GainsOfLastMatch() {
    auto& last = _player->LastMatchData;
    const auto result = last.LastMatchCompleted.Value();
    if (!result) return {};
    const std::string id = result->MatchId.ToText();
    const std::string key(Game::Vocabulary::LAST_SHOWED_MATCH_GUID);
    if (PlayerStorage::GetString(key, "") == id) return {};
    // Stored before anything flies, so a second check for the same match gives an empty list even
    // if the show was cut short.
    PlayerStorage::SetString(key, id);

    std::vector<Gain> gains;
    const bool isWon = result->State == State::Win && result->Rewards;
    // Without a win, silver still flies if some was returned; reading that amount here also sets
    // it to 0.
    if (isWon || std::exchange(last.ReturnedSilver, 0) != 0) gains.push_back(Gain::Silver);
    if (isWon) gains.push_back(Gain::Rating);
    // ShowNext() takes from the back, so the order of play is the reverse of this one. A win that
    // adds 3 followers gives Silver, Rating, Followers here and plays followers, then rating, then
    // silver.
    if (result->Rewards && result->Rewards->AddFollowers > 0) gains.push_back(Gain::Followers);
    return gains;
}

/// The top bar shows the purse and the rating without the gains until they come.
void MatchResultFlowController::CountArrived() {
    // Withholding 0 brings the full amount back. Followers have no counter to update here.
    if (_flying == Gain::Silver) _objectProvider->ShowSilverWithout(0);
    if (_flying == Gain::Rating) _objectProvider->ShowRatingWithout(0);
    _flying.reset();
}

void MatchResultFlowController::ShowNext() {
    if (_gains.empty()) {
        if (_flow->IsActive()) WindowsPool::Instance().HideWindow(_flow);
        WindowsPool::Instance().HideWindow(this);
        // The callback is taken out of the field before it runs, so it runs once, and a new one
        // that it sets through Setup() is not wiped afterwards.
        if (_callback) std::exchange(_callback, {})();
        return;
    }
    const Gain gain = _gains.back();
    _gains.pop_back();
    // Set before Play(), because CountArrived() reads it to know which counter to update.
    _flying = gain;
    if (gain == Gain::Followers) return _flow->Play(_start.Get(), _followers.Get(), FlowType::Followers);
    const bool isSilver = gain == Gain::Silver;
    SceneObject* counter = isSilver ? _objectProvider->SilverCoinRoot.Get() : _objectProvider->RatingRoot.Get();
    _flow->Play(_start.Get(), counter, isSilver ? FlowType::Silver : FlowType::Rating);
}

namespace {
const RegisterWindow<MatchResultFlowController, MatchResultFlowView> window{Leaves::AtOnce};
}

}    // namespace UISystem
