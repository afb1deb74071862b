/*
 * Plays the co-op lobby with several complete games that share one server, by finding the controls
 * on each player's screen and pressing them. `At` selects the player's game, and searches and
 * player data then refer to that game. The usual pattern is to wait until a screen can be used,
 * press something on it, and wait for the screen that follows. A wait that runs out throws an
 * error with the player's index.
 */
#include "tests/support/CoopLobby.h"

#include "engine/http/Http.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/SceneManager.h"
#include "game/data/SaveDataManager.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/multiplayer/menus/MultiplayFriendUserInfoPopup.h"
#include "game/multiplayer/menus/MultiplayPartyMemberSelect.h"
#include "game/multiplayer/menus/MultiQuestResultPopup.h"
#include "game/multiplayer/menus/RoomPopups.h"
#include "game/net/api/APIUtility.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonWindow.h"
#include "game/world/ObjectManager.h"
#include "tests/support/Player.h"

using namespace engine;
using namespace solvane;

CoopLobby::CoopLobby(int players, int event, SceneManager::Scene scene) {
    for (int i = 0; i < players; ++i) {
        games.push_back(std::make_shared<Game>());
        Game& game = *games.back();
        // The certificate and the host are set before the account is made, so that this game's
        // requests can reach the shared server.
        TrustCertificate(Server().Certificate());
        ClientAPI::ApiSettings::SetHost(Server().Environment()["GAME_API_HOST"]);
        localserver::PlayerAccount& account = NewPlayer(game, Server());
        // Give the characters experience and abilities, because tests compare the party's combat power.
        account.info.styleList = {{.styleId = 1001, .exp = 20000}, {.styleId = 2001}};
        Server().CompleteStyles(account);
        // Comes after `CompleteStyles`, so that characters added there get the ability too.
        for (auto& character : account.info.characterList)
            character.passiveSkillList = {{10018, 1}};
        account.info.userData.userName = fmt::format("友だち{}", i + 1);
        CompleteTutorials(account);
        UseAllMasterContent();
        Refresh(game);
        PlayerData().version.SetDownloadedVersion(Server().api.resourceVersion);
        // The quest group is stored before the scene is requested, so that the scene finds it when
        // it opens.
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id = event;
        SceneManager::instance()->SetNextScene(scene);
    }
}

// The session token is read from the current game, so the player has to be selected first.
// Otherwise this would return another player's account.
localserver::PlayerAccount& CoopLobby::Account(size_t index) {
    At(index);
    return Server().accounts.GetBySession(PlayerData().web.session_token);
}

MultiCoopScene& CoopLobby::Scene(size_t index) {
    At(index);
    return *Game::Find<MultiCoopScene>();
}

// False while the page opens or waits for something.
static bool CanBeUsed(const MenuPage& page) {
    return !page.IsBusy() && InteractivityOf(page.object()) == Interactivity::Usable &&
           CustomButton::InputEnabled();
}

// Looks at the first behaviour found of this kind. If there is none, or it is no `MenuPage`, the
// wait goes on. The player is selected again at the end, because the caller goes on to use that
// game's objects.
void CoopLobby::Await(size_t index, FoundBehaviour::Tester kind) {
    const auto can_be_used = [&] {
        At(index);
        const auto found = SearchScenes(kind, false);
        const auto* screen = found.empty() ? nullptr : dynamic_cast<MenuPage*>(found.front().behaviour);
        return screen && CanBeUsed(*screen);
    };
    if (!Until(can_be_used)) throw Error("player {} does not see the screen", index);
    At(index);
}

// A pop-up counts once it has finished opening and is not closing, so that a press does not fall
// into its animation.
void CoopLobby::AwaitPopup(size_t index, FoundBehaviour::Tester kind) {
    const auto is_open = [&] {
        At(index);
        const auto found = SearchScenes(kind, false);
        const auto* popup =
            found.empty() ? nullptr : dynamic_cast<WindowTransition*>(found.front().behaviour);
        return popup && !popup->IsOpening() && !popup->IsClosing();
    };
    if (!Until(is_open)) throw Error("player {} does not see the pop-up", index);
    At(index);
}

void CoopLobby::Press(size_t index, const Behaviour& control) {
    At(index).fingers.Click(control);
    // Pause as a player does between two presses.
    for (int frames = 5; frames > 0; --frames)
        Step();
}

void CoopLobby::Answer(size_t index) { Press(index, *WaitForWindow<CommonWindow>(index)._button1); }

// The lobby page that the player can use. Null while the player waits, or a window is open.
static const MultiCoopSubSceneBase* UsablePage() {
    const auto* page = Game::Find<MultiCoopSubSceneBase>();
    return page && CanBeUsed(*page) && !Game::Find<CommonWindow>() ? page : nullptr;
}

