#pragma once

#include "content/ui/Widgets.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/HPBar.h"
#include "game/battle/ui/StatusEffectIconList.h"

namespace solvane {
class FieldLog;
class PartyCharaButton;
}

// Parts that the HUD and the gauges above enemies share. They lie over any scene, bright or dark, so
// everything stands on a dark plate with a light edge.
namespace solvane::parts {

inline constexpr Color battlePlate = {0.02f, 0.03f, 0.05f, 0.72f};
inline constexpr Color battleEdge = {1, 1, 1, 0.55f};
// The red of gauges, marks and signs. For texts there is `theme.danger`, which is paler, so that small words
// stay readable.
inline const Color battleRed = ParseColor("#E5566D");

// A dark plate, centred horizontally and `height` above the lower edge of its parent.
Image& BattlePlate(ui::Parent parent, std::string name, glm::vec2 size, float height);
// A bar that fills the plate from the left.
Image& BattleBar(Image& plate, std::string name, Color color);
// Adds a plate and coloured fills to an HP bar, from back to front. The last fill becomes `bar.fill_image`.
std::vector<Ref<Image>> HpLook(HPBar& bar, glm::vec2 size, float height, std::span<const Color> colors);
// An arrow that points up if the attacker's style type (attack, defence or support) has an advantage over the
// victim's type, and down for a disadvantage. On an enemy's HP bar, the enemy is the victim, and the enemy's
// target is the attacker.
CompatibilityIcon& Arrow(ui::Parent parent, float size);
// Adds a guard gauge on a new child of `parent`.
GuardGauge& Guard(ui::Parent parent, glm::vec2 size, float height);
// The member's portrait, at the left end of the button.
void MemberFace(PartyCharaButton& member, float size);
StatusEffectIconList& StatusIcons(ui::Parent parent, int count, float size, float height);
// Short notices, one above the other, from the parent's lower left corner.
FieldLog& LogLines(ui::Parent parent, glm::vec2 size);
// The animations of the guard gauge or of the guard button. The animations scale and fade the child of
// `object` at `path`. `charge_end_anim` also hides the child, unless `stays` is set.
GuardSequences GuardMotions(SceneObject& object, const std::string& path, bool stays);

}
