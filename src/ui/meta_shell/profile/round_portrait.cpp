#include "ui/meta_shell/profile/round_portrait.h"

#include "gameplay/looks/bowler_portrait.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

void AddRoundPortrait(SceneObject& parent, Box box) {
    constexpr float Frame = 12;
    const float radius = box.Width / 2;
    AddPlate(parent, box.Shrunk(-Frame), Raised(Gold, {radius + Frame, 5, 7, 5, 14, 18}));
    SceneObject& clip = AddRoundClip(parent, box, radius);
    SceneObject& bowler = AddPicture(clip, {0, 0, box.Width, box.Height}, "Avatars/avatar_1")->Host();
    bowler.Add<Game::BowlerPortrait>([](Game::BowlerPortrait& portrait) {
        portrait.Top = 1.57f;
        portrait.Bottom = 1.13f;
    });
}

}    // namespace UISystem
