#include "menu/home/season_button.h"

#include "common/vocabulary.h"
#include "engine/scene/catalogue.h"
#include "model/configs/find.h"
#include "model/configs/meta/seasons.h"
#include "model/economy/season_pass.h"
#include "model/economy/season_templates.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "progression/quests/quest_module.h"
#include "progression/quests/reward_looks.h"
#include "ui/kit/movement.h"

using namespace Kit;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::RewardLine::Template;

namespace UISystem {

Ref<MMRewards> MMRewards::Add(SceneObject& parent, Box box) {
    const Ref<FaceButton> button = AddShortcut(parent, box, Violet);
    const Ref<MMRewards> season = button->Host().Add<MMRewards>();
    SceneObject& face = button->Face->Host();
    season->ClaimButton = button;
    season->_imgPattern =
        AddPicture(AddRoundClip(face, Box{0, 0, box.Width, box.Height}.Shrunk(5), 40), {-86, 0, 370, 244}, "");
    season->_imgPattern->SetAlpha(0.4f);
    SceneObject& highlight = AddLayer(face, "Highlight");
    season->_objHighlight = &highlight;
    AddGlow(highlight, {14, -16, 180, 180}, Gold.Middle, 0.8f);
    season->_imgReward = AddPicture(highlight, {34, 2, 140, 140}, "");
    season->_imgReward->Host().Add<Hops>();
    AddText(highlight, {4, 146, 200, 80}, Game::Vocabulary::NEW_REWARD_LABEL, Letters::Label, Violet);

    SceneObject& progress = AddLayer(face, "Progress");
    season->_objProgress = &progress;
    AddPicture(progress, {36, -14, 136, 136}, "UI/Icons/ticket");
    season->_lblName = AddText(progress, {4, 108, 200, 66}, "", Letters::Tiny, Violet);
    season->_bar = AddBar(progress, {20, 194, 148, 34}, Gold);
    SceneObject& level = AddPlate(progress, {140, 180, 62, 62}, Raised(Gold, MarkRelief))->Host();
    season->_lblLevel = AddText(level, {2, 0, 58, 58}, "", Letters::Label, Gold);
    return season;
}

namespace {

/// The first that waits to be collected.
Text FirstReward(const Shared::Messages::RewardLine::SeasonVersion& season) {
    for (const auto& level : season.RewardLine.OrEmpty())
        for (const auto& slot : {level->FreeRewardSlot, level->PaidRewardSlot})
            if (slot->Status == Shared::Messages::RewardLine::RewardStatus::NotReceived) return slot->RewardEnitityId;
    return "";
}

}    // namespace

void MMRewards::UpdateRewardButton() {
    const auto season = _services->Quests ? _services->Quests->CurrentSeason() : nullptr;
    Host().SetActive(bool(season));
    if (!season) return;
    const bool hasReward = _services->Quests->HadUnclaimedRewardInCurrentSeasonPass();
    QuestBtnState = hasReward ? QuestButtonState::SeasonPassReward : QuestButtonState::Default;
    _objHighlight->SetActive(hasReward);
    _objProgress->SetActive(!hasReward);
    const auto look = _services->Templates ? _services->Templates->GetVisualSeasonData(season->Id) : nullptr;
    _imgPattern->Host().SetActive(bool(look));
    if (look)
        _imgPattern->SetSource(Engine::Catalogue::Load<Sprite>(
            Client::EntityTemplatesHolder::GetPathToSeasonPassPopupPrint(look->popupprint)));
    if (hasReward) return _imgReward->SetSource(Client::LookOfReward(*_services, FirstReward(*season)).Icon);

    SetupRewardPointBar();
    const auto seasons = Client::ConfigLocator::GetTypedConfig<SeasonsConfig>();
    const auto known = seasons ? FindRow(seasons->SeasonTemplates.OrEmpty(), &SeasonTemplate::Id, season->Id) : nullptr;
    _lblName->SetText((known ? known->Name.OrEmpty() : "") + "\nSEASON");
}

void MMRewards::SetupRewardPointBar() {
    const auto& season = _services->Quests->CurrentSeason();
    const auto config = Client::ConfigLocator::GetTypedConfig<RewardLevelConfig>();
    std::int32_t nextLevel = 1, from = 0, to = 0;
    for (const auto& level :
         config ? config->RewardLevelTemplates.OrEmpty() : std::vector<Ref<RewardLevelTemplate>>()) {
        from = std::exchange(to, level->RewardPoints);
        nextLevel = level->Level;
        if (nextLevel > season->Level) break;
    }
    _lblLevel->SetText(std::to_string(nextLevel));
    _bar->SetProgress(to > from ? float(season->RewardPoints - from) / float(to - from) : 0);
}

}    // namespace UISystem
