/*
 * Runs the gacha menu from opening to leaving: it loads the gachas, shows the selected one, asks
 * for payment, draws, and plays the animation before the result. Begin prepares the pages and
 * calls Refresh, which fills the banners and passes one gacha to Select; afterwards clicks start
 * the work through RunExclusive. The steps share `_select_gacha_info`, which Select replaces and
 * Draw updates. A purchase goes through AskToPay, Draw and Perform in this order, and then
 * RefreshOrLeave loads the list again. In the tutorial, RunTutorial leads the player through one
 * draw instead.
 */
#include "game/menus/gacha/GachaMenuScene.h"

#include "game/core/CoveredMenu.h"
#include "game/core/MenuScene.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/menus/gacha/GachaBackGround.h"
#include "game/menus/gacha/GachaDetailPage.h"
#include "game/menus/gacha/GachaExchangePage.h"
#include "game/menus/gacha/GachaExchangePopups.h"
#include "game/menus/gacha/GachaHistoryPage.h"
#include "game/menus/gacha/GachaPerformanceMenuScene.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/menus/gacha/GachaRequest.h"
#include "game/menus/gacha/GachaResultUI.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/menus/gacha/GachaTopView.h"
#include "game/menus/gacha/GachaWidgets.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/BackButton.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {
namespace {

using ClientAPI::ClientAPIManager;
using Tutorials = TutorialMaskOrganizer::Utility;

bool IsTutorialDone(TipsType tips) { return GameDataAccessor::instance()->IsEndTutorial(tips); }

// Callers change the parameters through this reference: Refresh and Leave reset the value that
// they take, so that it counts only once.
GachaMenuSceneParameter& Parameter() { return GameDataAccessor::instance()->temp->gacha_menu_paramater; }

std::vector<ConversionMedalInfo>& MedalNews() {
    return GameDataAccessor::instance()->temp->conversion_medal_info_list;
}

// Loads the sheet before playing from it. `key` names both: "gacha_top" plays "sv_bgm_gacha_top"
// from "Sound/bgm_gacha_top".
void PlayBgm(const std::string& key) {
    const auto sound = SoundManager::instance();
    const std::string sheet = "Sound/bgm_" + key;
    sound->LoadCRI(sheet);
    sound->PlayStreamCRI("sv_bgm_" + key, sheet, true, true, 1);
}

std::set<int> OwnedStyles() {
    std::set<int> owned;
    for (const StyleParameter& style : GameDataAccessor::instance()->system->style)
        owned.insert(style.style_id);
    return owned;
}

ClientAPI::RequestGachaDrawData RequestFor(const GachaPurchaseData& purchase) {
    ClientAPI::RequestGachaDrawData request;
    request.gachaId = purchase.gacha_id;
    request.usePaidStone = purchase.is_use_paid_stone;
    request.useGachaTicket = purchase.is_use_ticket;
    request.count = purchase.gacha_count;
    return request;
}

// Returns the result of a draw. `owned` contains the styles that the player had before the draw.
GachaResultData ResultOf(const std::vector<int>& styles, int gacha_id, std::set<int> owned) {
    GachaResultData result;
    // `insert` reports whether the style was missing, so a style counts as new only the first time
    // it appears. If the player has style 5 and draws 5, 8 and 8, only the first 8 is new.
    for (const int id : styles)
        result.gacha_style_result_data_list.push_back(DrawnStyle(id, owned.insert(id).second, gacha_id));
    return result;
}

}

// Opening the menu, and listing the gachas

