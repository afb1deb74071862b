/*
 * Plays battles that start at a spot in the field, from the offer to the return to the field. Spot
 * builds the field and records its state as a text. Come accepts the battle, Beat wins it, and
 * IsOver waits for the end and compares the field with the recorded text. A test therefore calls
 * Come first and IsOver last, and in between it wins, loses, retries, pauses or changes the
 * character.
 */
#include "engine/core/Time.h"
#include "engine/ui/Canvas.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/CollateralBlownAwayCollider.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/ui/BattlePopUps.h"
#include "game/battle/ui/BattleSubMenu.h"
#include "game/battle/ui/FreeBattleEvent.h"
#include "game/battle/ui/OpeningMessageUI.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/ControlledCharacter.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/platform/GameDefine.h"
#include "game/ui/TipsType.h"
#include "tests/support/FieldGame.h"

using namespace solvane;
using namespace solvane::Battle::BattleContext;

namespace {

// A field with a place at which a battle is offered. The place's template contains the rules, and the server
// names the enemies.
struct Spot : FieldGame {
    // The order matters: the input map and the player's position are set first, and the state is
    // recorded last. Anything changed after that would look like a trace of the battle in IsOver.
    Spot() {
        spot.transform.SetPosition({0, 0, -8});
        auto& enemies = spot.GetRequired<FreeBattleEvent>();
        enemies.generate_id = id;
        enemies.enemy_position_id = 1;
        SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::Main);
        hud.GetPlayerController()->GetOwner()->SetPos(start);
        before = FieldState();
    }

    // The player starts 3 units away from the spot, which stands at z = -8.
    static constexpr glm::vec3 start = {0, 0, -5};
    // Taken from the first enemy entry and given to the event, which links the spot to these
    // enemies. It is a copy, so it stays usable when a test clears the entries.
    const int id = Temp().field_move_parameter.enemyDatas.at(0).generateId;
    SceneObject& spot =
        AuthoredTemplate::Find("Battle/FieldBattleSpot")->Instantiate(*Scene::FindOpen("Field"));
    // Refers to the data of the instantiated spot. The tests read the result of the battle here,
    // and some change the data before the battle begins.
    FieldBattleContextData& data = *spot.GetRequired<FieldBattleContextDataComponent>().data;
    std::string before;

    bool Begins() {
        return PlayUntil([&] { return battle.IsBattleState(); });
    }
    // Waits until the battle is offered, and accepts it.
    void Come() {
        // The offer must exist before the button is pressed, otherwise the press would have
        // nothing to accept.
        REQUIRE(PlayUntil([&] { return events.SearchEvent("free battle"); }));
        events.Reaction(ButtonActionMapping::Check);
        REQUIRE(Begins());
        // Shows that the text does react to a battle. If it didn't, the comparison in IsOver would
        // pass without proving anything.
        CHECK(FieldState() != before);
    }
    // Defeats the enemies with the player's own attacks.
    void Beat() {
        // With 1 HP each, the enemies fall at the first hit, but the hit still has to come from
        // the player.
        for (const auto& enemy : Enemies(id))
            enemy->GetBattleParameter()->SetCurrentHp(1);
        const auto hits = [&] {
            // Presses the attack button about twice a second instead of in each frame. At 0.5
            // seconds the value is 30 and the button is pressed, at 0.52 it is 31 and nothing
            // happens.
            if (int(Time::Now() * 60) % 30 == 0) hud.PushActionButton(ButtonActionMapping::AttackStarted);
            return data.result != BattleResult::None;
        };
        REQUIRE(PlayUntil(hits, 60));
        // Ends the press that AttackStarted began, so that no held attack button is carried over
        // into the field.
        hud.PushActionButton(ButtonActionMapping::AttackHoldEnd);
    }
    // The callback keeps a reference to `closed` and counts how often the menu reports that it has
    // closed. The variable must therefore live until the menu is gone.
    BattleSubMenu& Pause(int& closed) {
        CHECK(Run(battle.Pause([&] { ++closed; })));
        return WaitForWindow<BattleSubMenu>();
    }
    // Checks that the battle ends, and that the field is then the same as before.
    void IsOver() {
        // The battle ends first, then the remaining events, and then the game plays on a little.
        // Comparing earlier would find parts of the battle that are still being cleared away.
        CHECK(PlayUntil([&] { return !battle.IsBattle() && !events.SearchEvent("field_battle"); }));
        CHECK(PlayUntil([&] { return !events.CheckEvent(); }));
        Play();
        CHECK(FieldState() == before);
    }

