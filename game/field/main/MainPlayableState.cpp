#include "game/field/main/MainPlayableState.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/coop/MultiBattleUpdateEvent.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/MenuEvent.h"
#include "game/field/events/NoticeEvents.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PartyPawns.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldScene.h"
#include "game/field/scene/Minimap.h"
#include "game/platform/SceneHelpers.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TipsType.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

// Entering

Task<> MainPlayableState::Begin() {
    is_enter_proc = true;
    co_await Prepare();

    context().KeepSavePlace();
    EventManager::instance()->PlayFieldEventBgm();
    const auto hud = PlayerUI::instance();
    hud->SetController();
    const auto data = GameDataAccessor::instance();
    data->game->continued.valid = true;
    hud->TemporarySave();
    hud->field_navigation->CreateValidNavigationList();
    hud->InputIsAccepted();
    MapChangeParameter& way = data->temp->map_change_parameter;
    if (way.map_change && hud->GetPlayerController()) hud->GetPlayerController()->MapChangeMove(way.goal_pos);
    way.Reset();

    const auto ui = UIManager::instance();
    ui->SystemUI()->DisplayLoadScreen(false);
    // Keep the screen dark for some frames, until the field's objects are in place.
    ui->FadeOut(0);
    ShowButtons();
    is_asking = false;
    SystemUtility::SetAndroidBackKeyEvent({this, &MainPlayableState::BackButtonCallBack});
    fadeWaitTime = 0;
    is_enter_proc = false;
    ReopenMenu();
    ExplainFreeMode();
    QuestNoticeEvent::TellGoal();
}

Task<> MainPlayableState::Prepare() {
    const auto hud = PlayerUI::instance();
    hud->camera_controller = context().camera_controller;
    hud->field_id = context().field_scene->ID();
    hud->SetAutoButtonActive(PlayerUI::AutoButtonType::Field);
    hud->NotBattleOverrideActionMapping();
    if (MainUtility::IsMulti())
        EventManager::instance()->CreateEvent<Battle::MultiBattleUpdateEvent>(
            EventData("MultiBattleUpdateEvent"));
    co_await BattleManager::instance()->battle_data_assessor->LoadAsyncAssets();
    co_await CreateParty();
}

// Index of this player's character in the co-op party.
static int GetPartyIndex() {
    const auto data = GameDataAccessor::instance();
    const auto& party = data->game->party;
    const auto own = std::ranges::find(party, data->system->user.user_id, &BattleParameter::user_id);
    if (own != party.end()) return int(own - party.begin());
    // An empty party is no error here: the co-op session has broken up, and the player is told elsewhere.
    if (!party.empty()) log::Error("パーティのindexが見つからなかった→0を返す.");
    return 0;
}

Task<> MainPlayableState::CreateParty() {
    const auto hud = PlayerUI::instance();
    const auto data = GameDataAccessor::instance();
    int& leader = data->temp->player_controller_index;
    if (MainUtility::IsMulti()) leader = GetPartyIndex();
    if (leader >= int(data->game->party.size())) leader = 0;
    hud->party_buttons->ResetPartyButtonData(data->game->party).Forget();
    const ContinuedGameData place = GetContinuedGameData();
    co_await PartyPawns::CreatePartyCharaPawn(leader, place.player_position, place.player_rotation);
    const auto camera = context().camera_controller;
    camera->init_camera_setting = true;
    co_await camera->CreateLockOnMarkerUI();
}

const ContinuedGameData& MainPlayableState::GetContinuedGameData() {
    const auto data = GameDataAccessor::instance();
    const bool is_free = data->IsFreemodeContenued() && data->IsFreeMode();
    return is_free ? data->game->continued_freemode : data->game->continued;
}

// After a fight that was started from a menu in free mode, opens that menu again. If the player doesn't
// return to free mode, only stops the music.
void MainPlayableState::ReopenMenu() {
    const auto data = GameDataAccessor::instance();
    if (!data->IsFreemodeContenued() || !data->IsFreeMode())
        return SoundManager::instance()->StopBGM(true, 1);
    data->game->continued_freemode.valid = false;
    using enum LastQuestType;
    switch (LastQuestType(std::exchange(data->game->last_quest_type, 0))) {
    case None:
        break;
    case Arena:
        data->temp->is_arena_battle_played = false;
        return MenuEvent::Create("to arena menu", MenuScene::Arena);
    case DailyQuest:
        return MenuEvent::Create("to daily quest menu", MenuScene::DailyQuest);
    case TeamConflict:
        data->temp->is_team_conflict = false;
        return MenuEvent::Create("to team conflict menu", MenuScene::EventTeamConflict);
    }
}

void MainPlayableState::ShowButtons() const {
    PlayerUI::instance()->SetFieldMenusActive(true);
    context().input_lock = nullptr;
}

// Keeps enemies from attacking while the tutorial `guide` is shown.
static Task<> BlockFieldBattles(Ref<TutorialMaskOrganizer> guide) {
    const auto hold = BattleManager::instance()->BlockFieldBattles();
    co_await Until([guide] { return !guide || !guide->Mask(); });
}

static Task<> EndExplanation(Ref<TutorialMaskOrganizer> guide) {
    guide->SetOnCallbackEvent({});
    co_await TutorialMaskOrganizer::Utility::TutorialComplete(TipsType::TutorialFreeModeUI);
    if (guide) guide->Release();
}

