#include "ui/store/arsenal/ball_look.h"

#include "foundation/util/math_extensions.h"
#include "network/data/entity_templates_holder.h"
#include "ui/kit/stage.h"

namespace UISystem {

bool ShowBall(const Ref<Client::EntityTemplatesHolder>& templates, const Text& ballId, Kit::BallOnStage& ball) {
    const auto look = templates->GetVisualBallData(ballId);
    ball.Host().SetActive(bool(look));
    if (look)
        ball.SetLook(look->maincube == "-" ? "" : look->maincube.OrEmpty(), ColorExtensions::ParseColor(*look->color));
    return bool(look);
}

}    // namespace UISystem
