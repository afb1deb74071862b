#pragma once

#include "engine/ui/Rect.h"

namespace engine {

struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    Margins() = default;
    Margins(float all) : left(all), top(all), right(all), bottom(all) {}
    Margins(float sides, float ends) : left(sides), top(ends), right(sides), bottom(ends) {}
    Margins(float left, float top, float right, float bottom)
        : left(left), top(top), right(right), bottom(bottom) {}
    glm::vec2 Sum() const { return {left + right, top + bottom}; }
};

enum class Flow : uint8_t { Row, Column, Grid };
enum class Align : uint8_t { Start, Middle, End };

// Places the object's active children in a row, a column or a grid.
class LayoutGroup final : public Behaviour {
public:
    Flow flow = Flow::Column;
    float spacing = 0;
    Margins padding;
    // The alignment of the children along the main axis and along the cross axis.
    Align along = Align::Start;
    Align across = Align::Start;
    // Whether the children fill the height of a row or the width of a column. If false, nested groups still
    // do, unless they have a graphic, `fitWidth`, `fitHeight` or a preferred size.
    bool stretch = true;
    // The cell size of a grid. Its rows contain as many cells as fit.
    glm::vec2 cellSize = {100, 100};
    // Whether the object takes the height of its contents, and whether it takes their width.
    bool fitHeight = false;
    bool fitWidth = false;
    // The largest height that `fitHeight` may give the object.
    float maxHeight = std::numeric_limits<float>::max();

    void Arrange();
    glm::vec2 Preferred(float width);

private:
    void OnEnable() override;
    void OnDisable() override;
    int Columns(float width) const;
    std::vector<Rect*> PlacedChildren() const;
    void ArrangeGrid(const std::vector<Rect*>& children, const Box& inner);
};

// Layout settings of an object in a group. A negative `preferred` size stands for the size of the object's
// contents or, if it has none, for its own size.
class LayoutElement final : public Behaviour {
public:
    glm::vec2 preferred = {-1, -1};
    // The object's share of the space left over in the group.
    float grow = 0;
    bool ignore = false;

private:
    void OnEnable() override;
    void OnDisable() override;
};

// Returns the size that the contents need within `width`, or no value if the object keeps its own size.
std::optional<glm::vec2> ContentSize(Rect& rect, float width);
// Returns the size that `rect` should get from its LayoutGroup. `width` is the width available in the group.
glm::vec2 PreferredSize(Rect& rect, float width);

}
