/*
 * Adds console commands for fights, which end battles, spawn enemies, measure damage and change
 * timers, skills, health and gauges. Each DebugCommand object registers itself during static
 * initialization, so defining one at namespace scope is enough to offer it. Handlers read their
 * input through Arguments, whose Int and Decimal throw on text that is no number, and usually pass
 * the outcome to complete. Some only set flags in the shared DebugParameter and leave the effect
 * to the code that reads them, while others act at once on managers, the HUD or the fighters found
 * through Side.
 */
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/DPSMeasurement.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/TimerUI.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/console/DebugCommand.h"
#include "game/devtools/DebugBattleEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/BattleSession.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"

namespace solvane::debug_menu::command {
namespace {

using Completion = DebugCommand::Completion;
using Fighters = std::vector<Ref<BattleController>>;

// Returns a reference, so a flag set through it stays set in the shared game data after the
// command ends.
DebugParameter& Parameters() { return GameDataAccessor::instance()->temp->debug_parameter; }

Fighters Side(ObjectGroup side) {
    return ObjectManager::instance()->GetObjectControllerGroup<BattleController>(side);
}

// Sets the flag to the first argument, or toggles it if there is none.
void SwitchFlag(bool& flag, const char* what, const Arguments& arg) {
    flag = arg.Flag(0, !flag);
    log::Info("{} -> {}", what, TrueOrFalse(flag));
}

// Battles

const DebugCommand battleForceEnd("BattleForceEnd", "None", "",
                                  [](const Arguments&, const Completion& complete) {
                                      // Only raises a flag, so success means that the end was
                                      // requested, not that the battle is over.
                                      Parameters().battle_end = true;
                                      log::Info("バトル強制終了 ");
                                      complete(true);
                                  });

const DebugCommand playerDead("PlayerDead", "None", "", [](const Arguments&, const Completion& complete) {
    Parameters().player_dead = true;
    log::Info("プレイヤー死亡 ");
    complete(true);
});

const DebugCommand enemyInvisible("EnemyInvisible", "None", "[0|1]",
                                  [](const Arguments& arg, const Completion& complete) {
                                      SwitchFlag(Parameters().player_stealth, "敵対無効", arg);
                                      complete(true);
                                  });

const DebugCommand playerInvincible("PlayerInvincible", "None", "[0|1]",
                                    [](const Arguments& arg, const Completion& complete) {
                                        SwitchFlag(Parameters().player_invincible, "無敵", arg);
                                        complete(true);
                                    });

const DebugCommand enemyStautsVisible("EnemyStautsVisible", "None", "[0|1]",
                                      [](const Arguments& arg, const Completion&) {
                                          bool& visible = Parameters().is_enemy_status_visible;
                                          visible = arg.Flag(0, !visible);
                                      });

// The first argument lists the enemies' ids, separated by commas. The second is their distance from the
// player in metres, which is ignored for a single enemy.
void SpawnEnemy(const Arguments& arg, const Completion& complete) {
    if (arg.empty()) {
        log::Info("IDの値がありません");
        return complete(false);
    }
    std::vector<int> ids;
    // Wrapping the parts in Arguments gives each id the same number check, so a bad id as in
    // 101,x,103 throws before anything spawns.
    const Arguments words(Split(arg.Text(0), ','));
    for (size_t i = 0; i < words.size(); ++i)
        ids.push_back(words.Int(i));
    // The distance counts only for two or more ids: 101,102 with 5 uses 5 metres, while 101 with 5
    // stays at 1.
    const bool has_distance = ids.size() > 1 && arg.size() > 1 && !arg.Text(1).empty();
    const float distance = has_distance ? float(arg.Decimal(1)) : 1;
    if (!BattleManager::instance()) {
        log::Info("バトルを行える状態ではありません");
        return complete(false);
    }
    const auto hud = PlayerUI::instance();
    glm::vec3 ahead = hud->camera_controller->main_camera->transform().Forward() * distance;
    // Removing the height after scaling keeps the point level with the player. It also brings the
    // point nearer when the camera is tilted: at 60 degrees down, 10 metres become 5.
    ahead.y = 0;
    const bool begins = DebugBattleEvent::Start(ids, hud->GetPlayerTransform()->transform.Position() + ahead);
    if (!begins) log::Info("バトル中なのでスポーンなし");
    complete(begins);
}
const DebugCommand spawnEnemy("SpawnEnemy", "None", "敵ID[,敵ID…] [距離]", &SpawnEnemy);

// Measures damage per second. The first argument, a time limit, has no effect. If the second argument is 1,
// only damage to the first enemy that is hit counts, and the screen shows the values.
void CheckDPS(const Arguments& arg, const Completion&) {
    const auto battle = BattleManager::instance();
    const float limit = arg.empty() ? 0 : float(arg.Decimal(0));
    if (arg.size() < 2 || arg.Int(1) != 1) return battle->CreateDPSCheckEvent<Battle::DPSCheckEvent>(limit);
    battle->CreateDPSCheckEvent<Battle::DPSOneEnemyEvent>(limit);
    // The new event is fetched back from the manager to turn on its display. The cast yields
    // nothing if the current event is of another type.
    if (const auto one = battle->GetDPSEvet().As<Battle::DPSOneEnemyEvent>()) one->is_ui = true;
}
const DebugCommand dpsCheck("DPSCheck", "dps", "[秒] [1:一体]", &CheckDPS);

const DebugCommand dpsTimerReset("DPSTimerReset", "dpstr", "",
                                 [](const Arguments&, const Completion& complete) {
                                     BattleManager::instance()->ResetDPSReset();
                                     complete(true);
                                 });

void ChangeBattleTimer(const Arguments& arg, const Completion& complete) {
    if (arg.empty()) return complete(false);
    const auto seconds = float(arg.Decimal(0));
    const auto timers = FindAll<TimerUI>();
    const auto session = BattleSession::Current();
    // A multiplayer fight changes its time through the session. Without multiplayer or without a
    // session the first TimerUI is set directly, and the command fails if there is none either.
    if (MainUtility::IsMulti() && session)
        session->ChangeTimer(seconds);
    else if (!timers.empty())
        timers.front()->SetTimerCount(seconds);
    else
        return complete(false);
    log::Info("時間を変更 -> {}", seconds);
    complete(true);
}
const DebugCommand changeBattleTimer("ChangeBattleTimer", "CBT", "秒", &ChangeBattleTimer);

// Commands for fighters

void KnockDown(BattleController& fighter) {
    // The group of animations in which fighters are knocked down.
    constexpr int down_anim_group = 5;
    // The animation group here must match the one whose clips ForceDown loads beforehand.
    fighter.ReceiveReaction({.damage_anim_group_id = down_anim_group,
                             .reaction = AttackColliderParameter::Category::Down,
                             .damage_facial_id = 0});
}

// Knocks down a random enemy, or the player's target if `flags` contains 2 and the player has a target.
// `flags` can also contain 1 to knock down all enemies, and 4 to knock down the player.
Task<> ForceDown(int flags, Completion complete) {
    const auto hud = PlayerUI::instance();
    // Each link from the HUD to the player's controller may be absent. If one is, the command
    // fails before it loads or knocks down anything.
    const SceneObject* character = hud ? hud->GetPlayerTransform() : nullptr;
    const auto pawn = character ? character->Get<PawnObject>() : nullptr;
    const auto player = pawn ? pawn->GetController<BattleController>() : nullptr;
    if (!player) co_return complete(false);
    // The bits combine: 6 is 2 + 4, which knocks down the player and the target, and 3 knocks down
    // all enemies and then the target once more.
    const bool is_all = flags & 1, is_target = flags & 2, is_player = flags & 4;
    log::Info("is_all:{},is_target:{}", TrueOrFalse(is_all), TrueOrFalse(is_target));
    constexpr int down_anim_group = 5;
    // The clips have to be there before a reaction plays them, so this wait comes ahead of each
    // KnockDown.
    co_await BattleManager::instance()->battle_data_assessor->LoadBattleAnimClip(down_anim_group);
    if (is_player) KnockDown(*player);
    // Collected after the wait, so enemies that came or went during loading are taken into
    // account.
    const Fighters enemies = Side(ObjectGroup::Enemy);
    for (const auto& enemy : enemies)
        if (is_all) KnockDown(*enemy);
    const auto target = player->GetTargetObj().As<PawnObject>();
    const auto aimed = is_target && target ? target->GetController<BattleController>() : nullptr;
    // This step runs whatever the flags are, so 4 knocks down the player and also a random enemy.
    // With no target and no enemies it does nothing, and the command still succeeds.
    if (aimed)
        KnockDown(*aimed);
    else if (!enemies.empty())
        KnockDown(*enemies.at(size_t(Random::Range(0, int(enemies.size())))));
    log::Info("バトル強制終了 ");
    complete(true);
}
const DebugCommand battleForceDown("BattleForceDown", "None", "[1 敵全員 + 2 ターゲット + 4 自分]",
                                   [](const Arguments& arg, const Completion& complete) {
                                       // No argument means 2, the current target, or a random
                                       // enemy if there is none.
                                       ForceDown(arg.empty() ? 2 : arg.Int(0), complete).Forget();
                                   });

Task<> ChangeSkills(MasterRows<SkillSetMasterData> active, MasterRows<SkillSetMasterData> passive,
                    Completion complete) {
    const auto players =
        ObjectManager::instance()->GetObjectControllerGroup<PlayerController>(ObjectGroup::Player);
    // A skill set without rows and a missing player both end in failure. An empty passive list is
    // accepted, so the skills still change without abilities.
    if (active.empty() || players.empty()) co_return complete(false);
    co_await players.front()->RefreshSkilllist(active, passive);
    complete(true);
}
const DebugCommand changeSkillSet("ChangeSkillSet", "CSS", "スキルセットID [アビリティセットID]",
                                  [](const Arguments& arg, const Completion& complete) {
                                      if (arg.empty()) return complete(false);
                                      const auto master = MasterDataAccessor::instance();
                                      // The comparison serves as the index of the ability set's
                                      // id: 1 if there is a second argument, otherwise 0. So 120
                                      // alone is used for both sets, while 120 and 7 select skill
                                      // set 120 and ability set 7.
                                      ChangeSkills(master->GetSkillSetMaster(arg.Int(0)),
                                                   master->GetAbilitySetMaster(arg.Int(arg.size() > 1)),
                                                   complete)
                                          .Forget();
                                  });

void PartyForceBattleMode(const Arguments& arg, const Completion& complete) {
    // Without an argument each member switches from its own state, so a mixed party stays mixed.
    // The HUD follows the last member, or leaves battle mode if the party is empty.
    bool fights = false;
    for (const auto& member : Side(ObjectGroup::Player)) {
        fights = arg.Flag(0, !member->IsBattle());
        if (fights)
            member->BattleStart();
        else
            member->BattleEnd(true);
    }
    fights ? PlayerUI::instance()->BattleStart() : PlayerUI::instance()->BattleEnd();
    complete(true);
}
const DebugCommand partyForceBattleMode("PartyForceBattleMode", "PFBB", "[0|1]", &PartyForceBattleMode);

void PlayerHP(const Arguments& arg, const Completion& complete) {
    if (arg.empty()) {
        log::Info("HPの値がありません");
        return complete(false);
    }
    const auto data = GameDataAccessor::instance();
    BattleParameter& player = *data->game->party.at(size_t(data->temp->player_controller_index));
    int hp = arg.Int(0);
    // With 1 as the second argument the number is a percentage of the maximum HP including buffs,
    // rounded to a whole number: 25 percent of 1210 is 302.5, which becomes 303.
    if (arg.Flag(1, false)) hp = int(std::round(float(hp) / 100 * float(player.GetMaxHpBuffContainValue())));
    player.SetCurrentHp(hp);
    log::Info("変更後HP -> {}", hp);
    complete(true);
}
const DebugCommand playerHP("PlayerHP", "None", "HP [1 パーセント]", &PlayerHP);

// Fills the special gauge of the player's character (0), of the whole party (1) or of all enemies (2).
void SpecialGaugeMax(const Arguments& arg, const Completion& complete) {
    if (!ObjectManager::instance()) return complete(false);
    const auto fill = [](BattleParameter* fighter) {
        if (fighter) fighter->special_gauge = fighter->GetMaxSpecialGauge();
    };
    const int target = arg.empty() ? 0 : arg.Int(0);
    // The HUD supplies the parameters of the player's own character. Numbers other than 0, 1 and 2
    // fill nothing but still report success.
    if (const auto hud = PlayerUI::instance(); hud && target == 0) fill(hud->battle_parameter());
    if (target == 1 || target == 2)
        for (const auto& fighter : Side(target == 1 ? ObjectGroup::Player : ObjectGroup::Enemy))
            fill(fighter->GetBattleParameter());
    complete(true);
}
const DebugCommand specialGaugeMax("SpecialGaugeMax", "SGM", "[0 自分|1 パーティー|2 敵]", &SpecialGaugeMax);

const DebugCommand teamAttackGaugeMax("TeamAttackGaugeMax", "TAGM", "",
                                      [](const Arguments&, const Completion& complete) {
                                          const auto battle = BattleManager::instance();
                                          if (battle)
                                              battle->SetTeamAttackGaugeMax();
                                          else
                                              log::Info("BattleManagerが存在しません");
                                          complete(bool(battle));
                                      });

}
}
