/*
 * Runs a team attack as a chain of coroutines. TeamAttackSkillFire checks the pair and blocks the
 * controls; Stage then plays the cut-in while the partner is put in place, starts both attacks and
 * hands control to the partner once both are over. `end_action` doubles as the sign that an attack
 * is running: the steps look at it after their waits, and Finish empties it. So completion, an
 * exception, Exit and a lost character can all end the attack through Finish, in whatever order
 * they come.
 */
#include "game/battle/ui/TeamAttackEvent.h"

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Graphic.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillUtility.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

static Ref<BattleController> FighterOf(const Ref<PawnObject>& pawn) {
    return pawn ? pawn->GetController<BattleController>() : nullptr;
}

void TeamAttackEvent::TeamAttackSkillFire(int in_partner_index, Callback<> in_end) {
    // Store the callback before the checks, since Finish reports a refused attack through it.
    end_action = std::move(in_end);
    const int index = GameDataAccessor::instance()->temp->player_controller_index;
    const auto leader = ControlledCharacter::Member(index),
               ally = ControlledCharacter::Member(in_partner_index);
    if (!leader || !ally || !ally->IsTeamAttackSkillFire() || ally->GetBattleParameter()->IsDead())
        return Finish();
    BattleManager::instance()->AddTeamAttackReport();
    player = leader->GetOwner();
    partner = ally->GetOwner();
    ally_index = in_partner_index;
    // Needs `player` and `partner` to be set, as it works on these members.
    SetInvincible(true);
    const auto hud = PlayerUI::instance();
    leader->DelAuthority(BattleController::Trample);
    hud->TrampleEnable(false);
    override_action_mapping = PlayerUI::no_attack_action_id_list;
    // The assignment above makes a copy, so the shared list keeps its entry for Pause while the
    // game can still be paused during the attack. Finish removes the overrides by passing this
    // same member, so its content must not change until then.
    std::erase_if(override_action_mapping,
                  [](auto& mapping) { return mapping.overridden_id == ButtonActionMapping::Pause; });
    for (auto& mapping : ActionMappingStack::Blocked({ButtonActionMapping::Take, ButtonActionMapping::Check}))
        override_action_mapping.push_back(mapping);
    hud->AddOverrideActionMappings(override_action_mapping);
    hud->party_buttons->SetInteractable(false);
    Run().Forget();
}

// Finish the attack even after an error: otherwise the player's buttons would stay blocked.
Task<> TeamAttackEvent::Run() {
    try {
        co_await Stage();
    } catch (const std::exception&) {
        Finish();
        throw;
    }
    Finish();
}

Task<> TeamAttackEvent::Stage() {
    // Both run at the same time, and the attack waits for the slower one. Finish may have run
    // meanwhile, hence the check that follows.
    co_await WhenAll({Play2DCutIn(), CallPartner()});
    if (!end_action) co_return;
    PlayAttack();
    co_await Until([this] { return end_count > 1 || !end_action; });
    // Control changes before Run calls Finish, so the player's actions are still blocked and both
    // characters still invincible at this point.
    if (end_action) HandOver();
}

MainStateEvent TeamAttackEvent::Proc() {
    // This may be true in many calls in a row; after the first, Finish returns at once because
    // `end_action` is empty.
    if (!player || !partner) Finish();
    return MainStateEvent::None;
}

void TeamAttackEvent::SetInvincible(bool in_invincible) const {
    for (const auto& pawn : {player, partner})
        if (pawn) pawn->object().GetRequired<BattleComponent>().system_invincible_flag = in_invincible;
}

void TeamAttackEvent::Exit() {
    EventBase::Exit();
    Finish();
}

void TeamAttackEvent::Finish() {
    // Taking the callback out first means that a second call for the same attack does nothing. It
    // is called last, when the buttons, the time limit and the invincibility are already reset, so
    // it may safely start something that relies on them.
    const Callback<> told = std::exchange(end_action, {});
    if (!told) return;
    if (const auto hud = PlayerUI::instance()) {
        hud->RemoveOverrideActionMappings(override_action_mapping);
        hud->party_buttons->SetInteractable(true);
    }
    // The flag is cleared only if there is a battle, and whoever clears it resumes the time limit.
    // Play2DCutIn does the same, so one pause is never resumed twice.
    if (const auto battle = BattleManager::instance(); battle && std::exchange(is_time_paused, false))
        battle->UnPauseTimeLimit();
    SetInvincible(false);
    told();
}

