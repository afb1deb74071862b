#include "content/quest/Quest.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 2003: a pirate captain lands in the harbour. The one fighter who could face him is waiting for lunch.

static const AuthoredTemplate landing("Quest/Quest_2003_1",
                                      [](SceneObject& root) { AtOnce(root, {{9, 49}}); });

static const AuthoredTemplate lunch("Quest/Quest_2003_2", [](SceneObject& root) {
    Talk(root, places::town::talk_spots[4], people::old_lady);
});

static const AuthoredTemplate hungryLeader("Quest/Quest_2003_3", [](SceneObject& root) {
    constexpr float roof = 2 * storey_height + 0.12f;
    Talk(root, {{-26, 21}, 180}, people::gang_leader, roof);
});

static const AuthoredTemplate crew("Quest/Quest_2003_4", [](SceneObject& root) {
    Fight(root, {{-4, 31}, 250}, 2105, {people::sailor, people::nurse, people::sailor, people::sailor});
});

static const AuthoredTemplate challenge("Quest/Quest_2003_5",
                                        [](SceneObject& root) { AtOnce(root, {{-3, 46}}); });

static const AuthoredTemplate captain("Quest/Quest_2003_6", [](SceneObject& root) {
    FightOnArrival(root, {{-3, 46}, 200}, 2106, "OPENING_2003", {{-4.2f, 42}, 17});
    // Sailors who were beaten before this duel, and a fight that is still going on beside it
    for (const Spot& spot :
         {Spot{{-10.4f, 40.8f}, 70}, {{-12.2f, 51.4f}, 200}, {{3.2f, 52.4f}, 310}, {{2.6f, 41}, 20}})
        Stand(root, spot, people::beaten_sailor);
    Stand(root, {{-12.4f, 45.4f}, 330}, people::fighting_leader);
    Stand(root, {{-13.6f, 47.4f}, 150}, people::fighting_sailor);
    Stand(root, {{-11.8f, 47.7f}, 190}, people::fighting_sailor);
    // Show the gang leader's friend in the fight, unless the friend is already a member of the party.
    constexpr int leaders_friend = 2;
    const bool is_in_party =
        std::ranges::any_of(GameDataAccessor::instance()->game->party, [](const auto& member) {
            return member->character_master_data->character_id == leaders_friend;
        });
    if (!is_in_party) Stand(root, {{-10.6f, 45.2f}, 300}, people::fighting_friend);
});

static const AuthoredTemplate returnedBook("Quest/Quest_2003_7", [](SceneObject& root) {
    Evening(root);
    AtOnce(root, {{9, 49}});
});
