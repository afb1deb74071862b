/*
 * Carries out what others ask of a running battle: it passes changes on to the fighters of a side,
 * moves the mark for the lowest HP, shows sound words, adds up the report and looks for a free
 * place for a partner. Functions that act on a whole side fetch its fighters anew through
 * GetGroupControllerList, so they see who is there at that moment. The report functions go through
 * GetOrAddReport and write nothing if it returns null. The lowest HP marks, the gauge value and
 * the number of visible words stay in BattleManager between calls.
 */
#include "engine/core/Random.h"
#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/rules/DPSEvent.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/OnomatopeUI.h"
#include "game/data/SkillEffectKinds.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/GameDefine.h"

// The functions of BattleManager that fighters, skills and the HUD use.
namespace solvane {

using Fighters = std::vector<Ref<BattleController>>;

// Fighters of one side

Fighters BattleManager::GetGroupControllerList(ObjectGroup in_object_group) const {
    // For a group other than these two the list is empty, so the loops of the callers do nothing.
    if (in_object_group != ObjectGroup::Player && in_object_group != ObjectGroup::Enemy) return {};
    return ObjectManager::instance()->GetObjectControllerGroup<BattleController>(in_object_group);
}

void BattleManager::SetObjectGroupAlpha(ObjectGroup in_group, float in_alpha) {
    for (const auto& fighter : GetGroupControllerList(in_group))
        fighter->MeshAlphaChange(in_alpha);
}

void BattleManager::ChangeTargetChara(PawnObject& in_target) {
    // The enemies below are found by the group id in `rules`, so without rules there is nobody to
    // redirect.
    if (!IsBattle() || !rules) return;
    for (const auto& enemy :
         ObjectManager::instance()->object_generator->GetCreateObjectController<BattleController>(
             rules->GetBattleEnemyGroupId()))
        enemy->SetTargetObj(&in_target);
}

// Moves the HPLowest condition to the living fighter of the side with the least HP. Call it again
// after HP changes, because the mark doesn't follow by itself.
void BattleManager::HPLowestControllerDicUpdate(ObjectGroup in_group) {
    Fighters living = GetGroupControllerList(in_group);
    std::erase_if(living, [](const auto& fighter) { return !Battle::BattleUtility::IsAlive(*fighter); });
    // If nobody on the side is alive, the old mark stays until ForgetLowestHp removes it.
    if (living.empty()) return;
    const auto hp = [](const Ref<BattleController>& fighter) {
        return fighter->GetBattleParameter()->current_hp();
    };
    const auto lowest = *std::ranges::min_element(living, {}, hp);
    // The first call for a side creates a null entry here. As a reference, `marked` also writes
    // the new fighter back into the map at the end.
    Ref<BattleController>& marked = hp_lowest_controller_dic[in_group];
    // The HP of `marked` is read only if it is among the living, so a null or dead entry is never
    // asked. On a tie the mark stays: with 50 HP marked, another fighter at 50 changes nothing,
    // but one at 40 takes the mark over.
    if (Contains(living, marked) && hp(lowest) >= hp(marked)) return;
    if (marked) marked->SetOccurConditionData(skill::SkillEffectCondition::HPLowest, false);
    lowest->SetOccurConditionData(skill::SkillEffectCondition::HPLowest, true);
    marked = lowest;
}

void BattleManager::ForgetLowestHp() {
    // The exchange empties the member first and the loop runs over the old contents, so the next
    // HPLowestControllerDicUpdate starts without a mark.
    for (const auto& [side, marked] : std::exchange(hp_lowest_controller_dic, {}))
        if (marked) marked->SetOccurConditionData(skill::SkillEffectCondition::HPLowest, false);
}

void BattleManager::SetPlayerPartySafetyHp(int in_hp) {
    // Reaches only the members present now. For fighters who join the group later, it has to be
    // called again.
    for (const auto& member : GetGroupControllerList(ObjectGroup::Player))
        member->battle_component->safety_hp = in_hp;
}

void BattleManager::SkillEffectConditionNotice(BattleController& in_controller,
                                               skill::SkillEffectCondition in_condition) {
    using enum skill::SkillEffectCondition;
    // Two conditions have a counterpart for allies. Any other condition maps to itself and ends at
    // the next check. This includes the two counterparts, so a notice that was already passed on
    // isn't passed on again.
    const auto told = in_condition == OwnerEnemyDead    ? AllyEnemyDead
                      : in_condition == AdvantageAttack ? AllyAdvantageAttack
                                                        : in_condition;
    if (told == in_condition) return;
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy}) {
        const Fighters members = GetGroupControllerList(side);
        // Only the side that contains `in_controller` is told. If it is in neither list, nobody
        // is.
        if (!Contains(members, Ref<BattleController>(&in_controller))) continue;
        for (const auto& member : members)
            if (member.Get() != &in_controller) member->SkillEffectConditionNotice(&in_controller, told);
    }
}

