/*
 * Draws the border row of a league table, the place where a coloured strip ends or begins. LayOut
 * builds both variants once, and Setup then picks title, arrows, colour and shape, so one cell can
 * serve either border.
 */
#include "progression/leagues/league_zone_cell.h"

#include "common/vocabulary.h"
#include "foundation/util/ui_utils.h"
#include "progression/leagues/league_zone.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Height = 98, Gap = 8;    // to the rows that lie on no strip
}

void LeagueZoneCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({1080, Height});
    _end = AddPlate(root, {}, {});
    _strip = AddPlate(root, {}, {});
    SceneObject& words = AddArea(root, {}, "Words");
    Rectangle::On(words)->Place({0.5f, 0.5f}, {}, {560, 72});
    LblTitle = AddText(words, {70, 0, 420, 72}, "", Letters::Head, Forest);
    const auto addArrows = [&words](const char* picture) {
        SceneObject& arrows = AddLayer(words, "Arrows");
        // The words are 560 wide, so arrows of 52 at 0 and 508 touch both edges, with the title
        // between them from 70 to 490.
        for (const float left : {0.0f, 508.0f}) AddPicture(arrows, {left, 10, 52, 52}, picture);
        return &arrows;
    };
    ObjPromotionArrows = addArrows("UI/Icons/arrow_up");
    ObjDemotionArrows = addArrows("UI/Icons/arrow_down");
}

void LeagueZoneCell::Setup(bool isPromotion) {
    const Color color = isPromotion ? PromotionColor : DemotionColor;
    LblTitle->SetText(UIUtils::GetUpperString(isPromotion ? Game::Vocabulary::LEAGUE_PROMOTION_ZONE_TITLE
                                                          : Game::Vocabulary::LEAGUE_DEMOTION_ZONE_TITLE));
    ObjPromotionArrows->SetActive(isPromotion);
    ObjDemotionArrows->SetActive(!isPromotion);
    _end->SetStyle(Flat(ZoneRounding, color, color));
    _strip->SetStyle(Flat(0, color, color));
    // The rounded plate covers 0 to 90 for promotion and 8 to 98 for demotion.
    PlaceZone(*_end, isPromotion ? 0 : Gap, isPromotion ? Height - Gap : Height);
    // A square piece of the same colour hides the rounding on the side where the strip goes on:
    // the upper half for promotion, the lower for demotion.
    PlaceZone(*_strip, isPromotion ? 0 : Height / 2, isPromotion ? Height / 2 : Height);
}

}    // namespace UISystem
