/*
 * Fights one battle at a spawned `FieldBattleSpot` and prints a line about the field before,
 * during and after it. `Spot` places the enemies and the spot while it is constructed; then `Come`
 * begins the battle, `Win` brings it to a result and `IsOver` waits for the end, in that order.
 * The lines from `Field` are for reading and aren't compared.
 */
#include "engine/core/Time.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "tests/support/FieldGame.h"

using namespace solvane;
using namespace solvane::Battle::BattleContext;

namespace {

// A place whose battles are put together from rules, with those whom the server has there.
struct Spot : FieldGame {
    // The members are initialised in the order of their declaration: `spot` needs `id`, and `data`
    // needs `spot`. Keep this order.
    const int id = Temp().field_move_parameter.enemyDatas.at(0).generateId;
    SceneObject& spot =
        AuthoredTemplate::Find("Battle/FieldBattleSpot")->Instantiate(AddEnemies(id, {0, 0, 4}));
    FieldBattleContextData& data = *spot.Need<FieldBattleContextDataComponent>().data;

    void Come() {
        data.battle_enemy_group_id = id;
        REQUIRE(battle.StartFreeBattle(spot.Need<BattleContextComponent2>()));
        REQUIRE(PlayUntil([&] { return battle.IsBattleState(); }));
    }
    void Win() {
        // With one hit point left, an enemy falls to the first blow that does damage, so plain
        // attacks are enough to win.
        for (const auto& enemy : Enemies(id))
            enemy->GetBattleParameter()->SetCurrentHp(1);
        REQUIRE(PlayUntil(
            [&] {
                // The time is counted in sixtieths of a second, and the button is pressed at
                // multiples of 30, about twice a second: at 0.5 s the count is 30, at 0.75 s it is
                // 45 and nothing is pressed.
                if (int(Time::Now() * 60) % 30 == 0) hud.PushActionButton(ButtonActionMapping::AttackStarted);
                return data.result != BattleResult::None;
            },
            60));
    }
    bool IsOver() {
        // A result alone isn't the end, because the event "field_battle" may still be running.
        return PlayUntil([&] { return !battle.IsBattle() && !events.SearchEvent("field_battle"); });
    }
    // What no battle may leave otherwise than it was.
    std::string Field() const {
        const auto area = battle.battle_data_assessor->battle_area;
        const HudButtons& buttons = *hud.buttons;
        // One character stands for one party member: "x--" is a party of three in which the first
        // is fighting.
        std::string fighting;
        for (const auto& member : battle.GetGroupControllerList(ObjectGroup::Player))
            fighting += member->IsBattle() ? "x" : "-";
        return fmt::format("music {}, pause {}, home {}, auto {}, area {}, leaders {}, fighting {}, time {}, "
                           "input {}, pieces {}",
                           SoundManager::instance()->GetPlayingInfo().cueName,
                           buttons.pause->object().IsActive(), buttons.home->object().IsActive(),
                           buttons.auto_battle->object().IsActive(), area && area->object().IsActive(),
                           FindAll<EnemyGroupAI>().size(), fighting, Time::Scale(),
                           int(SolvaneActionsAssessor::instance()->GetCurrentActionMapID()),
                           hud.SafeAreaObject->Children().size());
    }
};

}

TEST_CASE("spot") {
    Spot game;
    fmt::print("{}\n", game.Field());
    game.Come();
    fmt::print("{}\n", game.Field());
    game.Win();
    fmt::print("won {}\n", game.Field());
    CHECK(game.IsOver());
    fmt::print("{}\n", game.Field());
}
