#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EnemyIcon;

// Shows an arena ticket: its grade, its enemies, and marks such as the mark for a shared ticket.
class ArenaTicketListCellView final : public ItemCell<ArenaTicketCellData> {
public:
    // Contains everything except the frame.
    Ref<SceneObject> _content;
    Ref<Image> _gradeImage;
    Ref<Label> _gradeLabel;
    // The colours of `_gradeImage`, indexed by grade.
    std::vector<Color> _gradeColors;
    // Marks for tickets that the player has created, has won with, or shares. `_mask` covers tickets that
    // can't be shared.
    Ref<SceneObject> _createImage, _clearImage, _shareObject, _mask;
    std::vector<Ref<EnemyIcon>> _enemyIcons;

    void Show(const ArenaTicketCellData& data) override;
    // Shows a ticket outside a list, where it can't be pressed. Without a ticket, only the frame is visible.
    void SetData(const std::optional<ArenaTicketCellData>& data);
};

}
