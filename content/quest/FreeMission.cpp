#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Characters who talk in a field while the player has no quest. This template is named like a quest's step,
// because FreeMissionGenerator looks it up in QuestStepMaster.csv. Positions are relative to the `spot` that
// is given to `Mission` in content/field/Field.h.
static const AuthoredTemplate festival("Quest/Quest_51004001_1", [](SceneObject& root) {
    Chat(root, {}, people::sora, 90021);
    Gossip(root, {{-5.8f, 0}}, 81007);
});
