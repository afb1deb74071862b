/*
 * Runs the first two states of the home screen. The first loads texts and connects buttons and
 * windows; the second loads the characters and decides which menu opens by itself, if any. The
 * buttons mostly just send events, so what a press does depends on the transitions of the current
 * state. The decision reads flags and ids that other scenes left in the shared game data, and
 * consumes some of them so that they take effect once. HomeConstructState::Exit finally reveals
 * the screen in the way that the decision requires.
 */
#include "game/menus/home/HomeStartStates.h"

#include "engine/ui/StateAnimation.h"
#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/QuestCompletion.h"
#include "game/menus/home/HomeAdReward.h"
#include "game/menus/home/HomeBadges.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeContentMenu.h"
#include "game/menus/home/HomeMainStoryLabel.h"
#include "game/menus/home/HomeSubMenu.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/Badge.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// Starts the work and returns at once. The state lasts until Prepare sends `Next`.
void HomeInitializeState::Enter() { Prepare().Forget(); }

Task<> HomeInitializeState::Prepare() {
    // The tables load one after the other, and buttons and windows are set up only when all of
    // them are there.
    for (const char* table : {"Menu", "MainStoryMenu", "HomeBanner", "DailyQuestMenu"})
        co_await LocalizeManager::instance()->LoadStringTableAsync(table);
    SetButtons();
    SetWindows();
    SystemUtility::FunctionRelease();
    Go(Event::Next);
}

// No transition leads back to this state, so each handler is added once. The handlers use `this`
// long after the state was left, so the state object has to last as long as the buttons.
void HomeInitializeState::SetButtons() {
    HomeScene& scene = home();
    const auto leads = [&](const Ref<CustomButton>& button, Event event) {
        button->AddClickEvent({this, [this, event] { Go(event); }});
    };
    leads(scene._infoButton, Event::Info);
    leads(scene._presentButton, Event::Present);
    leads(scene._missionButton, Event::Mission);
    leads(scene._subMenuButton, Event::SubMenu);
    leads(scene._questListButton, Event::QuestList);
    leads(scene._diaShopButton, Event::DiaShop);
    leads(scene._gachaButton, Event::Gacha);
    leads(scene._shopButton, Event::Shop);
    leads(scene._contentButton, Event::DailyQuest);
    leads(scene._mainStoryButton, Event::Story);
    leads(scene._memberButton, Event::Member);
    leads(scene._styleButton, Event::Style);
    leads(scene._equipButton, Event::EquipUpgrade);
    leads(scene._partyButton, Event::Party);
    scene._playerStatus->_moneyAndGemInfo->Initialize({this, [this] { Go(Event::GemShop); }});

    // HomeAdReward handles its button itself instead of going through `Go`, so it is given the
    // scene before the handler is added.
    scene._adReward->SetOwner(&scene);
    scene._adRewardButton->AddClickEvent({scene._adReward.Get(), &HomeAdReward::pushEvent});

    SceneObject& group = scene._partyUpgradeMenuAnimationPlayer->object();
    // The group's active flag is what tells open from closed, here and in
    // SetActivePartyAndUpgradeButtonGroup, so it has to start inactive.
    group.SetActive(false);
    // `group` refers to the scene object and not to a local copy, so the handler reads the present
    // state at each press and asks for the opposite.
    scene._partyUpgradeButton->AddClickEvent(
        {&scene, [&scene, &group] { scene.SetActivePartyAndUpgradeButtonGroup(!group.ActiveSelf()); }});
    scene._homeCharacterAction->AddClickTalkButtonAction(
        {&scene, [&scene] { scene.SetActivePartyAndUpgradeButtonGroup(false); }});
    // Sets the cover without an animation. ShowFreeMode later takes a cover that is still active
    // as the sign that free mode was locked at this moment.
    scene.FreeModeButtonLock();
    scene._storyContinuationButton->AddClickEvent(
        {this, &HomeInitializeState::StoryContinuationButtonClickEvent});
}

void HomeInitializeState::SetWindows() {
    HomeScene& scene = home();
    HomeCharacterAction& characters = *scene._homeCharacterAction;
    HomeSubMenu& menu = *scene._homeSubMenu;
    // This also selects the submenu's behaviour: HomeSubMenu takes a null `_homeCharacterAction`
    // to mean that it was opened over the field.
    menu._homeCharacterAction = &characters;
    menu._canvasEnabledEvent = {&scene, &HomeScene::SetCanvasEnabled};
    menu.Initialize();
    // The finished close ends HomeSubMenuState. Without this event the machine would stay in that
    // state and the home screen would not become idle.
    menu.AddFinishCloseEvent({this, [this] { Go(Event::Next); }});

    HomeContentMenu& content = *scene._homeContentMenu;
    content.Initialize(&scene);
    content._updateModel = [this]() -> Task<> { return UpdateModel(); };
    // The characters disappear only when the content menu has finished opening. The close event
    // brings them back, ahead of the finish event that sends `Next`.
    content.AddFinishOpenEvent({&characters, [&characters] {
                                    characters.SetVisible(false);
                                    characters.Stop(false);
                                }});
    content.AddCloseEvent({&characters, [&characters] { characters.SetVisible(true); }});
    content.AddFinishCloseEvent({this, [this] { Go(Event::Next); }});
}

// Loads the home screen's characters again, because the party may have changed in a menu that was opened from
// HomeContentMenu. The characters stay hidden until HomeContentMenu closes.
Task<> HomeInitializeState::UpdateModel() {
    co_await home().SetHomeCharacterModel();
    // Hide after loading, so that the new models are covered too.
    home()._homeCharacterAction->SetVisible(false);
}

