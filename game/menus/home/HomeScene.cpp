/*
 * Builds the state machine behind the home screen and holds what its states share: canvases,
 * music, character models, controller bindings, the input lock and the current tutorial. Begin
 * hides the canvases, locks input and adds the transitions; OnFrame then advances the machine, and
 * buttons reach it through StateMachineSendEvent. The start states lead either straight into a
 * menu or through gacha info, login bonus and user data to HomeMainState. The canvases and the
 * lock that Begin sets are undone in HomeConstructState::Exit, so the two have to change together.
 */
#include "game/menus/home/HomeScene.h"

#include "engine/ui/Canvas.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/home/HomeAdRewardState.h"
#include "game/menus/home/HomeBadges.h"
#include "game/menus/home/HomeBanners.h"
#include "game/menus/home/HomeCharacterAction.h"
#include "game/menus/home/HomeDayStates.h"
#include "game/menus/home/HomeMenuStates.h"
#include "game/menus/home/HomeStartStates.h"
#include "game/menus/home/MenuTutorials.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/PlayLogger.h"
#include "game/platform/ShuffleExtensions.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {
namespace {

using HomeEvent = HomeScene::StateEvent;
using HomeMachine = StateMachine<HomeScene>;
using UICommonType = ControllerData::UICommonType;

// The home screen and its party upgrade group register their inputs under this one key, and
// OnRemove removes them by it.
constexpr const char* ControllerKeyName = "Home";

// The machine takes plain integers, so the enum is cast here. A state that is simply done sends
// `Next`, which is why that is the default.
template <class From, class To> void Lead(HomeMachine& machine, HomeEvent event = HomeEvent::Next) {
    machine.AddTransition<From, To>(int(event));
}

// Adds the way in from HomeMainState and the way back. With the default `After`, closing the shop
// runs HomeShopState, HomeGachaInfoState, HomeLoginBonusState, HomeGetUserState and then
// HomeMainState, each step on `Next`.
template <class State, class After = HomeGachaInfoState>
void AddEntrance(HomeMachine& machine, HomeEvent event) {
    Lead<HomeMainState, State>(machine, event);
    Lead<State, After>(machine);
}

void AddTransitions(HomeMachine& machine) {
    machine.SetStartState<HomeInitializeState>();
    Lead<HomeInitializeState, HomeConstructState>(machine);
    // Each event that HomeConstructState::ChooseNext returns needs a transition here. An event
    // without one is ignored, and the player would stay behind the load screen with input locked.
    // The ways back from these menus come from the AddEntrance calls below.
    Lead<HomeConstructState, HomeGachaInfoState>(machine, HomeEvent::GachaInfo);
    Lead<HomeConstructState, HomeContentState>(machine, HomeEvent::DailyQuest);
    Lead<HomeConstructState, HomeTeamConflictState>(machine, HomeEvent::EventTeamConflict);
    Lead<HomeConstructState, HomeEventState>(machine, HomeEvent::Event);
    Lead<HomeConstructState, HomeSubMenuState>(machine, HomeEvent::SubMenu);
    Lead<HomeConstructState, HomeQuestState>(machine, HomeEvent::Story);

    Lead<HomeGachaInfoState, HomeLoginBonusState>(machine);
    Lead<HomeLoginBonusState, HomeGetUserState>(machine);
    Lead<HomeGetUserState, HomeMainState>(machine);
    // HomeGetUserState has two ways out: `Next` goes straight to the main state, `StartInfo` makes
    // a detour through HomeStartInfoState first.
    Lead<HomeGetUserState, HomeStartInfoState>(machine, HomeEvent::StartInfo);
    Lead<HomeStartInfoState, HomeMainState>(machine);

    AddEntrance<HomeExitGameState>(machine, HomeEvent::ExitGame);
    AddEntrance<HomeSubMenuState>(machine, HomeEvent::SubMenu);
    AddEntrance<HomeQuestState>(machine, HomeEvent::Story);
    AddEntrance<HomeInfoState>(machine, HomeEvent::Info);
    AddEntrance<HomeMissionState>(machine, HomeEvent::Mission);
    AddEntrance<HomeShopState>(machine, HomeEvent::Shop);
    AddEntrance<HomeGachaState>(machine, HomeEvent::Gacha);
    AddEntrance<HomeMemberState>(machine, HomeEvent::Member);
    AddEntrance<HomeStyleState>(machine, HomeEvent::Style);
    AddEntrance<HomeEquipUpgradeState>(machine, HomeEvent::EquipUpgrade);
    AddEntrance<HomePartyState>(machine, HomeEvent::Party);
    // Leaving an event leads to the content menu instead of the gacha info. The content menu's own
    // `Next` then continues with the usual chain.
    AddEntrance<HomeEventState, HomeContentState>(machine, HomeEvent::Event);
    AddEntrance<HomeContentState>(machine, HomeEvent::DailyQuest);
    AddEntrance<HomeQuestListState>(machine, HomeEvent::QuestList);
    AddEntrance<HomeStartMainQuestState>(machine, HomeEvent::MainQuest);
    AddEntrance<HomePresentState>(machine, HomeEvent::Present);
    AddEntrance<HomeGemShopState>(machine, HomeEvent::GemShop);
    AddEntrance<HomeTeamConflictState>(machine, HomeEvent::EventTeamConflict);
    AddEntrance<HomeDiaShopState>(machine, HomeEvent::DiaShop);
    // This state and the next return directly to the main state, without another round of gacha
    // info, login bonus and user data.
    AddEntrance<HomeBirthdayEventState, HomeMainState>(machine, HomeEvent::BirthdayEvent);
    AddEntrance<HomeAdRewardState, HomeMainState>(machine, HomeEvent::AdReward);
}

}

