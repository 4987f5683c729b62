/*
 * Declares the start page of the menu as a view and a controller. The view lists the page's
 * widgets, and its LayOut builds them and fills the fields; the controller reaches them through
 * Shown(). The controller also holds the windows that belong to the page, and small handlers pass
 * news such as a lack of silver on as the page's own events, so an owner can listen to the page
 * alone. Several quest-related signals meet in HandleQuests().
 */
#pragma once

#include "common/services.h"
#include "menu/home/chests_panel.h"
#include "menu/home/free_chest.h"
#include "menu/home/journal_popup.h"
#include "menu/home/offer_button.h"
#include "menu/home/season_button.h"
#include "menu/home/wheel_button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/meta_shell/frame/meta_controller.h"
#include "ui/meta_shell/frame/meta_menu_object_provider.h"

namespace Shared::Messages::Models {
struct PlayerSharedAdRewardLine;
struct PlayerSharedSpecialOffers;
}    // namespace Shared::Messages::Models
namespace Shared::Messages::WheelOfFortune::Requests {
struct GetSpinnerItemsResponse;
}

namespace UISystem {

// Forward declarations are enough because this header names these classes just as Ref targets;
// code that calls into them needs their own headers.
class BaseAlertWindowController;
class ProfileMenuController;
class QuestWindowController;
class RoomMenuController;
class WheelOfFortuneController;

class MainMenuView : public BaseView {
public:
    // Each pair gives a field's name and its type. LayOut() assigns them all, so a new pair needs
    // a matching widget there before the controller can use it.
    ELEMENTS((SwipedPage, UISwipedPage), (BarFame, UIProgressBarView), (BtnFameRoadmap, UIButton),
             (BtnProfile, UIButton), (ImgAvatar, Engine::Image), (ObjAvatarDot, SceneObject),
             (SpecialOffer, SpecialOfferMMBtn), (Wheel, WheelOfFortuneMMButton), (FreeChest, ChestFreeMMCell),
             (SeasonPass, MMRewards), (BtnQuest, UIButton), (ObjQuestCheckmark, SceneObject),
             (ObjNewQuest, SceneObject), (BtnPlay, UIButton), (ChestPanel, ChestsMM), (JournalPopup, MMJournalPopup))
    void LayOut(SceneObject& root);

private:
    void LayOutTop(SceneObject& sheet);
    void LayOutShortcuts(SceneObject& sheet);
    void LayOutBottom(SceneObject& sheet);
};

/// The page that the menu starts on: play, chests, offers, quests and news.
class MainMenuController : public MetaPageController {
public:
    MainMenuController(const Ref<Client::Services>& services, const Ref<MetaMenuObjectProvider>& objectProvider);
    // Defined out of line, because the Ref members below point to classes that are incomplete in
    // this header.
    ~MainMenuController() override;

    Event<> OnMatchStart, OnFameBarClicked;
    Event<std::int32_t, const Text&> OnPracticeStart;    // room, pin layout
    // The number is the amount needed, which HandleNoSilver() and HandleNoGold() pass on
    // unchanged.
    Event<std::uint64_t> OnNotEnoughSilverToPlayRoom, OnNotEnoughGoldToSpin;
    Event<CurrencyType, std::uint64_t> OnNotEnoughCurrency;

    /// The rooms; once a run the player first hears that his chest slots are full.
    void ShowRoomMenu();
    void ShowOfferWindow(const Callback<>& onClose);
    Ref<BaseController> ShowWheelOfFortuneWindow();
    void ShowLastMatchReward(const Callback<>& callback);

    // For the tutorial.
    Ref<UIButton> GetPlayButton() const;
    // The index goes to the chest panel as it is. LayOutBottom() puts four cells into that panel's
    // list, from left to right.
    Ref<ChestMMCell> GetChestMMCell(int index) const { return Shown().ChestPanel->GetChestMMCell(index); }

    // The view's field has the same name as this method, hence the way through Shown(). Lock()
    // turns the view's handle into a Ref for the caller.
    Ref<UISwipedPage> SwipedPage() const override { return Shown().SwipedPage.Lock(); }
    void OnPageFocus() override;
    void OnPageFocusLost() override;
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    // Gives a changeable view even from const methods. It relies on MainMenuView being the view
    // that main_menu_view.cpp registers for this controller.
    MainMenuView& Shown() const { return LocalView<MainMenuView>(); }
    void ListenToButtons();
    void ListenToWindows();
    void ListenToQuests();
    void SetupBlocks();
    void SetupFameProgress();
    bool CanShowWheelOfFortune() const;

    void HandlePlay(UIButton&);
    void HandleSeasonPass(UIButton&);
    void HandleQuest(UIButton&);
    void HandleFameRoadmap(UIButton&) { OnFameBarClicked.Raise(); }
    void HandleProfile(UIButton&);
    void HandleWheel();
    void HandleSpaceWarningAnswer(bool isPlaying);

    void HandleQuests();
    // This handler and the two below drop their arguments and run the same refresh, so
    // HandleQuests() has to find the current state by itself, whichever signal came.
    void HandleRewardClaimed(const Text&) { HandleQuests(); }
    void HandleQuestWindowHide(const Ref<BaseController>&) { HandleQuests(); }
    void HandleAdRewardLine(const Ref<Shared::Messages::Models::PlayerSharedAdRewardLine>&) { HandleQuests(); }
    void HandleProfileHide(const Ref<BaseController>&) { UpdateProfileBadge(); }
    void HandleUnviewedNews(bool);
    void HandleAvatar(const Text& avatarId);
    void HandleOffers(const Ref<Shared::Messages::Models::PlayerSharedSpecialOffers>&);
    void HandleWheelRewards(const Ref<Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsResponse>&);
    void UpdateProfileBadge();

    void HandleMatchStart() { OnMatchStart.Raise(); }
    void HandlePracticeStart(std::int32_t room, const Text& pinLayout) { OnPracticeStart.Raise(room, pinLayout); }
    void HandleNoSilver(std::uint64_t needed) { OnNotEnoughSilverToPlayRoom.Raise(needed); }
    void HandleNoGold(std::uint64_t needed) { OnNotEnoughGoldToSpin.Raise(needed); }
    void HandleNoCurrency(CurrencyType type, std::uint64_t needed) { OnNotEnoughCurrency.Raise(type, needed); }

    // The const Refs are set once, in the constructor, so the page keeps the same window objects
    // for its whole life.
    const Ref<Client::Services> _services;
    const Ref<MetaMenuObjectProvider> _objectProvider;
    const Ref<RoomMenuController> _roomMenu;
    const Ref<QuestWindowController> _questWindow;
    const Ref<ProfileMenuController> _profileWindow;
    const Ref<WheelOfFortuneController> _wheelWindow;
    const Ref<JournalMessageQueue> _journalQueue;
    // Not const like the windows above, so it can start empty and be assigned later.
    Ref<BaseAlertWindowController> _noSpaceForWinChest;
    bool _isFocused = false;
};

}    // namespace UISystem
