#pragma once

namespace solvane {

enum class TipsType : int;

// Shows an explanation that the player hasn't seen yet. While the explanation is open, the party stands still
// and no enemy attacks it.
void ShowFieldTips(TipsType in_tips);

}
