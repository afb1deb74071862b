#pragma once

#include "engine/ui/Build.h"
#include "game/menus/daily/DailyQuestTexts.h"

namespace solvane {
class DailyQuestRewardList;
}

// What the daily quests' menu and its pop-ups share.
namespace solvane::parts {

// As many of them show as the quest is difficult.
std::vector<Ref<SceneObject>> DifficultyStars(ui::Parent parent, float size);
// The looks of such a list's rows; it scrolls with the recycling list beside it.
void RewardRows(DailyQuestRewardList& list);

}
