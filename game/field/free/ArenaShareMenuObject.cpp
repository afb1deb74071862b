/*
 * Ties an NPC to one shared ticket. SetParameter picks the ticket and shows or hides the NPC,
 * OnPlayerEnter offers the prompt to talk, and Reaction opens the menu event with the stored
 * ticket.
 */
#include "game/field/free/ArenaShareMenuObject.h"

#include "game/field/events/ArenaShareMenuEvent.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/InteractionPrompt.h"

namespace solvane {

void ArenaShareMenuObject::SetParameter(const ClientAPI::FieldNpcInfo& in_info) {
    if (std::exchange(is_set_parameter, true)) return;
    const auto& tickets = in_info.fieldNpcList;
    // The cast turns a negative index into a huge one, so a single comparison rejects both ends.
    // With two tickets, 0 and 1 are accepted, while 2 and -1 hide the NPC.
    const bool has_ticket = in_info.fieldId == field_id && size_t(object_index) < tickets.size();
    if (has_ticket) ticket = tickets[size_t(object_index)];
    object().SetActive(has_ticket);
}

void ArenaShareMenuObject::OnPlayerEnter() {
    prompt->Offer({.icon_addresable_name = "UI/Suggest/TalkIcon",
                   .text_table_name = "FieldSystem",
                   .text_key = "TALK",
                   .offset = {0, 2, 0},
                   .stays = true},
                  {this, &ArenaShareMenuObject::Reaction});
}

void ArenaShareMenuObject::Reaction() {
    ArenaShareMenuEventData data;
    data.friend_ticket_info = ticket;
    data.ui_parent = PlayerUI::instance()->SafeAreaObject;
    EventManager::instance()->CreateEvent<ArenaShareMenuEvent>(std::move(data));
}

}
