#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Whom one may meet in the free field, wherever the mission is put.
static const AuthoredTemplate festival("Quest/Quest_51004001_1", [](SceneObject& root) {
    Chat(root, {}, people::sora, 90021);
    Gossip(root, {{-5.8f, 0}}, 81007);
});
