#pragma once

#include "content/ui/Widgets.h"

namespace solvane {
class MultiCoopStyleView;
class MultiPlayQuestListItem;
class StageInfoStageDetail;
}

// Parts of the co-op lobby's screens.
namespace solvane::parts {

// The background colour of plates over the lobby's picture.
inline const Color coopPlate = Faded(theme.background, 0.82f);

// The lower margin of the pages, which leaves room for the key guide.
constexpr float coopBottom = 92;

Label& LobbyText(ui::Parent parent, const char* key, ui::TextLook look = {});
CustomButton& CoopButton(ui::Parent parent, const char* key, ui::ButtonKind kind, glm::vec2 size);
// Adds a row with a caption and a value. Returns the value.
Label& CoopValueRow(LayoutGroup& rows, const char* key);
// The row for the buttons in the page's lower right corner.
LayoutGroup& CoopButtonRow(ui::Parent page);
// A member's model, with a plate of the height `plate` below. Each member in a scene needs a number of its
// own.
MultiCoopStyleView& CoopMember(ui::Parent parent, Scene& scene, int number, glm::vec2 size,
                               float plate = 172);
// Like CoopMember, but for a room: the player's name is above the model, and the plate below the model also
// has buttons, for example to remove the member.
MultiCoopStyleView& CoopRoomMember(ui::Parent places, Scene& scene, int number);
// The panel about the stage, on the left of the page.
StageInfoStageDetail& CoopStageDetail(ui::Parent page);
MultiPlayQuestListItem& Rewards(LayoutGroup& rows, int count, float height = 192);

}
