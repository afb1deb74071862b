#pragma once

namespace solvane {

enum class TipsType : int;

// Explains something when the player first meets it. While the explanation is open, the party stands still
// and no enemy attacks it.
void ShowFieldTips(TipsType in_tips);

}
