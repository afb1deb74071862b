/*
 * Ends a battle that the party has lost or the player has given up, and decides whether a retry is
 * offered first. Both states try the same endings in turn: field battle, then event or daily
 * quest, then the common ending. After a defeat, the lose screen comes between for field, main
 * story and arena battles, and its answer goes through Choose. A retry only sends Id::Retry, while
 * the other paths call BattleEnd and then send Id::Wait. Retiring skips the lose screen and waits
 * for a voice line instead.
 */
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleStates.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/GameOverEvent.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/TipsType.h"

// The steps after a defeat, or after the player has given up.
namespace solvane {

using EndState = BattleStates::BattleEndStateBase;

static void CreateGameOver(const std::string& name, int quest_id = 0, int quest_type = 0, int step = 1) {
    EventManager::instance()->CreateEvent<GameOverEvent>(EventData(name, quest_id, quest_type, step));
}

// Returns null if the list has no entry for the game's quest id. The pointer leads into the list
// itself, so use it before anything changes the list.
static const CurrentQuestParameter* CurrentQuest() {
    const auto data = GameDataAccessor::instance();
    const auto& quests = data->system->current_quest;
    auto quest = std::ranges::find(quests, data->game->quest_id, &CurrentQuestParameter::questId);
    return quest != quests.end() ? &*quest : nullptr;
}

// The quest that the defeat counts for: a side quest that is running, else the current quest.
static const CurrentQuestParameter* LostQuest() {
    // Both the running event and a list entry must be of type Sub. If a side quest runs but the
    // list has no Sub entry, the defeat counts for the current quest.
    constexpr int beside = int(QuestTypes::Sub);
    const auto& quests = GameDataAccessor::instance()->system->current_quest;
    const EventData* running = EventManager::instance()->SearchEvent("quest");
    const auto quest = std::ranges::find(quests, beside, &CurrentQuestParameter::questType);
    return running && running->quest_type == beside && quest != quests.end() ? &*quest : CurrentQuest();
}

// False without a battle context, in a field battle, or while LostQuest finds a side quest, even
// if the current quest is a main quest.
bool BattleManager::RestartsQuestOnRetire() const {
    // After a battle in the field, the player stays there.
    const bool is_in_quest = battle_context_ && !EventManager::instance()->SearchEvent("field_battle");
    const CurrentQuestParameter* quest = is_in_quest ? LostQuest() : nullptr;
    return quest && QuestTypes(quest->questType) == QuestTypes::Main;
}

// Returns whether this is a field battle. After a defeat the battle isn't ended yet, because the
// lose screen may still lead to a retry; Choose ends it later. With any other result it ends here.
bool EndState::FieldBattleGameOver(const std::string& name, BattleResult result) {
    if (!EventManager::instance()->SearchEvent("field_battle")) return false;
    if (result == BattleResult::GameOver)
        PlayerUI::instance()->In();
    else
        GiveUpFieldBattle(name, result);
    return true;
}

void EndState::GiveUpFieldBattle(const std::string& name, BattleResult result) {
    BattleSteps::LeaveFieldBattle();
    battle_context().BattleEnd(result);
    CreateGameOver(name);
    SendEvent(Id::Wait);
}

// True means that the battle has already been ended here, so the caller must not end it again.
// False leaves the ending to the caller, for example when a side quest is running.
bool EndState::QuestBattleGameOver(const std::string& name, BattleResult result) {
    const EventData* running = EventManager::instance()->SearchEvent("quest");
    if (!running) return false;
    const int type = running->quest_type;
    for (const auto& quest : GameDataAccessor::instance()->system->current_quest) {
        if (quest.questType != type) continue;
        // An event quest without battle event data doesn't match, and the search goes on with the
        // next quest of the same type.
        if (QuestTypes(type) == QuestTypes::Event &&
            MasterDataAccessor::instance()->GetBattleEventQuestMasterData(quest.questId)) {
            // In a battle event the player scores points even if the party dies, so end the battle as
            // cleared.
            battle_context().BattleEnd(BattleResult::Clear);
            EndPartyBattle();
            SendEvent(Id::Wait);
            return true;
        }
        if (QuestTypes(type) == QuestTypes::Daily) {
            battle_context().BattleEnd(result);
            CreateGameOver(name, quest.questId, type, quest.step);
            SendEvent(Id::Wait);
            return true;
        }
    }
    return false;
}

void EndState::CommonBattleGameOver(const std::string& name) {
    battle_context().BattleEnd(BattleResult::GameOver);
    if (const CurrentQuestParameter* quest = LostQuest())
        CreateGameOver(name, quest->questId, quest->questType, quest->step);
    else
        CreateGameOver(name, GameDataAccessor::instance()->game->quest_id, 0, 0);
    SendEvent(Id::Wait);
}

// Looks at the current quest, not at a running side quest. With a side quest beside a main quest,
// a defeat therefore still offers a retry, but declining it counts for the side quest.
bool EndState::IsMainStoryBattle() const {
    const CurrentQuestParameter* quest = CurrentQuest();
    return quest && QuestTypes(quest->questType) == QuestTypes::Main;
}

// Defeat

void BattleStates::GameOverState::Enter() {
    StoreReport();
    // Co-op battles show their own result.
    if (!MainUtility::IsMulti()) battle_context().CreateBattleLoseAnim({this, &GameOverState::OnLoseAnimEnd});
}

void BattleStates::GameOverState::OnLoseAnimEnd() {
    // The animation can end after this state has been left, and then nothing may be ended or
    // opened.
    if (!IsCurrent()) return;
    const std::string name = "game over";
    if (FieldBattleGameOver(name, BattleResult::GameOver))
        OpenLoseResult(true).Forget();
    else if (QuestBattleGameOver(name, BattleResult::GameOver))
        return;
    else if (IsMainStoryBattle() || GameDataAccessor::instance()->temp->is_arena_battle_played)
        OpenLoseResult(false).Forget();
    else
        CommonBattleGameOver(name);
}

// Returns the keys of the texts that help the player after this defeat, the most useful first.
static std::vector<std::string> AdviceAfterDefeat(bool restarts_quest_on_retire) {
    const auto data = GameDataAccessor::instance();
    std::vector<std::string> keys;
    if (data->IsEndTutorial(TipsType::TutorialEnd) && SystemUtility::CanAddPartyMember())
        keys.push_back("LOSE_PARTY");
    if (data->temp->is_auto_battle) keys.push_back("LOSE_AUTO");
    keys.push_back("LOSE_ADVIVE");
    if (restarts_quest_on_retire) keys.push_back("LOSE_RESTART");
    return keys;
}

// The state can change during each wait, so IsCurrent is checked again before the screen is used.
Task<> BattleStates::GameOverState::OpenLoseResult(bool is_field) {
    const auto hud = PlayerUI::instance();
    // Wait until the HUD is visible again: an attack may still hide it.
    co_await Until([hud] { return hud->IsCanvasEnabled(); });
    if (!IsCurrent()) co_return;
    hud->SetResultParentSortingOrder(10);
    const auto screen = co_await SystemUtility::InstantiateAssetObject<BattleLoseResult>(
        BattleLoseResult::address, hud->resultParent);
    // If the lose screen can't be loaded, continue without offering a retry.
    if (!screen) co_return Choose(is_field, false, false);
    lose_result = &screen->object();
    // If the state was left during loading, its Exit ran before lose_result was set. Calling Exit
    // again removes the screen that has arrived since.
    if (!IsCurrent()) co_return Exit();
    screen->Initialize({this, [this, is_field](bool is_retry, bool is_update_status) {
                            Choose(is_field, is_retry, is_update_status);
                        }});
    screen->ShowAdvice(AdviceAfterDefeat(context().RestartsQuestOnRetire()));
    screen->Open();
}

void BattleStates::GameOverState::Choose(bool is_field, bool is_retry, bool is_update_status) {
    PlayerUI::instance()->ResetResultParentSortingOrder();
    if (auto input = SolvaneActionsAssessor::instance())
        input->SetCurrentActionMap(context().GetBattleContextActionMapID());
    if (is_retry) {
        // Set before the event is sent, so that the value is in place when the retry is handled.
        context().is_retry_update_status = is_update_status;
        SendEvent(Id::Retry);
    } else if (is_field) {
        GiveUpFieldBattle("game over", BattleResult::GameOver);
    } else {
        CommonBattleGameOver("game over");
    }
}

// Clears lose_result before removing the screen, so a repeated call does nothing.
void BattleStates::GameOverState::Exit() {
    if (auto screen = std::exchange(lose_result, nullptr)) SceneObject::Remove(screen.Get());
}

// Retiring: the player gives up the battle

void BattleStates::RetireState::Enter() {
    StoreReport();
    // The player can't move until Update sees that the voice has ended.
    PlayerUI::instance()->IsPlayerMove = false;
    const auto players =
        ObjectManager::instance()->GetObjectControllerGroup<PlayerController>(ObjectGroup::Player);
    player_controller = players.empty() ? nullptr : players.front();
    if (player_controller) player_controller->PlayVoice(BattleReactionVoiceType::Run_Away);
}

// Without a player or a playing voice, the first call already ends the battle. Every ending sends
// Id::Wait; if the state stayed current, the next Update would end the battle again.
void BattleStates::RetireState::Update() {
    if (player_controller && player_controller->IsPlayVoice()) return;
    PlayerUI::instance()->IsPlayerMove = true;
    const std::string name = "retire";
    if (!FieldBattleGameOver(name, BattleResult::Retire) && !QuestBattleGameOver(name, BattleResult::Retire))
        CommonBattleGameOver(name);
}

}
