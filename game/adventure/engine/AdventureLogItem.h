#pragma once

#include "engine/async/LatestRequest.h"
#include "engine/audio/SoundPlayer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// A line of the log, with its speaker. A line with a voice can be played again.
class AdventureLogItem final : public Behaviour, public ControllerBase {
public:
    // Set by the object's template in content/. `voiceButton` is only shown if the line has a voice.
    Ref<Label> NameTextGui, TextGui;
    Ref<CustomButton> voiceButton;
    // The graphics of `voiceButton` while the voice is silent, and while the voice plays.
    Ref<Graphic> offText, onText;
    Ref<SceneObject> cursorParent;
    // Whether a sound is played when the player closes the notice that the voice is missing.
    bool _soundsAfterNotice = false;
    // Called before the line's voice is replayed.
    Callback<> beforeVoice;

    // `is_mute` is set if the voice isn't downloaded. `voiceButton` then shows a notice instead of playing
    // the voice.
    void CreatAdventureLogItem(std::string name, std::string text, std::optional<ScriptVoiceInfo> voice,
                               bool is_mute);
    bool IsPlaying() const;
    // Stops the replay of the line's voice, even if the sound is still loading.
    void StopVoice();

    SceneObject* cursor() const override { return cursorParent.Get(); }
    void SelectController() override { voiceButton->SelectController(); }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { StopVoice(); }

private:
    void OnClickVoice();
    Task<> playVoiceAction();
    void InfomationButtonAction() const;

    std::optional<ScriptVoiceInfo> voice;
    bool mute = false;
    LatestRequest sheetRequest;
    SoundPlayer player;
};

}
