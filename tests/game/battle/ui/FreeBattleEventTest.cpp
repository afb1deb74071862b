/*
 * Checks the free battles that a spot in the field offers: an enemy appears as the player comes
 * near, the offer follows closer to the spot, and the Check action starts the battle. FreeSpot
 * builds such a spot by hand and moves the player around it, so the distance decides what happens.
 * Further tests take a condition away, through another battle, absent challengers or a removed
 * spot, and expect the offer to vanish or never come. The last test follows the whole path in two
 * fields until the enemies are beaten.
 */
#include "game/battle/ui/FreeBattleEvent.h"
#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/BattleBanners.h"
#include "game/battle/ui/OpeningMessageUI.h"
#include "game/core/SoundManager.h"
#include "game/field/events/EventManager.h"
#include "game/ui/SuggestIcon.h"
#include "game/ui/TipsType.h"
#include "tests/support/FieldGame.h"
#include "tests/support/FreeField.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

// A player who stands some steps away from the place of a free battle.
struct FreeSpot : FieldGame {
    // The spot lies at z = -8 and talks within 3. The player starts at z = 6, which is 14 away. At
    // z = -4 the distance is 4, enough for the enemy to appear but beyond the talk range, and at z
    // = -6 it is 2, where the offer comes. The tests rely on these distances.
    FreeSpot() {
        SceneObject& place = Scene::FindOpen("Field")->Add("Spot");
        place.transform.SetPosition({0, 0, -8});
        auto& reach = place.Add<SphereCollider>();
        reach.trigger = true;
        spot = &place.Add<FreeBattleEvent>();
        spot->generated_collider = &reach;
        spot->generate_id = id;
        spot->enemy_position_id = 1;
        spot->talk_range = 3;
        Move({0, 0, 6});
    }

    const int id = Temp().field_move_parameter.enemyDatas.at(0).generateId;
    Ref<FreeBattleEvent> spot;

    // The frames after the move give the spot time to notice the new distance.
    void Move(glm::vec3 position) {
        hud.GetPlayerController()->GetOwner()->SetPos(position);
        Play(20);
    }
    // The event and its icon belong together, so one without the other doesn't count as an offer.
    bool IsOffered() { return events.SearchEvent("free battle") && Find<StrayBattleIcon>(); }
    bool IsButtonOn() { return hud.buttons->attack_button->button->interactable; }
};

}

