#pragma once

#include "game/ui/ToggleItem.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct SortPopupInitData : WindowInitDataBase {
    int _numberOfCellsPerRow = 3;
    // The sort orders to choose from. `_index` is an order's position in this list, and `_isOn` is set for
    // the current order.
    std::vector<ToggleData> _datas;
    // Called with the `_index` of the chosen order when the pop-up has closed.
    Callback<int> _onEndEvent;
    float _scrollRectWidth = 740;
};

class SortPopup final : public WindowBase<SortPopupInitData, PopupTransition>, public ListSource {
public:
    Ref<Label> _titleLabel, _okButtonLabel, _cancelButtonLabel;
    Ref<CustomButton> _okButton, _cancelButton, _backgroundButton;
    Ref<RecyclingList> _scroller;
    TemplateOf<ToggleCellView> _cellTemplate;
    float _cellSize = 50;
    Ref<ToggleGroup> _toggleGroup;

    void Initialize(const SortPopupInitData& data) override;

    int GetNumberOfCells(RecyclingList&) override;
    float GetCellViewSize(RecyclingList&, int) override { return _cellSize; }
    ListCell& GetCellView(RecyclingList& list, int row, int cellIndex) override;

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishClose() override;

private:
    void OnChangeValue(bool on, int index);
    void OnClickOk();

    int _numberOfCellsPerRow = 3;
    std::vector<ToggleData> _datas;
    Callback<int> _onEndEvent;
    int _selectIndex = 0;
    // The order to pass to `_onEndEvent`. OK sets it to `_selectIndex`; otherwise it stays the order that was
    // set when the pop-up opened.
    int _result = 0;
};

}
