#include "engine/scene/Template.h"
#include "game/battle/rules/HateController.h"
#include "game/multiplayer/core/MultiplayEnemyGroupAI.h"
#include "game/multiplayer/core/MultiPlayer.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/core/MultiSystem.h"

using namespace solvane;

// The objects of a co-op session. Each client creates its own runner and EnemyGroupAI. The host spawns the
// other objects for all clients.

static const AuthoredTemplate runner("Multiplay/Runner", [](SceneObject& root) {
    root.Add<SessionRunner>();
    root.Add<MultiSystem>().room_prefub = "Multiplay/Room";
});

static const AuthoredTemplate room("Multiplay/Room", [](SceneObject& root) {
    auto& room = root.Add<MultiRoom>();
    room.player_prefub = "Multiplay/Player";
    room.pawn_prefub = "Multiplay/Pawn";
});

static const AuthoredTemplate player("Multiplay/Player", [](SceneObject& root) { root.Add<MultiPlayer>(); });
static const AuthoredTemplate pawn("Multiplay/Pawn", [](SceneObject& root) { root.Add<NetworkPawn>(); });

static const AuthoredTemplate enemies("Multiplay/EnemyGroupAI", [](SceneObject& root) {
    root.Add<MultiplayEnemyGroupAI>().min_wait_point_distance = 2;
    // The distance has little weight, so enemies soon attack the player who hits hardest, not the nearest
    // one.
    root.Add<Battle::HateSettingComponent>().data = {
        .reset_hate_interval = 30, .distance_hate_interval = 2, .distance_hate_list = {300, 200, 100}};
});
