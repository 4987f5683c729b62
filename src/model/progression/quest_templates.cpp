/*
 * Registers the quest templates, with their common base named for both kinds.
 */
#include "model/progression/quest_templates.h"

using namespace Shared::Messages::Quests::Template;

RECORDS((QuestTemplateBase), (QuestTemplate, QuestTemplateBase), (TutorialQuestTemplate, QuestTemplateBase))
