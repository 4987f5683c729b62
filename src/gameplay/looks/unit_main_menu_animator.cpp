#include "gameplay/looks/unit_main_menu_animator.h"

#include "engine/math/random.h"
#include "engine/scene/catalogue.h"
#include "foundation/scheduling/director.h"
#include "gameplay/looks/visual_configs.h"

namespace Game {

void UnitMainMenuAnimator::HandleInventoryUpdated(const List<Text>& itemIds) {
    const VisualCharacterConfig& looks = *LocalConfigHolder::Default()->VisualCharacterConfig;
    for (const Text& id : itemIds) {
        const CharacterVisualData* look = looks.GetDataForId(id);
        if (look && look->Id != _activeCharacterId) return SetupCharacter(*look);
    }
}

void UnitMainMenuAnimator::SetupCharacter(const CharacterVisualData& look) {
    StopTimer();
    if (const auto last = _loadedCharacters.find(_activeCharacterId); last != _loadedCharacters.end())
        last->second->SetActive(false);
    _activeCharacterId = look.Id;

    Handle<SceneObject>& figure = _loadedCharacters[look.Id];
    if (!figure) {
        const auto made = Engine::Catalogue::Load<Engine::Template>(look.PrefabPath);
        if (!made) {
            _loadedCharacters.erase(look.Id);
            return;
        }
        figure = made->Create(&Host());
        figure->SetLayerOfAll(Layer);
        figure->Find<CharacterRoot>()->Animator->SetTable(look.MMAnimatorController);
    }
    _character = figure->Find<CharacterRoot>();
    figure->SetActive(true);
    StartTimer();
}

void UnitMainMenuAnimator::OnActivated() {
    if (_character) StartTimer();
}

void UnitMainMenuAnimator::PlayNextIn(float least, float most) {
    Director::Instance().StateScheduler().Schedule(Bind<&UnitMainMenuAnimator::UpdateState>(this),
                                                   Random::Between(least, most));
}

void UnitMainMenuAnimator::StartTimer() { PlayNextIn(0.5f, 4); }
void UnitMainMenuAnimator::StopTimer() {
    Director::Instance().StateScheduler().Unschedule(Bind<&UnitMainMenuAnimator::UpdateState>(this));
}

void UnitMainMenuAnimator::UpdateState() {
    if (Random::Fraction() < 0.5) return PlayCallAnimation();
    _character->Animator->SetTrigger("Idle 2");
    PlayNextIn(20, 40);
}

void UnitMainMenuAnimator::PlayCallAnimation() {
    if (!_character) return;
    _character->Animator->SetTrigger("Call");
    PlayNextIn(20, 40);
}

}    // namespace Game
