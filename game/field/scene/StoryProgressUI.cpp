/*
 * Fills the panel from the quests in progress and handles presses on its two buttons. Initialize
 * binds the buttons and starts Fill, which waits for the text tables before it reads the quests. A
 * press runs AskToMove, which asks the player and then shows the way if GoalNearby found a goal,
 * or else calls Move. Move needs the server's consent before it changes the game's state and
 * creates the map jump. From then on the buttons stay unbound until Initialize runs again.
 */
#include "game/field/scene/StoryProgressUI.h"

#include "engine/navigation/NavMesh.h"
#include "engine/physics/Physics.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MapjumpEvent.h"
#include "game/field/events/QuestBaseEvent.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldEvent.h"
#include "game/field/scene/Minimap.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/FieldAPI.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

static std::string GetFieldName(int field_id) {
    const auto field = MasterDataAccessor::instance()->GetFieldMaster(field_id);
    return field ? LocalizeManager::instance()->GetLocalizedString("FieldName", field->name) : "";
}

void StoryProgressUI::SetText(const Story& story, const std::string& key) {
    story.text->text = LocalizeManager::instance()->GetLocalizedString("QuestStepExplanation", key);
}

void StoryProgressUI::Initialize() {
    if (!object().IsActive()) return;
    // Initialize may run many times, so remove the old handlers first. Otherwise one press would
    // run several.
    RemoveButtonEvent();
    for (const Story* story : {&main_story, &sub_story})
        story->button->AddClickEvent(
            {this, [this, story] { task_.Do([this, story] { return AskToMove(*story); }); }});
    Fill().Forget();
}

void StoryProgressUI::RemoveButtonEvent() {
    main_story.button->RemoveAllEvent();
    sub_story.button->RemoveAllEvent();
}

Task<> StoryProgressUI::Fill() {
    const auto texts = LocalizeManager::instance();
    const bool is_newest = co_await textRequest_.Await(
        WhenAll({texts->LoadStringTableAsync("QuestStepExplanation"),
                 texts->LoadStringTableAsync("FieldName"), texts->LoadStringTableAsync("StoryProgress")}));
    // If Initialize has run again meanwhile, the newer Fill does the work.
    if (!is_newest || IsDestroyed()) co_return;
    Hide();
    for (const CurrentQuestParameter& quest : GameDataAccessor::instance()->system->current_quest) {
        const auto type = QuestTypes(quest.questType);
        if (type == QuestTypes::Daily) Hide();
        const auto step = MasterDataAccessor::instance()->GetQuestStepMaster(quest.questId, quest.step);
        // Show overwrites the block, so if several quests have the same type, the last one in the
        // list stays visible.
        if (step && type == QuestTypes::Main) Show(main_story, step);
        if (step && type == QuestTypes::Sub) Show(sub_story, step);
    }
}

void StoryProgressUI::Hide() const {
    main_story.block->SetActive(false);
    sub_story.block->SetActive(false);
}

void StoryProgressUI::Show(Story& story, MasterRow<QuestStepMasterData> step) {
    SetText(story, step->explanation);
    story.destination_text->text = GetFieldName(step->fieldId);
    // Move `step` only after the lines above have read it.
    story.step = std::move(step);
    story.block->SetActive(true);
}

// `story` is a copy, so the step stays the one that was pressed even if Fill changes the panel
// while the window is open.
Task<> StoryProgressUI::AskToMove(Story story) {
    // Don't offer to move the player during a battle. While the window with the offer is open, `hold` keeps
    // enemies from starting a battle.
    if (!popup || BattleManager::IsAnyBattle()) co_return;
    // This lasts until the coroutine ends, so it covers the request in Move as well.
    const auto hold = BattleManager::instance()->BlockFieldBattles();
    popup->quest_icon->sprite = story.icon->sprite;
    CommonWindowInitData data;
    data._titleText = story.text->text;
    // Decide this once, before asking, so that the action after the answer matches the text in the
    // window even if the situation has changed.
    const auto goal = GoalNearby(*story.step);
    data._bodyText = LocalizeManager::instance()->GetLocalizedString("StoryProgress", goal ? "WALK" : "MOVE",
                                                                     {story.destination_text->text});
    popup->window->Initialize(data);
    if (co_await popup->window->Ask() != Choice::Ok) co_return;
    // The copy has its own address, so compare the shared `block` to tell the main story from the
    // sub quest.
    if (goal)
        PlayerUI::instance()->camera_controller->ShowWay(*goal);
    else
        co_await Move(story.step, story.block == main_story.block);
}

