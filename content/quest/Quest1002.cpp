#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Nobody guards a town alone.

static const AuthoredTemplate whereTo("Quest/Quest_1002_1",
                                      [](SceneObject& root) { AtOnce(root, places::town::talks[0]); });

static const AuthoredTemplate companions("Quest/Quest_1002_2",
                                         [](SceneObject& root) { AtOnce(root, places::town::talks[0]); });

static const AuthoredTemplate shops("Quest/Quest_1002_3",
                                    [](SceneObject& root) { Fight(root, {{0, 36}}, 1102); });
