/*
 * Lists two plain chest records, which need no further code.
 */
#include "model/economy/win_chest_templates.h"

using namespace Shared::Messages::NoobyChestPool::Template;
using namespace Shared::Messages::WinChests::Template;

RECORDS((WinChestTemplate), (NoobyChestStage))
