#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace solvane {

class DotIndicatorElement final : public Behaviour {
public:
    Ref<Image> _image;
    Sprite _onSprite, _offSprite;
    void SetActive(bool lit) { _image->sprite = lit ? _onSprite : _offSprite; }
};

// The row of dots that shows which page is open. Hidden if there is only one page.
class DotIndicator final : public Behaviour {
public:
    TemplateOf<DotIndicatorElement> _elementTemplate;
    float _elementSize = 24;
    float _elementSpace = 0;
    float _widthMax = 2000;
    Ref<Rect> _activeParent, _poolParent;

    void Initialize(int count, int index);
    // An `index` beyond the last dot starts again at the first one. A negative index lights no dot.
    void SetIndex(int index);

private:
    void CreateElement();
    void ClearElemet();
    void SetIndexInternal(int index, bool lit);

    int _currentIndex = -1;
    std::vector<Ref<DotIndicatorElement>> _activeElements, _poolElements;
};

}