    // Describes the music, the input and other parts of the field that a battle changes. After the battle,
    // the text must be the same as before.
    std::string FieldState() const {
        // There may be no battle area at all. The text then says false, just as for an area that
        // is inactive.
        const auto area = battle.battle_data_assessor->battle_area;
        // One character per party member, so "x--" means that only the first one is in battle.
        std::string fighting;
        for (const auto& member : battle.GetGroupControllerList(ObjectGroup::Player))
            fighting += member->IsBattle() ? "x" : "-";
        // The numbers of children reveal windows and banners that a battle has left in the HUD.
        return fmt::format("music {}, area {}, leaders {}, fighting {}, speed {}, input {}, pieces {} {}",
                           SoundManager::instance()->GetPlayingInfo().cueName,
                           area && area->object().IsActive(), FindAll<EnemyGroupAI>().size(), fighting,
                           Time::Scale(), int(SolvaneActionsAssessor::instance()->GetCurrentActionMapID()),
                           hud.SafeAreaObject->Children().size(), hud.resultParent->Children().size());
    }
};

// Multiplies the opacities of the object and all its parents, because a hidden parent hides its
// children too. Groups with 0.5 on the object and 0.5 on its parent give 0.25. Without any group
// the result is 1.
float Alpha(const SceneObject* object) {
    float alpha = 1;
    for (; object; object = object->Parent())
        if (const auto group = object->Get<CanvasGroup>()) alpha *= group->alpha;
    return alpha;
}

// Adds up the experience of all characters, so the tests needn't know who receives it.
int Learned() {
    int exp = 0;
    for (const auto& character : PlayerData().character)
        exp += character.exp;
    return exp;
}

}

TEST_CASE("after the player wins a field battle, the result is shown and the party gains experience") {
    Spot game;
    const int exp = Learned();
    // The list is filled in advance, so that the check at the end can show that the victory
    // empties it.
    game.Temp().use_generate_id_list = {3};
    game.Come();
    game.Beat();
    CHECK(game.data.result == BattleResult::Clear);
    // The victory banner appears while the last hit is still being shown.
    CHECK(game.PlayUntil([&] { return !game.hud.resultParent->Children().empty(); }));
    CHECK(game.battle.last_hit_direction->is_last_hit_direction);
    // The banner is fully visible while the rest of the HUD is hidden, so the two must not share a
    // faded parent.
    CHECK(Alpha(game.hud.resultParent.Get()) == 1);
    CHECK(Alpha(game.hud.SafeAreaObject.Get()) == 0);
    const Transform& winner = game.hud.GetPlayerTransform()->transform;
    const glm::vec3 eye = game.hud.camera_controller->main_camera->transform().Position();
    // A positive product means that the camera is in front of the winner. For a winner at the
    // origin who looks along +z, a camera at z = 2 gives 2, and one behind at z = -2 gives -2.
    CHECK(glm::dot(eye - winner.Position(), winner.Forward()) > 0);
    // While the banner appears, nothing has been gained yet. The experience is compared again
    // after the battle is over.
    CHECK(Learned() == exp);
    // Apart from the victory banner, the HUD stays hidden after the camera scene of the last hit. It returns
    // when the battle is over.
    CHECK(game.PlayUntil([&] { return !game.battle.last_hit_direction->is_last_hit_direction; }));
    CHECK(Alpha(game.hud.SafeAreaObject.Get()) == 0);
    game.IsOver();
    CHECK(Alpha(game.hud.SafeAreaObject.Get()) == 1);
    // The defeated enemies may remain for a moment after the battle, so their removal is awaited
    // separately.
    CHECK(game.PlayUntil([&] { return game.Enemies(game.id).empty(); }));
    CHECK(Learned() > exp);
    CHECK(game.Temp().use_generate_id_list.empty());
}

