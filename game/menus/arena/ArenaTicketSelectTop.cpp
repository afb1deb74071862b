/*
 * Runs one list page for three purposes: fighting with or deleting the player's own tickets,
 * accepting those of friends, and sharing. VisitTickets sets the type on which the other methods
 * branch, fills the list and waits until the page is left. Choosing a ticket or a change in the
 * game data redraws the details through ShowTicket. A button press runs Use inside RunExclusive,
 * which carries out one action and then refreshes the list and the key guide, so the actions
 * themselves don't redraw anything.
 */
#include "game/menus/arena/ArenaTicketSelectTop.h"

#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/menus/arena/ArenaPointInfoView.h"
#include "game/menus/arena/ArenaPopups.h"
#include "game/menus/arena/ArenaTickets.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/menus/party/PartyMenuScene.h"
#include "game/net/api/ArenaAPI.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

// Adds up the power of the members of the currently selected party.
static int PartyPower() {
    const SystemParameters& system = *GameDataAccessor::instance()->system;
    const int party = system.user.party_index;
    int power = 0, place = 0;
    for (const auto& member : system.party.at(size_t(party)).party_style_parameters) {
        if (member.style_id > 0) power += SystemUtility::CalcPartyBattlePower(member.style_id, party, place);
        // Empty places count too, because the power calculation receives the member's real
        // position. With the styles 5, 0 and 7, the members are calculated at places 0 and 2.
        ++place;
    }
    return power;
}

void ArenaTicketSelectTop::OnCreate() {
    _tipsButton->Initialize(TipsType::ArenaMenu);
    _scrollView->id = [](const ArenaTicketCellData& ticket) {
        // Several friends may share the same ticket, so the id also depends on the friend.
        const auto& friendly = ticket.parameter.friendData;
        return int64_t(std::hash<std::string>()(ticket.parameter.ticketId)) ^
               (friendly ? friendly->friendCode : 0);
    };
    _scrollView->chosen = {this, [this](const ArenaTicketCellData&) {
                               ShowTicket();
                               ShowKeyGuide();
                           }};
    _arenaTicketInfoViewButton->_onClickButtonAction = {
        this, [this](int button) { RunExclusive([&] { return Use(button); }); }};
    // The buttons' states depend on the player's points and tickets, so update the buttons when these change.
    GameDataAccessor::instance()->changed.Add({this, [this] {
                                                   // The handler stays registered while the page is
                                                   // closed, so changes are ignored then. VisitTickets
                                                   // draws everything anew at the next visit.
                                                   if (IsActive()) ShowTicket();
                                               }});
    _arenaPointInfoView->_gemButton->AddClickEvent(
        {this, [this] { RunExclusive([] { return ArenaPointInfoView::BuyGems(); }); }});
}

Task<> ArenaTicketSelectTop::VisitTickets(Type type) {
    if (type == Type::Firend) {
        // Fetch before anything on the page changes, so that after a failed request the page
        // simply doesn't open.
        const auto reply = co_await Fetch<ClientAPI::ArenaGetFriendShareTicketAPI>();
        if (!reply) co_return;
        _friendTickets = FriendsArenaTickets(reply->ticketList);
    }
    // Guide reads `_type`, so set it before the call to Prepare.
    _type = type;
    const char* title = type == Type::Select   ? "ARENA_TICKET_LIST_TITLE"
                        : type == Type::Firend ? "RECEIVE_FRIEND_ARENA_TICKET_TITLE"
                                               : "ARENA_TICKET_SHARE_TITLE";
    co_await Prepare(Guide(), {"Menu", LocalizeManager::FriendMenu}, title);
    // Both views need the type before ShowTickets gives them a ticket.
    _arenaTicketInfoView->SetType(type);
    _arenaTicketInfoViewButton->SetType(type);
    _powerObj->SetActive(type == Type::Select);
    _scrollView->_empty->GetRequired<Label>().text =
        Text(type == Type::Firend ? "FRIEND_ARENA_TICKET_EMPTY" : "ARENA_TICKET_EMPTY");
    // Empty the list first, so that it starts at the top.
    _scrollView->Set({});
    ShowTickets();
    co_await ShowModal();
}

