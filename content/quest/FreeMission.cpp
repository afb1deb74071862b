#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// The characters of a mission in free mode (walking around without a quest). Positions are relative to the
// place that the function `Mission` adds to a field.
static const AuthoredTemplate festival("Quest/Quest_51004001_1", [](SceneObject& root) {
    Chat(root, {}, people::sora, 90021);
    Gossip(root, {{-5.8f, 0}}, 81007);
});
