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

// On the pages about a member, he stands to the left of this.
constexpr float party_side = 852;

// With a text of the table "Menu".
CustomButton& TextButton(ui::Parent parent, const char* name, const char* key, glm::vec2 size,
                         ui::ButtonKind kind = ui::ButtonKind::Plain);
// The members of a party behind its menu, far below everything else.
struct PartyStage {
    // Covers the screen.
    Image* place;
    PartyMenuCharacterController* members;
    PartyMenuCamera* view;
};
PartyStage StageForParty(Scene& scene, const MenuSceneBase& menu, int members);
// What an event adds to somebody, side by side from a lower corner on.
std::vector<Ref<EventBonusBadge>> EventBadges(ui::Parent parent, glm::vec2 anchor, glm::vec2 place,
                                              float scale);
// A line on the plate that tells about a member, and a picture in its own colours there.
LayoutGroup& PlateRow(LayoutGroup& rows, const char* name, float height);
Image& PlateIcon(LayoutGroup& row, const char* name, glm::vec2 size);
// The lines there that tell who he is, and how strong, by a key of the table "Menu".
void WhoItIs(MemberSelectInfo& info, LayoutGroup& rows, const char* strength);
// What such a page comes with, and how it comes and goes.
void MemberPage(SceneObject& root, MenuPage& page);
// Around the frame of what stands in a list.
constexpr float frame_room = 10;
// On the right, so far from the upper and the lower edge, and with some room around it.
void ToTheSide(const Behaviour& part, float top, float bottom, float room = frame_room);
// The abilities of somebody on such a page, and the page where one of them is chosen. It hides that part.
void AbilityLists(AbilitySetTop& page, SceneObject& top, float bottom);

}
