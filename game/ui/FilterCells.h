#pragma once

#include "game/ui/TextAnchor.h"
#include "game/ui/ToggleItem.h"

// The rows of the filter pop-up: for each group a title, its toggles and a gap.
namespace solvane {

// One group of toggles in the filter pop-up, as set by the screen that opens the pop-up.
struct FilterData {
    int _index = 0;
    std::string _text;
    glm::vec2 _gridCellSize = {285, 32};
    glm::vec2 _gridCellSpace = {105, 40};
    Margins _gridOffset;
    int _columnCount = 3;
    std::vector<ToggleData> _toggleDatas;
    // Where the toggles are placed in their row.
    TextAnchor _textAnchor = TextAnchor::MiddleCenter;
};

class FilterCellViewBase : public ListCell {
public:
    struct CellBaseData {
        virtual ~CellBaseData() = default;
        // The row's height.
        float cellSize = 0;
    };
    // With `controllerSelect`, the cursor of the gamepad is in this row, on the toggle `index`.
    virtual void SetData(const CellBaseData& data, int index, bool controllerSelect) {}
};

class FilterCellView final : public FilterCellViewBase {
public:
    struct CellData : CellBaseData {
        int filterIndex = 0;
        glm::vec2 gridCellSize = {285, 32};
        glm::vec2 gridCellSpace = {105, 40};
        Margins gridOffset;
        int columnCount = 3;
        std::vector<ToggleData> toggleDatas;
        TextAnchor textAnchor = TextAnchor::MiddleCenter;
    };

    TemplateOf<ToggleItem> _rowCellTemplate;
    Ref<Rect> _toggleParent;

    // The callback gets the toggle's new state, the group's index, and the toggle's index in the group.
    void Initialize(Callback<bool, int, int> onChangeValue) { _onChangeValue = std::move(onChangeValue); }
    void SetData(const CellBaseData& data, int index, bool controllerSelect) override;
    void OnControllerClick(int toggle);
    void SetCursor(int toggle, bool shown);
    void SetAllOffCursor();

private:
    void ClearToggleItem();
    ToggleItem& CreateToggleItem(int index);
    void OnChangeValue(bool on, int index) { _onChangeValue(on, _filterIndex, index); }
    bool IsMade(int toggle) const { return toggle >= 0 && toggle < int(_toggleItems.size()); }

    int _filterIndex = 0;
    // Reused when the cell shows another row.
    std::vector<Ref<ToggleItem>> _toggleItems;
    Callback<bool, int, int> _onChangeValue;
};

class FilterTitleCellView final : public FilterCellViewBase {
public:
    struct CellData : CellBaseData {
        std::string text;
    };

    Ref<Label> _titleLabel;

    void SetData(const CellBaseData& data, int index, bool controllerSelect) override;
};

class FilterSpaceCellView final : public FilterCellViewBase {};

}
