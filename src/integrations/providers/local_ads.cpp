/*
 * Serves advertisements from the device itself: a timer stands in for loading, and a window with a
 * countdown stands in for the picture. LocalAds makes one rewarded and one interstitial channel.
 * Load puts a unit into _ready after a short delay, Show takes it out and opens the window, and
 * the window's events come back through Watched and Closed. Those two read _unit and _placement,
 * which the latest Show has set.
 */
#include "integrations/providers/local_ads.h"

#include "engine/core/guid.h"
#include "engine/core/log.h"
#include "engine/platform/url.h"
#include "engine/platform/web_request.h"
#include "engine/scene/delay.h"
#include "foundation/config/project_configuration.h"
#include "foundation/scheduling/director.h"
#include "integrations/providers/local_ad_window.h"
#include "model/economy/placement_templates.h"
#include "ui/framework/windows/windows_pool.h"

namespace Client::Providers {
namespace {

constexpr const char* LocalNetwork = "local";

/// Tells the game server, which pays for it once, however often it hears of it.
Task<> ReportWatched(std::string userId, std::string placement) {
    using Shared::Messages::Placements::Configs::PlacementId;
    const auto id = Engine::ParseEnum<PlacementId>(placement);
    const Text& address = ProjectConfiguration::Instance().StaticData->ServerAdress;
    // An unknown placement or a blank server address ends the report silently.
    if (!id || address.IsBlank()) co_return;
    const Url server = Url::Parse(*address);
    // The number is made once, before the loop, so repeated attempts for one view carry the same
    // one.
    const std::string report = Join(server.IsSecure() ? "https://" : "http://", server.HostHeader(),
                                    "/ads/watched?placement=", static_cast<int>(*id), "&player=", userId,
                                    "&number=", Engine::Guid::New().ToText());
    constexpr int Attempts = 20;
    constexpr float Pause = 3;
    for (int attempt = 0; attempt < Attempts; ++attempt) {
        const auto asking = Ask(WebRequest::Get(report, 10));
        const std::shared_ptr<WebCall> call = co_await asking;
        // Any result but a network error ends the attempts; after 20 network errors the report is
        // given up.
        if (call->Result() != WebResult::NetworkError) co_return;
        const Task<> pause = Delay(Pause);
        co_await pause;
    }
}

}    // namespace

LocalAds::LocalAds() {
    Rewarded = Make<LocalAdChannel>(true);
    Interstitial = Make<LocalAdChannel>(false);
}

void LocalAds::Initialize(const std::string&, const std::string& userId) {
    // The cast holds because the constructor puts a LocalAdChannel there. The interstitial channel
    // gets no user id, since it never reports.
    static_cast<LocalAdChannel&>(*Rewarded).UserId = userId;
    Director::Instance().GlobalScheduler().Schedule(Bind(this, [this] { Initialized.Raise(); }), 0.1f);
}

void LocalAds::ShowDebugger() { LogInfo("ads", "advertisements come from this device; there is nothing to look into"); }

void LocalAdChannel::Load(const std::string& unit) {
    const auto finish = [this, unit] {
        if (unit.empty()) return LoadFailed.Raise({unit, LocalNetwork});
        _ready.insert(unit);
        Loaded.Raise({unit, LocalNetwork});
    };
    Director::Instance().GlobalScheduler().Schedule(Bind(this, finish), 0.3f);
}

void LocalAdChannel::Show(const std::string& unit, const std::string& placement, const std::string&) {
    _unit = unit;
    _placement = placement;
    // A shown unit is used up, even when the window then fails to appear, and needs another Load.
    _ready.erase(unit);
    const auto window = Make<LocalAdWindowController>();
    // Both handlers are attached before ShowWindow, so nothing the window raises while opening is
    // missed.
    window->OnWatched.Attach(Bind<&LocalAdChannel::Watched>(this));
    window->OnWindowHide().Attach(Bind(this, [this](const Ref<BaseController>&) { Closed(); }));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::System);
    if (!window->IsActive()) return DisplayFailed.Raise({unit, LocalNetwork});
    Displayed.Raise({unit, LocalNetwork});
}

void LocalAdChannel::Watched() {
    if (!_isRewarded) return;
    // The report is not awaited: the two events below do not depend on the server's answer.
    ReportWatched(UserId, _placement);
    RevenuePaid.Raise({_unit, LocalNetwork, 0.01});
    RewardReceived.Raise({_unit, LocalNetwork, 0, 1, "Reward"});
}

void LocalAdChannel::Closed() { Hidden.Raise({_unit, LocalNetwork}); }

}    // namespace Client::Providers
