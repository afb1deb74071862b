#pragma once

#include "engine/core/Event.h"
#include "game/core/SceneManager.h"
#include "game/data/SystemParameters.h"
#include "game/net/api/FieldRecords.h"

namespace solvane {

class BattleController;
enum class EquipSortType : int;
enum class SkillType : int;
enum class StyleSortType : int;

// Where the player starts in the next field. Not set if the field's id is 0.
struct MapStartParameter {
    int field_id = 0;
    int start_index = 0;
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {0, 0, 0, 0};
    bool map_warp_2d = false;

    bool Valid() const { return field_id != 0; }
    void Reset() { *this = {}; }
};

struct MapChangeParameter {
    bool map_change = false;
    glm::vec3 goal_pos = {0, 0, 0};

    void Reset() { *this = {}; }
};

// The field's contents, from the latest reply to FieldMoveAPI.
struct FieldMoveParameter {
    std::vector<ClientAPI::EnemyDataAPI> enemyDatas;
    std::vector<ClientAPI::FieldObjectDataAPI> fieldObjects;
    std::vector<ClientAPI::IoOnceFieldGenerateIdData> coolDownObjects;
    ClientAPI::FieldNpcInfo currentFieldNpcList;
};

struct GachaMenuSceneParameter {
    // The scene that opens after the gacha scene.
    SceneManager::Scene next_scene = SceneManager::Scene::Home;
    int gacha_id = 0;
};

// The exchange points of an ended gacha that were converted to medals.
struct ConversionMedalInfo {
    int gacha_id = 0;
    int conversion_medal_num = 0;
    // The number of medals that the player had before this conversion.
    int medals_before = 0;
    // The number of new medals above the player's limit. These medals go to the list of presents.
    int medals_waiting = 0;
};

// The results of a battle that decide which battle challenges are met. UpdateMainStoryQuestAPI sends these
// results to the server.
struct BattleChallengeParameter {
    int deadMember = 3;
    bool coopSkill = false;
    int totalHp = 0;
    bool finishSpSkill = false;
    int finishCharacterId = 0;
    bool guard = false;
};

struct MainStoryResultParameter {
    ExpGain playerExp;
    std::optional<ClientAPI::IoItemResult> reward;
};

struct DebugParameter {
    bool player_invincible = false;
    bool player_stealth = false;
    bool battle_end = false;
    bool player_dead = false;
    bool quest_debug_view = false;
    bool chara_collider_visualizer = false;
    bool attack_collider_visualizer = false;
    float move_speed = 5;
    bool is_enemy_status_visible = false;
    Ref<BattleController> player_target_controller;
    bool open_multiplay = false;
    bool open_multiplay_dummy = false;
};

// Values that scenes, menus and battles pass to each other. They stay until they are overwritten.
class TempParameters {
public:
    MapStartParameter map_start_parameter;
    MapChangeParameter map_change_parameter;
    FieldMoveParameter field_move_parameter;

    // The order and the filter of all lists of styles, and those of all lists of equipment.
    StyleSortType style_sort_type{};
    std::vector<uint8_t> style_filter;
    bool style_sort_ascending = true;
    EquipSortType equip_sort_type{};
    std::vector<uint8_t> equip_filter;
    bool equip_sort_ascending = true;

    int player_controller_index = 0;
    bool is_auto_battle = false;
    // Set if the contents of the next field are known already, so that FieldMoveAPI isn't sent for it.
    bool is_before_connect_field_move = false;
    int before_battle_generate_id = 0;
    int before_battle_pos_id = 0;
    Ref<SceneObject> before_battle_owner;
    std::array<int, 3> battle_event_data = {0, 0, 0};
    std::vector<int> battle_event_enemy_kill_list;
    std::vector<std::tuple<QuestTypes, int64_t, std::vector<std::pair<int, std::vector<SkillType>>>>>
        battle_report_list;
    std::vector<std::pair<QuestTypes, float>> quest_timer_count_list;
    float current_timer_count = 0;
    DebugParameter debug_parameter;

    bool is_arena_battle_played = false;
    bool is_team_conflict = false;
    bool is_union_conflict = false;
    std::string arena_ticket_id;
    bool arena_use_dia = false;
    std::vector<int> arena_enemy_list;
    GachaMenuSceneParameter gacha_menu_paramater;
    // Medals that the player got for old exchange points, until the gacha menu has shown a message about
    // them.
    std::vector<ConversionMedalInfo> conversion_medal_info_list;
    // Set when the player leaves the home screen's inventory for a gacha, to use the ticket
    // `jump_inventry_item`. When the player comes back, the home screen opens the inventory again at this
    // ticket.
    bool jump_inventry = false;
    ItemData jump_inventry_item;
    bool is_trigger_tutorial_battle = true;
    bool is_adv_keep_bgm = false;
    std::vector<ClientAPI::LoginBonusData> loginBonusRewardList;
    // Rewards that the player hadn't received when their missions expired. The mission menu lists them once.
    std::vector<ClientAPI::ExpiredItem> expired_missions;
    int quest_id = 0;
    BattleChallengeParameter battle_challenge_parameter;
    MainStoryResultParameter main_story_result_parameter;
    std::vector<int> use_generate_id_list;

    struct HomeInfoCheckParameter {
        int infomation_id = 0;
        bool is_check = false;
    };
    HomeInfoCheckParameter info_check;
    bool home_info_view = false;
    bool is_view_info = false;
    bool is_title_scene_finish = false;
    bool home_content_open = false;

    int selected_multi_coop_quest_group_id = 0;
    // The style that the player uses in co-op battles.
    ClientAPI::ResponseCoopQuestList::StyleDetailData multicoop_style_data;
    // A style's new abilities for co-op battles, until the player confirms the change.
    struct MultiCoopChangeAbility {
        int styleId = 0;
        std::vector<int> abilityList;
    };
    MultiCoopChangeAbility multicoop_change_ability;
    // A style's new equipment for co-op battles, until the player confirms the change.
    struct MultiCoopChangeEquip {
        int styleId = 0;
        // One entry for each of the equipment slots 1 to 7, including unchanged and empty slots.
        std::vector<ClientAPI::StyleEquipData> styleEquipList;
    };
    MultiCoopChangeEquip multicoop_change_equip;
    // The last nine rooms to which the connection was lost. The lobby hides them.
    std::vector<std::string> multi_exclusion_room;
    bool is_multi_api_error = false;
    Callback<ClientAPI::BattleTicketInfo> stamina_update_action;

    int freemode_npc_random_seed = 0;
    int event_marathon_quest_schedule_id = 0;
    int event_marathon_select_stage_id = 0;

    void SetStaminaResponse(const ClientAPI::BattleTicketInfo& stamina) { stamina_update_action(stamina); }
};

}
