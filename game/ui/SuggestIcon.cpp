/*
 * Opens, closes and labels the icons by playing their animations and loading localized texts.
 * Delayed icons hide themselves on creation and open after a short wait. Their coroutines check
 * waiting_ and isOpen_ after each wait, since Open or Close may have been called meanwhile.
 */
#include "game/ui/SuggestIcon.h"

#include "engine/async/Async.h"
#include "engine/ui/Canvas.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

void SuggestIcon::AddClickEvent(Callback<> action) {
    if (!button) return;
    button->AddClickEvent(std::move(action));
    object().GetOrAdd<CanvasGroup>().blocksPointers = true;
}

void SuggestIcon::Open() {
    if (animationPlayer) animationPlayer->Play("In");
}

void SuggestIcon::Close() {
    if (animationPlayer) animationPlayer->Play("Out");
}

Task<> SuggestIcon::ShowText(std::string tableName, std::string key) {
    auto text =
        co_await textRequest_.Await(LocalizeManager::instance()->AsyncWaitGetLocalizedString(tableName, key));
    // The icon may be destroyed while the text loads.
    if (text && !IsDestroyed()) label->SetFitText(*text);
}

void DelayedSuggestIcon::OnCreate() {
    if (*labelKey_) SetText("FieldSystem", labelKey_);
    // Without an animation player the icon is neither hidden nor opened automatically.
    if (!animationPlayer) return;
    object().SetActive(false);
    OpenSoon().Forget();
}

Task<> DelayedSuggestIcon::OpenSoon() {
    waiting_ = true;
    co_await Delay(0.1);
    // The player may have moved away, so that the icon was closed during the delay.
    if (!IsDestroyed() && waiting_) Open();
}

void DelayedSuggestIcon::Open() {
    waiting_ = false;
    isOpen_ = true;
    if (animationPlayer) object().SetActive(true);
    SuggestIcon::Open();
}

void DelayedSuggestIcon::Close() {
    // Clearing waiting_ stops a pending OpenSoon from opening the icon, and clearing isOpen_ lets
    // MakeRoom deactivate it.
    waiting_ = isOpen_ = false;
    if (animationPlayer) MakeRoom().Forget();
}

// Deactivates the icon after it has faded out, so that other icons can take its place.
Task<> DelayedSuggestIcon::MakeRoom() {
    co_await animationPlayer->PlayToEnd("Out");
    // If the icon was opened again during the animation, isOpen_ is true and it stays active.
    if (!IsDestroyed() && !isOpen_) object().SetActive(false);
}

void CoolDownIcon::Open() {
    LoadHeadText().Forget();
    DelayedSuggestIcon::Open();
}

Task<> CoolDownIcon::LoadHeadText() {
    headText = co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(headTextTable, headTextKey);
}

void CoolDownIcon::OnFrame() {
    int64_t now = GameDataAccessor::instance()->system->GetNowTime();
    // Stays at zero once endTime has passed. With 3,725,000 ms left this is 3725 seconds, shown as
    // 01:02:05.
    int64_t seconds = std::max<int64_t>(endTime - now, 0) / 1000;
    _timerText->text =
        fmt::format("{} {:02}:{:02}:{:02}", headText, seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

}
