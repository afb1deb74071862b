#pragma once

#include "engine/ui/Build.h"
#include "game/menus/daily/DailyQuestTexts.h"

namespace solvane {
class DailyQuestRewardList;
}

// Parts that the daily quests' menu and its pop-ups share.
namespace solvane::parts {

// Stars in one line. They shrink from `size` if there isn't enough room.
Label& DifficultyStars(ui::Parent parent, float size);
// Sets the templates of the list's rows. The list's object must have a RecyclingList.
void RewardRows(DailyQuestRewardList& list);

}
