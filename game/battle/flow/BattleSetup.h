#pragma once

#include "engine/scene/Template.h"
#include "game/battle/flow/IEventBattleEnd.h"

namespace solvane {

class BattleAnimation;
class DailyQuestBattleUI;
class EnemyCountUI;
class TimerUI;

// Position and diameter of a battle's area. Without overrides, the area has the default size and lies around
// the object that starts the battle.
struct BattleAreaData {
    static constexpr float default_area_range = 20;

    bool override_area_range = false;
    float battle_area_range = default_area_range;
    bool override_area_pos = false;
    glm::vec3 battle_area_pos = {0, 0, 0};

    // Returns the area for a battle that is started by an object at the position `in_starter`.
    BattleAreaData At(glm::vec3 in_starter) const {
        return {override_area_range, override_area_range ? battle_area_range : default_area_range,
                override_area_pos, override_area_pos ? battle_area_pos : in_starter};
    }
};

// The contents of the window that explains a battle. The player opens this window from the pause menu. Each
// text is a pair of text table and key.
struct BattleInfoData {
    using Text = std::pair<std::string, std::string>;
    std::string addressable_name;
    Text title, sub_title, body, button;
};

// Which buttons and menus the HUD shows for a battle.
struct BattleUIData {
    // Whether the home and menu buttons are visible during the battle.
    bool home_menu_wg = false, main_menu_wg = false;
    bool pause_menu_wg = true;
    bool arena_menu_wg = true;
    // Whether the home and menu buttons are visible after the battle.
    bool end_menu_wg = true;
    std::string pause_menu_addressable_name = "FieldSubMenu";
    // Key of the template for the part of the HUD that only this kind of battle has. May be empty.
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

// The keys of the object templates that play the animations at a battle's start and end. An empty key means
// no animation.
class BattleMoveAnimData {
public:
    static constexpr const char* STORY_BATTLE_CLEAR = "Main/Result/BattleResultClear";

    std::string start, lose = "Battle/Move/MoveLose", time_up;
    // Plays the victory animation in all battles, not only in those of main and daily quests.
    bool clearAnim = false;

    // Loads the animations and their sounds. Copies of this object share them.
    Task<> LoadBattleMoveAnim() const { return Load(*this); }
    void UnLoad() { ani_dic->clear(); }
    // Null if the key is empty or its template isn't loaded.
    std::shared_ptr<const Template> GetObj(const std::string& in_key) const;
    // Plays the animation `in_key` as a child of `in_parent`, then runs `in_end_action` and removes the
    // animation. If the animation isn't loaded, `in_end_action` runs at once.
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

// Determines whether a BattleSafetyData applies.
struct BattleSafetyConditions {
    // With `None`, the BattleSafetyData always applies. With `TutorialItem`, it applies until the player has
    // seen the tutorial with the id `value`.
    enum class ConditionsType { None, TutorialItem };
    ConditionsType type{};
    int value = 0;

    bool Holds() const;
};

// Keeps the HP of each fighter in the group `pawn_type` from falling below `safety_hp`. Only applies if
// `conditions` is set and holds at the beginning of the battle.
struct BattleSafetyData {
    std::optional<BattleSafetyConditions> conditions;
    ObjectGroup pawn_type{};
    int safety_hp = 0;
};

// A battle's time limit. `timer_type` determines whether the battle is won or lost when the time is up.
class BattleTimer final : public Object {
public:
    enum class TimerType { Clear, GameOver };
    BattleTimer(float in_time, TimerType in_type) : time(in_time), timer_type(in_type) {}

    const float time;
    const TimerType timer_type;
    Ref<TimerUI> timer_ui;

    void SetTimerUI(const Ref<TimerUI>& in_timer_ui);
    void SetTimerUI(DailyQuestBattleUI& in_quest_ui);
    // Updates `timer_ui`, which counts the time down.
    void Update();
    void Reset();
    // BattleResult::None until the time is up.
    BattleResult Result() const;

private:
    void TimeUp() { result = true; }
    bool result = false;
};

// Shows how many enemies are left, if the battle has a display for that.
struct BattleEnemyCount {
    Ref<EnemyCountUI> ui;

    void SetUI(Ref<EnemyCountUI> in_ui) { ui = std::move(in_ui); }
    void SetCount(int in_count);
};

// The settings with which a BattleContext is created.
struct BattleSetup {
    // The generate id of the enemy group that the battle is against. The server lists enemies in groups, each
    // with a generate id.
    int battle_enemy_group_id = 0;
    BattleAreaData battle_area_data;
    BattleUIData battle_ui_data;
    BattleBGMData battle_bgm_data;
    BattleMoveAnimData battle_move_anim_data;
    // Saves the player's position when the battle begins, in case the game is closed during the battle.
    bool battle_start_save_pos = false;
    // Called once, when the battle ends.
    Callback<BattleResult> BattleEndEvent;
};

}
