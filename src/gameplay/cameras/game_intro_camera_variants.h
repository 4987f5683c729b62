#pragma once

#include "gameplay/looks/animation_notifier.h"

namespace Game {

/// The flight through the hall before a match: one of three, or none at all.
class GameIntroCameraVariants : public Component {
public:
    static constexpr int Any = -1;

    Handle<Game::AnimationNotifier> AnimationNotifier;    // of the animator below
    Handle<Animator> IntroAnimator;
    Callback<> OnIntroEnded;

    void PlayIntro(bool introEnable, int concrete = Any);

private:
    static std::string ChooseVariant();
    void OnStateExit(const AnimatorMoment& info);
};

}    // namespace Game
