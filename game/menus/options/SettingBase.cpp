#include "game/menus/options/SettingBase.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/menus/options/OptionMenuScene.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

static std::string DropDownName() {
    return OptionMenuScene::GetControllerName(OptionMenuScene::ControllerName::DropDown);
}

std::string SettingBase::Text(const std::string& key) {
    return LocalizeManager::instance()->GetLocalizedString("OptionMenu", key);
}

std::vector<std::string> SettingBase::Texts(const std::vector<std::string>& keys) {
    std::vector<std::string> texts;
    for (auto& key : keys)
        texts.push_back(Text(key));
    return texts;
}

void SettingBase::OnCreate() {
    for (auto& dropDown : object().GetAllInChildren<CustomOptionDropDown>(true))
        dropDown->expanded.Add({this, [this, dropDown](bool open) {
                                    if (open) return SetDropDownController(dropDown);
                                    if (auto owner = SolvaneActionsAssessor::instance())
                                        owner->RemoveControllerData(DropDownName());
                                }});
}

void SettingBase::Initialize(OptionMenuScene& screen) {
    _parent_scene = &screen;
    ButtonSetText();
    screen._back_button->AddClickEvent({this, &SettingBase::PressBack});
    screen._reset_button->AddClickEvent({this, &SettingBase::Reset});
    AndroidBackKeyManager::instance()->AddEvent({this, &SettingBase::PressBack});
}

void SettingBase::Cleanup() {
    for (auto& dropDown : object().GetAllInChildren<CustomOptionDropDown>(true))
        dropDown->Hide();
    _parent_scene->_back_button->RemoveClickEvent({this, &SettingBase::PressBack});
    _parent_scene->_reset_button->RemoveClickEvent({this, &SettingBase::Reset});
    AndroidBackKeyManager::instance()->RemoveEvent({this, &SettingBase::PressBack});
}

void SettingBase::ButtonSetText() {
    _parent_scene->_back_button->object().GetInChildren<Label>()->text = Text("OPTION");
    _parent_scene->_reset_button->object().GetInChildren<Label>(true)->text = Text("RESET_SETTING_LABEL");
}

void SettingBase::PressBack() {
    if (!IsAsking()) Back();
}

void SettingBase::Back() { _parent_scene->SetSendEvent(OptionMenuScene::StateEvent::Close); }

std::shared_ptr<ControllerData> SettingBase::SetController(std::string name) {
    auto data = ControllerData::New(guide_, name);
    list_ = std::make_shared<ListControllerData>();
    if (controller_data_cell) {
        controller_data_cell->CreateCellData();
        list_->SetCellDatas(controller_data_cell->set_cell_list());
    }
    data->SetListControllerData(list_);
    auto& back = _parent_scene->_back_button;
    data->SetUICommonButton(ControllerData::UICommonType::Cancel, back, &back->object());
    return data;
}

// Every step applies the option that it reaches; cancelling brings back the one from the beginning.
void SettingBase::SetDropDownController(const Ref<CustomOptionDropDown>& dropDown) {
    using Type = ControllerData::UICommonType;
    auto data = ControllerData::New(KeyGuideType::DropDown, DropDownName());
    auto step = [dropDown](int by) {
        dropDown->SetValue(dropDown->Value() + by);
        dropDown->ColorSet(dropDown->Value());
    };
    data->SetUICommonAction(Type::MoveUp, {this, [step] { step(-1); }});
    data->SetUICommonAction(Type::MoveDown, {this, [step] { step(1); }});
    data->SetUICommonAction(Type::Decide, {this, [dropDown] { dropDown->Hide(); }});
    data->SetUICommonAction(Type::Cancel, {this, [dropDown, before = dropDown->Value()] {
                                               dropDown->Hide();
                                               dropDown->SetValue(before);
                                           }});
    data->SetFinished();
    dropDown->ColorSet(dropDown->Value());
}

void SettingBase::OpenConfirmedPopup(std::string address, OptionConfirmedPopupInitData question) {
    if (!IsAsking()) asking_ = Ask(std::move(address), std::move(question));
}

Task<> SettingBase::Ask(std::string address, OptionConfirmedPopupInitData question) {
    auto popup = co_await CreatePopup<OptionConfirmedPopup>(address, _parent_scene->_popup_parent, question);
    // The player may have left meanwhile.
    if (!IsActive()) co_return SceneObject::Remove(&popup->object());
    bool ok = co_await popup->Ask() == Choice::Ok;
    popup->Close();
    OnConfirmed(ok);
}

}
