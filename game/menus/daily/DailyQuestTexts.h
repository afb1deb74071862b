#pragma once

#include "engine/localisation/Format.h"
#include "game/ui/HoldingLabels.h"

namespace solvane {

struct DailyQuestGroupMasterData;

// Returns a text of the table "DailyQuestMenu".
std::string GetDailyQuestText(const std::string& key, TextArguments arguments = {});
std::string GetDailyQuestGroupName(const DailyQuestGroupMasterData& group);
// Returns the difficulty as a row of stars, in rich text.
std::string GetDifficultyStars(int difficulty);

}
