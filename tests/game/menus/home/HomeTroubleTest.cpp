#include "engine/files/Json.h"
#include "engine/input/Input.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeGachaInfoWindow.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/quest/MainQuestSelectWindow.h"
#include "game/menus/quest/QuestListInfoWindow.h"
#include "game/menus/quest/QuestListMenuScene.h"
#include "game/menus/quest/QuestMenuScene.h"
#include "game/menus/rewards/LoginBonusMenuScene.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/Names.h"
#include "game/ui/Badge.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/TipsWindow.h"
#include "localserver/QuestProgress.h"
#include "tests/support/DailyQuests.h"
#include "tests/support/FirstPlay.h"
#include "tests/support/HomeComing.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/MasterContent.h"
#include "tests/support/PlainMenu.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;

namespace {

constexpr int trainings = 1;

// What the player has; the game and its server must agree on it.
struct Belongings {
    int freeGems = 0, paidGems = 0, exp = 0, tries = 0, bought = 0;
    // By their ids.
    std::map<int, int> items;
    std::vector<int> quests, cleared, lessons, party = std::vector<int>(3);
    FIELDS(Belongings, freeGems, paidGems, exp, tries, bought, items, quests, cleared, lessons, party)

    std::string Text() {
        std::erase_if(items, [](const auto& item) { return item.second == 0; });
        for (std::vector<int>* list : {&quests, &cleared, &lessons})
            std::ranges::sort(*list);
        return engine::ToJson(*this);
    }
};

std::string Known() {
    const SystemParameters& known = PlayerData();
    Belongings all = {known.free_stone, known.paid_stone, known.user.exp};
    for (const auto& group : known.daily_quest)
        if (group.daily_quest_group_id == trainings)
            std::tie(all.tries, all.bought) = std::tie(group.remaining_num, group.recover_num);
    for (const auto& item : known.item)
        all.items[item.item_id] = item.count;
    for (const auto& quest : known.current_quest)
        all.quests.push_back(quest.questId);
    for (const auto& quest : known.quest_status)
        if (quest.status == int(QuestStatusType::Clear)) all.cleared.push_back(quest.questId);
    all.lessons = known.tutorial;
    std::ranges::transform(known.party.at(0).party_style_parameters, all.party.begin(),
                           &PartyStyleParameter::style_id);
    return all.Text();
}

std::string Told(const localserver::PlayerAccount& player) {
    const ClientAPI::ResponceUserInfoData& told = player.info;
    Belongings all = {told.stone.freeStone, told.stone.paidStone, int(told.userData.exp)};
    for (const auto& group : told.dailyQuestUserInfo)
        if (group.groupId == trainings) {
            all.tries = group.tryMaxCnt - group.tryCntDay;
            all.bought = group.recoverCntDay;
        }
    for (const auto& item : told.possessionItemList)
        all.items[item.itemId] = item.itemNum;
    for (const auto& quest : told.currentQuestList)
        all.quests.push_back(quest.questId);
    for (const auto& quest : told.questStatusList)
        if (quest.status == int(QuestStatusType::Clear)) all.cleared.push_back(quest.questId);
    all.lessons = told.tutorialFlagList;
    for (const auto& member : told.partyList.at(0).detailList)
        all.party.at(size_t(member.partyIndex)) = member.styleId;
    return all.Text();
}

// What leads on from one screen; null while that isn't there.
using Button = const CustomButton*;

template <class Window> Window* Shown() {
    auto* window = Game::Find<Window>();
    return window && !window->IsOpening() && !window->IsClosing() ? window : nullptr;
}
template <auto button> Button AtHome() {
    const auto* home = Game::Find<HomeScene>();
    return home && home->IsIdle() ? (home->*button).Get() : nullptr;
}
template <auto button> Button OfTraining() {
    const auto* list = Shown<DailyQuestDifficultyList>();
    return list ? ((*list->_details).*button).Get() : nullptr;
}
Button AllSkips() {
    const auto* list = Shown<DailyQuestDifficultyList>();
    return list && list->_details->GetSkipCount() == 0 ? list->_details->_skipCountButtons->_maxButton.Get()
                                                       : nullptr;
}
Button Trainings() {
    return Shown<DailyQuestList>() ? Game::Find<DailyQuestListCellViewInfo>()->_button.Get() : nullptr;
}
Button DailyQuests() {
    const auto* menu = Shown<HomeContentMenu>();
    return menu ? menu->_content_list_button_cell_list.at(0)->_content_badge_button.Get() : nullptr;
}
Button StartWithParty() {
    const auto* party = Game::Find<PartyMenuScene>();
    return party ? party->_dailyQuestStartButton.Get() : nullptr;
}
Button OtherLeader() {
    const auto* party = Game::Find<PartyMenuScene>();
    return party && !party->_styles.empty() ? party->_styles.back()->Button().Get() : nullptr;
}
Button FirstScene() {
    const auto* menu = Game::Find<QuestMenuScene>();
    const bool is_there = menu && menu->_pages->interactable && menu->freeSceneSelectContent->ActiveSelf();
    return is_there ? menu->freeSceneScrollView->GetCellView(0)->_cell_button.Get() : nullptr;
}
Button BeginScene() {
    const auto* window = Shown<MainQuestSelectWindow>();
    return window ? window->_ok_button.Get() : nullptr;
}
Button GoToQuestPlace() {
    const auto* menu = Game::Find<QuestListMenuScene>();
    return menu ? menu->_info_window->_move_button.Get() : nullptr;
}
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
template <int quest> bool Plays() {
    return GameDataAccessor::instance()->game->quest_id == quest && IsInField();
}

struct Errand {
    const char* name;
    // The player presses the first of these that is there.
    std::vector<Button (*)()> way;
    bool (*is_done)();
    // He has not had it yet.
    TipsType lesson{};
    bool is_new_day = false;
};

constexpr auto toContent = &AtHome<&HomeScene::_contentButton>;
const Errand errands[] = {
    {"receives the day's bonus",
     {},
     [] {
         return Game::Find<HomeScene>() && Game::Find<HomeScene>()->IsIdle() &&
                PlayerData().last_login_time > 0;
     },
     {},
     true},
    {"looks into the side menu",
     {&AtHome<&HomeScene::_subMenuButton>},
     [] { return Shown<HomeSubMenu>() != nullptr; }},
    {"learns of the daily quests",
     {&DailyQuests, toContent},
     [] { return GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialDailyQuestEnd); },
     TipsType::TutorialDailyQuestEnd},
    {"reads tips",
     {&DailyQuests, toContent},
     [] { return GameDataAccessor::instance()->IsEndTutorial(TipsType::DailyQuestMenu); },
     TipsType::DailyQuestMenu},
    {"buys a try",
     {&OfTraining<&DailyQuestDifficultyDetails::_buybutton>, &Trainings, &DailyQuests, toContent},
     [] { return PlayerData().free_stone < 70; }},
    {"skips fights",
     {&AllSkips, &OfTraining<&DailyQuestDifficultyDetails::_skipButton>, &Trainings, &DailyQuests, toContent},
     [] { return SystemUtility::GetItemNum(GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET) < 5; }},
    {"forms his party",
     {&OtherLeader, &AtHome<&HomeScene::_partyButton>, &AtHome<&HomeScene::_partyUpgradeButton>},
     [] { return PlayerData().party.at(0).party_style_parameters.at(0).style_id != 1001; }},
    {"begins a daily quest",
     {&StartWithParty, &OfTraining<&DailyQuestDifficultyDetails::_decideButton>, &Trainings, &DailyQuests,
      toContent},
     &Plays<30001>},
    {"begins a scene of the story",
     {&BeginScene, &FirstScene, &AtHome<&HomeScene::_mainStoryButton>},
     &Plays<1002>},
    {"goes to a quest's place", {&GoToQuestPlace, &AtHome<&HomeScene::_questListButton>}, &IsInField},
    {"goes for a walk", {&AtHome<&HomeScene::_storyContinuationButton>}, &IsInField},
};

