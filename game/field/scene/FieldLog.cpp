/*
 * Shows queued notices in a fixed set of reused items. FieldLogUpdate takes one line at a time
 * from the queue, CreateLog gives it to the next item in turn, and the item then fades and hides
 * itself in OnFrame. Lines fill the rows from 5 down to 1. Later lines come in at row 0, and
 * PushoutLog moves the visible items up.
 */
#include "game/field/scene/FieldLog.h"

namespace solvane {

void FieldLogItem::Show(std::string in_line) {
    text->text = std::move(in_line);
    view_timer = height_movement = 0;
    canvas_group->alpha = 0;
    bar->transform().SetLocalScale({0, 1, 1});
    object().SetActive(true);
}

void FieldLogItem::OnFrame() {
    view_timer += Time::Delta() * time_scale;
    const float shown = std::min(view_timer, 1.0f);
    bar->transform().SetLocalScale({shown, 1, 1});
    // With a view time of 6, the alpha is 0.75 at 6.25 units and 0 at 7. At 4 units per second,
    // the line is thus gone after 1.75 seconds.
    const float alpha = view_timer < log_view_time ? shown : 1 - view_timer + log_view_time;
    canvas_group->alpha = std::clamp(alpha - height_movement, 0.0f, 1.0f);
    if (alpha <= 0) object().SetActive(false);
}

void FieldLog::TimeSetting(float in_next_time, float in_pushout_time) {
    // The timer starts full, so the next queued line appears without a wait.
    timer = log_next_time = in_next_time;
    pushout_speed_scale = 1 / in_pushout_time + 0.1f;
}

void FieldLog::LogTimeSetting(float in_time_scale, float in_view_time) {
    for (const auto& item : logs) {
        item->time_scale = in_time_scale;
        item->log_view_time = in_view_time;
    }
}

void FieldLog::FieldLogUpdate() {
    if (!stock_log.empty()) {
        timer += Time::Delta();
        if (timer < log_next_time) return;
        timer = 0;
        std::string line = std::move(stock_log.front());
        stock_log.pop_front();
        CreateLog(std::move(line));
    }
    if (std::ranges::none_of(logs, [](const auto& item) { return item->object().IsActive(); }))
        insert_index = LOG_MAX;
}

void FieldLog::CreateLog(std::string line) {
    const auto item = logs.at(current_logs_index);
    Rect::Of(item->object())->position = {0, item_height * float(insert_index)};
    item->Show(std::move(line));
    if (insert_index > 0)
        --insert_index;
    else
        PushoutLog().Forget();
    current_logs_index = (current_logs_index + 1) % logs.size();
}

// Moves all visible lines up by one row. A line that leaves the topmost row fades out.
Task<> FieldLog::PushoutLog() {
    std::vector<std::pair<Ref<FieldLogItem>, float>> moved;
    // CreateLog has already shown the new line, so it moves too, from row 0 to row 1, which frees
    // row 0 for the next one.
    for (const auto& item : logs)
        if (item->object().IsActive()) moved.emplace_back(item, Rect::Of(item->object())->position.y);
    for (float part = 0; part < 1;) {
        part = std::min(1.0f, part + Time::Delta() * pushout_speed_scale);
        for (const auto& [item, from] : moved) {
            const float height = from + item_height * part;
            Rect::Of(item->object())->position.y = height;
            // With rows of 80, a line at height 432 is at row 5.4 and gets 0.4, which OnFrame
            // subtracts from its alpha.
            item->height_movement = std::clamp(height / item_height - float(LOG_MAX), 0.0f, 1.0f);
        }
        co_await NextFrame();
    }
}

}
