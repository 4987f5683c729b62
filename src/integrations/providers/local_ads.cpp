#include "integrations/providers/local_ads.h"

#include "engine/core/log.h"
#include "engine/platform/url.h"
#include "engine/platform/web_request.h"
#include "foundation/config/project_configuration.h"
#include "foundation/scheduling/director.h"
#include "integrations/providers/local_ad_window.h"
#include "model/economy/placement_templates.h"
#include "ui/framework/windows/windows_pool.h"

namespace Client::Providers {
namespace {

constexpr const char* LocalNetwork = "local";

/// Tells the game server, which pays for it.
void ReportWatched(const std::string& userId, const std::string& placement) {
    using Shared::Messages::Placements::Configs::PlacementId;
    const auto id = Engine::ParseEnum<PlacementId>(placement);
    const Text& address = ProjectConfiguration::Instance().StaticData->ServerAdress;
    if (!id || address.IsBlank()) return;
    const Url server = Url::Parse(*address);
    Engine::Send(WebRequest::Get(Join(server.IsSecure() ? "https://" : "http://", server.HostHeader(),
                                      "/ads/watched?placement=", static_cast<int>(*id), "&player=", userId),
                                 10));
}

}    // namespace

LocalAds::LocalAds() {
    Rewarded = Make<LocalAdChannel>(true);
    Interstitial = Make<LocalAdChannel>(false);
}

void LocalAds::Initialize(const std::string&, const std::string& userId) {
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
    _ready.erase(unit);
    const auto window = Make<LocalAdWindowController>();
    window->OnWatched.Attach(Bind<&LocalAdChannel::Watched>(this));
    window->OnWindowHide().Attach(Bind(this, [this](const Ref<BaseController>&) { Closed(); }));
    WindowsPool::Instance().ShowWindow(window, WindowLayer::System);
    if (!window->IsActive()) return DisplayFailed.Raise({unit, LocalNetwork});
    Displayed.Raise({unit, LocalNetwork});
}

void LocalAdChannel::Watched() {
    if (!_isRewarded) return;
    ReportWatched(UserId, _placement);
    RevenuePaid.Raise({_unit, LocalNetwork, 0.01});
    RewardReceived.Raise({_unit, LocalNetwork});
}

void LocalAdChannel::Closed() { Hidden.Raise({_unit, LocalNetwork}); }

}    // namespace Client::Providers
