/*
 * Fills the popup that presents the season pass and opens a second window that explains it. On
 * showing, OnWindowDidShow connects the buttons and the timer and then calls Setup, which reads
 * the current season and starts the countdown. Each tick rewrites the digits, and the end of the
 * season closes the popup. The explaining window's controller stands at the end and has just a
 * close button to serve.
 */
#include "progression/quests/season_pass_popup.h"

#include "engine/scene/catalogue.h"
#include "engine/ui/rich_text.h"
#include "foundation/scheduling/director.h"
#include "foundation/scheduling/game_timer.h"
#include "foundation/util/format.h"
#include "foundation/util/time_helper.h"
#include "integrations/track.h"
#include "model/configs/find.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/season_pass.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/season_pass_view.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/frame/countdown.h"

using namespace Shared::Messages;
using Client::ConfigLocator;
using Client::EntityTemplatesHolder;
using Shared::Messages::RewardLine::Template::PaidSeasonPassInApp;
using Shared::Messages::RewardLine::Template::SeasonPassInAppType;

namespace UISystem {

namespace {

// A colour that can't be parsed becomes white, so a bad entry in the visual data still gives a
// usable popup.
Color ColorOf(const Text& written) {
    Color color;
    return Engine::ParseColor(written.OrEmpty(), color) ? color : Color::White();
}

}    // namespace

SeasonPassBuyPopupController::SeasonPassBuyPopupController(const Ref<Client::Services>& services)
    : _services(services), _seasonPassTimer(Make<GameTimer>(Director::Instance().StateScheduler())) {}
SeasonPassBuyPopupController::~SeasonPassBuyPopupController() = default;

SeasonPassBuyPopupView& SeasonPassBuyPopupController::Shown() const { return LocalView<SeasonPassBuyPopupView>(); }

void SeasonPassBuyPopupController::OnWindowDidShow() {
    using Self = SeasonPassBuyPopupController;
    // The listeners come before Setup because Setup may start the timer, whose ticks and end they
    // have to catch.
    Listen(Shown().BtnClose->Command().OnClick(), Bind<&Self::HandleClose>(this));
    Listen(Shown().BtnInfo->Command().OnClick(), Bind<&Self::HandleInfo>(this));
    Listen(_seasonPassTimer->Extention.OnTick, Bind<&Self::ShowTimeLeft>(this));
    Listen(_seasonPassTimer->OnTimerEnded, Bind<&Self::Close>(this));
    Setup();
}
// The timer lives as long as the controller, not the showing; without this it would go on ticking
// for a hidden view and call Close on it.
void SeasonPassBuyPopupController::OnWindowWillHide() { _seasonPassTimer->Stop(); }

void SeasonPassBuyPopupController::Setup() {
    SeasonPassBuyPopupView& view = Shown();
    // Clears the last countdown first, since the returns below leave the digits as they are here.
    _seasonPassTimer->Reset();
    for (const auto& digits : {view.SeasonTimerHours, view.SeasonTimerMinutes, view.SeasonTimerSeconds})
        digits->SetText("");
    const auto season = _services->Quests ? _services->Quests->CurrentSeason() : nullptr;
    view.LblPremiumRewardCount->SetText(season ? std::to_string(season->RewardLine.OrEmpty().size()) : "");
    // Called before the check for a season, because it also has to blank its own labels when there
    // is none.
    ShowExtraPass();
    if (!season) return;
    // Without visual data the colours and the print stay as they were.
    if (const auto look = _services->Templates->GetVisualSeasonData(season->Id)) {
        view.SetColors(ColorOf(look->colorpopuptop), ColorOf(look->colorpopupbottom), ColorOf(look->colorlevelback));
        view.ImgPrint->SetSource(
            Engine::Catalogue::Load<Sprite>(EntityTemplatesHolder::GetPathToSeasonPassPopupPrint(look->popupprint)));
    }
    // A season already over starts no timer: the digits stay blank and the popup stays open until
    // it is closed by hand.
    if (season->ExpireTimestamp <= TimeHelper::UnixNow()) return;
    _seasonPassTimer->StartUntil(season->ExpireTimestamp);
    // Writes the digits now instead of leaving them blank until the first tick.
    ShowTimeLeft();
}

/// The larger pass brings points of its own: the level that they lead to at once.
void SeasonPassBuyPopupController::ShowExtraPass() {
    const auto season = _services->Quests ? _services->Quests->CurrentSeason() : nullptr;
    const auto config = ConfigLocator::GetTypedConfig<Configs::SeasonsConfig>();
    const auto extra = config ? Configs::FindRow(config->SeasonPassInApps.OrEmpty(), &PaidSeasonPassInApp::Type,
                                                 SeasonPassInAppType::PremiumExtra)
                              : nullptr;
    // Both are needed: the season for the player's points, the row for what the larger pass adds.
    // If one is missing, both labels stay empty.
    const bool isKnown = season && extra;
    Shown().LblPremiumExtraBoost->SetText(isKnown ? Format("+{0}", extra->RewardPoints) : "");
    Shown().LblPremiumExtraTier->SetText("");
    if (!isKnown) return;
    // Starting from the player's own level gives a sensible tier even when the level list is
    // missing or its first step is out of reach.
    std::int32_t level = season->Level;
    const auto levels = ConfigLocator::GetTypedConfig<Configs::RewardLevelConfig>();
    for (const auto& step : levels ? levels->RewardLevelTemplates.OrEmpty()
                                   : std::vector<Ref<RewardLine::Template::RewardLevelTemplate>>()) {
        // Stops at the first level out of reach, so it counts on the list rising in points. With
        // 300 points and 500 from the pass, steps at 700 for level 7 and 850 for level 8 give
        // "Tier 7".
        if (season->RewardPoints + extra->RewardPoints < step->RewardPoints) break;
        level = step->Level;
    }
    Shown().LblPremiumExtraTier->SetText(Format("Tier {0}", level));
}

void SeasonPassBuyPopupController::ShowTimeLeft() {
    const SeasonPassBuyPopupView& view = Shown();
    ShowDaysLeft(_seasonPassTimer->Extention,
                 {view.SeasonTimerHours, view.SeasonTimerMinutes, view.SeasonTimerSeconds});
}

// Takes no argument, so the timer's end can be bound to it directly.
void SeasonPassBuyPopupController::Close() { WindowsPool::Instance().HideWindow(this); }
void SeasonPassBuyPopupController::HandleInfo(UIButton&) {
    Track(*_services, "spass_info_info");
    // A new controller for each click, shown in the high layer while the popup itself stays open.
    WindowsPool::Instance().ShowWindow(Make<SeasonPassInfoController>(), WindowLayer::High);
}

void SeasonPassInfoController::OnWindowDidShow() {
    Listen(LocalView<SeasonPassInfoView>().BtnClose->Command().OnClick(),
           Bind<&SeasonPassInfoController::HandleClose>(this));
}
void SeasonPassInfoController::HandleClose(UIButton&) { WindowsPool::Instance().HideWindow(this); }

}    // namespace UISystem