enum class Mishap { None, Unheard, Unanswered, Refused, Late, Hurry };
ENUM_NAMES(Mishap, None, Unheard, Unanswered, Refused, Late, Hurry)

struct Request {
    const char* path;
    // A refusal after which the player is where he was.
    const char* refusal;
};
constexpr Request requests[] = {
    {"/gacha/list", "11033"},      {"/user/login", "11033"},         {"/user/getBadge", "11033"},
    {"/shop/list", "11033"},       {"/mission/list", "11033"},       {"/user/tutorial/finish", "11033"},
    {"/quest/main/start", "1002"}, {"/quest/fieldmove", "1002"},     {"/quest/daily/start", "1002"},
    {"/quest/daily/skip", "1002"}, {"/quest/daily/recover", "1002"}, {"/party/changeMember", "1002"}};

// Somebody at home who knows what he wants, whatever happens to his requests.
struct Visit : HomeComing {
    explicit Visit(engine::EngineOptions options = {});

    void Begin(const Errand& errand, Mishap what);
    bool Finish(const Errand& errand) {
        const auto look = [&] {
            Look(errand);
            return errand.is_done();
        };
        return game.Until(look, 20);
    }
    // With the back key alone.
    bool ComesHome();
    // What the errand has brought, as the server says.
    std::string Result() const { return fmt::format("{} {}", Told(player), player.rewards.presents.size()); }

private:
    void Disturb();
    void Look(const Errand& errand);
    Button Choose(const Errand& errand) const;
    void PressAnything(glm::vec2 place);

