#pragma once

#include <vector>

#include "gameplay/ball/ball_render.h"
#include "gameplay/slingshot/aim_controls.h"
#include "gameplay/slingshot/slingshot_aim_flow.h"
#include "match_rules/records/match_meta_data.h"

namespace Game {

class Ball;

/// The slingshot on the lane, with an aim for each way of control.
class SlingshotObject : public Component {
public:
    using ControlType = Shared::Messages::Models::ControlType;
    struct ControlInfo {
        ControlType Type;
        Handle<BaseAimControl> Control;
    };

    // Set by the scene.
    std::vector<ControlInfo> Controls;
    Handle<SlingshotAimFlow> AimFlow;
    Handle<SceneObject> SidewaysSign;        // beside a ball that the finger only rolls along the foul line
    Handle<SceneObject> OjbSlingShotBall;    // the ball that one sees lying in it
    Handle<BallFollow> ObjSlingshotBallForGirlAnimation;    // goes with the ball that the bowler carries

    BaseAimControl& ActiveRoot();    // the aim that is in use
    /// The last aim of this type; the first of all when there is none.
    void SwitchToControl(ControlType type);

    void TakeBall(const Ball& ball, Vector3 place);    // that the finger pulls back
    void ShowAim(bool isShown);
    void ShowSideways(bool isShown, float x);

private:
    ControlType _type = ControlType::Slingshot;
    Handle<BaseAimControl> _activeRoot;
};

}    // namespace Game