// Cut-in

Task<> TeamAttackEvent::Play2DCutIn() {
    const auto battle = BattleManager::instance();
    const auto data = battle->battle_data_assessor;
    const auto first = FighterOf(player)->GetTeamAttackImage(),
               second = FighterOf(partner)->GetTeamAttackImage();
    const std::string& key = data->team_attack_skill_data_obj->cut_in_ui_addressable_name;
    // Without both images and a key the cut-in is left out, but the attack still goes on.
    if (!first || !second || key.empty()) co_return;
    battle->PauseTimeLimit();
    is_time_paused = true;
    const auto shown = co_await SystemUtility::InstantiateAssetObject<TeamAttackCutInUI>(
        key, data->GetCutInCanvasTransform());
    if (!shown || !end_action) co_return;
    // The flag is shared because the callback may outlive this coroutine, which also stops waiting
    // when the cut-in object is gone or the attack has ended.
    const auto isOver = std::make_shared<bool>(false);
    shown->PlayCutInAnim(first, second, [isOver] { *isOver = true; });
    co_await Until([this, shown, isOver] { return *isOver || !shown || !end_action; });
    if (battle && std::exchange(is_time_paused, false)) battle->UnPauseTimeLimit();
}

void TeamAttackCutInUI::PlayCutInAnim(std::shared_ptr<const Picture> in_first,
                                      std::shared_ptr<const Picture> in_second, Callback<> in_end) {
    second_image->sprite = {std::move(in_second)};
    CutInUI::PlayCutInAnim(std::move(in_first), std::move(in_end));
    if (auto sound = SoundManager::instance(); sound && !se_cue_name.empty())
        sound->PlayCRI(se_cue_name,
                       BattleManager::instance()->battle_data_assessor->GetAcbFile(se_addresable_name),
                       false);
}

// Partner

Task<> TeamAttackEvent::CallPartner() {
    const auto battle = BattleManager::instance();
    const auto data = battle->battle_data_assessor;
    battle->ResetTeamAttackGauge();
    const glm::vec3 place = battle->GetTeamAttackPartnerPosition(
        *FighterOf(player), data->team_attack_skill_data_obj->partner_distance, true);
    FighterOf(player)->SendEvent(ActionStateEventId::Idle);
    partner->object().SetActive(true);
    // Hide the partner until its position and pose are right.
    partner->SetMeshRenderer(false);
    co_await NextFrame();
    // The partner may have been removed during the wait, so check it again after each one.
    if (!end_action || !partner) co_return;
    partner->SetPos(place);
    partner->SetAlpha(1, false);
    FighterOf(partner)->GetStateMachine()->insert_anim().AnimPlay(
        {.clip = data->chara_change_anim_in, .blend_out_normalized_time = 0.1f});
    // Gives the entry animation three frames to take over the pose before the partner becomes
    // visible.
    for (int frame = 0; frame < 3; ++frame)
        co_await NextFrame();
    if (!end_action || !partner) co_return;
    partner->SetMeshRenderer(true);
}

// Whether a character can move from `from` to `to`. There are walls where the ground or the battle's area
// ends.
static bool IsWayFree(const BattleController& fighter, glm::vec3 from, glm::vec3 to) {
    const uint32_t walls =
        Layers::Mask({GameDefine::WAll_01_LAYER, GameDefine::WAll_02_LAYER, GameDefine::BATTLE_AREA_LAYER});
    // Sweeps a sphere as wide as the character along the way, starting 1 above the ground
    // position. No wall hit means that the way is free.
    return Physics::OverlapSphere(from + glm::vec3(0, 1, 0), fighter.GetPawnRadius(), walls, false, to - from)
        .empty();
}

