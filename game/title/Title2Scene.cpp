/*
 * Runs the title screen: prepares the scene, wires the states into one flow and turns taps and
 * button presses into events for it. Begin works asynchronously and creates the state machine
 * last; from then on OnFrame updates it, while the logos advance in each frame independently of
 * it. The states share their data through title_context, which FillContext loads from the saved
 * system parameters. The helpers at the top build the question pop-ups used by the states.
 * OnRemove releases the sprite atlases, the music and the title's controls.
 */
#include "game/title/Title2Scene.h"

#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/platform/GameDefine.h"
#include "game/title/Title2AccountStates.h"
#include "game/title/Title2EntryStates.h"
#include "game/title/Title2LogoStates.h"
#include "game/title/Title2MenuState.h"
#include "game/title/Title2PlatformState.h"
#include "game/title/Title2ResourceVersionState.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

// The whole flow, in the order in which a player meets the states.
void RegisterFlow(Title2StateMachine& flow) {
    using Logos = Title2LogoStates;
    using enum Title2Scene::StateEvent;
    // A failed server access leads back to BootState, so the flow can't get past the logos without
    // the server.
    flow.AddTransition<Logos::BootState, Logos::CheckServiceEndedState>(Success);
    flow.AddTransition<Logos::CheckServiceEndedState, Logos::AccessServerState>(Success);
    flow.AddTransition<Logos::AccessServerState, Logos::WaitState>(Success);
    flow.AddTransition<Logos::AccessServerState, Logos::BootState>(Failure);
    flow.AddTransition<Logos::WaitState, Title2GameServiceWarnigState>(Success);
    flow.AddTransition<Title2GameServiceWarnigState, Title2InitState>(Success);
    flow.AddTransition<Title2InitState, Title2DeviceCheckState>(Success);
    flow.AddTransition<Title2DeviceCheckState, Title2AccountState>(Success);

    // Success leads on to the session. Restriction shows the title without a signed-in player,
    // from where a tap sends Restart and comes back to the account state.
    flow.AddTransition<Title2AccountState, Title2SessionState>(Success);
    flow.AddTransition<Title2AccountState, Title2MainState>(Restriction);
    flow.AddTransition<Title2SessionState, Title2MainState>(Success);
    flow.AddTransition<Title2SessionState, Title2MainState>(Restriction);
    flow.AddTransition<Title2SessionState, Title2AccountState>(Restart);
    // Bypasses Title2MainState, so that a player who tapped before being signed in needn't tap
    // again; see is_entering.
    flow.AddTransition<Title2SessionState, Title2MasterState>(Tap);

    // Title2MainState is the resting point of the flow. Side branches return to it with Back, or
    // go through Title2AccountState with Restart when the account or the local data has changed.
    flow.AddTransition<Title2MainState, Title2MasterState>(Tap);
    flow.AddTransition<Title2MainState, Title2AccountState>(Restart);
    flow.AddTransition<Title2MainState, Title2AccountReserveState>(Reserve);
    flow.AddTransition<Title2MainState, Title2DmmMenuState>(DmmMenu);
    flow.AddTransition<Title2MainState, Title2ExitGameState>(Back);
    flow.AddTransition<Title2MainState, Title2MenuState>(Menu);
    flow.AddTransition<Title2MenuState, Title2MainState>(Back);
    flow.AddTransition<Title2MenuState, Title2AccountState>(Restart);
    flow.AddTransition<Title2AccountReserveState, Title2AccountState>(Restart);
    flow.AddTransition<Title2DmmMenuState, Title2MainState>(Back);
    flow.AddTransition<Title2ExitGameState, Title2MainState>(Back);

    // From here on the player is entering the game. Where a step can be refused or fail, Failure
    // leads either to the title, to wait for a new tap, or to the account state, to sign in again.
    flow.AddTransition<Title2MasterState, Title2TermsState>(Success);
    flow.AddTransition<Title2MasterState, Title2MainState>(Failure);
    flow.AddTransition<Title2TermsState, Title2PolicyState>(Success);
    flow.AddTransition<Title2TermsState, Title2MainState>(Failure);
    flow.AddTransition<Title2PolicyState, Title2PlatformState>(Success);
    flow.AddTransition<Title2PolicyState, Title2MainState>(Failure);
    flow.AddTransition<Title2PlatformState, Title2TutorialSkipState>(Success);
    flow.AddTransition<Title2PlatformState, Title2AccountState>(Restart);
    flow.AddTransition<Title2TutorialSkipState, Title2CreateStartingDataState>(Success);
    flow.AddTransition<Title2CreateStartingDataState, Title2ResourceVersionState>(Success);
    // If the starting data can't be created, start again from the account state, which also renews an expired
    // session.
    flow.AddTransition<Title2CreateStartingDataState, Title2AccountState>(Failure);
    flow.AddTransition<Title2ResourceVersionState, Title2GetUserInfoState>(Success);
    flow.AddTransition<Title2ResourceVersionState, Title2MainState>(Failure);
    flow.AddTransition<Title2ResourceVersionState, Title2FouceExitGameState>(FouceExit);
    flow.AddTransition<Title2GetUserInfoState, Title2UserNameState>(Success);
    flow.AddTransition<Title2GetUserInfoState, Title2AccountState>(Failure);
    // Title2GetUserInfoState sends Restart if the player has finished the tutorial, but this device only has
    // the resources for the tutorial.
    flow.AddTransition<Title2GetUserInfoState, Title2ResourceVersionState>(Restart);
    flow.AddTransition<Title2UserNameState, Title2BackgroundDownloadState>(Success);
    flow.AddTransition<Title2UserNameState, Title2MainState>(Back);
    flow.AddTransition<Title2UserNameState, Title2AccountState>(Failure);
    flow.AddTransition<Title2BackgroundDownloadState, Title2ExitState>(Success);
    flow.AddTransition<Title2ExitState, Title2AccountState>(Failure);
    flow.SetStartState<Logos::BootState>();
}

}

