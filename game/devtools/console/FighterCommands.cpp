#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/skill/GuardSkill.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/console/DebugCommand.h"
#include "game/field/main/PlayerUI.h"

#include "engine/core/Text.h"

// Console commands for single fighters, mostly for the player's character.
namespace solvane::debug_menu::command {
namespace {

using Completion = DebugCommand::Completion;

PlayerController* PlayersFighter() {
    const auto hud = PlayerUI::instance();
    return hud ? hud->GetPlayerController().Get() : nullptr;
}

// Shows or hides the colliders of all fighters' bodies and attacks.
void ColliderVisible(const Arguments& arg, const Completion& complete) {
    if (!ObjectManager::instance()) return complete(false);
    DebugParameter& debug = GameDataAccessor::instance()->temp->debug_parameter;
    debug.chara_collider_visualizer = arg.Flag(0, !debug.chara_collider_visualizer);
    debug.attack_collider_visualizer = arg.Flag(1, debug.chara_collider_visualizer);
    for (const auto side : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (const auto& fighter :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(side)) {
            fighter->DebugCharaCollider();
            fighter->DebugAttackCollider();
        }
    complete(true);
}
const DebugCommand colliderVisible("ColliderVisible", "CV", "[0|1 体] [0|1 攻撃]", &ColliderVisible);

// Changes the rim light of the player's character. Arguments: a preset and a style type, to switch the preset
// on; only a preset, to switch the preset off; none, to fade to the default light.
void LimLight(const Arguments& arg, const Completion& complete) {
    const auto player = PlayersFighter();
    if (!player) return complete(false);
    PawnObject& pawn = *player->GetOwner();
    if (arg.empty()) {
        pawn.ResetLimLight();
        return complete(true);
    }
    const int preset = arg.Int(0);
    if (arg.size() > 1) return complete(pawn.ChangeLimLight(preset, arg.Int(1)));
    const bool is_lit = pawn.IsLimLightData(preset);
    pawn.RemoveLimLightData(preset);
    complete(is_lit);
}
const DebugCommand limLight("LimLight", "LL", "[ID [スタイルタイプ]]", &LimLight);

// Shows the guard gauge as it looks after a hit (0), when the guard breaks (1), or when the guard recovers
// (2).
void GuardGaugeState(const Arguments& arg, const Completion& complete) {
    const auto player = PlayersFighter();
    const auto machine = player ? player->GetStateMachine() : nullptr;
    const int state = arg.empty() ? 0 : arg.Int(0);
    if (!machine || !machine->guard_gauge || !machine->guard_skill()) return complete(false);
    BattleParameter& parameter = *player->GetBattleParameter();
    parameter.current_guard_gauge = state == 0 ? float(parameter.GetMaxGuardGauge()) / 2 : 0;
    machine->guard_skill()->SetGaardGaugeHealAction(state != 0);
    GuardGauge& gauge = *machine->guard_gauge;
    gauge.SetEnabled(true);
    if (state != 2) gauge.Damage(state == 0 ? 0.5f : 0);
    if (state == 1) gauge.PlayGuardBreakAnim();
    if (state == 2) gauge.PlayGuardResetAnim();
    complete(true);
}
const DebugCommand guardGaugeState("GuardGauge", "GG", "[0 被弾|1 ブレイク|2 回復]", &GuardGaugeState);

const DebugCommand skillAction("SkillAction", "SA", "スキル種類",
                               [](const Arguments& arg, const Completion& complete) {
                                   const auto player = PlayersFighter();
                                   if (!player || arg.empty()) return complete(false);
                                   player->GetStateMachine()->DebugSkillAction(SkillType(arg.Int(0)));
                                   complete(true);
                               });

// With one id, performs that skill at once. With several ids, gives the character these skills in place of
// all normal attacks and all skills of the type SkillType::SA. The character keeps a skill of another type,
// unless a new skill has the same type.
Task<> TakeSkills(Ref<PlayerController> player, std::vector<int> ids, Completion complete) {
    BattlePawnActionStateMachine::ActiveSkills taken;
    for (const int id : ids) {
        GameSkillParameter parameter(id);
        if (!parameter.skill_master_data) co_return complete(false);
        const auto made = co_await player->GetStateMachine()->CreateActiveSkillList(parameter);
        std::ranges::move(*made, std::back_inserter(taken));
    }
    if (ids.size() == 1)
        player->GetStateMachine()->DebugSkillAction(std::move(taken.at(0)));
    else
        player->GetStateMachine()->DebugSetSkillAction(std::move(taken));
    complete(true);
}
const DebugCommand setSkillAction("SetSkillAction", "SSA", "スキルID[,スキルID…]",
                                  [](const Arguments& arg, const Completion& complete) {
                                      const auto player = PlayersFighter();
                                      if (!player || arg.empty()) return complete(false);
                                      const Arguments words(Split(arg.Text(0), ','));
                                      std::vector<int> ids;
                                      for (size_t i = 0; i < words.size(); ++i)
                                          ids.push_back(words.Int(i));
                                      TakeSkills(player, std::move(ids), complete).Forget();
                                  });

}
}
