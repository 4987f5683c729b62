#pragma once

#include "core_loop/services.h"
#include "engine/core/event.h"

namespace Client {

/// Plays the end of a league season that the player has finished well: the final table, his chest, the new league.
/// Made anew with each visit of the menu.
class LeaguePromotionModule : public Object {
public:
    explicit LeaguePromotionModule(const Ref<Services>& services) : _services(services) {}

    bool ShouldShowLeaguePromotion() const;
    void ShowLeaguePromotion();
    void TestShowLeaguePromotion();    // with a made-up chest, without the server

    Event<> OnLeaguePromotionEnded;    // also when the server refuses

private:
    const Ref<Services> _services;
};

}    // namespace Client
