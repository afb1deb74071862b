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

// Runs one story, which may go through several scripts: it loads what they consist of, and has them played.
// It lives as long as the story's scene.
class AdventureManager final : public SingletonBehaviour<AdventureManager> {
public:
    // Ticks that a second of an authored time counts for characters; for all else it is half as many. A tick
    // is a frame.
    static constexpr float CalculationFrame = 120;

    AdventureManager();
    ~AdventureManager() override;

    // Set by the scene.
    Ref<AdventureSceneProcessController> adventureSceneController;
    Ref<AdventureTalkCamera> talkCamera;
    // Speaks its lines.
    Ref<SoundSource> VoiceAsset;
    Ref<AdventureLogController> adventureLogController;
    Callback<> back_key;
    // The script that plays.
    int masterId = 0;
    // The player looks at the picture or sets the volume, and the story waits.
    bool IsIgnoreUpdate = false;

    // Done when the story plays. Loading is tried again as long as the player wants it; otherwise he is led
    // to the title. The next script of a story ends what the last one has made.
    Task<> StartScriptTask(int script_id, Ref<FieldObject> talker = {}, bool autoNextScript = false,
                           bool ignoreTurn = false);
    // One that may follow, so that it begins at once.
    void LoadAhead(int script_id);
    // Whatever the story took from the field is there again.
    void StateFinalize();
    bool IsInitialize() const { return state == SendEventId::ID_Initialize; }
    bool IsUpdate() const { return state == SendEventId::ID_Update; }
    bool IsFinalize() const { return state == SendEventId::ID_Finalize; }

    // None before the first block and after the last.
    const BlockRef& CurrentBlockData() const { return currentBlockData; }
    void SetCurrentBlockData(BlockRef block);
    // Which one of its script it is, from 1; 0 for none.
    int CurrentBlockID() const { return currentBlockID; }
    // A script loads or leads to another one: taps do nothing.
    bool IsIgnoreTap() const { return ignoreTap; }
    void SetIngoreTap(bool in_ignore) { ignoreTap = in_ignore; }
    // Starts the default music of stories in place of the field's. Later calls in the same story do nothing.
    void PlayMusic();
    // Nothing of the field is seen any more, as long as the story plays.
    void HideField();

    // None for scripts without a preset.
    Ref<AdventurePresetItemGroup> CurrentPresetItemGroup() const;
    void PresetDestroy();

protected:
    void OnFrame() override;
    void OnRemove() override { StateFinalize(); }

private:
    enum class SendEventId { ID_Initialize, ID_Update, ID_Finalize };
    Task<> Load(int script_id);
    // Among the same figures, in the same place.
    bool GoesOn(int script_id) const;
    // Whoever loads shows nothing else.
    void Cover(bool in_covered);

    SendEventId state{};
    bool ignoreTap = false, is_covered = false;
    std::unique_ptr<BorrowedField> field;
    BlockRef currentBlockData;
    int currentBlockID = 0;
    Ref<SceneObject> currentPresetItem;
    // Its asset.
    std::string preset_key;
    std::map<int, Task<std::vector<BlockRef>>> loaded_ahead;
};

}
