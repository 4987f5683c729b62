#pragma once

#include <deque>
#include <string>
#include <vector>

#include "core_loop/states/core_loop_state.h"
#include "ui/framework/windows/base_controller.h"

namespace UISystem {
class ContextTutorialHelper;
class MetaMenuHolder;
}    // namespace UISystem

namespace Client {

class LeaguePromotionModule;
class NewFameLevelHelper;

namespace CoreLoop {

class MenuTutorial;

/// The menu: between the matches the player lands here. What is new is shown first, one window after another.
class MetaMenuState final : public MonoState {
public:
    using MonoState::MonoState;

    void OnEnter() override;
    void OnExit() override;
    void Update(float deltaTime) override;

    const Ref<UISystem::MetaMenuHolder>& Menu() const { return _metaMenuHolder; }    // none outside the state

private:
    /// Shows something if it is due. What says yes holds the queue up until it is closed.
    using Check = bool (MetaMenuState::*)();

    void LoadScenes();
    void SceneLoaded(const std::string& name);
    void StateReady();
    void Init();
    void DressBowler();    // as the character that the player has chosen
    void StartModules();
    void AskForChests();
    void AskModules();
    void HandleLogin();
    void HandleConfigsChanged();
    void ShowWhatTheMatchBrought();
    void OnLastMatchRewardShowed();

    // What is new.
    bool TryShowTutorail();
    bool TryShowNewActivityUnlock();
    void TryShowApologyPopup();
    bool TryShowNewRoom();
    bool TryShowNewFameLevel();
    bool TryShowLeagues();
    bool TryShowWheelOfFortune();
    bool TryShowOneTimeOffer();
    bool TryShowSpecialOffer();
    bool TryShowContextTutorial();
    bool TryShowSponsorActivitiesHand();
    void CheckForWindowsToShow();
    template <class E>
    void GoOnAfter(E& event);    // once
    void GoOn();
    void HandleWindowHide(const Ref<BaseController>&) { GoOn(); }

    void OnOneTimeOfferUpdated();
    void OnOneTimeOfferShowed();
    void HandleCanShowOneTimeOffer(bool) { OnOneTimeOfferUpdated(); }

    void SetAttribute(const char* name);
    bool HasAttribute(const char* name) const;

    // Into a match.
    void OnPlayClick();
    void OnPracticePlayClick(std::int32_t roomId, const Text& pinLayoutId);
    void OnPVELevelStart(std::int32_t fameLevel, const Text& fameStep, const Text& pveLevelId);
    void ToMatch();

    Ref<UISystem::MetaMenuHolder> _metaMenuHolder;
    Ref<NewFameLevelHelper> _newFameLevelHelper;
    Ref<LeaguePromotionModule> _leaguePromotionModule;
    Ref<MenuTutorial> _tutorial;    // none in games without one
    Ref<UISystem::ContextTutorialHelper> _contextTutorial;
    std::vector<std::string> _scenesToLoad;
    std::deque<Check> _windowsToShow;
    Subscriptions _waiting;    // for the open window to close
    bool _isBuilt = false;
};

}    // namespace CoreLoop
}    // namespace Client
