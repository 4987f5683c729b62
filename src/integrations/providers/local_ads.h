#pragma once

#include <set>

#include "integrations/providers/providers.h"

namespace Client::Providers {

/// Loads its units at once and shows a picture of our own. Watched to its end, a rewarded one is reported to the game
/// server, as an advertiser would.
class LocalAds final : public IAds {
public:
    LocalAds();

    void Initialize(const std::string& key, const std::string& userId) override;
    void SetExtraParameter(const std::string&, const std::string&) override {}
    void SetIsAgeRestrictedUser(bool) override {}
    void SetHasUserConsent(bool) override {}
    void SetDoNotSell(bool) override {}
    void ShowDebugger() override;
};

class LocalAdChannel final : public IAdChannel {
public:
    explicit LocalAdChannel(bool isRewarded) : _isRewarded(isRewarded) {}

    void Load(const std::string& unit) override;
    bool IsReady(const std::string& unit) const override { return _ready.contains(unit); }
    void Show(const std::string& unit, const std::string& placement, const std::string& customData) override;

    std::string UserId;

private:
    void Watched();
    void Closed();

    const bool _isRewarded;
    std::set<std::string> _ready;
    std::string _unit, _placement;    // of the one that shows
};

}    // namespace Client::Providers
