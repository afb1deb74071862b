#pragma once

#include "engine/ui/Build.h"
#include "game/menus/daily/DailyQuestTexts.h"

namespace solvane {
class DailyQuestRewardList;
}

// What the daily quests' menu and its pop-ups share.
namespace solvane::parts {

// As large as they fit beside each other.
Label& DifficultyStars(ui::Parent parent, float size);
// The looks of such a list's rows; it scrolls with the recycling list beside it.
void RewardRows(DailyQuestRewardList& list);

}
