#pragma once

#include "common/services.h"
#include "pve_tutorial/tower/pve_tower.h"
#include "ui/framework/windows/base_view.h"
#include "ui/framework/windows/fields.h"
#include "ui/kit/face_button.h"

namespace Shared::Messages::Configs {
struct FameStep;
struct PVELevelConfig;
}    // namespace Shared::Messages::Configs

namespace UISystem {

/// Below a tower. Grey until the tower before it has been won.
class TowerSelectButton : public Kit::FaceButton {
public:
    Text PVELevelID;

    void Setup(const Text& pveLevelId, bool isActive);
    void SetActive(bool isActive);

    Handle<SceneObject> ObjectForLockedState;
};

/// The light behind the chosen tower. It fills from below.
class TowerSelector : public Component {
public:
    void SetupSelector(int order, int stageCount);

private:
    static constexpr float TopOffset = 200;
    int _currentSelected = -1;
    int _stageCount = -1;
};

class TowerChooseScreenView : public BaseView {
public:
    ELEMENTS((LblActivityName, Engine::Label), (BtnBack, UIButton), (BtnPlay, UIButton), (Selector, TowerSelector),
             (Towers, std::vector<PVETower>), (BtnTowers, std::vector<TowerSelectButton>),
             (BtnDebugUnlockAll, UIButton))
    void LayOut(SceneObject& root);

private:
    void LayOutSky(SceneObject& root);
    void LayOutTower(SceneObject& sheet, int order);
};

/// The choice between the three towers of an activity. The next one that is open is chosen at first.
class TowerChooseScreenController : public BaseController {
public:
    TowerChooseScreenController(const Ref<Client::Services>& services,
                                const Ref<Shared::Messages::Configs::FameStep>& fameStep, std::int32_t fameLevelId);

    /// Fame level, step, tower. The screen stays open.
    Callback<std::int32_t, const Text&, const Text&> OnPlayClicked;

    void OnWindowDidShow() override;
    void OnWindowWillHide() override { OnPlayClicked = {}; }

private:
    TowerChooseScreenView& Shown() const { return LocalView<TowerChooseScreenView>(); }
    void SetupTowers();
    void Select(int order);
    void HandleTower(UIButton& button);
    void HandlePlay(UIButton&);
    void HandleBack(UIButton&);
    void HandleUnlockAll(UIButton&);

    const Ref<Client::Services> _services;
    const Ref<Shared::Messages::Configs::FameStep> _fameStep;
    const std::int32_t _fameLvlID;
    const Ref<Shared::Messages::Configs::PVELevelConfig> _pVELevelConfig;
    Text _selectedPVELevelID;
};

}    // namespace UISystem