    localserver::PlayerAccount kept_;
    Mishap mishap_{};
    // How often he may still press what leads nowhere, so that he arrives in the end.
    int whims_ = 0;
    int waits_ = 0, presses_ = 0;
};

Visit::Visit(engine::EngineOptions options) : HomeComing(std::move(options)) {
    UseFieldContent();
    UseMasterContent({"FieldMaster", "QuestEventObjectMaster", "FieldGenerateIdMaster", "SubQuestMaster",
                      "FreeModeStartingMaster", "ShopItemMaster", "ShopTypeMaster", "TipsMaster",
                      "ChallengeMaster", "ChallengeGroupMaster"});
    PrepareDailyQuests(game);
    HasBeenHere();
    for (TipsType lesson : {TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd,
                            TipsType::TutorialFreeModeEnd, TipsType::QuestListMenu})
        player.info.tutorialFlagList.push_back(int(lesson));
    player.info.currentQuestList = {{20002, int(QuestTypes::Sub), 2, 0}};
    player.info.dailyQuestUserInfo.at(0).tryCntDay = 1;
    player.rewards.presents.clear();
    kept_ = player;
}

void Visit::Begin(const Errand& errand, Mishap what) {
    game.Until([] { return !ClientAPI::ClientAPIManager::instance()->isRequestExist(); });
    player = kept_;
    std::erase(player.info.tutorialFlagList, int(errand.lesson));
    if (errand.is_new_day) --player.rewards.loginDay;
    PlayerData().last_login_time = 0;
    GameDataAccessor::instance()->game->quest_id = 0;
    Refresh(game);
    mishap_ = what;
    whims_ = 12;
    presses_ = 0;
    waits_ = 0;
    Disturb();
    Come();
}

void Visit::Disturb() {
    for (const auto& [path, refusal] : requests) {
        if (mishap_ == Mishap::Unheard) game.server.api.Make({.path = path, .cut = 0, .body = "{}"});
        if (mishap_ == Mishap::Unanswered) game.server.api.Make({.path = path, .cut = 0});
        if (mishap_ == Mishap::Refused) game.server.api.Make({.path = path, .code = refusal});
    }
}

Button Visit::Choose(const Errand& errand) const {
    if (const auto* popup = Beginner::Popup()) {
        const bool leaves = popup->_titleLabel->text == SystemUtility::GetMenuName("END_OF_GAME_POPUP_TITLE");
        return popup->_button2->IsActive() && !leaves ? popup->_button2.Get() : popup->_button1.Get();
    }
    if (const Button news = News()) return news;
    for (const auto& leads_on : errand.way)
        if (const Button button = leads_on(); button && button->IsActiveAndInteractable()) return button;
    return nullptr;
}

