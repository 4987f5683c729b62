#include "menu/top_menu.h"

#include "foundation/config/player_storage.h"
#include "foundation/config/stored_names.h"
#include "foundation/util/ui_utils.h"
#include "match_rules/records/match_rewards.h"
#include "modules/tutorial_module.h"
#include "player/player_data.h"
#include "protocol/messages/match_completed.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/kit/pieces.h"
#include "ui/meta_shell/profile/settings_window.h"

using namespace Kit;

namespace UISystem {

void TopMenuView::LayOut(SceneObject& root) {
    SceneObject& sheet = AddSheet(root, Edge::Top);
    BtnSettings = AddSignButton(sheet, {32, 28, 112, 104}, Blue, "UI/Icons/gear");
    LblSilver = AddPurse(sheet, {196, 32, 292, 76}, "UI/Icons/silver");
    ObjSilverIcon = &AddArea(sheet, {190, 34, 72, 72}, "SilverIcon");
    BtnSilver = AddPlus(sheet, {452, 70});
    LblGold = AddPurse(sheet, {526, 32, 262, 76}, "UI/Icons/gold");
    ObjGoldIcon = &AddArea(sheet, {520, 34, 72, 72}, "GoldIcon");
    BtnGold = AddPlus(sheet, {752, 70});
    LblRating = AddPurse(sheet, {812, 32, 224, 76}, "UI/Icons/trophy");
    SceneObject& rating = AddArea(sheet, {804, 28, 240, 84}, "Rating");
    rating.Add<Touchable>();
    TooltipRating = rating.Add<TooltipButton>();
    TooltipRating->Title = "RATING";
    TooltipRating->Description = "Win matches to raise it. It opens new tours.";
}

TopMenuController::TopMenuController(const Ref<Client::Services>& services,
                                     const Ref<MetaMenuObjectProvider>& objectProvider)
    : _services(services), _objectProvider(objectProvider), _settings(Make<SettingsController>(services, true)) {}
TopMenuController::~TopMenuController() = default;

void TopMenuController::OnWindowDidShow() {
    Client::PlayerData& player = *_services->Player;
    Listen(player.Rating, Bind<&TopMenuController::HandleRating>(this));
    Listen(player.CurrenrySilver, Bind<&TopMenuController::HandleSilver>(this));
    Listen(player.CurrenryGold, Bind<&TopMenuController::HandleGold>(this));
    Listen(Shown().BtnSettings->Command().OnClick(), Bind<&TopMenuController::HandleSettings>(this));
    Listen(Shown().BtnSilver->Command().OnClick(), Bind<&TopMenuController::HandleSilverButton>(this));
    Listen(Shown().BtnGold->Command().OnClick(), Bind<&TopMenuController::HandleGoldButton>(this));
    Shown().TooltipRating->OnTooltipClick = Bind<&TopMenuController::HandleRatingTooltip>(this);

    _objectProvider->SilverCoinRoot = Shown().ObjSilverIcon;
    _objectProvider->GoldCoinRoot = Shown().ObjGoldIcon;
    _objectProvider->RatingRoot = &Shown().LblRating->Host();
    _objectProvider->ShowSilverWithout = Bind<&TopMenuController::ShowSilverWithout>(this);
    _objectProvider->ShowRatingWithout = Bind<&TopMenuController::ShowRatingWithout>(this);
    CheckLastGameResult();
}

void TopMenuController::OnWindowDidHide() { *_objectProvider = {}; }

void TopMenuController::HandleRating(std::int32_t rating) { Shown().LblRating->SetText(std::to_string(rating)); }
void TopMenuController::HandleSilver(std::uint64_t silver) {
    Shown().LblSilver->SetText(UIUtils::CurrencyFormat(silver));
}
void TopMenuController::ShowSilverWithout(std::uint64_t gain) {
    const std::uint64_t silver = _services->Player->CurrenrySilver.Get();
    HandleSilver(silver - std::min(silver, gain));
}
void TopMenuController::ShowRatingWithout(std::uint64_t gain) {
    HandleRating(_services->Player->Rating.Get() - std::int32_t(gain));
}
void TopMenuController::HandleGold(std::uint64_t gold) { Shown().LblGold->SetText(UIUtils::CurrencyFormat(gold)); }

void TopMenuController::HandleSettings(UIButton&) {
    OnSettingsButtonClicked.Raise();
    WindowsPool::Instance().ShowWindow(_settings, WindowLayer::High);
}

void TopMenuController::CheckLastGameResult() {
    constexpr std::int32_t NotFromServer = -1;
    const Client::PlayerData& player = *_services->Player;
    const auto match = player.LastMatchData.LastMatchCompleted.Get();
    if (!match || match->RequestId == NotFromServer) return;
    if (PlayerStorage::GetString(Game::Vocabulary::LAST_SHOWED_MATCH_GUID) == match->MatchId.ToText()) return;
    if (_services->Tutorial && _services->Tutorial->IsStageActive(Tutorial::TutorialStage::Six)) return;

    const std::uint64_t returned = player.LastMatchData.ReturnedSilver;
    if (match->State == Shared::Messages::MatchCompleted::CompletedState::Win && match->Rewards) {
        ShowRatingWithout(match->Rewards->AddRating);
        ShowSilverWithout(match->Rewards->AddSilver);
    }
    if (returned != 0) ShowSilverWithout(returned);
}

namespace {
const RegisterWindow<TopMenuController, TopMenuView> window{Leaves::AtOnce};
}

}    // namespace UISystem