Task<> HomeScene::Begin() {
    SetCanvasEnabled(false);
    co_await SystemRootInitializeTask();
    PlayLogger::instance()->AddLog("Home", 1);
    // Held until HomeConstructState::Exit sets `_inputLock` to null, so no button reacts while
    // texts and characters load.
    _inputLock = CustomButton::LockInput(this);
    UIManager::instance()->FadeOut(0);
    BrightnessManager::instance()->SetBrightnessEnabled(false);
    // The latest scene in the history is the home screen, so GetPreviousSceneHistory returns the scene that
    // was open before the home screen.
    IsBackFromContentMenu = SceneManager::instance()->GetPreviousSceneHistory().scene_design_.scene_ ==
                            SceneManager::Scene::MULTI_COOP;
    // The machine gets its transitions before it is stored in `state_machine`. Until then OnFrame
    // and StateMachineSendEvent find null and do nothing.
    auto machine = Make<HomeMachine>(*this);
    AddTransitions(*machine);
    state_machine = std::move(machine);
}

void HomeScene::OnFrame() {
    if (state_machine) state_machine->Update();
}

void HomeScene::OnRemove() {
    // Managers may already be gone when the scene is removed, so each one is tested before use.
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(ControllerKeyName);
    const auto data = GameDataAccessor::instance();
    const auto sound = SoundManager::instance();
    if (!data || !sound) return;
    // Reads the flag and clears it in one step. A set flag keeps the sound playing through this
    // one removal; the next one stops it again unless the flag was set anew.
    if (!std::exchange(data->system->no_stop_sound, false)) sound->StopCRI(true, 1);
}

// False while the machine doesn't exist yet. A pending transition also counts as busy: the current
// state is still HomeMainState then, but the player has already chosen a menu.
bool HomeScene::IsIdle() const {
    return state_machine && state_machine->IsCurrentState<HomeMainState>() &&
           !state_machine->IsTransitionPending();
}

// HomeSubMenu receives this as `_canvasEnabledEvent` and passes it on to menus and the login
// bonus, so the canvases are also switched from outside this class.
void HomeScene::SetCanvasEnabled(bool enabled) {
    for (const auto& canvas : _canvasList)
        canvas->SetEnabled(enabled);
}

void HomeScene::SetRootCanvasEnabled(bool enabled) { _rootCanvas->SetEnabled(enabled); }

void HomeScene::PlayBgm() {
    SoundManager::instance()->PlayStreamCRI("sv_bgm_home", "Sound/bgm_home", true, true, 1);
}

