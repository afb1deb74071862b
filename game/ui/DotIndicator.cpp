/*
 * Builds a row of dots and lights one of them. Initialize moves the present dots into a pool,
 * takes the needed number back out and then calls SetIndex. A new dot is instantiated only when
 * the pool is empty.
 */
#include "game/ui/DotIndicator.h"

namespace solvane {

void DotIndicator::Initialize(int count, int index) {
    object().SetActive(count >= 2);
    if (count < 2) return;
    // With 5 dots of size 24 and a space of 6, this is 4 * 6 + 5 * 24 = 144.
    float width = float(count - 1) * _elementSpace + float(count) * _elementSize;
    Rect& row = *Rect::Of(object());
    row.SetActualSize({std::min(width, _widthMax), row.ActualSize().y});
    ClearElemet();
    for (int i = 0; i < count; ++i)
        CreateElement();
    SetIndex(index);
}

void DotIndicator::SetIndex(int index) {
    if (_activeElements.empty()) return;
    // The old index may be -1 or lie beyond a row that has become shorter; SetIndexInternal
    // ignores both.
    SetIndexInternal(_currentIndex, false);
    _currentIndex = index % int(_activeElements.size());
    SetIndexInternal(_currentIndex, true);
}

void DotIndicator::SetIndexInternal(int index, bool lit) {
    if (index >= 0 && index < int(_activeElements.size())) _activeElements[size_t(index)]->SetActive(lit);
}

void DotIndicator::CreateElement() {
    Ref<DotIndicatorElement> dot;
    if (_poolElements.empty()) {
        dot = &_elementTemplate.Instantiate(_activeParent->object());
    } else {
        dot = _poolElements.back();
        _poolElements.pop_back();
        dot->object().SetParent(&_activeParent->object());
        dot->object().SetActive(true);
    }
    // A dot from the pool may still be lit from its last use.
    dot->SetActive(false);
    _activeElements.push_back(dot);
}

void DotIndicator::ClearElemet() {
    for (auto& dot : _activeElements) {
        dot->object().SetParent(&_poolParent->object());
        dot->object().SetActive(false);
        _poolElements.push_back(dot);
    }
    _activeElements.clear();
}

}
