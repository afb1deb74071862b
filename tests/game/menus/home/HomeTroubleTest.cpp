/*
 * Drives the home screen as a player would and checks that server requests take effect once,
 * whatever disturbs the connection or the input. HomeErrand tables describe tasks as lists of
 * button finders plus a condition for being done. RunErrands resets the account, and a Visitor
 * then presses whatever button comes next until the condition holds. Known and Told write the
 * client's and the server's view of the same possessions as JSON text, so that a plain string
 * comparison shows whether they agree. The later tests reuse these parts for scene changes, late
 * replies, restarts and random input.
 */
#include "engine/files/Json.h"
#include "engine/input/Input.h"
#include "game/battle/ui/QuestResultPopup.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/home/HomeBanners.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestListInfoWindow.h"
#include "game/menus/quest/QuestListMenuScene.h"
#include "game/menus/quest/QuestMenuScene.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/SceneHelpers.h"
#include "game/title/Title2Scene.h"
#include "game/ui/Badge.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"
#include "game/ui/TipsWindow.h"
#include "localserver/QuestProgress.h"
#include "tests/support/DailyQuests.h"
#include "tests/support/Errands.h"
#include "tests/support/FirstPlay.h"
#include "tests/support/HomePlayer.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/MasterContent.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/TitlePlayer.h"

#include <random>

using namespace solvane;

namespace {

// The id of the one daily quest group whose tries are compared. Known and Told skip the other
// groups.
constexpr int trainings = 1;

// The player's possessions and progress, on which game and server must agree.
struct Belongings {
    // Known and Told fill the first three fields by position, so these must stay first and in this
    // order.
    int freeGems = 0, paidGems = 0, exp = 0, tries = 0, bought = 0;
    // The number of each item, by item id.
    std::map<int, int> items;
    // The party has three slots from the start, because Known and Told write into existing slots
    // and don't append. A slot without a member stays 0.
    std::vector<int> quests, cleared, tutorials, party = std::vector<int>(3);
    FIELDS(Belongings, freeGems, paidGems, exp, tries, bought, items, quests, cleared, tutorials, party)

