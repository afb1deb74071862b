#pragma once

#include "game/adventure/engine/ScriptCameraInfo.h"
#include "game/adventure/engine/ScriptCharaModelInfo.h"
#include "game/adventure/engine/ScriptObjectModelInfo.h"

namespace solvane {

// ScriptSEInfo and ScriptBGMInfo only name the cue sheets to load. The sounds are played by the animated
// sequence that the block starts (see ScriptTimeline). Until `delayTime` seconds have passed, the next
// block doesn't begin by itself. The game ignores the other fields.
struct ScriptSEInfo : BlockInfo {
    std::string addressableName;
    int id = 0;
    float volume = -1;
    bool loop = false;
    DERIVED_FIELDS(ScriptSEInfo, BlockInfo, addressableName, id, volume, loop)
};
struct ScriptBGMInfo : BlockInfo {
    std::string addressableName;
    int id = 0;
    float volume = -1;
    bool environmental = false;
    DERIVED_FIELDS(ScriptBGMInfo, BlockInfo, addressableName, id, volume, environmental)
};
struct ScriptVoiceInfo : BlockInfo {
    std::string addressableName;
    // The cue's name. If the cue sheet `addressableName` has no cue of that name, the cue with the number
    // `id` is played.
    std::string id_string;
    int id = 0;
    float volume = 1;
    DERIVED_FIELDS(ScriptVoiceInfo, BlockInfo, addressableName, id_string, id, volume)
};
// Background music for the whole story. The game ignores this setting, and reads it only because the blocks'
// files contain it.
struct ScriptBaseBgmInfo {
    std::string addressableName, id_string;
    float volume = 1;
    FIELDS(ScriptBaseBgmInfo, addressableName, id_string, volume)
};

// Fades the screen to a colour, or back.
struct ScriptFadeInfo : BlockInfo {
    enum class FADE_TYPE { NONE = -1, IN, OUT };
    float executeTime = 0;
    FADE_TYPE executeType{};
    BlockColor color;
    DERIVED_FIELDS(ScriptFadeInfo, BlockInfo, executeTime, executeType, color)
};
struct ScriptStillInfo : BlockInfo {
    int adventureStillMasterID = 0;
    DERIVED_FIELDS(ScriptStillInfo, BlockInfo, adventureStillMasterID)
};
struct ScriptMovieInfo : BlockInfo {
    int adventureMovieMasterID = -1;
    DERIVED_FIELDS(ScriptMovieInfo, BlockInfo, adventureMovieMasterID)
};
// A picture behind the characters.
struct ScriptBGImageInfo : BlockInfo {
    enum { Transparent = -1, Black = -2, White = -3 };
    int adventureBGImageMasterID = Transparent;
    bool IsPicture() const { return adventureBGImageMasterID >= 0; }
    DERIVED_FIELDS(ScriptBGImageInfo, BlockInfo, adventureBGImageMasterID)
};

// Fades one of the layers on which characters stand in front of a background picture.
struct ScriptRendererInfo : BlockInfo {
    struct StartAlphaInfo {
        bool isActive = false;
        float alpha = 1;
        FIELDS(StartAlphaInfo, isActive, alpha)
    };
    int id = 0;
    float executeTime = 0, alpha = 0;
    // The alpha at which the fade begins. If `isActive` is false, the layer's present alpha is used.
    StartAlphaInfo startinfo;
    DERIVED_FIELDS(ScriptRendererInfo, BlockInfo, id, executeTime, alpha, startinfo)
};

// Continues with another script after `waitTime` seconds.
struct ScriptAutoNextDataList : BlockInfo {
    int nextAdventureScriptMasterID = 0;
    float waitTime = 0;
    DERIVED_FIELDS(ScriptAutoNextDataList, BlockInfo, nextAdventureScriptMasterID, waitTime)
};
// A choice for the player: the script that it leads to, and its text.
struct ScriptSelectMessage {
    int ID = 0;
    std::string MES;
    FIELDS(ScriptSelectMessage, ID, MES)
};

struct AutoNextBlock {
    // Whether the next block begins by itself, `waitTime` seconds after the text and the voice have ended.
    bool enable = false;
    // In auto mode, a time above 0 replaces the usual waiting time, even if `enable` is false.
    float waitTime = 0;
    FIELDS(AutoNextBlock, enable, waitTime)
};
struct MessageInfo {
    enum class WindowType { CharaNone, Chara2d };
    enum class FaceType { Defalt, Smile, Cry, Rage };
    WindowType charaWindow{};
    // The character whose picture is shown beside the message; below 0 for none.
    int characterId = 0;
    FaceType face{};
    FIELDS(MessageInfo, charaWindow, characterId, face)
};
// Changes the expression of a speaker's 2D portrait. `delayFrame` counts frames of 1/60 s from the beginning
// of the script block or, if the portrait first has to slide in, from the end of that movement.
struct ScriptScheduledFaceCommandInfo {
    std::string faceCommand;
    float delayFrame = -1;
    FIELDS(ScriptScheduledFaceCommandInfo, faceCommand, delayFrame)
};
// The character whose mouth follows the voice, and other characters whose mouths copy the movement.
struct ScriptLipSyncInfo {
    // The character that speaks: an index in `AdventurePresetItemGroup::charaItemGroup`, or a negative id
    // (see `AdventureCharacters::PLAYER_ID`).
    int lipSyncOliginalPresetCharacterID = -1;
    std::vector<int> copyPresetCharacterID;
    FIELDS(ScriptLipSyncInfo, lipSyncOliginalPresetCharacterID, copyPresetCharacterID)
};
struct ScriptTimeline {
    std::string key;
    // If true, the sequence continues during the next block, and the next block's own sequence isn't played.
    bool NextBlockContinue = false;
    // The character or object that each track of the sequence controls; sound tracks are left out. Each
    // number is an index in the list that `AdvTrack::items` selects, or a negative id such as
    // `AdventureCharacters::PLAYER_ID`.
    std::vector<int> bindPresetCharacterID;
    FIELDS(ScriptTimeline, key, NextBlockContinue, bindPresetCharacterID)
};

// One step of a story: at most one message, and what happens at the same time.
struct AdventureScriptBlock {
    // The asset key of the block's file.
    std::string key;
    std::string bustUpPrefab, adv2dFacePrefab, fadeInOption, faceCommand;
    std::vector<ScriptScheduledFaceCommandInfo> faceCommandList;
    // The speaker's name. The message window closes if both name and text are empty.
    std::string messengerName;
    // May contain the marks that `AdventureMessageText` explains.
    std::string messegeText;
    std::string nameLocalizeTableKey, textLocalizeTableName, textLocalizeTableKey;
    // The text in katakana, for the movement of the mouth.
    std::string lipText;
    float messageDelay = 0;
    MessageInfo messageWindow;
    AutoNextBlock autoNextBlock;
    bool lensFlareOn = false, ignoreblink = false;
    // From this block until the end of the story, the field's characters are hidden.
    bool objectAllHide = false;
    bool bigMouth = false;
    ScriptBaseBgmInfo baseBgmInfo;
    std::vector<ScriptVoiceInfo> voiceInfos;
    ScriptLipSyncInfo voiceLipSyncInfos;
    std::vector<ScriptCharaModelInfo> characterModelInfos;
    std::vector<ScriptRendererInfo> renderInfos;
    std::vector<ScriptCameraInfo> cameraInfos;
    std::vector<ScriptObjectModelInfo> objectModelInfos;
    std::vector<ScriptSEInfo> soundEffectInfos;
    std::vector<ScriptBGMInfo> backGroundMusicInfos;
    std::vector<ScriptFadeInfo> fadeInfos;
    std::vector<ScriptStillInfo> stillInfos;
    std::vector<ScriptMovieInfo> movieInfos;
    std::vector<ScriptBGImageInfo> bgImageInfos;
    std::vector<ScriptAutoNextDataList> autoNextDataList;
    std::vector<ScriptSelectMessage> select;
    ScriptTimeline AddressableKey_Timeline;

