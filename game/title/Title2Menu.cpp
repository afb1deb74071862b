/*
 * Fills the title's menu from a fixed table of nine items. The caller hands over a map from events
 * to actions, and Initialize gives each button the action of the item at the same index. The
 * starting focus is also such an index, so the table, the buttons and the remembered selection
 * must keep one common order.
 */
#include "game/title/Title2Menu.h"

#include "game/input/PageCursor.h"

namespace solvane {

constexpr std::array<Title2Menu::Item, 9> Title2Menu::items = {{
    {Title2MenuState::Notice, "BUTTON_NOTICE"},
    {Title2MenuState::Inquiry, "BUTTON_INQUIRY"},
    {Title2MenuState::Web, "BUTTON_WEB"},
    {Title2MenuState::License, "BUTTON_LICENSE"},
    {Title2MenuState::BatchDownload, "BUTTON_BATCHDOWNLOAD"},
    {Title2MenuState::DataLink, "BUTTON_DATALINK"},
    {Title2MenuState::DataDelete, "BUTTON_DATADELETE"},
    {Title2MenuState::DataRecovery, "BUTTON_DATARECOVERY"},
    {Title2MenuState::AccountDelete, "BUTTON_ACCOUNTDELETE"},
}};

void Title2Menu::Initialize(const Title2MenuInitializeData& data) {
    first_ = data._first;
    for (size_t i = 0; i < items.size(); ++i) {
        // at() throws if the window has fewer buttons than the table has items.
        Ref<CustomButton> button = select_button_items.at(i);
        InitializeButton(button, {._tableName = "Title",
                                  ._key = items[i].textKey,
                                  ._size = {0, 0},
                                  ._cueName = "se_sys_menu_choose_01"});
        auto found = data._buttonEvent.find(items[i].event);
        button->interactable = found != data._buttonEvent.end();
        if (!button->interactable) continue;
        // The action is copied into the callback, as data is only borrowed for this call.
        button->AddClickEvent({this, [this, action = found->second] {
                                   // Taps during the opening or closing transition are dropped, so
                                   // a closing menu can't start another action.
                                   if (!IsOpening() && !IsClosing()) action();
                               }});
    }
    InitializeButton(_closeButton, {._tableName = "Title", ._key = "CLOSE", ._cueName = "se_sys_menu_close"});
    for (auto& button : {_closeButton, _backgroundButton})
        button->AddClickEvent(data._menuExit);
}

void Title2Menu::OnController() {
    SetControllerData(KeyGuideType::None, controller_key);
    // first_ counts from 0 in table order: 4 puts the focus on BatchDownload.
    object().GetOrAdd<PageCursor>().MoveTo(select_button_items.at(size_t(first_)));
    _controllerData->SetUICommonButton(UICommonType::Cancel, _closeButton, &_closeButton->object());
    _controllerData->SetFinished();
}

}
