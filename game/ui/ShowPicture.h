#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace solvane {

enum class WhenMissing : uint8_t { KeepLoading, HideLoading };

// Loads a picture into `image`. While the picture loads, `image` is hidden and `loading` is shown (unless
// null). `whenMissing` says whether `loading` stays visible if there is no such picture. A later call with
// the same `slot` replaces this call.
Task<> ShowPicture(LatestRequest slot, std::string key, Ref<Image> image, Ref<Image> loading = {},
                   WhenMissing whenMissing = WhenMissing::KeepLoading);

// Loads a picture. Returns null if the key is empty, or if there is no such picture, which also logs a
// warning.
Task<std::shared_ptr<const Picture>> TryPicture(std::string key);

}
