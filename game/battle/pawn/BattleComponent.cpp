#include "game/battle/pawn/BattleComponent.h"

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/SkillRows.h"

namespace solvane {

BattleComponent::BattleComponent() = default;
BattleComponent::~BattleComponent() = default;

Task<> BattleComponent::CreateBattleParameter(Ref<BattleController> in_owner, BattleStatus in_status,
                                              int in_dynamic_id, Character in_character,
                                              MasterRows<SkillSetMasterData> in_active_skills,
                                              MasterRows<SkillSetMasterData> in_passive_skills) {
    dynamic_id = in_dynamic_id;
    battle_parameter = std::make_unique<BattleParameter>(in_status);
    battle_parameter->character_master_data = in_character.character;
    battle_parameter->another_character_master_data = in_character.another_character;
    battle_parameter->style_master_data = in_character.style;
    in_owner->SetBattleComponent(*this);
    co_await in_owner->RefreshSkilllist(in_active_skills, in_passive_skills);
}

}
