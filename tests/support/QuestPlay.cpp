/*
 * Plays a quest without a person, one small step per call. `PlayQuest` looks at what the game
 * shows at the moment, does at most one thing about it and returns. It keeps no state of its own,
 * so it is meant to be called again and again with frames in between, while `HasCleared` tells
 * whether the quest is done. The player doesn't walk, but is set down at the next place.
 */
#include "tests/support/QuestPlay.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureSelectButton.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/QuestEventStarters.h"
#include "game/field/scene/QuestNPCController.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"
#include "game/ui/CommonWindow.h"
#include "game/world/ObjectManager.h"
#include "localserver/QuestProgress.h"
#include "tests/support/FieldWalk.h"

using namespace engine;
using namespace solvane;

void PressKey(Game& game, const char* key) {
    Input::Set(key, 1);
    // The key stays down for 3 frames, so that code which reads the input once per frame sees it.
    // No frame follows the release, so the caller must step the game before the next press.
    game.StepFrames(3);
    Input::Set(key, 0);
}

void ListenToStory(Game& game) {
    if (!AdventureManager::instance() || !AdventureManager::instance()->IsUpdate()) return;
    // Choices come first: the menu is tapped only if no choice is shown.
    if (auto* choice = Game::Find<AdventureSelectButton>())
        game.fingers.Click(*choice->button);
    else if (auto* menu = Game::Find<AdventureMenu>())
        game.fingers.Click(*menu->Adv_TapArea);
}

bool HasCleared(Game& game, int quest_id) {
    // The server's calls are locked out while its accounts are read. Only the last account counts,
    // which is the newest one.
    const auto held = game.server.api.LockCalls();
    const auto& players = game.server.accounts.All();
    return !players.empty() && localserver::IsCleared(players.back(), quest_id);
}

void GoTo(glm::vec3 place) { PlayerUI::instance()->GetPlayerController()->GetOwner()->SetPos(place); }

// Moves the player with a character of the quest: close to the character, or farther away if the character
// must not notice the player. If the character follows the player, the player first meets the character and
// then goes to the destination.
static void GoWith(const QuestNPCController& walker) {
    const glm::vec3 other = walker.Npc()->transform().Position();
    const auto* goal = Game::Find<NPCCollisionQuestEventObject>();
    // The controller stays at the starting point, so a character more than 1 away from it has
    // already set off.
    const bool has_met = glm::distance(other, walker.transform().Position()) > 1;
    if (walker.npc_type == QuestNPCController::NPCType::Follow && has_met && goal)
        return GoTo(goal->transform().Position());
    const bool is_secret = walker.npc_type == QuestNPCController::NPCType::Caution;
    // Without secrecy the distance changes every 30 frames: frame 20 gives 4, frame 45 gives 1. So
    // the player comes close again and again, but also steps back.
    const float distance = is_secret ? 11 : Time::Frame() % 60 < 30 ? 4 : 1;
    // Leaves the player alone within a tolerance of 1. For a distance of 4, anything from 3 to 5
    // is fine.
    if (std::abs(glm::distance(other, PlayersPlace()) - distance) > 1)
        GoTo(other + glm::vec3(0, 0, distance));
}

// Searches all open scenes and returns the first event of the quest, or nothing if there is none
// at present.
static std::optional<glm::vec3> PlaceOf(int quest_id) {
    for (const auto& scene : Scene::All())
        for (const auto& root : scene->Roots())
            for (const auto& place : root->GetAllInChildren<QuestEventObject>())
                if (place->quest_id == quest_id) return place->transform().Position();
    return {};
}

// Hits every living enemy once. One that survives is hit again on the next call, as long as the
// battle goes on. The party must have a member, who counts as the attacker.
static void WinFight() {
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy)) {
        AttackColliderParameter blow;
        blow.damage = 1000000;
        blow.attaker = GameDataAccessor::instance()->game->party.front();
        // Enemies that are still being created have no parameters.
        const auto parameter = enemy->GetBattleParameter();
        if (parameter && !parameter->IsDead()) enemy->battle_component->Damage(blow);
    }
}

// The order of the checks is the order of precedence: windows, stories, talks and fights each end
// the call, so the player is moved only when nothing else is going on.
void PlayQuest(Game& game, int quest_id) {
    const auto hud = PlayerUI::instance();
    // First close any open window, as windows about a lost connection also open during stories.
    if (auto* window = Game::Find<CommonWindow>())
        return game.fingers.Click(window->_button2->IsActive() ? *window->_button2 : *window->_button1);
    if (AdventureManager::instance()) return ListenToStory(game);
    if (auto* talk = Game::Find<SeamlessFieldMessageTouchPanel>()) return game.fingers.Click(*talk->_button);
    // Without a HUD or a player there is nothing to control yet. The code below uses both without
    // further checks.
    if (!hud || !hud->GetPlayerTransform()) return;
    if (BattleManager::instance()->IsBattleState()) return WinFight();
    if (!hud->visibility->IsWaiting() || hud->visibility->is_dont_fade_ui) return;
    // While the attack button has a text, it is pressed before the player moves on.
    if (hud->buttons->attack_button_text->text != "")
        return game.fingers.Click(*hud->buttons->attack_button->button);
    if (EventManager::instance()->CheckEvent()) return;
    // A character to accompany comes before the place of the event. The player is put 1 away from
    // that place, which is within the limit of 2, so the next call doesn't move the player again.
    if (const auto* walker = Game::Find<QuestNPCController>(); walker && walker->Npc())
        GoWith(*walker);
    else if (const auto place = PlaceOf(quest_id); place && glm::distance(*place, PlayersPlace()) > 2)
        GoTo(*place + glm::vec3(0, 0, -1));
}
