#pragma once

#include "engine/ui/RecyclingList.h"
#include "game/input/ControllerBase.h"
#include "game/ui/CustomToggle.h"

namespace solvane {

struct ToggleData {
    // `_index` is passed to the callback when the toggle changes.
    int _index = 0;
    std::string _text;
    Sprite _image;
    glm::vec2 _imageSize = {58, 58};
    bool _isOn = false;
    // The bit of the filter that this toggle stands for. Only FilterPopup uses it.
    int _bitNum = 0;
};

// A toggle with a text and a picture, for the sort and filter pop-ups. Without data it is hidden.
class ToggleItem final : public Behaviour, public ControllerBase {
public:
    Ref<SceneObject> _container;
    Ref<CustomToggle> _toggle;
    Ref<Label> _label;
    Ref<Image> _image;
    // May be null.
    Ref<SceneObject> cursorParent;

    // The callback gets the toggle's new state and the `_index` of its data.
    void Initialize(Ref<ToggleGroup> group, Callback<bool, int> onChangeValue);
    void SetData(const ToggleData* data);
    void OnCursor() { CursorEnable(true); }
    void OffCursor() { CursorEnable(false); }
    void OnControllerClick() { _toggle->OnControllerClick(); }
    bool isData() const { return _data.has_value(); }
    SceneObject* cursor() const override { return cursorParent.Get(); }
    void SelectController() override { OnControllerClick(); }
    bool CanSelect() const override { return isData(); }

protected:
    void OnCreate() override;

private:
    std::optional<ToggleData> _data;
    Callback<bool, int> _onChangeValue;
};

// A row of toggles in a list.
class ToggleCellView final : public ListCell {
public:
    TemplateOf<ToggleItem> _rowCellTemplate;

    void Initialize(int count, const Ref<ToggleGroup>& group, const Callback<bool, int>& onChangeValue);
    // Shows the entries of `datas` from `startIndex` on.
    void SetData(const std::vector<ToggleData>& datas, int startIndex);
    const std::vector<Ref<ToggleItem>>& GetToggleItems() const { return _rowCellViews; }

private:
    std::vector<Ref<ToggleItem>> _rowCellViews;
};

}
