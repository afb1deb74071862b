#include "game/multiplayer/lobby/MultiCoopScene.h"

#include "engine/async/Async.h"
#include "engine/core/Ranges.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/multiplayer/core/MultiRoom.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStamina.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/net/api/APIUtility.h"
#include "game/net/api/CoopAPI.h"
#include "game/net/api/Fetch.h"
#include "game/platform/BattlePower.h"
#include "game/quest/PlayStory.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"
#include "game/ui/Toast.h"

namespace solvane {

using ResultType = MultiManager::ResultType;

// Base of the lobby's pages

Task<Ref<MultiCoopSubSceneBase>> MultiCoopSubSceneBase::Stay() {
    next_ = PreviousPage();
    // The tips may still be open if the player comes here because the room has closed.
    UIManager::instance()->CloseTipsWindow();
    _tipsButton->Initialize(TipsType::MultiPlay);
    scene->ShowStamina(Stamina::None);
    // Block input while loading: a window that opened now would lie in front of the page.
    auto lock = CustomButton::LockInput(this);
    const bool is_loaded = co_await Load();
    lock = nullptr;
    if (is_loaded) {
        scene->ShowStamina(shows_stamina);
        co_await ShowModal();
    }
    Clear();
    co_return next_;
}

void MultiCoopSubSceneBase::GoTo(Ref<MultiCoopSubSceneBase> next) {
    next_ = std::move(next);
    MenuPage::GoBack();
}

Task<> MultiCoopSubSceneBase::TellRoomLost() {
    const auto sessions = MultiManager::instance();
    const bool is_excluded = sessions->IsExcluded();
    // End the session. Otherwise the lobby would report the lost room again.
    sessions->EndSession();
    return is_excluded ? ShowMessage("ROOM_EXCLUDED") : MultiCoopScene::ShowTrouble("ROOM_DISSOLUTION");
}

// The lobby's stamina display, pages and menus

void MultiCoopScene::ShowStamina(MultiCoopSubSceneBase::Stamina shown) {
    using enum MultiCoopSubSceneBase::Stamina;
    const auto master = MasterDataAccessor::instance();
    const auto group = master->GetMultiCoopQuestGroupMasterData(
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id);
    stamina_info->Initialize(group && shown != None ? master->GetEventStaminaMasterData(group->staminaGroupId)
                                                    : nullptr);
    stamina_info->SetUIAcive(shown == All);
}

static bool HasCleared(const ClientAPI::ResponseCoopQuestList& quests, int stage_id) {
    return std::ranges::any_of(quests.questGroups, [stage_id](const auto& group) {
        return std::ranges::any_of(group.questList, [stage_id](const auto& stage) {
            return stage.questId == stage_id && stage.clear;
        });
    });
}

Task<> MultiCoopScene::Play() {
    auto lock = CustomButton::LockInput(this);
    co_await SystemRootInitializeTask();
    const auto ui = UIManager::instance();
    // In the field, the UI camera is an overlay on the field's camera. Here it must be the main camera.
    ui->uiCamera()->renderType = Camera::RenderType::Base;
    co_await ui->LoadSpriteAtlas(SpriteAtlasNameEnum::CommonSpriteAtlas);
    co_await ShowBackground();
    // After a co-op battle, `current_quest` still contains that battle. Load the story's quests instead.
    if (Contains(GameDataAccessor::instance()->system->current_quest, int(QuestTypes::Multi),
                 &CurrentQuestParameter::questType)) {
        co_await FetchQuests();
        // Check whether the player has cleared the selected stage. This request also updates the number of
        // the player's tickets for co-op battles, which the battle may have reduced.
        if (const auto quests = co_await Fetch<ClientAPI::MultiCoopQuestListApi>())
            IsClearSelectedStage = HasCleared(*quests, GameDataAccessor::instance()->game->quest_id);
    }
    ui->SystemUI()->DisplayLoadScreen(false);
    lock = nullptr;
    ui->FadeIn(0);
    SoundManager::instance()->PlayStreamCRI("sv_bgm_style", "Sound/bgm_style", true, true, 1);
    for (auto screen = FirstScreen(); screen;)
        screen = co_await screen->Stay();
    // A battle that has started changes the scene by itself.
    if (GameDataAccessor::instance()->game->multiplay2) co_return;
    co_await ui->Cover();
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
}

Task<> MultiCoopScene::ShowBackground() {
    const auto data = GameDataAccessor::instance();
    const auto group = MasterDataAccessor::instance()->GetMultiCoopQuestGroupMasterData(
        data->temp->selected_multi_coop_quest_group_id);
    background_image->SetEnabled(false);
    if (!group) co_return;
    for (const std::string& id : {group->backgroundId, std::string("Multiplay_Bg_01")}) {
        const auto picture =
            co_await TryPicture(fmt::format("Assets/2D/Texture/Multiplay/BackgroundImage/{}.png", id));
        if (!picture) continue;
        background_image->sprite = {picture};
        background_image->SetEnabled(true);
        co_return;
    }
}

Ref<MultiCoopSubSceneBase> MultiCoopScene::FirstScreen() {
    const Ref<MultiRoom> room = MultiManager::instance()->GetRoom();
    if (!room) return menu_top_main;
    // The player has come back from a battle. Prepare the room for the next battle on the same stage.
    room->ResetRoomParameter();
    const auto data = GameDataAccessor::instance();
    SelectedStage = data->game->quest_id;
    PlayerMax = data->game->multiplay_player_max;
    return create_team_main;
}

void MultiCoopScene::OnRemove() {
    if (const auto sound = SoundManager::instance()) sound->StopBGM(true, 1);
    const auto data = GameDataAccessor::instance();
    const auto sessions = MultiManager::instance();
    if (data && sessions && !data->game->multiplay2) sessions->EndSession();
}

int MultiCoopScene::MyStyleID() { return GameDataAccessor::instance()->GetUseMultiplayStyleId(); }

int MultiCoopScene::MyPower() {
    return SystemUtility::CalcMultiCoopBattlePower(GameDataAccessor::instance()->temp->multicoop_style_data);
}

Task<> MultiCoopScene::OpenPartyMenu() {
    const int group_id = GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id;
    const auto stages = MasterDataAccessor::instance()->GetMultiCoopQuestMasterDataGroup(group_id);
    auto parameter = std::make_shared<PartyMenuSceneInitParameter>();
    parameter->value1 = SelectedStage != 0 ? SelectedStage : stages.empty() ? 0 : stages[0]->multiCoopQuestId;
    parameter->value2 = group_id;
    co_await ShowMenuModal(MenuScene::MultiplayParty, std::move(parameter));
}

Task<> MultiCoopScene::ShowMenuModal(MenuScene menu, MenuSceneInitParameterPtr parameter) {
    co_await MenuManager::instance()->ShowMenuModal(
        menu, std::move(parameter),
        {this, [this](bool shown) { object().GetRequired<Canvas>().SetEnabled(shown); }});
}

// Listing, creating and joining rooms

std::string MultiCoopScene::CreateLobbyName(int in_stage_id) const {
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    return fmt::format("C{}S{}V{}Q{:08}", system.multi_channel_id, server,
                       ClientAPI::ApiSettings::Get().romVersion, in_stage_id);
}

SessionProperties MultiCoopScene::CreateSessionProperty() {
    return {{"cd", 0},           {"un", GameDataAccessor::instance()->system->user.user_name},
            {"s0", MyStyleID()}, {"s1", 0},
            {"s2", 0},           {"po", MyPower()},
            {"pw", ""}};
}

Task<> MultiCoopScene::ShowTrouble(std::string key) {
    return ShowMessage("Menu", "COMMUNICATION_ERROR", std::move(key), true);
}

Task<> MultiCoopScene::ShowMessage(std::string title_table, std::string title, std::string body,
                                   bool ignores_hasty_presses) {
    CommonWindowInitData news;
    news._titleTableName = std::move(title_table);
    news._titleKey = std::move(title);
    news._bodyTableName = "Multiplay";
    news._bodyKey = std::move(body);
    news._ignoresHastyPresses = ignores_hasty_presses;
    news._button1Parameter._key = "OK";
    news._button2Parameter._enable = false;
    co_await UIManager::instance()->Ask(std::move(news), CommonWindow::WindowType::Small);
}

void MultiCoopScene::Announce(const std::string& key, float seconds) {
    const std::string text = LocalizeManager::instance()->GetLocalizedString("Multiplay", key);
    auto toast = std::make_shared<ToastData>(text, text);
    toast->_showTime = seconds;
    ToastManager::instance()->Show(ToastType::Normal, std::move(toast));
}

static void ShowConnecting(bool shown) {
    if (const auto ui = UIManager::instance())
        ui->SystemUI()->ConnectUIDisp(shown, SystemUI::ConnectType::net, false);
}

CoopConnecting::CoopConnecting() { ShowConnecting(true); }
CoopConnecting::~CoopConnecting() { ShowConnecting(false); }

// Ends the current session, and waits until the manager accepts a new one.
static Task<> Free() {
    MultiManager::instance()->EndSession();
    co_await NextFrame();
    co_await NextFrame();
}

// Tells the player why a room couldn't be entered or the rooms couldn't be listed. `ErrorConnect` is an error
// of the game server, which the player has already seen.
static Task<> TellWhy(ResultType result, const char* otherwise) {
    if (result == ResultType::ErrorPassward)
        MultiCoopScene::Announce("WORONG_PASSWAARD", 2);
    else if (result != ResultType::ErrorConnect)
        co_await MultiCoopScene::ShowTrouble(otherwise);
}

Task<std::optional<std::vector<SessionInfo>>> MultiCoopScene::ListRooms() {
    std::variant<std::vector<SessionInfo>, ResultType> rooms;
    {
        const CoopConnecting connecting;
        co_await Free();
        const TaskSource<decltype(rooms)> listed;
        const auto sessions = MultiManager::instance();
        sessions->StartLobby(
            CreateLobbyName(SelectedStage),
            [listed](std::vector<SessionInfo> found) { listed.SetResult(std::move(found)); },
            [listed](ResultType result) { listed.SetResult(result); });
        rooms = co_await listed.task();
        sessions->EndLobby();
        co_await NextFrame();
    }
    if (auto* found = std::get_if<0>(&rooms)) co_return std::move(*found);
    co_await TellWhy(std::get<1>(rooms), "CONNECTION_FAILED");
    co_return std::nullopt;
}

// Waits until the host has added the player to the room. False if that takes too long or the session is lost.
Task<bool> MultiCoopScene::IsInRoom() {
    constexpr double patience = 30;
    const auto sessions = MultiManager::instance();
    const std::string user = GameDataAccessor::instance()->system->user.user_id;
    const double latest = Time::UnscaledNow() + patience;
    const auto is_there = [=] { return sessions->GetRoom() && sessions->GetRoom()->GetMultiPlayer(user); };
    co_await Until([=] { return is_there() || sessions->IsSessionLost() || Time::UnscaledNow() > latest; });
    co_return is_there();
}

Task<bool> MultiCoopScene::CreateRoom(SessionProperties in_session_property, int in_player_max) {
    const TaskSource<ResultType> created;
    MultiManager::instance()->CreateSession(CreateLobbyName(SelectedStage), std::move(in_session_property),
                                            in_player_max,
                                            [created](ResultType result) { created.SetResult(result); });
    return Enter(created.task(), "CONNECTION_FAILED");
}

Task<bool> MultiCoopScene::JoinRoom(std::string in_session, std::string in_passward) {
    const TaskSource<ResultType> joined;
    MultiManager::instance()->JoinSession(
        CreateLobbyName(SelectedStage), std::move(in_session),
        [joined](ResultType result) { joined.SetResult(result); }, std::move(in_passward));
    // If joining fails, tell the player that the room is closed. Probably the room is full by now, or all
    // players have left.
    return Enter(joined.task(), "ROOM_CLOSED");
}

Task<bool> MultiCoopScene::Enter(Task<ResultType> begun, const char* otherwise) {
    const Ref<MultiCoopScene> lobby = this;
    ResultType result;
    {
        const CoopConnecting connecting;
        result = co_await begun;
        if (!lobby) co_return false;
        if (result == ResultType::Success && co_await IsInRoom()) co_return true;
        co_await Free();
    }
    co_await TellWhy(result, otherwise);
    co_return false;
}

}
