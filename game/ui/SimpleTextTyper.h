#pragma once

#include "engine/async/Task.h"
#include "engine/ui/Controls.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

// Shows a text letter by letter, as if it were spoken.
class SimpleTextTyper final : public Behaviour {
public:
    // Seconds per letter.
    float _defaultTypeTextDelay = 0.05f;
    // The ScrollView around the label; may be null. When more than `_maxVisibleLine` lines are shown, the
    // ScrollView scrolls down with the text.
    Ref<ScrollView> _scrollRect;
    int _maxVisibleLine = 2;

    void SetText(std::string inText, float inDelay = 0);
    void ClearText();
    // The callback runs each time that a text has been shown to its end.
    void SetOnComplete(Callback<> inOnComplete) { _onComplete = std::move(inOnComplete); }

protected:
    void OnCreate() override { _textLabel = &object().GetRequired<CustomRichText>(); }
    void OnRemove() override { typing_.Clear(); }

private:
    Task<> TypeText(float delay);
    void Follow(int letter);

    Ref<CustomRichText> _textLabel;
    Callback<> _onComplete;
    LatestRequest typing_;
};

}
