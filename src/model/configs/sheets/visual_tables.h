#pragma once

#include "model/configs/sheets/sheet.h"

/// How items, seasons and leagues look. Pictures are named without their folder; "-" is none.
namespace Sheets {

// color and emissioncolor: "red,green,blue" or with an alpha, each from 0 to 1. The last eight columns are
// parameters of the ball's material.
SHEET(ballsVisual, (id, Text), (name, Text), (icon, Text), (description, Text), (emissioncolor, Text), (color, Text),
      (maincube, Text), (metallicglosscube, Text), (emissioncube, Text), (bloomcube, Text), (normalpower, float),
      (metallic, float), (glossiness, float), (fresnelexp, float), (reflectionpower, float), (ambientpower, float),
      (shadowradius, float), (bloompower, float))

SHEET(notBallsVisual, (id, Text), (name, Text), (icon, Text), (description, Text))

// Colours as in a web page: "#1a2b3c".
SHEET(seasonsVisual, (id, Text), (banner, Text), (popupprint, Text), (colorpopupbottom, Text), (colorpopuptop, Text),
      (colorlevelback, Text))

SHEET(LeagueVisualConfig, (leagueid, Text), (name, Text), (icon, Text), (glow, Text), (glossmask, Text))

}    // namespace Sheets
