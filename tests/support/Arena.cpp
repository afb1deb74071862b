/*
 * Sets up a battle in a fenced field and runs it frame by frame, keeping a record of what the
 * fighters do. Members and enemies are added first, then Start makes the sides face each other,
 * and Fight or FightToTheEnd advances the battle. RecordChanges compares each fighter with what
 * was last seen of it and notes new actions, HP changes and fighters that seem stuck. End finishes
 * the battle for the survivors, and Clear removes what the setup created.
 */
#include "tests/support/Arena.h"

#include "engine/core/Random.h"
#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/TempParameters.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/platform/GameDefine.h"

using namespace engine;
using namespace solvane;

// The same number links the enemy data, the spawner's request and the group's AI, so all of them
// must use it.
static constexpr int group_id = 1200;

// Adds walls around the field, so that no fighter is thrown out of it.
static void Fence(Scene& scene) {
    constexpr float half = 12, high = 10;
    for (float side : {-half, half}) {
        for (bool isAcross : {false, true}) {
            SceneObject& wall = scene.Add("Wall");
            wall.layer = Layers::Number(GameDefine::WAll_01_LAYER);
            // The walls are centered at height 5 and are 10 high, so they start at the ground. At
            // a distance of 12 and with a thickness of 1, their inner faces are at 11.5.
            wall.transform.SetPosition({isAcross ? side : 0, high / 2, isAcross ? 0 : side});
            wall.Add<BoxCollider>().size = {isAcross ? 1 : 2 * half, high, isAcross ? 2 * half : 1};
        }
    }
}

Arena::Arena(uint64_t seed, EngineOptions options)
    : Playground(std::move(options)), battle(*BattleManager::instance()) {
    // Seeded before any fighter is added, so that the random choices of the setup and the battle
    // follow from `seed`.
    Random::Seed(seed);
    Scene::FindOpen("Field")->Add("NavMesh").Add<NavMesh>().layers = Layers::Mask({"BG"});
    UseCameraRig();
    Scene::FindOpen("Field")->Add("Events").Add<EventManager>();
    Fence(*Scene::FindOpen("Field"));
}

// The style must exist in the master data, because its row is used without a check. Skills and
// abilities are both looked up by the style's skill set and get the same level.
static GameStyleParameter ParameterOf(int style_id, int skill_level) {
    auto master = MasterDataAccessor::instance();
    GameStyleParameter parameter;
    const auto style = master->GetStyleMaster(style_id);
    parameter.style_id = style_id;
    parameter.style_level = parameter.character_level = 1;
    parameter.character_id = master->GetCharacterMaster(style)->character_id;
    for (auto row : master->GetSkillSetMaster(style->skill_set_id))
        parameter.skills->emplace_back(row->skillId, skill_level);
    for (auto row : master->GetAbilitySetMaster(style->skill_set_id))
        parameter.ability_skills->emplace_back(row->skillId, skill_level);
    return parameter;
}

std::shared_ptr<BattleParameter> Arena::JoinParty(int style_id) {
    // Uses the arena's `skill_level` and `member_status` as they are now, so they must be set
    // before a member is added.
    auto parameter = std::make_shared<BattleParameter>(ParameterOf(style_id, skill_level), member_status);
    parameter->Reset();
    // The party and the member's controller share this object, so damage in the battle is visible
    // in the party as well.
    GameDataAccessor::instance()->game->party.push_back(parameter);
    return parameter;
}

AllyNPCContoroller& Arena::AddReserve(int style_id) {
    auto& member = AddCharacter(style_id, {0, 0, -5}).SetController<AllyNPCContoroller>();
    Run(member.Initialize(JoinParty(style_id)));
    // Called after Initialize, because Remember reads the HP from the controller's parameter.
    Remember(member, std::to_string(style_id));
    return member;
}

PlayerController& Arena::AddMember(int style_id, glm::vec3 position, bool is_auto) {
    return Lead(AddCharacter(style_id, position).SetController<PlayerController>(), JoinParty(style_id),
                is_auto);
}