// Team attacks

void BattleManager::SetTeamAttackGaugeMax() {
    // Needs the battle's data and its team attack data to be loaded, while GetTeamAttackRatio also
    // works without them.
    current_team_attack_gauge_value =
        float(battle_data_assessor->team_attack_skill_data_obj->max_gauge_value);
}

float BattleManager::GetTeamAttackRatio() const {
    const auto data = battle_data_assessor ? battle_data_assessor->team_attack_skill_data_obj : nullptr;
    // A maximum of 0 would cause a division by zero, so the gauge counts as empty then. Otherwise
    // 30 of 120 gives 0.25, and 150 of 120 is limited to 1.
    if (!data || data->max_gauge_value <= 0) return 0;
    return std::clamp(current_team_attack_gauge_value / float(data->max_gauge_value), 0.0f, 1.0f);
}

// Sound effect words

void BattleManager::CreateOnomatopoeia(int in_group_id, PawnObject& in_pawn, Color in_color) {
    const Onomatope* word = battle_data_assessor->GetOnomatope(in_group_id);
    // A maximum of 0 or less means no limit. With a maximum of 5, a sixth word is dropped while
    // five are still visible.
    if (!word || !WorldLabels() ||
        (max_onomatope_count > 0 && current_onomatope_count >= max_onomatope_count))
        return;
    const auto& body = *in_pawn.GetCharacterController();
    // One attack may hit several enemies, so show their comic-style sound words at different heights.
    constexpr float line = 0.45f;
    constexpr int lines = 3;
    // The height cycles with the number of visible words: 0, 0.45 and 0.9 for the first three,
    // then 0 again for the fourth.
    const float above = line * float(current_onomatope_count % lines);
    // Up to two body radii to either side along the world's x axis, whichever way the pawn faces.
    const glm::vec3 beside = {Random::Range(-2.0f, 2.0f) * body.radius, body.height + above, 0};
    ShowOnomatope(*word, in_pawn.transform().Position() + beside, in_color).Forget();
}

// Takes its arguments by value, because the task goes on after CreateOnomatopoeia has returned.
Task<> BattleManager::ShowOnomatope(Onomatope in_word, glm::vec3 in_position, Color in_color) {
    ++current_onomatope_count;
    co_await OnomatopeUI::Show(WorldLabels(), in_word, in_position, in_color);
    // BattleState sets the count to 0 when the fight ends, even if words are still visible.
    // Without the limit, those words would then push it below zero.
    current_onomatope_count = std::max(0, current_onomatope_count - 1);
}

// The battle's report

BattleReportData* BattleManager::GetOrAddReport(ObjectGroup group) {
    if (!battle_report_data) return nullptr;
    auto report = std::ranges::find(*battle_report_data, group, &BattleReportData::object_group);
    if (report != battle_report_data->end()) return &*report;
    battle_report_data->emplace_back().object_group = group;
    return &battle_report_data->back();
}

BattleReportData::SkillReportData* BattleManager::GetOrAddSkillReport(ObjectGroup group, int style_id,
                                                                      SkillType type) {
    BattleReportData* report = GetOrAddReport(group);
    if (!report) return nullptr;
    // A style id without an entry gets an empty list here.
    auto& skills = (*report->skill_damage)[style_id];
    auto skill = std::ranges::find(skills, int(type), &BattleReportData::SkillReportData::skill_type);
    // A skill type has one entry per style. AddSkillDamageReport and AddSkillNum share it, and
    // whichever is called first creates it.
    return skill != skills.end() ? &*skill : &skills.emplace_back(int(type));
}

void BattleManager::AddDamageReport(const std::shared_ptr<BattleParameter>& in_damaged, ObjectGroup in_group,
                                    int in_style_id, int in_damage) {
    // Adds to the sum for the style: hits of 120 and 30 give 150.
    if (BattleReportData* report = GetOrAddReport(in_group)) (*report->damage)[in_style_id] += in_damage;
    // Measure the DPS (damage per second) even if GetOrAddReport returns null: training battles have no
    // report.
    if (in_group == ObjectGroup::Enemy && dps_check_event) {
        dps_check_event->Start(in_damaged);
        dps_check_event->AddDamage(in_damaged, in_damage);
    }
}

void BattleManager::AddSkillDamageReport(ObjectGroup in_group, int in_style_id, SkillType in_skill_type,
                                         int in_damage) {
    if (auto* skill = GetOrAddSkillReport(in_group, in_style_id, in_skill_type)) skill->AddDamage(in_damage);
}

