/*
 * Loads pictures by key and turns a failed load into a log entry, while a cancellation is passed
 * on to the caller.
 */
#include "game/ui/ShowPicture.h"

namespace solvane {

Task<> ShowPicture(LatestRequest slot, std::string key, Ref<Image> image, Ref<Image> loading,
                   WhenMissing whenMissing) {
    image->SetEnabled(false);
    // Comes before the return for an empty key, so that an older load can't bring its picture back
    // after the image was cleared.
    slot.Clear();
    if (loading) loading->SetEnabled(!key.empty() || whenMissing == WhenMissing::KeepLoading);
    if (key.empty()) co_return;
    bool there = false;
    try {
        auto picture = co_await slot.Await(LoadAsset<Picture>(key).WhenLoaded());
        if (!picture || !image) co_return;
        image->sprite = {*picture};
        image->SetEnabled(true);
        there = true;
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        log::Warning("{}", error.what());
    }
    // After a failed load `image` stays hidden, and with KeepLoading `loading` remains visible in
    // its place.
    if (loading && (there || whenMissing == WhenMissing::HideLoading)) loading->SetEnabled(false);
}

Task<std::shared_ptr<const Picture>> TryPicture(std::string key) {
    if (key.empty()) co_return nullptr;
    try {
        co_return co_await LoadAsset<Picture>(std::move(key)).WhenLoaded();
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        log::Warning("{}", error.what());
    }
    co_return nullptr;
}

}
