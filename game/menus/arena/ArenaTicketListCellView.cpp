/*
 * Draws one arena ticket as a cell, either inside a list through Show or on its own through
 * SetData, which adds the empty state.
 */
#include "game/menus/arena/ArenaTicketListCellView.h"

#include "engine/ui/Build.h"
#include "game/data/master/EnemyRows.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

void ArenaTicketListCellView::Show(const ArenaTicketCellData& data) {
    const ArenaTicketParameter& ticket = data.parameter;
    // A grade without an entry in `_gradeColors` throws here.
    _gradeImage->color = _gradeColors.at(size_t(ticket.grade));
    _gradeLabel->color = ui::TextColorOn(_gradeImage->color);
    _gradeLabel->text = EnumName(ticket.grade);
    _createImage->SetActive(ticket.creator);
    _clearImage->SetActive(ticket.clear);
    _shareObject->SetActive(ticket.share);
    _mask->SetActive(!data.shareEnabled);
    for (size_t i = 0; i < _enemyIcons.size(); ++i)
        _enemyIcons[i]->SetData(i < data.enemyList.size() ? data.enemyList[i] : nullptr, false);
}

void ArenaTicketListCellView::SetData(const std::optional<ArenaTicketCellData>& data) {
    _content->SetActive(data.has_value());
    _button->SetEnabled(false);
    // Clear the mask for the empty state; with a ticket, Show sets it again from `shareEnabled`.
    _mask->SetActive(false);
    if (data) Show(*data);
}

}
