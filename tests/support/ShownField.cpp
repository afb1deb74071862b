/*
 * Opens the main scene on one field for a gallery, with a fixed day, known tutorials and, if
 * wanted, a running quest. The constructor writes all of this into the game's shared data before
 * it creates the scene, then waits for the field's interface. The destructor resets shared data
 * that would otherwise reach the next user.
 */
#include "tests/support/ShownField.h"

#include "engine/core/Random.h"
#include "game/battle/control/PlayerController.h"
#include "game/data/GameClock.h"
#include "game/field/main/CameraController.h"
#include "game/net/api/FieldAPI.h"
#include "tests/support/Call.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"

using namespace engine;
using namespace solvane;

ShownField::ShownField(Gallery& gallery, int field_id, std::initializer_list<TipsType> known, DateTime day,
                       std::optional<CurrentQuestParameter> quest)
    : gallery_(gallery) {
    Game& game = gallery.game;
    // A player who already has a party is kept.
    if (PlayerData().party.empty()) NewPlayer(game);
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestStepMaster", "SubQuestMaster", "Map2DMaster",
                      "BackgroundNpcGroupMaster", "BackgroundNpcMaster", "BackgroundNpcCharacterMaster"});
    // The characters in the field depend on the season.
    SetFixedGameTime(FromJapanTime(day));
    const auto data = GameDataAccessor::instance();
    data->game->valid = data->game->continued.valid = false;
    data->game->quest_id = 0;
    data->temp->map_start_parameter.field_id = field_id;
    data->system->current_quest.clear();
    if (quest) {
        UseMasterContent({"MainStoryQuestMaster", "QuestEventObjectMaster", "AdventureScriptMaster"});
        data->game->quest_id = quest->questId;
        data->game->continued = {.valid = true, .field_id = field_id, .player_rotation = {1, 0, 0, 0}};
        data->system->current_quest.push_back(*quest);
        // Holds back the server's calls while its account changes. The lock ends with this block,
        // before the request below is sent.
        const auto held = game.server.api.LockCalls();
        // The server's list has to name the same quest and step as the game's own data.
        game.server.accounts.GetBySession(PlayerData().web.session_token).info.currentQuestList = {
            {quest->questId, quest->questType, quest->step, 0}};
    }
    // These two tutorials count as seen in every field, and `known` adds more.
    for (TipsType tips : {TipsType::TutorialEnd, TipsType::TutorialFreeModeUI})
        data->system->tutorial.push_back(int(tips));
    for (TipsType tips : known)
        data->system->tutorial.push_back(int(tips));
    // Without a fixed seed and a request before the field opens, the crowd differs from run to run.
    Call(game, NewRequest<ClientAPI::FieldMoveAPI>(field_id, std::vector<int>{}));
    data->temp->is_before_connect_field_move = true;
    Random::Seed(1);
    // Created last, because loading the field uses the data set above.
    scene_.emplace(gallery, "Assets/Scenes/Main");
    const auto hud = PlayerUI::instance();
    if (!game.Until([&] { return hud->visibility->IsWaiting(); })) throw Error("the field did not load");
}

ShownField::~ShownField() {
    // Ends the fixed time that the constructor has set.
    SetFixedGameTime({});
    PlayerData().tutorial.clear();
    PlayerData().current_quest.clear();
    GameDataAccessor::instance()->game->quest_id = 0;
    GameDataAccessor::instance()->game->continued = {};
}

// Puts the player `distance` in front of the place and `aside` to its right. For a place at (0, 0,
// 0) with forward (0, 0, 1) and right (1, 0, 0), a distance of 2 and an aside of 1 give (1, 0, 2).
void ShownField::GoTo(const SceneObject& place, float distance, float aside) {
    const auto hud = PlayerUI::instance();
    const auto player = hud->GetPlayerController()->GetOwner();
    const glm::vec3 ahead = place.transform.Forward();
    player->SetPos(place.transform.Position() + ahead * distance + aside * place.transform.Right());
    // The player looks against the place's forward direction, not at its centre, so with `aside`
    // the place appears off to one side.
    player->transform().SetRotation(LookRotation(-ahead));
    hud->camera_controller->ResetCameraRotation();
    // Gives the player and the camera time to settle after the jump.
    gallery_.game.StepFrames(60);
}