PlayerController& Arena::Lead(PlayerController& member, std::shared_ptr<BattleParameter> parameter,
                              bool is_auto) {
    // Copied first, because `parameter` is moved away in the next statement.
    const int style_id = parameter->style_id;
    Run(member.Initialize(std::move(parameter)));
    member.is_auto = is_auto;
    // Set `is_auto_battle` as well: a member who replaces a fallen leader copies it to `is_auto`.
    if (is_auto) GameDataAccessor::instance()->temp->is_auto_battle = true;
    auto hud = PlayerUI::instance();
    // Only the first member gets the interface and the camera. Later ones find a controller
    // already set and leave it alone.
    if (!hud->GetPlayerController()) {
        hud->SetPlayerController(&member);
        hud->camera_controller->SetCameraparameter(battle.battle_data_assessor->GetCameraParameters(0), 0);
        hud->camera_controller->SetTarget(&member.GetOwner()->object(), {0, 1.2f, 0}, true);
        hud->camera_controller->CreateLockOnMarkerUI().Forget();
    }
    Remember(member, std::to_string(style_id));
    return member;
}

std::vector<Ref<EnemyController>> Arena::AddEnemies(std::vector<int> enemy_ids, glm::vec3 position) {
    GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{group_id, enemy_ids}};
    slot = &Scene::FindOpen("Field")->Add("Slot");
    slot->transform.SetPosition(position);
    Run(spawner.CreateObject({group_id, 1, slot}, {}, true, {}));
    const auto enemies = spawner.GetCreateObjectController<EnemyController>(group_id);
    for (size_t index = 0; index < enemies.size(); ++index) {
        // Spreads the enemies evenly around the position: three get the sides -1, 0 and 1, so they
        // stand 1.2 apart, and two get -0.5 and 0.5.
        const float side = float(index) - float(enemies.size() - 1) / 2;
        enemies[index]->GetOwner()->SetPos(position + glm::vec3(side * 1.2f, 0, 0));
        // The letter separates enemies with the same ID. The first gets a space, the second a "b"
        // and the third a "c". This relies on the spawner returning the enemies in the order of
        // `enemy_ids`.
        Remember(*enemies[index],
                 fmt::format("{}{}", enemy_ids.at(index), index > 0 ? char('a' + index) : ' '));
    }
    group = Run(battle.battle_data_assessor->GetEnemyGroupAI(group_id));
    group->Initialize(*battle.battle_data_assessor->GetEnemyGroupAISetting(group_id, true));
    return enemies;
}

void Arena::Remember(BattleController& fighter, std::string name) {
    Seen seen;
    seen.name = std::move(name);
    // The starting HP are stored, so that only later changes are recorded.
    seen.hp = fighter.GetBattleParameter()->current_hp();
    seen.pawn = fighter.GetOwner();
    fighters.push_back(std::move(seen));
}

