#pragma once

namespace solvane {

struct QuestTexts {
    // The player's task in the quest's current step; empty if the step has no text.
    static std::string Goal(int quest_id);
    // All rewards of a sub quest, with `in_a_line` rewards on each line.
    static std::string Rewards(int quest_id, size_t in_a_line = size_t(-1));
};

}
