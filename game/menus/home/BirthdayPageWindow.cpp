/*
 * Shows a birthday window and turns the player's choice into a return value. Ask finds the row,
 * creates the window, starts filling it through SetData and waits for the answer. ShowPage fills
 * in the text and the picture on its own, so the window can already be answered while they load.
 */
#include "game/menus/home/BirthdayPageWindow.h"

#include "game/core/LocalizeManager.h"
#include "game/data/BirthdayData.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

Task<Choice> BirthdayPageWindow::Ask(Ref<SceneObject> parent, int birthday) {
    const auto data = MasterDataAccessor::instance()->GetBirthdayAdvMaster(birthday);
    // Without a row for this birthday no window appears, and the caller gets the same answer as
    // for a closed window.
    if (!data) co_return Choice::Cancel;
    const auto window =
        co_await CreatePopup<BirthdayPageWindow>("Home/BirthdayPagePopup", parent, WindowInitDataBase());
    window->SetData(data);
    const Choice choice = co_await window->Ask();
    window->Close();
    // Waits until the window object is really gone, so the caller can open the next window without
    // an overlap.
    co_await Until([window] { return !window; });
    co_return choice;
}

void BirthdayPageWindow::OnCreate() {
    _back_button->AddClickEvent({this, &BirthdayPageWindow::ClickToClose});
    SetAnswer(_view_button, Choice::Ok);
}

void BirthdayPageWindow::Initialize(const WindowInitDataBase&) {
    InitializeButton(_back_button, {._tableName = "Menu", ._key = "CLOSE", ._cueName = "se_sys_menu_close"});
    InitializeButton(_view_button, {._tableName = "Birthday", ._key = "BIRTHDAY_CONFIRM"});
}

Task<> BirthdayPageWindow::ShowPage(MasterRow<BirthdayAdvMasterData> data) {
    const auto texts = LocalizeManager::instance();
    // The table must be loaded before the texts are looked up. The first lookup gives the text for
    // the character, which is then inserted into BIRTHDAY_INFO.
    co_await texts->LoadStringTableAsync("Birthday");
    const std::string who = texts->GetLocalizedString("Birthday", data->birthdayText);
    _birthday_text->text = texts->GetLocalizedString("Birthday", "BIRTHDAY_INFO", {who});
    const auto all = co_await LoadAsset<BirthdayData>("field/BirthdayData").WhenLoaded();
    const auto day =
        std::ranges::find(all->birthday_event_data, data->birthdayAdvId, &BirthdayEventData::birthday_id);
    // A birthday without an entry in the asset keeps its text and gets no new picture.
    if (day != all->birthday_event_data.end()) co_await ShowPicture({}, day->texture_path, _birthday_image);
}

void BirthdayPageWindow::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::None, "BirthdayPageWindow");
    _controllerData->SetUICommonButton(Type::Cancel, _back_button, &_back_button->object());
    _controllerData->SetUICommonButton(Type::Decide, _view_button, &_view_button->object());
    _controllerData->SetFinished();
}

}
