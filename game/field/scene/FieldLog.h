#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace solvane {

// One line of the log: it slides in, stays for a while and fades out.
class FieldLogItem final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<CanvasGroup> canvas_group;
    Ref<Label> text;
    Ref<Graphic> bar;
    // The line measures time in units of its own: `time_scale` units pass per second, and the line begins to
    // fade after `log_view_time` units.
    float time_scale = 4, log_view_time = 6;
    // How far the line has been pushed out at the top of the log, from 0 to 1.
    float height_movement = 0;

    void Show(std::string in_line);

protected:
    void OnCreate() override { object().SetActive(false); }
    void OnFrame() override;

private:
    float view_timer = 0;
};

// Short notices in the HUD, one below the other. Once the lowest row is in use, each new notice pushes the
// older ones up.
class FieldLog final : public Behaviour {
public:
    // The number of the topmost row. The lowest row has the number 0.
    static constexpr int LOG_MAX = 5;

    // Set by the object's template in content/.
    std::vector<Ref<FieldLogItem>> logs;
    float item_height = 80;

    void AddLog(std::string in_line) { stock_log.push_back(std::move(in_line)); }
    // Sets the seconds between two new lines, and the seconds in which lines move up by one row.
    void TimeSetting(float in_next_time, float in_pushout_time);
    void LogTimeSetting(float in_time_scale, float in_view_time);
    // Updates the log. The owner calls this once per frame.
    void FieldLogUpdate();

private:
    void CreateLog(std::string line);
    Task<> PushoutLog();

    std::deque<std::string> stock_log;
    size_t current_logs_index = 0;
    float log_next_time = 0.3f;
    float timer = log_next_time;
    int insert_index = LOG_MAX;
    // The speed at which a new line pushes the older lines up, in rows per second.
    float pushout_speed_scale = 1 / 0.3f + 0.1f;
};

}