void BattleManager::AddSkillNum(ObjectGroup in_group, int in_style_id, SkillType in_skill_type) {
    if (auto* skill = GetOrAddSkillReport(in_group, in_style_id, in_skill_type)) skill->AddNum();
}

void BattleManager::AddTeamAttackReport() {
    if (BattleReportData* report = GetOrAddReport(ObjectGroup::Player)) report->use_team_attack = true;
}

void BattleManager::AddGuardReport(ObjectGroup in_group) {
    // After the last enemy's death, players who still hold the guard button aren't defending themselves.
    if (in_group != ObjectGroup::Player || (rules && rules->IsLastEnemy())) return;
    if (BattleReportData* report = GetOrAddReport(in_group)) report->use_guard = true;
}

void BattleManager::AddLastHitReport(int in_character_id, SkillType in_skill_type) {
    BattleReportData* report = GetOrAddReport(ObjectGroup::Player);
    if (!report) return;
    // A later call overwrites both values, so the report describes the last hit that was reported.
    report->finish_attack_character_id = in_character_id;
    report->is_finish_sp_skill = in_skill_type == SkillType::Special;
}

void BattleManager::ResetDPSReset() const {
    if (dps_check_event) dps_check_event->Reset();
}

// Place for the partner of a team attack

// Whether a fighter can stand at `from + way`: not behind or inside a wall, nor inside an object with a
// MeshCollider. Fighters have no MeshCollider, so they don't block the place.
static bool HasRoom(const CharacterController& body, glm::vec3 from, glm::vec3 way) {
    // Anything on the wall layers blocks the place. On the other layers, only things with a
    // MeshCollider do.
    const uint32_t walls = Layers::Mask({GameDefine::WAll_01_LAYER, GameDefine::WAll_02_LAYER});
    const uint32_t others = Layers::Mask({"Enemy", "Ignore Raycasts", "Player", "Default"});
    const glm::vec3 place = from + way;
    const auto things = [&](uint32_t layers) {
        // `way` must not have zero length, because it is normalized here.
        return Physics::OverlapCapsule(place, place + glm::vec3(0, body.height, 0), body.radius, layers,
                                       false, glm::normalize(way) * 0.1f);
    };
    // The capsule test only looks at the place itself. The ray also finds a wall that stands
    // between the fighter and a free place.
    if (Physics::RayCast(from, way, {.length = glm::length(way), .layers = walls})) return false;
    return things(walls).empty() && std::ranges::none_of(things(others), [](const auto& thing) {
               return bool(thing.template As<MeshCollider>());
           });
}

glm::vec3 BattleManager::GetTeamAttackPartnerPosition(const BattleController& in_main, float in_distance,
                                                      bool in_retry) const {
    const Transform& pawn = *in_main.GetPawnTransform();
    const auto& body = *in_main.GetOwner()->GetCharacterController();
    const SceneObject* spine = in_main.GetBoneTransform(HumanBone::Spine);
    // Search for obstacles at the height of the spine. Nearer to the ground, the floor would count as an
    // obstacle.
    const glm::vec3 middle = spine ? spine->transform.Position() : pawn.Position();
    const float half = GetBattleAreaRange() / 2;
    const auto area = battle_data_assessor->battle_area;
    // Tries eight directions in steps of 45 degrees, from 90 to 405. So it begins at one side,
    // goes on behind the fighter to the other side, and tries straight ahead (360) and diagonally
    // ahead (405) last.
    for (int eighth = 2; eighth < 10; ++eighth) {
        const glm::vec3 direction =
            glm::angleAxis(glm::radians(45.0f * float(eighth)), glm::vec3(0, 1, 0)) * pawn.Forward();
        // The place is half of `in_distance` away: a distance of 3 puts the partner 1.5 from the
        // fighter.
        const glm::vec3 way = direction * in_distance * 0.5f;
        if (!HasRoom(body, middle, way)) continue;
        // The search ran at spine height, so take the height of the pawn itself for the result.
        const glm::vec3 place = {middle.x + way.x, pawn.Position().y, middle.z + way.z};
        if (!area || !area->object().IsActive()) return place;
        const glm::vec3 off = place - area->transform().Position();
        // Compares squares to avoid a root, and keeps the place a little inside the border. With a
        // range of 20 and a height of 2, the limit is 100 - 1 = 99, about 9.95 from the center.
        if (glm::dot(off, off) < half * half - 0.5f * body.height) return place;
    }
    // Searches once more at twice the distance. Passing false ends the recursion after that.
    if (in_retry) return GetTeamAttackPartnerPosition(in_main, in_distance * 2, false);
    // The last resort isn't tested for obstacles.
    return area ? area->transform().Position() : pawn.Position();
}

}
