/*
 * Runs the arena menu: loads the player's data, connects the buttons and carries out what they
 * start. Begin must load the data before it initializes the first page, which works out its state
 * from that data. A button press goes through RunExclusive to a task such as CreateTicket, which
 * asks the player, sends the request and shows the result. _dayEnds links the parts: UpdateInfo
 * sets it, OnFrame reloads the data once it has passed, and CreateTicket compares it with the
 * clock after a question about gems.
 */
#include "game/menus/arena/ArenaMenuScene.h"

#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/arena/ArenaMenuTop.h"
#include "game/menus/arena/ArenaPointInfoView.h"
#include "game/menus/arena/ArenaPopups.h"
#include "game/menus/arena/ArenaTickets.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/net/api/ArenaAPI.h"
#include "game/net/api/UserInfoAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

Task<> ArenaMenuScene::Begin() {
    co_await Prepare(KeyGuideType::ArenaTop, {"Menu"}, "ARENA_TITLE");
    // The page can't be filled without the player's data, so a failed request leads back to the
    // previous scene.
    if (!co_await UpdateInfo()) co_return MenuManager::instance()->GoBackScene();
    PlayMusic("sv_bgm_kousou", "Sound/bgm_kousou");
    _tipsButton->Initialize(TipsType::ArenaMenu);
    _arenaMenuTop->Initialize();
    BindButtons();
    Open();
}

// Loads the player's tickets and points. Called again when a new day begins, because the server refills the
// points every day. Returns false if the request fails.
Task<bool> ArenaMenuScene::UpdateInfo() {
    // Set this before the request, so that OnFrame doesn't repeat a failed refresh in the
    // following frames. The next automatic one then waits for the next end of a day.
    _dayEnds = SystemUtility::EndOfDay(GameNowMilliseconds());
    auto news = std::make_shared<ClientAPI::GetUserInfoAPI>();
    news->SetRequestUserData(ClientAPI::GetUserInfoAPI::Arena | ClientAPI::GetUserInfoAPI::PossessionItem);
    co_return bool(co_await ClientAPI::ClientAPIManager::instance()->SendRequest(news));
}

void ArenaMenuScene::OnFrame() {
    // _dayEnds is 0 until Begin has called UpdateInfo, so no refresh starts before the first load.
    if (_dayEnds == 0 || GameNowMilliseconds() < _dayEnds) return;
    // RunExclusive is called on the page in use, so that the refresh doesn't run beside work which
    // that page has started in the same way.
    MenuPage& page =
        _arenaTicketSelectTop->IsActive() ? *_arenaTicketSelectTop : static_cast<MenuPage&>(*this);
    page.RunExclusive([this]() -> Task<> { co_await UpdateInfo(); });
}

void ArenaMenuScene::BindButtons() {
    // `work` is copied into the click callback, because the callback outlives this method.
    const auto bind = [this](const Ref<CustomButton>& button, auto work) {
        button->AddClickEvent({this, [this, work] { RunExclusive([&] { return work(*this); }); }});
    };
    const auto tickets = [](ArenaTicketSelectTop::Type type) {
        return [type](ArenaMenuScene& menu) { return menu._arenaTicketSelectTop->VisitTickets(type); };
    };
    bind(_arenaMenuTop->_selectButton, tickets(ArenaTicketSelectTop::Type::Select));
    bind(_arenaMenuTop->_friendButton, tickets(ArenaTicketSelectTop::Type::Firend));
    bind(_arenaMenuTop->_shareButton, tickets(ArenaTicketSelectTop::Type::Share));
    bind(_arenaMenuTop->_createButton, [](ArenaMenuScene& menu) { return menu.CreateTicket(); });
    bind(_arenaMenuTop->_shopButton, [](ArenaMenuScene& menu) { return menu.VisitShop(); });
    bind(_arenaPointInfoView->_gemButton, [](ArenaMenuScene&) { return ArenaPointInfoView::BuyGems(); });
}

void ArenaMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    // If the player has no tickets, move the cursor to the button that creates one.
    if (GameDataAccessor::instance()->system->arena_ticket_infos.empty())
        object().GetRequired<PageCursor>().MoveTo(_arenaMenuTop->_createButton);
    UIManager::instance()->OpenTipsWindow(TipsType::ArenaMenu, true);
}

void ArenaMenuScene::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::RightStickPress, _arenaPointInfoView->_gemButton);
}

Task<> ArenaMenuScene::VisitShop() {
    co_await MenuManager::instance()->ShowMenuModal(
        MenuScene::Shop, std::make_shared<ShopMenuSceneInitParameter>(ShopMenuScene::ShopType::Point));
}

Task<> ArenaMenuScene::CreateTicket() {
    using enum ArenaMenuTop::CrateTicketState;
    // The state is worked out from the data held at the time of the press. It decides what
    // follows: a question about points, a question about gems, or a message that the player has no
    // room for another ticket.
    const auto state = ArenaMenuTop::GetCrateTicketState(
        SystemUtility::GetItemNum(GameDefine::ARENA_REPUTATION_POINT_ITEM_ID));
    const bool is_for_points = state == Possible;
    if (is_for_points) {
        const auto question = co_await CreatePopup<ArenaTicketCreateCheckPopup>(
            ArenaTicketCreateCheckPopup::address, _popups, WindowInitDataBase());
        if (co_await question->Ask() != Choice::Ok) co_return;
    } else if (state == Created || state == ShortagePoint) {
        if (!co_await ConfirmGems(state == Created)) co_return;
        // If a new day has begun before the player agreed to pay gems, the player may now be able to create
        // the ticket for points. So load the new state and ask again.
        if (GameNowMilliseconds() >= _dayEnds) {
            // This starts again from the check of the state, so the next question can be about
            // points or gems. If the load fails, no ticket is created.
            if (co_await UpdateInfo()) co_await CreateTicket();
            co_return;
        }
    } else {
        co_return ShowArenaToast("ARENA_TICKET_HAVE_LIMIT");
    }
    // The argument is true when the player pays with gems, which covers both Created and
    // ShortagePoint.
    const auto reply = co_await Change<ClientAPI::ArenaCreateTicketAPI>(!is_for_points);
    if (!reply) co_return;
    const auto result = co_await CreatePopup<ArenaTicketCreateResult>(
        ArenaTicketCreateResult::address, _popups,
        SystemUtility::CreateArenaTicketListCellData(reply->ticketInfo, false));
    co_await result->Ask();
    // Move the cursor to the button that opens the list with the new ticket.
    object().GetRequired<PageCursor>().MoveTo(_arenaMenuTop->_selectButton);
}

Task<bool> ArenaMenuScene::ConfirmGems(bool is_created) {
    const int held = SystemUtility::GetGemNumPaidAndFree(),
              price = MasterDataAccessor::instance()->GetSettingMasterInt("ArenaTicketCreateConsumeStone");
    // If the price were 50, a player with 49 gems would get the offer and one with 50 the
    // question. The answer after an offer is false whatever the player does there, so creating the
    // ticket takes another press of the create button.
    if (held < price) {
        co_await GemPurchasePopup::Offer(_popups,
                                         {.table_name = "Menu", .table_key = "ARENA_DIA_NOT_ENOUGH"});
        co_return false;
    }
    const auto question = co_await CreatePopup<ArenaTicketCreateDiaCheckPopup>(
        ArenaTicketCreateDiaCheckPopup::address, _popups,
        ArenaTicketCreateCheckDiaPopupInitData{held, price, is_created});
    co_return co_await question->Ask() == Choice::Ok;
}

}
