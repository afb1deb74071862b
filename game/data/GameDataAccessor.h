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
    // Of the story that was played there; 0 for none.
    int quest_id = 0;
};

struct BirthdayGameData {
    bool birthdayFlag = false;
    int birthdayId = 0;
};

class BattleParameter;
struct StyleMasterData;

// What the player fought in, when he came there from a menu of the free field.
enum class LastQuestType { None, Arena, DailyQuest, TeamConflict };

// The play in progress.
class GameParameters {
public:
    // The party below is the chosen one as it is now. Otherwise the next field builds it anew.
    bool valid = false;
    int quest_id = 0;
    ContinuedGameData continued;
    // A LastQuestType: what has just ended.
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
    // A reply has changed what the player holds, owns or has before him. Counters, marks and open menus show
    // it then; nobody asks the server because of it.
    Event<> changed;

    // Everything begins anew.
    void GameDataInitialize();

    // Null when the player has none.
    StyleParameter* GetStyleParameter(int styleId);
    CharacterParameter* GetCharacterParameter(int characterId);
    CharacterParameter* GetCharacterParameter(const MasterRow<StyleMasterData>& style);
    EquipParameter* GetEquipParameter(int64_t instanceId);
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
    // With the reply of a main quest's update.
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
