#pragma once

namespace solvane {

enum class TipsType : int;

// Shows an explanation, unless the player has seen it before, or a battle or quest step is running. While the
// explanation is open, the party stands still and no enemy attacks it.
void ShowFieldTips(TipsType in_tips);

}