Task<> GachaMenuScene::Begin() {
    UIManager::instance()->SystemUI()->DisplayLoadScreen(true);
    co_await Prepare(KeyGuideType::Gacha,
                     {"GachaMenu", "GachaName", "GachaText", "GachaAppeal", "StyleName", "CharacterName",
                      "ItemName", "PieceName"},
                     "GACHA");
    co_await _result_ui->Setup();
    co_await _details->Setup();
    co_await _exchange->Setup();
    co_await _history->Setup();
    const auto tutorial = MasterDataAccessor::instance()->GetTutorialGachaMasterData();
    // The tutorial runs only if the menu was opened for the tutorial's gacha and neither of the
    // two closing steps is done.
    _is_tutorial = tutorial && tutorial->gacha_id == Parameter().gacha_id &&
                   !IsTutorialDone(TipsType::TutorialEnd) && !IsTutorialDone(TipsType::TutorialGachaEnd);
    _gacha_back_ground->_view->_is_tutorial = _is_tutorial;
    // Refresh moves the banner list to a gacha by its id, so the list must know how to get the id
    // before that.
    _banner_list->id = &GachaInfo::Id;
    // `_is_tutorial` must be set by now, since Refresh uses it to choose how to send the request
    // and which gachas to keep.
    const bool is_open = co_await Refresh();
    BindButtons();
    PlayBgm("gacha_top");
    // This branch doesn't look at `is_open`, because Refresh doesn't return false in the tutorial:
    // it falls back to the tutorial's gacha if the list is empty.
    if (_is_tutorial) {
        for (const auto& part : _besides)
            part->SetActive(false);
        // Extend the background over the space of the hidden banners.
        Rect::Of(_gacha_back_ground->_view->object())->Fill();
        // The player can't leave before the end of the tutorial.
        _backButton = {};
        Open();
        co_await RunTutorial();
        co_return co_await Leave();
    }
    // Leave the menu if no gacha is available or the request has failed.
    if (!is_open) co_return co_await Leave();
    Open();
}

void GachaMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    // The popups about medals wait until the menu is open. In the tutorial they aren't shown, and
    // the news stays in the list.
    if (!_is_tutorial) RunExclusive([this] { return TellOfMedals(); });
}

std::vector<Ref<GachaButton>> GachaMenuScene::DrawButtons() const {
    return {_once_a_day_gacha_button, _one_gacha_button, _ten_gacha_button};
}

void GachaMenuScene::BindButtons() {
    // `work` is a method of this class without parameters. The tutorial is checked at each click,
    // because there RunTutorial waits for the presses and does the work itself.
    const auto bind = [this](const Ref<CustomButton>& button, auto work) {
        button->AddClickEvent({this, [this, work] {
                                   if (!_is_tutorial) RunExclusive([this, work] { return (this->*work)(); });
                               }});
    };
    bind(_gacha_detail_button, &GachaMenuScene::ShowDetails);
    bind(_gacha_history_button, &GachaMenuScene::ShowHistory);
    bind(_exchange_lineup_button, &GachaMenuScene::ShowExchange);
    bind(_use_item_info->_gem_shop_button, &GachaMenuScene::BuyGems);
    for (const auto& draw : DrawButtons())
        draw->_button->AddClickEvent({this, [this, type = draw->_gacha_purchase_type] {
                                          if (!_is_tutorial) RunExclusive([&] { return DrawAndShow(type); });
                                      }});
    // While the result page is open, the menu's own RunExclusive is still busy with DrawAndShow,
    // which waits for the page to close. Work that starts on the page must therefore run through
    // the page's RunExclusive.
    _result_ui->_draw_again_button->AddClickEvent(
        {this, [this] { _result_ui->RunExclusive([this] { return DrawAgain(); }); }});
    _result_ui->_use_item_info->_gem_shop_button->AddClickEvent(
        {this, [this] { _result_ui->RunExclusive([this] { return BuyGems(); }); }});
    // Perform stops the background for the animation, so set it again when the player comes back
    // from the result.
    _result_ui->closed = {this, [this] { _gacha_back_ground->SetBackground(_select_gacha_info.Id()); }};
    _banner_list->chosen = {this, [this](const GachaInfo& gacha) {
                                // Compare before Select replaces the selection. The first press on
                                // a banner shows its gacha, and a press on the banner of the gacha
                                // already shown moves the cursor to a draw button.
                                const bool is_shown = gacha.Id() == _select_gacha_info.Id();
                                Select(gacha);
                                if (is_shown) LeadToDraw();
                            }};
}

