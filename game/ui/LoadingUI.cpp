/*
 * Runs three indicators: one for requests, the full loading screen and a download gauge. The
 * loading screen locks input when it starts to cover the scene and releases it when it starts to
 * uncover it. Its transitions go through Wipe, which keeps the caller's callback in `pending_`
 * until the animation ends or another one replaces it. The gauge polls DownloadManager while it is
 * visible and hides itself when there is nothing to show.
 */
#include "game/ui/LoadingUI.h"

#include "engine/core/Random.h"
#include "engine/ui/Label.h"
#include "game/core/DownloadManager.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void ConnectingUIContoroller::Display(bool shown) {
    // If the indicator is shown already, don't restart its animation.
    if (shown && loadUiCanvas->ActiveSelf()) return;
    loadUiCanvas->SetActive(shown);
    shown ? loadingPlayer->Play("Loading") : loadingPlayer->Stop();
}

void LoadingUIContoroller::Display(bool disp, Callback<> callBack, bool alreadyDispWipeSkip) {
    if (disp && !inputLock_) inputLock_ = CustomButton::LockInput(this);
    if (!disp) {
        inputLock_ = nullptr;
        // On a hidden screen no animation would play, so the callback would never run.
        if (!IsShown()) return callBack();
        // Stays true until Hidden runs or the screen is covered again, so it marks the uncovering
        // wipe and not the covering one.
        isWipePlaying = true;
        return Wipe("FadeOut", std::move(callBack), {this, &LoadingUIContoroller::Hidden});
    }
    // A covering wipe that is still running counts as covered, so the callback runs at once.
    // During an uncovering wipe the skip doesn't apply, because the screen has to be covered
    // again.
    if (alreadyDispWipeSkip && IsShown() && !isWipePlaying) return callBack();
    isWipePlaying = false;
    loadUiCanvas->SetActive(true);
    ShowTopic();
    ShowCharacter().Forget();
    Wipe("FadeIn", std::move(callBack), {});
    loadingPlayer->Play("Loading");
    sdCharaPlayer->Play("SDAnim");
}

// Plays a wipe. If it replaces a running one, the callbacks of both still run, each once.
void LoadingUIContoroller::Wipe(std::string_view state, Callback<> callBack, Callback<> end) {
    Callback<> replaced = std::exchange(pending_, std::move(callBack));
    // `end` runs first, so after a fade-out the callback already finds the screen hidden.
    // `pending_` is emptied before its callback runs, so that callback can start another wipe.
    wipePlayer->Play(state, {this, [this, end] {
                                 end();
                                 std::exchange(pending_, {})();
                             }});
    // Called after Play, so a replaced callback that calls Display again acts on the new wipe.
    replaced();
}

void LoadingUIContoroller::Hidden() {
    loadingPlayer->Stop();
    sdCharaPlayer->Stop();
    isWipePlaying = false;
    loadUiCanvas->SetActive(false);
}

void LoadingUIContoroller::ShowTopic() {
    auto master = MasterDataAccessor::instance();
    int count = master->GetTopicsMasterCount();
    topics_object->SetActive(count > 0);
    if (count == 0) return;
    auto topic = master->GetTopicsMasterData(Random::Below(count));
    auto texts = LocalizeManager::instance();
    topics_title->text = texts->GetLocalizedString("TopicsTitle", topic->titleKey);
    topics_body->text = texts->GetLocalizedString("TopicsBody", topic->bodyKey);
}

// The wipe doesn't wait for this task. The previous picture stays visible until the new one has
// loaded, and also if the request yields none.
Task<> LoadingUIContoroller::ShowCharacter() {
    // Without a sprite, the image would be a white square.
    shChara->color.a = shChara->sprite ? 1 : 0;
    auto characters = MasterDataAccessor::instance()->GetSDCharacterMaster();
    if (characters.empty()) {
        if (!sdCharaList.empty()) SetCharacter(sdCharaList[size_t(Random::Below(int(sdCharaList.size())))]);
        co_return;
    }
    std::string path = characters.at(size_t(Random::Below(int(characters.size())))).addressable_path;
    if (auto picture = co_await characterRequest_.Await(LoadAsset<Picture>(path).WhenLoaded()))
        SetCharacter({*picture});
}

void LoadingUIContoroller::SetCharacter(Sprite sprite) const {
    shChara->sprite = std::move(sprite);
    shChara->color.a = 1;
}

void BackDownloadUIContoroller::ResetProgressGauge() {
    percentNumLabel->text = "0.00";
    progressGauge->fillAmount = 0;
}

void BackDownloadUIContoroller::DispDownload(bool active) {
    downloadCanvas->SetActive(active);
    if (active) log::Info("SizeCheck!! {0}", DownloadManager::instance()->downloadResourceSize());
}

void BackDownloadUIContoroller::OnFrame() {
    if (!downloadCanvas->ActiveSelf()) return;
    auto downloads = DownloadManager::instance();
    // If the size is 0, the running download is one that isn't shown here, such as that of a story's voices.
    if (!downloads->isDownloading() || downloads->downloadResourceSize() == 0) return DispDownload(false);
    UpdateProgress(double(downloads->downloadingSize()), double(downloads->downloadResourceSize()));
}

void BackDownloadUIContoroller::UpdateProgress(double current, double max) {
    // The upper limit keeps the text below 100: 3 of 3 gives 0.9999 and shows "99.99". Rounding up
    // turns 1 of 3 into "33.34". If `max` is 0, the ratio is 0 and nothing is divided.
    float ratio = std::clamp(max > 0 ? float(current / max) : 0, float(MIN_PROGRESS), MAX_PROGRESS);
    percentNumLabel->text = fmt::format("{:.2f}", std::ceil(ratio * 10000) / 100);
    progressGauge->fillAmount = ratio;
}

}
