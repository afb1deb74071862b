#include "game/ui/SimpleTextTyper.h"

#include "engine/async/Async.h"

namespace solvane {

void SimpleTextTyper::ClearText() {
    typing_.Clear();
    _textLabel->text.clear();
    if (_scrollRect) _scrollRect->SetOffset({0, 0});
}

void SimpleTextTyper::SetText(std::string inText, float inDelay) {
    ClearText();
    _textLabel->text = std::move(inText);
    TypeText(inDelay > 0 ? inDelay : _defaultTypeTextDelay).Forget();
}

Task<> SimpleTextTyper::TypeText(float delay) {
    int count = _textLabel->CharacterCount();
    // Count the time of each letter from the start of the text. Each wait ends only at the next frame, and
    // these small delays would add up.
    double due = Time::Now();
    for (int shown = 1; shown <= count; ++shown) {
        _textLabel->visibleCharacters = float(shown);
        Follow(shown - 1);
        if (shown == count) break;
        due += delay;
        if (!co_await typing_.Await(Delay(due - Time::Now(), {}, TimeKind::Scaled))) co_return;
    }
    _onComplete();
}

void SimpleTextTyper::Follow(int letter) {
    int line = _scrollRect ? _textLabel->LineOf(letter) : 0;
    if (line < _maxVisibleLine) return;
    float hidden = _textLabel->LineEnd(line) - Rect::Of(_scrollRect->object())->ActualSize().y;
    if (hidden > _scrollRect->Offset().y) _scrollRect->SetOffset({0, hidden});
}

}
