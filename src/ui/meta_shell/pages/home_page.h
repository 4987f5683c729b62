#pragma once

#include "ui/framework/generated/fields.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/kit/chest_slot.h"
#include "ui/kit/navigation_bar.h"

namespace UISystem {

/// The first page of the menu, over the hall with the player's bowler.
class HomePageView : public BaseView {
public:
    ELEMENTS((BtnSettings, UIButton), (LblSilver, Engine::Label), (BtnAddSilver, UIButton), (LblGold, Engine::Label),
             (BtnAddGold, UIButton), (LblRating, Engine::Label), (BarFame, UIProgressBarView), (BtnProfile, UIButton),
             (ObjProfileDot, SceneObject), (LblNews, Engine::Label), (BtnOffer, UIButton), (LblOffer, Engine::Label),
             (LblOfferTime, Engine::Label), (BtnWheel, UIButton), (BtnFreeChest, UIButton), (BtnSeason, UIButton),
             (LblSeason, Engine::Label), (BarSeason, UIProgressBarView), (LblSeasonLevel, Engine::Label),
             (BtnQuests, UIButton), (ObjQuestTick, SceneObject), (BtnPlay, UIButton),
             (Chests, std::vector<Kit::ChestSlot>), (Navigation, Kit::NavigationBar))
    void LayOut(SceneObject& root);

private:
    void LayOutTop(SceneObject& sheet);
    void LayOutShortcuts(SceneObject& sheet);
    void LayOutBottom(SceneObject& sheet);
};

class HomePageController : public BaseController {
public:
    HomePageView& Shown() const { return LocalView<HomePageView>(); }
};

}    // namespace UISystem
