#pragma once

#include "game/ui/SmallIcons.h"

namespace solvane {

class MultiPlayQuestListItem;

// The icon of an enemy. `_bossLine` marks a boss.
class MultiCoopEnemyIcon final : public EnemyIcon {
public:
    Ref<SceneObject> _bossLine;

    void SetData(const MasterRow<EnemyDataMasterData>& enemy, bool boss) override;
};

// The details of a stage: its conditions, rewards and bosses.
class StageInfoStageDetail final : public Behaviour {
public:
    Ref<Label> stage_name, power, limit_time, condition, ticket_num;
    Ref<MultiPlayQuestListItem> rewards;
    std::vector<Ref<MultiCoopEnemyIcon>> boss_icons;
    Ref<SceneObject> ticket_line_object;

    void SetDetail(int in_stage_id, bool in_clear);

private:
    void ShowBosses(int stage_id);
};

}