Task<> HomeScene::SetHomeCharacterModel() {
    const SystemParameters& player = *GameDataAccessor::instance()->system;
    // `auto` makes a copy, so neither the removal nor the shuffle below changes the player's
    // party. The copy lives in the coroutine, which keeps `member` valid during the waits.
    auto members = player.party.at(size_t(player.user.party_index)).party_style_parameters;
    // A member whose style has no master row is left out here and never reaches
    // CreateCharacterModel.
    std::erase_if(members, [](auto& member) {
        return !MasterDataAccessor::instance()->GetStyleMaster(member.style_id);
    });
    ShuffleExtensions::Shuffle(members);
    // Clear before loading, because UpdateModel runs this method again when a party may have
    // changed.
    _homeCharacterAction->ClearData();
    for (const PartyStyleParameter& member : members) {
        // Each member gets its own source, which the callback completes. Waiting for it before the
        // next turn of the loop makes the models load one at a time; if a callback never came,
        // HomeConstructState would wait forever.
        TaskSource<> loaded;
        _homeCharacterAction->CreateCharacterModel(member.style_id, member.costume_datas,
                                                   [loaded] { loaded.SetResult(); });
        co_await loaded.task();
    }
}

void HomeScene::SetActivePartyAndUpgradeButtonGroup(bool shown) {
    SceneObject& group = _partyUpgradeMenuAnimationPlayer->object();
    // The talk button asks to close the group even when it is closed, and this makes such a call
    // harmless. While "Out" plays, the group still counts as open.
    if (group.ActiveSelf() == shown) return;
    // Released by the end callback of whichever animation plays below, so a new path through this
    // method must release it too.
    _inputLock = CustomButton::LockInput(this);
    _behindPartyUpgradeMenu->SetActive(!shown);
    if (shown) {
        // Activate before "In", and deactivate only after "Out" has ended, so that the group is
        // there during both animations.
        group.SetActive(true);
        _partyUpgradeMenuAnimationPlayer->Play("In", {this, [this] {
                                                          _inputLock = nullptr;
                                                          _tutorialMaskOrganizer->NextStep();
                                                      }});
        SetController(KeyGuideType::PartyUpgrade, _memberButton);
    } else {
        _partyUpgradeMenuAnimationPlayer->Play(
            "Out", {this, [this] {
                        _partyUpgradeMenuAnimationPlayer->object().SetActive(false);
                        _inputLock = nullptr;
                    }});
        // Puts the cursor on the button that opened the group, since the focused button inside it
        // is about to disappear.
        SetController(KeyGuideType::Home, _partyUpgradeButton);
    }
}

// Returns the button for the scene from which the player has come.
Ref<CustomButton> HomeScene::InitialFocus() const {
    using enum SceneManager::Scene;
    // The conflict scenes and the co-op lobby are reached through the content menu, so they share
    // its button. Other scenes fall back to the main story.
    switch (SceneManager::instance()->GetPreviousSceneHistory().scene_design_.scene_) {
    case Gacha:
        return _gachaButton;
    case TeamConflict:
    case UnionConflict:
    case MULTI_COOP:
        return _contentButton;
    default:
        return _mainStoryButton;
    }
}

void HomeScene::SetController(KeyGuideType guide, const Ref<CustomButton>& first) {
    auto data = ControllerData::New(guide, ControllerKeyName);
    // `_partyUpgradeButton` opens a group of buttons. While this group is open, gamepad and keyboard reach
    // only the buttons in the group.
    const bool is_group = guide == KeyGuideType::PartyUpgrade;
    // In the group, Cancel presses `_partyUpgradeButton`, which toggles the group and thereby
    // closes it.
    is_group ? data->SetUICommonButton(UICommonType::Cancel, _partyUpgradeButton) : BindShortcuts(*data);
    const auto& part = is_group ? _partyUpgradeMenuAnimationPlayer : _uiSimpleAnimationPlayer;
    // The group and the home screen each have their own cursor, created on first use, so each
    // remembers its own focus.
    auto& cursor = part->object().GetOrAdd<PageCursor>();
    // A given `first` always wins. Without one, a cursor that has a last focus stays there, and a
    // new cursor starts at InitialFocus.
    if (first || !cursor.HasLastFocus()) cursor.MoveTo(first ? first : InitialFocus());
    cursor.BindInputs(*data);
    data->SetFinished();
}

