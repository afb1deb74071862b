#pragma once

#include "engine/assets/Assets.h"
#include "engine/audio/MoviePlayer.h"
#include "game/core/SceneRootBase.h"
#include "game/title/TitleScreenInformation.h"
#include "game/title/TitleWindowBase.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/SpriteAtlasName.h"

namespace solvane {

class Title2StateMachine;

// Data that the states of the title share.
struct TitleContext {
    enum class Mode {
        Normal,
        // The player isn't signed in, for example during maintenance. The next tap tries again.
        Restriction,
        // The account is scheduled for deletion.
        RequestingDeletion
    };
    Mode mode = Mode::Normal;
    std::string application_version;
    std::string resource_version = "---.---.---";
    int64_t account_delete_date = 0;
    int64_t player_id = 0;
    // Set if the player has tapped, but must be signed in first. After the sign-in, the flow continues into
    // the game without another tap.
    bool is_entering = false;
    // Whether the player may skip the tutorial, because it was finished before on this device.
    // Title2TutorialSkipState asks the player, and sets the flag to false if the player chooses to play the
    // tutorial.
    bool tutorial_skip = false;
};

// The title. Its state machine leads through logos, account and session to the screen that waits for a tap,
// and from there into the game.
class Title2Scene final : public SceneRootBase {
public:
    enum StateEvent { Success, Failure, Restriction, Tap, Menu, DmmMenu, Back, Restart, Reserve, FouceExit };
    enum class SplashState { Wait, Playing, End };
    struct SplashParameter {
        Ref<UISimpleAnimationPlayer> animation_player;
        std::string animation_name;
        SplashState state = SplashState::Wait;
    };

    std::vector<SplashParameter> splash_parameter;
    Ref<SceneObject> logo_canvas;
    Ref<CustomButton> tap_screen, menu_button, dmm_menu_button, player_id_button;
    Ref<TitleScreenInformation> information;
    Ref<SceneObject> popup_parent;
    Ref<MoviePlayer> movie_controller;
    TitleContext title_context;
    Own<Title2StateMachine> state_machine;

    void TapScreen();
    void PushMenu();
    void PushDmmMenu();
    void PushPlayerID();
    // Whether all logos have been shown.
    bool IsAnimationEnd() const;
    bool IsPlaying() const;
    // Hides the player's id again, as when the title opened.
    void HidePlayerId();
    // Deletes the player's data, so that Title2AccountState creates a new account next. Returns false if some
    // of the data could not be deleted. The caller must then tell the player.
    bool DeleteLocalData();
    void FillContext();

protected:
    void OnStart() override { Begin().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

private:
    Task<> Begin();
    void StepLogos();
    void CopyPlayerId();
    std::vector<SpriteAtlasNameEnum> _spriteAtlasList;
};

class Title2StateMachine final : public StateMachine<Title2Scene> {
public:
    using StateMachine::StateMachine;

    template <class Window, class InitData> Task<Ref<Window>> CreatePopup(std::string name, InitData data) {
        return solvane::CreatePopup<Window>(std::move(name), context().popup_parent, std::move(data));
    }
};

// Base of the states of the title flow.
class TitleState : public StateMachine<Title2Scene>::State {
protected:
    Title2StateMachine& machine() const { return static_cast<Title2StateMachine&>(stateMachine()); }
    void Send(Title2Scene::StateEvent event) { stateMachine().SendEvent(event); }
    // Shows the title screen in Mode::Restriction: the player isn't signed in, and the next tap tries again.
    void ShowRestrictedTitle();
    void Enter() override { log::Info("Enter:{}", ClassName(*this)); }
};

// Both functions ask the player a question in a pop-up. The texts for the keys are in the table "Title".
Task<Choice> AskOnTitle(std::string titleKey, std::string bodyKey, bool mayCancel = true,
                        CommonWindow::WindowType type = CommonWindow::WindowType::Small);
Task<Choice> AskOnTitleText(std::string titleKey, std::string body, bool mayCancel = true,
                            std::string okKey = "OK", std::string cancelKey = "CANSEL",
                            CommonWindow::WindowType type = CommonWindow::WindowType::Small);
std::string TitleText(const std::string& key);

}
