#pragma once

#include "game/battle/control/BattleController.h"
#include "game/battle/pawn/EnemyAISettings.h"
#include "game/field/scene/WorldSpaceUI.h"

namespace engine {
class CueSheet;
}

namespace solvane {

class HPBar;
struct EnemyRouteData;
struct EnemyStatusMasterData;

class EnemyController : public BattleController {
public:
    enum class EnemyType { Normal, Boss, MidBoss };

    float walk_speed = 0;
    int max_hp_gauge = 0;

    virtual EnemyType GetEnemyType() const { return EnemyType::Normal; }
    void Initialize() override;
    void Action(float in_delta_time) override;
    bool SearchEnable() override;

    // Walks up and down a route, from where it stands now.
    void SetRoute(const EnemyRouteData* in_route);
    const std::vector<glm::vec3>& GetRoute() const { return route_list; }
    void SetEnemyAttackActionData(EnemyAttackActionData in_data,
                                  std::vector<AttackConditionType> in_conditions);
    const EnemyAttackActionData& GetEnemyAttackActionData() const { return attack_action_data; }
    void SetCharacterFacialData(int in_id) { facial_data_id = in_id; }
    // None keeps the voice that it has.
    void OverrideBattleVoiceAcb(std::shared_ptr<const CueSheet> in_acb);
    // Over its head, until its body goes.
    Task<> CreateHpBar();
    // For the gauges after the first; a plain enemy has one.
    virtual Task<> CreateNextEnemyData(MasterRows<EnemyStatusMasterData> in_status_list) { co_return; }

protected:
    Ref<HPBar> hp_bar;
    WorldSpaceUI::ObjectDataRef hp_bar_data;
    std::vector<glm::vec3> route_list;
    float patrol_wait_time = 2;
    EnemyAttackActionData attack_action_data;
    std::vector<AttackConditionType> check_attack_condition_list;
    std::shared_ptr<const CueSheet> battle_voice_acb;
    int facial_data_id = 0;
};

class MidBossController final : public EnemyController {
public:
    EnemyType GetEnemyType() const override { return EnemyType::MidBoss; }
};

struct IEnemyType {
    virtual EnemyController::EnemyType GetEnemyType() const = 0;
};

// On an enemy's template: which controller it gets, and what rank it has.
template <class T> class EnemyControllerComponent : public ControllerComponent<T>, public IEnemyType {
public:
    EnemyController::EnemyType GetEnemyType() const override { return EnemyController::EnemyType::Normal; }
};

class MidBossControllerComponent final : public EnemyControllerComponent<MidBossController> {
public:
    EnemyController::EnemyType GetEnemyType() const override { return EnemyController::EnemyType::MidBoss; }
};

// What a pawn's template says of its controller; a plain enemy's when it says nothing.
namespace ControllerUtility {
ControllerType GetControllerType(const PawnObject& in_pawn);
EnemyController::EnemyType GetControllerEnemyType(const PawnObject& in_pawn);
}

}