    std::string Text() {
        // One side may list an item with a count of 0 where the other leaves it out. Dropping such
        // entries makes both texts equal.
        std::erase_if(items, [](const auto& item) { return item.second == 0; });
        // The order of these lists carries no meaning, so it must not make the texts differ. The
        // party isn't sorted, since there the position matters: the first member is the leader
        // that an errand changes.
        for (std::vector<int>* list : {&quests, &cleared, &tutorials})
            std::ranges::sort(*list);
        // Text changes the object while tidying it, so it's meant as the last call on a finished
        // Belongings.
        return engine::ToJson(*this);
    }
};

// Describes what the client believes, read from PlayerData. It must fill the same fields as Told,
// or the two texts can't match.
std::string Known() {
    const SystemParameters& known = PlayerData();
    Belongings all = {known.free_stone, known.paid_stone, known.user.exp};
    // The client stores the tries that are left, while the server stores the tries that are used.
    // Told converts its numbers to this form.
    for (const auto& group : known.daily_quest)
        if (group.daily_quest_group_id == trainings)
            std::tie(all.tries, all.bought) = std::tie(group.remaining_num, group.recover_num);
    for (const auto& item : known.item)
        all.items[item.item_id] = item.count;
    for (const auto& quest : known.current_quest)
        all.quests.push_back(quest.questId);
    for (const auto& quest : known.quest_status)
        if (quest.status == int(QuestStatusType::Clear)) all.cleared.push_back(quest.questId);
    all.tutorials = known.tutorial;
    // Overwrites the preset slots without growing the vector, so the party may have at most three
    // entries.
    std::ranges::transform(known.party.at(0).party_style_parameters, all.party.begin(),
                           &PartyStyleParameter::style_id);
    return all.Text();
}

// Describes what the server has stored for the account. Server calls can change the account at any
// time, so RunErrands holds the call lock while it reads.
std::string Told(const localserver::PlayerAccount& player) {
    const ClientAPI::ResponceUserInfoData& told = player.info;
    Belongings all = {told.stone.freeStone, told.stone.paidStone, int(told.userData.exp)};
    for (const auto& group : told.dailyQuestUserInfo)
        if (group.groupId == trainings) {
            // With a maximum of 3 tries and 1 used today, for example, this gives 2, which has to
            // equal the client's remaining_num.
            all.tries = group.tryMaxCnt - group.tryCntDay;
            all.bought = group.recoverCntDay;
        }
    for (const auto& item : told.possessionItemList)
        all.items[item.itemId] = item.itemNum;
    for (const auto& quest : told.currentQuestList)
        all.quests.push_back(quest.questId);
    for (const auto& quest : told.questStatusList)
        if (quest.status == int(QuestStatusType::Clear)) all.cleared.push_back(quest.questId);
    all.tutorials = told.tutorialFlagList;
    // Members are placed by their partyIndex, so their order in the list doesn't matter. An index
    // outside 0 to 2 throws.
    for (const auto& member : told.partyList.at(0).detailList)
        all.party.at(size_t(member.partyIndex)) = member.styleId;
    return all.Text();
}

// The button to press next on a screen; null while the screen doesn't offer it.
using Button = const CustomButton*;

// Finds a window only while it stands still. A window that is opening or closing counts as absent,
// so the player waits for it.
template <class Window> Window* Shown() {
    auto* window = Game::Find<Window>();
    return window && !window->IsOpening() && !window->IsClosing() ? window : nullptr;
}
// Like Shown, but for parts that aren't windows: here the part counts only if its object is usable
// at the moment.
template <class Part> Part* Usable() {
    auto* part = Game::Find<Part>();
    return part && InteractivityOf(part->object()) == Interactivity::Usable ? part : nullptr;
}
// Gives the home's button only while the home is idle. Some errands also use this as proof that
// the home is ready, without pressing the button.
template <auto button> Button AtHome() {
    const auto* home = Game::Find<HomeScene>();
    return home && home->IsIdle() ? (home->*button).Get() : nullptr;
}
template <auto button> Button OfTraining() {
    const auto* list = Usable<DailyQuestDifficultyList>();
    return list ? ((*list->_details).*button).Get() : nullptr;
}
// Offers the button for the maximum only while the skip count is 0. After that press it returns
// null, so the next finder in the errand's list, the skip button itself, gets its turn.
Button AllSkips() {
    const auto* list = Usable<DailyQuestDifficultyList>();
    return list && list->_details->GetSkipCount() == 0 ? list->_details->_skipCountButtons->_maxButton.Get()
                                                       : nullptr;
}
Button Trainings() {
    const auto* group = Usable<DailyQuestListCellViewInfo>();
    return group ? group->_button.Get() : nullptr;
}
Button DailyQuests() {
    const auto* menu = Shown<HomeContentMenu>();
    return menu ? menu->_content_list_button_cell_list.at(0)->_content_badge_button.Get() : nullptr;
}
Button StartWithParty() {
    const auto* party = Game::Find<PartyMenuScene>();
    return party ? party->_dailyQuestStartButton.Get() : nullptr;
}
// Takes three presses, one per call. In the party menu it opens the selection for the first
// member. There it presses the last style, and once the cursor is on it, the button that confirms
// the change. With 4 styles and the cursor at 0, it presses cell 3, then the change button. While
// the page or menu is busy, it returns null.
Button OtherLeader() {
    if (const auto* page = Game::Find<PartyMemberSelect>()) {
        const auto& styles = *page->_scrollView;
        const int last = int(styles.Items().size()) - 1;
        if (page->IsBusy()) return nullptr;
        return (styles.CursorIndex() == last ? page->_changeButton : styles.CellAt(last)->_button).Get();
    }
    const auto* party = Game::Find<PartyMenuScene>();
    return party && !party->IsBusy() ? party->_partyMenuMemberInfos.front()->_changeButton.Get() : nullptr;
}
// The scene list must be both active and interactable before its first cell counts. The cell view
// itself can still be null, in which case the player waits.
Button FirstScene() {
    const auto* menu = Game::Find<QuestMenuScene>();
    const bool is_there = menu && menu->_pages->interactable && menu->freeSceneSelectContent->ActiveSelf();
    const auto* cell = is_there ? menu->freeSceneScrollView->GetCellView(0) : nullptr;
    return cell ? cell->_cell_button.Get() : nullptr;
}
Button BeginScene() {
    const auto* window = Shown<MainQuestSelectWindow>();
    return window ? window->_ok_button.Get() : nullptr;
}
Button GoToQuestPlace() {
    const auto* menu = Game::Find<QuestListMenuScene>();
    return menu ? menu->_info_window->_move_button.Get() : nullptr;
}
// Finds the button that moves past tips, a login bonus or gacha information. Tips are turned page
// by page until their close button becomes active. Choose asks this before the errand's own
// finders, because these screens can appear in the middle of any errand.
Button News() {
    if (const auto* tips = Shown<TipsWindow>())
        return tips->_close_button->IsActive() ? tips->_close_button.Get() : tips->_next_button.Get();
    if (const auto* bonus = Game::Find<LoginBonusMenuScene>()) return bonus->_skip_button.Get();
    const auto* gachas = Shown<HomeGachaInfoWindow>();
    return gachas ? gachas->_skip_button.Get() : nullptr;
}

bool IsInField() {
    return SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
           SceneManager::Scene::MAIN;
}
// The quest id alone isn't enough: the errand is done only when the field scene has been reached
// as well.
template <int quest> bool Plays() {
    return GameDataAccessor::instance()->game->quest_id == quest && IsInField();
}

// A task that the player does from the home screen, such as a purchase or the start of a quest.
struct HomeErrand {
    const char* name;
    // The last server request of the task.
    const char* request;
    // Each function finds a button that the task needs. The player presses the first of these buttons that is
    // on the screen.
    std::vector<Button (*)()> way;
    // Tells from the client's state whether the task has succeeded. It's called before every step,
    // so it must not change anything.
    bool (*is_done)();
    // The tutorial that the player completes, if any. The test first marks this tutorial as not done.
    TipsType tutorial{};
    // Makes ResetAccount set the login day back by one, so that the next login counts as the first
    // of a day.
    bool is_new_day = false;
};

// The last resort in the daily quest errands: it opens the content menu from the home when no
// later screen is there yet.
constexpr auto toContent = &AtHome<&HomeScene::_contentButton>;

// The first errand has no buttons of its own, since entering the home is enough. Its condition
// relies on RunErrands setting last_login_time to 0 beforehand. Otherwise the login of an earlier
// round would count.
const std::vector<HomeErrand> news = {
    {"receives the day's bonus",
     "/user/login",
     {},
     [] { return AtHome<&HomeScene::_infoButton>() && PlayerData().last_login_time > 0; },
     {},
     true},
    {"looks into the side menu",
     "/user/getBadge",
     {&AtHome<&HomeScene::_subMenuButton>},
     [] { return Shown<HomeSubMenu>() != nullptr; }},
    {"learns of the daily quests",
     "/user/tutorial/finish",
     {&DailyQuests, toContent},
     [] { return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialDailyQuestEnd); },
     TipsType::TutorialDailyQuestEnd},
    {"reads tips",
     "/user/tutorial/finish",
     {&DailyQuests, toContent},
     [] { return GameDataAccessor::instance()->IsEndTutorial(TipsType::DailyQuestMenu); },
     TipsType::DailyQuestMenu}};

