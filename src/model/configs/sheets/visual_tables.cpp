/*
 * Names the visual tables in RECORDS, each row type just before its table.
 */
#include "model/configs/sheets/visual_tables.h"

using namespace Sheets;

RECORDS((ballsVisualData), (ballsVisual), (notBallsVisualData), (notBallsVisual), (seasonsVisualData), (seasonsVisual),
        (LeagueVisualConfigData), (LeagueVisualConfig))
