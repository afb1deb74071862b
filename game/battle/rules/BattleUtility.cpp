#include "game/battle/rules/BattleUtility.h"

#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/StatusEffectData.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"

namespace solvane::Battle::BattleUtility {

ObjectGroup GetObjectGroupType(std::string_view tag) {
    if (tag == GameDefine::PLAYER_TAG || tag == GameDefine::AllY_NPC_TAG) return ObjectGroup::Player;
    if (tag == GameDefine::ENEMY_TAG) return ObjectGroup::Enemy;
    return tag == GameDefine::DEFAULT_LAYER ? ObjectGroup::Neutral : ObjectGroup::None;
}

ObjectGroup GetEnemyObjectGroupType(ObjectGroup group) {
    switch (group) {
    case ObjectGroup::Player:
        return ObjectGroup::Enemy;
    case ObjectGroup::Enemy:
        return ObjectGroup::Player;
    default:
        return group;
    }
}

ObjectGroup GetEnemyObjectGroupType(std::string_view tag) {
    return GetEnemyObjectGroupType(GetObjectGroupType(tag));
}

std::string GetAttackColliderLayerName(std::string_view tag) {
    switch (GetObjectGroupType(tag)) {
    case ObjectGroup::Player:
        return GameDefine::ENEMY_HIT_LAYER;
    case ObjectGroup::Enemy:
        return GameDefine::PLAYER_HIT_LAYER;
    default:
        return GameDefine::DEFAULT_LAYER;
    }
}

std::string GetEnemyLayerName(std::string_view tag) {
    switch (GetObjectGroupType(tag)) {
    case ObjectGroup::Player:
        return GameDefine::ENEMY_LAYER;
    case ObjectGroup::Enemy:
        return GameDefine::PLAYER_LAYER;
    default:
        return GameDefine::DEFAULT_LAYER;
    }
}

void SetLayerRecursively(SceneObject& object, int layer) {
    object.layer = layer;
    for (auto& child : object.Children())
        SetLayerRecursively(*child, layer);
}

float Angle(glm::vec3 from, glm::vec3 to) {
    const float lengths = glm::length(from) * glm::length(to);
    if (lengths < 1e-15f) return 0;
    return glm::degrees(std::acos(std::clamp(glm::dot(from, to) / lengths, -1.0f, 1.0f)));
}

Task<WorldSpaceUI::ObjectDataRef> CreateStatusEffectTextUI(Ref<SceneObject> in_trans,
                                                           glm::vec3 in_base_offset,
                                                           const StatusEffectData& in_data) {
    auto hud = PlayerUI::instance();
    if (!hud || !in_trans) co_return nullptr;
    co_return co_await hud->world_space_ui->CreateFollwingUI(
        "Battle/StatusEffectText", std::move(in_trans),
        {in_data.text_offset.x, in_base_offset.y + in_data.text_offset.y, in_data.text_offset.z});
}

static BattleController* FighterInSight(const PawnObject& pawn, bool down_check) {
    if (pawn.GetMeshAlpha() == 0 || !pawn.object().IsActive()) return nullptr;
    const auto controller = pawn.GetController<BattleController>();
    const BattleParameter* parameter = controller ? controller->GetBattleParameter() : nullptr;
    if (!parameter || parameter->IsDead() || (down_check && controller->IsDown())) return nullptr;
    return controller.Get();
}

bool IsAlive(const BattleController& fighter) {
    const BattleParameter* parameter = fighter.GetBattleParameter();
    return parameter && !parameter->IsDead();
}

bool IsPartyDead() {
    return std::ranges::none_of(GameDataAccessor::instance()->game->party,
                                [](const auto& member) { return member->current_hp() > 0; });
}

std::vector<Ref<PawnObject>> GetBossEnemyPawn(bool skip_down) {
    auto enemies = ObjectManager::instance()->GetEnemyGroup<PawnObject>(ObjectGroup::Player);
    std::erase_if(enemies, [skip_down](const Ref<PawnObject>& pawn) {
        auto enemy = dynamic_cast<EnemyController*>(FighterInSight(*pawn, skip_down));
        return !enemy || enemy->GetEnemyType() != EnemyController::EnemyType::Boss;
    });
    return enemies;
}

bool IsRotation(const PawnObject& owner, const PawnObject& enemy, float angle) {
    // Seen from behind his back, so that those beside him count as before him.
    constexpr float back = 1.2f;
    const glm::vec3 forward = enemy.transform().Forward();
    const glm::vec3 behind = enemy.transform().Position() - forward * back;
    return Angle(forward, owner.transform().Position() - behind) <= angle / 2;
}

Ref<PawnObject> GetLookAtEnemyPawn(ObjectGroup owner_group, const PawnObject& owner, float distance,
                                   float search_angle, bool down_check) {
    const glm::vec3 here = owner.transform().Position();
    const glm::vec3 forward = owner.transform().Forward();
    Ref<PawnObject> nearest;
    float best = distance * distance;
    for (const Ref<PawnObject>& pawn : ObjectManager::instance()->GetEnemyGroup<PawnObject>(owner_group)) {
        if (!FighterInSight(*pawn, down_check)) continue;
        const glm::vec3 way = pawn->transform().Position() - here;
        const float squared = glm::dot(way, way);
        if (squared > best || (nearest && squared == best) || Angle(forward, way) > search_angle) continue;
        best = squared;
        nearest = pawn;
    }
    return nearest;
}

Ref<PawnObject> GetNearEnemyPawn(ObjectGroup owner_group, const PawnObject& owner, bool down_check) {
    return GetLookAtEnemyPawn(owner_group, owner, std::sqrt(std::numeric_limits<float>::max()), 180,
                              down_check);
}

}
