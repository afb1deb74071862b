#include "game/field/main/MainConstructState.h"

#include "engine/physics/Physics.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/data/BirthdayData.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/BirthdayAdvEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MainStoryResultEvent.h"
#include "game/field/events/QuestCompletion.h"
#include "game/field/free/ArenaShareMenuObject.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/free/FreeChallengeList.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldScene.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/FieldAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/TipsType.h"
#include "game/world/ObjectManager.h"

namespace solvane {

static const CurrentQuestParameter* PlayedStory() {
    const auto data = GameDataAccessor::instance();
    for (const CurrentQuestParameter& quest : data->system->current_quest)
        if (quest.questType == int(QuestTypes::Main) && quest.questId == data->game->quest_id) return &quest;
    return nullptr;
}

// Starts the event for a character's birthday, and returns the id of the field in which the event takes
// place. Empty if there is no birthday to celebrate.
static std::optional<int> BeginBirthday() {
    const BirthdayGameData& day = GameDataAccessor::instance()->game->birthday;
    const auto birthday = day.birthdayFlag ? EventManager::GetBirthdayData(day.birthdayId) : std::nullopt;
    if (!birthday) return std::nullopt;
    const auto event = EventManager::instance()->CreateEvent<BirthdayAdvEvent>(EventData("Birthday"));
    event->SetScrpitID(birthday->birthday_id);
    event->StartEvent();
    return birthday->fieldId;
}

// If the story has advanced since `last_step`, makes the player begin at the place of the story's current
// step, not at the saved place.
static void FollowStory(int last_step) {
    const auto* story = PlayedStory();
    if (!story || story->step == last_step) return;
    const auto row = MasterDataAccessor::instance()->GetQuestStepMaster(story->questId, story->step);
    if (!row) return;
    const auto data = GameDataAccessor::instance();
    data->game->continued.valid = false;
    data->temp->map_start_parameter.field_id = row->fieldId;
    data->temp->map_start_parameter.start_index = row->startId;
}

static void PutContents(FieldMoveParameter& contents) {
    // Leave out defeated enemies and used-up objects.
    const auto is_used_up = [](const auto& object) { return object.isEnd != 0; };
    std::erase_if(contents.enemyDatas, is_used_up);
    std::erase_if(contents.fieldObjects, is_used_up);
    for (const auto& sharer : FindAll<ArenaShareMenuObject>(true))
        sharer->SetParameter(contents.currentFieldNpcList);
}

Task<> MainConstructState::Construct() {
    if (!GameDataAccessor::instance()->game->valid) MainUtility::CreatePartyParameter(false);
    if (const auto* story = PlayedStory()) {
        const EventData step("quest", story->questId, story->questType, story->step);
        const auto end = co_await Make<QuestCompletion>(this, step)->ReportKnownTutorials();
        // The quest is complete. No event in the field would show its result, so show it here.
        if (end)
            EventManager::instance()
                ->CreateEvent<MainStoryResultEvent>(EventData("quest end", step.quest_id))
                ->StartResult(end->firstReward, end->playerExp);
        FollowStory(step.step);
    }
    const std::optional<int> birthday = BeginBirthday();
    const int field_id = birthday ? *birthday : ChooseField();
    if (const auto* story = PlayedStory()) QuestUtility::UpdateSubQuest(story->questId, story->step);
    const auto objects = ObjectManager::instance();
    objects->object_generator->ResetGenerateList();
    objects->ResetSpawnCharaIds();
    objects->ResetSpawnTalkCharaIds();
    const auto camera = context().camera_controller;
    camera->ResetDollyCamera();
    camera->init_camera_setting = false;
    // Forget the exits of the last field. The exits of the next field register themselves.
    const auto events = EventManager::instance();
    events->SetMapjumpList();
    events->mapjump_marker_position_list.clear();
    co_await context().field_scene->LoadFieldScene(field_id);
    const auto field = MasterDataAccessor::instance()->GetFieldMaster(field_id);
    co_await events->LoadEvent(field->field_event_addressable_name, true);
    if (PlayerUI::HasMapAndQuests()) PlayerUI::instance()->minimap->ShowField(field_id).Forget();
    if (!birthday) LoadQuest(field_id);
    PlacePlayer();
    PlaceCrowd();
    TempParameters& temp = *GameDataAccessor::instance()->temp;
    temp.map_start_parameter.Reset();
    if (const auto panel = context().story_progress_ui) panel->Initialize();
    const bool is_asked = std::exchange(temp.is_before_connect_field_move, false);
    // `field_move_parameter` lists the field's enemies and objects. In co-op, clear this list, which may be
    // left over from a single-player field.
    if (MainUtility::IsMulti())
        temp.field_move_parameter = {};
    else if (!is_asked)
        co_await AskForContents(field_id);
    if (IsDestroyed()) co_return;
    PutContents(temp.field_move_parameter);
    if (const auto challenges = PlayerUI::instance()->challenge_list) challenges->Initialize();
    using enum MainStateEvent;
    stateMachine().SendEvent(int(MainUtility::IsMulti() ? MultiPlay : Next));
}

int MainConstructState::ChooseField() {
    const auto data = GameDataAccessor::instance();
    const GameParameters& game = *data->game;
    if (game.continued.valid) return game.continued.field_id;
    if (data->IsFreeMode() && game.continued_freemode.valid) return game.continued_freemode.field_id;
    if (data->temp->map_start_parameter.Valid()) return data->temp->map_start_parameter.field_id;
    // If the cases above don't apply, for example after a lost fight, use the field of the story's current
    // step. Without a current step, use the saved field.
    const auto* story = PlayedStory();
    const auto step =
        story ? MasterDataAccessor::instance()->GetQuestStepMaster(story->questId, story->step) : nullptr;
    return step ? step->fieldId : game.continued.field_id;
}

// Whether `quest` is the player's current quest and keeps all other quests out of the field, like a daily
// quest or an arena battle.
static bool IsExclusive(const CurrentQuestParameter& quest) {
    using enum QuestTypes;
    const auto type = QuestTypes(quest.questType);
    return quest.questId == GameDataAccessor::instance()->game->quest_id && type != Main && type != Sub &&
           type != Free;
}

void MainConstructState::LoadQuest(int in_field_id) {
    const auto data = GameDataAccessor::instance();
    const auto goes_on_here = [&](const CurrentQuestParameter& quest) {
        const auto row = MasterDataAccessor::instance()->GetQuestStepMaster(quest.questId, quest.step);
        return quest.questType == int(QuestTypes::Main) && row && row->fieldId == in_field_id;
    };
    PlayerUI::instance()->minimap->OutMapQuestIcon(
        !data->IsFreeMode() && std::ranges::none_of(data->system->current_quest, goes_on_here));
    const auto master = MasterDataAccessor::instance();
    const auto events = EventManager::instance();
    bool has_quest = false;
    // If the quest step takes place in this field, loads the step's objects in the background, so that the
    // player needn't wait.
    const auto add = [&](int quest_id, int step) {
        const auto row = master->GetQuestStepMaster(quest_id, step);
        if (!row || row->fieldId != in_field_id) return;
        has_quest = true;
        events->LoadEvent(row->addressableName, false, quest_id, step).Forget();
    };
    const bool has_exclusive_quest = std::ranges::any_of(data->system->current_quest, IsExclusive);
    for (const CurrentQuestParameter& quest : data->system->current_quest) {
        const auto type = QuestTypes(quest.questType);
        // `current_quest` may still contain aborted daily quests and the like. So quests that aren't story
        // quests are added only while the player plays them.
        const bool is_story = type == QuestTypes::Main || type == QuestTypes::Sub || type == QuestTypes::Free;
        if ((is_story && !has_exclusive_quest) || quest.questId == data->game->quest_id)
            add(quest.questId, quest.step);
    }
    constexpr int offered = 1;
    for (const SubQuestParameter& quest : data->system->subquest_actived_list)
        if (quest.status_type == offered && !has_exclusive_quest) add(quest.sub_quest_id, 1);
    const auto field = master->GetFieldMaster(in_field_id);
    if (!has_quest && !field->object_addressable_name.empty())
        events->LoadEvent(field->object_addressable_name).Forget();
}

// Sets `place` to where the player starts. If `map_warp_2d` is true, `start` contains the position, such as a
// point chosen on the map. Otherwise `start_index` selects one of the field's start positions.
static void GoToStart(ContinuedGameData& place, const MapStartParameter& start) {
    place.player_position = start.position;
    place.player_rotation = start.rotation;
    if (start.map_warp_2d) {
        // Positions from a map are in whole metres, so the height must be taken from the floor.
        const auto floor = Physics::RayCast(start.position + glm::vec3(0, 0.5f, 0), {0, -1, 0});
        if (floor) place.player_position.y = floor->point.y;
        return;
    }
    place.player_position = {0, 0, 0};
    place.player_rotation = {1, 0, 0, 0};
    const auto field = EventManager::instance()->field_event;
    if (!field || size_t(start.start_index) >= field->start_position_list.size())
        return log::Error("start position not found. [{}]", start.start_index);
    const Transform& marker = field->start_position_list[size_t(start.start_index)]->transform();
    place.player_position = marker.Position();
    place.player_rotation = marker.Rotation();
}

void MainConstructState::PlacePlayer() const {
    const auto data = GameDataAccessor::instance();
    ContinuedGameData& place = data->game->continued;
    MainScene& scene = context();
    scene.save_field_id = place.field_id;
    const bool is_first_walk =
        data->IsEndTutorial(TipsType::TutorialGachaEnd) && !data->IsEndTutorial(TipsType::TutorialEnd);
    if (!place.valid || place.is_need_pos || is_first_walk) {
        scene.save_position = place.player_position;
        scene.save_rotation = place.player_rotation;
        GoToStart(place, data->temp->map_start_parameter);
    } else {
        scene.save_position = {0, 0, 0};
        scene.save_rotation = {1, 0, 0, 0};
    }
    if (!data->IsFreemodeContenued() || !data->IsFreeMode()) return;
    place = data->game->continued_freemode;
    scene.save_field_id = place.field_id;
    scene.save_position = place.player_position;
    scene.save_rotation = place.player_rotation;
}

// Sets up the crowd. There is none in co-op, and none in story quests with battle challenges.
void MainConstructState::PlaceCrowd() const {
    const auto crowd = context().background_npc_manager;
    const auto field = EventManager::instance()->field_event;
    if (!crowd || !field || MainUtility::IsMulti()) return;
    const auto quest =
        MasterDataAccessor::instance()->GetMainQuestMaster(GameDataAccessor::instance()->game->quest_id);
    if (QuestUtility::GetCurrentQuestType() == QuestTypes::Main && quest &&
        quest->battleChallengeGropupId != 0)
        return;
    crowd->SetNpcAddressablesList(field->background_npc_id);
    crowd->SetCameraController(context().camera_controller);
    if (const auto ways = field->route_point_list_.Get()) {
        field->route_point_list.clear();
        for (const auto& [startPoint, endPoint] : ways->route)
            field->route_point_list.push_back({{startPoint, endPoint}});
    }
    if (field->mob_stand_list.empty())
        crowd->SetRoutePoint(field->route_point_list, field->stand_point_list, field->stand_rotate_y_list,
                             {});
    else
        crowd->SetRoutePoint(field->route_point_list, field->mob_stand_list);
    crowd->SetCreateEnables(true);
}

Task<> MainConstructState::AskForContents(int in_field_id) {
    auto api = std::make_shared<ClientAPI::FieldMoveAPI>();
    // Include the objects that the player has used, because the server may not know of them yet.
    api->SetRequestParam(in_field_id, GameDataAccessor::instance()->temp->use_generate_id_list);
    // If the request fails, `true` makes the game show the error and return to the title.
    co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true);
}

}
