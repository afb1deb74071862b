/*
 * Turns the party's data into characters that stand in the field. CreatePartyCharaPawn works in
 * stages, each of which needs the one before: create the pawns, finish their models, place them,
 * initialize their controllers, bind these to the co-op session, and finally attach HUD and camera
 * to the player's member. Pawns, controllers and party members share the same index throughout.
 */
#include "game/field/main/PartyPawns.h"

#include "game/battle/control/AllyNPCContoroller.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PlayerUI.h"
#include "game/multiplayer/core/BattleSession.h"
#include "game/multiplayer/core/MultiplayPlayerController.h"
#include "game/world/ModelGenerator.h"
#include "game/world/ObjectManager.h"

namespace solvane {

using Member = std::shared_ptr<BattleParameter>;

// Starts the model generator and then waits until its callback has bound a model to the pawn. Both
// parameters are taken by value, since the task goes on after the caller's expression has ended.
Task<> PartyPawns::CreateModel(Ref<PawnObject> pawn, Member member) {
    pawn->model_generator = Make<ModelGenerator>(
        pawn->object(), ModelGenerator::Completed(pawn.Get(), [pawn](ModelGenerator&, SceneObject& model) {
            pawn->BindModel(model);
            pawn->AddIkLookAt();
        }));
    pawn->model_generator->CreateModel(member->style_id, *member->costume_datas);
    // The pawn may be destroyed while its model loads. The wait ends then too, and the exception
    // keeps the code below from using the lost pawn.
    co_await Until([pawn] { return !pawn || pawn->GetBaseBone(); });
    if (!pawn) throw Cancelled();
    pawn->move_speed = float(member->character_master_data->move_agi);
}

static BattleController& TakeController(PawnObject& pawn, bool is_player) {
    // In co-op the local player's character gets the same class as everybody else's, so
    // `is_player` matters only outside co-op.
    if (MainUtility::IsMulti()) return pawn.SetController<MultiplayPlayerController>();
    if (is_player) return pawn.SetController<PlayerController>();
    return pawn.SetController<AllyNPCContoroller>();
}

// Places the pawn `middle` at the position, and the others on both sides of it.
static void SetPartyCharaPos(const std::vector<Ref<PawnObject>>& pawns, int middle, glm::vec3 position,
                             glm::quat rotation) {
    float side = -2;
    for (size_t i = 0; i < pawns.size(); ++i) {
        // `side` changes its sign with each pawn that isn't in the middle. For three pawns with
        // `middle` = 1, the offsets are -2, 0 and 2; with `middle` = 0, they are 0, -2 and 2. The
        // rotation turns them to the party's own left and right.
        const float aside = int(i) == middle ? 0 : std::exchange(side, -side);
        pawns[i]->SetPos(position + rotation * glm::vec3(aside, 0, 0));
        pawns[i]->transform().SetRotation(rotation);
    }
}

Task<Ref<PlayerController>> PartyPawns::CreatePartyCharaPawn(int player_controller_index,
                                                             glm::vec3 in_position, glm::quat in_rotation,
                                                             ControllerType in_controller) {
    // A copy, because the shared party list could be rebuilt during the many waits below, and
    // `pawns` is indexed like this list.
    const auto party = GameDataAccessor::instance()->game->party;
    const bool is_multi = MainUtility::IsMulti();
    std::vector<Ref<PawnObject>> pawns;
    std::vector<Task<>> models;
    for (const Member& member : party) {
        pawns.push_back(co_await ObjectManager::instance()->CreateObject<PawnObject>(
            std::make_shared<const FieldObjectParameter>(), ObjectGroup::Player));
        models.push_back(CreateModel(pawns.back(), member));
    }
    co_await WhenAll(std::move(models));
    // In co-op the player's index differs between clients. Placing pawn 0 in the middle makes the
    // layout independent of it.
    SetPartyCharaPos(pawns, is_multi ? 0 : player_controller_index, in_position, in_rotation);

    Ref<PlayerController> player;
    std::vector<Task<>> controllers;
    for (size_t i = 0; i < pawns.size(); ++i) {
        const bool is_player = int(i) == player_controller_index;
        BattleController& controller = is_player && in_controller
                                           ? pawns[i]->SetController<BattleController>(in_controller)
                                           : TakeController(*pawns[i], is_player);
        if (is_player) player = Ref(&controller).As<PlayerController>();
        controllers.push_back(controller.Initialize(party[i]));
    }
    // Binding starts only when all controllers are initialized.
    co_await WhenAll(std::move(controllers));
    // Look for the session each time, as it may break up meanwhile.
    for (const auto& pawn : pawns)
        if (const auto session = is_multi ? BattleSession::Current() : nullptr)
            co_await session->Bind(pawn->GetController<BattleController>());
    // Without a controlled member, HUD and camera stay as they were. Otherwise the code below
    // needs an existing PlayerUI and BattleManager.
    if (!player) co_return player;
    const auto hud = PlayerUI::instance();
    hud->SetPlayerController(player);
    const auto view = BattleManager::instance()->battle_data_assessor->GetCameraParameters(0);
    hud->camera_controller->SetCameraparameter(
        view, GameDataAccessor::instance()->system->operation_data.camera_rotaion_id);
    BattleSteps::FollowPlayer(view);
    hud->camera_controller->ResetCameraRotation();
    co_return player;
}

}
