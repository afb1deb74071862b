/*
 * Plays errands through the game's own menus, by pressing the buttons that a player could press.
 * An errand is a list of functions that each return a button or null, ordered from the last step
 * back to the first. `Wish` asks them in that order and returns the first button found, so the
 * same list works from whichever menu is open. When no button is found, `PlayOn` fights, plays a
 * quest or waits, and in the end steps back towards the home screen. With `errand` set to null,
 * the same methods only lead home.
 */
#include "tests/support/Errands.h"

#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextInput.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "game/battle/ui/EventQuestResultPopup.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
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
#include "game/modes/team-editor/EventTeamConflictMenuPartyMemberSelect.h"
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
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"
#include "tests/support/QuestPlay.h"

using namespace engine;
using namespace solvane;

using Goal = const CustomButton*;

// A button counts only if a touch on its middle would hit it: the middle must be on the screen,
// and nothing may cover it. The front hit may be a label or picture inside the button, so the
// comparison uses the button among its parents. Null is allowed and gives false.
bool ErrandPlayer::IsInReach(Goal button) {
    if (!button || !button->IsActiveAndInteractable()) return false;
    const glm::vec2 middle = Fingers::MiddleOf(button->object());
    const auto hits = HitsAt(middle);
    return Box{{0, 0}, GraphicsDevice::Size()}.Contains(middle) && !hits.empty() &&
           hits.front()->object().GetInParents<CustomButton>().Get() == button;
}