// Explains the HUD when the player is in free mode for the first time.
void MainPlayableState::ExplainFreeMode() const {
    const auto guide = context().tutorial_mask_organizer;
    const auto data = GameDataAccessor::instance();
    if (!guide || !data->IsFreeMode() || data->IsEndTutorial(TipsType::TutorialFreeModeUI)) return;
    // Don't explain free mode if the player is here only for a birthday story.
    if (data->game->birthday.birthdayFlag) return;
    const Callback<int> is_read = {guide.Get(), [guide](int) { EndExplanation(guide).Forget(); }};
    guide->Open("FreeModeUI", {}, {guide.Get(), [guide, is_read] {
                                       guide->SetOnCallbackEvent(is_read);
                                       BlockFieldBattles(guide).Forget();
                                   }});
}

// Updating

void MainPlayableState::Update() {
    // Update nothing while the field is still being prepared, or while the player leaves the scene. Events
    // that the change of scene interrupts would otherwise count as done.
    if (is_enter_proc || SceneManager::instance()->IsLeaving()) return;
    if (const auto way = EventManager::instance()->FrameUpdate()) return Leave(*way);
    PlayerUI::instance()->Load();
    FadeInWhenSettled();
    if (IsFightHeld()) return;
    BattleManager::instance()->PlayableUpdate(Time::Delta());
    ObjectManager::instance()->PlayableUpdate(Time::Delta());
}

// Whether the battle is paused because a pop-up waits for the player's answer: `IsPlayerMove` is false
// meanwhile. Co-op battles continue, because the other players wouldn't wait.
bool MainPlayableState::IsFightHeld() {
    return !MainUtility::IsMulti() && !PlayerUI::instance()->IsPlayerMove &&
           BattleManager::instance()->IsBattleState();
}

void MainPlayableState::Leave(MainStateEvent way) {
    if (way == MainStateEvent::None) return;
    // Save the player's place before the change to the menu, which removes the player's character.
    if (way == MainStateEvent::Menu) PlayerUI::instance()->TemporarySave();
    stateMachine().SendEvent(int(way));
}

void MainPlayableState::FadeInWhenSettled() {
    constexpr int WaitTime = 15;
    if (fadeWaitTime >= WaitTime || ++fadeWaitTime < WaitTime) return;
    // Fade the screen in, unless an event has already done so.
    if (UIManager::instance()->GetFadeState() != Fade::State::Idle) {
        LookAhead();
        UIManager::instance()->FadeIn();
    }
    PlayerUI::instance()->visibility->is_dont_fade_ui = false;
}

// Turns character and camera towards the place where the story continues.
void MainPlayableState::LookAhead() {
    const auto hud = PlayerUI::instance();
    if (QuestUtility::GetCurrentQuestType() != QuestTypes::Main || !hud->GetPlayerTransform()) return;
    const auto goal = hud->minimap->NearestPlace(GameDataAccessor::instance()->game->quest_id);
    if (goal) hud->camera_controller->ShowWay(*goal);
}

// Leaving

void MainPlayableState::Exit() {
    context().input_lock = CustomButton::LockInput(&context());
    UIManager::instance()->FadeOut(0);
    BattleManager::instance()->BreakOff();
    BattleManager::instance()->battle_data_assessor->UnLoadAssets();
    const auto objects = ObjectManager::instance();
    objects->object_generator->DestroyObject();
    objects->DeleteObject(ObjectGroup::None);
    if (const auto crowd = context().background_npc_manager) {
        crowd->DissembleObject();
        crowd->SetCreateEnables(false);
    }
    EventManager::instance()->UnLoadEvent();
    const auto hud = PlayerUI::instance();
    hud->ClearOverrideActionMapping();
    hud->minimap->UnLoadMapImage();
    hud->field_navigation->ClearNavigationInfo();
    hud->buttons->ClearAllSkillIconHandle();
    hud->RemoveController();
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(SolvaneActionsAssessor::ActionMapID::System);
    context().KeepSavePlace();
}

void MainPlayableState::BackButtonCallBack() {
    // Don't ask while an event pauses the field, as question and event would block each other. Don't ask
    // while the screen is dark or fading either: a menu may be closing, and the player pressed the back key
    // for that menu.
    const bool is_seen = UIManager::instance()->GetFadeState() == Fade::State::Idle;
    if (!is_asking && is_seen && !EventManager::instance()->CheckEvent()) AskToLeave().Forget();
}

Task<> MainPlayableState::AskToLeave() {
    const bool is_home_open = GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd);
    CommonWindowInitData data("Menu", is_home_open ? "BACK_TO_HOME_POPUP_TITLE" : "END_OF_GAME_POPUP_TITLE",
                              is_home_open ? "BACK_TO_HOME_POPUP_BODY" : "END_OF_GAME_POPUP_BODY");
    data._ignoresHastyPresses = !is_home_open;
    is_asking = true;
    const auto hold = BattleManager::instance()->BlockFieldBattles();
    const bool leaves = co_await UIManager::instance()->Ask(std::move(data)) == Choice::Ok;
    if (IsDestroyed()) co_return;
    is_asking = leaves && !EventManager::instance()->CheckEvent() && !BattleManager::IsAnyBattle();
    if (!is_asking) co_return;
    if (is_home_open)
        MenuEvent::CreateToHome();
    else
        SystemUtility::ToTitle();
}

}
