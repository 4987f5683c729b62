#pragma once

#include "core_loop/services.h"
#include "engine/core/task.h"
#include "match_rules/records/short_player_data.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/meta_shell/profile/journal_phrase.h"
#include "ui/meta_shell/profile/profile_data_provider.h"
#include "ui/meta_shell/profile/profile_journal.h"

namespace Shared::Messages::Models {
struct PlayerSharedStat;
}
namespace Client {
struct SocialLoginResult;
}

namespace UISystem {

class ChangeAvatarWindowController;
class ChangeNameWindowController;

class ProfileMenuView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (TopTabHolder, UITabHolder), (ObjJournalBadge, SceneObject),
             (ProfileTabHolder, UITabHolder), (ImgAvatar, Engine::Image), (ObjAvatarDot, SceneObject),
             (BtnChangeAvatar, UIButton), (LblName, Engine::Label), (BtnChangeName, UIButton), (LblRank, Engine::Label),
             (LblProfileViewCount, Engine::Label), (ImgLeagueIcon, Engine::Image), (LblLeagueName, Engine::Label),
             (LblRating, Engine::Label), (LblCharisma, Engine::Label), (LblLifetimeSilver, Engine::Label),
             (LblLifetimeFollowers, Engine::Label), (TooltipFacts, std::vector<TooltipButton>),
             (LblStats, std::vector<Engine::Label>), (BtnStats, std::vector<UIButton>), (LblFBTitle, Engine::Label),
             (BtnFB, UIButton), (LblEquipRate, Engine::Label), (ObjItems, SceneObject),
             (LblCollection, std::vector<Engine::Label>), (BarCollection, std::vector<UIProgressBarView>),
             (JournalPhrase, ProfileMenuContentTopJournal), (JournalHolder, ProfileMenuJournal))
    void LayOut(SceneObject& root);

    void Dress(bool isOwn);    // other players have other colours
    void PlaceNameButton();    // behind the name

private:
    Ref<Engine::Plate> AddTonedRow(SceneObject& parent, Kit::Box box);
    SceneObject& AddFigureCard(SceneObject& parent, int index, float width);
    void LayOutHead(SceneObject& panel);
    SceneObject& LayOutStatistics(SceneObject& panel);
    SceneObject& LayOutInventory(SceneObject& panel);
    SceneObject& LayOutCollection(SceneObject& panel);

    Handle<SceneObject> _ownBackdrop, _otherBackdrop;
    Handle<Engine::Plate> _panel;
    std::vector<Handle<Engine::Plate>> _rows;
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
    void ShowHead();
    void ShowStatistics();
    void ShowInventory();
    void ShowCollection();
    void ShowItems(const std::vector<PlayerProfileDataProvider::ItemInfo>& items, float top);
    void ShowItem(const PlayerProfileDataProvider::ItemInfo& item, Kit::Box box);
    void ShowLogin();
    void ListenToFigures();
    void TrackHere(const char* event) const;
    bool IsOwn() const { return _type == ProfileViewType::Changeable; }

    void HandleNick(const Text& nick);
    void HandleAvatar(const Text& avatarId);
    void HandleStats(const Ref<Shared::Messages::Models::PlayerSharedStat>&) { UpdateNameButton(); }
    void UpdateNameButton();
    void HandleUnviewedNews(bool hasUnviewed);
    void HandleTopTab(int tab);
    void HandleSectionTab(int tab);
    void HandleJournalProfile(const Ref<ShortPlayerData>& card);
    void HandleChangeName(UIButton&);
    void HandleChangeAvatar(UIButton&);
    void HandleSocialLogin(UIButton&);
    void HandleLoggedIn(const Client::SocialLoginResult& result);
    void HandleClose(UIButton&);

    const Ref<Client::Services> _services;
    const Ref<PlayerProfileDataProvider> _data;
    const Ref<ChangeNameWindowController> _changeName;
    const Ref<ChangeAvatarWindowController> _changeAvatar;
    ProfileViewType _type = ProfileViewType::ViewOnly;
    bool _isFromJournal = false;    // closing it leads back there
    Task<> _leaving;
};

}    // namespace UISystem
