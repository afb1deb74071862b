#pragma once

#include "engine/ui/Graphic.h"
#include "game/core/MenuSceneBase.h"
#include "game/data/MasterTable.h"
#include "game/net/api/UnionStruggleAPI.h"

namespace solvane {

class EventTeamConflictStaminaAndGem;
class UnionDecisiveBattlePrepareMenu;
class UnionDecisiveBattleResultMenu;
class UnionDecisiveBattleSelectTeamMenu;
class UnionDecisiveBattleTopMenu;
struct EventQuestScheduleMasterData;
struct UnionStruggleThemaPeriodMasterData;

// The union decisive battle: players join the union of what they like, and fight the others for its fame. The
// first page tells how the unions stand; from there the player prepares his battles.
class UnionDecisiveBattleMenu final : public MenuSceneBase {
public:
    // What the server has told of the event, and what the player has yet to see of it.
    struct UnionStruggleData {
        ClientAPI::ResponseUnionStruggleGetInfo info;
        // What the day before has brought, to whose theme, and how many points that had before.
        ClientAPI::IoItemResult oneDayReward;
        int oneDayRewardThemaId = 0;
        int64_t beforeThemaPoint = 0;
        // How a contest has ended.
        ClientAPI::ThemaReward themeReward;
    };

    // Behind all pages.
    Ref<Image> _background;
    std::string _backgroundAddress;
    // All of the first page; other pages cover it.
    Ref<SceneObject> _top;
    Ref<UnionDecisiveBattleTopMenu> _topMenu;
    Ref<UnionDecisiveBattleSelectTeamMenu> _selectTeamMenu;
    Ref<UnionDecisiveBattlePrepareMenu> _prepareMenu;
    Ref<UnionDecisiveBattleResultMenu> _resultMenu;
    Ref<EventTeamConflictStaminaAndGem> _staminaAndGem;
    // Of the event, and of the contest that it has come to. They stay while the player chooses a union.
    Ref<SceneObject> _dates;
    Ref<Label> _preiod, _detailPreiod;
    // While the contest hasn't begun.
    Color _intervalColor = Color(1);

    const ClientAPI::ResponseUnionStruggleGetInfo& Info() const { return data_.info; }
    // The player has joined one of this contest's unions.
    bool HasTheme() const;
    // False without an answer.
    Task<bool> UpdateInfo();
    // Whether the player is in a union then.
    Task<bool> Join(int theme_id);
    // Sells him some over that page. With `is_missing` it says that he has too little.
    Task<> RecoverStamina(Ref<SceneObject> popups, bool is_missing);
    // What a day or a contest has brought, if he has yet to see it.
    Task<> ShowNews();

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void SetupController(ControllerData& data) override;

private:
    bool FindEvent();
    void BindButtons();
    Task<> Use(std::function<Task<>()> work);
    void ShowPeriod();
    // One that the player has left is lost.
    Task<> EndBrokenBattle();
    Task<> UpdateBadges();

    Task<> Arrive(bool is_back_from_battle);
    // The frame begins on the way to the battles.
    void ExpectWay();
    bool HasNews() const;
    Task<> ShowOneDayReward();
    Task<> ShowThemeReward();
    Task<> ShowTitles(std::vector<ClientAPI::InsItemData> rewards);
    Task<> Prepare();
    Task<> ShowResults();
    Task<> VisitMenu(MenuScene menu, MenuSceneInitParameterRef parameter = {});

    MasterRow<EventQuestScheduleMasterData> schedule_;
    int eventId_ = 0;
    bool isBackFromBattle_ = false;
    UnionStruggleData data_;
};

}
