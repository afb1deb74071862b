#include "tests/support/Arena.h"

#include "engine/core/Random.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/TempParameters.h"
#include "game/field/main/CameraController.h"

using namespace engine;
using namespace solvane;

static constexpr int group_id = 1200;

Arena::Arena(uint64_t seed, EngineOptions options)
    : Playground(std::move(options)), battle(*BattleManager::instance()) {
    Random::Seed(seed);
    Scene::FindOpen("Field")->Add("NavMesh").Add<NavMesh>().layers = Layers::Mask({"BG"});
    auto& follower = camera.object().Add<CameraController>();
    follower.main_camera = &camera;
    PlayerUI::instance()->camera_controller = &follower;
}

static GameStyleParameter ParameterOf(int style_id) {
    auto master = MasterDataAccessor::instance();
    GameStyleParameter parameter;
    const auto style = master->GetStyleMaster(style_id);
    parameter.style_id = style_id;
    parameter.style_level = parameter.character_level = 1;
    parameter.character_id = master->GetCharacterMaster(style)->character_id;
    for (auto row : master->GetSkillSetMaster(style->skill_set_id))
        parameter.skills->emplace_back(row->skillId);
    for (auto row : master->GetAbilitySetMaster(style->skill_set_id))
        parameter.ability_skills->emplace_back(row->skillId);
    return parameter;
}

std::shared_ptr<BattleParameter> Arena::JoinParty(int style_id) {
    auto parameter = std::make_shared<BattleParameter>(ParameterOf(style_id), member_status);
    parameter->Reset();
    GameDataAccessor::instance()->game->party.push_back(parameter);
    return parameter;
}

AllyNPCContoroller& Arena::AddReserve(int style_id) {
    auto& member = AddCharacter(style_id, {0, 0, -5}).SetController<AllyNPCContoroller>();
    Run(member.Initialize(JoinParty(style_id)));
    Remember(member, std::to_string(style_id));
    return member;
}

PlayerController& Arena::AddMember(int style_id, glm::vec3 position, bool is_auto) {
    PawnObject& pawn = AddCharacter(style_id, position);
    auto& member = pawn.SetController<PlayerController>();
    Run(member.Initialize(JoinParty(style_id)));
    member.is_auto = is_auto;
    auto hud = PlayerUI::instance();
    if (!hud->GetPlayerController()) {
        hud->SetPlayerController(&member);
        hud->camera_controller->SetTarget(&pawn.object(), {0, 1.2f, 0}, true);
    }
    Remember(member, std::to_string(style_id));
    return member;
}

std::vector<Ref<EnemyController>> Arena::AddEnemies(std::vector<int> enemy_ids, glm::vec3 position) {
    GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{group_id, enemy_ids}};
    SceneObject& slot = Scene::FindOpen("Field")->Add("Slot");
    slot.transform.SetPosition(position);
    Run(spawner.CreateObject({group_id, 1, &slot}, {}, true, {}));
    const auto enemies = spawner.GetCreateObjectController<EnemyController>(group_id);
    for (size_t index = 0; index < enemies.size(); ++index) {
        const float side = float(index) - float(enemies.size() - 1) / 2;
        enemies[index]->GetOwner()->SetPos(position + glm::vec3(side * 1.2f, 0, 0));
        Remember(*enemies[index],
                 fmt::format("{}{}", enemy_ids.at(index), index > 0 ? char('a' + index) : ' '));
    }
    group = &battle.object().AddChild("Group").Add<EnemyGroupAI>();
    group->Initialize(*battle.battle_data_assessor->GetEnemyGroupAISetting(group_id, true), enemies);
    return enemies;
}

void Arena::Remember(BattleController& fighter, std::string name) {
    fighters.push_back({fighter.GetOwner(), std::move(name), "", fighter.GetBattleParameter()->current_hp()});
}

void Arena::Start() {
    battle.SetBattle(true);
    begin = Time::Now();
    const auto members = battle.GetGroupControllerList(ObjectGroup::Player);
    const auto enemies = battle.GetGroupControllerList(ObjectGroup::Enemy);
    const auto begins = [](const auto& side, const auto& others) {
        for (const auto& fighter : side) {
            if (!others.empty()) {
                PawnObject& pawn = *fighter->GetOwner();
                const glm::vec3 way =
                    others.front()->GetOwner()->transform().Position() - pawn.transform().Position();
                pawn.transform().SetRotation(LookRotation(way * glm::vec3(1, 0, 1)));
                fighter->SetTargetObj(others.front()->GetOwner());
            }
            fighter->BattleStart();
        }
    };
    begins(members, enemies);
    begins(enemies, members);
}

void Arena::Press(ButtonActionMapping button) { PlayerUI::instance()->PushActionButton(button); }

void Arena::Look() {
    for (Seen& seen : fighters) {
        const auto fighter = seen.pawn ? seen.pawn->GetController<BattleController>() : nullptr;
        if (!fighter || !fighter->GetStateMachine()) continue;
        const std::string when = fmt::format("{:.2f} {} ", Time::Now() - begin, seen.name);
        std::string action = fighter->GetStateMachine()->CurrentStateName();
        if (action != seen.action) record.push_back(when + action);
        seen.action = std::move(action);
        const int hp = fighter->GetBattleParameter()->current_hp();
        if (hp != seen.hp) record.push_back(fmt::format("{}{:+}", when, hp - seen.hp));
        seen.hp = hp;
    }
}

void Arena::Fight(double seconds) {
    for (const double end = Time::Now() + seconds; Time::Now() < end; Look()) {
        if (group) group->PlayableUpdate(1.0f / 60);
        Play();
    }
}

bool Arena::FightToTheEnd(double seconds) {
    const auto isFallen = [this](ObjectGroup side) {
        return std::ranges::all_of(battle.GetGroupControllerList(side), [](const auto& fighter) {
            return fighter->GetBattleParameter()->IsDead();
        });
    };
    for (const double end = Time::Now() + seconds; Time::Now() < end;) {
        Fight(0.1);
        if (isFallen(ObjectGroup::Player) || isFallen(ObjectGroup::Enemy)) return true;
    }
    return false;
}
