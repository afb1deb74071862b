/*
 * Measures UI objects and places them in rows, columns and grids. Groups and elements register
 * with their object's Rect while enabled, and the measuring code reads them from there. Measuring
 * recurses: PreferredSize asks ContentSize, which may ask a nested group's Preferred, which
 * measures its own children unless it is a grid. Arrange first settles the group's own size, then
 * gives each placed child its box.
 */
#include "engine/ui/Layout.h"

#include "engine/ui/Graphic.h"

namespace engine {

void LayoutGroup::OnEnable() { object().GetRequired<Rect>().layout_ = this; }
void LayoutGroup::OnDisable() { object().GetRequired<Rect>().layout_ = nullptr; }
void LayoutElement::OnEnable() { object().GetRequired<Rect>().element_ = this; }
void LayoutElement::OnDisable() { object().GetRequired<Rect>().element_ = nullptr; }

// A group that fits its contents takes precedence over a graphic on the same object; otherwise the
// graphic is asked before the group.
std::optional<glm::vec2> ContentSize(Rect& rect, float width) {
    if (rect.layout_ && (rect.layout_->fitHeight || rect.layout_->fitWidth)) {
        glm::vec2 size = rect.OwnSize();
        // A fixed width limits the contents, but a width of 0 doesn't.
        if (!rect.layout_->fitWidth && size.x > 0) width = std::min(width, size.x);
        glm::vec2 content = rect.layout_->Preferred(width);
        return glm::vec2(rect.layout_->fitWidth ? content.x : size.x,
                         rect.layout_->fitHeight ? content.y : size.y);
    }
    if (rect.graphic_) return rect.graphic_->Preferred(width);
    if (rect.layout_) return rect.layout_->Preferred(width);
    return std::nullopt;
}

glm::vec2 PreferredSize(Rect& rect, float width) {
    // Narrow the width before measuring, so that the height of wrapped text matches the preferred
    // width.
    if (rect.element_ && rect.element_->preferred.x >= 0) width = std::min(width, rect.element_->preferred.x);
    glm::vec2 size = ContentSize(rect, width).value_or(rect.OwnSize());
    if (rect.element_) {
        if (rect.element_->preferred.x >= 0) size.x = rect.element_->preferred.x;
        if (rect.element_->preferred.y >= 0) size.y = rect.element_->preferred.y;
    }
    return size;
}

// The number of columns of a grid. The tolerance keeps rounding errors, which depend on the screen's size,
// from removing a column that just fits.
int LayoutGroup::Columns(float width) const {
    // n cells need only n - 1 gaps, so one gap is added to the width: with cells of 100 and a
    // spacing of 10, a width of 320 gives 330 / 110 = 3 columns. The minimum of 1 keeps callers
    // from dividing by zero.
    return std::max(int((width + spacing) / (cellSize.x + spacing) + 0.001f), 1);
}

std::vector<Rect*> LayoutGroup::PlacedChildren() const {
    std::vector<Rect*> placed;
    for (auto& child : object().Children()) {
        Rect* rect = child->ActiveSelf() ? Rect::Of(*child) : nullptr;
        if (rect && !(rect->element_ && rect->element_->ignore)) placed.push_back(rect);
    }
    return placed;
}

glm::vec2 LayoutGroup::Preferred(float width) {
    auto children = PlacedChildren();
    float inner = std::max(width - padding.Sum().x, 0.0f);
    glm::vec2 total(0);
    if (flow == Flow::Grid) {
        int columns = Columns(inner);
        // Rounds up: 7 children in 3 columns need (7 + 2) / 3 = 3 rows.
        int count = int(children.size()), rows = (count + columns - 1) / columns;
        if (count > 0)
            total = glm::vec2(std::min(count, columns), rows) * (cellSize + spacing) - glm::vec2(spacing);
    } else {
        int axis = flow == Flow::Row ? 0 : 1;
        for (Rect* child : children) {
            // Even in a row, each child is measured with the full inner width, not with what its
            // siblings leave.
            glm::vec2 size = PreferredSize(*child, inner);
            total[axis] += size[axis];
            total[1 - axis] = std::max(total[1 - axis], size[1 - axis]);
        }
        total[axis] += spacing * float(std::max<int>(int(children.size()) - 1, 0));
    }
    total += padding.Sum();
    // The limit applies after the padding is added, so it includes the padding.
    if (fitHeight) total.y = std::min(total.y, maxHeight);
    return total;
}

void LayoutGroup::ArrangeGrid(const std::vector<Rect*>& children, const Box& inner) {
    int columns = Columns(inner.size.x);
    float used = float(columns) * (cellSize.x + spacing) - spacing;
    // `used` counts all columns, even if there are fewer children. With an inner width of 350 and
    // 320 used, Middle starts at 15 and End at 30.
    float left = across == Align::Start ? 0 : (inner.size.x - used) * (across == Align::Middle ? 0.5f : 1);
    for (int i = 0; i < int(children.size()); ++i) {
        glm::vec2 cell(i % columns, i / columns);
        children[size_t(i)]->Place({inner.min + glm::vec2(left, 0) + cell * (cellSize + spacing), cellSize});
    }
}

void LayoutGroup::Arrange() {
    Rect& rect = *Rect::Of(object());
    glm::vec2 area = rect.ActualSize();
    if (fitWidth || fitHeight) {
        glm::vec2 wanted = Preferred(fitWidth ? 1e6f : area.x);
        area = {fitWidth ? wanted.x : area.x, fitHeight ? wanted.y : area.y};
        // Compare before SetActualSize can change `size`. If the two were equal, they stay equal,
        // so the next Arrange finds the same state.
        bool placed = rect.size == rect.placedSize_;
        rect.SetActualSize(area);
        if (placed) rect.placedSize_ = rect.size;
    }
    auto children = PlacedChildren();
    Box inner{{padding.left, padding.top}, glm::max(area - padding.Sum(), glm::vec2(0))};
    // Grid cells have a fixed size, so `stretch`, `along` and the children's preferred sizes and
    // `grow` have no effect there.
    if (flow == Flow::Grid) return ArrangeGrid(children, inner);

    int axis = flow == Flow::Row ? 0 : 1;
    std::vector<glm::vec2> sizes;
    float used = spacing * float(std::max<int>(int(children.size()) - 1, 0)), growing = 0;
    for (Rect* child : children) {
        sizes.push_back(PreferredSize(*child, inner.size.x));
        glm::vec2& size = sizes.back();
        const LayoutElement* element = child->element_;
        const LayoutGroup* group = child->layout_;
        if (element) growing += element->grow;
        bool spans = group && !child->graphic_ && !group->fitWidth && !group->fitHeight &&
                     !(element && element->preferred[1 - axis] >= 0);
        if (stretch || spans || size[1 - axis] <= 0) size[1 - axis] = inner.size[1 - axis];
        used += size[axis];
    }
    // Negative if the children need more than the area; growing children then shrink by their
    // shares, down to 0. With 90 left, `grow` values of 1 and 2 add 30 and 60.
    float rest = inner.size[axis] - used;
    float at = 0;
    if (growing > 0) {
        for (size_t i = 0; i < children.size(); ++i)
            if (children[i]->element_)
                sizes[i][axis] =
                    std::max(sizes[i][axis] + rest * children[i]->element_->grow / growing, 0.0f);
    } else
        at = along == Align::Start ? 0 : rest * (along == Align::Middle ? 0.5f : 1);
    for (size_t i = 0; i < children.size(); ++i) {
        glm::vec2 size = sizes[i];
        float breadth = inner.size[1 - axis];
        glm::vec2 place;
        place[axis] = at;
        place[1 - axis] =
            across == Align::Start ? 0 : (breadth - size[1 - axis]) * (across == Align::Middle ? 0.5f : 1);
        children[i]->Place({inner.min + place, size});
        at += size[axis] + spacing;
    }
}

}