// Each condition looks for a change from the starting account, so that account must not meet it
// already. With fewer than 70 free gems at the start, for example, the first errand would be done
// before any press. The same holds for 5 skip tickets and for style 1001 as the leader.
const std::vector<HomeErrand> purchases = {
    {"buys a try",
     "/quest/daily/recover",
     {&OfTraining<&DailyQuestDifficultyDetails::_buybutton>, &Trainings, &DailyQuests, toContent},
     [] { return PlayerData().free_stone < 70; }},
    {"skips fights",
     "/quest/daily/skip",
     {&AllSkips, &OfTraining<&DailyQuestDifficultyDetails::_skipButton>, &Trainings, &DailyQuests, toContent},
     [] { return SystemUtility::GetItemNum(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET) < 5; }},
    {"forms his party",
     "/party/edit",
     {&OtherLeader, &AtHome<&HomeScene::_partyButton>, &AtHome<&HomeScene::_partyUpgradeButton>},
     [] { return PlayerData().party.at(0).party_style_parameters.at(0).style_id != 1001; }}};

// Each list of buttons runs from the deepest screen back to the home, because the first button in
// reach wins. A daily quest thus goes from toContent to DailyQuests, Trainings, the decide button
// and StartWithParty, while the list is searched from the other end. This table must stay above
// `fights`, which copies the first list during initialization.
const std::vector<HomeErrand> departures = {
    {"begins a daily quest",
     "/quest/daily/start",
     {&StartWithParty, &OfTraining<&DailyQuestDifficultyDetails::_decideButton>, &Trainings, &DailyQuests,
      toContent},
     &Plays<30001>},
    {"begins a scene of the story",
     "/quest/main/start",
     {&BeginScene, &FirstScene, &AtHome<&HomeScene::_mainStoryButton>},
     &Plays<1002>},
    {"goes to a quest's place",
     "/quest/fieldmove",
     {&GoToQuestPlace, &AtHome<&HomeScene::_questListButton>},
     &IsInField},
    {"goes for a walk", "/quest/fieldmove", {&AtHome<&HomeScene::_storyContinuationButton>}, &IsInField}};

// Errands with a battle. Each is done when the player has the reward, and is back in the menu where the quest
// was started.
const std::vector<HomeErrand> fights = {{"wins a daily quest", "/quest/daily/end", departures[0].way, [] {
                                             return Usable<DailyQuestDifficultyList>() &&
                                                    SystemUtility::GetItemNum(
                                                        GameDefine::ITEM_CHARACTER_EXP) > 0;
                                         }}};

// The ways to disturb an errand. Unheard to Refused are faults that Disturb injects into the
// server. Late and Hurry are acted out by TakeNextStep instead: Late holds back the server's calls
// during a step, and Hurry adds presses right after a useful one.
NAMED_ENUM(Mishap, None, Unheard, Unanswered, Busy, Refused, Late, Hurry)

struct Request {
    const char* path;
    // An error code of the server that leaves the player on the same screen. Empty if every error code leads
    // to the title.
    const char* refusal;
};
// Disturb injects a fault for each of these paths, not just for the errand's last request, so
// requests on the way to the goal are disturbed too.
constexpr Request requests[] = {
    {"/gacha/list", "11033"},      {"/user/login", "11033"},         {"/user/getBadge", "11033"},
    {"/shop/list", "11033"},       {"/mission/list", "11033"},       {"/user/tutorial/finish", "11033"},
    {"/quest/main/start", "1002"}, {"/quest/fieldmove", "1002"},     {"/quest/daily/start", "1002"},
    {"/quest/daily/skip", "1002"}, {"/quest/daily/recover", "1002"}, {"/party/edit", "1002"},
    {"/quest/endBatle", ""},       {"/quest/daily/end", ""}};

