#pragma once

#include "engine/animation/Sequence.h"
#include "engine/async/Task.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/KeyGuideType.h"

namespace solvane {

class ControllerData;

// What the player can do while a scene plays in the field. A tap leads on as in stories. A menu holds the
// scene: to skip the rest, read again what was said, set the volume, or look at the picture alone.
class TimeLineMenu final : public Object, private SolvaneActions::IADVActions {
public:
    explicit TimeLineMenu(Ref<SequencePlayer> director);

    // From now on the player can use it.
    Task<> Begin();
    // Shows all of what is being said, or leads to the next line; from the picture alone back to the menu.
    void TapAreaAction();
    // Holds the scene, or goes on with it; from the picture alone it leads back to the menu.
    void PushPauseButton();
    // These are the menu's buttons, and do nothing without it.
    void PushSkipButton();
    void PushLogButton();
    void PushOptionButton();
    void PushFullScreenButton();

    // A line that was spoken.
    struct LogItemInfo {
        std::string message, name;
        // None when it has no voice.
        std::optional<ScriptVoiceInfo> assetClip;
    };
    std::vector<LogItemInfo> LogCreate() const;

protected:
    void OnDestroyed() override;

private:
    void OnSkip(const ActionContext& context) override;
    void OnPause(const ActionContext& context) override;

    // The menu can be used.
    bool IsMenuOpen() const;
    Task<> Pause();
    void Resume();
    // In seconds of the scene: where the next line begins, and the last moment, which is always seen.
    float NextLine() const;
    float Ending() const;
    void GoTo(float time) const;
    void SetFullScreen(bool in_full);
    Task<> AskToSkip();
    Task<> PauseToSkip();
    Task<> ReadLog();
    Task<> SetVolume();
    // The gamepad's and the keyboard's part, in place of the one before.
    ControllerData& NewController(KeyGuideType guide, const char* name);
    void SetController();
    void SetControllerPause();
    void SetControllerFullScreen();
    void RemoveController();

    const Ref<SequencePlayer> playable_director;
    Ref<SceneObject> demo_controller_object, pause_object;
    // What the picture alone doesn't show.
    Ref<SceneObject> message_object;
    // The log or the volume, until it is closed.
    Task<> window;
    std::shared_ptr<ControllerData> controller;
};

}
