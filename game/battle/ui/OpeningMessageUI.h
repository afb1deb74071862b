#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The banner for the messages of OpeningMessageEvent.
class OpeningMessageUI final : public Behaviour {
public:
    Ref<Label> text_label;
    Ref<UISimpleAnimationPlayer> ui_player;
    // How long a message stays, in seconds.
    float time = 2;

    // The task ends when the banner has disappeared again, or at once if the text is empty.
    Task<> Play(std::string in_text);

protected:
    void OnCreate() override;
};

}
