/*
 * Fills a fixed set of toggles from a longer list of options. ToggleCellView creates its items
 * once and hands each of them one entry, or null, whenever the row shows another part of the list.
 * A ToggleItem reports changes together with the index of its current entry.
 */
#include "game/ui/ToggleItem.h"

namespace solvane {

void ToggleItem::OnCreate() {
    _toggle->changed.Add({this, [this](bool on) {
                              if (_data) _onChangeValue(on, _data->_index);
                          }});
}

void ToggleItem::Initialize(Ref<ToggleGroup> group, Callback<bool, int> onChangeValue) {
    _toggle->group = std::move(group);
    _onChangeValue = std::move(onChangeValue);
    OffCursor();
}

void ToggleItem::SetData(const ToggleData* data) {
    // Clear the old data first, so that no change is reported for the option that the cell showed before.
    _data.reset();
    _container->SetActive(data != nullptr);
    _toggle->SetOn(data && data->_isOn, false);
    if (!data) return;
    _image->object().SetActive(bool(data->_image));
    if (data->_image) {
        _image->sprite = data->_image;
        _image->rect().size = data->_imageSize;
    }
    _label->SetEnabled(!data->_text.empty());
    _label->text = data->_text;
    // Stored last, so that no change is reported while the item is being filled.
    _data = *data;
}

void ToggleCellView::Initialize(int count, const Ref<ToggleGroup>& group,
                                const Callback<bool, int>& onChangeValue) {
    for (int i = 0; i < count; ++i) {
        _rowCellViews.push_back(&_rowCellTemplate.Instantiate(object()));
        _rowCellViews.back()->Initialize(group, onChangeValue);
    }
}

// With 4 items, 10 entries and a `startIndex` of 8, the first two items show entries 8 and 9, and
// the others get null and hide.
void ToggleCellView::SetData(const std::vector<ToggleData>& datas, int startIndex) {
    for (size_t i = 0; i < _rowCellViews.size(); ++i) {
        size_t at = size_t(startIndex) + i;
        _rowCellViews[i]->SetData(at < datas.size() ? &datas[at] : nullptr);
    }
}

}