void ArenaTicketSelectTop::ShowTickets() {
    // The player's own tickets are rebuilt from the game data at each call, but friends' tickets
    // come from the reply fetched at the start of the visit. A received ticket therefore stays in
    // the list, and its button changes to show that the player has it.
    _scrollView->Set(_type == Type::Firend ? _friendTickets : OwnArenaTickets(_type == Type::Share));
    _ticketCountLabel->text =
        fmt::format("{} / {}", GameDataAccessor::instance()->system->arena_ticket_infos.size(),
                    GameDefine::ARENA_TICKET_MAX);
    _powerCountLabel->text = LocalizeManager::instance()->ToStringInteger(PartyPower());
    ShowTicket();
}

// Redraws the details and buttons for the current ticket, or clears them if the list is empty.
void ArenaTicketSelectTop::ShowTicket() {
    const auto ticket = _scrollView->Current();
    const auto shown = ticket ? &ticket->parameter : nullptr;
    _arenaTicketInfoView->SetTicketInfo(shown);
    _arenaTicketInfoViewButton->SetTicketInfo(shown);
    // Which button is visible first can differ between tickets, so the list's decide button is
    // chosen again after the buttons are updated.
    _scrollView->_decideButton = _arenaTicketInfoViewButton->MainButton();
}

KeyGuideType ArenaTicketSelectTop::Guide() const {
    if (_type == Type::Select) return KeyGuideType::ArenaTicketList;
    if (_type == Type::Firend) return KeyGuideType::ArenaTicketFriend;
    const auto ticket = _scrollView->Current();
    // For sharing, the guide depends on the ticket too, because the same key either shares it or
    // stops sharing it. This is why choosing another ticket also calls ShowKeyGuide.
    return ticket && ticket->parameter.share ? KeyGuideType::ArenaTicketShareRemove
                                             : KeyGuideType::ArenaTicketShare;
}

void ArenaTicketSelectTop::ShowKeyGuide() const {
    // The page doesn't own the controller data. Once that is gone, there is no guide to change.
    if (const auto controls = controls_.lock()) controls->ChangeKeyGuide(Guide());
}

void ArenaTicketSelectTop::SetupController(ControllerData& data) {
    controls_ = data.weak_from_this();
    ShowKeyGuide();
    data.SetUICommonButton(ControllerData::UICommonType::RightStickPress, _arenaPointInfoView->_gemButton);
    _arenaTicketInfoViewButton->SetupControllerData(data);
}

// Actions of the buttons

Task<> ArenaTicketSelectTop::Use(int button) {
    // Take a copy, because the list may change while the action waits for a popup or a reply, and
    // the check after a deletion still needs the ticket's id. The button's index matters only for
    // `Select`, since the other types show a single button.
    const ArenaTicketCellData ticket = _scrollView->RequireCurrent();
    if (_type == Type::Firend)
        co_await Receive(ticket.parameter);
    else if (_type == Type::Share)
        co_await SetShare(ticket.parameter.ticketId, !ticket.parameter.share);
    else if (button == 1)
        co_await Delete(ticket);
    else
        co_await Challenge(ticket, button == 2);
    // After a deletion, empty the list, so that ShowTickets selects the first ticket. Otherwise the next
    // ticket would be selected, and the player might delete that ticket too by mistake.
    if (_type == Type::Select && !SystemUtility::CheckHaveArenaTicket(ticket.parameter.ticketId))
        _scrollView->Set({});
    // Refresh even if the player declined or the request failed; the list is then simply filled
    // again.
    ShowTickets();
    ShowKeyGuide();
}

