#pragma once

#include "engine/core/Event.h"
#include "game/core/SingletonBehaviour.h"
#include "game/data/BadgeInfo.h"
#include "game/data/MasterTable.h"
#include "game/data/SystemParameters.h"
#include "game/data/TempParameters.h"

namespace solvane {

enum class TipsType : int;
enum class BonusType { None, Hp, Attack, Defense, SkillSlot, Max };

// Where to put the player when a field is entered again.
struct ContinuedGameData {
    bool valid = false;
    int field_id = 0;
    glm::vec3 player_position = {0, 0, 0};
    glm::quat player_rotation = {0, 0, 0, 0};
    bool is_need_pos = false;
    // The story quest that was played in the field `field_id`; 0 for none.
    int quest_id = 0;
};

struct BirthdayGameData {
    bool birthdayFlag = false;
    int birthdayId = 0;
};

class BattleParameter;
struct StyleMasterData;

// The kind of battle that the player started from a menu in free mode. After the battle, that menu opens
// again.
enum class LastQuestType { None, Arena, DailyQuest, TeamConflict };

// The state of the current game: the quest, the party, and the place where the game continues.
class GameParameters {
public:
    // Whether `party` is up to date. If not, it is rebuilt from the chosen party when the player next enters
    // a field.
    bool valid = false;
    int quest_id = 0;
    ContinuedGameData continued;
    // The kind of the battle that has just ended, as a LastQuestType.
    int last_quest_type = 0;
    ContinuedGameData continued_freemode;
    bool multiplay = false;
    bool multiplay2 = false;
    int multiplay_player_max = 3;
    bool ally_visible = false;
    std::vector<std::shared_ptr<BattleParameter>> party;
    bool save_valid = true;
    BirthdayGameData birthday;
    bool debug_quest_check_flag = false;
    std::vector<FieldBuffItem> field_buff_item_data_list;
};

// The player's state in memory.
class GameDataAccessor final : public SingletonBehaviour<GameDataAccessor> {
public:
    struct ScreenSize {
        int width = 0;
        int height = 0;
    };

    std::shared_ptr<SystemParameters> system;
    std::shared_ptr<GameParameters> game;
    std::shared_ptr<TempParameters> temp;
    std::shared_ptr<BadgeParameters> badge;
    ScreenSize screen_size;
    // Raised when a reply of the server may have changed the player's possessions or quests. Counters, badges
    // and open menus then update what they show, without a request of their own.
    Event<> changed;

    // Resets all data.
    void GameDataInitialize();

    // These functions return null if the player doesn't own the style, character or piece of equipment.
    StyleParameter* GetStyleParameter(int styleId);
    CharacterParameter* GetCharacterParameter(int characterId);
    CharacterParameter* GetCharacterParameter(const MasterRow<StyleMasterData>& style);
    EquipParameter* GetEquipParameter(int64_t instanceId);
    // These functions throw if the player doesn't own the style or character. For menus that show it: a later
    // reply of the server may lack it.
    const StyleParameter& RequireStyle(int styleId);
    const CharacterParameter& RequireCharacter(int characterId);
    StyleLevelBonusParameter GetStyleLevelBonusParameter(int styleType) const;
    void CalcStyleLevelBonusParameters();

    bool IsFunctionRelease(FunctionReleaseType type) const;
    void AddFunctionRelease(FunctionReleaseType type);
    bool IsEndTutorial(int tipsId) const;
    bool IsEndTutorial(TipsType type) const { return IsEndTutorial(int(type)); }
    void CurrentQuestClearWithFreeMode();
    bool IsFreeMode() const;
    bool IsFreemodeContenued() const { return game->continued_freemode.valid; }
    int GetUseMultiplayStyleNum() const { return temp->multicoop_style_data.styleNum; }
    int GetUseMultiplayStyleId() const { return temp->multicoop_style_data.styleId; }
    ClientAPI::ArenaTicketInfo* GetArenaTicketInfo(const std::string& ticketId);
    ClientAPI::ArenaTicketInfo* GetShareArenaTicketInfo();
    QuestStatusParameter* GetQuestStatusParameter(int questId);
    // Stores the current quests that the server has sent after a step of the main quest `questId`. If this
    // quest has ended, marks it as cleared and opens the next one.
    void SetCurrentQuestDatas(const std::vector<ClientAPI::CurrentQuestDataAPI>& quests, int questId);
    void SetBattleChallengeStatus(const std::vector<uint8_t>& statuses, int questId);
    void AddBonusTypeStatus(BonusType type, uint32_t value, std::map<BonusType, uint32_t>& table) const;

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void SetQuality(int memoryMegabytes);
};

}
