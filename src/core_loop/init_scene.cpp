/*
 * Registers the initial scene under its name, along with the function that fills it. That function
 * captures nothing and creates the scheduling and transfer objects first, then the UI root panel,
 * and the developers' corner last.
 */
#include "common/constants.h"
#include "devtools/debug/debug_ui.h"
#include "engine/scene/catalogue.h"
#include "foundation/scene/transfer_ui.h"
#include "foundation/scheduling/mirren_schedule.h"
#include "ui/framework/windows/root_panel.h"

namespace {

/// The first scene holds what outlasts all others.
const RegisterScene Init{Game::Constants::INIT_SCENE_NAME, [] {
                             SceneObject::Create("Schedule")->Add<Misc::Synchronization::MirrenSchedule>();
                             SceneObject::Create("Transfer")->Add<TransferUi>();
                             UISystem::CreateRootPanel();
                             BuildDevelopersCorner();
                         }};

}    // namespace
