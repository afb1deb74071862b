/*
 * Finds the current quest's voice label and, if the conditions are met, asks the player and
 * downloads the voices under it. CheckAdvVoiceDL drives everything: it stores the label in
 * `current_label`, on which IsDownloaded relies, and then decides whether to offer a download. The
 * functions of AdventureVoiceDLInfoSetting only set flags that its next call reads. Only the first
 * entry of `current_quest` counts as the current quest.
 */
#include "game/adventure/engine/AdventureDownloadVoice.h"

#include "engine/assets/Assets.h"
#include "game/adventure/engine/DownloadVoicePopup.h"
#include "game/core/DownloadManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

// Set by SettingDL and used up by the next CheckAdvVoiceDL, whether or not that call offers
// anything.
static RunLocal<bool> isVoiceDownload;
// Set by CheckAdvVoiceDL: the download label for the current quest's voices, or empty if there are none.
static RunLocal<std::string> current_label;
// The id of the quest whose voices the player has declined to download, or 0. `SettingDLOnTheWay` doesn't
// offer the voices of this quest again.
static RunLocal<int> declined_quest;

static const CurrentQuestParameter* FirstQuest() {
    const auto& quests = GameDataAccessor::instance()->system->current_quest;
    return quests.empty() ? nullptr : &quests.front();
}

// If several rows name the same quest, the last one wins. Without a row the result is empty, which
// means that the quest has no voices to offer.
static Task<std::string> Getlabel(int quest_id) {
    const auto list = co_await LoadAsset<AdventureDownloadVoiceLabelList>("AdvVoiceDLSetting").WhenLoaded();
    std::string label;
    for (const auto& row : list->labelList)
        if (row.questId == quest_id) label = row.label;
    co_return label;
}

static bool FullVoiceCheck(const CurrentQuestParameter* quest, bool is_offered_again) {
    return quest && quest->questType == int(QuestTypes::Main) && (is_offered_again || quest->step == 1);
}

static bool OptionCheck() { return GameDataAccessor::instance()->system->download_data.is_voice_download; }

static Task<bool> OpenVoiceDLWindow(Ref<SceneObject> parent) {
    co_await LocalizeManager::instance()->LoadStringTableAsync("Title");
    DownloadVoicePopupInitData data;
    data._WithVoiceDLNum = SystemUtility::GetDataSizeString(DownloadManager::instance()->downloadBulkSize());
    data._NoVoiceDLNum = SystemUtility::GetDataSizeString(0);
    const auto popup =
        co_await CreatePopup<DownloadVoicePopup>("Adventure/DownloadVoicePopup", parent, std::move(data));
    const bool is_wanted = co_await popup->Ask() == Choice::Ok;
    popup->Close();
    co_return is_wanted;
}

// Returns false if the download failed, rather than throwing. The callback only ends the wait, so
// the outcome is read from the download manager afterwards.
static Task<bool> DownloadAdvVoice(std::string label) {
    const TaskSource<> done;
    DownloadManager::instance()->DownloadBulkResource({std::move(label)}, [done] { done.SetResult(); });
    co_await done.task();
    const bool is_there = !DownloadManager::instance()->isDownloadError();
    if (!is_there) log::Error("ダウンロードに失敗しました");
    co_return is_there;
}

Task<> AdventureDownloadVoice::CheckAdvVoiceDL(Ref<SceneObject> parent) {
    const CurrentQuestParameter* quest = FirstQuest();
    // The exchange runs even if there is no quest or the quest isn't a main quest, so a permission
    // from SettingDL lasts for exactly one call.
    const bool is_asked = FullVoiceCheck(quest, std::exchange(*isVoiceDownload, false)) && OptionCheck();
    // Copied before the first wait, because `quest` points into the `current_quest` list and isn't
    // used after that wait.
    const int quest_id = quest ? quest->questId : 0;
    *current_label = quest ? co_await Getlabel(quest_id) : "";
    // These checks come after the label is set, so that IsDownloaded gives an answer for this
    // quest even when nothing is offered.
    if (!is_asked || current_label->empty() || IsDownloaded()) co_return;
    const auto downloads = DownloadManager::instance();
    downloads->CheckBulkDownloadSize(*current_label);
    if (downloads->isNoData()) co_return;
    // With a size of 0 the player isn't asked, but the code below still runs and passes the label
    // to SetTempDLLabel.
    if (downloads->downloadBulkSize() > 0 && !co_await OpenVoiceDLWindow(parent)) {
        *declined_quest = quest_id;
        co_return;
    }
    // The label is recorded only after a download without errors. After a failure this still
    // completes normally, and the caller learns the result from IsDownloaded.
    if (co_await DownloadAdvVoice(*current_label)) downloads->SetTempDLLabel(*current_label);
}

// Without a label this is false, so a quest that has no voice label counts as not downloaded.
bool AdventureDownloadVoice::IsDownloaded() {
    return !current_label->empty() && DownloadManager::instance()->CheckDoneTempData(*current_label);
}

void AdventureVoiceDLInfoSetting::SettingDL() {
    *isVoiceDownload = true;
    *declined_quest = 0;
}

void AdventureVoiceDLInfoSetting::SettingDLOnTheWay(int quest_id) {
    if (*declined_quest != quest_id) SettingDL();
}

}
