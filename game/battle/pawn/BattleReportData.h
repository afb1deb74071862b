#pragma once

#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"

namespace solvane {

enum class ObjectGroup;
struct StyleMasterData;

// Statistics about the characters of one side in a battle. The battle writes them, and result screens read
// them.
class BattleReportData {
public:
    // Statistics about one character's skills of one kind.
    struct SkillReportData {
        int skill_type = 0;
        // How often the skill was used.
        int num = 0;
        int damage = 0;

        void AddNum() { ++num; }
        // Adds the damage of one hit, but at least 1.
        void AddDamage(int in_damage);
    };
    struct CharaReportData {
        int style_id = 0;
        std::optional<StyleParameter> style;
        MasterRow<StyleMasterData> style_master;
        int64_t skill_damage = 0, damage = 0;
    };
    using Characters = std::vector<CharaReportData>;

    // Values by style id, in the order in which they were added.
    template <class T> struct ByStyle {
        std::vector<std::pair<int, T>> entries;

        T& operator[](int style_id) {
            for (auto& [id, value] : entries)
                if (id == style_id) return value;
            return entries.emplace_back(style_id, T()).second;
        }
    };
    using SkillDamage = ByStyle<std::vector<SkillReportData>>;
    using Damage = ByStyle<int64_t>;

    BattleReportData() = default;
    // Shares the data that another report collects.
    BattleReportData(ObjectGroup in_object_group, std::shared_ptr<SkillDamage> in_skill_damage,
                     std::shared_ptr<Damage> in_damage)
        : object_group(in_object_group), skill_damage(std::move(in_skill_damage)),
          damage(std::move(in_damage)) {}

    ObjectGroup object_group{};
    std::string party_name, player_name;
    // Damage that the characters dealt with their skills, and damage that they took.
    std::shared_ptr<SkillDamage> skill_damage = std::make_shared<SkillDamage>();
    std::shared_ptr<Damage> damage = std::make_shared<Damage>();
    int finish_attack_character_id = 0;
    bool use_team_attack = false;
    bool is_finish_sp_skill = false;
    bool use_guard = false;
    // Despite the names, these are style ids.
    std::vector<int> max_skill_damage_chara_list, max_damage_chara_list;

    // The totals of each character. They are calculated in the first call, and don't change afterwards.
    Characters& chara_report_data_list();
    void SetStyleParameter(const std::vector<StyleParameter>& in_style_data_list);
    void SetStyleParameter(const std::vector<ClientAPI::UserInfo::StyleData>& in_style_data_list);
    // Return the character with the highest damage, or several characters if their damage is equal.
    Characters GetMaxSkillDamageChara();
    Characters GetMaxDamageChara();
    // Set `max_skill_damage_chara_list` and `max_damage_chara_list` to the characters with the highest
    // damage. The caller passes this highest damage.
    void SetBattleMaxSkillDamageChara(int64_t in_max_skill_damage);
    void SetBattleMaxDamageChara(int64_t in_max_damage);

    int64_t GetTotalSkillDamage();
    int64_t GetTotalDamage();

private:
    Characters MakeCharacters() const;
    Characters MaxOf(int64_t CharaReportData::* value);
    int64_t TotalOf(int64_t CharaReportData::* value);

    std::optional<Characters> _chara_report_data_list;
};

}
