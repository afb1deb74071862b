#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Books vanish from the library of the school.

static const AuthoredTemplate library("Quest/Quest_20002_1", [](SceneObject& root) {
    Talk(root, places::school::talks[1], people::librarian);
});

// Somebody carries one away, past the yard and out to the gate.
static const AuthoredTemplate thief("Quest/Quest_20002_2", [](SceneObject& root) {
    constexpr int found = 90013, lost = 90014;
    Tail(root, {{{7, 18}, 200}, {{4, 8}, {0, 1}, {0, -10}, {0, -18}, {3, -26}}, "Quest/BookThief"}, found,
         lost);
});

static const AuthoredTemplate returned("Quest/Quest_20002_3", [](SceneObject& root) {
    Say(root, places::school::talks[1], people::librarian, 20002);
});
