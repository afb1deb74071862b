#pragma once

namespace solvane::MainUtility {

// Fighting beside other players, in either way that there is.
bool IsMulti();
// In the first one.
bool IsOldMulti();

}
