/*
 * Keeps one tab of a bar selected and reports the selection to the owner's callback. A click
 * travels from the cell's button to OnSelect with the cell's index, while code calls Select
 * directly. The bar stores the selected index, and each cell only shows its state through its
 * objects, label colour and button.
 */
#include "game/ui/CommonTabBar.h"

#include "game/core/UIManager.h"

namespace solvane {

static void UseCommonSprite(Image& image, const char* which, const char* name) {
    image.SetEnabled(true);
    // A sprite that is already assigned stays; the common one only fills a gap.
    if (image.sprite) return;
    log::Info("_{}Image.sprite is null", which);
    image.sprite = UIManager::instance()->GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas, name);
    if (!image.sprite) log::Info("{} sprite is null", which);
}

void CommonTabBarCell::OnCreate() {
    // The index and callback are read at the click, not here, so Initialize may run after this.
    _badge_button->AddClickEvent({this, [this] { _on_click(_index); }});
    UseCommonSprite(*_offImage, "off", "Common_TabBtn_Off");
    UseCommonSprite(*_onImage, "on", "Common_TabBtn_On_Tex78");
    SetBadge(nullptr);
}

void CommonTabBarCell::Initialize(int index, Callback<int> callback) {
    _index = index;
    _on_click = std::move(callback);
}

void CommonTabBarCell::Select(bool selected) {
    _off->SetActive(!selected);
    _on->SetActive(selected);
    _label->color = selected ? _label_color_on : _label_color_off;
    // The selected tab doesn't react to clicks, so clicking it again doesn't repeat the callback.
    _badge_button->interactable = !selected;
}

void CommonTabBarCell::SetActive(bool active) {
    _inactive->SetActive(!active);
    // Enabling a tab leaves the colour alone, because it depends on whether the tab is selected.
    // SetLabelColor restores it.
    if (!active) _label->color = _label_color_off;
    SetButtonEnabled(active);
}

void CommonTabBarCell::SetLabelColor() {
    if (_inactive && _inactive->IsActive())
        _label->color = _label_color_off;
    else
        Select(_onImage && _onImage->object().IsActive());
}

void CommonTabBar::OnCreate() {
    for (int i = 0; i < GetTabCount(); ++i)
        Cell(i).Initialize(i, {this, &CommonTabBar::OnSelect});
}

void CommonTabBar::OnSelect(int index) {
    // Clear the old tab before setting the new one: if both are the same, it ends up selected.
    Cell(_select_index).Select(false);
    _select_index = index;
    Cell(index).Select(true);
    _on_select(index);
}

void CommonTabBar::Select(int index) {
    // Set before the callback runs, so that GetIndex already returns the new tab inside it.
    _select_index = index;
    _on_select(index);
    // Goes through all cells, as at first none may have been given a state yet.
    for (int i = 0; i < GetTabCount(); ++i)
        Cell(i).Select(i == index);
}

void CommonTabBar::SetActiveAll(bool active) {
    for (int i = GetTabCount() - 1; i >= 0; --i) {
        Cell(i).SetActive(active);
        Cell(i).SetLabelColor();
    }
}

void CommonTabBar::SetTextList(const std::vector<std::string>& texts) {
    // Surplus texts are ignored, and tabs without a new text keep their old one: two texts for
    // three tabs leave the third unchanged.
    for (int i = 0; i < std::min(int(texts.size()), GetTabCount()); ++i)
        SetText(i, texts[size_t(i)]);
    FitsAllFontSize();
}

void CommonTabBar::FitsAllFontSize() {
    std::vector<Ref<Label>> labels;
    // Hidden and empty labels are left out, so they have no influence on the common size.
    for (auto& cell : _common_tab_bar_cell_list)
        if (cell && cell->_label && cell->_label->IsActive() && !cell->_label->text.empty())
            labels.push_back(cell->_label);
    if (!labels.empty()) RichTextUtility::FitsAllFontSize(labels, _fits_all_font_scale, _fits_all_font_size);
}

void CommonTabBar::SetButtonEnabled(bool enabled) {
    for (auto& cell : _common_tab_bar_cell_list)
        cell->SetButtonEnabled(enabled);
}

Ref<CommonTabBarCell> CommonTabBar::GetTabCell(int index) const {
    // Unlike Cell, which throws for an index out of range, this returns null.
    return index >= 0 && index < GetTabCount() ? _common_tab_bar_cell_list[size_t(index)] : nullptr;
}

}
