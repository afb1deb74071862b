#pragma once

#include "engine/audio/SoundPlayer.h"
#include "game/adventure/engine/AdventureScriptBlock.h"
#include "game/core/SingletonBehaviour.h"
#include "game/world/FieldObject.h"

namespace solvane {

class AdventureLogController;
class AdventurePresetItemGroup;
class AdventureSceneProcessController;
class AdventureTalkCamera;
class BorrowedField;

// Runs one story, which may consist of several scripts. Loads the blocks (steps) and assets of each script,
// and starts the script. Exists as long as the story's scene.
class AdventureManager final : public SingletonBehaviour<AdventureManager> {
public:
    // Characters take twice the time that the script gives for a movement: 120 frames of 1/60 s for each
    // second. Everything else takes the given time.
    static constexpr float CalculationFrame = 120;

    AdventureManager();
    ~AdventureManager() override;

    // Set by the scene.
    Ref<AdventureSceneProcessController> adventureSceneController;
    Ref<AdventureTalkCamera> talkCamera;
    // Plays the voices.
    Ref<SoundSource> VoiceAsset;
    Ref<AdventureLogController> adventureLogController;
    Callback<> back_key;
    // The current script.
    int masterId = 0;
    // Whether the story is paused: while the log or the volume settings are open, or the interface is hidden.
    bool IsIgnoreUpdate = false;

    // Ends the previous script and starts this one. Completes when its first block has begun. If loading
    // fails, the player can try again or return to the title.
    Task<> StartScriptTask(int script_id, Ref<FieldObject> talker = {}, bool autoNextScript = false,
                           bool ignoreTurn = false);
    // Begins to load a script that may follow the current script, so that the new script can start sooner.
    void LoadAhead(int script_id);
    // Ends the story, and restores the field's characters, camera, music and input.
    void StateFinalize();
    bool IsInitialize() const { return state == SendEventId::ID_Initialize; }
    bool IsUpdate() const { return state == SendEventId::ID_Update; }
    bool IsFinalize() const { return state == SendEventId::ID_Finalize; }

    // Null before the first block and after the last.
    const BlockPtr& CurrentBlockData() const { return currentBlockData; }
    void SetCurrentBlockData(BlockPtr block);
    // The number of the current block, counted from 1 in the order in which the blocks began. Skipped blocks
    // aren't counted. 0 if there is no current block.
    int CurrentBlockID() const { return currentBlockID; }
    // True while taps are ignored because another script is loading or about to begin.
    bool IsIgnoreTap() const { return ignoreTap; }
    void SetIngoreTap(bool in_ignore) { ignoreTap = in_ignore; }
    // Starts the default music of stories in place of the field's. Later calls in the same story do nothing.
    void PlayMusic();
    // Hides all characters of the field until the story ends.
    void HideField();

    // The characters and objects that were created for the story (its preset). Null if there are none.
    Ref<AdventurePresetItemGroup> CurrentPresetItemGroup() const;
    void PresetDestroy();

protected:
    void OnFrame() override;
    void OnRemove() override { StateFinalize(); }

private:
    enum class SendEventId { ID_Initialize, ID_Update, ID_Finalize };
    Task<> Load(int script_id);
    // Whether the script uses the previous script's characters and objects instead of loading new ones.
    bool GoesOn(int script_id) const;
    // Shows or hides the loading screen.
    void Cover(bool in_covered);

    SendEventId state{};
    bool ignoreTap = false, is_covered = false;
    std::unique_ptr<BorrowedField> field;
    BlockPtr currentBlockData;
    int currentBlockID = 0;
    Ref<SceneObject> currentPresetItem;
    std::string preset_key;
    std::map<int, Task<std::vector<BlockPtr>>> loaded_ahead;
};

}
