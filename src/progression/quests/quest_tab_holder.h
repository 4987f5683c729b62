#pragma once

#include "engine/core/event.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/sheet.h"

namespace Client {

/// Chooses between the season pass and the quests. Beside it are the heads of the season pass's columns, with the
/// button that buys the paid one.
class QuestTabHolder : public BaseView {
public:
    ELEMENTS((BtnSeasonPassSection, UIButton), (BtnQuestsSection, UIButton), (BtnPremium, UIButton),
             (ObjPremiumPurchased, SceneObject))

    static Ref<QuestTabHolder> Add(SceneObject& panel, Kit::Box box);

    void SwitchSeasonPassPurchaseStatus(bool isPurchased);
    void ToSeasonPassSection(bool withNotify);
    void ToQuestsSection(bool withNotify);

    Event<> OnSeasonPassSectionClicked, OnQuestsSectionClicked, OnPremiumButtonClicked;

private:
    void AddColumnHeads(SceneObject& panel, float top);
    void Show(bool isSeasonPass);
    void HandleSeasonPassClicked(UIButton&) { ToSeasonPassSection(true); }
    void HandleQuestsClicked(UIButton&) { ToQuestsSection(true); }
    void HandlePremiumClicked(UIButton&) { OnPremiumButtonClicked.Raise(); }

    struct Tab {
        Handle<Engine::Plate> Body;
        Handle<Engine::Label> Name;
    };
    Tab AddTab(Kit::Box box, const char* name);

    Tab _seasonPass, _quests;
    Handle<SceneObject> _columnHeads;
};

}    // namespace Client
