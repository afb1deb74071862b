#pragma once

#include "engine/localisation/Format.h"
#include "engine/ui/Label.h"

namespace solvane {

struct DailyQuestGroupMasterData;

// A text of the daily quests' menu.
std::string GetDailyQuestText(const std::string& key, TextArguments arguments = {});
std::string GetDailyQuestGroupName(const DailyQuestGroupMasterData& group);

// What the player has, and what will be left, which stands out where something is spent.
struct HoldingLabels {
    Ref<Label> before, after;

    void Show(int held, int spent) const;
};

}