// A player who does a HomeErrand while `mishap` disturbs the server requests.
struct Visitor {
    Game& game;
    Mishap mishap{};
    // How many more times the player may press buttons that the errand doesn't need. Without limits, the test
    // might not end.
    int extra_presses = 12, extra_presses_in_menus = 30;
    // `waits` counts the steps in a row without a useful press. `presses` counts the calls of
    // PressAnything and selects its next key.
    int waits = 0, presses = 0;

    void Disturb() const;
    // Presses the next button that the task `errand` needs, or plays the task's quest.
    void TakeNextStep(const HomeErrand& errand);
    // Returns home with the back key, closing pop-ups on the way. False if that takes too long.
    bool ComesHome();

private:
    static Button Choose(const HomeErrand& errand);
    void PressAnything(glm::vec2 place);
};

void Visitor::Disturb() const {
    for (const auto& [path, refusal] : requests) {
        if (mishap == Mishap::Unheard) game.server.api.InjectFault({.path = path, .cut = 0, .body = "{}"});
        if (mishap == Mishap::Unanswered) game.server.api.InjectFault({.path = path, .cut = 0});
        if (mishap == Mishap::Busy) game.server.api.InjectFault({.path = path, .status = 429});
        // Paths with an empty refusal get no fault here, as every error code would lead to the
        // title and the errand couldn't go on from its screen.
        if (mishap == Mishap::Refused && *refusal)
            game.server.api.InjectFault({.path = path, .code = refusal});
    }
}

// Picks one button in a fixed order: a pop-up first, then news, then the errand's own finders. An
// open pop-up is answered even if the errand's buttons are there.
Button Visitor::Choose(const HomeErrand& errand) {
    if (const auto* popup = Beginner::Popup()) {
        // The second button is normally the one that goes on. In the pop-up about ending the game
        // it would leave, so the first button is taken there, as it also is when the second is
        // inactive.
        const bool leaves = popup->_titleLabel->text == SystemUtility::GetMenuName("END_OF_GAME_POPUP_TITLE");
        return popup->_button2->IsActive() && !leaves ? popup->_button2.Get() : popup->_button1.Get();
    }
    // ComesHome passes an errand without finders, so for it the search ends with pop-ups and news.
    if (const Button news = News()) return news;
    for (const auto& leads_on : errand.way)
        if (const Button button = leads_on(); ErrandPlayer::IsInReach(button)) return button;
    return nullptr;
}

// Makes at most one useful press per call, then lets three frames pass. Callers repeat it until
// the errand is done, so it must cope with any screen, including one where nothing can be pressed
// yet.
void Visitor::TakeNextStep(const HomeErrand& errand) {
    if (IsInField() && !errand.way.empty()) {
        // If an extra press has led into the town instead of a quest, return home.
        const bool is_lost = GameDataAccessor::instance()->game->quest_id == 0 && !errand.is_done();
        if (is_lost) return SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
        PlayQuest(game, 30001);
        // The click on the result leads out of the won quest, which the errand in `fights` needs
        // to be back in the menu.
        if (const auto* result = Game::Find<QuestResultPopup>()) game.fingers.Click(*result->_button);
        return;
    }
    std::unique_lock<std::mutex> held;
    // The lock lasts until this function returns, so the server can't answer during the frames and
    // extra presses below. RunErrands then sleeps briefly so that the server's thread can take the
    // lock.
    if (mishap == Mishap::Late) held = game.server.api.LockCalls();
    // Stays at the origin if nothing is pressed in this step. The extra presses of Late then click
    // there.
    glm::vec2 place = {};
    const Button chosen = CustomButton::InputEnabled() ? Choose(errand) : nullptr;
    if (chosen && chosen->IsActiveAndInteractable()) {
        place = Fingers::MiddleOf(chosen->object());
        waits = 0;
        game.fingers.Click(place);
        // The count is lowered only under Hurry, and twelve useful presses at most are followed by
        // an extra one.
        if (mishap == Mishap::Hurry && extra_presses-- > 0) PressAnything(place);
    } else if (++waits > 30 && CustomButton::InputEnabled()) {
        // This screen has no button that the player needs, so go back to the previous screen.
        waits = 0;
        PressKey(game, "<Keyboard>/escape");
    }
    game.StepFrames(3);
    // Under Late, extra presses make sense only while a request is running. The other mishaps end
    // the step here.
    if (mishap != Mishap::Late || !ClientAPI::ClientAPIManager::instance()->isRequestExist()) return;
    // Once the errand is done, further presses could only lead the player away from the result.
    if (errand.is_done()) return;
    // Allow fewer extra presses at home than in menus. Each press at home may open a menu, and
    // every return from a menu sends new requests, which take time.
    if ((Game::Find<MenuSceneBase>() ? extra_presses_in_menus : extra_presses)-- > 0)
        for (int i = 0; i < 4; ++i)
            PressAnything(place);
}