TEST_CASE("a free-mode battle is offered near the enemy, and starts when the player accepts") {
    FreeSpot game;
    CHECK(game.Enemies(game.id).empty());
    game.Move({0, 0, -4});
    REQUIRE(game.PlayUntil([&] { return game.Enemies(game.id).size() == 1; }));
    // Until the offer is made, the waiting enemy is an ordinary field object. The tag Enemy comes
    // with the offer, together with the enabled attack button.
    CHECK(game.Enemies(game.id)[0]->GetTag() == "FieldObject");
    game.Move({0, 0, -6});
    CHECK(game.PlayUntil([&] { return game.IsOffered(); }));
    CHECK(game.Enemies(game.id)[0]->GetTag() == "Enemy");
    CHECK(game.IsButtonOn());
    // If the player leaves at once, the offer and its icon disappear.
    game.Move({0, 0, 6});
    CHECK(game.PlayUntil(
        [&] { return !game.events.SearchEvent("free battle") && !Game::Find<StrayBattleIcon>(); }));
    CHECK_FALSE(game.IsButtonOn());
    game.Move({0, 0, -6});
    REQUIRE(game.PlayUntil([&] { return game.IsOffered(); }));

    game.events.Reaction(ButtonActionMapping::Check);
    REQUIRE(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
    // Only one enemy stands at the spot before the battle. Accepting brings the whole group, and a
    // retry must neither shrink nor double it.
    const size_t all = game.Temp().field_move_parameter.enemyDatas.at(0).enemyIds.size();
    CHECK(game.Enemies(game.id).size() == all);
    CHECK_FALSE(Game::Find<StrayBattleIcon>());
    game.battle.Retry();
    CHECK(game.PlayUntil([&] { return game.battle.IsBattleStartState(); }));
    CHECK(game.Enemies(game.id).size() == all);
}

TEST_CASE("the message that explains auto battle appears only after the start banner has closed") {
    FreeSpot game;
    PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
    game.Move({0, 0, -6});
    REQUIRE(game.PlayUntil([&] { return game.IsOffered(); }));
    game.events.Reaction(ButtonActionMapping::Check);
    CHECK(game.PlayUntil([] { return Game::Find<BattleNormalStartAnimation>(); }));
    CHECK(game.PlayUntil([] { return Game::Find<OpeningMessageUI>(); }));
    // Looked at in the frame in which the message first exists, so the two can't have overlapped
    // at its start.
    CHECK_FALSE(Game::Find<BattleNormalStartAnimation>());
    CHECK(game.PlayUntil([&] { return game.battle.IsBattleState(); }));
}

TEST_CASE("the offer of a free-mode battle disappears during another battle, and returns afterwards") {
    FreeSpot game;
    game.Move({0, 0, -6});
    REQUIRE(game.PlayUntil([&] { return game.IsOffered(); }));
    const int other = game.Temp().field_move_parameter.enemyDatas.at(1).generateId;
    game.AddEnemies(other, {0, 0, -2});
    game.Fight(other);
    game.Play(10);
    CHECK_FALSE(game.IsOffered());
    // The waiting enemy loses its Enemy tag as well, so it doesn't belong to the other group's
    // battle.
    CHECK(game.Enemies(game.id)[0]->GetTag() == "FieldObject");
    game.Temp().debug_parameter.battle_end = true;
    // The test doesn't move the player again, so the offer has to return by itself.
    CHECK(game.PlayUntil([&] { return game.IsOffered(); }));
}

TEST_CASE("challengers that the server lists as away don't appear") {
    FreeSpot game;
    game.Temp().field_move_parameter.enemyDatas.at(0).isEnd = 1;
    game.Move({0, 0, -6});
    // The enemy and the offer are both unwanted, so either one ends the wait early and fails the
    // test.
    CHECK_FALSE(game.PlayUntil([&] { return !game.Enemies(game.id).empty() || game.IsOffered(); }, 3));
}

TEST_CASE("the offer of a free-mode battle disappears when the battle's spot is removed from the field") {
    FreeSpot game;
    game.Move({0, 0, -6});
    REQUIRE(game.PlayUntil([&] { return game.IsOffered(); }));
    // The spot is removed while its offer is open, so the event and the icon have to be cleaned up
    // with it.
    SceneObject::Remove(&game.spot->object());
    game.Play(3);
    CHECK_FALSE(game.events.SearchEvent("free battle"));
    CHECK_FALSE(Game::Find<StrayBattleIcon>());
}

TEST_CASE("the free field has challengers that can be met, fought and beaten") {
    // The number of enemies is a lower limit, while the music must match exactly.
    const struct {
        int field;
        size_t enemies;
        const char* music;
    } places[] = {{2, 2, "sv_bgm_daily_quest_01"}, {3, 2, "sv_bgm_btl_normal"}};
    for (const auto& place : places) {
        CAPTURE(place.field);
        FreeField game(place.field);
        const auto spot = Game::Find<FreeBattleEvent>();
        REQUIRE(spot);
        // Put the player near the battle's enemies, so that the player meets no other character on the way.
        PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(spot->transform().Position() +
                                                                        glm::vec3(0, 0, -3));
        REQUIRE(game.Until([] { return EventManager::instance()->SearchEvent("free battle"); }, 30));
        EventManager::instance()->Reaction(ButtonActionMapping::Check);
        const auto battle = BattleManager::instance();
        REQUIRE(game.Until([&] { return battle->IsBattleState(); }, 30));
        CHECK(battle->GetGroupControllerList(ObjectGroup::Enemy).size() >= place.enemies);
        CHECK(game.Until([&] { return SoundManager::instance()->GetPlayingInfo().cueName == place.music; }));
        // The battle's enemies stay in the list `enemyDatas` until the player has defeated them.
        const int id = spot->generate_id;
        const auto& listed = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
        // The group has to be listed at first, otherwise its absence later wouldn't prove a
        // victory.
        REQUIRE(Contains(listed, id, &ClientAPI::EnemyDataAPI::generateId));
        // Each call of PlayQuest empties only one HP bar of an enemy, and an enemy may have several.
        CHECK(game.Until([&] {
            PlayQuest(game, 0);
            return !Contains(listed, id, &ClientAPI::EnemyDataAPI::generateId);
        }));
    }
}