namespace {

bool IsInReach(Goal button) { return ErrandPlayer::IsInReach(button); }

// Takes the owner's type from a pointer to a member, so that `On` can find the menu without being
// told its class. It matches only members of type `Ref`.
template <class> struct PartOf;
template <class Owner_, class Part_> struct PartOf<Ref<Part_> Owner_::*> {
    using Owner = Owner_;
};

// Returns the next button at each call, so that the player presses all of them in turn.
Goal Next(const std::vector<Goal>& buttons) {
    // All callers share this counter. With three buttons, the counts 0, 1, 2 and 3 choose the
    // first, second, third and first again. An empty list doesn't advance it.
    static RunLocal<size_t> turn;
    return buttons.empty() ? nullptr : buttons[(*turn)++ % buttons.size()];
}
Goal Reach(const CustomButton& button) { return IsInReach(&button) ? &button : nullptr; }
Goal Reach(const ItemListBase& list) {
    std::vector<Goal> cells;
    // Looks at the first 12 cells only. Cells that don't exist, or that are scrolled away or
    // covered, are left out.
    for (int i = 0; i < 12; ++i)
        if (const auto* cell = list.CellAt(i); cell && IsInReach(cell->_button.Get()))
            cells.push_back(cell->_button.Get());
    return Next(cells);
}
// Follows one member per call until none is left, then lets the matching overload of `Reach`
// decide. For a panel and its button, the first call goes from the menu to the panel, the second
// from the panel to the button, and the third tests the button.
template <auto... rest> Goal ReachIn(const auto& owner) {
    if constexpr (sizeof...(rest) == 0)
        return Reach(owner);
    else
        return [&]<auto part, auto... others>() -> Goal {
            // A reference that is still empty ends the search with null, so a menu that is only
            // partly built is no error.
            const auto& next = owner.*part;
            return next ? ReachIn<others...>(*next) : nullptr;
        }.template operator()<rest...>();
}
// Starts at an open menu and follows the members, as in `On<&MenuScene::_panel, &Panel::_button>()`. Returns
// the button that the last member refers to, or null if it can't be pressed. For a list, returns one of the
// cells.
template <auto first, auto... rest> Goal On() {
    const auto* owner = Game::Find<typename PartOf<decltype(first)>::Owner>();
    return owner ? ReachIn<first, rest...>(*owner) : nullptr;
}

// Returns an item of the list first, and on the next call the button that uses the chosen item.
template <auto list, auto button> Goal Choose() {
    // Each pair of list and button has its own flag. The first call returns a cell and sets the
    // flag; the second skips the list, returns the button and clears the flag. If the list offers
    // no cell, the button is tried at once. If the button can't be pressed on its turn, the result
    // is null and the next call chooses a cell again.
    static RunLocal<bool> has_chosen;
    const Goal item = *has_chosen ? nullptr : On<list>();
    const Goal used = item ? item : On<button>();
    *has_chosen = item != nullptr;
    return used;
}

// Returns the button that exchanges the first member of the party, or null while the party menu is
// closed.
Goal FirstMember() {
    const auto* party = Game::Find<PartyMenuScene>();
    return party ? Reach(*party->_partyMenuMemberInfos.front()->_changeButton) : nullptr;
}
// Returns the plus button of a count until the count has been raised once, then null. The player may be
// unable to pay for a higher count.
Goal FirstStep() {
    // The minus button can be pressed only after the count has been raised.
    const Goal less = On<&CountChangeButtons::_subButton>();
    return less ? nullptr : On<&CountChangeButtons::_addButton>();
}
Goal AnySkill() {
    std::vector<Goal> skills;
    // Skills that can't rise are left out. The others take turns, so the player doesn't get stuck
    // on one that he can't pay for.
    for (const auto& skill : FindAll<StyleUpgradeSkillCell>())
        if (skill->Skill().CanRise() && IsInReach(skill->_skillButton.Get()))
            skills.push_back(skill->_skillButton.Get());
    return Next(skills);
}

// Returns the menu's back button, or null if the menu isn't open. In errands such as "looks at his quests",
// the player only opens a menu and closes it with this button.
template <class Menu> Goal BackButtonOf() {
    const auto* menu = Game::Find<Menu>();
    return menu ? Reach(*menu->_backButton->_button) : nullptr;
}

// Waits for the home screen to be idle, so that nothing is pressed while it is still changing.
template <auto button> Goal AtHome() {
    const auto* home = Game::Find<HomeScene>();
    return home && home->IsIdle() ? On<button>() : nullptr;
}
// Covers two presses with one step of an errand: while the entry is out of reach, it returns the
// home button that opens the sub-menu, and after that the entry itself.
template <HomeSubMenu::StateEvent entry> Goal InSubMenu() {
    const auto* menu = Game::Find<HomeSubMenu>();
    const Goal button = menu ? menu->_stateButtons.at(entry).Get() : nullptr;
    return IsInReach(button) ? button : AtHome<&HomeScene::_subMenuButton>();
}
// Works like `InSubMenu`, but for the menu of contents, where `entry` is the index of the cell.
template <int entry> Goal InContents() {
    const auto* menu = Game::Find<HomeContentMenu>();
    const Goal button =
        menu ? menu->_content_list_button_cell_list.at(entry)->_content_badge_button.Get() : nullptr;
    return IsInReach(button) ? button : AtHome<&HomeScene::_contentButton>();
}
// Opens the list of events through entry 3 of the contents, then finds the banner by the name it
// shows. Null if the list is open but has no such banner.
Goal EventButton(std::string_view name) {
    const auto* events = Game::Find<ContentEventSelectPopup>();
    if (!events) return InContents<3>();
    for (const auto& event : events->object().GetAllInChildren<ContentEventSelectBannerItem>())
        if (event->_nameLabel->text == name) return event->_button.Get();
    return nullptr;
}

// The menus for characters and for styles both have these buttons.
constexpr auto levelUp = &On<&CharacterUpgradeMenuLvUpCanvas::_okButton>;
// Raises the level by one. Errands list it after `levelUp`, so it is pressed only while the level
// can't be confirmed yet.
constexpr auto nextLevel =
    &On<&CharacterUpgradeMenuLvUpCanvas::_countChangeButtons, &CountChangeButtons::_addButton>;

// Whether an event is open, and stays open for another hour, which is long enough to play the event. False
// while the master tables are missing.
template <class Row> bool GoesOn(const Row& row) {
    if (!row) return false;
    // All times are in milliseconds, and an hour is 3600000. An event that closes in 30 minutes
    // gives false, although it is still open.
    const int64_t now = GameNowMilliseconds(), hour = 60 * 60 * 1000;
    return ReadEpoch(row->openDate) < now && now + hour < ReadEpoch(row->closeDate);
}
// Whether a contest of the unions is open, and stays open long enough for a battle.
bool HasUnionBattles() {
    // One open contest among the groups 1 to 3 is enough.
    return std::ranges::any_of(std::array{1, 2, 3}, [](int group) {
        return GoesOn(MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterData(group));
    });
}
// Whether a season of team conflicts is open, and stays open long enough for a battle.
bool HasSeason() {
    const auto master = MasterDataAccessor::instance();
    const int64_t now = GameNowMilliseconds(), hour = 60 * 60 * 1000;
    // Asks for the season at two moments, now and an hour later, and needs one at both.
    return master->GetTeamStruggleMasterDataByDate(now) &&
           master->GetTeamStruggleMasterDataByDate(now + hour);
}
// Pairs the id of a schedule with the name on the event's banner. `EventButton` compares the whole
// name, so it must match the label exactly.
constexpr std::pair<int, const char*> marathons[] = {{1, "桜町祭り"}, {3, "港の大掃除"}};
// The name of the marathon event that is open, and stays open long enough to play. Empty if there is none.
std::string_view PresentMarathon() {
    // If several marathons are open, the first in the table wins.
    for (const auto& [schedule, name] : marathons)
        if (GoesOn(MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(schedule))) return name;
    return {};
}

// Each entry has a name, a request path, which is empty for some errands, and the way, with the
// last step first. Some also have a number and a test of whether the errand is possible now. For
// "receives presents", the home button is pressed first, because the button for receiving isn't
// there yet; once the menu is open, the button for receiving comes first in the list and wins. A
// new step must therefore stand before the steps that lead to it.
const std::vector<DailyErrand> dailyErrands = {
    {"receives presents",
     "/present/get",
     {&On<&PresentMenuScene::_all_gain_button>, &AtHome<&HomeScene::_presentButton>}},
    {"draws a style",
     "/gacha/draw",
     {&On<&GachaMenuScene::_one_gacha_button, &GachaButton::_button>,
      &On<&GachaMenuScene::_ten_gacha_button, &GachaButton::_button>, &AtHome<&HomeScene::_gachaButton>}},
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
          // Opens the equipment of the first member. Once that menu is open, the two steps above
          // take over.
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
    {"looks at his quests", "", {&BackButtonOf<QuestListMenuScene>, &AtHome<&HomeScene::_questListButton>}},
    {"looks at the story",
     "",
     {&On<&QuestMenuScene::_back_button, &BackButton::_button>, &AtHome<&HomeScene::_mainStoryButton>}},
    {"tries clothes on",
     "",
     {&BackButtonOf<CostumeMenuScene>, &On<&PartyMemberSelect::_dressUpButton>, &FirstMember,
      &AtHome<&HomeScene::_partyButton>, &AtHome<&HomeScene::_partyUpgradeButton>}},
    {"chooses somebody for a photograph",
     "",
     {&BackButtonOf<CharacterSelectMenu>, &InSubMenu<HomeSubMenu::AugmentedReality>}},
    {"walks through the town", "/quest/fieldmove", {&AtHome<&HomeScene::_storyContinuationButton>}},
    {"skips daily quests",
     "/quest/daily/skip",
     {[] {
          // Raises the number of skips from 0 to 1. After that it returns null, so that the next
          // step, the skip button, gets its turn.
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
      &InContents<1>},
     2,
     &HasSeason},
    {"makes a ticket", "/arena/createTicket", {&On<&ArenaMenuTop::_createButton>, &InContents<2>}},
    {"wins in the arena",
     "/arena/endBattle",
     {&On<&PartyMenuScene::_dailyQuestStartButton>,
      [] {
          // Chooses the first ticket on the page, and returns null while the page isn't open.
          const auto* tickets = Game::Find<ArenaTicketSelectTop>();
          return tickets ? Reach(*tickets->_arenaTicketInfoViewButton->_buttons.at(0).button) : nullptr;
      },
      &On<&ArenaMenuTop::_selectButton>, &InContents<2>},
     10},
    {"fights in a marathon",
     "/event/battle/endBattle",
     {&On<&PartyMenuScene::_dailyQuestStartButton>, &On<&EventMarathonAreaInfo::_startButton>,
      &On<&EventMarathonStageInfo::_eventMarathonAreaList>, [] { return EventButton(PresentMarathon()); }},
     2,
     [] { return !PresentMarathon().empty(); }},
    {"fights for a union",
     "/event/unionStruggle/endBattle",
     {&On<&UnionDecisiveBattleFinalMenu::_startButton>, &On<&UnionDecisiveBattlePrepareMenu::_scroller>,
      &On<&UnionDecisiveBattleSelectTeamMenu::_OkButton>, &On<&EventFullStruggleTeamSelectCell::_themeButton>,
      &On<&UnionDecisiveBattleTopMenu::_teamStruggleButton>, [] { return EventButton("連合決戦"); }},
     2,
     &HasUnionBattles}};

}

// Finds a window whose first button leads to the title screen ("タイトルへ") or to the store ("ストアへ").
// The label must match exactly, and windows without a label on that button are passed over.
Goal ErrandPlayer::WayOut() {
    for (const auto& window : FindAll<CommonWindow>()) {
        const auto text = window->_button1->object().GetInChildren<Label>();
        const bool leads_out = text && (text->text == "タイトルへ" || text->text == "ストアへ");
        if (leads_out && IsInReach(window->_button1.Get())) return window->_button1.Get();
    }
    return nullptr;
}

// Lists in one line what could be holding the player up: progress, disabled buttons, running
// events, a moving HUD, a story, and the buttons in reach.
std::string ErrandPlayer::DescribeScreen() {
    std::vector<std::string> names = {DescribeProgress()};
    if (!CustomButton::InputEnabled()) names.push_back("all buttons are disabled");
    if (const auto events = EventManager::instance())
        events->IsAny([&](const IEvent& event) {
            // The callback returns false so that `IsAny` goes on to the next event and all of them
            // are listed.
            names.push_back(ClassName(event));
            return false;
        });
    if (const auto hud = PlayerUI::instance(); hud && !hud->visibility->IsWaiting())
        names.push_back("the HUD is moving");
    if (AdventureManager::instance()) names.push_back("a story");
    for (const auto& button : FindAll<CustomButton>()) {
        // The parent's name is added because many buttons may share the same name.
        const SceneObject* parent = button->object().Parent();
        if (IsInReach(button.Get()))
            names.push_back(
                fmt::format("{}/{}", parent ? parent->DebugName() : "", button->object().DebugName()));
    }
    return fmt::format("{}", fmt::join(names, ", "));
}

bool ErrandPlayer::IsAsking() { return ClientAPI::ClientAPIManager::instance()->isRequestExist(); }

bool ErrandPlayer::IsHome() {
    const auto* home = Find<HomeScene>();
    // Being on the home screen isn't enough: a pop-up, a way on or a request that is still running
    // could take the player away again or swallow the next press.
    return home && home->IsIdle() && CustomButton::InputEnabled() && !Popup() && !WayOn() && !IsAsking();
}

bool ErrandPlayer::GoHome() {
    // Without an errand, `Wish` leaves the menus for choosing members and `PlayOn` steps towards
    // home without waiting.
    errand = nullptr;
    return PlayUntil([] { return IsHome(); });
}

const std::vector<DailyErrand>& ErrandPlayer::Errands() { return dailyErrands; }

// Expects a battle to exist. `PlayOn` tests that before it calls this.
void ErrandPlayer::Fight() {
    if (const auto* event = Find<EventQuestBattleUI>()) event->timer_ui->SetAdditionalTimerCount(-1000);
    const auto battle = BattleManager::instance();
    // `PlayQuest` can only win single-player battles in the main scene. In all other battles, the loop below
    // defeats the enemies.
    const bool can_play = CurrentScene() == SceneManager::Scene::MAIN && !MultiManager::instance()->GetRoom();
    if (can_play) return PlayQuest(*this, 0);
    for (const auto& enemy : battle->GetGroupControllerList(ObjectGroup::Enemy)) {
        // Enemies that are already dead must not be hit again. Those that appear later are hit
        // when `PlayOn` comes here again.
        if (enemy->GetBattleParameter()->IsDead()) continue;
        // Leaves one gauge, so that the single blow below is enough for an enemy with several.
        enemy->GetBattleParameter()->current_hp_gauge = 1;
        enemy->ReceiveCurrentHPCalculation(1000000, 0);
    }
}

void ErrandPlayer::Act() {
    // If the second button is disabled, the pop-up may first need a count above 0.
    const auto* popup = Popup();
    // Only one press is made per call. The pop-up itself is answered on a later call, when its
    // second button can be pressed.
    if (popup && !popup->_button2->IsActiveAndInteractable())
        if (const Goal more = On<&CountChangeButtons::_addButton>()) return fingers.Click(*more);
    // Fills in the text of these two pop-ups on each call while they are open, so that it is there
    // before `FirstPlay::Act` goes on.
    if (const auto* birth = Find<GemShopAgePopup>()) birth->_field->SetText("199004");
    if (const auto* code = Find<SerialCodeInputPopup>()) code->_input_field->SetText("GREATA");
    FirstPlay::Act();
}

// Returns the button that the player wants to press next, or null if he has to wait or do
// something else. The first two cases apply only on the way home, because during an errand the
// errand's own steps decide what to do in such menus.
Goal ErrandPlayer::Wish() {
    const auto* members = errand ? nullptr : Find<PartyMemberSelect>();
    if (members) return Reach(*members->_backButton->_button);
    // The menu can't be left with an empty team, so alternate between filling the team and going back.
    const auto* team = errand ? nullptr : Find<EventTeamConflictMenuPartyMemberSelect>();
    // `Next` alternates between the two entries, and an entry is null while its button is out of
    // reach. On such a turn the method goes on below, and the other button follows on the next
    // call.
    const Goal fills = team ? Next({Reach(*team->_autoButton), Reach(*team->_backButton->_button)}) : nullptr;
    if (fills) return fills;
    if (errand)
        for (const auto& leads_on : errand->way)
            if (const Goal button = leads_on()) {
                // Finding a button counts as progress, so the patience of `PlayOn` starts again
                // from zero.
                waits_ = 0;
                // Compares addresses, which works because `leads_on` is a reference into `way`. It
                // is true when the button belongs to the first entry, the final step of the
                // errand.
                is_at_end = &leads_on == &errand->way.front();
                return button;
            }
    return nullptr;
}

void ErrandPlayer::PlayOn() {
    // An errand without steps, such as the one in `BeginStory`, leaves the play to `FirstPlay`.
    if (errand && errand->way.empty()) return FirstPlay::PlayOn();
    const auto battle = BattleManager::instance();
    // A running battle comes before everything below, since no menu can be used until it is over.
    if (battle && battle->IsBattleState()) return Fight();
    if (const Goal result = On<&TeamConflictBattleResultUI::next_button>()) return fingers.Click(*result);
    // An id of 0 means that no quest is being played.
    const int quest = GameDataAccessor::instance()->game->quest_id;
    if (CurrentScene() == SceneManager::Scene::MAIN && errand && quest) return PlayQuest(*this, quest);
    // During an errand, 20 calls in a row without a button are accepted, for loading and
    // animations, and the 21st takes a step back. Without an errand, it steps back at once.
    if (!errand || ++waits_ > 20) StepTowardsHome();
}

void ErrandPlayer::StepTowardsHome() {
    // Gives the errand its full patience again after the step back.
    waits_ = 0;
    if (const auto* home = Find<HomeScene>(); home && home->IsIdle()) return;
    const auto hud = PlayerUI::instance();
    // The field has a home button of its own in the HUD. In all other scenes, and while that
    // button is out of reach, the escape key is pressed instead.
    if (CurrentScene() == SceneManager::Scene::MAIN && hud && IsInReach(hud->buttons->home.Get()))
        fingers.Click(*hud->buttons->home);
    else
        PressKey(*this, "<Keyboard>/escape");
}

void ErrandPlayer::BeginStory() {
    const DailyErrand story{"the first two chapters", "", {}};
    // `errand` points to a local variable here, so it must be reset before the method returns.
    // `GoHome` does that first.
    errand = &story;
    // The two chapters count as done once quest 2001 has been cleared.
    REQUIRE(PlayUntil([&] { return HasCleared(*this, 2001); }));
    REQUIRE(GoHome());
}

// Sends the player what the errands use up: experience, money, gems, materials for skills and
// equipment, equipment, and skip tickets. They arrive as presents, so the player has them only
// after receiving them, for example with the errand "receives presents".
void ErrandPlayer::SendPresents() {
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
