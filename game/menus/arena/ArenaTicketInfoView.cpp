/*
 * Fills the panel that describes one arena ticket and decides, by the kind of page, which of the
 * buttons below it are offered. The button view reads its type while it handles a ticket, so
 * SetType has to be called before SetTicketInfo. OffersFor is the one source of captions and
 * refusals: SetTicketInfo draws the buttons from it, and OnClickButton asks it again before it
 * passes a press on to the page's callback.
 */
#include "game/menus/arena/ArenaTicketInfoView.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/ItemRows.h"
#include "game/menus/arena/ArenaTickets.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/FriendUserInfoCell.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

using Type = ArenaTicketInfoView::Type;

void ArenaTicketInfoView::SetType(Type type) {
    _createPlayerObj->SetActive(type != Type::Firend);
    _shareCountObj->SetActive(type == Type::Select || type == Type::Share);
}

void ArenaTicketInfoView::SetTicketInfo(const ArenaTicketParameter* ticket) {
    // Without a ticket, default parameters stand in, so the same code also clears the panel: the
    // texts become a dash, and the empty reward lists hide the icons.
    const ArenaTicketParameter shown = ticket ? *ticket : ArenaTicketParameter();
    const auto text = [&](std::string value) { return ticket ? std::move(value) : "-"; };
    _playerNameLabel->text =
        text(shown.createPlayerName.empty() ? SystemUtility::GetUnkownPlayerName() : shown.createPlayerName);
    _powerNumLabel->text = text(LocalizeManager::instance()->ToStringInteger(shown.power));
    _shareCountNumLabel->text = text(SystemUtility::GetArenaShareCountString(shown.shareCnt));
    _createIcon->SetActive(shown.creator);
    SetReward(shown.rewardItems, _rewardIconList);
    SetReward(shown.dropRewardItems, _dropRewardIconList);
    // Pages without a friend cell end here. A page that has _friendInfo must provide _friendObj
    // too.
    if (!_friendInfo) return;
    _friendObj->SetActive(shown.friendData.has_value());
    if (!shown.friendData) return;
    _friendInfo->Initialize({.infoData = *shown.friendData});
    _friendInfo->SetStyleIconButtonEnabled(false);
}

void ArenaTicketInfoView::SetReward(const std::vector<ItemData>& items,
                                    const std::vector<Ref<ItemIcon>>& icons) {
    // The number of icons is the limit: with 5 icons and 3 items the last two icons are hidden,
    // and with 7 items the last two items aren't shown.
    for (size_t i = 0; i < icons.size(); ++i) {
        icons[i]->object().SetActive(i < items.size());
        if (i < items.size())
            icons[i]->SetData(items[i].itemId, ItemType(items[i].itemType), items[i].itemNum, false);
    }
}

// Buttons below a ticket

namespace {

ArenaBattleCost CostOf(const ArenaTicketParameter& ticket) {
    return SystemUtility::GetArenaBattleCost(ticket.grade, ticket.getType, ticket.clear);
}

// A button's caption, and the reason if its action isn't possible. Both are keys of the text table "Menu".
struct Offer {
    // If null, the button is hidden.
    const char* name = nullptr;
    const char* refusal = nullptr;
    bool enabled = true;
};

// A shortage sets the refusal but leaves `enabled` true, so the button can still be pressed and
// tells the player why.
Offer OfferFight(const ArenaTicketParameter& ticket) {
    const ArenaBattleCost cost = CostOf(ticket);
    // Holding exactly the price is enough: if the cost is 3, a player with 3 points isn't short,
    // but a player with 2 is.
    const bool is_short = SystemUtility::GetItemNum(cost.itemId) < cost.points;
    if (ticket.clear) return {"RETRY", is_short ? "ARENA_RETRY_POINT_SHORTAGE" : nullptr};
    return {"TRY", is_short ? "ARENA_REPUTATION_POINT_SHORTAGE" : nullptr};
}

Offer OfferReceipt(const ArenaTicketParameter& ticket) {
    const size_t held = GameDataAccessor::instance()->system->arena_ticket_infos.size();
    // Ownership is tested before the limit, so a ticket that the player already has is reported as
    // such even when the list is full.
    if (SystemUtility::CheckHaveArenaTicket(ticket.ticketId))
        return {"RECEIVED", "ARENA_TICKET_ALREADY_HAVE"};
    return {"RECEIPT", held < GameDefine::ARENA_TICKET_MAX ? nullptr : "ARENA_TICKET_HAVE_LIMIT"};
}

// A button's position matters to the callers: OnClickButton picks the sound by it, and
// ArenaTicketSelectTop picks the action. Entries that a case leaves out have no name, so their
// buttons are hidden.
std::array<Offer, 3> OffersFor(Type type, const ArenaTicketParameter& ticket) {
    switch (type) {
    case Type::Select:
        return {OfferFight(ticket),
                Offer{"DELETE", ticket.share ? "ARENA_TICKET_UNDELITEABLE_FOR_SHARE" : nullptr},
                Offer{"RETRY", nullptr, ticket.clear}};
    case Type::Firend:
        return {OfferReceipt(ticket)};
    case Type::Share:
        // The empty first offer keeps the removal at position 1, where it gets the cancel sound.
        if (ticket.share) return {Offer(), Offer{"REMOVE"}};
        return {
            Offer{"ARENA_TICKET_SHARE", ticket.clear ? nullptr : "ARENA_TICKET_NOT_SHAREABLE_FOR_NOT_CLEAR"}};
    case Type::FieldGet:
        return {OfferReceipt(ticket), Offer{"CANCEL"}};
    case Type::None:
        break;
    }
    return {};
}

}

