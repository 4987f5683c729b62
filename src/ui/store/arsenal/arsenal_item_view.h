#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/scroll/drag_area_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"
#include "ui/store/arsenal/item_stats.h"

namespace Kit {
class BallOnStage;
}

namespace Client {
class EntityTemplatesHolder;
}

namespace UISystem {

class ArsenalItemView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (LblRarity, Engine::Label), (ImgItem, Engine::Image), (LblName, Engine::Label),
             (LblLevel, Engine::Label), (LblMaxLevel, Engine::Label), (CardBar, UIProgressBarView), (ER, Engine::Label),
             (ERUpgradeValue, Engine::Label), (Charisma, Engine::Label), (BtnEquip, UIButton), (BtnUpgrade, UIButton),
             (BtnBuy, UIButton), (LblUpgradeCost, Engine::Label), (LblRemaingCount, Engine::Label),
             (BtnDebugBuyItem, UIButton), (BtnDebugBuyItemCard, UIButton), (Btn_DebugBuyItemAllCard, UIButton))
    void LayOut(SceneObject& root);

    Handle<ArsenalItemStatHolder> ObjStatHolder;
    Handle<UIDragAreaView> TopStatsPanel;    // held, it shows the stats of the top level
    Handle<SceneObject> ERPanel, CharismaPanel, ObjPurchaceBlock;
    Handle<SceneObject> DebugPanel;    // what developers buy

    void ShowItem(const Ref<Client::EntityTemplatesHolder>& templates, const ItemCardData& item);
    void ShowAsNew();
    void Celebrate();          // it has risen a level
    void ShowBought();         // a card goes to the others
    void StopCelebrating();    // or the next item would seem to have risen, too

private:
    void LayOutPanel(SceneObject& sheet);
    void LayOutButtons(SceneObject& sheet);
    void LayOutDebug(SceneObject& sheet);
    void LightUp();

    Handle<Kit::BallOnStage> _ball;    // in place of a picture
    Handle<Engine::Plate> _rarity, _levelPlate;
    Handle<SceneObject> _burst;
};

}    // namespace UISystem
