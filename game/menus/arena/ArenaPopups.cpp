/*
 * Fills the arena's popups with texts, tickets and prices. The popups that ask something build
 * their window data with Question, pass it to the Initialize overload for such data, and then fill
 * their own views where they have them. Changes to the window data, such as a longer body, must
 * come before that call. ArenaTicketCreateResult asks nothing: it shows a new ticket and closes
 * when its screen button is pressed.
 */
#include "game/menus/arena/ArenaPopups.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/TextControllerSetting.h"
#include "game/menus/arena/ArenaTicketListCellView.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"

namespace solvane {

// Both arguments are keys of menu texts, not the texts themselves.
static CommonWindowInitData Question(const char* title, const std::string& body) {
    CommonWindowInitData data;
    data._titleText = SystemUtility::GetMenuName(title);
    data._bodyText = SystemUtility::GetMenuName(body);
    return data;
}

// Questions before a battle

void ArenaStartCheckPopup::Initialize(const std::string& ticket_id) {
    Initialize(Question("ARENA_START_CHECK_TITLE", "ARENA_START_CHECK_BODY"));
    const auto ticket = GameDataAccessor::instance()->GetArenaTicketInfo(ticket_id);
    // The ID may match no ticket. The cell then gets an empty optional, and the power is shown as
    // "-".
    const auto shown =
        ticket ? std::optional(SystemUtility::CreateArenaTicketListCellData(*ticket, true)) : std::nullopt;
    arenaTicketListCellView->SetData(shown);
    _powerNumLabel->text = shown ? LocalizeManager::instance()->ToStringInteger(shown->parameter.power) : "-";
}

void ArenaTicketUseCheckPopup::Initialize(const ArenaTicketParameter& ticket) {
    // A battle has a price if the ticket is cleared or came from a share. `clear` is tested first
    // below, so a cleared shared ticket asks for retry points, and an uncleared one for reputation
    // points. An uncleared ticket of another type shows the warning instead of a price.
    const bool costs = ticket.clear || ticket.getType == ClientAPI::ArenaTicletGetType::Share;
    CommonWindowInitData question =
        Question("ARENA_TRY_CHECK_TITLE", ticket.clear ? "ARENA_START_CHECK_FOR_RETRY_POINT"
                                          : costs      ? "ARENA_START_CHECK_FOR_REPUTATION_POINT"
                                                       : "ARENA_START_CHECK_FOR_CREATE_TICKET");
    // Hasty presses are ignored where agreeing spends points.
    question._ignoresHastyPresses = costs;
    Initialize(question);
    _useItemObject->SetActive(costs);
    _warningLabel->object().SetActive(!costs);
    _retryPointIcon->SetActive(ticket.clear);
    _reputationPointIcon->SetActive(!ticket.clear);
    const ArenaBattleCost cost =
        SystemUtility::GetArenaBattleCost(ticket.grade, ticket.getType, ticket.clear);
    _itemCount.Show(SystemUtility::GetItemNum(cost.itemId), cost.points);
}

void ArenaTicketUseDiaCheckPopup::Initialize(int cost) {
    CommonWindowInitData question = Question("ARENA_TRY_CHECK_TITLE", "ARENA_START_CHECK_FOR_RETRY_DIA");
    question._ignoresHastyPresses = true;
    Initialize(question);
    _itemCount.Show(SystemUtility::GetGemNumPaidAndFree(), cost);
}

// Creating and deleting tickets

void ArenaTicketCreateCheckPopup::Initialize(const WindowInitDataBase&) {
    Initialize(Question("ARENA_CREATE_CHECK_TITLE", "ARENA_CREATE_CHECK_BODY"));
}

void ArenaTicketCreateDiaCheckPopup::Initialize(const ArenaTicketCreateCheckDiaPopupInitData& data) {
    CommonWindowInitData question = Question("ARENA_CREATE_DIA_CHECK_TITLE", "ARENA_CREATE_DIA_CHECK_BODY");
    question._ignoresHastyPresses = true;
    // Gems are also asked for when the player has too few points for the first ticket of the day.
    // That reason is then put in front of the question.
    if (!data.ticketCreated)
        question._bodyText = SystemUtility::GetMenuName("ARENA_POINT_NOT_ENOUGH") + question._bodyText;
    Initialize(question);
    _dia.Show(data.haveDia, data.cost);
}

void ArenaTicketDeleteCheckPopup::Initialize(const ArenaTicketCellData& ticket) {
    Initialize(Question("ARENA_DELETE_CHECK_TITLE", "ARENA_DELETE_CHECK_BODY"));
    arenaTicketListCellView->SetData(ticket);
}

void ArenaTicketCreateResult::OnCreate() {
    _screenButton->AddClickEvent({this, &ArenaTicketCreateResult::ClickToClose});
}

void ArenaTicketCreateResult::Initialize(const ArenaTicketCellData& ticket) {
    _arenaTicketListCellView->SetData(ticket);
}

void ArenaTicketCreateResult::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "ArenaTicketCreateResult");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Decide, _screenButton);
    // The constructor puts the first text into the label at once. The second one, with the picture
    // of a button, replaces it when the setting's OnController is called.
    _controllerData->SetTextController(std::make_shared<TextControllerSetting>(
        SystemUtility::GetMenuName("TAP_TO_SCREEN"), "PRESS (<sprite=1>) BUTTON", _tapLabel));
    _controllerData->SetFinished();
}

}
