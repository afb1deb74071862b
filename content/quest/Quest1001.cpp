#include "content/quest/Quest.h"
#include "game/battle/flow/BattleContextComponent.h"
#include "game/ui/TipsType.h"

using namespace solvane;
using namespace solvane::parts;

// The first morning in a town that isn't safe.

static const AuthoredTemplate cherryTrees("Quest/Quest_1001_1",
                                          [](SceneObject& root) { AtOnce(root, {{0, 36}}); });

static void TeachFighting(SceneObject& root) {
    Teach(root, 1101,
          {{ButtonActionMapping::AttackStarted, "ATTACK"},
           {ButtonActionMapping::GuardStarted, "GUARD"},
           {ButtonActionMapping::Avoid, "AVOID"},
           {ButtonActionMapping::Skill2, "THROW", 2}},
          {ButtonActionMapping::Skill, ButtonActionMapping::Special});
}

// Its controls are hidden on the way already.
static void GoThere(SceneObject& root) {
    AtOnce(root, {{0, 27}});
    TeachFighting(root);
}
static const AuthoredTemplate firstSteps("Quest/Quest_1001_2", &GoThere);
static const AuthoredTemplate firstGoal("Quest/Quest_1001_3", &GoThere);

// Nobody loses his first fight.
static const AuthoredTemplate ruffians("Quest/Quest_1001_4", [](SceneObject& root) {
    using Conditions = BattleSafetyConditions;
    Fight(root, {{0, 27}, 0}, 1101, {people::ruffian, people::ruffian}).battle_safety_data_list = {
        {Conditions{Conditions::ConditionsType::TutorialItem, int(TipsType::TutorialEnd)},
         ObjectGroup::Player, 1}};
    TeachFighting(root);
});