void TeamAttackEvent::FindTarget() {
    constexpr float distance = 10, angle = 360;
    const auto found =
        Battle::BattleUtility::GetLookAtEnemyPawn(ObjectGroup::Player, *partner, distance, angle, false);
    // If no enemy is within 10 of the partner in any direction, use the leader's present target.
    // Without either, both characters stay as they are.
    const Ref<FieldObject> target = found ? Ref<FieldObject>(found) : FighterOf(player)->GetTargetObj();
    if (!target) return;
    constexpr float near = 4, before = 1.75f, beside = 0.7f;
    // Multiplying by this removes the height, so that distances and directions are measured on the
    // ground.
    constexpr glm::vec3 level = {1, 0, 1};
    const glm::vec3 place = target->transform().Position();
    const glm::vec3 way = (player->transform().Position() - place) * level;
    // Place both members between the camera and the target, side by side, so that the target is visible
    // between them.
    const glm::vec3 back = -PlayerCamera()->main_camera->transform().Forward() * level;
    const glm::vec3 stand = place + glm::normalize(back) * before;
    glm::vec3 side = glm::normalize(glm::cross(glm::vec3(0, 1, 0), back)) * beside;
    // Make `side` point away from the leader, so that the two don't cross. Example: target at (0,
    // 0, 0), camera facing +z, leader at (2, 0, -3). `stand` is (0, 0, -1.75), `side` is (-0.7, 0,
    // 0) and the dot product -1.4, so nothing flips: the leader gets x = 0.7, the partner x =
    // -0.7. With the leader at x = -2, both swap.
    if (glm::dot(way, side) > 0) side = -side;
    // Both places must be reachable from the target, or neither character is moved; one alone
    // would break the formation.
    const bool has_room = IsWayFree(*FighterOf(player), place, stand - side) &&
                          IsWayFree(*FighterOf(partner), place, stand + side);
    for (const auto& [pawn, own_side] : {std::pair(player, -side), std::pair(partner, side)}) {
        FighterOf(pawn)->SetTargetObj(target);
        const float floor = pawn->transform().Position().y;
        const glm::vec3 own = stand + own_side;
        // `way` was measured before the loop, so moving the leader doesn't affect the decision for
        // the partner. From 4 upwards, both only turn. Each keeps its own height.
        if (has_room && glm::length(way) < near) pawn->SetPos({own.x, floor, own.z});
        // Turn after the move, because the direction depends on the final position.
        pawn->transform().SetRotation(LookRotation((place - pawn->transform().Position()) * level));
    }
}

// Playing the attack, and handing over control to the partner

static int StyleTypeOf(const BattleController& member) {
    const auto& style = member.GetBattleParameter()->style_master_data;
    return style ? style->style_type : 0;
}

void TeamAttackEvent::PlayAttack() {
    FindTarget();
    const auto leader = FighterOf(player), ally = FighterOf(partner);
    const auto& data = BattleManager::instance()->battle_data_assessor->team_attack_skill_data_obj;
    // Both characters attack with the leader's value: an attack of 200 and a coefficient of 1.5
    // give 300 for each. It is read before the status effect is added, so that effect doesn't
    // count towards it.
    const float value = leader->GetBattleParameter()->GetAttackBuffContainValue() * data->attack_coefficient;
    skill::SkillUtility::AddStatusEffect(
        ObjectGroup::Player, MasterDataAccessor::instance()->GetConCurrentSkillEffectGroupMasterData(
                                 StyleTypeOf(*leader), StyleTypeOf(*ally)));
    const Callback<> done = {this, [this] { ++end_count; }};
    leader->TeamAttackSkillFire(value, done);
    ally->TeamAttackSkillFire(value, done);
}

void TeamAttackEvent::HandOver() {
    FighterOf(partner)->InsertAnimCancel();
    ControlledCharacter::TurnAway(*player);
    // Not awaited: the partner gets control at once, even if the leader is still leaving. The
    // party buttons are refreshed after that change.
    ControlledCharacter::Leave(player).Forget();
    ControlledCharacter::GiveControl(*partner, ally_index);
    const auto hud = PlayerUI::instance();
    hud->party_buttons->ResetPartyButtonData(GameDataAccessor::instance()->game->party).Forget();
}

}