std::string TitleText(const std::string& key) {
    return LocalizeManager::instance()->GetLocalizedString("Title", key);
}

// Only the body is looked up here. The title stays a key, because the window resolves it through
// the table name itself.
Task<Choice> AskOnTitle(std::string titleKey, std::string bodyKey, bool mayCancel,
                        CommonWindow::WindowType type) {
    return AskOnTitleText(std::move(titleKey), TitleText(bodyKey), mayCancel, "OK", "CANSEL", type);
}

Task<Choice> AskOnTitleText(std::string titleKey, std::string body, bool mayCancel, std::string okKey,
                            std::string cancelKey, CommonWindow::WindowType type) {
    CommonWindowInitData data;
    data._titleTableName = "Title";
    data._titleKey = std::move(titleKey);
    data._bodyText = std::move(body);
    // Button 1 is cancel and button 2 is OK. Without mayCancel, button 1 is disabled and the
    // pop-up serves as a plain notice.
    data._button1Parameter = {
        ._tableName = "Title", ._key = std::move(cancelKey), ._cueName = "se_sys_menu_cancel"};
    data._button1Parameter._enable = mayCancel;
    data._button2Parameter = {._tableName = "Title", ._key = std::move(okKey)};
    return UIManager::instance()->Ask(std::move(data), type);
}

// The mode is set before the event is sent, so the next state already finds it. Only
// Title2AccountState and Title2SessionState have a transition for Restriction, so only they can
// use this.
void TitleState::ShowRestrictedTitle() {
    context().title_context.mode = TitleContext::Mode::Restriction;
    Send(Title2Scene::Restriction);
}

Task<> Title2Scene::Begin() {
    co_await SystemRootInitializeTask();
    // After a co-op battle that was aborted, the session with the other players is still open.
    if (const auto sessions = MultiManager::instance(); sessions && sessions->GetSessionInfo())
        sessions->EndSession();
    log::Info("InitSpriteAtlas start");
    _spriteAtlasList = {SpriteAtlasNameEnum::CommonSpriteAtlas};
    for (SpriteAtlasNameEnum atlas : _spriteAtlasList)
        co_await UIManager::instance()->LoadSpriteAtlas(atlas);
    log::Info("finish InitSpriteAtlas");
    UIManager::instance()->FadeIn(0);
    UIManager::instance()->SystemUI()->DisplayLoadScreen(false, {}, true, false);
    // There is no wait between here and FillContext, so the first Update from OnFrame finds the
    // flow registered and the context filled.
    state_machine = Make<Title2StateMachine>(*this);
    RegisterFlow(*state_machine);
    FillContext();
}

void Title2Scene::FillContext() {
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    title_context.application_version = GameDefine::APP_VERSION;
    title_context.resource_version = std::to_string(system.version.resource_version);
    title_context.player_id = system.user.player_id;
    // Skipping is offered only while no user data has been created; an existing user keeps the
    // normal course.
    title_context.tutorial_skip = system.tutorial_skip && !system.user.IsCreateUserData();
}

void Title2Scene::OnFrame() {
    // The machine is null while Begin still waits for the initialization and the atlases.
    if (state_machine) state_machine->Update();
    StepLogos();
}