void GachaMenuScene::LeadToDraw() const {
    const auto draws = DrawButtons();
    // The order of DrawButtons decides: the daily draw comes before the single draw, and that
    // before ten draws. If no button can be pressed, the cursor stays where it is.
    const auto open = std::ranges::find_if(
        draws, [](const Ref<GachaButton>& draw) { return draw->_button->IsActiveAndInteractable(); });
    if (open != draws.end()) object().GetRequired<PageCursor>().MoveTo((*open)->_button);
}

void GachaMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonAction(Type::ChangeTabLeft, {this, [this] { _banner_list->MoveInside({0, 1}); }});
    data.SetUICommonAction(Type::ChangeTabRight, {this, [this] { _banner_list->MoveInside({0, -1}); }});
    data.SetUICommonButton(Type::West, _gacha_back_ground->_view->_style_name_plate->_info_button);
    data.SetUICommonButton(Type::RightStickPress, _use_item_info->_gem_shop_button);
    // Select also updates the key hints, and may do so when these controls don't exist yet or no
    // longer exist. The weak pointer lets ShowKeyGuide notice that and do nothing.
    controls_ = data.weak_from_this();
    // A gacha may have been selected before the controls existed, so bring the hints up to date
    // now.
    ShowKeyGuide();
}

// Updates the key hints. The hint for a style's details appears only if one of the gacha's pages presents a
// style.
void GachaMenuScene::ShowKeyGuide() const {
    const auto controls = controls_.lock();
    if (!controls || !_select_gacha_info.gacha_master_data) return;
    const auto pages = MasterDataAccessor::instance()->GetGachaTopMaster(_select_gacha_info.Id());
    const bool has_style = std::ranges::any_of(pages, [](const auto& page) { return page->style_id > 0; });
    controls->ChangeKeyGuide(has_style ? KeyGuideType::Gacha : KeyGuideType::GachaTicket);
}

// Loads the gachas and selects one of them. Returns false if the request fails or, after telling
// the player, if no gacha is open; the callers then leave the menu.
Task<bool> GachaMenuScene::Refresh() {
    const auto server = ClientAPIManager::instance();
    const auto list = std::make_shared<ClientAPI::GachaListAPI>();
    if (_is_tutorial)
        co_await server->SendRequired(this, list);
    else if (!co_await server->SendRequest(list))
        co_return false;
    // Ask about expired gachas only when no news is waiting to be shown. The result isn't checked,
    // so a failure here doesn't close the menu.
    if (!_is_tutorial && MedalNews().empty())
        co_await server->SendRequest(std::make_shared<ClientAPI::GachaExpiredAPI>());
    // The menu may have been destroyed during the requests. Throwing ends this coroutine before it
    // touches the widgets.
    if (IsDestroyed()) throw Cancelled();

    auto gachas = OpenGachas(list->response()->gachaList, _is_tutorial);
    if (gachas.empty() && !_is_tutorial) {
        // Begin has put up the load screen. Remove it, so that the player can see and answer the
        // popup.
        UIManager::instance()->SystemUI()->DisplayLoadScreen(false);
        CommonWindowInitData none("GachaMenu", "GACHA", "NONE_OPNEN_GACHA");
        none._button1Parameter._key = "CLOSE";
        none._button1Parameter._cueName = "se_sys_menu_choose_01";
        none._button2Parameter._enable = false;
        co_await UIManager::instance()->Ask(std::move(none));
        co_return false;
    }
    if (gachas.empty())
        // The player has drawn already, but hasn't finished the tutorial. Show the tutorial's gacha again.
        gachas.push_back({.gacha_master_data = MasterDataAccessor::instance()->GetTutorialGachaMasterData()});
    const GachaInfo before = std::exchange(_select_gacha_info, {});
    // On the first run nothing is selected yet, so the gacha that the menu was opened for is
    // wanted; taking it resets the parameter to 0. Later runs look for the gacha that was selected
    // before.
    const int wanted = before.gacha_master_data ? before.Id() : std::exchange(Parameter().gacha_id, 0);
    auto chosen = std::ranges::find(gachas, wanted, &GachaInfo::Id);
    // The gachas of a group follow one another as steps, and only one step is open at a time. If the chosen
    // step has ended, choose the one that is open now.
    if (chosen == gachas.end() && before.gacha_master_data && before.gacha_master_data->gacha_group_id != 0)
        chosen = std::ranges::find_if(gachas, [&](const GachaInfo& gacha) {
            return gacha.gacha_master_data->gacha_group_id == before.gacha_master_data->gacha_group_id;
        });
    // Copy the gacha now, since `chosen` points into the vector that the next line moves away. If
    // nothing was found, take the first gacha in display order; the list can't be empty here.
    const GachaInfo shown = chosen == gachas.end() ? gachas.front() : *chosen;
    _banner_list->Set(std::move(gachas));
    _banner_list->MoveTo(shown.Id());
    Select(shown);
    co_return true;
}

