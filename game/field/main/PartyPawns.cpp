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
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/MultiplayPlayerController.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/world/ModelGenerator.h"
#include "game/world/ObjectManager.h"

namespace solvane {

using Member = std::shared_ptr<BattleParameter>;

static Task<> CreateModel(Ref<PawnObject> pawn, Member member) {
    pawn->model_generator = Make<ModelGenerator>(
        pawn->object(), ModelGenerator::Completed(pawn.Get(), [pawn](ModelGenerator&, SceneObject& model) {
            pawn->BindModel(model);
            pawn->AddIkLookAt();
        }));
    pawn->model_generator->CreateModel(member->style_id, *member->costume_datas);
    co_await Until([pawn] { return !pawn || pawn->GetBaseBone(); });
    if (!pawn) throw Cancelled();
    pawn->move_speed = float(member->character_master_data->move_agi);
}

static BattleController& TakeController(PawnObject& pawn, bool is_player) {
    if (MainUtility::IsMulti()) return pawn.SetController<MultiplayPlayerController>();
    if (is_player) return pawn.SetController<PlayerController>();
    return pawn.SetController<AllyNPCContoroller>();
}

// Those of the same player in all games of a room become one.
static Task<> JoinRoom(Ref<BattleController> member, bool is_player) {
    const std::string user_id = member->GetBattleParameter()->user_id;
    const auto room = MultiManager::instance()->GetRoom();
    const auto pawn = room ? co_await room->CreateNetworkPawn(user_id) : nullptr;
    if (!pawn) co_return;
    pawn->SetNetworkParameter(is_player, member);
    const auto player = room->GetMultiPlayer(user_id);
    if (player && room->HasStateAuthority()) player->network_pawn = pawn;
}

Task<Ref<PlayerController>> PartyPawns::CreatePartyCharaPawn(int player_controller_index,
                                                             glm::vec3 in_position, glm::quat in_rotation) {
    const auto party = GameDataAccessor::instance()->game->party;
    std::vector<Ref<PawnObject>> pawns;
    std::vector<Task<>> models;
    for (const Member& member : party) {
        pawns.push_back(co_await ObjectManager::instance()->CreateObject<PawnObject>(
            std::make_shared<const FieldObjectParameter>(), ObjectGroup::Player));
        models.push_back(CreateModel(pawns.back(), member));
    }
    co_await WhenAll(std::move(models));

    Ref<PlayerController> player;
    std::vector<Task<>> controllers;
    float side = -2;
    for (size_t i = 0; i < pawns.size(); ++i) {
        const bool isPlayer = int(i) == player_controller_index;
        pawns[i]->SetPos(in_position +
                         in_rotation * glm::vec3(isPlayer ? 0 : std::exchange(side, -side), 0, 0));
        pawns[i]->transform().SetRotation(in_rotation);
        BattleController& controller = TakeController(*pawns[i], isPlayer);
        if (isPlayer) player = Ref(&controller).As<PlayerController>();
        controllers.push_back(controller.Initialize(party[i]));
    }
    co_await WhenAll(std::move(controllers));
    if (MainUtility::IsMulti())
        for (const auto& pawn : pawns)
            co_await JoinRoom(pawn->GetController<BattleController>(), pawn == player->GetOwner());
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
