#pragma once

#include "game/battle/ui/DebugPanel.h"
#include "game/field/events/EventBase.h"

namespace solvane {
class BattleParameter;
}

namespace solvane::Battle {

// Measures for developers how much damage enemies take by the second. The director tells it of every hit.
class DPSEventBase : public EventBase {
public:
    using Damaged = std::shared_ptr<const BattleParameter>;

    // In seconds, as whoever created it says.
    float limit_time = 0;

    EventType GetEventType() const override { return EventType::Playable; }
    void Exit() override;
    // Before each hit.
    virtual void Start(const Damaged& in_tartget) {}
    virtual void End() {}
    virtual void AddDamage(const Damaged& in_battle_parameter, int in_damage) { damage += in_damage; }
    virtual void Reset();

    // The figures, and those of the measurements that are over.
    std::string GetLogText() const { return DebugPanel::Join(log); }
    virtual std::string GetHistoryText() const { return DebugPanel::Join(history); }
    void ResetHistory() { history.clear(); }

protected:
    void UpdateDPS();

    float total_time = 0;
    float dps = 0;
    int64_t damage = 0;
    // How far it is, the damage by the second, all damage and the time.
    std::vector<std::string> log = std::vector<std::string>(4);
    std::vector<std::string> history;
    DebugPanel panel;
};

// Adds up what all enemies take.
class DPSCheckEvent final : public DPSEventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
};

// Measures the first enemy who is hit until he falls. Only a reset makes room for the next.
class DPSOneEnemyEvent final : public DPSEventBase {
public:
    // Shows the figures on the display.
    bool is_ui = false;

    MainStateEvent Proc() override;
    void Start(const Damaged& in_tartget) override;
    void End() override;
    void AddDamage(const Damaged& in_battle_parameter, int in_damage) override;
    void Reset() override;
    std::string GetHistoryText() const override;

private:
    void Begin(std::string status);
    void LogTotals();

    Damaged target;
    bool check_end = false;
    float auto_dps_update = 0;
};

}
