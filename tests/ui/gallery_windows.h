#pragma once

#include "engine/scene/time.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/controls/tab_holder.h"
#include "ui/framework/generated/fields.h"
#include "ui/framework/lists/dynamic_grid_view.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/scroll/swiped_pages.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/framework/windows/windows_pool.h"

/// One window of each kind, to look at and to test.
namespace Gallery {

class AlertView : public BaseView {
public:
    ELEMENTS((LblTitle, Label), (LblText, Label), (BtnCancel, UIButton), (BtnOk, UIButton))
    void Arrange(Fields& fields) {
        fields["LblTitle"].Says("Leave the match?");
        fields["LblText"].Says("Your opponent wins this game, and <color=#ffb627>250 silver</color> are lost.");
        fields["BtnCancel"].Says("Stay");
        fields["BtnOk"].Says("Leave");
    }
};

class RewardView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (LblTitle, Label), (LblDescription, Label), (ImgRewards, std::vector<Image>),
             (BtnInfo, TooltipButton), (BtnClaim, UIButton), (ImgNewBadge, Image))
    void Arrange(Fields& fields) {
        fields["LblTitle"].Says("League reward");
        fields["LblDescription"].Says("Third place in the <b>Silver league</b>. Награда за неделю.");
        fields["ImgRewards"].Count(4);
    }
};

class OptionsView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (BtnFullsizeClose, UIButton), (LblTitle, Label), (SwitchMusic, Toggle),
             (SwitchSound, Toggle), (SwitchVibration, Toggle), (InputName, TextInput), (BarDownload, UIProgressBarView),
             (BtnLanguage, UIButton), (BtnSupport, UIButton), (BtnDeleteAccount, UIButton), (LblVersion, Label))
    void Arrange(Fields& fields) {
        fields["LblTitle"].Says("Settings");
        fields["SwitchMusic"].Says("Music");
        fields["SwitchSound"].Says("Sounds");
        fields["SwitchVibration"].Says("Vibration");
        fields["InputName"].Says("Your name");
        fields["LblVersion"].Says("Version 1.0");
    }
};

class StatBlock : public Component {
public:
    ELEMENTS((LblName, Label), (LblValue, Label))
};

class ProfileView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (LblTitle, Label), (ImgAvatar, Image), (Sections, UITabHolder),
             (ObjContentStatistic, SceneObject), (ObjContentInventory, SceneObject),
             (ObjContentCollection, SceneObject), (Stats, std::vector<StatBlock>), (ImgItems, std::vector<Image>),
             (LblCollection, Label))
    void Arrange(Fields& fields) {
        fields["LblTitle"].Says("Kingpin");
        fields["Sections"].Tabs({"ObjContentStatistic", "ObjContentInventory", "ObjContentCollection"});
        fields["Stats"].Count(6).In("ObjContentStatistic");
        fields["ImgItems"].Count(8).In("ObjContentInventory");
        fields["LblCollection"].In("ObjContentCollection").Says("Nothing collected yet");
    }
};

class QuestCell : public UIScrollViewCell {
public:
    ELEMENTS((ImgIcon, Image), (LblName, Label), (LblText, Label), (Bar, UIProgressBarView), (BtnClaim, UIButton))
    int Row = -1;
};
class HeaderCell : public UIScrollViewCell {
public:
    ELEMENTS((LblTitle, Label))
};
class AvatarCell : public UIScrollViewCell {
public:
    ELEMENTS((ImgAvatar, Image), (LblName, Label))
};

class QuestsView : public BaseView {
public:
    ELEMENTS((LblTitle, Label), (Quests, UIDynamicScrollView), (BtnBack, UIButton))
    void Arrange(Fields& fields) {
        fields["LblTitle"].Says("Quests");
        fields["Quests"].Cell<QuestCell>().Cell<HeaderCell>("Header");
    }
};

class AvatarsView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (LblTitle, Label), (Avatars, UIDynamicGridView), (BtnConfirm, UIButton))
    void Arrange(Fields& fields) {
        fields["LblTitle"].Says("Choose an avatar");
        fields["Avatars"].Grid(3).Cell<AvatarCell>();
    }
};

