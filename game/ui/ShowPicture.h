#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace solvane {

enum class WhenMissing : uint8_t { KeepLoading, HideLoading };

// Loads a picture into `image`, which is disabled until then. A later call with the same `slot` replaces this
// one. `loading` is shown meanwhile, if it isn't null. `whenMissing` says whether to keep showing `loading`
// if there is no such picture.
Task<> ShowPicture(LatestRequest slot, std::string key, Ref<Image> image, Ref<Image> loading = {},
                   WhenMissing whenMissing = WhenMissing::KeepLoading);

// Loads a picture. Returns null if the key is empty, or if there is no such picture, which also logs a
// warning.
Task<std::shared_ptr<const Picture>> TryPicture(std::string key);

}
