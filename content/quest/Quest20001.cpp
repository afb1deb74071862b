#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 20001: an old lady's purse was stolen.

static const AuthoredTemplate lady("Quest/Quest_20001_1", [](SceneObject& root) {
    Talk(root, places::town::talk_spots[3], people::old_lady);
});

// The battle ends when one of the thieves gives up, with 30 % of his HP left.
static const AuthoredTemplate thieves("Quest/Quest_20001_2", [](SceneObject& root) {
    constexpr int thief = 501;
    Subdue(root, places::town::talk_spots[5], 1103, thief, 30);
});

static const AuthoredTemplate purse("Quest/Quest_20001_3", [](SceneObject& root) {
    Talk(root, places::town::talk_spots[3], people::old_lady);
});