// Repeats the click at the last place and adds the next key of the cycle. At home, every second
// call also opens a menu: calls 0 and 4 press the quest list button, calls 2 and 6 the main story
// button. As there are five keys, the pairs of key and button keep changing.
void Visitor::PressAnything(glm::vec2 place) {
    static constexpr const char* keys[] = {"<Keyboard>/escape", "<Gamepad>/buttonSouth",
                                           "<Gamepad>/buttonEast", "<Gamepad>/buttonWest",
                                           "<Gamepad>/buttonNorth"};
    game.fingers.Click(place);
    if (const auto* home = Game::Find<HomeScene>(); home && presses % 2 == 0)
        game.fingers.Click(presses % 4 == 0 ? *home->_questListButton : *home->_mainStoryButton);
    PressKey(game, keys[size_t(presses++) % std::size(keys)]);
}

bool Visitor::ComesHome() {
    if (IsInField()) SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    // This condition also acts: each call that finds the player elsewhere makes one press and
    // steps five frames, so polling it is what brings him home.
    const auto is_there = [&] {
        if (!CustomButton::InputEnabled()) return false;
        const auto* home = Game::Find<HomeScene>();
        const bool asks = ClientAPI::ClientAPIManager::instance()->isRequestExist();
        // At home without a pop-up, nothing more is pressed. A running request only means waiting,
        // as a press now could open another menu.
        if (home && home->IsIdle() && !Beginner::Popup()) return !asks;
        const Button other = Choose({});
        other ? game.fingers.Click(*other) : PressKey(game, "<Keyboard>/escape");
        game.StepFrames(5);
        return false;
    };
    return game.Until(is_there, 20);
}

// Checks that the home receives input, plays its music and reacts to the back key.
void CheckHome(Visitor& visitor) {
    // Everything below relies on an idle home without a pop-up. Otherwise the back key would close
    // something instead of asking about the end of the game.
    REQUIRE(visitor.ComesHome());
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentControllerData()->GetKey() == "Home");
    CHECK(SoundManager::instance()->GetPlayingInfo().cueName == "sv_bgm_home");
    PressKey(visitor.game, "<Keyboard>/escape");
    // The pop-up stays open after this check. A Visitor that goes on afterwards closes it through
    // Choose, with the first button.
    CHECK(visitor.game.WaitForWindow<CommonWindow>()._titleLabel->text ==
          SystemUtility::GetMenuName("END_OF_GAME_POPUP_TITLE"));
}

// Loads the content, and gives the player the quests and finished tutorials that the tests need.
void Furnish(HomePlayer& at) {
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestEventObjectMaster", "FieldGenerateIdMaster", "SubQuestMaster",
                      "FreeModeStartingMaster", "ShopItemMaster", "ShopTypeMaster", "TipsMaster",
                      "ChallengeMaster", "ChallengeGroupMaster"});
    PrepareDailyQuests(at.game);
    at.MarkHomeVisited();
    // These tutorials count as finished so that they don't interrupt other errands. ResetAccount
    // removes one again for the errand that is about it.
    for (TipsType tutorial : {TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd,
                              TipsType::TutorialFreeModeEnd, TipsType::QuestListMenu})
        at.player.info.tutorialFlagList.push_back(int(tutorial));
    // The errand that goes to a quest's place needs a current quest in the list. The sub quest
    // 20002 provides it.
    at.player.info.currentQuestList = {{20002, int(QuestTypes::Sub), 2, 0}};
    // One try is already used, so Told reports one less than the maximum.
    at.player.info.dailyQuestUserInfo.at(0).tryCntDay = 1;
    // RunErrands includes the number of presents in its result, so the account starts without any.
    at.player.rewards.presents.clear();
}

// Restores the account's data from `kept`. If the task `errand` is a tutorial or the daily login, marks
// that tutorial or login as not done.
void ResetAccount(localserver::PlayerAccount& player, const localserver::PlayerAccount& kept,
                  const HomeErrand& errand) {
    // Only the info and the rewards are put back. Anything else in the account keeps its value
    // from earlier rounds.
    player.info = kept.info;
    player.rewards = kept.rewards;
    std::erase(player.info.tutorialFlagList, int(errand.tutorial));
    if (errand.is_new_day) --player.rewards.loginDay;
}