    // Whether the characters stand in front of a background picture instead of in the field.
    bool HasBackground() const { return !bgImageInfos.empty(); }
    // A value for `adv2dFacePrefab` that removes the speaker's 2D portrait.
    static constexpr const char* NO_FACE = "非表示";
    // Whether the speaker's 2D portrait is shown beside the message.
    bool HasDrawnFace() const { return !adv2dFacePrefab.empty() && adv2dFacePrefab != NO_FACE; }

    FIELDS(AdventureScriptBlock, bustUpPrefab, adv2dFacePrefab, fadeInOption, faceCommand, faceCommandList,
           messengerName, messegeText, nameLocalizeTableKey, textLocalizeTableName, textLocalizeTableKey,
           lipText, messageDelay, messageWindow, autoNextBlock, lensFlareOn, ignoreblink, objectAllHide,
           bigMouth, baseBgmInfo, voiceInfos, voiceLipSyncInfos, characterModelInfos, renderInfos,
           cameraInfos, objectModelInfos, soundEffectInfos, backGroundMusicInfos, fadeInfos, stillInfos,
           movieInfos, bgImageInfos, autoNextDataList, select, AddressableKey_Timeline)
};

// The root object of a block's asset file.
struct AdventureBlockData {
    AdventureScriptBlock data;
    FIELDS(AdventureBlockData, data)
};

using BlockPtr = std::shared_ptr<const AdventureScriptBlock>;

}