// Use this after a step that may have changed the points, the remaining draws or the choice of
// open gachas. It selects the same gacha again if that is still listed.
Task<> GachaMenuScene::RefreshOrLeave() {
    QueueBackPresses();
    if (co_await Refresh())
        co_await TellOfMedals();
    else
        co_await Leave();
}

void GachaMenuScene::Select(const GachaInfo& gacha) {
    // Store the gacha first, because ShowKeyGuide below reads it from the member.
    _select_gacha_info = gacha;
    const GachaMasterData& row = *gacha.gacha_master_data;
    _name_label->text = LocalizeManager::instance()->GetLocalizedString("GachaName", row.name_id);
    // Not awaited: the rest of the gacha appears at once, and the logo follows when it has loaded.
    ShowLogo(row.logo_id).Forget();
    const std::string period = gacha.Period();
    _period_label->object().SetActive(!period.empty());
    _period_label->text = period;
    for (const auto& draw : DrawButtons())
        draw->UpdateData(gacha);
    _exchange_point->SetActive(row.gacha_type == int(GachaMasterData::GachaType::Pickup));
    _exchange_point_num_label->text = LocalizeManager::instance()->ToStringInteger(gacha.trade_point);
    _use_item_info->UpdateUseItemInfo(gacha);
    _gacha_back_ground->SetBackground(gacha.Id());
    ShowKeyGuide();
    auto& seen = GameDataAccessor::instance()->badge->info;
    // The rest concerns only the badge for new gachas. Without badge data there is nothing to
    // mark, and the tutorial marks nothing as seen.
    if (!seen || _is_tutorial) return;
    seen->gacha.AddConfirmedGachaId(gacha.Id());
    // A step-up gacha is a group of gachas, of which the menu shows only one. Mark the others as seen too, so
    // that the badge for new gachas disappears.
    if (row.gacha_group_id == 0) return;
    for (const auto& step : MasterDataAccessor::instance()->GetGachaMasterDataByDate())
        if (step->gacha_group_id == row.gacha_group_id) seen->gacha.AddConfirmedGachaId(step->gacha_id);
}

Task<> GachaMenuScene::ShowLogo(std::string logo_id) {
    const auto show = [this](const std::shared_ptr<const Picture>& logo) {
        _logo_image->sprite = {logo};
        _logo_image->object().SetActive(logo != nullptr);
        _name_label->object().SetActive(!logo);
    };
    // Remove the logo of the gacha shown before, and show the name as text while the new logo
    // loads.
    show(nullptr);
    const std::string address = fmt::format("Assets/2D/Texture/Gacha/Steady/{}.tga", logo_id);
    // If Await gives no value, the display stays as it is. A value with a null picture keeps the
    // name visible in place of the logo.
    if (const auto logo = co_await logoRequest_.Await(TryPicture(address))) show(*logo);
}

