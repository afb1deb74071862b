/*
 * Photographs the training scene in the order a player goes through it: the party prompt, the
 * choice of enemies, a fight, and then a second fight against the guarding dummy. Each click is
 * followed by a wait for the button or panel that the next step needs. The debug displays are
 * turned on only for the last picture.
 */
#include "game/battle/flow/BattleManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/devtools/console/DebugCommand.h"
#include "game/devtools/training/TrainingPanel.h"
#include "game/devtools/training/TrainingScene.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace solvane;
using namespace solvane::Battle::Training;
using namespace solvane::debug_menu::command;

static const Exhibit trainingScene("training", [](Gallery& gallery) {
    Game& game = gallery.game;
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    const ShownScene shown(gallery, "Assets/Scenes/Training");
    auto& scene = *game.Find<TrainingScene>();
    auto& panel = *game.Find<TrainingPanel>();
    // The party can be created only from loaded battle data, so this wait comes before the first
    // click.
    game.Until([] { return BattleManager::instance()->battle_data_assessor->is_load(); });
    gallery.Take("party");
    game.fingers.Click(*panel.party_button);
    game.Until([&] { return !scene.fade_obj->IsActive(); });
    // Two of the first enemy and one of the second, so the picture shows different counts.
    for (int choice : {0, 1, 0})
        game.fingers.Click(*panel.enemy_buttons.at(size_t(choice)).button);
    gallery.Take("choice");
    game.fingers.Click(*panel.fight_button);
    game.Until([&] { return panel.reset_button->IsActive(); });
    gallery.Take("fight");

    // Take a picture of the training dummy with visible colliders and status.
    game.fingers.Click(*panel.reset_button);
    game.Until([&] { return panel.choice->IsActive(); });
    // A reset keeps the earlier choice. Without clearing it, those three enemies would stand
    // beside the dummy.
    game.fingers.Click(*panel.clear_button);
    game.fingers.Click(*panel.enemy_buttons.at(4).button);
    game.fingers.Click(*panel.fight_button);
    game.Until([&] { return panel.reset_button->IsActive(); });
    // The commands are called directly with the argument "1", which turns the display on, so no
    // console has to be opened.
    DebugCommand::Find("ColliderVisible")->enter(Arguments({"1"}), {});
    DebugCommand::Find("EnemyStautsVisible")->enter(Arguments({"1"}), {});
    game.fingers.Click(*panel.guard_button);
    // Gives the dummy time to take up its guard and the displays time to appear.
    game.StepFrames(60);
    gallery.Take("dummy");
    // Puts the debug parameters back to their defaults, so that they don't carry over into the
    // next exhibit.
    GameDataAccessor::instance()->temp->debug_parameter = {};
});
