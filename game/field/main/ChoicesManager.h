#pragma once

#include "engine/async/Latest.h"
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

    // One answer counts, the first.
    Task<> InitChoicesData(Choices choiceData);
    void RemoveController();
    void ClickEventRemove();

protected:
    void OnDisable() override { RemoveController(); }

private:
    void Choose(const Callback<>& action);
    void SetController();

    Latest shown_;
};

}
