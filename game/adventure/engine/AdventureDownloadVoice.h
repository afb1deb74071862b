#pragma once

#include "engine/core/Reflection.h"
#include "engine/scene/SceneObject.h"

namespace solvane {

// The asset label under which all voices of a main quest are downloaded.
struct AdAdventureDownloadVoiceLabel {
    int questId = 0;
    std::string label;
    FIELDS(AdAdventureDownloadVoiceLabel, questId, label)
};
struct AdventureDownloadVoiceLabelList {
    std::vector<AdAdventureDownloadVoiceLabel> labelList;
    FIELDS(AdventureDownloadVoiceLabelList, labelList)
};

// Offers the player the voices of the current quest's stories, and knows whether they are downloaded.
namespace AdventureDownloadVoice {

// Offers to download the voices of a main quest that has just begun, unless the player has turned off this
// offer in the settings. Call this before every story or cut scene. Completes when the download has ended or
// was declined. The offer's window becomes a child of `parent`.
Task<> CheckAdvVoiceDL(Ref<SceneObject> parent);
// Whether the current quest's voices are downloaded. Call CheckAdvVoiceDL first.
bool IsDownloaded();

}

// CheckAdvVoiceDL normally offers to download a quest's voices only at the quest's first step. Menus and
// buttons that continue a quest call these functions, so that later steps offer the download, too.
namespace AdventureVoiceDLInfoSetting {

// Lets the next call of CheckAdvVoiceDL offer the download at any step of a main quest.
void SettingDL();
// Does the same as `SettingDL`, unless the player has declined the voices of this quest. Called by the button
// in the field that takes the player to the quest's next step.
void SettingDLOnTheWay(int quest_id);

}

}