void Visit::Look(const Errand& errand) {
    std::unique_lock<std::mutex> held;
    if (mishap_ == Mishap::Late) held = game.server.api.Hold();
    glm::vec2 place = {};
    const Button chosen = CustomButton::InputEnabled() ? Choose(errand) : nullptr;
    if (chosen && chosen->IsActiveAndInteractable()) {
        place = Fingers::MiddleOf(chosen->object());
        waits_ = 0;
        game.fingers.Click(place);
        if (mishap_ == Mishap::Hurry && whims_-- > 0) PressAnything(place);
    } else if (++waits_ > 30 && CustomButton::InputEnabled()) {
        // He is somewhere else.
        waits_ = 0;
        if (auto* other = Game::Find<PlainMenu>()) other->Close();
        PressKey(game, "<Keyboard>/escape");
    }
    game.Frames(3);
    if (mishap_ != Mishap::Late || !ClientAPI::ClientAPIManager::instance()->isRequestExist()) return;
    // At home, questions go on in the background, and each return brings new ones.
    if (Game::Find<MenuSceneBase>() || whims_-- > 0)
        for (int i = 0; i < 4; ++i)
            PressAnything(place);
}

void Visit::PressAnything(glm::vec2 place) {
    static constexpr const char* keys[] = {"<Keyboard>/escape", "<Gamepad>/buttonSouth",
                                           "<Gamepad>/buttonEast", "<Gamepad>/buttonWest",
                                           "<Gamepad>/buttonNorth"};
    game.fingers.Click(place);
    if (const auto* home = Game::Find<HomeScene>(); home && presses_ % 2 == 0)
        game.fingers.Click(presses_ % 4 == 0 ? *home->_questListButton : *home->_mainStoryButton);
    PressKey(game, keys[size_t(presses_++) % std::size(keys)]);
}

bool Visit::ComesHome() {
    if (IsInField()) Come();
    const auto is_there = [&] {
        if (!CustomButton::InputEnabled()) return false;
        const auto* home = Game::Find<HomeScene>();
        const bool asks = ClientAPI::ClientAPIManager::instance()->isRequestExist();
        if (home && home->IsIdle() && !Beginner::Popup()) return !asks;
        const Button other = Choose({});
        other ? game.fingers.Click(*other) : PressKey(game, "<Keyboard>/escape");
        game.Frames(5);
        return false;
    };
    return game.Until(is_there, 20);
}

// Everything works there as it always does.
void CheckHome(Visit& at) {
    REQUIRE(at.ComesHome());
    CHECK(SolvaneActionsAssessor::instance()->GetCurrentControllerData()->GetKey() == "Home");
    CHECK(SoundManager::instance()->GetPlayingInfo().cueName == "sv_bgm_home");
    PressKey(at.game, "<Keyboard>/escape");
    CHECK(at.game.Opened<CommonWindow>()._titleLabel->text ==
          SystemUtility::GetMenuName("END_OF_GAME_POPUP_TITLE"));
}

void RunErrands(Mishap mishap) {
    Visit at;
    for (const Errand& errand : errands) {
        CAPTURE(errand.name);
        at.Begin(errand, Mishap::None);
        REQUIRE(at.Finish(errand));
        const std::string wanted = at.Result();
        at.Begin(errand, mishap);
        REQUIRE(at.Finish(errand));
        at.game.server.api.Calm();
        CHECK(at.Result() == wanted);
        at.game.Until([&] { return Known() == Told(at.player); }, 3);
        CHECK(Known() == Told(at.player));
        CheckHome(at);
    }
}

}

TEST_CASE("HT no trouble") { RunErrands(Mishap::None); }
TEST_CASE("HT unheard") { RunErrands(Mishap::Unheard); }
TEST_CASE("HT unanswered") { RunErrands(Mishap::Unanswered); }
TEST_CASE("HT refused") { RunErrands(Mishap::Refused); }
TEST_CASE("HT late") { RunErrands(Mishap::Late); }
TEST_CASE("HT hurry") { RunErrands(Mishap::Hurry); }
