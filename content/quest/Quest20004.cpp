#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 20004: a girl has lost her father. He is in the harbour, where he looks at the ships and has
// forgotten her.

static constexpr Spot meeting_point = places::town::talk_spots[7], fishing_boats = {{10.5f, -2}, 90};
static constexpr const char* father = "Quest/LostFather";

static const AuthoredTemplate littleGirl("Quest/Quest_20004_1", [](SceneObject& root) {
    Talk(root, meeting_point, people::little_girl);
});

static const AuthoredTemplate fatherFound("Quest/Quest_20004_2", [](SceneObject& root) {
    Talk(root, fishing_boats, people::lost_father);
});

// The goal is in front of the field's exit. Otherwise the player could leave the field without the father.
static const AuthoredTemplate outOfHarbour("Quest/Quest_20004_3", [](SceneObject& root) {
    Escort(root, fishing_boats, father, {{-21, 27}});
});

static const AuthoredTemplate reunion("Quest/Quest_20004_4", [](SceneObject& root) {
    Stand(root, meeting_point, people::little_girl);
    Escort(root, {{32, 52}, 270}, father, meeting_point);
});
