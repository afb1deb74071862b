#include "game/multiplayer/core/NetworkUtility.h"

#include "game/data/BattleStatus.h"
#include "game/data/SystemParameters.h"
#include "game/platform/BattlePower.h"
#include "game/world/ObjectManager.h"
#include "game/world/PawnObject.h"

namespace solvane {

static std::vector<SkillParameter>
Learned(const std::vector<NetworkPlayerObject::NetworkSkillParameter>& sent) {
    std::vector<SkillParameter> learned;
    for (const auto& skill : sent)
        learned.push_back({.skill_id = skill.skill_id, .level = skill.level});
    return learned;
}

StyleParameter
NetworkUtility::CreateStyleParam(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter) {
    StyleParameter style;
    style.style_id = in_parameter.style_id;
    style.level = in_parameter.style_level;
    style.exp = in_parameter.style_exp;
    style.awakening = in_parameter.awakening;
    style.active_skill = Learned(in_parameter.skills);
    return style;
}

CharacterParameter
NetworkUtility::CreateCharacterParameter(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter) {
    return {.character_id = in_parameter.character_id,
            .level = in_parameter.character_level,
            .exp = in_parameter.character_exp,
            .migrate_num = in_parameter.chracter_migrate,
            .abilities = Learned(in_parameter.abilities)};
}

BattleStatus NetworkUtility::CreateBattleStatus(const CharacterParameter& in_character,
                                                const StyleParameter& in_style,
                                                const CharacterMasterData& in_character_master_data,
                                                const StyleMasterData& in_style_master_data) {
    BattleStatus status = SystemUtility::CreateBattleBaseStatus(in_character, in_character_master_data);
    SystemUtility::CalcStyleCorrections(in_style, in_style_master_data, 0, 0, 0, status);
    return status;
}

BattleController::Permission NetworkUtility::IsSendDamage(const BattleController& in_attacker,
                                                          const BattleController& in_target) {
    return {in_attacker.IsSendDamage().deal, in_target.IsSendDamage().take};
}

BattleController::Permission NetworkUtility::IsSendReaction(const BattleController& in_attacker,
                                                            const BattleController& in_target) {
    return IsSendDamage(in_attacker, in_target);
}

Ref<PawnObject> NetworkUtility::GetPawnObjectForNetworkId(int in_id) {
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (auto& fighter : ObjectManager::instance()->GetObjectControllerGroup<BattleController>(side))
            if (fighter->GetNetworkID() == in_id) return fighter->GetOwner();
    return nullptr;
}

}
