#pragma once

#include "engine/ui/Canvas.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

class CustomButton;

// The icon of an item on a result screen. It can have a label that marks a first-time reward.
class ResultItemIcon final : public ItemIcon {
public:
    // `_first` marks a first-time reward. Both labels are hidden until their parent objects are activated.
    Ref<Label> _first, _count;

    // Shows the number of items, unless it is below 2.
    void SetItemCount(int inCount);
    void SetDisplayFirst() { _first->object().Parent()->SetActive(true); }
};

class MoneyAndGemInfo final : public Behaviour {
public:
    Ref<CustomRichText> _moneyLabel, _gemLabel;
    Ref<CustomButton> _gemButton;

    void Initialize(Callback<> inCallback) { _callback = std::move(inCallback); }
    void SetMoneyCount(int inCount) { Show(_moneyLabel, inCount); }
    void SetGemCount(int inCount) { Show(_gemLabel, inCount); }
    const Ref<CustomButton>& GetButton() const { return _gemButton; }

protected:
    void OnCreate() override;

private:
    static void Show(const Ref<CustomRichText>& label, int count);
    Callback<> _callback;
};

// Shows the time until something is recovered, as minutes and seconds.
class RecoverTimeUI final : public Behaviour {
public:
    Ref<CustomRichText> label;
    // If the CanvasGroup is missing, SetVisible shows and hides the whole object.
    Ref<CanvasGroup> canvas_group;

    // `in_text_format` has the placeholder {0} for the time.
    void Initialize(std::string in_text_format) { text_format = std::move(in_text_format); }
    void SetTime(int64_t in_time);
    void SetVisible(bool in_is_visible);

protected:
    void OnCreate() override;

private:
    std::string text_format = "{0}";
};

}
