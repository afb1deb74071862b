/*
 * Shows the present box and its log page by page, and receives presents singly or a page at a
 * time. ShowTab resets the page, and ShowPage then requests the range from the server, turns the
 * records into PresentData and redraws the list. Gain sends the chosen ids, reports what couldn't
 * be received, shows a receipt and ends in ShowPage, so the list reflects the server's state
 * again. `_tab` decides which request is sent, and `_current_page` tells whether there is a loaded
 * page to fall back on.
 */
#include "game/menus/rewards/PresentMenuScene.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/rewards/Receipt.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/Toast.h"

namespace solvane {
namespace {

// ShowPage derives both the requested range and the number of pages from this value.
constexpr int perPage = 100;

std::string PresentText(const char* key) {
    return LocalizeManager::instance()->GetLocalizedString("PresentMenu", key);
}

// Returns a text that says where a present comes from, or an empty text for sources that this version of the
// game doesn't know.
std::string TitleOf(int id, const std::string& param1, const std::string& param2) {
    const auto texts = LocalizeManager::instance();
    const auto text = [&](const char* key, TextArguments arguments = {}) {
        return texts->GetLocalizedString("PresentTitle", key, std::move(arguments));
    };
    const auto master = MasterDataAccessor::instance();
    // The meaning of the parameters depends on the source: `param1` is the id of a login bonus or
    // of a mission, or a text to insert as it is.
    switch (id) {
    case 1: {
        const auto bonus = master->GetLoginBonusMaster(std::atoi(param1.c_str()));
        if (!bonus) return "";
        // `param2` is the day of the login bonus, which is put into its own localized text first.
        return text("LOGIN_BONUS", {texts->GetLocalizedString("LoginBonusName", bonus->name_id),
                                    texts->GetLocalizedString("Menu", "DAY", {param2})});
    }
    case 3: {
        const auto mission = master->GetChallengeMasterData(std::atoi(param1.c_str()));
        if (!mission) return "";
        return text("EXPIRY_CHALLENGE", {texts->GetLocalizedString("MissionName", mission->nameId)});
    }
    case 8:
        // Here `param2` is itself a key in the PresentTitle table.
        return text("UNIVERSAL_DISTRIBUTION", {param1, text(param2.c_str())});
    }
    // Sources whose text needs no parameters. Id 5 gives the text SERIAL_CODE, while id 11 isn't
    // found and gives an empty title.
    constexpr std::pair<int, const char*> plain[] = {
        {2, "ITEM_LIMIT"},   {4, "BIRTHDAY_ADV"}, {5, "SERIAL_CODE"}, {6, "TEAM_CONFLICT"},
        {7, "COMPENSATION"}, {9, "DAILY_PACK"},   {10, "APOLOGY"}};
    const auto known = std::ranges::find(plain, id, &std::pair<int, const char*>::first);
    return known == std::end(plain) ? "" : text(known->second);
}

// Serves the records of both the present box and the log, which share the fields read here.
template <class Present> PresentData Describe(const Present& present) {
    // `gain` requires room for the whole amount: with room for 5, a present of 10 items doesn't
    // fit.
    PresentData shown = {
        .presentId = present.presentId,
        .title = TitleOf(present.presentTitleId, present.presentTitleParam1, present.presentTitleParam2),
        .item = present.item,
        .expiry = present.expiry,
        .gain =
            SystemUtility::GetItemSpace(present.item.itemType, present.item.itemId) >= present.item.itemNum};
    // Decided at compile time, because only log records have `receivedAt`. For other records this
    // block is dropped, so it needn't compile for them.
    if constexpr (requires { present.receivedAt; }) {
        shown.expiry = present.receivedAt;
        shown.isLog = true;
    }
    return shown;
}

}

void PresentBoxScrollCellView::Show(const PresentData& present) {
    const auto type = ItemType(present.item.itemType);
    // The end of the year 9999, which marks presents that never expire.
    constexpr int64_t never = 253402300799999;
    _item_icon->SetData(present.item.itemId, type, present.item.itemNum, false);
    _item_name_label->text = SystemUtility::GetItemName(present.item.itemId, type);
    _explanation_label->text = present.title;
    _date_limit_label->text = PresentText(present.isLog ? "RECEIPT" : "LIMIT");
    _date_label->text =
        present.expiry >= never
            ? PresentText("INDEFINITE")
            : SystemUtility::ConvertUnixTimeToLocalTime(present.expiry).Format("yyyy/MM/dd HH:mm");
    // If the player has no room for the present, the button looks disabled but can still be pressed: the
    // server decides.
    const auto look = present.gain ? Control::State::Normal : Control::State::Disabled;
    // Applies the tint of the chosen state by hand, so that the button keeps working while it
    // looks disabled.
    _button->object().GetRequired<Image>().color = _gain_color * _button->tints[size_t(look)];
    _gain_label->color.a = present.gain ? 1 : 0.5f;
    // Presents in the log have been received already, so they get no button.
    _button->object().SetActive(!present.isLog);
}

Task<> PresentMenuScene::Begin() {
    co_await Prepare(KeyGuideType::Present, {"PresentMenu", "PresentTitle", "LoginBonusName", "MissionName",
                                             "ItemName", "PieceName", "Equip_Name", "StyleName"});
    _common_tab_bar->SetTextList({Text("LIST"), Text("LOG")});
    _common_tab_bar->Select(int(Tab::List));
    // The key guide depends on the tab, so the controls are set up again after a switch.
    _common_tab_bar->SetCallback({this, [this](int tab) {
                                      RunExclusive([&] { return ShowTab(Tab(tab)); });
                                      SetController();
                                  }});
    _list->id = &PresentData::presentId;
    _list->chosen = {
        this, [this](const PresentData& present) { RunExclusive([&] { return Gain({present}, false); }); }};
    // Receives the rows of the loaded page, not those on other pages.
    _all_gain_button->AddClickEvent(
        {this, [this] { RunExclusive([this] { return Gain(_list->Items(), true); }); }});
    // `step` is captured by value, because the loop variable is gone when a button is pressed.
    for (const auto& [button, step] : {std::pair(_previous_button, -1), {_next_button, 1}})
        button->AddClickEvent(
            {this, [this, step] { RunExclusive([&] { return ShowPage(_current_page + step); }); }});
    co_await ShowTab(Tab::List);
    Open();
}

void PresentMenuScene::SetupController(ControllerData& data) {
    data.SetTabs(_common_tab_bar);
    if (_tab == Tab::Log) data.ChangeKeyGuide(KeyGuideType::PresentHistory);
}

// The home screen stays visible behind this menu, so the menu closes without a fade.
void PresentMenuScene::GoBack() {
    EndUse();
    Close(false);
}

// An ordinary function rather than a coroutine, so `_tab` and the labels change as soon as it is
// called, before the page arrives.
Task<> PresentMenuScene::ShowTab(Tab tab) {
    _tab = tab;
    // Marks the tab as not loaded yet. Without this, a failed request in ShowPage would leave the
    // rows of the other tab on screen.
    _current_page = 0;
    const bool is_log = tab == Tab::Log;
    _coution_label->text = Text(is_log ? "LOG_COUTION" : "LIST_COUTION");
    noneCellText->text = Text(is_log ? "NONE_LOG" : "NONE_LIST");
    _all_gain_button->object().SetActive(!is_log);
    return ShowPage(1);
}

Task<> PresentMenuScene::ShowPage(int page) {
    QueueBackPresses();
    // Both ends are included and count from 0: page 2 asks for 100 to 199.
    const int first = (page - 1) * perPage, last = first + perPage - 1;
    std::vector<PresentData> presents;
    int count = 0;
    // Generic, because the two requests have different reply types. A failed request leaves
    // `presents` empty and `count` at 0.
    const auto read = [&](const auto& reply) {
        if (!reply) return false;
        for (const auto& present : reply->items)
            presents.push_back(Describe(present));
        count = reply->presentCount;
        return true;
    };
    const bool is_there = _tab == Tab::Log ? read(co_await Fetch<ClientAPI::PresentLogAPI>(first, last))
                                           : read(co_await Fetch<ClientAPI::PresentListAPI>(first, last));
    // After a failure, a page that is already visible stays. On a newly chosen tab the method goes
    // on instead and shows an empty page 1 of 1.
    if (!is_there && _current_page > 0) co_return;
    // Rounds up and gives at least one page: 250 presents make 3 pages, and 0 presents make 1.
    const int pages = std::max((count + perPage - 1) / perPage, 1);
    // The player may just have received all presents of the last page, which no longer exists.
    if (page > pages) co_return co_await ShowPage(pages);
    // Clears the list first when the page number changes, which includes the first page after a
    // tab switch. Reloading the same page replaces its rows directly.
    if (std::exchange(_current_page, page) != page) _list->Set({});
    _list->Set(std::move(presents));
    _all_gain_button->interactable = !_list->Items().empty();
    _page_label->text = fmt::format("{} {}/{}", Text("PAGE"), page, pages);
    _previous_button->object().SetActive(page > 1);
    _next_button->object().SetActive(page < pages);
}

Task<> PresentMenuScene::Gain(std::vector<PresentData> presents, bool is_all) {
    std::vector<int64_t> ids;
    for (const PresentData& present : presents)
        ids.push_back(present.presentId);
    const auto reply = co_await Change<ClientAPI::PresentGetAPI>(ids);
    // Whether the request fails or a single present has no room, the page is loaded again to show
    // the current state.
    if (!reply) co_return co_await ShowPage(_current_page);
    // For a single present a brief toast is enough. When receiving a whole page, other presents
    // may have arrived, so the method tells about the limit in a pop-up and goes on to the
    // receipt.
    if (!reply->limitList.empty() && !is_all) {
        ToastManager::instance()->Show(ToastType::Normal,
                                       std::make_shared<ToastData>(Text("ITEM_LIMIT"), "ITEM_LIMIT"));
        co_return co_await ShowPage(_current_page);
    }
    if (!reply->limitList.empty()) co_await TellResult("GAIN_LIMIT");
    if (!reply->expiredList.empty()) co_await TellResult("GAIN_EXPIRED");
    std::vector<ItemData> gained;
    // Takes the items from the rows that were sent, but only those the server confirms. If 1, 2
    // and 3 were sent and the reply lists 1 and 3, the receipt leaves out 2.
    for (const PresentData& present : presents)
        if (std::ranges::count(reply->presentList, present.presentId) > 0) gained.push_back(present.item);
    if (!gained.empty()) co_await ShowReceipt(_popups, gained, reply->playerExp);
    // After receiving a whole page, the display starts again at page 1. After a single present it
    // stays, and ShowPage moves to the last page if the current one no longer exists.
    co_await ShowPage(is_all ? 1 : _current_page);
}

Task<> PresentMenuScene::TellResult(const char* body) {
    CommonWindowInitData result("PresentMenu", "RESULT", body);
    result._button1Parameter = {._tableName = "Menu", ._key = "OK", ._cueName = "se_sys_menu_choose_01"};
    // There is nothing to choose, so the window has just the OK button.
    result._button2Parameter._enable = false;
    result._controller_button1 = ControllerData::UICommonType::Decide;
    co_await UIManager::instance()->Ask(std::move(result), CommonWindow::WindowType::Small);
}

}
