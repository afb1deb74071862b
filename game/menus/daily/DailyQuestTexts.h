#pragma once

#include "engine/localisation/Format.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

struct DailyQuestGroupMasterData;

// A text of the daily quests' menu.
std::string GetDailyQuestText(const std::string& key, TextArguments arguments = {});
std::string GetDailyQuestGroupName(const DailyQuestGroupMasterData& group);
// One for each step.
std::string GetDifficultyStars(int difficulty);

}
