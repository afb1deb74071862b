/*
 * Runs the option menu: a tab bar selects one of several panels, and the reset button acts on the
 * panel that is shown. Changing the tab activates its panel, fills it with the stored settings,
 * moves the cursor to its first control and changes the key guide. Ask is shared with other pages
 * that need a yes or no from the player.
 */
#include "game/menus/options/OptionMenuScene.h"

#include "engine/localisation/Localisation.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/options/SettingBase.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CreatePopup.h"

namespace solvane {

Task<> OptionMenuScene::Begin() {
    co_await Prepare(KeyGuideType::Setting, {"OptionMenu"}, "OPTION");
    _reset_button->object().GetInChildren<Label>(true)->text = Text("RESET_SETTING_LABEL");
    // RunExclusive takes a function that starts the task, so Reset begins only when it is called.
    _reset_button->AddClickEvent({this, [this] { RunExclusive([this] { return Reset(); }); }});
    std::vector<std::string> names;
    for (const char* key : {"SOUND", "GRAPHICS", "OPERATION", "DOWNLOAD", "NOTICE"})
        names.push_back(Text(key));
    _tab_bar->SetTextList(names);
    _tab_bar->SetCallback({this, [this](int) { ShowPanel(); }});
    _tab_bar->Select(0);
    Open();
}

// `_panels` must have a panel for each tab, in the same order; `at` throws if one is lacking.
SettingBase& OptionMenuScene::Panel() const { return *_panels.at(size_t(_tab_bar->GetIndex())); }

void OptionMenuScene::ShowPanel() {
    for (const auto& panel : _panels)
        panel->object().SetActive(panel == &Panel());
    // Runs on each change of tab, so a panel's Initialize must be repeatable.
    Panel().Initialize();
    object().GetOrAdd<PageCursor>().MoveTo(Panel().First());
    // The controller data may not exist yet or may be gone. SetupController sets the guide itself,
    // so a panel shown earlier gets the right one too.
    if (const auto controls = controls_.lock()) controls->ChangeKeyGuide(Panel().Guide());
}

Task<> OptionMenuScene::Reset() {
    if (co_await Confirm(Panel().ResetQuestion())) Panel().Reset();
}

Task<bool> OptionMenuScene::Ask(const MenuPage& page, std::string address,
                                OptionConfirmedPopupInitData question) {
    const auto popup = co_await CreatePopup<OptionConfirmedPopup>(address, page._popups, question);
    const bool is_wanted = co_await popup->Ask() == Choice::Ok;
    // The answer doesn't close the pop-up, so it is closed here for both choices.
    popup->Close();
    co_return is_wanted;
}

void OptionMenuScene::GoBack() {
    // Passes on the notice setting together with the current language when the player leaves the
    // menu.
    SystemUtility::SetSystemNotice(GameDataAccessor::instance()->system->notice_data.is_send_notice,
                                   Localisation::SelectedLocale());
    MenuSceneBase::GoBack();
}

void OptionMenuScene::SetupController(ControllerData& data) {
    data.SetTabs(_tab_bar);
    data.SetUICommonButton(ControllerData::UICommonType::RightStickPress, _reset_button,
                           &_reset_button->object());
    controls_ = data.weak_from_this();
    data.ChangeKeyGuide(Panel().Guide());
}

}
