#pragma once

#include "engine/render/picture.h"
#include "engine/ui/label.h"
#include "ui/framework/controls/button.h"
#include "ui/framework/windows/base_controller.h"
#include "ui/framework/windows/fields.h"

namespace Sheets {
struct LeagueVisualConfigData;
}

namespace UISystem {

class NewLeaguePopupView : public BaseView {
public:
    ELEMENTS((ImgGlow, Engine::Image), (ImgLeagueIcon, Engine::Image), (ImgGloss, Engine::Image),
             (LblLeagueTitle, Engine::Label), (BtnClose, UIButton))
    void LayOut(SceneObject& root);
};

/// Celebrates the league that the player has risen to. It can be closed once that has been seen.
class NewLeaguePopupController : public BaseController {
public:
    // Before it is shown.
    void SetLeagueIcon(const Text& leagueName, Ref<Sprite> leagueIcon, Ref<Picture> leagueGlow,
                       Ref<Picture> leagueGlossMask);
    void SetLeagueIcon(const Sheets::LeagueVisualConfigData& look);

    void OnWindowDidShow() override;

private:
    void ShowClose();
    void Close(UIButton&);

    std::string _title;
    Ref<Sprite> _leagueIcon, _leagueGlow, _leagueGlossMask;
};

}    // namespace UISystem