void HomeInitializeState::StoryContinuationButtonClickEvent() {
    if (home().IsUnlockFreeMode()) {
        AdventureVoiceDLInfoSetting::SettingDL();
        return Go(Event::MainQuest);
    }
    // While free mode is locked no event is sent. The popup gives the reason and the machine stays
    // where it is.
    CommonWindowInitData data("Menu", "FREE_MODE_LOOK_TITLE", "FREE_MODE_LOOK_BODY");
    data._button1Parameter._enable = false;
    UIManager::instance()->OpenPopup(std::move(data));
}

void HomeConstructState::Enter() { Construct().Forget(); }

Task<> HomeConstructState::Construct() {
    home()._badges->SetButtonBadgeInactive();
    // The load screen covers the wait for the characters. Exit removes it in some cases and leaves
    // it to the opening menu in the others.
    UIManager::instance()->SystemUI()->DisplayLoadScreen(true, {}, false, true);
    SoundManager::instance()->LoadCRI("Sound/bgm_home");
    co_await home().SetHomeCharacterModel();
    // Set this before ChooseNext, which may turn it off for the story menu.
    _isFadeIn = true;
    // The event is stored before it is sent, because Exit reads `_nextStateEvent` to decide about
    // the load screen.
    Go(_nextStateEvent = ChooseNext());
}

// The first match wins, so the order of the checks is their priority. An early return leaves the
// values that later checks would consume untouched.
HomeState::Event HomeConstructState::ChooseNext() {
    const auto data = GameDataAccessor::instance();
    const auto master = MasterDataAccessor::instance();
    TempParameters& temp = *data->temp;
    const int64_t now = data->system->GetNowTime();
    if (!data->IsEndTutorial(TipsType::TutorialEnd)) return Event::Story;
    // Only read here. HomeSubMenuMainState clears the flag when it opens the inventory, so
    // clearing it now would leave the player in the submenu.
    if (temp.jump_inventry) return Event::SubMenu;
    // Not cleared here, since Exit still needs the flag to hold back the home music.
    if (temp.is_team_conflict) return Event::DailyQuest;
    if (temp.is_union_conflict) {
        const auto schedules =
            master->GetEventQuestScheduleMasterDatas(EventQuestType::UnionStruggle, now, true);
        if (!schedules.empty()) home()._transitionValue = schedules.front()->eventQuestScheduleId;
        return Event::Event;
    }
    // Takes the id and resets it to 0, so the same quest doesn't open a menu again the next time.
    const int quest = std::exchange(data->game->quest_id, 0);
    if (const auto daily = master->GetDailyQuestMaster(quest)) {
        home()._lastDairyQuestId = daily->dailyQuestId;
        return Event::DailyQuest;
    }
    if (temp.is_arena_battle_played) return Event::DailyQuest;
    const int left = std::exchange(temp.event_marathon_quest_schedule_id, 0);
    // The quest's own open event comes before the stored id. With open = 12 and left = 7 the event
    // menu gets 12; with open = 0 and left = 7 it gets 7; with both 0 the search goes on.
    if (const int open = GetMarathonEventQuestScheduleId(quest, now); open != 0 || left != 0) {
        home()._transitionValue = open != 0 ? open : left;
        return Event::Event;
    }
    // The story menu opens if `quest_id` is set. Clear `quest_id` if the home screen has to show a tutorial,
    // unless the story menu still has to show the quest's reward.
    const bool is_first_completion = !QuestCompletion::EarnedRewards().firstReward.addItemList.empty();
    if (is_first_completion && MenuTutorial::Due() && !temp.main_story_result_parameter.reward)
        temp.quest_id = 0;
    if (temp.quest_id != 0) {
        // Keep the screen dark: the story menu fades in by itself when it has loaded.
        _isFadeIn = false;
        return Event::Story;
    }
    // Nothing is left to resume. Only a return from the co-op lobby still opens the content menu;
    // otherwise the normal chain to the main state begins.
    return home().IsBackFromContentMenu ? Event::DailyQuest : Event::GachaInfo;
}

int HomeConstructState::GetMarathonEventQuestScheduleId(int quest, int64_t time) {
    const auto master = MasterDataAccessor::instance();
    // Goes from the quest to its event, and from the event to the schedule at `time`. A miss at
    // either step ends in 0, which ChooseNext reads as no open event.
    const auto battle = master->GetBattleEventQuestMasterData(quest);
    const auto schedule =
        battle ? master->GetEventQuestScheduleMasterData(battle->battleEventId, time) : nullptr;
    return schedule ? schedule->eventQuestScheduleId : 0;
}

void HomeConstructState::Exit() {
    HomeScene& scene = home();
    const TempParameters& temp = *GameDataAccessor::instance()->temp;
    const auto ui = UIManager::instance();
    // Undoes what HomeScene::Begin set up. The canvases are enabled before the fade, so that there
    // is something to see when the picture returns.
    scene.SetCanvasEnabled(true);
    scene._inputLock = nullptr;
    if (_isFadeIn) ui->FadeIn(0);
    if (!temp.is_team_conflict) scene.PlayBgm();
    scene._mainStoryLabel->Setup();
    // Most menus remove the load screen when they have loaded. Remove the load screen here if no menu opens
    // (`GachaInfo`), or if HomeContentMenu opens after the co-op lobby (`IsBackFromContentMenu`).
    if (_nextStateEvent == Event::GachaInfo || scene.IsBackFromContentMenu)
        ui->SystemUI()->DisplayLoadScreen(false);
    // Plays even when a menu opens right away, so the home screen is in place behind it.
    scene._uiSimpleAnimationPlayer->Play("In");
}

}
