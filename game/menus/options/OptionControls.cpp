/*
 * Implements the switch, the drop-down list and the confirmation pop-up of the option menu. The
 * switch and the drop-down hold their value themselves and raise `changed`, through which a
 * settings panel applies it. While the drop-down's list is open it also holds a back key event and
 * controller data, which Show registers and Hide removes. The pop-up only turns its buttons into
 * an answer for the caller that waits for it.
 */
#include "game/menus/options/OptionControls.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"

namespace solvane {

// Show registers the controller data under this name and Hide removes it by the same name.
static constexpr const char* controllerName = "DropDown";

void SwitchButton::OnCreate() {
    _button->AddClickEvent({this, &SwitchButton::ButtonClickEvent});
    // Brings the two images in line with the initial value without raising `changed`.
    SetButtonActive(_is_button_on);
}

void SwitchButton::SetButtonActive(bool on) {
    _is_button_on = on;
    _on_image->object().SetActive(on);
    _off_image->object().SetActive(!on);
}

void SwitchButton::ButtonClickEvent() {
    SetButtonActive(!_is_button_on);
    if (auto sound = SoundManager::instance()) sound->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    changed.Raise(_is_button_on);
}

CustomOptionDropDown::CustomOptionDropDown() {
    acbAssetAddress = SoundManager::MENU_SHEET;
    cueName = "se_sys_menu_choose_01";
}

void CustomOptionDropDown::OnCreate() {
    AddClickEvent({this, &CustomOptionDropDown::Show});
    outside->clicked.Add(this, &CustomOptionDropDown::Hide);
}

void CustomOptionDropDown::SetOptions(std::vector<std::string> options) {
    options_ = std::move(options);
    ShowValue();
}

void CustomOptionDropDown::SetValue(int value, bool notify) {
    // With no options the upper limit is 0, not -1, so the value becomes 0.
    value = std::clamp(value, 0, std::max(int(options_.size()) - 1, 0));
    // Setting the current value again raises no event, so listeners don't apply an option twice.
    if (std::exchange(value_, value) == value) return;
    ShowValue();
    if (notify) changed.Raise(value);
}

void CustomOptionDropDown::ShowValue() {
    // The caption is empty if the value has no option, as with an empty list.
    caption->text = value_ < int(options_.size()) ? options_[size_t(value_)] : "";
    for (size_t i = 0; i < _dropdownList.size(); ++i)
        _dropdownList[i]->SetOn(int(i) == value_, false);
}

void CustomOptionDropDown::Show() {
    if (IsExpanded()) return;
    // Makes only the toggles that are still lacking. They are kept for the next opening, and the
    // loop below hides those beyond the number of options: after three options, a list of two
    // hides the third toggle.
    for (int i = int(_dropdownList.size()); i < int(options_.size()); ++i) {
        Toggle& made = item.Instantiate(items->object());
        // The toggle's new state doesn't matter: a press chooses the option even if it turned the
        // toggle off.
        made.changed.Add({this, [this, i](bool) { Choose(i); }});
        _dropdownList.push_back(&made);
    }
    for (size_t i = 0; i < _dropdownList.size(); ++i) {
        _dropdownList[i]->object().SetActive(i < options_.size());
        if (i < options_.size()) _dropdownList[i]->object().GetInChildren<Label>()->text = options_[i];
    }
    Rect& panel = *Rect::Of(*items->object().Parent());
    // The list needs at least one option here, because the first toggle gives the row height.
    float row = Rect::Of(_dropdownList.at(0)->object())->size.y + items->spacing;
    // There is one gap fewer than there are rows, so one spacing is taken off. Three rows of 40
    // with spacing 10 and padding 20 give 20 - 10 + 50 * 3 = 160.
    panel.size.y = items->padding.Sum().y - items->spacing + row * float(options_.size());
    // Draw the list in front of the option rows below this one.
    list->GetRequired<Canvas>().sortingOrder = Rect::Of(object())->canvas()->sortingOrder + 1;
    list->SetActive(true);
    ShowValue();
    // Cancel goes back to this value, since Step changes the option while the list is open.
    before_ = value_;
    AndroidBackKeyManager::instance()->AddEvent({this, &CustomOptionDropDown::Cancel});
    SetController();
}

// Keeps the current value, so a tap outside the list accepts what Step selected. Does nothing if
// the list is closed.
void CustomOptionDropDown::Hide() {
    if (!IsExpanded()) return;
    list->SetActive(false);
    if (const auto keys = AndroidBackKeyManager::instance())
        keys->RemoveEvent({this, &CustomOptionDropDown::Cancel});
    if (const auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(controllerName);
}

void CustomOptionDropDown::OnDisable() {
    CustomButton::OnDisable();
    // Otherwise the back key event and the controller data would outlast the visible list.
    Hide();
}

void CustomOptionDropDown::SetController() {
    using Type = ControllerData::UICommonType;
    const auto data = ControllerData::New(KeyGuideType::DropDown, controllerName);
    data->SetUICommonAction(Type::MoveUp, {this, [this] { Step(-1); }});
    data->SetUICommonAction(Type::MoveDown, {this, [this] { Step(1); }});
    data->SetUICommonAction(Type::Cancel, {this, &CustomOptionDropDown::Cancel});
    auto& cursor = list->GetOrAdd<PageCursor>();
    cursor.BindInputs(*data);
    cursor.MoveTo(_dropdownList.at(size_t(value_)));
    data->SetFinished();
}

void CustomOptionDropDown::Step(int by) {
    // SetValue clamps, so the selection stops at both ends of the list and the index below stays
    // in range.
    SetValue(value_ + by);
    list->GetRequired<PageCursor>().MoveTo(_dropdownList.at(size_t(value_)));
}

void CustomOptionDropDown::Cancel() {
    Hide();
    // Raises `changed` if Step had moved the selection, so that listeners apply the old option
    // again.
    SetValue(before_);
}

void CustomOptionDropDown::Choose(int index) {
    Hide();
    SetValue(index);
    // SetValue returns early for the option that was already chosen. The press may have turned its
    // toggle off, so the toggles are set again.
    ShowValue();
}

void OptionConfirmedPopup::OnCreate() {
    SetAnswer(_ok_button, Choice::Ok);
    SetAnswer(_cancel_button, Choice::Cancel);
    // A tap beside the pop-up counts as a refusal.
    SetAnswer(_background_button, Choice::Cancel);
}

void OptionConfirmedPopup::Initialize(const OptionConfirmedPopupInitData& data) {
    auto texts = LocalizeManager::instance();
    _title_label->text = texts->GetLocalizedString("OptionMenu", data._title_label);
    _description_label->text = texts->GetLocalizedString("OptionMenu", data._description_label);
    // This text can come from another table than the rest: the download question takes "CANCEL"
    // from "Menu".
    _cancel_button->object().GetInChildren<Label>()->text =
        texts->GetLocalizedString(data._cancel_table, data._cancel_label);
    _ok_button->object().GetInChildren<Label>()->text = texts->GetLocalizedString("Menu", data._ok_label);
}

void OptionConfirmedPopup::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::PopupOKCancel, "OptionConfirmedPopup");
    _controllerData->SetUICommonButton(Type::Decide, _ok_button, &_ok_button->object());
    _controllerData->SetUICommonButton(Type::Cancel, _cancel_button, &_cancel_button->object());
    _controllerData->SetFinished();
}

}
