#pragma once

#include "game/battle/ui/DebugPanel.h"
#include "game/field/events/EventBase.h"

namespace solvane {
class BattleParameter;
}

namespace solvane::Battle {

// For developers: measures the damage per second that enemies take. BattleManager reports each hit.
class DPSEventBase : public EventBase {
public:
    using Damaged = std::shared_ptr<const BattleParameter>;

    // In seconds; set by BattleManager::CreateDPSCheckEvent.
    float limit_time = 0;

    EventType GetEventType() const override { return EventType::Playable; }
    void Exit() override;
    // Called before each AddDamage.
    virtual void Start(const Damaged& in_tartget) {}
    virtual void End() {}
    virtual void AddDamage(const Damaged& in_battle_parameter, int in_damage) { damage += in_damage; }
    virtual void Reset();

    // The values of the present measurement, and those of finished measurements.
    std::string GetLogText() const { return DebugPanel::Join(log); }
    virtual std::string GetHistoryText() const { return DebugPanel::Join(history); }
    void ResetHistory() { history.clear(); }

protected:
    void UpdateDPS();

    float total_time = 0;
    float dps = 0;
    int64_t damage = 0;
    // Lines for the status, the damage per second, the total damage and the time.
    std::vector<std::string> log = std::vector<std::string>(4);
    std::vector<std::string> history;
    DebugPanel panel;
};

// Measures the damage to all enemies together.
class DPSCheckEvent final : public DPSEventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
};

// Measures the damage to the first enemy that is hit, until it dies. `Reset` lets it measure another enemy.
class DPSOneEnemyEvent final : public DPSEventBase {
public:
    // Whether the measured damage is shown on the screen.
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