Task<> GachaMenuScene::TellOfMedals() {
    using Popup = GachaExchangePointCompletedPopup;
    // The list is emptied before the first popup, so no entry is shown twice. The popups appear
    // one after another, as each is awaited.
    for (const ConversionMedalInfo& gacha : std::exchange(MedalNews(), {})) {
        const auto news = co_await CreatePopup<Popup>(Popup::address, _popups, gacha);
        co_await news->Ask();
    }
}

Task<> GachaMenuScene::ShowDetails() {
    // If the details can't be loaded, load the list again; this also replaces the selection if the
    // gacha is no longer open.
    if (co_await _details->Load(_select_gacha_info))
        co_await _details->ShowModal();
    else
        co_await RefreshOrLeave();
}

Task<> GachaMenuScene::ShowExchange() {
    _exchange->Show(_select_gacha_info);
    co_await _exchange->ShowModal();
    // The player's points may have changed on the exchange page, and Select shows them from a
    // newly loaded list.
    co_await RefreshOrLeave();
}

Task<> GachaMenuScene::ShowHistory() {
    // Looking at the history changes nothing that the menu shows, so the list isn't loaded again.
    // If the request fails, the menu just stays open.
    if (co_await _history->Load()) co_await _history->ShowModal();
}

// Drawing from a gacha

Task<> GachaMenuScene::DrawAndShow(GachaPurchaseType type) {
    // Work out the price at the press, so that it fits the tickets that the player has now.
    const auto purchase = _select_gacha_info.GetGachaPurchaseData(type);
    if (!co_await AskToPay(purchase)) co_return;
    if (co_await Draw(purchase)) {
        // Draw has filled the result page already. This waits until the player closes it, and so
        // also covers the draws repeated from that page.
        co_await _result_ui->ShowModal(true);
        PlayBgm("gacha_top");
    }
    // Reached after a failed draw as well as after a successful one. Only a purchase that wasn't
    // confirmed leaves the menu as it is.
    co_await RefreshOrLeave();
}

Task<> GachaMenuScene::DrawAgain() {
    // The price may differ from that of the last draw: once the tickets run out, a gacha that also
    // has a gem price asks for gems.
    const auto purchase = _select_gacha_info.GetGachaPurchaseData(_last_purchase);
    // If the player doesn't confirm the payment, the result page stays open. If the draw fails,
    // the page closes, and DrawAndShow continues and loads the list again.
    if (co_await AskToPay(purchase) && !co_await Draw(purchase)) _result_ui->Close();
}

// Returns true only if the player can pay and agrees. The draw itself is left to Draw.
Task<bool> GachaMenuScene::AskToPay(GachaPurchaseData purchase) {
    if (purchase.is_use_ticket) {
        // Tickets can be short here for a gacha without a gem price; otherwise
        // GetGachaPurchaseData would have chosen gems.
        if (SystemUtility::GetItemNum(purchase.ticket_item_id) < purchase.cost) {
            const auto ticket = SystemUtility::GetItemName(purchase.ticket_item_id, ItemType::GachaTicket);
            ToastManager::instance()->Show(
                ToastType::Normal, std::make_shared<ToastData>(GachaText("MISSING", {ticket}), "MISSING"));
            co_return false;
        }
        using Popup = TiketGachaPurchasePopup;
        const auto question = co_await CreatePopup<Popup>(Popup::address, _popups, purchase);
        co_return co_await question->Ask() == Choice::Ok;
    }
    // Free gems don't count for a purchase with paid gems. With 200 paid and 500 free gems, a cost
    // of 300 is too much for such a purchase, but fine for one that takes both kinds.
    const int gems = purchase.is_use_paid_stone ? SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM)
                                                : SystemUtility::GetGemNumPaidAndFree();
    if (gems < purchase.cost) {
        // The purchase ends here even if the player gets more gems, and the draw button must be
        // pressed again.
        co_await GemPurchasePopup::Offer(_popups, {.is_use_paid_gem = purchase.is_use_paid_stone});
        co_return false;
    }
    using Popup = GemGachaPurchasePopup;
    const Popup::InitData data = {purchase, _select_gacha_info.Period()};
    const auto question = co_await CreatePopup<Popup>(Popup::address, _popups, data);
    co_return co_await question->Ask() == Choice::Ok;
}

