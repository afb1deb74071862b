#pragma once

#include "engine/async/LatestRequest.h"
#include "game/input/InputDebounce.h"
#include "game/ui/CustomButton.h"

namespace engine {
class Label;
}

namespace solvane {

// Shows the answers that the player can choose from in a conversation with a character of the field. The
// caller hides the answers afterwards.
class ChoicesManager final : public Behaviour {
public:
    // Text and action of each answer.
    using Choices = std::vector<std::pair<std::string, Callback<>>>;
    struct Row {
        Ref<CustomButton> button;
        Ref<Label> text;
    };
    // From top to bottom. Choices beyond the last row aren't shown.
    std::vector<Row> rows;

    // Shows these choices; the player can choose only one. Input is blocked at first, because the player may
    // still be pressing the button that continued the talk.
    Task<> InitChoicesData(Choices choiceData);
    void RemoveController();
    void ClickEventRemove();

protected:
    void OnFrame() override;
    void OnDisable() override { RemoveController(); }

private:
    void Choose(const Callback<>& action);
    void SetController();

    LatestRequest showRequest_;
    CustomButton::InputLock pressLock_;
    std::optional<InputDebounce> debounce_;
};

}
