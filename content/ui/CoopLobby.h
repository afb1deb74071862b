#pragma once

#include "content/ui/Widgets.h"

namespace solvane {
class MultiCoopStyleView;
class MultiPlayQuestListItem;
class StageInfoStageDetail;
}

// What the screens of the co-op lobby are made of.
namespace solvane::parts {

// Over the lobby's picture.
inline const Color coopPlate = Faded(theme.background, 0.82f);

// Above the bar that tells about keys.
constexpr float coopBottom = 92;

Label& LobbyText(ui::Parent parent, const char* key, ui::TextLook look = {});
CustomButton& CoopButton(ui::Parent parent, const char* key, ui::ButtonKind kind, glm::vec2 size);
// The value of what its row names.
Label& CoopFigure(LayoutGroup& rows, const char* key);
// The way on, and what stands beside it.
LayoutGroup& CoopWays(ui::Parent page);
// Somebody with his plate below. His number in the scene is his own.
MultiCoopStyleView& CoopMember(ui::Parent parent, Scene& scene, int number, glm::vec2 size,
                               float plate = 172);
// With his name above, and what can be done about him below.
MultiCoopStyleView& CoopRoomMember(ui::Parent places, Scene& scene, int number);
// On the left of the page.
StageInfoStageDetail& CoopStageDetail(ui::Parent page);
MultiPlayQuestListItem& Rewards(LayoutGroup& rows, int count, float height = 192);

}
