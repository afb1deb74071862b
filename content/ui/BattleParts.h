#pragma once

#include "content/ui/Widgets.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"

namespace solvane {
class FieldLog;
class PartyCharaButton;
}

// What the displays of the player and of enemies share. They lie over any scene, bright or dark, so
// everything stands on a dark plate with a light edge.
namespace solvane::parts {

inline constexpr Color battlePlate = {0.02f, 0.03f, 0.05f, 0.72f};
inline constexpr Color battleEdge = {1, 1, 1, 0.55f};
// Gauges, marks and signs in red. `theme.danger` is paler, as small words in it must be readable.
inline const Color battleRed = ParseColor("#E5566D");

// In the middle above its parent's lower edge.
Image& BattlePlate(ui::Parent parent, std::string name, glm::vec2 size, float height);
// Fills a plate from the left.
Image& BattleBar(Image& plate, std::string name, Color color);
// One fill for each colour, from behind; the bar uses the last.
std::vector<Ref<Image>> HpLook(HPBar& bar, glm::vec2 size, float height, std::span<const Color> colors);
// Up for the better style and down for the worse.
CompatibilityIcon& Arrow(ui::Parent parent, float size);
// On an object of its own.
GuardGauge& Guard(ui::Parent parent, glm::vec2 size, float height);
// His portrait, at the left end of his button.
void MemberFace(PartyCharaButton& member, float size);
StatusEffectIconList& StatusIcons(ui::Parent parent, int count, float size, float height);
// Short notices, one above the other, from the parent's lower left corner.
FieldLog& LogLines(ui::Parent parent, glm::vec2 size);
// Moves what the path names below the object, which fades away in the end or stays.
GuardSequences GuardMotions(SceneObject& object, const std::string& path, bool stays);

}
