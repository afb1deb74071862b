#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 2001: Sora looks for a book in the harbour, a dangerous place.

static const AuthoredTemplate wayToHarbour("Quest/Quest_2001_1", [](SceneObject& root) {
    Goal(root, {{33, 50}}, 3);
    std::vector<glm::vec3> street;
    for (float x = 4; x < 38; x += 5.2f)
        street.push_back({x, 2.2f, 50});
    CameraRail(root, std::move(street));
});

static const AuthoredTemplate sora("Quest/Quest_2001_2", [](SceneObject& root) {
    Evening(root);
    Meet(root, places::harbour::talk_spots[7], people::sora);
});

static const AuthoredTemplate halls("Quest/Quest_2001_3", [](SceneObject& root) {
    Evening(root);
    Ambience(Fight(root, {{-3, 52}, 75}, 2101, {people::deputy, people::ruffian, people::ruffian}),
             "Sound/story", "se_story_waves");
});

// The player finds Mio, who has been reading by the sea.
static const AuthoredTemplate mio("Quest/Quest_2001_4", [](SceneObject& root) {
    Evening(root);
    AtOnce(root, {{12, 47}});
});
