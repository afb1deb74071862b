#pragma once

#include "game/adventure/engine/ScriptCameraInfo.h"
#include "game/adventure/engine/ScriptCharaModelInfo.h"
#include "game/adventure/engine/ScriptObjectModelInfo.h"

namespace solvane {

// The sheets of these two are loaded with the story; what plays is the block's sequence.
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
    // The number counts where there is no cue of this name.
    std::string id_string;
    int id = 0;
    float volume = 1;
    DERIVED_FIELDS(ScriptVoiceInfo, BlockInfo, addressableName, id_string, id, volume)
};
// Of the first block: the sheet that goes with the story.
struct ScriptBaseBgmInfo {
    std::string addressableName, id_string;
    float volume = 1;
    FIELDS(ScriptBaseBgmInfo, addressableName, id_string, volume)
};

// Covers the screen with a colour, or uncovers it.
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

// How strongly a layer of the characters before a picture shows.
struct ScriptRendererInfo : BlockInfo {
    struct StartAlphaInfo {
        bool isActive = false;
        float alpha = 1;
        FIELDS(StartAlphaInfo, isActive, alpha)
    };
    int id = 0;
    float executeTime = 0, alpha = 0;
    // Else it begins as it is.
    StartAlphaInfo startinfo;
    DERIVED_FIELDS(ScriptRendererInfo, BlockInfo, id, executeTime, alpha, startinfo)
};

// Goes on with another script.
struct ScriptAutoNextDataList : BlockInfo {
    int nextAdventureScriptMasterID = 0;
    float waitTime = 0;
    DERIVED_FIELDS(ScriptAutoNextDataList, BlockInfo, nextAdventureScriptMasterID, waitTime)
};
// A choice of the player: the script that it leads to, and what he says.
struct ScriptSelectMessage {
    int ID = 0;
    std::string MES;
    FIELDS(ScriptSelectMessage, ID, MES)
};

// The next block comes by itself, so long after the text and the voice.
struct AutoNextBlock {
    bool enable = false;
    float waitTime = 0;
    FIELDS(AutoNextBlock, enable, waitTime)
};
struct MessageInfo {
    enum class WindowType { CharaNone, Chara2d };
    enum class FaceType { Defalt, Smile, Cry, Rage };
    WindowType charaWindow{};
    // Whose picture stands beside the message; below 0 for none.
    int characterId = 0;
    FaceType face{};
    FIELDS(MessageInfo, charaWindow, characterId, face)
};
// A change of the 2D face, in frames of 1/60 s since it began to change.
struct ScriptScheduledFaceCommandInfo {
    std::string faceCommand;
    float delayFrame = -1;
    FIELDS(ScriptScheduledFaceCommandInfo, faceCommand, delayFrame)
};
// Whose mouth follows the voice, and who moves it likewise.
struct ScriptLipSyncInfo {
    // Below 0 for those of the field, as `AdventureCharacters` has them.
    int lipSyncOliginalPresetCharacterID = -1;
    std::vector<int> copyPresetCharacterID;
    FIELDS(ScriptLipSyncInfo, lipSyncOliginalPresetCharacterID, copyPresetCharacterID)
};
struct ScriptTimeline {
    std::string key;
    // The next block lets it go on.
    bool NextBlockContinue = false;
    // For its tracks, one after the other.
    std::vector<int> bindPresetCharacterID;
    FIELDS(ScriptTimeline, key, NextBlockContinue, bindPresetCharacterID)
};

// One step of a story: at most one message, and what happens with it.
struct AdventureScriptBlock {
    // Of its file.
    std::string key;
    std::string bustUpPrefab, adv2dFacePrefab, fadeInOption, faceCommand;
    std::vector<ScriptScheduledFaceCommandInfo> faceCommandList;
    // Who speaks; nobody, and the window closes.
    std::string messengerName;
    // With the marks that `AdventureMessageText` reads.
    std::string messegeText;
    std::string nameLocalizeTableKey, textLocalizeTableName, textLocalizeTableKey;
    // The text's reading, for the mouth.
    std::string lipText;
    float messageDelay = 0;
    MessageInfo messageWindow;
    AutoNextBlock autoNextBlock;
    bool lensFlareOn = false, ignoreblink = false;
    // From here on nothing of the field is seen.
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

    // The characters stand before a picture instead of in the field.
    bool HasBackground() const { return !bgImageInfos.empty(); }
    // In place of a drawn face's key: nobody's is there any more.
    static constexpr const char* NO_FACE = "非表示";
    // Who speaks isn't on the stage, but drawn beside his message.
    bool HasDrawnFace() const { return !adv2dFacePrefab.empty() && adv2dFacePrefab != NO_FACE; }

    FIELDS(AdventureScriptBlock, bustUpPrefab, adv2dFacePrefab, fadeInOption, faceCommand, faceCommandList,
           messengerName, messegeText, nameLocalizeTableKey, textLocalizeTableName, textLocalizeTableKey,
           lipText, messageDelay, messageWindow, autoNextBlock, lensFlareOn, ignoreblink, objectAllHide,
           bigMouth, baseBgmInfo, voiceInfos, voiceLipSyncInfos, characterModelInfos, renderInfos,
           cameraInfos, objectModelInfos, soundEffectInfos, backGroundMusicInfos, fadeInfos, stillInfos,
           movieInfos, bgImageInfos, autoNextDataList, select, AddressableKey_Timeline)
};

// A block's file.
struct AdventureBlockData {
    AdventureScriptBlock data;
    FIELDS(AdventureBlockData, data)
};

using BlockRef = std::shared_ptr<const AdventureScriptBlock>;

}
