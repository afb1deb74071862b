#pragma once

#include "content/ui/Widgets.h"

namespace solvane {
class MultiPlayQuestListItem;
}

// What the screens of the co-op lobby are made of.
namespace solvane::parts {

// Over the lobby's picture.
inline const Color coopPlate = Faded(theme.background, 0.82f);

Label& LobbyText(ui::Parent parent, const char* key, ui::TextLook look = {});
CustomButton& CoopButton(ui::Parent parent, const char* key, ui::ButtonKind kind, glm::vec2 size);
// The value of what its row names.
Label& CoopFigure(LayoutGroup& rows, const char* key);
MultiPlayQuestListItem& Rewards(LayoutGroup& rows, int count, float height = 192);

}
