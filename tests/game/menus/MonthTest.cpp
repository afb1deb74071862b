#include <malloc.h>

#include "engine/ui/Canvas.h"
#include "engine/ui/TextInput.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/arena/ArenaMenuScene.h"
#include "game/menus/arena/ArenaMenuTop.h"
#include "game/menus/arena/ArenaTicketSelectTop.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestDifficultyList.h"
#include "game/menus/daily/DailyQuestList.h"
#include "game/menus/equipment/EquipMenuScene.h"
#include "game/menus/equipment/upgrade/EquipUpgrade.h"
#include "game/menus/equipment/upgrade/EquipUpgradeMenuScene.h"
#include "game/menus/gacha/GachaMenuScene.h"
#include "game/menus/gacha/GachaResultUI.h"
#include "game/menus/gacha/GachaWidgets.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/menus/growth/CharacterPanels.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/growth/CharacterUpgradeMenuScene.h"
#include "game/menus/home/ContentEventSelectPopup.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeScene.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/menus/party/PartyMemberSelect.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/menus/quest/QuestListMenuScene.h"
#include "game/menus/quest/QuestMenuScene.h"
#include "game/menus/rewards/InventoryMenuScene.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/menus/rewards/PresentMenuScene.h"
#include "game/menus/rewards/SerialCodeMenuScene.h"
#include "game/menus/shop/GemShopMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/menus/social/FriendMenuScene.h"
#include "game/menus/social/GalleryMenuScene.h"
#include "game/menus/social/ProfileMenuFavoriteStyleChange.h"
#include "game/menus/social/ProfileMenuScene.h"
#include "game/menus/styles/CostumeMenuScene.h"
#include "game/menus/styles/StyleMenuScene.h"
#include "game/menus/styles/StyleUpgradeMenuScene.h"
#include "game/menus/styles/StyleUpgradeMenuSkillScrollView.h"
#include "game/modes/ar/CharacterSelectMenu.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"
#include "game/modes/marathon/EventMarathonAreaInfo.h"
#include "game/modes/marathon/EventMarathonMenuScene.h"
#include "game/modes/marathon/EventMarathonStageInfo.h"
#include "game/modes/team-conflict/EventTeamConflictMenu.h"
#include "game/modes/team-conflict/EventTeamConflictMenuBattlePrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuFinalPrepare.h"
#include "game/modes/team-conflict/EventTeamConflictMenuTop.h"
#include "game/modes/team-conflict/EventTeamConflictOpponentCell.h"
#include "game/modes/union/UnionDecisiveBattleFinalMenu.h"
#include "game/modes/union/UnionDecisiveBattleMenu.h"
#include "game/modes/union/UnionDecisiveBattlePrepareMenu.h"
#include "game/modes/union/UnionDecisiveBattleSelectTeamMenu.h"
#include "game/modes/union/UnionDecisiveBattleTopMenu.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/GameDefine.h"
#include "game/ui/BackButton.h"
#include "game/ui/Badge.h"
#include "game/ui/ChoiceScrollView.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/ItemList.h"
#include "game/ui/StyleIcon.h"
#include "localserver/QuestProgress.h"
#include "tests/support/FirstPlay.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"
#include "tests/support/QuestPlay.h"

using namespace engine;
using namespace solvane;