TEST_CASE("a field battle begins with auto battle if the player left it on, and explains it the first time") {
    using Flag = OperationParameter::Flag;
    // Without stored flags, auto battle is on and is explained. With both flags it is on without
    // an explanation, and with FirstBattleCheck alone it is off.
    struct Case {
        std::vector<Flag> stored;
        bool is_auto, is_explained;
    } cases[] = {{{}, true, true},
                 {{Flag::FirstBattleCheck, Flag::Battle}, true, false},
                 {{Flag::FirstBattleCheck}, false, false}};
    for (const Case& test : cases) {
        // The cases store 0, 2 and 1 flags, so the number is enough to tell which case failed.
        CAPTURE(test.stored.size());
        Spot game;
        PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
        for (const Flag flag : test.stored)
            GameDataAccessor::instance()->system->operation_data.AddAutoFlag(flag);
        bool is_explained = false;
        // Does the same as Come, but step by step, because the message has to be watched for
        // between the acceptance and the start of the battle.
        REQUIRE(game.PlayUntil([&] { return game.events.SearchEvent("free battle"); }));
        game.events.Reaction(ButtonActionMapping::Check);
        REQUIRE(game.PlayUntil([&] {
            // Remembers that the message was seen. It may be gone again by the time the battle
            // starts, so a single look at the end could miss it.
            is_explained = is_explained || Game::Find<OpeningMessageUI>();
            return game.battle.IsBattleState();
        }));
        CHECK(is_explained == test.is_explained);
        CHECK(game.hud.GetPlayerController()->is_auto == test.is_auto);
        CHECK(game.hud.buttons->auto_mark->IsActive() == test.is_auto);
    }
}

TEST_CASE("a field battle hides the characters that don't take part in the battle") {
    Spot game;
    // The tag and the neutral group make this object a character of the field that belongs to
    // neither side.
    auto& passerBy = game.objects.object().AddChild("PasserBy").Add<FieldObject>();
    passerBy.object().tag = GameDefine::FIELD_OBJECT_TAG;
    game.objects.AddObject(passerBy, ObjectGroup::Neutral);
    // `ring` is a reference and follows the camera, while `before` keeps the height from the time
    // before the battle.
    const auto& ring = game.hud.camera_controller->free_look_camera->rigs.at(1);
    const float before = ring.height;
    game.Come();
    const auto wide = game.battle.battle_data_assessor->GetCameraRigRadius(int(game.Enemies(game.id).size()));
    // Makes sure that the battle's view differs clearly from the normal one. If both were alike,
    // the checks of the height would pass without any camera movement.
    REQUIRE(wide->middle.height > before + 1);
    // The camera moves gradually, so it gets up to 3 seconds to arrive.
    CHECK(game.PlayUntil([&] { return std::abs(ring.height - wide->middle.height) < 0.01f; }, 3));
    CHECK_FALSE(passerBy.object().IsActive());
    game.Beat();
    game.IsOver();
    CHECK(passerBy.object().IsActive());
    CHECK(game.PlayUntil([&] { return std::abs(ring.height - before) < 0.01f; }, 3));
}

TEST_CASE("the player returns to the field after losing or giving up a field battle") {
    for (bool isLost : {true, false}) {
        Spot game;
        game.Come();
        if (isLost) {
            // The battle also counts as lost if both sides fall at the same time.
            for (const auto& side : {ObjectGroup::Player, ObjectGroup::Enemy})
                for (const auto& fighter : game.battle.GetGroupControllerList(side))
                    fighter->GetBattleParameter()->SetCurrentHp(0);
        } else {
            // Giving up goes through the pause menu and a second window for confirmation. Which
            // button opens that window depends on the mode.
            int closed = 0;
            auto& menu = game.Pause(closed);
            const bool isFree = GameDataAccessor::instance()->IsFreeMode();
            game.fingers.Click(isFree ? *menu.retry_button : *menu.retire_button);
            game.fingers.Click(*game.WaitForWindow<BattleRetirePopUp>()._button1);
            CHECK(game.Until([&] { return closed == 1; }));
        }
        CHECK(game.PlayUntil([&] { return game.lastSentEvent == MainStateEvent::Next; }));
        CHECK(game.data.result == (isLost ? BattleResult::GameOver : BattleResult::Retire));
        CHECK(GameDataAccessor::instance()->game->continued_freemode.valid);
        UIManager::instance()->FadeIn();
        game.IsOver();
        // After a defeat the whole party had 0 HP, so this also checks that the leader can walk on
        // in the field.
        CHECK(game.hud.battle_parameter()->current_hp() > 0);
    }
}

