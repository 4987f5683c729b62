/*
 * Starts one flight of the intro by its trigger and calls OnIntroEnded when the animator leaves
 * the state of the same name. Leaving a state that is not in IntroKeys ends nothing.
 */
#include "gameplay/cameras/game_intro_camera_variants.h"

#include <algorithm>

#include "engine/math/random.h"

namespace Game {
namespace {

// The triggers and the states that they lead to; the first is over at once.
const std::string IntroKeys[] = {"intro_0", "intro_1", "intro_2", "intro_3"};

}    // namespace

void GameIntroCameraVariants::PlayIntro(bool introEnable, int concrete) {
    IntroAnimator->SetTrigger(!introEnable      ? IntroKeys[0]
                              : concrete == Any ? ChooseVariant()
                                                : "intro_" + std::to_string(concrete));
    AnimationNotifier->StateExit = Bind<&GameIntroCameraVariants::OnStateExit>(this);
}

std::string GameIntroCameraVariants::ChooseVariant() {
    const float r = Random::Share();
    // Chances of 45, 26 and 29 percent for an evenly spread r; 0.5 gives intro_2.
    return IntroKeys[r < 0.45f ? 1 : r < 0.71f ? 2 : 3];
}

void GameIntroCameraVariants::OnStateExit(const AnimatorMoment& info) {
    if (std::find(std::begin(IntroKeys), std::end(IntroKeys), info.State) != std::end(IntroKeys)) OnIntroEnded();
}

}    // namespace Game
