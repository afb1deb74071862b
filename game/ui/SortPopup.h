#pragma once

#include "game/ui/ToggleItem.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct SortPopupInitData : WindowInitDataBase {
    int _numberOfCellsPerRow = 3;
    // Each with its place in the list as `_index`; the present order is on.
    std::vector<ToggleData> _datas;
    // Gets the chosen order when the pop-up has closed.
    Callback<int> _onEndEvent;
    float _scrollRectWidth = 740;
};

// The orders in which a list can stand, one of which is on.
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
    // The one that was on at first, until OK is pressed.
    int _result = 0;
};

}
