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

// Places the object's active children one after the other. In another group, one that has no picture is as
// long as its contents and as broad as that group.
class LayoutGroup final : public Behaviour {
public:
    Flow flow = Flow::Column;
    float spacing = 0;
    Margins padding;
    // Along the flow, and across it.
    Align along = Align::Start;
    Align across = Align::Start;
    // Children take the whole breadth of a row or column.
    bool stretch = true;
    // Of a grid, whose rows hold as many cells as fit.
    glm::vec2 cellSize = {100, 100};
    // The object takes the size of its contents: its height, or also its width.
    bool fitHeight = false;
    bool fitWidth = false;
    // The largest height that `fitHeight` sets.
    float highest = std::numeric_limits<float>::max();

    void Arrange();
    glm::vec2 Preferred(float width);

private:
    void OnEnable() override;
    void OnDisable() override;
    int Columns(float width) const;
    std::vector<Rect*> Placed() const;
    void ArrangeGrid(const std::vector<Rect*>& children, const Box& inner);
};

// What an object asks of the group it stands in. Sizes below 0 are its contents' or its own.
class LayoutElement final : public Behaviour {
public:
    glm::vec2 preferred = {-1, -1};
    // Its share of the room that is left over.
    float grow = 0;
    bool ignore = false;

private:
    void OnEnable() override;
    void OnDisable() override;
};

// What the object's contents ask for when `width` is there; nothing when it has a size of its own.
std::optional<glm::vec2> ContentSize(Rect& rect, float width);
// What the object wants to be.
glm::vec2 PreferredSize(Rect& rect, float width);

}
