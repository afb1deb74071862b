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

// The menu of the union decisive battle. In this event, each union has a theme, such as the sea or a dish.
// Players join the union whose theme they like, and fight members of the other unions to win points for their
// own. The first page shows the unions' points. From there the player prepares the battles.
class UnionDecisiveBattleMenu final : public MenuSceneBase {
public:
    // The event's data from the server, and the rewards that the player hasn't seen yet.
    struct UnionStruggleData {
        ClientAPI::ResponseUnionStruggleGetInfo info;
        // The player's reward for the last day on which the player took part.
        ClientAPI::IoItemResult oneDayReward;
        // The id of the theme that the player's union had on the day of `oneDayReward`.
        int oneDayRewardThemaId = 0;
        // The union's points at the beginning of the day of `oneDayReward`.
        int64_t beforeThemaPoint = 0;
        // The result of a contest that has ended, with the player's reward.
        ClientAPI::ThemaReward themeReward;
    };

    // The background of all pages.
    Ref<Image> _background;
    std::string _backgroundAddress;
    // The root of the first page. Other pages cover it.
    Ref<SceneObject> _top;
    Ref<UnionDecisiveBattleTopMenu> _topMenu;
    Ref<UnionDecisiveBattleSelectTeamMenu> _selectTeamMenu;
    Ref<UnionDecisiveBattlePrepareMenu> _prepareMenu;
    Ref<UnionDecisiveBattleResultMenu> _resultMenu;
    Ref<EventTeamConflictStaminaAndGem> _staminaAndGem;
    // The dates of the event and of its current contest. They are also visible while the player chooses a
    // union.
    Ref<SceneObject> _dates;
    Ref<Label> _preiod, _detailPreiod;
    // The text colour of the contest's dates until the contest begins.
    Color _intervalColor = Color(1);

    const ClientAPI::ResponseUnionStruggleGetInfo& Info() const { return data_.info; }
    // Whether the player has joined a union in this contest. Each union has a theme.
    bool HasTheme() const;
    // Loads the event's data. False if the server doesn't answer.
    Task<bool> UpdateInfo();
    // Joins the union that has this theme. Returns whether the player is in a union afterwards.
    Task<bool> Join(int theme_id);
    // Asks whether the player wants to buy stamina for gems. With `is_missing`, the question also says that
    // the stamina is too low for a battle.
    Task<> RecoverStamina(Ref<SceneObject> popups, bool is_missing);
    // Shows the rewards for a past day and a past contest, if the player hasn't seen them yet.
    Task<> ShowNews();

protected:
    Task<> Begin() override;
    void OnOpened() override;
    void OnFrame() override;
    void SetupController(ControllerData& data) override;

private:
    bool FindEvent();
    void BindButtons();
    Task<> Use(std::function<Task<>()> work);
    void ShowPeriod();
    // Loads the event's data again once the battles have begun. The server sends no opponents before.
    Task<> LoadOpponents();
    // Reports an unfinished battle as lost.
    Task<> EndBrokenBattle();
    Task<> UpdateBadges();

    Task<> Arrive(bool is_back_from_battle);
    // Gives the initial focus to the button that leads to the battles.
    void FocusBattleButton();
    bool HasNews() const;
    Task<> ShowOneDayReward();
    Task<> ShowThemeReward();
    Task<> ShowTitles(std::vector<ClientAPI::InsItemData> rewards);
    Task<> Prepare();
    Task<> ShowResults();
    Task<> VisitMenu(MenuScene menu, MenuSceneInitParameterPtr parameter = {});

    MasterRow<EventQuestScheduleMasterData> schedule_;
    int eventId_ = 0;
    bool isBackFromBattle_ = false;
    UnionStruggleData data_;
    // When to call LoadOpponents, in milliseconds. 0 if the battles had begun at the last update.
    int64_t battlesBegin_ = 0;
};

}
