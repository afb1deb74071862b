#pragma once

namespace solvane {

// What players read of a quest.
struct QuestWords {
    // What to do in the step that it has come to; nothing when that has no words.
    static std::string Goal(int quest_id);
    // All that a sub quest brings, in one line unless told how many stand in each.
    static std::string Rewards(int quest_id, size_t in_a_line = size_t(-1));
};

}