// Does each task once with every Mishap, such as a lost reply. The task's result must always be the same.
void RunErrands(const std::vector<HomeErrand>& errands) {
    HomePlayer at;
    Furnish(at);
    // A full copy, taken after Furnish, from which every round starts. The game and the server
    // themselves keep running through all rounds.
    const localserver::PlayerAccount kept = at.player;
    const auto told = [&] {
        const auto held = at.game.server.api.LockCalls();
        return Told(at.player);
    };
    for (const HomeErrand& errand : errands) {
        std::string wanted;
        using enum Mishap;
        // None has to come first: its result becomes `wanted`, and the rounds with a mishap are
        // compared with it. A request that took effect twice would change the gems, items or
        // presents and so the text.
        for (const Mishap mishap : {None, Unheard, Unanswered, Busy, Refused, Late, Hurry}) {
            CAPTURE(errand.name);
            CAPTURE(EnumName(mishap));
            // A request left over from the last round could still change the account after the
            // reset, so it's waited out first.
            at.game.Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); });
            ResetAccount(at.player, kept, errand);
            PlayerData().last_login_time = 0;
            // TakeNextStep and Plays read this id. An old value would make a new round look as if
            // its quest had already begun.
            GameDataAccessor::instance()->game->quest_id = 0;
            // The client needs the restored numbers before the errand starts. With the gems left
            // from the last round, for example, buying a try would count as done at once.
            Refresh(at.game);
            Visitor visitor{at.game, mishap};
            visitor.Disturb();
            at.EnterHome();
            const auto is_done = [&] {
                // Check this first, because another call of TakeNextStep could begin the task again.
                if (errand.is_done()) return true;
                visitor.TakeNextStep(errand);
                // Give the server's thread some time, which it might not get between two calls of
                // TakeNextStep on a busy machine.
                if (mishap == Late) std::this_thread::sleep_for(std::chrono::milliseconds(2));
                return false;
            };
            REQUIRE(at.game.Until(is_done, 90));
            // Faults that no request has used up would disturb the checks below and the next
            // round.
            at.game.server.api.ClearFaults();
            const std::string result = fmt::format("{} {}", told(), at.player.rewards.presents.size());
            if (wanted.empty()) wanted = result;
            CHECK(result == wanted);
            // The client may learn the last changes a little later than the server. The outcome of
            // this wait is ignored, because the check after it shows both texts if they differ.
            at.game.Until([&] { return Known() == told(); }, 3);
            CHECK(Known() == told());
            CheckHome(visitor);
        }
    }
}

}

TEST_CASE("daily bonuses and news arrive exactly once, even if the connection is lost") { RunErrands(news); }

TEST_CASE("purchases and party changes happen exactly once, even if the connection is lost") {
    RunErrands(purchases);
}

TEST_CASE("a quest started from the home screen begins exactly once, even if the connection is lost") {
    RunErrands(departures);
}

TEST_CASE("a won daily quest is rewarded exactly once, even if the connection is lost") {
    RunErrands(fights);
}

TEST_CASE("the home screen's banners ignore presses while a server request is running") {
    HomePlayer at;
    at.MarkHomeVisited();
    auto& server = at.game.server.api;
    const BannerList::Banners banners = {{.transition_type = TransitionType::Gacha, .transition_value = 7}};
    // The second visit comes from the gacha menu that the first one opened. Requests are therefore
    // counted from `before`, as the total already includes the first login.
    for (int visit = 0; visit < 2; ++visit) {
        const size_t before = server.CountRequests("/user/login");
        // The delayed reply keeps the login running long enough to press a banner in the meantime.
        server.InjectFault({.path = "/user/login", .delay = 1});
        HomeScene& home = at.EnterHome();
        REQUIRE(at.game.Until([&] { return server.CountRequests("/user/login") > before; }));
        CHECK_FALSE(CustomButton::InputEnabled());
        home._banners->OnClickBanner(0, banners);
        // The banner carries the value 7, so 0 shows that the press was ignored. The same press
        // must set 7 once the home is usable.
        CHECK(home._transitionValue == 0);
        REQUIRE(at.WaitUntilUsable(home));
        CHECK(UIManager::instance()->GetFadeState() == Fade::State::Idle);
        home._banners->OnClickBanner(0, banners);
        CHECK(home._transitionValue == 7);
        REQUIRE(at.game.Until([] { return Game::Find<GachaMenuScene>(); }));
        CHECK(at.temp.gacha_menu_paramater.gacha_id == 7);
    }
}

TEST_CASE("a menu that was about to open when the scene changed doesn't appear in the next scene") {
    HomePlayer at;
    at.MarkHomeVisited();
    const Ref<HomeScene> left = &at.EnterHome();
    REQUIRE(at.WaitUntilUsable(*left));
    // No frame passes between opening the menu and changing the scene, so the menu is still about
    // to open when the home is left.
    MenuManager::instance()->Open(MenuScene::Party);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    // `left` becomes null when the old home is gone. Without this check, the old home could be
    // taken for the new one.
    REQUIRE(at.game.Until([&] { return !left && AtHome<&HomeScene::_infoButton>(); }));
    at.game.StepFrames(60);
    CHECK_FALSE(Game::Find<PartyMenuScene>());
    CHECK(CustomButton::InputEnabled());
}

