#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace solvane {

enum class WhenMissing : uint8_t { KeepLoading, HideLoading };

// Loads a picture into `image`, which is disabled until then. A later call with the same `slot` replaces this
// one. `loading`, if there is one, is shown meanwhile; `whenMissing` decides whether it stays if there is no
// such picture.
Task<> ShowPicture(LatestRequest slot, std::string key, Ref<Image> image, Ref<Image> loading = {},
                   WhenMissing whenMissing = WhenMissing::KeepLoading);

// Loads a picture. Returns null for an empty key. If there is no such picture, also logs a warning.
Task<std::shared_ptr<const Picture>> TryPicture(std::string key);

}
