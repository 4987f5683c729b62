#pragma once

#include "gameplay/looks/visual_configs.h"
#include "pve_tutorial/activities/fame_road.h"
#include "pve_tutorial/activities/road_cell.h"
#include "ui/kit/item_card.h"

namespace UISystem {

/// What a cell of a level or a step is drawn from. The sponsor is none before one has signed.
struct RoadCellLooks {
    const FameLevelVisualData* Level = nullptr;
    const SponsorVisualData* Sponsor = nullptr;
    float RoadStart = 0;    // units from the road's foot to the cell's
    float Car = 0;          // and from there to the player
};

/// A level's picture from side to side, which fades into the ground above and below it.
class LevelView {
public:
    static constexpr float Height = 450;

    Ref<Engine::Image> Add(SceneObject& root, float top);    // gives the picture itself
    void Show(const FameLevelVisualData* level, Color ground);

private:
    Handle<Engine::Image> _picture, _left, _right, _fade;
};

/// The foot of the road. The player's way begins at its line.
class SponsorActivitiesStartCell : public RoadCell {
public:
    static constexpr float Height = 520;
    ELEMENTS((ImgBack, Engine::Image), (ObjDecorHolder, SceneObject))
    void LayOut(SceneObject& root);

    void Setup(const RoadCellLooks& looks, float fill, const std::vector<FameDecorVisualData>& decors);
    void HideView() override;

private:
    LevelView _home;
    SponsorActivitiesHelper _decor;
};

/// The gate of a level of fame: in its colours once a sponsor has signed.
class SponsorActivitiesLevelCell : public RoadCell {
public:
    static constexpr float Height = LevelView::Height;
    ELEMENTS((ImgBack, Engine::Image), (LblLevelTitle, Engine::Label), (LblLevelCounter, Engine::Label),
             (ImgSponsorFrame, Engine::Plate), (ImgSponsorLogo, Engine::Image), (ObjNoSponsor, SceneObject),
             (LblSponsorTitle, Engine::Label), (LblFollowers, Engine::Label), (ObjUnlockedHolder, SceneObject),
             (ObjDecorHolder, SceneObject))
    void LayOut(SceneObject& root);

    void Setup(const RoadCellLooks& looks, const SponsorCellData& cellData, const std::vector<Kit::Prize>& unlocked);
    void HideView() override;

private:
    void ShowSponsor(const RoadCellLooks& looks, const SponsorCellData& cellData);
    void ShowUnlocked(const std::vector<Kit::Prize>& items);

    std::int32_t _levelId = -1;    // whose unlocked items it shows
    Handle<Engine::Image> _ground;
    LevelView _view;
    SponsorActivitiesHelper _decor;
};

/// An activity: three towers. Open, done, or locked until the player has enough followers.
class SponsorActivitiesStepCell : public RoadCell {
public:
    static constexpr float Height = 270;
    ELEMENTS((ImgBack, Engine::Image), (BtnSelectLevel, Kit::FaceButton), (LblStepTitle, Engine::Label),
             (ObjProgressHolder, SceneObject), (LblProgress, Engine::Label), (ImgChest, Engine::Image),
             (ImgSponsorLogo, Engine::Image), (LblFollowers, Engine::Label), (ObjLock, SceneObject),
             (ObjCompleted, SceneObject), (NewBadge, SceneObject), (ObjDecorHolder, SceneObject))
    void LayOut(SceneObject& root);

    Event<std::int32_t, const Text&> OnStepClick;    // its level and itself

    void Setup(const RoadCellLooks& looks, const SponsorCellData& cellData, bool isNew);
    void ShowView(int priority) override;
    void HideView() override;

private:
    void ShowOpen(const RoadCellLooks& looks, const SponsorCellData& cellData);
    void ShowLocked();
    void HandleClick(UIButton&) { OnStepClick.Raise(_levelId, _stepId); }

    std::int32_t _levelId = 0;
    Text _stepId;
    Handle<SceneObject> _rays;
    Handle<Component> _calls;
    Handle<Engine::Label> _lockedTitle;
    SponsorActivitiesHelper _decor;
};

/// The border between two levels.
class SponsorActivitiesSeparatorCell : public RoadCell {
public:
    static constexpr float Height = 86;
    ELEMENTS((ImgBackCurrentLevel, Engine::Image), (ImgBackNextLevel, Engine::Image), (ImgSeparator, Engine::Image),
             (ImgBridge, Engine::Image))
    void LayOut(SceneObject& root);

    void Setup(const RoadCellLooks& looks, const FameLevelVisualData* next, float fill);
};

/// The pins at the end of the lane.
class SponsorActivitiesFinishCell : public RoadCell {
public:
    static constexpr float Height = 492;
    ELEMENTS((ImgBack, Engine::Image), (ObjDecorHolder, SceneObject))
    void LayOut(SceneObject& root);

    void Setup(const RoadCellLooks& looks, const std::vector<FameDecorVisualData>& decors);
    void HideView() override;

private:
    SponsorActivitiesHelper _decor;
};

}    // namespace UISystem
