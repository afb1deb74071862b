#pragma once

#include "game/ui/Badge.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

// One tab of a CommonTabBar. It can also be used without a bar.
class CommonTabBarCell final : public Behaviour {
public:
    Ref<Image> _onImage, _offImage;
    // `_on` is shown while the tab is selected, and `_off` otherwise. `_inactive` covers a tab that can't be
    // selected.
    Ref<SceneObject> _off, _on, _inactive;
    Color _label_color_on = {1, 1, 1, 1};
    Color _label_color_off = {0, 0, 0, 1};
    Ref<CustomRichText> _label;
    Ref<BadgeButton> _badge_button;
    // A second badge, which the menu that owns the tab can use.
    Ref<Badge> _common_badge;

    void Initialize(int index, Callback<int> callback);
    void Select(bool selected);
    void SetActive(bool active);
    void SetLabelColor();
    void SetBadge(const BadgeData* data) { _badge_button->SetBadge(data, 0); }
    void SetText(std::string text) { _label->text = std::move(text); }
    void SetFitText(std::string text) { _label->SetFitText(std::move(text)); }
    void SetButtonEnabled(bool enabled) { _badge_button->SetEnabled(enabled); }
    const Ref<BadgeButton>& GetButton() const { return _badge_button; }
    const Ref<Badge>& CommonBadge() const { return _common_badge; }
    const Ref<CustomRichText>& label() const { return _label; }

protected:
    void OnCreate() override;

private:
    int _index = 0;
    Callback<int> _on_click;
};

// The tabs of a menu, one of which is selected.
class CommonTabBar final : public Behaviour {
public:
    // The tabs from left to right.
    std::vector<Ref<CommonTabBarCell>> _common_tab_bar_cell_list;
    float _fits_all_font_size = 32;
    float _fits_all_font_scale = 1;
    // Whether the keys lead from the last tab to the first, and back.
    bool _wrapsAround = false;

    void SetCallback(Callback<int> selected) { _on_select = std::move(selected); }
    // Selects a tab and calls the callback, as a click does.
    void Select(int index);
    void Reselect() { Select(_select_index); }
    int GetIndex() const { return _select_index; }
    void SetActive(int index, bool active) { Cell(index).SetActive(active); }
    void SetActiveAll(bool active);
    void SetBadge(int index, const BadgeData* data) { Cell(index).SetBadge(data); }
    void SetText(int index, std::string text) { Cell(index).SetText(std::move(text)); }
    void SetFitText(int index, std::string text) { Cell(index).SetFitText(std::move(text)); }
    void SetTextList(const std::vector<std::string>& texts);
    // Gives all labels the same font size, at which the longest text fits.
    void FitsAllFontSize();
    void SetButtonEnabled(bool enabled);
    // Null if there is no such tab.
    Ref<CommonTabBarCell> GetTabCell(int index) const;
    int GetTabCount() const { return int(_common_tab_bar_cell_list.size()); }

protected:
    void OnCreate() override;

private:
    CommonTabBarCell& Cell(int index) { return *_common_tab_bar_cell_list.at(size_t(index)); }
    void OnSelect(int index);

    int _select_index = 0;
    Callback<int> _on_select;
};

}