TEST_CASE("pressing the back key repeatedly in the gacha menu doesn't reload the home screen") {
    HomePlayer at;
    at.MarkHomeVisited();
    at.temp.gacha_menu_paramater.next_scene = SceneManager::Scene::Home;
    SceneManager::instance()->SetNextScene(SceneManager::Scene::Gacha);
    REQUIRE(at.game.Until([] { return Game::Find<GachaMenuScene>(); }));
    // Presses the back key on every poll, and so also while the change to the home is already
    // under way.
    const auto leaves = [&] {
        PressKey(at.game, "<Keyboard>/escape");
        return Game::Find<HomeScene>() != nullptr;
    };
    REQUIRE(at.game.Until(leaves, 20));
    const Ref<HomeScene> home = Game::Find<HomeScene>();
    for (int i = 0; i < 20; ++i) {
        PressKey(at.game, "<Keyboard>/escape");
        at.game.StepFrames(10);
    }
    // The reference would be null if one of the presses had replaced this home with a new one.
    CHECK(home);
}

TEST_CASE("a login bonus isn't lost if the game returns to the title screen before the bonus is shown") {
    HomePlayer at;
    LoggedErrors errors;
    at.game.server.api.InjectFault({.path = "/gacha/list", .status = 500});
    at.EnterHome();
    REQUIRE(at.game.Until([] { return Beginner::Popup(); }));
    {
        // While the lock is held, the server can't answer the login. The game thus reaches the
        // title before the bonus has arrived.
        const auto held = at.game.server.api.LockCalls();
        at.game.fingers.Click(*Beginner::Popup()->_button1);
        REQUIRE(at.game.Until([] { return Game::Find<Title2Scene>(); }));
        // The title is stopped before the lock is released, so that it doesn't act on its own
        // while the login is answered.
        Game::Find<Title2Scene>()->SetEnabled(false);
    }
    // Exactly one login may have arrived by now, so the bonus expected below belongs to this
    // request and not to a repeated one.
    REQUIRE(at.game.Until([&] { return at.game.server.api.CountRequests("/user/login") == 1; }));
    REQUIRE(at.game.Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); }));
    at.EnterHome();
    CHECK(at.game.Until([] { return Game::Find<LoginBonusMenuScene>(); }, 20));
    CHECK(errors.texts.empty());
}

TEST_CASE("late server replies don't take the player away from the title screen") {
    HomePlayer at;
    Furnish(at);
    auto& server = at.game.server.api;
    for (const HomeErrand& errand : departures) {
        CAPTURE(errand.name);
        GameDataAccessor::instance()->game->quest_id = 0;
        Refresh(at.game);
        at.EnterHome();
        Visitor visitor{at.game};
        const size_t asked = server.CountRequests(errand.request);
        server.InjectFault({.path = errand.request, .delay = 1});
        // Ends as soon as the server has counted the errand's request. Its delayed reply is still
        // to come when ToTitle is called.
        REQUIRE(at.game.Until([&] {
            visitor.TakeNextStep(errand);
            return server.CountRequests(errand.request) > asked;
        }));
        SystemUtility::ToTitle();
        REQUIRE(at.game.Until(&TitlePlayer::IsAtTitle));
        REQUIRE(at.game.Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); }));
        // The reply has arrived by now. These frames give any scene change it might start the time
        // to show.
        at.game.StepFrames(120);
        CHECK(TitlePlayer::IsAtTitle());
        CHECK(CustomButton::InputEnabled());
        CHECK_FALSE(UIManager::instance()->SystemUI()->GetConnectUIDispEnable());
    }
}

TEST_CASE("if the program ends during a request, the next start shows the result of the request") {
    KeptFolder folder;
    localserver::PlayerAccount kept;
    {
        HomePlayer at({.dataFolder = folder.path});
        Furnish(at);
        // Both sides are saved, the client's data and the server's accounts, since each errand
        // below starts a new game from this folder.
        SaveDataManager::instance()->Save();
        kept = at.player;
        at.game.server.accounts.Save();
    }
    for (const auto* errands : {&news, &purchases, &departures})
        for (const HomeErrand& errand : *errands) {
            CAPTURE(errand.name);
            FirstPlay game({.dataFolder = folder.path});
            auto& player = game.server.accounts.All().back();
            REQUIRE(game.PlayUntil([] { return AtHome<&HomeScene::_infoButton>(); }));
            // From the second errand on, this also checks the one before: its request was saved by
            // the server, but that game ended without going on.
            CHECK(Known() == Told(player));
            Visitor visitor{game};
            CheckHome(visitor);
            ResetAccount(player, kept, errand);
            Refresh(game);
            const size_t asked = game.server.api.CountRequests(errand.request);
            const auto is_asked = [&] {
                visitor.TakeNextStep(errand);
                return game.server.api.CountRequests(errand.request) > asked;
            };
            // A check instead of a requirement, so one errand that fails doesn't keep the others
            // from running.
            CHECK(game.Until(is_asked, 20));
            // Keeps the account from changing while it's saved. The lock is declared after `game`
            // and is therefore released before the game is destroyed.
            const auto held = game.server.api.LockCalls();
            game.server.accounts.Save();
        }
}