Task<bool> GachaMenuScene::Draw(GachaPurchaseData purchase) {
    if (purchase.is_use_paid_stone) SaveDataManager::instance()->Save();
    // Collect the styles before the request. Afterwards the drawn styles could be among them, and
    // would no longer count as new.
    const auto owned = OwnedStyles();
    const auto api = std::make_shared<ClientAPI::GachaDrawAPI>(RequestFor(purchase));
    if (!co_await SendGachaRequest(_select_gacha_info, api)) co_return false;
    const auto reply = api->response();
    // The reply contains the points after the draw, so keep the earlier number for the result
    // page.
    const int points_before = std::exchange(_select_gacha_info.trade_point, reply->tradePoint);
    // `remainCount` is the number of draws that were left before this purchase.
    if (_select_gacha_info.gacha_master_data->limit_num >= 1)
        _select_gacha_info.remain_count = reply->remainCount - purchase.gacha_count;
    // Allows reads this flag, so it must be set before the check below that enables the button for
    // another draw.
    if (purchase.gacha_purchase_type == GachaPurchaseType::OnceADay)
        _select_gacha_info.is_use_once_a_day = true;
    _last_purchase = purchase.gacha_purchase_type;
    // The result page doesn't offer to repeat a draw that takes only paid gems.
    const auto again = _select_gacha_info.GetGachaPurchaseData(_last_purchase);
    // A gacha without a gem price reports tickets even if too few are left, so count them here.
    const bool is_easy = again.is_use_ticket ? SystemUtility::GetItemNum(again.ticket_item_id) >= again.cost
                                             : !again.is_use_paid_stone;
    _result_ui->_draw_again_button->interactable = is_easy && _select_gacha_info.Allows(_last_purchase);
    // This returns after the animation, when ShowResult has filled the result page.
    co_await Perform(ResultOf(reply->gachaStyleList, purchase.gacha_id, owned), points_before);
    // Not awaited, so that the caller can go on and open the result page meanwhile.
    _result_ui->IgnoreHastyPresses().Forget();
    co_return true;
}

Task<> GachaMenuScene::Perform(GachaResultData result, int points_before) {
    // The task is kept in `seen` and awaited only at the end, so that the menu can be hidden while
    // the animation's scene opens. The callback has its own copies of the result and the points.
    const auto seen = MenuManager::instance()->ShowMenuModal(
        MenuScene::GachaPerformance, std::make_shared<GachaPerformanceMenuScene::InitParameter>(result), {},
        true, false,
        [menu = Ref(this), result, points_before] { return menu->ShowResult(result, points_before); });
    // Hide the menu once the screen is covered. It appears again with the result.
    co_await UIManager::instance()->Cover();
    SetMenuShown(*this, false);
    _gacha_back_ground->Stop();
    co_await seen;
}

Task<> GachaMenuScene::ShowResult(GachaResultData result, int points_before) {
    // Fill the page before the menu becomes visible again, so that an earlier result doesn't show.
    _result_ui->Show(result, _select_gacha_info, points_before);
    SetMenuShown(*this, true);
    PlayBgm("gacha_result");
    // Nothing is awaited here, but this statement makes the method a coroutine, which returns the
    // task that the callback needs.
    co_return;
}

Task<> GachaMenuScene::BuyGems() {
    co_await MenuManager::instance()->ShowMenuModal(MenuScene::GemShop, nullptr, {}, false);
}