namespace {

using Button = const CustomButton*;

// Whether a finger could press it now.
bool IsInReach(Button button) {
    if (!button || !button->IsActiveAndInteractable()) return false;
    const auto hits = HitsAt(Fingers::MiddleOf(button->object()));
    return !hits.empty() && hits.front()->object().GetInParents<CustomButton>().Get() == button;
}

template <class> struct PartOf;
template <class Owner_, class Part_> struct PartOf<Ref<Part_> Owner_::*> {
    using Owner = Owner_;
};

// Each in its turn.
Button Next(const std::vector<Button>& buttons) {
    static Global<size_t> turn;
    return buttons.empty() ? nullptr : buttons[(*turn)++ % buttons.size()];
}
Button Reach(const CustomButton& button) { return IsInReach(&button) ? &button : nullptr; }
Button Reach(const ItemListBase& list) {
    std::vector<Button> cells;
    for (int i = 0; i < 12; ++i)
        if (const auto* cell = list.CellAt(i); cell && IsInReach(cell->_button.Get()))
            cells.push_back(cell->_button.Get());
    return Next(cells);
}
template <auto... rest> Button ReachIn(const auto& owner) {
    if constexpr (sizeof...(rest) == 0)
        return Reach(owner);
    else
        return [&]<auto part, auto... others>() -> Button {
            const auto& next = owner.*part;
            return next ? ReachIn<others...>(*next) : nullptr;
        }.template operator()<rest...>();
}
// What a screen has there: `On<&MenuScene::_panel, &Panel::_button>`.
template <auto first, auto... rest> Button On() {
    const auto* owner = Game::Find<typename PartOf<decltype(first)>::Owner>();
    return owner ? ReachIn<first, rest...>(*owner) : nullptr;
}

// Something of a list, and then what is done with it.
template <auto list, auto button> Button Choose() {
    static Global<bool> has_chosen;
    const Button item = *has_chosen ? nullptr : On<list>();
    const Button used = item ? item : On<button>();
    *has_chosen = item != nullptr;
    return used;
}

Button FirstMember() {
    const auto* party = Game::Find<PartyMenuScene>();
    return party ? Reach(*party->_partyMenuMemberInfos.front()->_changeButton) : nullptr;
}
// Of what he may not be able to pay more for.
Button FirstStep() {
    const Button less = On<&CountChangeButtons::_subButton>();
    return less ? nullptr : On<&CountChangeButtons::_addButton>();
}
Button AnySkill() {
    std::vector<Button> skills;
    for (const auto& skill : FindAll<StyleUpgradeSkillCell>())
        if (skill->Skill().CanRise() && IsInReach(skill->_skillButton.Get()))
            skills.push_back(skill->_skillButton.Get());
    return Next(skills);
}

// For who only looks around there.
template <class Menu> Button Leave() {
    const auto* menu = Game::Find<Menu>();
    return menu ? Reach(*menu->_backButton->_button) : nullptr;
}

template <auto button> Button AtHome() {
    const auto* home = Game::Find<HomeScene>();
    return home && home->IsIdle() ? On<button>() : nullptr;
}
template <HomeSubMenu::StateEvent entry> Button InSubMenu() {
    const auto* menu = Game::Find<HomeSubMenu>();
    const Button button = menu ? menu->_stateButtons.at(entry).Get() : nullptr;
    return IsInReach(button) ? button : AtHome<&HomeScene::_subMenuButton>();
}
template <int entry> Button InContents() {
    const auto* menu = Game::Find<HomeContentMenu>();
    const Button button =
        menu ? menu->_content_list_button_cell_list.at(entry)->_content_badge_button.Get() : nullptr;
    return IsInReach(button) ? button : AtHome<&HomeScene::_contentButton>();
}
Button EventButton(std::string_view name) {
    const auto* events = Game::Find<ContentEventSelectPopup>();
    if (!events) return InContents<3>();
    for (const auto& event : events->object().GetAllInChildren<ContentEventSelectBannerItem>())
        if (event->_nameLabel->text == name) return event->_button.Get();
    return nullptr;
}

// What could be pressed, for whoever looks into a failure.
std::string Sight() {
    std::vector<std::string> names = {fmt::format("{}", int(FirstPlay::Place()))};
    for (const auto& button : FindAll<CustomButton>())
        if (IsInReach(button.Get()))
            names.push_back(
                fmt::format("{}/{}", button->object().Parent()->DebugName(), button->object().DebugName()));
    return fmt::format("{}", fmt::join(names, ", "));
}

// Of a character or a style.
constexpr auto levelUp = &On<&CharacterUpgradeMenuLvUpCanvas::_okButton>;
constexpr auto nextLevel =
    &On<&CharacterUpgradeMenuLvUpCanvas::_countChangeButtons, &CountChangeButtons::_addButton>;

// What somebody does on some days.
struct DailyErrand {
    const char* name;
    // What the server is asked for at its end.
    const char* request;
    // He presses the first of these that he can reach. Without any he goes on with the story.
    std::vector<Button (*)()> way;
    int first_day = 2;
};

const std::vector<DailyErrand> errands = {
    {"receives presents",
     "/present/get",
     {&On<&PresentMenuScene::_all_gain_button>, &AtHome<&HomeScene::_presentButton>}},
    {"draws a style",
     "/gacha/draw",
     {&On<&GachaMenuScene::_one_gacha_button, &GachaButton::_button>, &AtHome<&HomeScene::_gachaButton>}},
    {"receives what missions have earned",
     "/challenge/get",
     {&On<&MissionMenuScene::mission_menu_button>, &AtHome<&HomeScene::_missionButton>}},
    {"buys something", "/shop/daily", {&On<&ShopMenuScene::_list>, &AtHome<&HomeScene::_shopButton>}},
    {"strengthens a character",
     "/character/addExp",
     {levelUp, nextLevel,
      &On<&CharacterUpgradeMenuScene::_characterUpgradeMenuLvPanel,
          &CharacterUpgradeMenuLvPanel::_levelUpButton>,
      &AtHome<&HomeScene::_memberButton>, &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"strengthens a style",
     "/style/addExp",
     {levelUp, nextLevel,
      &On<&StyleUpgradeMenuScene::_characterUpgradeMenuLvPanel, &CharacterUpgradeMenuLvPanel::_levelUpButton>,
      &On<&StyleMenuScene::_determination_button>, &AtHome<&HomeScene::_styleButton>,
      &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"wears what suits best",
     "/party/changeEquip",
     {&On<&EquipMenuScene::_resetButton>, &On<&EquipMenuScene::_recommendButton>,
      [] {
          const auto* party = Game::Find<PartyMenuScene>();
          return party ? Reach(*party->_partyMenuMemberInfos.front()->_equipButton) : nullptr;
      },
      &AtHome<&HomeScene::_partyButton>, &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"greets friends",
     "/friend/greeting/send",
     {&On<&FriendMenuScene::_all_button>, &InSubMenu<HomeSubMenu::Friend>}},
    {"looks at memories", "/equipment/getGallery", {&InSubMenu<HomeSubMenu::Gallery>}},
    {"buys gems", "/billing/purchase", {&On<&GemShopMenuScene::_list>, &InSubMenu<HomeSubMenu::GemShop>}},
    {"forms his party",
     "/party/",
     {&Choose<&PartyMemberSelect::_scrollView, &PartyMemberSelect::_changeButton>, &FirstMember,
      &AtHome<&HomeScene::_partyButton>, &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"strengthens equipment",
     "/equipment/levelUp",
     {&Choose<&EquipUpgrade::_materialSelectList, &EquipUpgrade::_upgradeButton>,
      &Choose<&EquipUpgradeMenuScene::_equipUpgradeList, &EquipUpgradeMenuScene::_levelUpgradeButton>,
      &AtHome<&HomeScene::_equipButton>, &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"teaches a skill",
     "/skill/",
     {&On<&AbilityPopup::_okButton>, &FirstStep, &AnySkill, &On<&StyleMenuScene::_determination_button>,
      &AtHome<&HomeScene::_styleButton>, &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"has another favourite",
     "/profile/update/favoriteStyle",
     {&Choose<&ProfileMenuFavoriteStyleChange::_scroll_view, &ProfileMenuFavoriteStyleChange::_change_button>,
      &On<&ProfileMenuScene::_favorite_button>, &InSubMenu<HomeSubMenu::Profile>}},
    {"sells something",
     "/item/sale",
     {&Choose<&InventoryMenuScene::_list, &InventoryMenuScene::_sale_button>,
      &InSubMenu<HomeSubMenu::Inventory>}},
    {"tries a gift code", "/serialcode/use", {&InSubMenu<HomeSubMenu::SerialCode>}},
    {"takes his settings back", "", {&On<&OptionMenuScene::_reset_button>, &InSubMenu<HomeSubMenu::Option>}},
    {"looks at his quests", "", {&Leave<QuestListMenuScene>, &AtHome<&HomeScene::_questListButton>}},
    {"looks at the story",
     "",
     {&On<&QuestMenuScene::_back_button, &BackButton::_button>, &AtHome<&HomeScene::_mainStoryButton>}},
    {"tries clothes on",
     "",
     {&Leave<CostumeMenuScene>, &On<&PartyMemberSelect::_dressUpButton>, &FirstMember,
      &AtHome<&HomeScene::_partyButton>, &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"chooses somebody for a photograph",
     "",
     {&Leave<CharacterSelectMenu>, &InSubMenu<HomeSubMenu::AugmentedReality>}},
    {"walks through the town", "/quest/fieldmove", {&AtHome<&HomeScene::_storyContinuationButton>}},
    {"skips daily quests",
     "/quest/daily/skip",
     {[] {
          const auto* quests = Game::Find<DailyQuestDifficultyList>();
          return quests && quests->_details->GetSkipCount() == 0
                     ? Reach(*quests->_details->_skipCountButtons->_addButton)
                     : nullptr;
      },
      &On<&DailyQuestDifficultyList::_details, &DailyQuestDifficultyDetails::_skipButton>,
      &On<&DailyQuestListCellViewInfo::_button>, &InContents<0>},
     14},
    {"plays a co-op quest alone",
     "/coop/end",
     {&On<&CreateTeamMain::gamestart_button>, &On<&StageSelectMain::stage_list>,
      &On<&MenuTopMain::solo_play_button>, [] { return EventButton("協力プレイ"); }}},
    {"wins a daily quest",
     "/quest/daily/end",
     {&On<&PartyMenuScene::_dailyQuestStartButton>,
      &On<&DailyQuestDifficultyList::_details, &DailyQuestDifficultyDetails::_decideButton>,
      &On<&DailyQuestListCellViewInfo::_button>, &InContents<0>}},
    {"wins a battle of the season",
     "/teamStruggle/endBattle",
     {&On<&EventTeamConflictMenuFinalPrepare::_battleStartButton>,
      &On<&EventTeamConflictOpponentCell::_button>, &On<&EventTeamConflictMenuTop::_perpationButton>,
      &InContents<1>}},
    {"makes a ticket", "/arena/createTicket", {&On<&ArenaMenuTop::_createButton>, &InContents<2>}},
    {"wins in the arena",
     "/arena/endBattle",
     {&On<&PartyMenuScene::_dailyQuestStartButton>,
      [] {
          const auto* tickets = Game::Find<ArenaTicketSelectTop>();
          return tickets ? Reach(*tickets->_arenaTicketInfoViewButton->_buttons.at(0).button) : nullptr;
      },
      &On<&ArenaMenuTop::_selectButton>, &InContents<2>},
     10},
    {"fights at the festival",
     "/event/battle/endBattle",
     {&On<&PartyMenuScene::_dailyQuestStartButton>, &On<&EventMarathonAreaInfo::_startButton>,
      &On<&EventMarathonStageInfo::_eventMarathonAreaList>, [] { return EventButton("桜町祭り"); }}},
    {"fights for a union",
     "/event/unionStruggle/endBattle",
     {&On<&UnionDecisiveBattleFinalMenu::_startButton>, &On<&UnionDecisiveBattlePrepareMenu::_scroller>,
      &On<&UnionDecisiveBattleSelectTeamMenu::_OkButton>, &On<&EventFullStruggleTeamSelectCell::_themeButton>,
      &On<&UnionDecisiveBattleTopMenu::_teamStruggleButton>, [] { return EventButton("連合決戦"); }}}};

// Each comes so often, in days.
constexpr int every = 9, days = 30;
constexpr int64_t night = 24 * 60 * 60 * 1000;

// What becomes of an errand's request.
enum class Trouble { None, Unheard, Unanswered };

// By the whole program, in bytes.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));
int64_t Allocated() {
    if (__sanitizer_get_current_allocated_bytes) return int64_t(__sanitizer_get_current_allocated_bytes());
    const struct mallinfo2 info = mallinfo2();
    return int64_t(info.uordblks + info.hblkhd);
}

// He plays as he likes, and each day a few errands are due.
struct MonthPlayer : FirstPlay {
    MonthPlayer(const KeptFolder& folder, int day) : FirstPlay({.dataFolder = folder.path}) {
        // The server has the seasons of this year.
        const bool is_late = JapanTime(localserver::NowMilliseconds()).Month() > 6;
        server.api.ahead = (is_late ? day - days : day) * night;
    }

    LoggedErrors errors;
    const DailyErrand* errand = nullptr;
    int waits = 0;
    // He has pressed the first button on its way.
    bool is_at_end = false;

    localserver::PlayerAccount& Account() { return server.accounts.All().back(); }
    static bool IsAsking() { return ClientAPI::ClientAPIManager::instance()->isRequestExist(); }
    static bool IsHome() {
        const auto* home = Find<HomeScene>();
        return home && home->IsIdle() && CustomButton::InputEnabled() && !Popup() && !WayOn() && !IsAsking();
    }
    void Act() override;
    void GoOn() override;
    Button Wish() override;
    void ComeHome();
    void BeginStory();
    // An apology of the makers, for all that he does.
    void SendPresents();
    void Run(const DailyErrand& due, Trouble trouble);
    // He ends the program while the server does it.
    void BreakOff(const DailyErrand& due);
    // The program runs on meanwhile.
    void Sleep();
    void CompareWithServer();

private:
    void Pursue(const DailyErrand& due, FunctionRef<bool()> is_done);
    void Fight();
    void WalkHome();
};

void MonthPlayer::Fight() {
    if (const auto* event = Find<EventQuestBattleUI>()) event->timer_ui->SetAdditionalTimerCount(-1000);
    const auto battle = BattleManager::instance();
    // Nobody steers there, or others would have to hear of each blow.
    const bool looks_on = Place() != SceneManager::Scene::MAIN || MultiManager::instance()->GetRoom();
    if (!looks_on) return PlayQuest(*this, 0);
    for (const auto& enemy : battle->GetGroupControllerList(ObjectGroup::Enemy)) {
        if (enemy->GetBattleParameter()->IsDead()) continue;
        enemy->GetBattleParameter()->current_hp_gauge = 1;
        enemy->ReceiveCurrentHPCalculation(1000000, 0);
    }
}

void MonthPlayer::Act() {
    // Nothing yet, or as many as he has.
    const auto* popup = Popup();
    if (popup && !popup->_button2->IsActiveAndInteractable())
        if (const Button more = On<&CountChangeButtons::_addButton>()) return fingers.Click(*more);
    if (const auto* birth = Find<GemShopAgePopup>()) birth->_field->SetText("199004");
    if (const auto* code = Find<SerialCodeInputPopup>()) code->_input_field->SetText("GREATA");
    FirstPlay::Act();
}

Button MonthPlayer::Wish() {
    const auto* members = errand ? nullptr : Find<PartyMemberSelect>();
    if (members) return Reach(*members->_backButton->_button);
    if (errand)
        for (const auto& leads_on : errand->way)
            if (const Button button = leads_on()) {
                waits = 0;
                is_at_end = &leads_on == &errand->way.front();
                return button;
            }
    return nullptr;
}

void MonthPlayer::GoOn() {
    if (errand && errand->way.empty()) return FirstPlay::GoOn();
    const auto battle = BattleManager::instance();
    if (battle && battle->IsBattleState()) return Fight();
    if (const Button result = On<&TeamConflictBattleResultUI::next_button>()) return fingers.Click(*result);
    const int quest = GameDataAccessor::instance()->game->quest_id;
    if (Place() == SceneManager::Scene::MAIN && errand && quest) return PlayQuest(*this, quest);
    if (!errand || ++waits > 20) WalkHome();
}

// Or back from where his errand doesn't lead on.
void MonthPlayer::WalkHome() {
    waits = 0;
    if (const auto* home = Find<HomeScene>(); home && home->IsIdle()) return;
    const auto hud = PlayerUI::instance();
    if (Place() == SceneManager::Scene::MAIN && hud && hud->buttons->home->IsActiveAndInteractable())
        fingers.Click(*hud->buttons->home);
    else
        PressKey(*this, "<Keyboard>/escape");
}

void MonthPlayer::ComeHome() {
    errand = nullptr;
    const bool is_home = PlayUntil([] { return IsHome(); });
    REQUIRE_MESSAGE(is_home, "he sees ", Sight());
}

void MonthPlayer::Pursue(const DailyErrand& due, FunctionRef<bool()> is_done) {
    errand = &due;
    is_at_end = false;
    CHECK_MESSAGE(PlayUntil([&] { return is_done(); }, 400), due.name, ": he sees ", Sight());
}

void MonthPlayer::Run(const DailyErrand& due, Trouble trouble) {
    const size_t asked = server.api.CountAsked(due.request);
    if (trouble != Trouble::None && *due.request)
        server.api.Make({.path = due.request, .cut = 0, .body = trouble == Trouble::Unheard ? "{}" : ""});
    Pursue(due, [&] {
        return !IsAsking() && (*due.request ? server.api.CountAsked(due.request) > asked : is_at_end);
    });
    server.api.Calm();
    ComeHome();
}

void MonthPlayer::BreakOff(const DailyErrand& due) {
    const size_t asked = server.api.CountAsked(due.request);
    Pursue(due, [&] { return server.api.CountAsked(due.request) > asked; });
    server.accounts.Save();
}

void MonthPlayer::BeginStory() {
    const DailyErrand story{"the first two chapters", "", {}};
    errand = &story;
    REQUIRE(
        PlayUntil([&] { return !server.accounts.All().empty() && localserver::IsCleared(Account(), 2001); }));
    ComeHome();
}

void MonthPlayer::SendPresents() {
    for (const auto [type, id, count] :
         {std::tuple(ItemType::Experience, GameDefine::ITEM_CHARACTER_EXP, 900000),
          {ItemType::Experience, GameDefine::ITEM_STYLE_EXP, 900000},
          {ItemType::Currency, GameDefine::ITEM_MONEY, 900000},
          {ItemType::Stone, GameDefine::ITEM_FREE_GEM, 9000},
          {ItemType::SkillAbilityUpgrade, 14000001, 900},
          {ItemType::SkillAbilityUpgrade, 14000002, 900},
          {ItemType::EquipUpgrade, 16000001, 900},
          {ItemType::Equip, 102001, 9},
          {ItemType::QuestSkipTicket, GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, 90}})
        Account().rewards.Send({int(type), id, count}, localserver::PresentSource::Apology);
}

void MonthPlayer::Sleep() {
    server.api.ahead += night;
    PlayerData().SetResLoginUtcTime(PlayerData().GetNowTime() + night);
    // The new day's tries and points: menus ask for them when they open.
    Refresh(*this);
}

void MonthPlayer::CompareWithServer() {
    std::stringstream had(Possessions());
    Refresh(*this);
    std::stringstream has(Possessions());
    for (std::string here, there; std::getline(had, here) && std::getline(has, there);)
        CHECK(here == there);
    replies.clear();
    CHECK(fmt::format("{}", fmt::join(std::exchange(errors.texts, {}), "\n")) == "");
}

}

TEST_CASE("after a month game and server agree on all that the player owns") {
    // Once he has been everywhere, it runs on for two weeks.
    const std::set<int> ends = {2, 4, 6, 9, 12, 28};
    KeptFolder folder;
    std::optional<MonthPlayer> player;
    std::vector<double> memory(days + 1);
    for (int day = 1; day <= days; ++day) {
        CAPTURE(day);
        player ? player->Sleep() : void(player.emplace(folder, day));
        day == 1 ? player->BeginStory() : player->ComeHome();
        if (day % every == 1) player->SendPresents();
        std::vector<const DailyErrand*> due;
        for (size_t i = 0; i < errands.size(); ++i)
            if ((int(i) + day) % every == 0 && day >= errands[i].first_day) due.push_back(&errands[i]);
        for (const DailyErrand* errand : due)
            player->Run(*errand, Trouble(day % 3));
        player->CompareWithServer();
        memory[size_t(day)] = double(Allocated());
        if (!ends.contains(day)) continue;
        player->BreakOff(*due.back());
        player.reset();
    }
    // On the second day of a program, and while one goes on.
    CHECK(memory[days] < 1.1 * memory[2]);
    CHECK(memory[28] < 1.05 * memory[21]);
}
