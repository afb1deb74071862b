#pragma once

namespace solvane {

class BattleParameter;
class StatusEffect;

// Decides whether a character can have another status effect of the same source.
class StatusEffectAddLimit {
public:
    enum class AddCheckResult {
        // It has one already, which begins anew.
        TimeReset,
        Add,
        Not
    };

    explicit StatusEffectAddLimit(const BattleParameter& in_owner) : owner(in_owner) {}

    AddCheckResult AddCheck(const StatusEffect& in_add_effect_data) const;
    // The one that would begin anew; none when there is none of the same source.
    std::shared_ptr<StatusEffect> FindSame(const StatusEffect& in_effect) const;
    // For effects that a battle allows so many times.
    void AddBattleLimitCount(const std::string& in_skill_guid) {
        if (!in_skill_guid.empty()) ++battle_limit[in_skill_guid];
    }
    void ResetBattleLimitCount() { battle_limit.clear(); }

private:
    const BattleParameter& owner;
    std::map<std::string, int> battle_limit;
};

}
