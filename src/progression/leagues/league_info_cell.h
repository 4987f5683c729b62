#pragma once

#include "engine/animation/tween.h"
#include "engine/ui/label.h"
#include "engine/ui/plate.h"
#include "ui/framework/lists/scroll_view_cell.h"
#include "ui/framework/windows/fields.h"

namespace UISystem {

/// One league in the list of all; the player's own is golden.
class LeagueInfoCell : public UIScrollViewCell {
public:
    ELEMENTS((LblLeagueName, Engine::Label), (ImgLeagueIcon, Engine::Image), (LblIncreasedCard, Engine::Label),
             (ObjMotivatedPhrase, SceneObject))
    void LayOut(SceneObject& root);

    void Setup(const Text& leagueName, const std::string& leagueIconPath, float cardMultiplier, bool isPlayerLeague,
               bool isNextAfterPlayerLeague);

    // A newly reached league first looks like any other, then lights up.
    void PrepareForPromotionAnimation() { ShowAsOwn(false); }
    void RunPromotionAnimation(const Callback<>& callback);

    void OnDeactivated() override;

private:
    void LayOutShield(SceneObject& row);
    void ShowAsOwn(bool isOwn);
    void Sweep(float seconds);    // of a shine over the row
    void LightUp();
    void EndPromotion();

    Handle<Engine::Plate> _ground, _bonus;
    Handle<SceneObject> _rays;
    Handle<Engine::ShineSweep> _gloss;
    Ref<Engine::Sequence> _promotion;
    Callback<> _promotionAnimationCallback;
};

}    // namespace UISystem
