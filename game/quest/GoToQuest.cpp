/*
 * Asks the server to move the player to a field, then prepares the state with which the main scene
 * starts there. Local state changes only after the server has accepted. Story quests keep their
 * id, while other quests enter the field in free mode.
 */
#include "game/quest/GoToQuest.h"

#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/FieldAPI.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

Task<bool> GoToQuest(int in_quest_id, QuestTypes in_type, int in_field_id) {
    const auto data = GameDataAccessor::instance();
    auto api = std::make_shared<ClientAPI::FieldMoveAPI>();
    api->SetRequestParam(in_field_id, data->temp->use_generate_id_list);
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return false;
    QuestUtility::SetCurrentQuests(api->response()->currentQuestDatas);
    data->temp->is_before_connect_field_move = true;
    data->temp->map_start_parameter.Reset();
    data->temp->player_controller_index = 0;
    const bool is_story = in_type == QuestTypes::Main;
    GameParameters& game = *data->game;
    // A story quest chooses its field itself. Other quests are played in free mode, so set the field here.
    game.quest_id = is_story ? in_quest_id : 0;
    // Must follow `SetCurrentQuests`, so that it acts on the list from the reply and not on the
    // previous one.
    if (!is_story) data->CurrentQuestClearWithFreeMode();
    // For a sub quest in field 12, this is a valid place with `field_id` 12. For a story quest the
    // place is invalid.
    game.continued = {
        .valid = !is_story, .field_id = in_field_id, .player_rotation = {1, 0, 0, 0}, .is_need_pos = true};
    game.valid = game.continued_freemode.valid = false;
    game.save_valid = true;
    SoundManager::instance()->StopCRI(true, 1);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::MAIN);
    co_return true;
}

}
