/*
 * Registers the record that holds the settings of one advertisement placement.
 */
#include "model/economy/placement_templates.h"

using namespace Shared::Messages::Placements::Configs;

RECORDS((PlacementTemplate))
