#include "content/quest/Quest.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 1002: the player looks for companions who help to guard the town.

static const AuthoredTemplate companions("Quest/Quest_1002_1",
                                         [](SceneObject& root) { AtOnce(root, {{0, 32}}); });

static const AuthoredTemplate square("Quest/Quest_1002_2", [](SceneObject& root) {
    Fight(root, {{0, 32}, 180}, 1102, {people::ruffian, people::tough});
    ExplainControls(root, 1102,
                    {{ButtonActionMapping::Skill, "SKILL"},
                     // Teach the special skill before the character change, because the next character may be
                     // Sora, whose special skill heals the party instead of attacking the enemies.
                     {ButtonActionMapping::Special, "SPECIAL"},
                     {ButtonActionMapping::OnCharacterChangeUp, "CHANGE"},
                     {ButtonActionMapping::TeamAttackUp, "TEAM_ATTACK"}});
});

static const AuthoredTemplate thanks("Quest/Quest_1002_3",
                                     [](SceneObject& root) { AtOnce(root, {{0, 32}}); });

static const AuthoredTemplate wayHome("Quest/Quest_1002_4",
                                      [](SceneObject& root) { AtOnce(root, {{0, 32}}); });
