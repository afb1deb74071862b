#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// The leader of the gang holds court on the roof of the school.

static const AuthoredTemplate roof("Quest/Quest_1003_1", [](SceneObject& root) {
    Talk(root, {{-26, 26}, 180}, people::gang_leader, 2 * storey_height + 0.12f);
});

static const AuthoredTemplate duel("Quest/Quest_1003_2",
                                   [](SceneObject& root) { Fight(root, {{0, 10}}, 3101); });

static const AuthoredTemplate peace("Quest/Quest_1003_3", [](SceneObject& root) {
    Talk(root, places::school::talks[0], people::gang_leader);
});
