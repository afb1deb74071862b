#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Two crates have gone astray in the harbour.

static const AuthoredTemplate worker("Quest/Quest_20003_1", [](SceneObject& root) {
    Talk(root, places::harbour::talks[1], people::dock_worker);
});

static void LookForCrates(SceneObject& root) {
    Search(root, places::harbour::talks[4], 1, {2, 3});
    Search(root, places::harbour::talks[5], 2, {2, 3});
}
static const AuthoredTemplate firstCrate("Quest/Quest_20003_2", &LookForCrates);
static const AuthoredTemplate secondCrate("Quest/Quest_20003_3", &LookForCrates);

static const AuthoredTemplate warehouse("Quest/Quest_20003_4", [](SceneObject& root) {
    Lead(root, {places::harbour::talks[1], {{0, 2}, {-5, -4}, {-8, 3}}, "Quest/DockWorker"});
});