void ArenaTicketInfoViewButton::OnCreate() {
    for (int i = 0; i < int(_buttons.size()); ++i)
        _buttons[size_t(i)].button->AddClickEvent({this, [this, i] { OnClickButton(i); }});
}

void ArenaTicketInfoViewButton::SetTicketInfo(const ArenaTicketParameter* ticket) {
    // Keep a copy, because OnClickButton needs the ticket long after the caller's pointer may have
    // become invalid.
    _arenaTicketParameter = ticket ? std::optional(*ticket) : std::nullopt;
    object().SetActive(ticket);
    if (!ticket) return;
    const auto offers = OffersFor(_type, *ticket);
    // There are three offers, so `_buttons` must not have more than three entries.
    for (size_t i = 0; i < _buttons.size(); ++i) {
        const auto& [button, label, mask] = _buttons[i];
        const Offer& offer = offers[i];
        button->object().SetActive(offer.name);
        if (!offer.name) continue;
        label->text = SystemUtility::GetMenuName(offer.name);
        mask->SetActive(offer.refusal || !offer.enabled);
        button->interactable = offer.enabled;
    }
    if (_costObj) SetCost();
}

void ArenaTicketInfoViewButton::SetCost() {
    _costObj->SetActive(_type == Type::Select);
    const ArenaBattleCost cost = CostOf(*_arenaTicketParameter);
    const auto texts = LocalizeManager::instance();
    // The prices are negated to appear as a deduction: a price of 3 becomes -3.
    _costCountLabel->text = texts->ToStringInteger(-cost.points);
    _costDiaCountLabel->text = texts->ToStringInteger(-cost.gems);
    _retryPointImage->SetActive(_arenaTicketParameter->clear);
    _reputationPointImage->SetActive(!_arenaTicketParameter->clear);
}

void ArenaTicketInfoViewButton::OnClickButton(int button) {
    // Work out the offer anew, so that points or tickets that have changed since the buttons were
    // drawn count. A refusal ends the press before the sound and the callback.
    const Offer offer = OffersFor(_type, *_arenaTicketParameter)[size_t(button)];
    if (offer.refusal) return ShowArenaToast(offer.refusal);
    SoundManager::instance()->PlayCRI(button == 1 ? "se_sys_menu_cancel" : "se_sys_menu_decide_02",
                                      SoundManager::MENU_SHEET, false);
    _onClickButtonAction(button);
}

Ref<CustomButton> ArenaTicketInfoViewButton::MainButton() const {
    // On the sharing page, a ticket that is already shared has its first button hidden, so the
    // search yields the second one.
    const auto there =
        std::ranges::find_if(_buttons, [](const Part& part) { return part.button->object().ActiveSelf(); });
    return there == _buttons.end() ? nullptr : there->button;
}

void ArenaTicketInfoViewButton::SetupControllerData(ControllerData& data) const {
    using Input = ControllerData::UICommonType;
    if (_type == Type::FieldGet) {
        data.SetUICommonButton(Input::Decide, _buttons[0].button);
        data.SetUICommonButton(Input::Cancel, _buttons[1].button);
    }
    // The list of tickets already binds the Decide key, so only show the key's picture on this button.
    if (_type == Type::Share) data.SetKeyGuideImage(Input::Decide, &_buttons[1].button->object());
    // West deletes and North repeats the battle for gems. The fight button gets no key here,
    // because ArenaTicketSelectTop gives it to the list as the decide button.
    if (_type != Type::Select) return;
    data.SetUICommonButton(Input::West, _buttons[1].button);
    data.SetUICommonButton(Input::North, _buttons[2].button);
}

}
