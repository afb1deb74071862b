#pragma once

#include "engine/async/Task.h"

namespace solvane {

// For a window that comes while players still strike: what they press in its first moment isn't meant for it.
Task<> LetRead(Ref<Object> in_window);

}