// The tutorial

// Continues the tutorial where the player has left it.
Task<> GachaMenuScene::RunTutorial() {
    const auto mask = co_await UIManager::instance()->CreateTutorialMask(_tutorial_root);
    const auto row = MasterDataAccessor::instance()->GetGachaLineupMsater(_select_gacha_info.Id());
    // This style from the gacha's lineup serves as the result if the draw took place in an earlier
    // session. A draw made now replaces it with the server's reply.
    std::vector<int> styles = {row->style_id};
    // Check `remain_count` as well: if the game was closed right after the draw, the player has no draw left,
    // but this step isn't marked as done.
    if (!IsTutorialDone(TipsType::TutorialGachaDraw) && _select_gacha_info.remain_count > 0) {
        co_await mask->Explain(nullptr, "GACHA_DRAW");
        // The button's own click handler does nothing in the tutorial, so this press only lets the
        // coroutine go on to the request below.
        co_await mask->WaitForPress(_one_gacha_button->_button);
        mask->Hide();
        co_await Tutorials::ShowMessage("GACHA_CONFRIM", "GACHA_DRAW_ONCE");
        const auto api = std::make_shared<ClientAPI::GachaDrawAPI>(
            RequestFor(_select_gacha_info.GetGachaPurchaseData(GachaPurchaseType::One)));
        co_await ClientAPIManager::instance()->SendRequired(this, api);
        styles = api->response()->gachaStyleList;
        // Mark the step before the animation starts. If the game is closed during the animation,
        // the tutorial continues with the result and doesn't draw again.
        co_await Tutorials::TutorialComplete(TipsType::TutorialGachaDraw);
        // With no owned styles passed in, the drawn style counts as new.
        co_await Perform(ResultOf(styles, row->gacha_id, {}), 0);
    } else {
        co_await Tutorials::TutorialComplete(TipsType::TutorialGachaDraw);
        // For an earlier draw the animation isn't repeated; the result page is filled directly.
        _result_ui->Show(ResultOf(styles, row->gacha_id, {}), _select_gacha_info, 0);
    }
    const auto drawn = _result_ui->_gacha_item_list;
    // The list may not have its first cell right after it was filled, and the mask below needs the
    // cell's rectangle.
    co_await Until([drawn] { return !drawn || drawn->CellAt(0); });
    co_await mask->Explain(Rect::Of(drawn->CellAt(0)->object()), "GACHA_STYLE_GAIN");
    mask->Hide();
    co_await Tutorials::ShowMessage("CONFRIM", "GACHA_END");
    // Once this step is done, Begin no longer starts the tutorial.
    co_await Tutorials::TutorialComplete(TipsType::TutorialGachaEnd);
}

Task<> GachaMenuScene::Leave() {
    EndUse();
    co_await UIManager::instance()->Cover();
    UIManager::instance()->SystemUI()->DisplayLoadScreen(false, {}, true);
    // Taking the target resets it to Home, so the next visit returns there unless another target
    // is set.
    const auto next = std::exchange(Parameter().next_scene, SceneManager::Scene::Home);
    if (next == SceneManager::Scene::MAIN) {
        SoundManager::instance()->StopBGM();
        // Make the field build its party again, with the styles that the player has drawn here.
        const auto data = GameDataAccessor::instance();
        data->game->valid = false;
        // Whether the game can be saved now. This is false in a daily quest, for example.
        const bool is_kept = data->game->save_valid;
        // If the game can't be saved, keep the field's present enemies: this flag stops the field from asking
        // the server for new enemies.
        data->temp->is_before_connect_field_move = !is_kept;
        // If the game can't be saved, `continued` contains the place of an older save. Don't continue there.
        if (!is_kept) data->game->continued.valid = false;
    }
    // Change the scene last, because the field depends on the flags set above.
    SceneManager::instance()->SetNextScene(next);
}

}
