#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 2002: black flags hang all over the town, as part of an evil plan.

static const AuthoredTemplate flags("Quest/Quest_2002_1", [](SceneObject& root) { AtOnce(root, {{3, 33}}); });

// Adds the three flags that the player must find: in the street, on the square and in the park.
static void LookForFlags(SceneObject& root) {
    // The quest's steps in which the player looks for the flags. Each step ends when the player finds a flag.
    const std::vector steps = {2, 3, 4};
    // The icons above the pirates' flags float so high that the player sees the icons from afar.
    constexpr float icon_height = 2.5f;
    Search(root, {{-3.4f, 8}, 200}, 1, steps, icon_height);
    Search(root, {{0, 46.4f}, 180}, 2, steps, icon_height);
    Search(root, places::town::talk_spots[4], 3, steps, icon_height);
}
static const AuthoredTemplate firstFlag("Quest/Quest_2002_2", &LookForFlags);
static const AuthoredTemplate secondFlag("Quest/Quest_2002_3", &LookForFlags);
static const AuthoredTemplate lastFlag("Quest/Quest_2002_4", &LookForFlags);

static const AuthoredTemplate lookout("Quest/Quest_2002_5", [](SceneObject& root) {
    constexpr int found = 90108, lost = 90109;
    Tail(root, {{{3, 41}, 40}, {{6, 45}, {10, 49.3f}, {16, 50}, {22, 50}, {29, 50}}, "Quest/Sailor"},
         {{-3.6f, 33.2f}, 40}, found, lost, true)
        // The sailor doesn't turn to the player, as he believes that he is alone.
        .IgnoreTurnObject = true;
});

static const AuthoredTemplate password("Quest/Quest_2002_6",
                                       [](SceneObject& root) { AtOnce(root, {{-18, 45}}); });

static const AuthoredTemplate boatswain("Quest/Quest_2002_7", [](SceneObject& root) {
    FightOnArrival(root, {{-18, 45}, 200}, 2104, "OPENING_2002", {{-19.5f, 41}, 20});
});

static const AuthoredTemplate light("Quest/Quest_2002_8", [](SceneObject& root) {
    Evening(root);
    AtOnce(root, {{12, -10}});
});
