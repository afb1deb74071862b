#pragma once

#include "engine/async/Latest.h"
#include "game/input/PressPause.h"
#include "game/ui/CustomButton.h"

namespace engine {
class Label;
}

namespace solvane {

// What the player may answer in a talk of the free field. Whoever asks hides it again.
class ChoicesManager final : public Behaviour {
public:
    // Their labels, in order, and what they do.
    using Choices = std::vector<std::pair<std::string, Callback<>>>;
    struct Row {
        Ref<CustomButton> button;
        Ref<Label> text;
    };
    // From top to bottom; there are no more answers than these.
    std::vector<Row> rows;

    // One answer counts, the first. Whoever still leads on through the talk hasn't read them yet.
    Task<> InitChoicesData(Choices choiceData);
    void RemoveController();
    void ClickEventRemove();

protected:
    void OnFrame() override;
    void OnDisable() override { RemoveController(); }

private:
    void Choose(const Callback<>& action);
    void SetController();

    Latest shown_;
    CustomButton::InputTurn reads_;
    std::optional<PressPause> pause_;
};

}
