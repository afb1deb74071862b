#include "engine/scene/Template.h"
#include "game/field/scene/QuestEventObject.h"

using namespace solvane;

// The quests of several players, each of which is one battle. The table of steps names their templates.

static void Fight(SceneObject& root, int quest_id, const char* place = "Battle/MultiCoopBattle") {
    AuthoredTemplate::Find(place)->Instantiate(root).Add<StartingQuestEventObject>().quest_id = quest_id;
}

static const AuthoredTemplate quay("Quest/Quest_60001_1", [](SceneObject& root) { Fight(root, 60001); });
static const AuthoredTemplate warehouses("Quest/Quest_60002_1", [](SceneObject& root) { Fight(root, 60002); });
static const AuthoredTemplate harbour("Quest/Quest_60003_1",
                                           [](SceneObject& root) { Fight(root, 60003); });
static const AuthoredTemplate festival("Quest/Quest_60011_1", [](SceneObject& root) {
    Fight(root, 60011, "Battle/EventMultiCoopBattle");
});
