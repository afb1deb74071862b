#pragma once

#include "content/ui/Widgets.h"

namespace solvane {
class ArenaTicketListCellView;
}

namespace solvane::parts {

// A ticket by itself.
ArenaTicketListCellView& ArenaTicket(ui::Parent parent, float scale = 1);
// What the arena is paid with.
enum class ArenaMoney { Reputation, Retry, Gems };
SceneObject& ArenaMoneyMark(ui::Parent parent, ArenaMoney money, float size);

}