void Arena::Start() {
    plainBattle = std::make_unique<PlainBattle>(battle);
    begin = Time::Now();
    const auto members = battle.GetGroupControllerList(ObjectGroup::Player);
    const auto enemies = battle.GetGroupControllerList(ObjectGroup::Enemy);
    // The search distance lets members find enemies anywhere in the field.
    for (const auto& member : members)
        member->SetSearchDistance(40);
    // A side without opponents is started too, but without a direction or a target.
    const auto begins = [](const auto& side, const auto& others) {
        for (const auto& fighter : side) {
            if (!others.empty()) {
                PawnObject& pawn = *fighter->GetOwner();
                const glm::vec3 way =
                    others.front()->GetOwner()->transform().Position() - pawn.transform().Position();
                // The height is dropped from the direction, so that a pawn isn't tilted on uneven
                // positions.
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

void Arena::RecordChanges() {
    for (Seen& seen : fighters) {
        // Another controller may have taken over the pawn.
        seen.controller = seen.pawn ? seen.pawn->GetController<BattleController>() : nullptr;
        // Fighters without a pawn or a state machine are skipped and keep their last known action
        // and HP.
        if (!seen.controller || !seen.controller->GetStateMachine()) continue;
        const std::string when = fmt::format("{:.2f} {} ", Time::Now() - begin, seen.name);
        std::string action = seen.controller->GetStateMachine()->CurrentStateName();
        if (action != seen.action) {
            // The stored action is empty at first, so the first state is recorded too. The time of
            // the change is the start for LookForStuck.
            record.push_back(when + action);
            seen.since = Time::Now();
        }
        seen.action = std::move(action);
        const int hp = seen.controller->GetBattleParameter()->current_hp();
        // The sign is always written: a fall from 100 to 70 HP is recorded as "-30".
        if (hp != seen.hp) record.push_back(fmt::format("{}{:+}", when, hp - seen.hp));
        seen.hp = hp;
        seen.is_dead = seen.controller->GetBattleParameter()->IsDead();
        LookForStuck(seen);
    }
}

// The controllers are set by RecordChanges, so this is empty until a first frame has been
// recorded.
std::vector<Arena::Fighter> Arena::Fighters() const {
    std::vector<Fighter> there;
    for (const Seen& seen : fighters)
        if (seen.controller) there.push_back(seen);
    return there;
}

void Arena::LookForStuck(Seen& seen) {
    // In seconds. No skill lasts this long, and no fighter waits this long for its turn to attack.
    constexpr double patience = 30;
    // The living may rest once the battle is over, but a fighter with 0 HP has to reach the dead
    // state even then.
    const bool isAtRest = seen.action == "PawnDeadActionState" || (!battle.IsBattle() && seen.hp > 0);
    if (isAtRest || Time::Now() - seen.since < patience) return;
    stuck_reports.push_back(fmt::format("{:.2f} {} waits in {} with {} HP", Time::Now() - begin, seen.name,
                                        seen.action, seen.hp));
    // Restarting the clock gives one report per 30 seconds instead of one per frame.
    seen.since = Time::Now();
}

void Arena::Step() {
    // Events, battle and group AI are updated before the frame is played, so that their decisions
    // take effect in it.
    EventManager::instance()->PlayableUpdate();
    battle.PlayableUpdate(1.0f / 60);
    if (group) group->PlayableUpdate(1.0f / 60);
    Play();
}

void Arena::Fight(double seconds) {
    for (const double end = Time::Now() + seconds; Time::Now() < end; RecordChanges())
        Step();
}

// An empty side counts as fallen too, because `all_of` is true for an empty list.
bool Arena::HasFallen(ObjectGroup side) const {
    return std::ranges::all_of(battle.GetGroupControllerList(side),
                               [](const auto& fighter) { return fighter->GetBattleParameter()->IsDead(); });
}

// Looks for a result every 0.1 seconds, so the battle may run on for that long after the last
// blow. False means that the time ran out.
bool Arena::FightToTheEnd(double seconds) {
    for (const double end = Time::Now() + seconds; Time::Now() < end;) {
        Fight(0.1);
        if (HasFallen(ObjectGroup::Player) || HasFallen(ObjectGroup::Enemy)) return true;
    }
    return false;
}

void Arena::End() {
    plainBattle = nullptr;
    // The group AI goes first, so that it gives no more orders while the fighters finish.
    if (group) SceneObject::Remove(&group->object());
    for (ObjectGroup side : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (const auto& fighter : battle.GetGroupControllerList(side))
            if (!fighter->GetBattleParameter()->IsDead()) fighter->BattleEnd(false);
}

void Arena::Clear() {
    PlayerUI::instance()->camera_controller->DeleteLockOnMarkerUI();
    // Drops the arena's own references before the objects are deleted. The record and the stuck
    // reports are kept, so they can still be read afterwards.
    fighters.clear();
    if (slot) SceneObject::Remove(slot.Get());
    spawner.DestroyObject();
    objects.DeleteObject(ObjectGroup::None);
    GameDataAccessor::instance()->game->party.clear();
    // The assets are released last, when the fighters that use them have been told to go.
    battle.battle_data_assessor->UnLoadAssets();
}
