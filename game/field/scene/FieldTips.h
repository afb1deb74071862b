#pragma once

namespace solvane {

enum class TipsType : int;

// Explains something when the player first meets it. His characters stand still while he reads, and nobody
// attacks them.
void ShowFieldTips(TipsType in_tips);

}