// Plays the logos one after another: a logo starts only when none is playing, so at most one is in
// Playing. A press ends the current logo, and the next one starts in the same frame. A logo that
// runs out is set to End in one frame, and the next starts in the following frame.
void Title2Scene::StepLogos() {
    bool pressed = Input::PointerWentDown();
    for (SplashParameter& logo : splash_parameter) {
        if (!pressed || logo.state != SplashState::Playing) continue;
        // Hidden at once, as its animation is cut off before its own end.
        logo.animation_player->object().SetActive(false);
        logo.state = SplashState::End;
    }
    auto stateIs = [](SplashState state) { return [state](auto& logo) { return logo.state == state; }; };
    if (!IsPlaying()) {
        auto next = std::ranges::find_if(splash_parameter, stateIs(SplashState::Wait));
        if (next == splash_parameter.end()) return;
        next->animation_player->Play(next->animation_name);
        next->state = SplashState::Playing;
        return;
    }
    // IsPlaying has just returned true, so the search finds a logo and the iterator can be
    // dereferenced.
    auto playing = std::ranges::find_if(splash_parameter, stateIs(SplashState::Playing));
    if (!playing->animation_player->isPlaying()) playing->state = SplashState::End;
}

// Also true if there are no logos at all, since all_of holds for an empty list.
bool Title2Scene::IsAnimationEnd() const {
    return std::ranges::all_of(splash_parameter, [](auto& logo) { return logo.state == SplashState::End; });
}

bool Title2Scene::IsPlaying() const {
    return std::ranges::any_of(splash_parameter,
                               [](auto& logo) { return logo.state == SplashState::Playing; });
}

void Title2Scene::TapScreen() {
    // Taps count only in Title2MainState. In other states, a tap would skip questions that are still open.
    if (!state_machine->IsCurrentState<Title2MainState>()) return;
    log::Info("Tap.");
    // An account scheduled for deletion can't enter the game; the tap opens the question about the
    // reservation instead. This comes before is_entering is touched.
    if (title_context.mode == TitleContext::Mode::RequestingDeletion) {
        state_machine->SendEvent(Reserve);
        return;
    }
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Decide);
    // In Mode::Restriction the flag becomes true and Restart leads to the sign-in, after which the
    // flow goes on without a tap. In Mode::Normal it becomes false, which also clears an old
    // value, and Tap leads straight to Title2MasterState.
    title_context.is_entering = title_context.mode == TitleContext::Mode::Restriction;
    state_machine->SendEvent(title_context.is_entering ? Restart : Tap);
}

void Title2Scene::PushMenu() {
    log::Info("Push Menu.");
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    // Only Title2MainState has a transition for Menu.
    state_machine->SendEvent(Menu);
}

void Title2Scene::PushDmmMenu() {
    log::Info("Push DmmMenu.");
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    state_machine->SendEvent(DmmMenu);
}

// Shows the id and hands over the callback for copying. Nothing is copied until the information
// panel calls it.
void Title2Scene::PushPlayerID() {
    log::Info("Push PlayerID.");
    information->SetPlayerID(title_context.player_id);
    information->SetClickCopyId({this, [this] { CopyPlayerId(); }});
}

void Title2Scene::CopyPlayerId() {
    LocalDevice::SetClipboard(std::to_string(title_context.player_id));
    // The notice has only an OK button and its answer doesn't matter, so nobody waits for it.
    AskOnTitle("DIALOG_PLAYER_ID_COPY_TITLE", "DIALOG_PLAYER_ID_COPY_BODY", false).Forget();
}

void Title2Scene::HidePlayerId() {
    // 0 stands for a hidden id. The real one stays in title_context, and the button is enabled so
    // that the player can show it again.
    information->SetPlayerID(0);
    player_id_button->interactable = true;
}

// Fresh data is saved right after the deletion, so the file never keeps the old player in use.
// FillContext must follow InitializeSaveData, or the title would go on with the old player_id. All
// steps run even if the deletion was incomplete; only the result tells the caller.
bool Title2Scene::DeleteLocalData() {
    auto save = SaveDataManager::instance();
    save->DeleteSaveData();
    save->InitializeSaveData();
    save->Save();
    FillContext();
    HidePlayerId();
    return save->IsDeleted();
}

void Title2Scene::OnRemove() {
    // The managers may already be gone when the scene is removed, hence the null checks. The
    // exchange empties the list, so a second call wouldn't unload the atlases twice.
    if (auto ui = UIManager::instance())
        for (SpriteAtlasNameEnum atlas : std::exchange(_spriteAtlasList, {}))
            ui->UnLoadSpriteAtlas(atlas);
    if (auto sound = SoundManager::instance()) sound->StopBGM(true, 1);
    // Remove the title's controls, which would otherwise stay above the controls of the field. A tap on the
    // title removes them too, but the developers' tools can leave the title without a tap.
    if (auto input = SolvaneActionsAssessor::instance())
        input->RemoveControllerData(FullClassName(typeid(Title2MainState)));
}

}