void HomeScene::BindShortcuts(ControllerData& data) {
    data.SetUICommonButton(UICommonType::North, _subMenuButton);
    // Right turns the banners forward and left turns them back. Each handler copies `forward` and
    // the banner reference, because the loop variables are gone when it runs.
    for (const auto& [type, forward] :
         {std::pair(UICommonType::ChangeTabRight, true), {UICommonType::ChangeTabLeft, false}})
        data.SetUICommonAction(type,
                               {_banners.Get(), [banners = _banners, forward] { banners->Turn(forward); }});
    data.SetUICommonAction(UICommonType::Option, {_homeCharacterAction.Get(), &HomeCharacterAction::OnClick});
    data.SetUICommonButton(UICommonType::RightStickPress, _playerStatus->_moneyAndGemInfo->GetButton());
}

bool HomeScene::IsUnlockFreeMode() const {
    const auto data = GameDataAccessor::instance();
    // Either tutorial is enough, so free mode can be unlocked before its own tutorial has ended.
    return data->IsEndTutorial(TipsType::TutorialStyleUpgradeEnd) ||
           data->IsEndTutorial(TipsType::TutorialFreeModeEnd);
}

// Covers the free mode button while free mode is locked. Pressing the button then shows the reason.
void HomeScene::FreeModeButtonLock() {
    // Also runs when the "Release" animation ends, where it removes the cover if free mode is
    // unlocked by then.
    _freeModeLockAnimationPlayer->object().SetActive(!IsUnlockFreeMode());
}

void HomeScene::ReleaseFreeMode() {
    // The cover may already be hidden, for example when TutorialStart calls this, and it has to be
    // active for its animation to be seen.
    _freeModeLockAnimationPlayer->object().SetActive(true);
    _freeModeLockAnimationPlayer->Play("Release", {this, &HomeScene::FreeModeButtonLock});
    SoundManager::instance()->PlayCRI("se_sys_menu_content_release", SoundManager::MENU_SHEET, false);
}

void HomeScene::ShowFreeMode() {
    // A cover that is still active although free mode is unlocked means that the unlock is new. In
    // the other cases, locked or already uncovered, only the cover is set to match.
    if (!IsUnlockFreeMode() || !_freeModeLockAnimationPlayer->object().ActiveSelf())
        return FreeModeButtonLock();
    ReleaseFreeMode();
    auto news = std::make_shared<ToastData>(
        LocalizeManager::instance()->GetLocalizedString("Menu", "FREE_MODE_OPENED"), "FREE_MODE_OPENED");
    news->_showTime = 3;
    ToastManager::instance()->Show(ToastType::Normal, std::move(news));
}

void HomeScene::TutorialStart() {
    const MenuTutorial* tutorial = MenuTutorial::Due();
    // Look for a due tutorial first and claim it second. Claiming is lasting, so it must not
    // happen without a tutorial to show.
    if (!tutorial || !ClaimTutorial(*tutorial)) return;
    _tutorialMaskOrganizer->Open(tutorial->id);
    if (tutorial->end == TipsType::TutorialFreeModeEnd) ReleaseFreeMode();
}

void HomeScene::TutorialEnd() {
    // `tutorial_` stays set after the mask is released, so ClaimTutorial keeps refusing other
    // tutorials for the rest of this scene.
    _tutorialMaskOrganizer->Release();
    // Other tutorials end when the player has visited a menu. The one about free mode has no menu, so it ends
    // here.
    if (tutorial_ && tutorial_->end == TipsType::TutorialFreeModeEnd && tutorial_->IsDue())
        TutorialMaskOrganizer::Utility::TutorialComplete(TipsType::TutorialFreeModeEnd).Forget();
}

// Stores the address and compares by identity, so pass a lasting object and not a temporary copy.
// Claiming the same tutorial again succeeds.
bool HomeScene::ClaimTutorial(const MenuTutorial& tutorial) {
    if (!tutorial_) tutorial_ = &tutorial;
    return tutorial_ == &tutorial;
}

}
