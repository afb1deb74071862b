#pragma once

#include "game/core/MenuPage.h"
#include "game/modes/union/UnionThemes.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

struct UnionDecisiveBattleResultTeamData {
    int themeId = 0;
    // Whether the player belongs to this union.
    bool isSelected = false;
    int64_t resultNum = 0;
};

// A contest between unions, with the result of each union. An event consists of several contests.
struct UnionDecisiveBattleResultCellData {
    std::vector<UnionDecisiveBattleResultTeamData> _resultData;
    enum class When { Past, Present, Future } time = When::Present;
    int _themeGroup = 0, _battleCount = 0;
    std::string _openTime, _closeTime;

    // Null if the contest isn't over.
    const UnionDecisiveBattleResultTeamData* Winner() const;
};

class UnionDecisiveBattleResultCell final : public ItemCell<UnionDecisiveBattleResultCellData> {
public:
    struct Team {
        Ref<SceneObject> root;
        UnionLook look;
        Ref<Label> score;
        Ref<SceneObject> selected, win;
    };

    Ref<Label> _detailPreiod, _themeName;
    std::vector<Team> _teams;
    // The "VS" in front of each union except the first.
    std::vector<Ref<SceneObject>> _vsObjects;
    Color _nowTimeColor = {1, 0.92f, 0.016f, 1};
    // Shown in place of a union's picture while the unions of a future contest are still secret.
    Sprite _unKnownTheme;

    void Show(const UnionDecisiveBattleResultCellData& data) override;

private:
    void ShowTeam(const Team& team, const UnionDecisiveBattleResultCellData& data, size_t place) const;
};

// The page that lists the event's contests between unions, with the results of past contests.
class UnionDecisiveBattleResultMenu final : public MenuPage {
public:
    Ref<ItemList<UnionDecisiveBattleResultCellData>> _scroll;

    Task<> Show(int eventId, ClientAPI::ResponseUnionStruggleGetInfo info);

protected:
    void SetupController(ControllerData& data) override;
};

}
