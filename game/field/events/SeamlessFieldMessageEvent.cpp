/*
 * Plays a list of lines in a speech balloon, one after the other. `SetSeamlessData` reads the
 * lines from the master data and hands them to `SetLines`, which stores them and requests their
 * voices early. `Talk` uses the stored lines and balloon, so they must be set before it runs.
 */
#include "game/field/events/SeamlessFieldMessageEvent.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessage.h"

namespace solvane {

void SeamlessFieldMessageEvent::SetSeamlessData(int in_group_id, Ref<SeamlessCameraController> in_camera,
                                                Ref<SeamlessFieldMessage> in_message, Callback<> in_on_exit) {
    std::vector<Line> said;
    for (const auto& row : MasterDataAccessor::instance()->GetSeamlessFieldMessageMaster(in_group_id))
        said.push_back({row->table_name, row->message_key, row->addressable_name, row->cue_name});
    // An unknown group is only logged. `Talk` then has no lines, so it opens the balloon and ends
    // at once.
    if (said.empty()) log::Error("存在しないseamlessFieldMessageGroupIdです。[{}]", in_group_id);
    SetLines(std::move(said), std::move(in_camera), std::move(in_message), std::move(in_on_exit));
}

void SeamlessFieldMessageEvent::SetLines(std::vector<Line> in_lines, Ref<SeamlessCameraController> in_camera,
                                         Ref<SeamlessFieldMessage> in_message, Callback<> in_on_exit) {
    SetTalk(std::move(in_camera), std::move(in_on_exit));
    lines = std::move(in_lines);
    _seamlessFiedlMessage = std::move(in_message);
    for (const Line& line : lines)
        LoadVoice(line.addressable_name);
}

Task<> SeamlessFieldMessageEvent::Talk() {
    _seamlessFiedlMessage->StartMessage();
    for (size_t i = 0; i < lines.size(); ++i) {
        const Line& line = lines[i];
        const std::string text = co_await LocalizeManager::instance()->AsyncWaitGetLocalizedString(
            line.table_name, line.message_key);
        // The talk may have ended while the text was loading, so check before using the balloon.
        if (IsOver()) co_return;
        Act(i);
        _seamlessFiedlMessage->SetMessage(text);
        PlayVoice(line.addressable_name, line.cue_name);
        if (!co_await WaitForPlayer()) co_return;
    }
}

void SeamlessFieldMessageEvent::Exit() {
    // The balloon may be gone before this event.
    if (_seamlessFiedlMessage) _seamlessFiedlMessage->EndMessage();
    FieldTalkEvent::Exit();
}

}
