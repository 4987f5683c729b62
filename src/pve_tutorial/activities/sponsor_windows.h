#pragma once

// The windows around a sponsor and his activities, as the player meets them.
#include "pve_tutorial/activities/new_step_popup.h"
#include "pve_tutorial/activities/sponsor_select_window.h"
#include "pve_tutorial/activities/sponsor_selected_window.h"