// Compares two walks to the goal, one from the player and one from the step's start position. An
// empty result makes AskToMove offer the move instead.
std::optional<glm::vec3> StoryProgressUI::GoalNearby(const QuestStepMasterData& step) {
    constexpr float worth_loading = 10;
    const SceneObject* player = PlayerUI::instance()->GetPlayerTransform();
    const auto field = EventManager::instance()->field_event;
    if (!player || !field || step.fieldId != PlayerUI::instance()->GetFieldID()) return {};
    // Prefer the minimap's nearest place for the quest, and fall back to the marker in the step's
    // row.
    const glm::vec3 place = PlayerUI::instance()
                                ->minimap->NearestPlace(step.questId)
                                .value_or(glm::vec3(step.MarkerPosX, 0, step.MarkerPosZ));
    // Places on maps have no height, so look for the ground there.
    const auto goal = Physics::RayCast({place.x, 30, place.z}, {0, -1, 0});
    if (!goal) return {};
    const NavPath way = NavMesh::FindPath(player->transform.Position(), goal->point);
    // An incomplete path stops short of the goal, so its length can't be compared.
    if (way.status != NavPath::Status::Complete) return {};
    // `startId` indexes the current field's list, which is the right one because the field ids
    // were compared above.
    const Transform& start = field->start_position_list.at(size_t(step.startId))->transform();
    const float from_start = NavMesh::FindPath(start.Position(), goal->point).Length();
    // If the walk from the start position is 38, a player 45 away walks, because 45 < 48, but a
    // player 50 away is offered the move.
    return way.Length() < from_start + worth_loading ? std::optional(goal->point) : std::nullopt;
}

Task<> StoryProgressUI::Move(MasterRow<QuestStepMasterData> step, bool is_main) {
    const auto data = GameDataAccessor::instance();
    auto api = std::make_shared<ClientAPI::FieldMoveAPI>();
    api->SetRequestParam(step->fieldId, data->temp->use_generate_id_list);
    // Whether the player can't leave the field now, because a quest step or an event is running.
    const auto is_held = [] {
        return QuestBaseEvent::IsAnyPlayed() || EventManager::instance()->CheckEvent();
    };
    // Held until Move returns, so presses are blocked while the server's answer is awaited.
    const auto lock = CustomButton::LockInput(this);
    // Check `is_held` again after the request to the server, because an event may have begun meanwhile.
    if (is_held() || !co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api) || is_held())
        co_return;
    // A second press must not start another change of fields. The next field calls Initialize, which binds
    // the buttons again.
    RemoveButtonEvent();
    // Nothing below waits, so the changes to the game's state and the creation of the jump can't
    // be interrupted by another event.
    SoundManager::instance()->StopCRI(true, 1);
    GameParameters& game = *data->game;
    game.valid = false;
    // A move for a sub quest leaves `quest_id` as it is.
    if (is_main) {
        game.quest_id = step->questId;
        AdventureVoiceDLInfoSetting::SettingDLOnTheWay(step->questId);
    }
    // This replaces the whole of `continued`, so members not named here return to their defaults.
    game.continued = {.field_id = step->fieldId, .player_rotation = {1, 0, 0, 0}};
    QuestUtility::UpdateCurrentQuests(api->response()->currentQuestDatas);
    EventData jump("map jump");
    jump.field_id = step->fieldId;
    jump.start_index = step->startId;
    EventManager::instance()->CreateEvent<MapjumpEvent>(std::move(jump));
}

}
