/*
 * Builds a field log with a fixed ring of seven lines, each with its own fade group, bar and text,
 * and hands them to FieldLog in order.
 */
#include "game/field/scene/FieldLog.h"
#include "content/ui/BattleParts.h"

namespace solvane::parts {

FieldLog& LogLines(ui::Parent parent, glm::vec2 size) {
    constexpr int ring = 7;
    auto& log = ui::Area(parent, "Log").object().Add<FieldLog>();
    log.item_height = size.y + 6;
    for (int i = 0; i < ring; ++i) {
        Rect& line = ui::Area(log, "Line").AnchorAt({0, 0}, {0, 0}, {0, 0});
        line.size = size;
        auto& item = line.object().Add<FieldLogItem>();
        item.canvas_group = &line.object().Add<CanvasGroup>();
        auto& bar = ui::Panel(line, "Bar", size);
        bar.color = battlePlate;
        bar.radius = 6;
        bar.hittable = false;
        Rect::Of(bar.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {0, 0});
        item.bar = &bar;
        auto& text = ui::Text(line, "Text", "", {.size = theme.small});
        Rect::Of(text.object())->Fill(20, 0, 16, 0);
        item.text = &text;
        log.logs.push_back(&item);
    }
    return log;
}

}
