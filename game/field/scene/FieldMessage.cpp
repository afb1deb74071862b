/*
 * Loads a localized text, splits it at line breaks and shows the lines in turn, each for about two
 * seconds.
 */
#include "game/field/scene/FieldMessage.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void FieldMessage::SetMessage(int in_field_message_id) {
    if (const auto row = MasterDataAccessor::instance()->GetFieldMessageMaster(in_field_message_id))
        SetMessage(row->table_name, row->message_key);
}

Task<> FieldMessage::Show(std::string table, std::string key) {
    const auto text =
        co_await textRequest_.Await(LocalizeManager::instance()->AsyncWaitGetLocalizedString(table, key));
    // If no text comes back, the lines shown so far stay in use.
    if (!text || IsDestroyed()) co_return;
    message_list = Split(*text, '\n');
    current_message_index = 0;
    message->text = message_list.front();
}

void FieldMessage::OnFrame() {
    // Until the first text has loaded the list is empty, and the modulo below would divide by
    // zero.
    if (message_list.empty()) return;
    timer += Time::Delta();
    if (timer <= CHANGE_TIME) return;
    timer = 0;
    current_message_index = (current_message_index + 1) % message_list.size();
    message->text = message_list[current_message_index];
}

}