TEST_CASE("a field battle can be retried from its beginning several times") {
    Spot game;
    game.Come();
    for (int tries = 0; tries < 2; ++tries) {
        // The reference becomes empty when the enemy is destroyed. Waiting for that is necessary,
        // because right after the call of Retry the old battle could still satisfy Begins.
        const auto first = game.Enemies(game.id).at(0);
        // Position and HP are changed on purpose, so that the checks below can tell whether the
        // retry has restored them.
        game.hud.GetPlayerController()->GetOwner()->SetPos({3, 0, 0});
        game.hud.battle_parameter()->SetCurrentHp(1);
        game.battle.Retry();
        REQUIRE(game.PlayUntil([&] { return !first; }));
        REQUIRE(game.Begins());
        // The enemies don't attack before the player can see them.
        CHECK(game.battle.IsSparing());
        // Targets left over from the previous try would make the list longer than the number of
        // enemies.
        CHECK(game.data.target_list.size() == game.Enemies(game.id).size());
        CHECK(game.hud.battle_parameter()->current_hp() > 1);
        CHECK(glm::distance(game.hud.GetPlayerTransform()->transform.Position(), game.start) < 1);
    }
    game.Beat();
    game.IsOver();
}

TEST_CASE("debug options can end a field battle with a victory or a defeat") {
    for (const bool is_won : {true, false}) {
        Spot game;
        game.Come();
        DebugParameter& debug = game.Temp().debug_parameter;
        // Searches anew each time, so the same lambda shows that the figures appear and later that
        // they are gone.
        const auto figures = [&] { return game.hud.SafeAreaObject->Find("DebugEnemyStatus"); };
        debug.is_enemy_status_visible = true;
        game.Play(2);
        CHECK(figures());
        (is_won ? debug.battle_end : debug.player_dead) = true;
        REQUIRE(game.PlayUntil([&] {
            // The option kills only the leader, so set it again for each member that becomes the leader.
            if (!is_won) debug.player_dead = game.battle.IsBattleState();
            return game.data.result != BattleResult::None;
        }));
        CHECK(game.data.result == (is_won ? BattleResult::Clear : BattleResult::GameOver));
        // The option for the figures is still on here. They have to vanish because the battle has
        // ended, which is why the options are reset only afterwards.
        CHECK(game.PlayUntil([&] { return !figures(); }));
        debug = {};
        // After a defeat the way back to the field needs further steps, which the test about
        // losing a battle goes through.
        if (is_won) game.IsOver();
    }
}

TEST_CASE("if a field battle's enemies can't be created again for a retry, the battle ends") {
    Spot game;
    game.Come();
    // The retry creates the enemies from these entries, so now there is nothing to create. The
    // battle must end and leave the field as it was, instead of waiting for enemies.
    game.Temp().field_move_parameter.enemyDatas.clear();
    game.battle.Retry();
    game.IsOver();
}

TEST_CASE("the player can pause a field battle several times") {
    Spot game;
    game.Come();
    Ref<BattleSubMenu> first;
    for (int pauses = 1; pauses <= 2; ++pauses) {
        int closed = 0;
        BattleSubMenu& menu = game.Pause(closed);
        // The second pause must show the same menu object as the first. The check for an empty
        // reference lets the first round pass.
        CHECK((!first || first == &menu));
        first = &menu;
        CHECK(game.battle.IsEnableBattlePauseMenu());
        // While the menu is open, it can't be opened again.
        CHECK_FALSE(game.Run(game.battle.Pause({})));
        // The refused second call must not close the open menu or run its callback.
        CHECK(closed == 0);
        game.fingers.Click(*menu.continue_button);
        CHECK(game.Until([&] { return closed == 1; }));
        CHECK_FALSE(game.battle.IsEnableBattlePauseMenu());
    }
    game.Beat();
    game.IsOver();
}

