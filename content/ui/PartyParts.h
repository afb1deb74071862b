#pragma once

#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"

namespace solvane {
class AbilitySetTop;
class EventBonusBadge;
class MemberSelectInfo;
class PartyMenuCamera;
class PartyMenuCharacterController;
}

namespace solvane::parts {

// The width of the panels on the right of pages about a party member, who stands on the left.
constexpr float party_side = 852;

// A button with the text `key` of the string table "Menu".
CustomButton& TextButton(ui::Parent parent, const char* name, const char* key, glm::vec2 size,
                         ui::ButtonKind kind = ui::ButtonKind::Plain);
// The stage with the party's members, which is visible behind the menu. It is far away from everything
// else, so that no other camera shows it.
struct PartyStage {
    Image* background;
    PartyMenuCharacterController* members;
    PartyMenuCamera* view;
};
PartyStage StageForParty(Scene& scene, const MenuSceneBase& menu, int members);
// The badges for a member's event bonuses, side by side from `place` on.
std::vector<Ref<EventBonusBadge>> EventBadges(ui::Parent parent, glm::vec2 anchor, glm::vec2 place,
                                              float scale);
// PlateRow adds a row to the plate that describes a member. PlateIcon adds a picture to such a row, in the
// picture's own colours.
LayoutGroup& PlateRow(LayoutGroup& rows, const char* name, float height);
Image& PlateIcon(LayoutGroup& row, const char* name, glm::vec2 size);
// Adds lines with the member's style, name and power to `rows`. `strength` is the key of the power's caption
// in the table "Menu".
void AddMemberLines(MemberSelectInfo& info, LayoutGroup& rows, const char* strength);
// Adds the background of the right side, the back button, the tips button and the animations to a page about
// a member.
void MemberPage(SceneObject& root, MenuPage& page);
// The space around a list for the cursor's frame.
constexpr float frame_room = 10;
// Puts a part on the right side of a page about a member, `top` and `bottom` units away from the screen's
// edges. `room` makes the part larger on each side, for the cursor's frame.
void ToTheSide(const Behaviour& part, float top, float bottom, float room = frame_room);
// Adds a list of the member's abilities and ability slots to `top`. While the player chooses an ability for a
// slot, `top` is hidden, and a second list in `page` shows the choices.
void AbilityLists(AbilitySetTop& page, SceneObject& top, float bottom);

}
