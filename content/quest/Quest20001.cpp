#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// An old lady's purse was stolen.

static const AuthoredTemplate lady("Quest/Quest_20001_1", [](SceneObject& root) {
    Talk(root, places::town::talks[3], people::old_lady);
});

static const AuthoredTemplate thieves("Quest/Quest_20001_2",
                                      [](SceneObject& root) { Fight(root, places::town::talks[5], 1103); });
