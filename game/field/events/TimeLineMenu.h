#pragma once

#include "engine/animation/Sequence.h"
#include "engine/async/Task.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

class ControllerData;

// The player's controls while a cut scene plays in the field. A tap advances the scene, as in stories. The
// pause menu can skip the rest, show the log of lines, set the volume, or hide everything except the cut
// scene ("full screen").
class TimeLineMenu final : public Object, private SolvaneActions::IADVActions {
public:
    explicit TimeLineMenu(Ref<SequencePlayer> director);

    // Shows the controls, and binds gamepad and keyboard.
    Task<> Begin();
    // Completes the line that is being typed, or jumps to the next one. While the scene is paused, this
    // function does the same as PushPauseButton.
    void TapAreaAction();
    // Pauses or resumes the scene. If PushFullScreenButton has hidden the pause menu, only shows that menu
    // again.
    void PushPauseButton();
    // The buttons of the pause menu. They do nothing while that menu is closed.
    void PushSkipButton();
    void PushLogButton();
    void PushOptionButton();
    void PushFullScreenButton();

    // A line of dialogue, with the speaker's name.
    struct LogItemInfo {
        std::string message, name;
        // Empty if the line has no voice.
        std::optional<ScriptVoiceInfo> assetClip;
    };
    std::vector<LogItemInfo> LogCreate() const;

protected:
    void OnDestroyed() override;

private:
    void OnSkip(const ActionContext& context) override;
    void OnPause(const ActionContext& context) override;

    // Whether the pause menu is open, without a window over it.
    bool IsMenuOpen() const;
    Task<> Pause();
    void Resume();
    // In seconds from the scene's beginning. NextLine is the start of the next line. Ending is the start of
    // the last half second, which is shown even after a skip.
    float NextLine() const;
    float Ending() const;
    void GoTo(float time) const;
    void SetFullScreen(bool in_full);
    Task<> AskToSkip();
    Task<> PauseToSkip();
    Task<> ReadLog();
    Task<> SetVolume();
    // Replaces the gamepad and keyboard bindings with an empty set, to which the caller adds new bindings.
    ControllerData& NewController(KeyGuideType guide, const char* name);
    void SetController();
    void SetControllerPause();
    void SetControllerFullScreen();
    void RemoveController();

    const Ref<SequencePlayer> playable_director;
    Ref<SceneObject> demo_controller_object, pause_object;
    // The subtitles, which PushFullScreenButton hides.
    Ref<SceneObject> message_object;
    // Runs while a window is open over the pause menu: the log, the volume, or the question whether to skip.
    Task<> window_task;
    std::shared_ptr<ControllerData> controller;
};

}
