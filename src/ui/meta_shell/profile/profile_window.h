#pragma once

#include "common/services.h"
#include "match_rules/records/short_player_data.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/meta_shell/profile/collection.h"
#include "ui/meta_shell/profile/inventory.h"
#include "ui/meta_shell/profile/journal_phrase.h"
#include "ui/meta_shell/profile/profile_data_provider.h"
#include "ui/meta_shell/profile/profile_journal.h"
#include "ui/meta_shell/profile/statistics.h"
#include "ui/meta_shell/profile/top_profile.h"

namespace Shared::Messages::Models {
struct PlayerSharedStat;
}

namespace UISystem {

class ChangeNameWindowController;

class ProfileMenuView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (TopTabHolder, UITabHolder), (ObjJournalBadge, SceneObject),
             (ProfileTabHolder, UITabHolder), (LblName, Engine::Label), (BtnChangeName, UIButton),
             (LblProfileViewCount, Engine::Label), (TopProfile, ProfileMenuContentTopProfile),
             (Statistics, ProfileMenuContentStatistics), (Inventory, ProfileMenuContentInventory),
             (Collection, ProfileMenuContentCollection), (JournalPhrase, ProfileMenuContentTopJournal),
             (JournalHolder, ProfileMenuJournal))
    void LayOut(SceneObject& root);

    void Dress(bool isOwn);    // other players have other colours
    void PlaceNameButton();    // behind the name
    void ComeInAgain();        // with somebody else

private:
    void LayOutName(SceneObject& panel);

    Handle<SceneObject> _ownBackdrop, _otherBackdrop;
    Handle<Engine::Plate> _panel;
};

/// A player's profile. Show the window first, then say whose.
class ProfileMenuController : public BaseController {
public:
    using ShortPlayerData = Shared::Messages::Models::ShortPlayerData;

    ENUM_MEMBER(ProfileViewType, std::int32_t, ViewOnly, Changeable)
    ENUM_MEMBER(ProfileShowSource, std::int32_t, none = -1, mm, league, ingame, postmatch, journal)

    explicit ProfileMenuController(const Ref<Client::Services>& services);
    ~ProfileMenuController() override;

    void ShowOwnProfile(ProfileShowSource source);    // here the player changes name and picture
    void ShowProfile(const Ref<ShortPlayerData>& card, ProfileShowSource source = ProfileShowSource::none);

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    ProfileMenuView& Shown() const { return LocalView<ProfileMenuView>(); }
    void Setup(ProfileViewType type, ProfileShowSource source);
    void TrackHere(const char* event) const;
    bool IsOwn() const { return _type == ProfileViewType::Changeable; }

    void HandleNick(const Text& nick);
    void HandleStats(const Ref<Shared::Messages::Models::PlayerSharedStat>&) { UpdateNameButton(); }
    void UpdateNameButton();
    void HandleUnviewedNews(bool hasUnviewed);
    void HandleTopTab(int tab);
    void HandleSectionTab(int tab);
    void HandleJournalProfile(const Ref<ShortPlayerData>& card);
    void HandleChangeName(UIButton&);
    void HandleClose(UIButton&);

    const Ref<Client::Services> _services;
    const Ref<PlayerProfileDataProvider> _data;
    const Ref<ChangeNameWindowController> _changeName;
    ProfileViewType _type = ProfileViewType::ViewOnly;
    bool _isFromJournal = false;    // closing it leads back there
};

}    // namespace UISystem
