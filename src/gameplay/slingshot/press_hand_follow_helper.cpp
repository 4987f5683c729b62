/*
 * Puts its host on a chosen point of the followed rectangle: tracking 0.5 on an element 200 wide
 * with pivot 0 shifts it by 100.
 */
#include "gameplay/slingshot/press_hand_follow_helper.h"

void PressHandFollowHelper::AfterUpdate() {
    if (!_followedTransform) return;
    const Vector2 aside = _followedTransform->Size() * (TrackedPivot - _followedTransform->Pivot());
    const SceneObject& followed = _followedTransform->Host();
    const Vector3 place = followed.LocalPosition() + Vector3{aside.X, aside.Y, 0};
    Host().SetPosition(followed.Parent() ? followed.Parent()->ToWorld(place) : place);
}
