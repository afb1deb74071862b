/*
 * SetMessage keeps the balloon visible only while it is given text, and the start, idle and end
 * functions reset the text through it.
 */
#include "game/field/scene/SeamlessFieldMessage.h"

#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

void SeamlessFieldMessage::SetMessage(std::string in_message) {
    // Test the text before the move below, which leaves `in_message` unspecified.
    balloon->SetActive(!in_message.empty());
    _message->text = std::move(in_message);
}

void SeamlessFieldMessage::StartMessage() {
    SetMessage("");
    Play(_startStateName);
}

void SeamlessFieldMessage::IdleMessage() {
    SetMessage("");
    Play(_idleStateName);
}

void SeamlessFieldMessage::EndMessage() {
    Play(_endStateName);
    SetMessage("");
}

void SeamlessFieldMessage::Play(const std::string& in_state_name) {
    if (_animation && !in_state_name.empty()) _animation->Play(in_state_name);
}

}
