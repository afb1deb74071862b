#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace solvane {

enum class WhenMissing : uint8_t { KeepLoading, HideLoading };

// Loads a picture into an image, which is off meanwhile, as an icon does: what its slot is asked for later
// wins. The indicator, if there is one, shows until then; when there is no such picture, it stays or goes.
Task<> ShowPicture(Latest slot, std::string key, Ref<Image> image, Ref<Image> loading = {},
                   WhenMissing whenMissing = WhenMissing::KeepLoading);

// None for an empty key, and, with a line in the log, when there is no such picture.
Task<std::shared_ptr<const Picture>> TryPicture(std::string key);

}
