#include "pve_tutorial/tower/pve_tower.h"

#include <algorithm>

#include "common/constants.h"
#include "gameplay/looks/visual_configs.h"
#include "model/progression/fame.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "pve_tutorial/fame_progress.h"
#include "ui/kit/pieces.h"

using namespace Kit;
using namespace Shared::Messages::Configs;

namespace UISystem {

using namespace Game::Constants;

Ref<PVETower> PVETower::Add(SceneObject& parent, Vector2 foot) {
    const Ref<Rectangle> place = Rectangle::Create("Tower", &parent);
    place->SetAnchors({0, 1});
    place->SetPivot({0.5f, 0});
    place->SetAnchoredPosition({foot.X, -foot.Y});
    place->SetSizeDelta({PVETowerStage::Width, 0});
    const Ref<PVETower> tower = place->Host().Add<PVETower>();
    tower->LayOutStairs();
    return tower;
}

void PVETower::AddExample(SceneObject& parent, Vector2 foot, int towerType, int frames, float scale) {
    const Ref<PVETower> tower = Add(parent, foot);
    tower->GenerateStages(frames + 1);
    const char* racks[] = {"44,33,35,22,24,26,11,13,15,17", "44,22,26", "44,33,35"};
    for (int i = 0; i < frames; ++i) {
        PVEFrame frame;
        const auto pins = Make<PinTypeLayout>();
        pins->Positions = racks[(i + towerType) % 3];
        frame.PinLayout = {pins};
        tower->_stages[i]->ToRuleState(frame);
    }
    tower->_stages[frames]->ToChestState(Client::EntityTemplatesHolder::GetPathToChestIcon("tower_chest"), nullptr);
    tower->UpdateTowerType(towerType);
    tower->ViewTransition(0);
    tower->Host().SetLocalScale(scale);
}

float PVETower::HeightOf(std::size_t frames) {
    return PVE_TOWER_STAIRS_HEIGHT + PVE_TOWER_STAGE_HEIGHT * static_cast<float>(frames + 1);
}

void PVETower::LayOutStairs() {
    const Ref<Rectangle> stairs = Rectangle::Create("Stairs", &Host());
    stairs->SetAnchors({0.5f, 0});
    stairs->SetPivot({0.5f, 0});
    stairs->SetSizeDelta({PVETowerStage::Width, PVE_TOWER_STAIRS_HEIGHT});
    _stairs = &stairs->Host();
    for (const Box step : {Box{40, 0, 880, 130}, Box{0, 126, 960, 130}, Box{-40, 252, 1040, 130}})
        AddPlate(*_stairs, step, {});
}

void PVETower::GenerateStages(std::size_t count) {
    while (_stages.size() < count) {
        _stages.push_back(PVETowerStage::Add(Host()));
        const float height = PVE_TOWER_STAIRS_HEIGHT + PVE_TOWER_STAGE_HEIGHT * static_cast<float>(_stages.size() - 1);
        Rectangle::On(_stages.back()->Host())->SetAnchoredPosition({0, height});
    }
    _stageCount = count;
    for (std::size_t i = 0; i < _stages.size(); ++i) _stages[i]->Host().SetActive(i < count);
}

void PVETower::SetupTower(const PVELevel& levelData, std::int32_t fameLevelId,
                          const Client::EntityTemplatesHolder& templateHolder, const Client::PlayerData& playerData,
                          bool isFirstPlay) {
    const auto& frames = levelData.Frames.OrEmpty();
    GenerateStages(frames.size() + 1);
    for (const auto& stage : _stages) stage->SetupPlayerAvatar(playerData.AvatarID.Get());
    for (std::size_t i = 0; i < frames.size(); ++i) _stages[i]->ToRuleState(*frames[i]);

    PVETowerStage& prize = *_stages[frames.size()];
    if (!isFirstPlay) return prize.ToSilverState();
    const auto chest = templateHolder.GetVisualChestData(levelData.ChestId);
    const auto progress = PVE::ProgressOf(playerData, fameLevelId);
    const auto* sponsor =
        progress ? Game::LocalConfigHolder::Default()->VisualSponsorConfig->GetSponsorData(progress->SelectedSponsor)
                 : nullptr;
    prize.ToChestState(chest ? Client::EntityTemplatesHolder::GetPathToChestIcon(chest->Icon) : "",
                       sponsor ? sponsor->Texture : nullptr);
}

void PVETower::UpdateTowerType(int towerType) {
    constexpr Color Stairs[] = {TowerBlueColor, TowerYellowColor, TowerPurpleColor};
    const Tone tone = BrightTone(Stairs[std::clamp(towerType, 1, 3) - 1]);
    for (const Ref<SceneObject>& step : _stairs->Children())
        step->Find<Engine::Plate>()->SetStyle(Raised(tone, {20, 8, 0, 6, 0, 0}));
    for (std::size_t i = 0; i < _stageCount; ++i) _stages[i]->UpdateTowerType(towerType);
}

void PVETower::ViewTransition(float fromSmallToBig) {
    const float share = std::clamp(fromSmallToBig, 0.0f, 1.0f);
    Host().SetLocalScale(PVE_TOWER_SMALL_SIZE_SCALE + (1 - PVE_TOWER_SMALL_SIZE_SCALE) * share);
    for (std::size_t i = 0; i < _stageCount; ++i) _stages[i]->ViewTransition(share);
}

void PVETower::ResetTowerState() {
    for (const auto& stage : _stages) stage->ResetStageState();
}

}    // namespace UISystem
