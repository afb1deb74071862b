#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Sora has gone to the harbour, and hasn't come back.

static const AuthoredTemplate home("Quest/Quest_2001_1",
                                   [](SceneObject& root) { AtOnce(root, places::town::talks[0]); });

static const AuthoredTemplate sora("Quest/Quest_2001_2", [](SceneObject& root) {
    Talk(root, places::harbour::talks[7], people::sora);
});

static const AuthoredTemplate yard("Quest/Quest_2001_3",
                                   [](SceneObject& root) { Fight(root, {{-20, 44}}, 2101); });
