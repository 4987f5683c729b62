#pragma once

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/progress_bar_view.h"
#include "ui/framework/generated/fields.h"
#include "ui/framework/scroll/drag_area_view.h"
#include "ui/kit/face_button.h"
#include "ui/store/arsenal/item_stats.h"

namespace UISystem {

class ArsenalItemView : public BaseView {
public:
    ELEMENTS((BtnClose, UIButton), (LblRarity, Engine::Label), (ImgItem, Engine::Image), (LblName, Engine::Label),
             (LblLevel, Engine::Label), (LblMaxLevel, Engine::Label), (CardBar, UIProgressBarView), (ER, Engine::Label),
             (ERUpgradeValue, Engine::Label), (Charisma, Engine::Label), (BtnEquip, UIButton), (BtnUpgrade, UIButton),
             (BtnBuy, UIButton), (LblRemaingCount, Engine::Label))
    void LayOut(SceneObject& root);

    Handle<ArsenalItemStatHolder> Stats;
    Handle<UIDragAreaView> TopStatsPanel;    // held, it shows the stats of the top level
    Handle<SceneObject> ERPanel, CharismaPanel, ObjPurchaceBlock;

    void ShowItem(const ItemCardData& item);
    void Celebrate();    // it has risen a level

private:
    void LayOutPanel(SceneObject& sheet);
    void LayOutButtons(SceneObject& sheet);

    Handle<Engine::Plate> _rarity, _levelPlate;
    Handle<SceneObject> _flash;
};

}    // namespace UISystem
