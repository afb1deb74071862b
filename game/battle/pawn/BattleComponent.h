#pragma once

#include "game/data/BattleStatus.h"
#include "game/data/MasterTable.h"

namespace solvane {

class BattleController;
class BattleParameter;
struct AnotherCharacterMasterData;
struct CharacterMasterData;
struct SkillSetMasterData;
struct StyleMasterData;
namespace Battle {
struct AngerCheck;
}

// What makes a pawn a fighter: it holds the battle state and takes the hits.
class BattleComponent final : public Behaviour {
public:
    BattleComponent();
    ~BattleComponent() override;

    // Takes no damage.
    bool system_invincible_flag = false;
    std::shared_ptr<const Battle::AngerCheck> anger_check_data;

    struct Character {
        MasterRow<CharacterMasterData> character;
        MasterRow<AnotherCharacterMasterData> another_character;
        MasterRow<StyleMasterData> style;
    };
    Task<> CreateBattleParameter(Ref<BattleController> in_owner, BattleStatus in_status, int in_dynamic_id,
                                 Character in_character, MasterRows<SkillSetMasterData> in_active_skills,
                                 MasterRows<SkillSetMasterData> in_passive_skills);

    // None before it was created.
    BattleParameter* GetBattleParameter() const { return battle_parameter.get(); }
    int GetDynamicId() const { return dynamic_id; }

private:
    std::unique_ptr<BattleParameter> battle_parameter;
    int dynamic_id = 0;
};

}