// Does at most one thing per call, in the order of what blocks the player: a message, a player's
// profile, the result, and then the battle itself. It is meant to be called repeatedly, and a
// pop-up that is still opening is left for a later call.
void CoopLobby::PlayOn(size_t index) {
    Fingers& fingers = At(index).fingers;
    if (const auto* told = Game::Find<CommonWindow>(); told && !told->IsOpening() && !told->IsClosing())
        return fingers.Click(*told->_button1);
    if (const auto* person = Game::Find<MultiplayFriendUserInfoPopup>(); person && !person->IsOpening())
        return fingers.Click(*person->_close_button);
    // The skip button is tried before the close button. If neither can be pressed yet, nothing
    // happens until the next call.
    if (const auto* result = Game::Find<MultiQuestResultPopup>(); result && !result->IsOpening()) {
        for (const auto& button : {result->_skipButton, result->_closeButton})
            if (button->IsActiveAndInteractable()) return fingers.Click(*button);
        return;
    }
    const auto room = MultiManager::instance()->GetRoom();
    // Enemies are defeated only in the game that has authority over the room, once the battle's
    // time is running.
    if (room && room->HasStateAuthority() && room->current_time_value > 0 && !IsInLobby(index))
        for (const auto& enemy :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
            if (!enemy->GetBattleParameter()->IsDead()) {
                // With the gauge count set to 1, the blow does not leave the enemy with further
                // gauges to go through.
                enemy->GetBattleParameter()->current_hp_gauge = 1;
                enemy->ReceiveCurrentHPCalculation(1000000, 0);
            }
}

// Tries for 3600 frames, a minute at 60 frames per second, and acts on every tenth. Being in the
// lobby is not enough: a window may still cover the page, and `PlayOn` then closes it. On success
// the player's game is current.
bool CoopLobby::ReturnToLobby(size_t index) {
    for (int frames = 60 * 60; frames > 0; --frames) {
        At(index);
        if (IsInLobby(index) && UsablePage()) return true;
        if (frames % 10 == 0) PlayOn(index);
        Step();
    }
    return false;
}

// The control on the current lobby page that leads towards the rooms of a stage. Null if there is none.
static const Behaviour* WayToRooms() {
    // From the top page the way leads to the stages, and from there to the first stage in the
    // list. A player on a room's team page goes back instead.
    if (const auto* top = Game::Find<MenuTopMain>()) return top->multi_play_button.Get();
    if (const auto* stages = Game::Find<StageSelectMain>())
        return stages->stage_list->CellAt(0)->_button.Get();
    if (const auto* team = Game::Find<CreateTeamMain>()) return team->_backButton->GetButton().Get();
    return nullptr;
}

// Makes one press per round until no control leads further. From the top page that takes two
// presses, and the third round finds none. Other pages have no such control either, so the last
// line waits for the stage's own page.
StageInfoMain& CoopLobby::ChooseStage(size_t index) {
    const auto is_there = [&] {
        if (!ReturnToLobby(index)) throw Error("player {} is not in the lobby", index);
        const Behaviour* way = WayToRooms();
        if (way) Press(index, *way);
        return !way;
    };
    if (!Until(is_there)) throw Error("player {} does not get to the rooms", index);
    return WaitForScreen<StageInfoMain>(index);
}

// The player must be on the stage's page. The method returns when the new room's team page can be
// used.
void CoopLobby::OpenRoom(size_t index, const std::string& power, const std::string& password) {
    Press(index, *WaitForScreen<StageInfoMain>(index).create_team_button);
    auto& conditions = WaitForWindow<MultiplayConditionSetting>(index);
    conditions.terms_input_field->SetText(power);
    conditions.passward_input_field->SetText(password);
    Press(index, *conditions._button2);
    WaitForScreen<CreateTeamMain>(index);
}

// Reloads the list in each round, as another player's room may appear later, and presses the first
// room. It does not wait for what follows, whereas `JoinRoom` expects the team page straight away.
void CoopLobby::ChooseRoom(size_t index) {
    const auto is_listed = [&] {
        Press(index, *WaitForScreen<StageInfoMain>(index).reload_button);
        return !WaitForScreen<StageInfoMain>(index).scroll_view->Items().empty();
    };
    if (!Until(is_listed)) throw Error("player {} sees no room", index);
    Press(index, *WaitForScreen<StageInfoMain>(index).scroll_view->CellAt(0)->_button);
}

void CoopLobby::JoinRoom(size_t index) {
    ChooseRoom(index);
    WaitForScreen<CreateTeamMain>(index);
}

void CoopLobby::ChangeCharacter(size_t index, int style) {
    const MultiRoom& room = Room(index);
    const auto own = std::ranges::find(*room.Party, FixedText<64>(PlayerData().user.user_id),
                                       &NetworkPlayerObject::NetworkCharacterParameter::user_id);
    // The change buttons are in the order of the room's party. If the player is the third entry,
    // the difference is 2 and `teams.at(2)` is used.
    Press(index,
          *WaitForScreen<CreateTeamMain>(index).teams.at(size_t(own - room.Party->begin()))->change_button);
    ChooseMember(index, style);
    WaitForScreen<CreateTeamMain>(index);
}

void CoopLobby::ChooseMember(size_t index, int style) {
    auto& people = WaitForScreen<MultiplayPartyMemberSelect>(index);
    // Long enough for the menu's animations.
    constexpr double seconds = 0.5;
    // The condition is never true, so `Until` runs for its full time. This is a pause, and its
    // result does not matter.
    Until([] { return false; }, seconds);
    const auto& styles = people._scrollView->Items();
    const auto found = std::ranges::find(styles, style, &PartyMemberSelectCellData::sortStyleId);
    // The position of the style among the items is also the number of its cell, so the style has
    // to be in the list.
    Press(index, *people._scrollView->CellAt(int(found - styles.begin()))->_button);
    Until([] { return false; }, seconds);
    Press(index, *people._changeButton);
}
