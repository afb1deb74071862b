#include "content/quest/Quest.h"
#include "game/battle/flow/BattleContextComponent.h"
#include "game/ui/TipsType.h"

using namespace solvane;
using namespace solvane::parts;

// Quest 1001: the first morning in a town that isn't safe.

static const AuthoredTemplate cherryTrees("Quest/Quest_1001_1",
                                          [](SceneObject& root) { AtOnce(root, {{0, 36}}); });

static void TeachFighting(SceneObject& root) {
    ExplainControls(root, 1101,
                    {{ButtonActionMapping::AttackStarted, "ATTACK"},
                     {ButtonActionMapping::GuardStarted, "GUARD"},
                     {ButtonActionMapping::Avoid, "AVOID"},
                     {ButtonActionMapping::Skill2, "THROW", 2}},
                    {ButtonActionMapping::Skill, ButtonActionMapping::Special});
}

// On the way to the battle, TeachFighting hides the controls that the player hasn't learned yet.
static void GoThere(SceneObject& root) {
    AtOnce(root, {{0, 27}});
    TeachFighting(root);
}
static const AuthoredTemplate firstSteps("Quest/Quest_1001_2", &GoThere);
static const AuthoredTemplate firstGoal("Quest/Quest_1001_3", &GoThere);

// The player can't lose the first battle: the HP of the party's members can't fall below 1 before the end of
// the tutorial.
static const AuthoredTemplate ruffians("Quest/Quest_1001_4", [](SceneObject& root) {
    using Conditions = BattleSafetyConditions;
    Fight(root, {{0, 27}, 0}, 1101, {people::ruffian, people::ruffian}).battle_safety_data_list = {
        {Conditions{Conditions::ConditionsType::TutorialItem, int(TipsType::TutorialEnd)},
         ObjectGroup::Player, 1}};
    TeachFighting(root);
});
