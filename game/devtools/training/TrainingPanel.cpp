/*
 * Drives a training ground in which the party fights enemies picked by button, as often as wanted.
 * `chosen_enemies` holds indexes into `enemy_buttons`, one entry per enemy to create, and survives
 * a battle, so the next `Fight` starts from the same choice. `Fight` creates ordinary enemies
 * through the object generator and the others through `CreateTestEnemies`, all under
 * `battle_enemy_group_id`. `Reset` ends the battle and destroys that group. The choice is hidden
 * during a battle, and the reset and guard buttons are shown only while one is running.
 */
#include "game/devtools/training/TrainingPanel.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/TrainingEnemyGroupAI.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/training/TestEnemyControllers.h"
#include "game/devtools/training/TrainingScene.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PartyPawns.h"
#include "game/field/main/PlayerUI.h"

namespace solvane::Battle::Training {

// Where the party stands, relative to the middle of the battle. The party faces the middle.
static constexpr glm::vec3 party_place = {0, 0, -6};

void TrainingPanel::OnStart() {
    party_button->AddClickEvent({this, [this] { CreateParty().Forget(); }});
    fight_button->AddClickEvent({this, [this] { Fight().Forget(); }});
    reset_button->AddClickEvent({this, [this] { Reset().Forget(); }});
    clear_button->AddClickEvent({this, [this] {
                                     chosen_enemies.clear();
                                     ShowChoice();
                                 }});
    leave_button->AddClickEvent(
        {this, [] { SceneManager::instance()->SetNextScene(SceneManager::Scene::Home); }});
    for (size_t i = 0; i < enemy_buttons.size(); ++i)
        enemy_buttons[i].button->AddClickEvent({this, [this, i] { Choose(i); }});
    // The dummies are looked up on each click, because each battle creates new ones.
    guard_button->AddClickEvent({this, [this] {
                                     for (const auto& dummy : Dummies())
                                         dummy->Guard({});
                                 }});
    // `Reset` needs the event that `Fight` stores in `battle`, so its button stays hidden until a
    // battle has begun.
    reset_button->object().SetActive(false);
    guard_button->object().SetActive(false);
    ShowChoice();
    ShowNames().Forget();
}

// Waits for the system root and the string table, since the names can't be looked up before.
// Enemies with a test controller keep the label they already have.
Task<> TrainingPanel::ShowNames() {
    co_await SceneRootBase::SystemRootInitializeTask();
    co_await LocalizeManager::instance()->LoadStringTableAsync("StyleName");
    for (const EnemyButton& enemy : enemy_buttons)
        if (const auto status = MasterDataAccessor::instance()->GetEnemyStatusMaster(enemy.enemy_id);
            status && !enemy.controller)
            enemy.name->text = LocalizeManager::instance()->GetLocalizedString("StyleName", status->name);
}

Task<> TrainingPanel::CreateParty() {
    // This class never shows the button again, so the party is created only once. Later battles
    // reuse it through `PlaceParty`.
    party_button->object().SetActive(false);
    MainUtility::CreatePartyParameter(true);
    // The quaternion (1, 0, 0, 0) means no rotation. With `battle_obj` at (10, 0, 20), the party
    // stands at (10, 0, 14).
    co_await PartyPawns::CreatePartyCharaPawn(0, battle_obj->transform.Position() + party_place,
                                              glm::quat(1, 0, 0, 0));
    const auto hud = PlayerUI::instance();
    co_await hud->party_buttons->ResetPartyButtonData(GameDataAccessor::instance()->game->party);
    hud->NotBattleOverrideActionMapping();
    hud->SetController();
    hud->InputIsAccepted();
    hud->SetFieldMenusActive(false);
    hud->Load();
    scene->FadeActive(false);
}

// Choosing enemies

void TrainingPanel::Choose(size_t button) {
    // Each enemy needs a spawn point of its own, so the number of points limits the choice. With 3
    // points, a fourth click adds nothing. The same button may be chosen several times.
    const size_t places = MasterDataAccessor::instance()->GetGenerateDynamicPointMaster(create_pos_id).size();
    if (chosen_enemies.size() < places) chosen_enemies.push_back(button);
    ShowChoice();
}

// Must be called after each change of `chosen_enemies`. For the choice 0, 2, 0 the first three
// buttons show 2, 0 and 1. An empty choice disables the fight button.
void TrainingPanel::ShowChoice() {
    for (size_t i = 0; i < enemy_buttons.size(); ++i)
        enemy_buttons[i].count->text = std::to_string(std::ranges::count(chosen_enemies, i));
    fight_button->interactable = !chosen_enemies.empty();
}

// The battle

Task<> TrainingPanel::Fight() {
    choice->SetActive(false);
    const auto generator = ObjectManager::instance()->object_generator;
    std::vector<int> ids;
    for (const size_t button : chosen_enemies)
        if (!enemy_buttons.at(button).controller) ids.push_back(enemy_buttons.at(button).enemy_id);
    // Awaited before the test enemies are created, so that the ordinary enemies take the first
    // spawn points.
    co_await generator->ClientCreateObject({battle_enemy_group_id, create_pos_id, battle_obj}, ids, {}, false,
                                           {});
    co_await CreateTestEnemies();
    battle = EventManager::instance()->CreateEvent<TrainingBattleEvent>(EventData("training"));
    battle->StartEvent(battle_enemy_group_id, *battle_obj, battle_area_range);
    // Has to run after both kinds of enemies have been created, because enemies added to the group
    // later wouldn't become targets.
    for (const auto& enemy : generator->GetCreatedObject<PawnObject>(battle_enemy_group_id))
        battle->AddTarget(*enemy);
    // The group AI may still have the enemies of the last battle.
    for (const auto& brain : FindAll<TrainingEnemyGroupAI>())
        brain->ResetEnemyList();
    battle->BattleStart();
    // The reset button appears only after this wait, so `Reset` can't be started while the battle
    // is still being set up.
    co_await Until([] { return BattleManager::instance()->IsBattleState(); });
    reset_button->object().SetActive(true);
    guard_button->object().SetActive(!Dummies().empty());
}

// Creates the chosen enemies that have a test controller. The chosen enemies without a test controller stand
// at the first spawn points already, so the new enemies get the next spawn points.
Task<> TrainingPanel::CreateTestEnemies() {
    const auto generator = ObjectManager::instance()->object_generator;
    const auto factory = Make<EnemyFactory>(*generator);
    const auto places = generator->SetCreatedPositionList(create_pos_id);
    // Spawn points count from 0, so the number of ordinary enemies is also the index of the first
    // free point. With two ordinary enemies and one test enemy chosen, the test enemy gets index
    // 2, wherever it comes in the choice.
    int place = int(std::ranges::count_if(
        chosen_enemies, [this](size_t button) { return !enemy_buttons.at(button).controller; }));
    // Loops over a copy, because each round waits for an enemy, and a change to `chosen_enemies`
    // in the meantime would invalidate the loop's iterators.
    for (const size_t button : std::vector(chosen_enemies)) {
        const EnemyButton& enemy = enemy_buttons.at(button);
        if (!enemy.controller) continue;
        const auto at = ObjectGenerator::GetCreatedPosition(places, place, battle_obj->transform.Position());
        // `place` moves on only here, after `at` has been read from it, so an enemy's counter
        // matches its spawn point.
        const auto made = co_await factory->CreateEnemy({.generate_id = battle_enemy_group_id,
                                                         .enemy_id = enemy.enemy_id,
                                                         .counter = place++,
                                                         .position = at.pos,
                                                         .rotation = at.rot,
                                                         .controller = enemy.controller});
        const auto dummy = made.As<SkillTestEnemyController>();
        // Other test controllers, such as `TestBossController`, need nothing more. A
        // `SkillTestEnemyController` creates no HP bar by itself, so it gets one here.
        if (!dummy) continue;
        co_await dummy->ExternalCreateHpBar();
        co_await dummy->ExternalCreateStatusEffectIconList();
    }
}

std::vector<Ref<SkillTestEnemyController>> TrainingPanel::Dummies() const {
    return ObjectManager::instance()->GetObjectControllerGroup<SkillTestEnemyController>(ObjectGroup::Enemy);
}

// The order matters: the battle must have ended before its event and enemies are destroyed, and
// the choice comes back last, so that no new fight can start among the remains of the old one.
Task<> TrainingPanel::Reset() {
    reset_button->object().SetActive(false);
    guard_button->object().SetActive(false);
    const auto director = BattleManager::instance();
    director->Retire();
    co_await Until([director] { return !director->IsBattle(); });
    EventManager::instance()->DestroyEvent(battle);
    ObjectManager::instance()->object_generator->DestroyObject(battle_enemy_group_id);
    PlaceParty();
    choice->SetActive(true);
}

// Puts all members at the point where `CreateParty` created the party, so that each battle starts
// from the same place.
void TrainingPanel::PlaceParty() {
    for (const auto& member : BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player)) {
        member->Reset();
        member->GetOwner()->SetPos(battle_obj->transform.Position() + party_place);
    }
}

}
