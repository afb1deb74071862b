#pragma once

#include "engine/ui/Canvas.h"
#include "game/ui/ItemIcon.h"

namespace solvane {

class CustomButton;

// A result's item, perhaps the first of its kind.
class ResultItemIcon final : public ItemIcon {
public:
    // Each shows with the object that it stands in; the count from 2 on.
    Ref<Label> _first, _count;

    void SetItemCount(int inCount);
    void SetDisplayFirst() { _first->object().Parent()->SetActive(true); }
};

// What the player can spend.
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

// The time until something comes back, as minutes and seconds.
class RecoverTimeUI final : public Behaviour {
public:
    Ref<CustomRichText> label;
    // May be missing; then the object itself shows and hides.
    Ref<CanvasGroup> canvas_group;

    // A text with a place for the time.
    void Initialize(std::string in_text_format) { text_format = std::move(in_text_format); }
    void SetTime(int64_t in_time);
    void SetVisible(bool in_is_visible);

protected:
    void OnCreate() override;

private:
    std::string text_format = "{0}";
};

}
