#pragma once

namespace solvane {

class BattleParameter;
class StatusEffect;

// Decides whether a character can get a status effect, depending on its earlier effects from the same source.
class StatusEffectAddLimit {
public:
    enum class AddCheckResult {
        // The character has the effect already, and its time starts again.
        TimeReset,
        Add,
        Not
    };

    explicit StatusEffectAddLimit(const BattleParameter& in_owner) : owner(in_owner) {}

    AddCheckResult AddCheck(const StatusEffect& in_add_effect_data) const;
    // The effect that the character already has from the same source, or null.
    std::shared_ptr<StatusEffect> FindSame(const StatusEffect& in_effect) const;
    // Adds 1 to the number of times that the effect `in_skill_guid` was added in this battle. AddCheck
    // compares this number with the effect's limit.
    void AddBattleLimitCount(const std::string& in_skill_guid) {
        if (!in_skill_guid.empty()) ++battle_limit[in_skill_guid];
    }
    void ResetBattleLimitCount() { battle_limit.clear(); }

private:
    const BattleParameter& owner;
    std::map<std::string, int> battle_limit;
};

}
