#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/assets/Assets.h"
#include "engine/audio/CueSheet.h"

namespace solvane {

namespace Battle {
struct AngerCheck;
struct AngerCheckData;
}
enum class AttackConditionType;
struct EnemActionSetting;
struct EnemyAttackActionData;
struct EnemyRoute;
struct EnemyRouteData;

// The battle's store of data; the scene sets what it refers to.
class BattleDataAssessor final : public Behaviour {
public:
    AssetRef<EnemyRoute> enemy_route;
    AssetRef<EnemActionSetting> enemy_action_setting;
    AssetRef<Battle::AngerCheckData> anger_check_data;

    BattleDataAssessor();
    ~BattleDataAssessor() override;

    // These are none, or the default, where there is no such data.
    const EnemyRouteData* GetEnemyRoute(int in_id) const;
    EnemyAttackActionData GetEnemyAttackActionList(int in_generate_id, int in_enemy_id) const;
    std::vector<AttackConditionType> GetCheckAttackConditionList() const;
    std::shared_ptr<const Battle::AngerCheck> GetAngerCheckData(int in_id) const;

    // False for a sheet that is there already, or was asked for.
    Task<bool> LoadSEACB(std::string in_acb_addressable_name);
    std::shared_ptr<const CueSheet> GetAcbFile(const std::string& in_acb_addressable_name) const;

private:
    std::map<std::string, AssetHandle<CueSheet>> skill_sound_dic;
};

}
