#pragma once

#include "engine/audio/SoundPlayer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// A line of a log: who said what. One that was spoken can be heard again.
class AdventureLogItem final : public Behaviour, public ControllerBase {
public:
    // Set by the template. The button shows only beside what was spoken.
    Ref<Label> NameTextGui, TextGui;
    Ref<CustomButton> voiceButton;
    // On the button: what it is for, while it is silent and while it sounds.
    Ref<Graphic> offText, onText;
    Ref<SceneObject> cursorParent;
    // Set by the log.
    bool _soundsAfterNotice = false;

    // Without its sheet downloaded, a voice is only told of.
    void CreatAdventureLogItem(std::string name, std::string text, std::optional<ScriptVoiceInfo> voice,
                               bool is_mute);
    bool IsPlaying() const;

    SceneObject* cursor() const override { return cursorParent.Get(); }
    void SelectController() override { voiceButton->SelectController(); }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override { player.Stop(true); }

private:
    void OnClickVoice();
    Task<> playVoiceAction();
    void InfomationButtonAction() const;

    std::optional<ScriptVoiceInfo> voice;
    bool mute = false;
    SoundPlayer player;
};

}
