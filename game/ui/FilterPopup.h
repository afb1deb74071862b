#pragma once

#include "game/ui/FilterCells.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct FilterPopupInitData : WindowInitDataBase {
    std::vector<FilterData> _datas;
    // The current choice. If bit n is set, the option whose `_bitNum` is n is off.
    std::vector<bool> _bitArray;
    // Called with the player's choice when the pop-up has closed. Unless the player pressed OK, this is the
    // unchanged `_bitArray`.
    Callback<const std::vector<bool>&> _onEndEvent;
    Margins _scrollCellPadding;
};

// Lets the player choose the options by which a list is filtered. They are shown in groups.
class FilterPopup final : public WindowBase<FilterPopupInitData, PopupTransition>, public ListSource {
public:
    // The first row with toggles: row 0 is a title, and row 1 the space below it.
    static constexpr int FIRST_FILTER_CELL_DATA_INDEX = 2;

    Ref<Label> _titleLabel, _okButtonLabel, _cancelButtonLabel;
    Ref<CustomButton> _okButton, _cancelButton, _backgroundButton;
    Ref<RecyclingList> _scroller;
    TemplateOf<FilterCellView> _cellTemplate;
    TemplateOf<FilterTitleCellView> _titleCellTemplate;
    TemplateOf<FilterSpaceCellView> _spaceCellTemplate;
    float _titleCellSize = 40;
    float _titleSpaceCellSize = 23;
    float _filterSpaceSize = 54;

    void Initialize(const FilterPopupInitData& data) override;

    int GetNumberOfCells(RecyclingList&) override { return int(_cellDatas.size()); }
    float GetCellViewSize(RecyclingList&, int row) override { return _cellDatas.at(size_t(row))->cellSize; }
    ListCell& GetCellView(RecyclingList& list, int row, int cellIndex) override;

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishClose() override;

private:
    using Grid = FilterCellView::CellData;
    template <class Row> Row& AddRow(float size);
    void AddGroup(const FilterData& group);
    // Both functions return null for rows without toggles. GetRowView also returns null for rows out of view.
    Grid* GridAt(int row) const;
    FilterCellView* GetRowView(int row) const;

    void OnChangeValue(bool on, int group, int toggle);
    void OnClickOk();
    void SwitchToggle();
    void MoveUpDown(int step);
    void MoveLeftRight(int step);
    void ShowCursor(bool shown);

    std::vector<std::shared_ptr<FilterCellViewBase::CellBaseData>> _cellDatas;
    Callback<const std::vector<bool>&> _onEndEvent;
    std::vector<bool> _result;
    // Position of the gamepad's cursor: x is the toggle's index in the row, y the row.
    glm::ivec2 _cursorPos = {0, FIRST_FILTER_CELL_DATA_INDEX};
};

}
