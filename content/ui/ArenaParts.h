#pragma once

#include "content/ui/Widgets.h"

namespace solvane {
class ArenaTicketListCellView;
}

namespace solvane::parts {

// A single ticket, outside of a list.
ArenaTicketListCellView& ArenaTicket(ui::Parent parent, float scale = 1);
// The currencies of the arena: two kinds of points, and gems.
enum class ArenaMoney { Reputation, Retry, Gems };
SceneObject& ArenaMoneyMark(ui::Parent parent, ArenaMoney money, float size);

}
