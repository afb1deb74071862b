#pragma once

#include "engine/core/Fields.h"
#include "engine/scene/SceneObject.h"

namespace solvane {

// The voices of a main quest are downloaded together, under a label of their own.
struct AdAdventureDownloadVoiceLabel {
    int questId = 0;
    std::string label;
    FIELDS(AdAdventureDownloadVoiceLabel, questId, label)
};
struct AdventureDownloadVoiceLabelList {
    std::vector<AdAdventureDownloadVoiceLabel> labelList;
    FIELDS(AdventureDownloadVoiceLabelList, labelList)
};

// Whether the stories of the current quest speak.
namespace AdventureDownloadVoice {

// Before a story or a scene plays: at the beginning of a main quest the player is asked whether he wants its
// voices, unless his settings say no. Done once they are there, or won't come. The question stands below the
// parent.
Task<> CheckAdvVoiceDL(Ref<SceneObject> parent);
// As that check has found it.
bool IsDownloaded();

}

// For who goes on with a quest from elsewhere.
namespace AdventureVoiceDLInfoSetting {

// The next check asks him wherever he is in the quest.
void SettingDL();
// The same for who only takes a short cut there, unless he has declined already.
void SettingDLOnTheWay(int quest_id);

}

}
