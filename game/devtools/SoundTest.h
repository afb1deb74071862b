#pragma once

#include "engine/ui/TextInput.h"
#include "game/core/SceneRootBase.h"
#include "game/core/SoundManager.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Plays any sound of the game, and sets the volumes.
class SoundTest final : public SceneRootBase {
public:
    // A list in which one entry is chosen. There are three lists: all cue sheets, the cues of the chosen
    // sheet, and its streamed music.
    struct Choice {
        Ref<Label> text;
        Ref<CustomButton> up, down;
        std::vector<std::string> names;
        int index = 0;

        const std::string& Name() const { return names.at(size_t(index)); }
        void Move(int by);
        std::string Shown() const;
    };
    struct Player {
        Ref<CustomButton> play, stop;
        Ref<Toggle> loop;
    };

    Choice sheets, cues, streams;
    Player cue_player, stream_player;
    Ref<CustomButton> load_button, unload_button;
    // Shows the category of the cue chosen in `streams`, or in `cues` if `streams` is empty.
    Ref<Label> category_text;
    // One label and one slider for each VolumeCategory, in the order of the enumeration.
    std::vector<Ref<Label>> text_volume_list;
    std::vector<Ref<Slider>> slider_volume_list;
    // Four numbers that select the voice line to play: the character's id, the SystemVoiceType, and the ids
    // of two parts of the character's costume (0 for none).
    std::vector<Ref<TextInput>> system_voice_list;
    Ref<CustomButton> system_voice_button;
    // Shown until the scene is ready.
    Ref<SceneObject> object_loading;

protected:
    void OnStart() override { Begin().Forget(); }
    void OnRemove() override;

private:
    static constexpr float fade_time = 1;

    Task<> Begin();
    void Connect(Choice& choice, Callback<> moved);
    Task<> ShowSheet();
    std::string Address() const { return "Sound/" + sheets.Name(); }

    void OnLoadClick();
    void OnUnloadClick();
    void PlayCue();
    void PlayStream();
    void OnSystemVoicePlayClick();
    void UpdateSoundText();

    std::shared_ptr<const CueSheet> sheet;
    // The addresses of the loaded cue sheets. Each load needs exactly one unload.
    std::set<std::string> loaded_sheets;
    LatestRequest sheet_request;
};

}
