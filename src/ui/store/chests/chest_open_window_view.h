#pragma once

#include "ui/framework/controls/button.h"
#include "ui/framework/windows/fields.h"
#include "ui/store/chests/chest_open_box.h"
#include "ui/store/chests/chest_open_card_behaviour.h"
#include "ui/store/chests/chest_open_cards.h"

namespace UISystem {

class ChestOpenWindowView : public BaseView {
public:
    ELEMENTS((BtnNext, UIButton), (BtnClose, UIButton), (BtnOk, UIButton), (ObjSummary, SceneObject),
             (AdCardParent, SceneObject), (BtnAdWatch, UIButton), (TutorialPanel, SceneObject))
    void LayOut(SceneObject& root);

    Handle<ChestOpenBoxBehaviour> BoxBehaviour;
    Handle<ChestOpenCardBehaviour> FlyCardBehaviour;
    Handle<ChestOpenCards> Cards;

    /// Before the cards are set up.
    void Prepare(bool hasChest, bool hasLesson, bool hasAdCard);
    /// What a tap does now: below the chest, wherever that stands.
    void ShowWords(std::string_view words);
    void ShowSummary();

private:
    void LayOutSummary(SceneObject& sheet);
    void LayOutTutorial(SceneObject& sheet);
    void PlaceLesson(float top);

    float _lessonInSummary = 0;    // its upper edge there
};

}    // namespace UISystem
