#pragma once

#include "pve_tutorial/tower/pve_tower_stage.h"

namespace Client {
class EntityTemplatesHolder;
class PlayerData;
}    // namespace Client

namespace UISystem {

/// A tower of the campaign: a floor for each frame, from the ground up, and the prize on top. Its object stands on the
/// ground with the middle of its foot.
class PVETower : public Component {
public:
    static Ref<PVETower> Add(SceneObject& parent, Vector2 foot);
    /// One to look at, with so many frames.
    static void AddExample(SceneObject& parent, Vector2 foot, int towerType, int frames, float scale);

    void SetupTower(const Shared::Messages::Configs::PVELevel& levelData, std::int32_t fameLevelId,
                    const Client::EntityTemplatesHolder& templateHolder, const Client::PlayerData& playerData,
                    bool isFirstPlay);
    void UpdateTowerType(int towerType);
    void ViewTransition(float fromSmallToBig);
    void ResetTowerState();

    // Between the frames of a match, with the frames won so far. Each tells its end.
    void PlayStartTowerAnimation(const Callback<>& onEnd);
    void PlayCompleteFrameAnimation(int completedFrames, const Callback<>& onEnd);
    void PlayFailFrameAnimation(int completedFrames, const Callback<>& onEnd);    // leaves it small, as the next one
    void PlayCompleteTowerAnimation(const Callback<>& onEnd);
    void PlayRewindTowerAnimation(int completedFrames, const Callback<>& onEnd);

    static float HeightOf(std::size_t frames);    // in the big view

private:
    void LayOutStairs();
    void GenerateStages(std::size_t count);
    int FloorAfter(int completedFrames) const;    // where the player then stands
    void StandAt(float foot);
    Ref<Engine::Tween> MoveFoot(float foot, float viewFrom, float viewTo);
    void Shrink();
    void HandleSmall();

    Handle<SceneObject> _stairs;
    std::vector<Handle<PVETowerStage>> _stages;    // grows only; those that are not needed are hidden
    std::size_t _stageCount = 0;
    Callback<> _onSmall;
};

}    // namespace UISystem
