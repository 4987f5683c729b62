/*
 * Lists the record of a single turn for registration.
 */
#include "match_rules/records/player_frame_data.h"

using namespace Shared::Messages::Models;

RECORDS((PlayerFrameData))