class LoadingView : public BaseView {
public:
    ELEMENTS((LblTitle, Label), (Progress, UIProgressBarView), (LblHint, Label))
    void Arrange(Fields& fields) {
        fields["LblTitle"].Says("Setting up the pins");
        fields["LblHint"].Says("A ball that hits the pocket takes more pins than one that hits the head pin.");
    }
};

class TopBarView : public BaseView {
public:
    ELEMENTS((ImgAvatar, Image), (LblSilver, Label), (LblGold, Label), (BtnShop, UIButton))
};
class NavigationView : public BaseView {
public:
    ELEMENTS((BtnStore, UIButton), (BtnArsenal, UIButton), (BtnHome, UIButton), (BtnLeague, UIButton),
             (BtnQuests, UIButton))
};

/// Opens all the others.
class MenuView : public BaseView {
public:
    ELEMENTS((LblTitle, Label), (BtnAlert, UIButton), (BtnReward, UIButton), (BtnSettings, UIButton),
             (BtnProfile, UIButton), (BtnAvatars, UIButton), (BtnQuests, UIButton), (BtnLoading, UIButton),
             (BtnSwipedPages, UIButton), (BtnTooltip, TooltipButton))
    void Arrange(Fields& fields) { fields["LblTitle"].Says("Gallery"); }
};

/// Three pages side by side, each with a list; laid out by hand.
class SwipedView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton))
    std::vector<Ref<UISwipedPage>> Pages;
    Ref<UISwipedPageControl> Control = Make<UISwipedPageControl>();

    void LayOut(SceneObject& root);
    void Update() override { Control->Update(Time::FrameSeconds()); }
};

/// A page that is swiped sideways, with a list of quests that moves up and down.
struct PageWithList {
    Ref<UISwipedPage> Page;
    Ref<UIDynamicScrollView> List;
};
PageWithList AddPageWithList(SceneObject& parent);

/// Feeds the lists of the gallery.
struct Rows : Object, IScrollViewDataSource, IScrollViewDelegate {
    int Count = 0;
    bool HasHeaders = false;

    explicit Rows(int count, bool hasHeaders = false) : Count(count), HasHeaders(hasHeaders) {}

    int GetCellsCount() override { return Count; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    Text GetCellTypeKeyForIndex(int index) override { return HasHeaders && index % 8 == 0 ? Text("Header") : Text(); }
    std::optional<Vector2> GetCellSizeForIndex(UIScrollViewCell&, int, Vector2) override { return Vector2(); }
};

template <class Looks>
class Controller : public BaseController {
public:
    Looks& Shown() const { return LocalView<Looks>(); }

    void OnWindowDidShow() override {
        Fields fields;
        Shown().Describe(fields);
        for (const char* closing : {"BtnClose", "BtnFullsizeClose", "BtnCancel", "BtnOk", "BtnClaim", "BtnBack"}) {
            const UISystem::Field* field = fields.Find(closing);
            const Ref<UIButton> button = field ? field->Object()->Find<UIButton>() : nullptr;
            if (button) Listen(button->Command().OnClick(), Bind<&Controller::Close>(this));
        }
    }

private:
    void Close(UIButton&) { HideWindow(); }
};

class MenuController : public Controller<MenuView> {
public:
    void OnWindowDidShow() override;

private:
    void Open(UIButton& button);

    Ref<Rows> _rows = Make<Rows>(10000, true);
    Ref<Rows> _faces = Make<Rows>(40);
};
class SwipedController : public Controller<SwipedView> {
public:
    void OnWindowDidShow() override;

private:
    Ref<Rows> _rows = Make<Rows>(200);
};

class AlertController : public Controller<AlertView> {};
class RewardController : public Controller<RewardView> {};
class OptionsController : public Controller<OptionsView> {};
class ProfileController : public Controller<ProfileView> {};
class AvatarsController : public Controller<AvatarsView> {};
class LoadingController : public Controller<LoadingView> {};
class TopBarController : public Controller<TopBarView> {};
class NavigationController : public Controller<NavigationView> {};

/// A page between the bars of the menu.
class QuestsController : public Controller<QuestsView> {
public:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    Ref<BaseController> _bars[2] = {Make<TopBarController>(), Make<NavigationController>()};
};

}    // namespace Gallery
