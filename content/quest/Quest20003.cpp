/*
 * Leads the player from a talk with the dock worker through a search for two crates to a drive and
 * a last walk to the end of the quest.
 */
#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 20003: two crates have gone astray in the harbour.

static const AuthoredTemplate worker("Quest/Quest_20003_1", [](SceneObject& root) {
    Talk(root, places::harbour::talk_spots[1], people::dock_worker);
});

// Both search steps add both crates, because the player can find them in either order.
static void LookForCrates(SceneObject& root) {
    Search(root, places::harbour::talk_spots[4], 1, {2, 3});
    Search(root, places::harbour::talk_spots[0], 2, {2, 3});
}
static const AuthoredTemplate firstCrate("Quest/Quest_20003_2", &LookForCrates);
static const AuthoredTemplate secondCrate("Quest/Quest_20003_3", &LookForCrates);

// The same index picks the car's destination and the goal below, so the trigger lies where the car
// arrives.
static constexpr int harbour = 2, warehouse_start = 3;
static constexpr Spot warehouse = places::harbour::starts[warehouse_start];

static const AuthoredTemplate drive("Quest/Quest_20003_4", [](SceneObject& root) {
    Drive(root, {places::harbour::talk_spots[1], {{3.6f, 4}, {3.7f, -1.6f}}, "Quest/DockWorker"}, harbour,
          warehouse_start);
    Goal(root, warehouse);
});

static const AuthoredTemplate door("Quest/Quest_20003_5", [](SceneObject& root) {
    Lead(root, {{warehouse.place + glm::vec2(1.5f, 1), 90}, {{-10, 61.8f}, {-7.4f, 62}}, "Quest/DockWorker"});
});
