#pragma once

#include "engine/ui/Label.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The banner that says at a battle's start what speaks for somebody.
class OpeningMessageUI final : public Behaviour {
public:
    Ref<Label> text_label;
    Ref<UISimpleAnimationPlayer> ui_player;
    // How long a text can be read, in seconds.
    float time = 2;

    // Until it has left again. Nothing to say takes no time.
    Task<> Play(std::string in_text);

protected:
    void OnCreate() override;
};

}
