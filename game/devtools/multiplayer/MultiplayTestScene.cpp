#include "game/devtools/multiplayer/MultiplayTestScene.h"

#include "engine/core/Numbers.h"
#include "engine/core/Ranges.h"
#include "engine/device/LocalDevice.h"
#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/multiplayer/MultiplayCreateTeam.h"
#include "game/devtools/multiplayer/MultiplayGame.h"
#include "game/devtools/multiplayer/MultiplayManager.h"
#include "game/devtools/multiplayer/MultiplayQuestList.h"
#include "game/devtools/multiplayer/MultiplayStageDetail.h"
#include "game/multiplayer/lobby/CoopStart.h"
#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/net/api/Fetch.h"
#include "game/quest/PlayStory.h"
#include "game/ui/SystemUI.h"

namespace solvane {

Task<> MultiplayTestScene::Play() {
    MultiplayManager::GetOrCreate().lobby = this;
    co_await Show();
    if (co_await ComeBack()) co_return StartGame();
    // The developer may jump to another scene at any time, which destroys this scene and must end the loop.
    while (!IsDestroyed()) {
        if (MultiplayManager::GetOrCreate().IsInSession() && co_await create_team->Stay())
            co_return StartGame();
        if (select_quest_id == 0) {
            const CoopQuestClearData chosen = co_await multi_play_quest_list->Choose();
            select_quest_id = chosen.questId;
            select_quest_clear = chosen.clear;
        }
        if (IsDestroyed() || select_quest_id == 0) break;
        if (!co_await multi_play_stage_detail->Enter(select_quest_id, select_quest_clear))
            select_quest_id = 0;
    }
    if (IsDestroyed()) co_return;
    co_await UIManager::instance()->Cover();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
}

Task<> MultiplayTestScene::Show() {
    co_await SystemRootInitializeTask();
    const auto ui = UIManager::instance();
    // In a field, the UI camera is an overlay. Here no other camera draws, so it must be a base camera.
    ui->uiCamera()->renderType = Camera::RenderType::Base;
    MenuLightController::instance()->SetRootSceneLightEnabled(SceneManager::Scene::MULTI_COOP);
    co_await ui->LoadSpriteAtlas(SpriteAtlasNameEnum::CommonSpriteAtlas);
    co_await LocalizeManager::instance()->LoadStringTableAsync("Multiplay");
    // The co-op battle has replaced the current quests, so load them again.
    if (Contains(GameDataAccessor::instance()->system->current_quest, int(QuestTypes::Multi),
                 &CurrentQuestParameter::questType))
        co_await FetchQuests();
    // The list of quests isn't needed here, but the reply also sets the character that the player uses in
    // co-op.
    co_await Fetch<ClientAPI::MultiCoopQuestListApi>();
    ui->SystemUI()->DisplayLoadScreen(false);
    ui->FadeIn(0);
    SoundManager::instance()->PlayStreamCRI("sv_bgm_home", "Sound/bgm_home", true, true, 1);
}

void MultiplayTestScene::OnRemove() {
    if (const auto sound = SoundManager::instance()) sound->StopBGM(true, 1);
}

Task<bool> MultiplayTestScene::ComeBack() {
    MultiplayManager& manager = MultiplayManager::GetOrCreate();
    const bool has_failed = std::exchange(GameDataAccessor::instance()->temp->is_multi_api_error, false);
    const bool is_back = std::exchange(manager.is_result, false) && !has_failed;
    if (!co_await FollowInvitation()) {
        if (is_back && manager.IsInSession()) {
            select_quest_id = manager.quest_id;
            co_return false;
        }
        if (co_await manager.QuestReturnProcessing())
            select_quest_id = manager.quest_id;
        else
            co_await manager.DestroyMultiplayGame();
    }
    const auto game = MultiplayGame::Current();
    co_return game && game->GameState == BattleSession::NetworkGameState::Game;
}

// Joins the room of an invitation, if there is one. Each invitation is used only once, even if joining fails.
Task<bool> MultiplayTestScene::FollowInvitation() {
    const std::string scheme = "solvanedeeplink://?";
    std::string link = std::exchange(GameDataAccessor::instance()->system->multiplay_deeplink_url, "");
    if (LocalDevice::LaunchUrl().starts_with(scheme)) {
        link = LocalDevice::LaunchUrl();
        LocalDevice::SetLaunchUrl("");
    }
    if (!link.starts_with(scheme)) co_return false;
    std::map<std::string, std::string> values;
    std::istringstream pairs(link.substr(scheme.size()));
    for (std::string pair; std::getline(pairs, pair, '&');)
        if (std::ranges::count(pair, '=') == 1)
            values[pair.substr(0, pair.find('='))] = pair.substr(pair.find('=') + 1);
    int quest_id = 0;
    if (!ReadNumber(values["QuestId"], quest_id) || values["SessionName"].empty() ||
        !MasterDataAccessor::instance()->GetMultiCoopQuestMasterData(quest_id)) {
        log::Warning("the invitation {} can't be used", link);
        co_return false;
    }
    select_quest_id = quest_id;
    co_await JoinInvited(values["SessionName"]);
    co_return true;
}

// Joins the session of an invitation. If that fails, the lobby shows the rooms of the invitation's quest.
Task<> MultiplayTestScene::JoinInvited(std::string session) {
    MultiplayManager& manager = MultiplayManager::GetOrCreate();
    auto reason = co_await manager.JoinSession(select_quest_id, true, session);
    // An invitation doesn't contain the room's password, so ask the player for the password.
    for (bool is_first = true; reason == ShutdownReason::WrongPassword; is_first = false) {
        if (!is_first) co_await MultiplayStageDetail::TellRefusal(*reason);
        const auto passward = co_await multi_play_stage_detail->AskPassward();
        if (!passward) co_return;
        reason = co_await manager.JoinSession(select_quest_id, false, session, *passward);
    }
    if (!reason) co_return;
    if (reason != ShutdownReason::Ok) co_return co_await MultiplayStageDetail::TellRefusal(*reason);
    // Play the room's quest, even if the invitation link names another quest.
    select_quest_id = manager.quest_id = manager.GetSessionInfo()->Number("questId");
}

void MultiplayTestScene::StartGame() {
    const auto game = MultiplayGame::Current();
    const auto& self = GameDataAccessor::instance()->system->user;
    GoIntoBattle(select_quest_id, MultiplayManager::CONNECT_MAX, &GameParameters::multiplay);
    // A player who returns to a battle starts where the player's character is now.
    if (const auto pawn = game ? game->GetPawnObject(self.user_id) : nullptr) {
        MapStartParameter& start = GameDataAccessor::instance()->temp->map_start_parameter;
        start.map_warp_2d = true;
        start.position = pawn->battle_parameter_ref->position;
        start.rotation = FromDegrees(pawn->battle_parameter_ref->rotation);
    }
}

}
