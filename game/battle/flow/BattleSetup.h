#pragma once

#include "engine/scene/Template.h"
#include "game/battle/flow/IEventBattleEnd.h"

namespace solvane {

class BattleAnimation;
class DailyQuestBattleUI;
class EnemyCountUI;
class TimerUI;

// Where a battle is. Without overrides it is a circle of the common size around who starts it.
struct BattleAreaData {
    static constexpr float default_area_range = 20;

    bool override_area_range = false;
    float battle_area_range = default_area_range;
    bool override_area_pos = false;
    glm::vec3 battle_area_pos = {0, 0, 0};

    // The area of a starter that stands there.
    BattleAreaData At(glm::vec3 in_starter) const {
        return {override_area_range, override_area_range ? battle_area_range : default_area_range,
                override_area_pos, override_area_pos ? battle_area_pos : in_starter};
    }
};

// The window that explains a battle, opened from its pause menu. Texts are a table and a key.
struct BattleInfoData {
    using Text = std::pair<std::string, std::string>;
    std::string addressable_name;
    Text title, sub_title, body, button;
};

// What the display offers in a battle.
struct BattleUIData {
    // Home and menu buttons, while it lasts and afterwards.
    bool home_menu_wg = false, main_menu_wg = false;
    bool pause_menu_wg = true;
    bool arena_menu_wg = true;
    bool end_menu_wg = true;
    std::string pause_menu_addressable_name = "FieldSubMenu";
    // Stands beside the display; may be empty.
    std::string battle_ui_menu_addressable_name;
    BattleInfoData info_data;
};

struct BattleBGMData {
    std::string bgm_addressables_name = "Sound/bgm_btl_normal";
    std::string cue_name = "sv_bgm_btl_normal";
    // In seconds.
    float fade_in_time = 1, fade_out_time = 1;
    bool is_battle_end_keep_bgm = false;
};

// The shows at a battle's start and end, by the keys of their templates; an empty key is for none.
class BattleMoveAnimData {
public:
    static constexpr const char* STORY_BATTLE_CLEAR = "Main/Result/BattleResultClear";

    std::string start, lose = "Battle/Move/MoveLose", time_up;
    // Shows the clear also outside main and daily quests.
    bool clearAnim = false;

    // All of them, with their sounds. Copies share what was loaded.
    Task<> LoadBattleMoveAnim() const { return Load(*this); }
    void UnLoad() { ani_dic->clear(); }
    // None for an empty key, and for what was not loaded.
    std::shared_ptr<const Template> GetObj(const std::string& in_key) const;
    // Shows one below this object and removes it when it has ended. Without one, the end comes at once.
    void Play(const std::string& in_key, SceneObject& in_parent, Callback<> in_end_action) const;

private:
    using Loaded = std::map<std::string, std::shared_ptr<const Template>>;
    static Task<> Load(BattleMoveAnimData data);
    static Task<> LoadOne(std::shared_ptr<Loaded> loaded, std::string key);

    std::shared_ptr<Loaded> ani_dic = std::make_shared<Loaded>();
};

// Where the player stands when the battle begins.
struct StartPosData {
    bool use = false;
    Ref<SceneObject> start_trans;
};

// How many HP a hit leaves to those of one side, as long as the condition holds.
struct BattleSafetyConditions {
    // Always, or until the player has seen a tutorial.
    enum class ConditionsType { None, TutorialItem };
    ConditionsType type{};
    int value = 0;

    bool Holds() const;
};
struct BattleSafetyData {
    std::optional<BattleSafetyConditions> conditions;
    ObjectGroup pawn_type{};
    int safety_hp = 0;
};

// The time of a battle, and what its end means.
class BattleTimer final : public Object {
public:
    enum class TimerType { Clear, GameOver };
    BattleTimer(float in_time, TimerType in_type) : time(in_time), timer_type(in_type) {}

    const float time;
    const TimerType timer_type;
    Ref<TimerUI> timer_ui;

    void SetTimerUI(const Ref<TimerUI>& in_timer_ui);
    void SetTimerUI(DailyQuestBattleUI& in_quest_ui);
    // The display counts.
    void Update();
    void Reset();
    // None until the time is up.
    BattleResult Result() const;

private:
    void TimeUp() { result = true; }
    bool result = false;
};

// The display of how many enemies are left; may be missing.
struct BattleEnemyCount {
    Ref<EnemyCountUI> ui;

    void SetUI(Ref<EnemyCountUI> in_ui) { ui = std::move(in_ui); }
    void SetCount(int in_count);
};

// With what a battle begins.
struct BattleSetup {
    // The spawn slot of its enemies.
    int battle_enemy_group_id = 0;
    BattleAreaData battle_area_data;
    BattleUIData battle_ui_data;
    BattleBGMData battle_bgm_data;
    BattleMoveAnimData battle_move_anim_data;
    // Notes where to go on, should the game end meanwhile.
    bool battle_start_save_pos = false;
    // Heard once.
    Callback<BattleResult> BattleEndEvent;
};

}
