#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// The first morning in a town that isn't safe.

static const AuthoredTemplate cherryTrees("Quest/Quest_1001_1", [](SceneObject& root) {
    Goal(root, places::town::talks[4], 4);
    Enemies(root, 1001, {{0, 38}}, true);
    Enemies(root, 1002, {{27, 30}}, true);
});

static const AuthoredTemplate firstWalk("Quest/Quest_1001_2",
                                        [](SceneObject& root) { AtOnce(root, places::town::talks[1]); });

static const AuthoredTemplate ruffians("Quest/Quest_1001_3",
                                       [](SceneObject& root) { Fight(root, {{26, 32}}, 1101); });
