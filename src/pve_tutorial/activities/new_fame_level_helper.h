#pragma once

#include "common/services.h"
#include "engine/core/event.h"

namespace UISystem {
class NewFameLevelWindowController;
class SponsorSelectWindowController;
}    // namespace UISystem

namespace Client {

/// Leads the player who has reached a new fame level to its sponsors: the level, their offers, the one he has signed.
/// Made anew with each visit of the menu.
class NewFameLevelHelper : public Object {
public:
    explicit NewFameLevelHelper(const Ref<Services>& services) : _services(services) {}

    /// Whether that many followers make a level whose sponsor has not been chosen yet.
    bool CanShowNewFameLevelPopups(std::int64_t followers) const;
    void ShowNewFameLevelPopups(std::int64_t followers);

    Event<> OnNewFameLevelPopupShowed;    // the last window has been closed

private:
    void HandleNewFameLevelClosed();
    void HandleNewSponsorSignClicked();
    void HandleSponsorSeen() { OnNewFameLevelPopupShowed.Raise(); }

    const Ref<Services> _services;
    Ref<UISystem::NewFameLevelWindowController> _newFameLevelController;
    Ref<UISystem::SponsorSelectWindowController> _newSponsorSignController;
};

}    // namespace Client
