/*
 * Lets the player pick one sort order from a grid of toggles and reports the choice after closing.
 * Initialize copies the orders and starts the list, which then asks this class for rows of
 * toggles. A toggle changes only the pending choice, OK makes it the result, and FinishClose hands
 * the result to the callback.
 */
#include "game/ui/SortPopup.h"

#include "engine/ui/Label.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/platform/DisplayNames.h"

namespace solvane {

void SortPopup::OnCreate() {
    _titleLabel->text = SystemUtility::GetMenuName("SORT_TITLE");
    _okButtonLabel->text = SystemUtility::GetMenuName("OK");
    _cancelButtonLabel->text = SystemUtility::GetMenuName("CANCEL");
    _okButton->AddClickEvent({this, &SortPopup::OnClickOk});
    for (auto& button : {_cancelButton, _backgroundButton})
        button->AddClickEvent({this, &SortPopup::ClickToClose});
}

void SortPopup::Initialize(const SortPopupInitData& data) {
    _datas = data._datas;
    // At least 1, because GetNumberOfCells divides by it.
    _numberOfCellsPerRow = std::max(data._numberOfCellsPerRow, 1);
    _onEndEvent = data._onEndEvent;
    auto on = std::ranges::find_if(_datas, &ToggleData::_isOn);
    // If no order is marked as on, both start at 0.
    _selectIndex = _result = on == _datas.end() ? 0 : on->_index;
    Rect& area = _scroller->object().GetRequired<Rect>();
    // The area can only grow: with a requested width of 740, a width of 600 becomes 740 and one of
    // 900 stays.
    area.SetActualSize({std::max(data._scrollRectWidth, area.ActualSize().x), area.ActualSize().y});
    // OnCreate would be too late to add the listener: it runs when the window is first shown, and the list
    // has created its cells by then.
    _scroller->cellInstantiated.Clear();
    _scroller->cellInstantiated.Add(this, [this](RecyclingList&, ListCell& cell) {
        dynamic_cast<ToggleCellView&>(cell).Initialize(_numberOfCellsPerRow, _toggleGroup,
                                                       {this, &SortPopup::OnChangeValue});
    });
    _scroller->SetSource(this);
    _scroller->ReloadData();
}

int SortPopup::GetNumberOfCells(RecyclingList&) {
    // Rounds up so that a partly filled last row counts: 7 orders at 3 per row give (7 + 2) / 3 =
    // 3 rows.
    return (int(_datas.size()) + _numberOfCellsPerRow - 1) / _numberOfCellsPerRow;
}

ListCell& SortPopup::GetCellView(RecyclingList& list, int row, int) {
    ToggleCellView& cell = list.GetCell(_cellTemplate);
    // Row 2 at 3 per row starts with order 6.
    cell.SetData(_datas, row * _numberOfCellsPerRow);
    return cell;
}

void SortPopup::OnChangeValue(bool on, int index) {
    // The toggle being switched off is ignored; the one switched on carries the new choice.
    if (!on) return;
    _selectIndex = index;
    // Cells are filled from this list, so the marks must follow the choice for a refilled row to
    // show it.
    for (ToggleData& data : _datas)
        data._isOn = data._index == index;
}

void SortPopup::OnClickOk() {
    if (IsOpening()) return;
    // Must come before Close, since FinishClose passes on this value.
    _result = _selectIndex;
    Close();
}

void SortPopup::FinishClose() {
    PopupTransition::FinishClose();
    // Emptying the member before the call means the callback runs once per Initialize, and one
    // that it sets anew isn't overwritten.
    auto ended = std::exchange(_onEndEvent, {});
    ended(_result);
}

void SortPopup::OnController() {
    using Type = ControllerData::UICommonType;
    // Mirrors the toggles as rows of objects for the controller. Places without an order become
    // null, which keeps the columns aligned.
    ObjectGrid rows;
    for (int row = 0; row < _scroller->NumberOfCells(); ++row)
        if (const auto* cell = dynamic_cast<ToggleCellView*>(_scroller->GetCellViewAt(row)))
            for (auto& orders = rows.emplace_back(); const auto& order : cell->GetToggleItems())
                orders.push_back(order->isData() ? &order->object() : nullptr);
    const auto orders = std::make_shared<ListControllerData>();
    orders->SetGrid(rows);
    _controllerData = ControllerData::New(KeyGuideType::Sort, "Sort");
    _controllerData->SetMainUIListControllerData(orders);
    _controllerData->SetUICommonButton(Type::Decide, _okButton, &_okButton->object());
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton, &_cancelButton->object());
    _controllerData->SetUICommonAction(Type::West, [orders] { orders->Select(); });
    _controllerData->SetFinished();
}

}