// The ticket is passed by value so that it lives in the coroutine across the waits; `parameter`
// refers to that copy.
Task<> ArenaTicketSelectTop::Challenge(ArenaTicketCellData ticket, bool use_dia) {
    const ArenaTicketParameter& parameter = ticket.parameter;
    Choice choice{};
    if (use_dia) {
        const int price =
            SystemUtility::GetArenaBattleCost(parameter.grade, parameter.getType, parameter.clear).gems;
        // Without enough gems, offer a purchase and end here. The player has to press the button
        // again after buying.
        if (SystemUtility::GetGemNumPaidAndFree() < price)
            co_return co_await GemPurchasePopup::Offer(
                _popups, {.table_name = "Menu", .table_key = "ARENA_DIA_NOT_ENOUGH"});
        // Work out the end of the day before asking, since the answer may arrive after midnight.
        // Calculated afterwards, it would already belong to the new day, and the check below would
        // never stop the battle.
        const int64_t day_ends = SystemUtility::EndOfDay(GameNowMilliseconds());
        const auto question = co_await CreatePopup<ArenaTicketUseDiaCheckPopup>(
            ArenaTicketUseDiaCheckPopup::address, _popups, price);
        choice = co_await question->Ask();
        // If a new day began before the player answered, the player has new points. Stop here, so that the
        // player sees the points before spending gems.
        if (GameNowMilliseconds() >= day_ends) co_return;
    } else {
        const auto question = co_await CreatePopup<ArenaTicketUseCheckPopup>(
            ArenaTicketUseCheckPopup::address, _popups, parameter);
        choice = co_await question->Ask();
    }
    if (choice != Choice::Ok) co_return;

    // The enemies reach the battle through this shared temporary list, so remove those of the
    // previous ticket first. Their order follows the ticket's list.
    std::vector<int>& enemies = GameDataAccessor::instance()->temp->arena_enemy_list;
    enemies.clear();
    // Stands in for enemies that are missing in the master data, so that no place in the battle is empty.
    constexpr int substitute = 101001;
    for (const auto& enemy : ticket.enemyList)
        enemies.push_back(enemy ? enemy->enemy_id : substitute);
    const auto battle = std::make_shared<PartyMenuSceneInitParameter>();
    battle->sceneType = PartyMenuScene::SceneType::Arena;
    battle->strValue1 = parameter.ticketId;
    // Tells the party menu whether the player chose to pay with gems. Nothing has been paid in
    // this method.
    battle->boolValue = use_dia;
    co_await MenuManager::instance()->ShowMenuModal(MenuScene::Party, battle);
}

Task<> ArenaTicketSelectTop::Delete(ArenaTicketCellData ticket) {
    const auto question = co_await CreatePopup<ArenaTicketDeleteCheckPopup>(
        ArenaTicketDeleteCheckPopup::address, _popups, ticket);
    if (co_await question->Ask() == Choice::Ok)
        co_await Change<ClientAPI::ArenaDeleteTicketAPI>(ticket.parameter.ticketId);
}

// The ticket must come from a friend, because `friendData` is read without a check.
// FriendsArenaTickets fills it in.
Task<> ArenaTicketSelectTop::Receive(ArenaTicketParameter ticket) {
    if (co_await Change<ClientAPI::ArenaRecieveFriendShareTicketAPI>(ticket.friendData->friendCode,
                                                                     ticket.ticketId))
        ShowArenaToast("ARENA_TICKET_GET_SHARE");
}

Task<> ArenaTicketSelectTop::SetShare(std::string ticket_id, bool is_set) {
    using ClientAPI::ArenaShareType;
    const auto type = int(is_set ? ArenaShareType::Share : ArenaShareType::Stop);
    // If the request fails, neither the toast nor the wait follows, and the ticket keeps its
    // state.
    if (!co_await Change<ClientAPI::ArenaSetShareTicketAPI>(ticket_id, type)) co_return;
    // The button with the opposite action appears in the same place. Wait, so that a second tap doesn't undo
    // the change.
    constexpr float seen = 0.8f;
    ShowArenaToast(is_set ? "ARENA_TICKET_REGISTERED_SHARE" : "ARENA_TICKET_UNREGISTERED_SHARE", seen);
    QueueBackPresses();
    co_await Delay(seen);
}

}
