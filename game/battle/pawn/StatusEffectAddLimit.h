#pragma once

namespace solvane {

class BattleParameter;
class StatusEffect;

// Limits how many status effects a character can get from the same source.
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
    // Counts one more effect from the source `in_skill_guid` in this battle. AddCheck compares this count
    // with the effect's limit.
    void AddBattleLimitCount(const std::string& in_skill_guid) {
        if (!in_skill_guid.empty()) ++battle_limit[in_skill_guid];
    }
    void ResetBattleLimitCount() { battle_limit.clear(); }

private:
    const BattleParameter& owner;
    std::map<std::string, int> battle_limit;
};

}
