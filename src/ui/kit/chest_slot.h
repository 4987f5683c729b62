#pragma once

#include "ui/kit/pieces.h"

namespace Kit {

/// The place of a won chest on the home page.
class ChestSlot : public BaseView {
public:
    struct Chest {
        std::string_view Picture, Origin;    // "TOUR 2"
    };

    Handle<FaceButton> BtnHurry, BtnWatchAd, BtnOpen;    // the ad is hidden until there is one

    static Ref<ChestSlot> Add(SceneObject& parent, Box box);

    void ShowEmpty();
    void ShowLocked(const Chest& chest, std::string_view duration);
    void ShowOpening(const Chest& chest, std::string_view timeLeft, std::string_view price);
    void ShowReady(const Chest& chest);

private:
    enum State { Empty, Locked, Opening, Ready, StateCount };
    struct Look {
        Handle<SceneObject> Root;
        Handle<Image> Picture;
        Handle<Engine::Label> Origin, Time;
    };
    Look& AddLook(State state, Vector2 size, const Tone& tone, const PlateStyle& style);
    void Show(State state, const Chest& chest = {}, std::string_view time = {});

    Look _looks[StateCount];
};

}    // namespace Kit