namespace {

// Makes quick random input at home and in the windows above it. Returns a list of what was pressed.
std::string HurryAtHome(ErrandPlayer& game, std::mt19937& chance) {
    // A number from 0 to count - 1. The count must not be 0, so the list of buttons is tested for
    // being empty before it's used.
    const auto below = [&](size_t count) { return size_t(chance() % count); };
    // The gamepad's east and south buttons are listed twice, which gives each of them 2 chances in
    // 11 instead of 1.
    static constexpr const char* keys[] = {
        "<Keyboard>/escape",     "<Keyboard>/enter",      "<Keyboard>/u",       "<Gamepad>/buttonEast",
        "<Gamepad>/buttonSouth", "<Gamepad>/buttonNorth", "<Gamepad>/dpad/up",  "<Gamepad>/dpad/left",
        "<Gamepad>/buttonEast",  "<Gamepad>/buttonSouth", "<Gamepad>/dpad/down"};
    // Never pressed, as these buttons lead out of the home, or leave the party empty.
    static const std::set<std::string> others = {"MAIN_STORY", "TO_FREE_MODE", "PARTY_RESET", "Remove"};
    std::string diary;
    if (below(3) == 0) Input::ConnectGamepad(!Input::HasGamepad());
    // Looks up the home again for every input, because any of them may have replaced or closed it.
    for (int i = 0; i < 25 && Game::Find<HomeScene>(); ++i) {
        const HomeScene& home = *Game::Find<HomeScene>();
        const auto& events = home._homeContentMenu->_content_list_button_cell_list.at(3);
        const Button ways[] = {home._partyUpgradeButton.Get(), home._memberButton.Get(),
                               home._subMenuButton.Get(),      home._presentButton.Get(),
                               home._contentButton.Get(),      events->_content_badge_button.Get()};
        // Of 24 values, 0 to 9 press a known button, 10 to 16 a key and 17 to 21 any button in
        // reach. 22 cuts a reply and 23 moves the clock on by a day.
        const size_t kind = below(24);
        if (kind < 10) {
            const Button way = ways[below(std::size(ways))];
            // The name is noted even if the button is inactive and isn't clicked, so the diary
            // lists attempts as well.
            diary += way->object().name;
            if (way->IsActive()) game.fingers.Click(*way);
        } else if (kind < 17) {
            const char* key = keys[below(std::size(keys))];
            diary += key;
            PressKey(game, key);
        } else if (kind < 22) {
            auto buttons = FindAll<CustomButton>();
            std::erase_if(buttons, [](const auto& button) {
                return !ErrandPlayer::IsInReach(button.Get()) || others.contains(button->object().name);
            });
            const Button any = buttons.empty() ? nullptr : buttons[below(buttons.size())].Get();
            diary += any ? any->object().DebugName() : "nothing";
            if (any) game.fingers.Click(*any);
        } else if (kind == 22) {
            diary += "a lost line";
            game.server.api.InjectFault({.cut = 0});
        } else {
            diary += "a new day";
            constexpr int64_t day = 24 * 60 * 60 * 1000;
            // The offset so far is included, so several new days in one run add up instead of
            // leading to the same day.
            GoToTime(game, localserver::NowMilliseconds() + game.server.api.clockOffset + day);
        }
        diary += ", ";
        // In three of four cases the pause is 0 to 5 frames, otherwise 0 to 89. With 0, the next
        // input follows before the game has handled this one in a frame.
        game.StepFrames(int(below(4) ? below(6) : below(90)));
    }
    game.server.api.ClearFaults();
    return diary;
}

}

TEST_CASE("after random quick input, the home screen is visible and usable again") {
    KeptFolder folder;
    {
        HomePlayer at({.dataFolder = folder.path});
        Furnish(at);
        SaveDataManager::instance()->Save();
        at.game.server.accounts.Save();
    }
    // The fixed seed yields the same series of random numbers in every run. All rounds share the
    // generator, so each continues the series.
    std::mt19937 chance{1};
    ErrandPlayer game({.dataFolder = folder.path});
    REQUIRE(game.GoHome());
    for (int round = 0; round < 5; ++round) {
        const std::string diary = HurryAtHome(game, chance);
        CAPTURE(diary);
        // In about one round of three, the way back leads through the title, right after the last
        // input.
        if (chance() % 3 == 0) SystemUtility::ToTitle();
        if (IsInField()) SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
        REQUIRE_MESSAGE(game.GoHome(), "he sees ", ErrandPlayer::DescribeScreen());
        // Fades and animations get time to finish, since the checks below expect their final
        // state.
        game.StepFrames(60);
        const HomeScene& home = *Game::Find<HomeScene>();
        const auto ui = UIManager::instance();
        CHECK(ui->GetFadeState() == Fade::State::Idle);
        CHECK_FALSE(ui->SystemUI()->_loadUICtrl->IsShown());
        CHECK(home._rootCanvas->Enabled());
        CHECK(home._uiSimpleAnimationPlayer->object().GetRequired<CanvasGroup>().alpha == 1);
        // Visible isn't enough: a button under a leftover window or cover would fail here although
        // the home is drawn.
        for (const auto& button : {home._partyUpgradeButton, home._contentButton, home._infoButton})
            CHECK(ErrandPlayer::IsInReach(button.Get()));
    }
}