TEST_CASE("the pause menu can't be opened after the last enemy was defeated") {
    // Presses the button 0, 1 and 2 frames after the defeat, since the end of the battle may be
    // noticed a little later than the HP reach 0.
    for (int frames = 0; frames < 3; ++frames) {
        CAPTURE(frames);
        Spot game;
        game.Come();
        // Defeat the enemies without a hit. A last hit would start a slow motion, which blocks the pause menu
        // by itself, so the test would prove nothing.
        for (const auto& enemy : game.Enemies(game.id))
            enemy->GetBattleParameter()->SetCurrentHp(0);
        game.Play(frames);
        game.hud.PushMenuButton(PlayerUI::MenuButtonID::Pause);
        CHECK_FALSE(game.events.SearchEvent("open pause menu"));
        REQUIRE(game.PlayUntil([&] { return game.data.result != BattleResult::None; }));
        CHECK(game.data.result == BattleResult::Clear);
        game.IsOver();
    }
}

TEST_CASE("a field battle starts, and keeps auto battle on, even if the player changes the character then") {
    // The start of the battle takes several frames. Changing the character after 5 to 9 of them
    // hits different moments of the start.
    for (int frames = 5; frames < 10; ++frames) {
        CAPTURE(frames);
        Spot game;
        PlayerData().tutorial.push_back(int(TipsType::TutorialEnd));
        for (const auto flag : {OperationParameter::Flag::FirstBattleCheck, OperationParameter::Flag::Battle})
            GameDataAccessor::instance()->system->operation_data.AddAutoFlag(flag);
        REQUIRE(game.PlayUntil([&] { return game.events.SearchEvent("free battle"); }));
        game.events.Reaction(ButtonActionMapping::Check);
        game.Play(frames);
        game.hud.PushActionButton(ButtonActionMapping::OnCharacterChangeUp);
        REQUIRE(game.Begins());
        // The controller and the targets are checked after the change is complete, because until
        // then the HUD could still refer to the previous character.
        REQUIRE(game.PlayUntil([] { return !ControlledCharacter::IsChanging(); }));
        CHECK(game.hud.GetPlayerController()->is_auto);
        // The enemies must aim at the character who is controlled now, not at the one who accepted
        // the battle.
        for (const auto& enemy : game.Enemies(game.id))
            CHECK(&enemy->GetTargetObj()->object() == game.hud.GetPlayerTransform());
    }
}

TEST_CASE("if the pause menu can't be loaded, a field battle continues immediately") {
    Spot game;
    // No asset has this name, so loading the menu fails. The name is set before the battle begins.
    game.data.battle_ui_data.pause_menu_addressable_name = "nowhere";
    game.Come();
    int closed = 0;
    game.Run(game.battle.Pause([&] { ++closed; }));
    // The callback must run even without a menu, exactly as if the player had closed it. Whoever
    // waits for the end of the pause would otherwise wait forever.
    CHECK(game.PlayUntil([&] { return closed == 1; }));
    CHECK_FALSE(game.battle.IsEnableBattlePauseMenu());
}

TEST_CASE("a damage area hurts the player, but kills only during a battle") {
    Spot game;
    // Puts a damage area on the player for 5 frames and returns the HP that are left. The area is
    // removed again, so each call is a new contact and not the continuation of the last one.
    const auto stepIn = [&] {
        SceneObject& nails = Scene::FindOpen("Field")->Add("Nails");
        nails.transform.SetPosition(game.hud.GetPlayerTransform()->transform.Position());
        nails.Add<BoxCollider>().trigger = true;
        nails.Add<DamageArea>();
        game.Play(5);
        SceneObject::Remove(&nails);
        return game.hud.battle_parameter()->current_hp();
    };
    // Starting from 2 HP, the first contact takes one and the second takes none, so the value is 1
    // both times.
    game.hud.battle_parameter()->SetCurrentHp(2);
    for (int i = 0; i < 2; ++i)
        CHECK(stepIn() == 1);
    game.Come();
    // This flag makes the player invincible, but not against damage areas: the player loses the last HP.
    game.hud.GetPlayerController()->battle_component->system_invincible_flag = true;
    CHECK(stepIn() == 0);
}
