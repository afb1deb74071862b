/*
 * Fills the panel with the details of one co-op stage from the master data. SetDetail looks up the
 * quest row once, writes its texts, time limit and ticket cost, passes the row on to the reward
 * icons and the stage id to ShowBosses. ShowBosses walks the stage's waves and their enemy groups
 * to find the bosses for the icons.
 */
#include "game/multiplayer/lobby/StageInfoStageDetail.h"

#include "game/core/LocalizeManager.h"
#include "game/data/MasterDataAccessor.h"
#include "game/multiplayer/lobby/StageRewards.h"

namespace solvane {

void MultiCoopEnemyIcon::SetData(const MasterRow<EnemyDataMasterData>& enemy, bool boss) {
    EnemyIcon::SetData(enemy, boss);
    _bossLine->SetActive(boss);
}

void StageInfoStageDetail::SetDetail(int in_stage_id, bool in_clear) {
    const auto quest = MasterDataAccessor::instance()->GetMultiCoopQuestMasterData(in_stage_id);
    // For an unknown stage the panel keeps what it showed before, as nothing has been changed yet.
    if (!quest) return;
    const auto texts = LocalizeManager::instance();
    stage_name->text = texts->GetLocalizedString("MultiplayQuestName", quest->name);
    condition->text = texts->GetLocalizedString("MultiplayQuestExplanation", quest->explanation);
    power->text = std::to_string(quest->recommendedPower);
    // The limit is in seconds and the seconds are padded to two digits: 125 becomes "2:05".
    limit_time->text = fmt::format("{}:{:02}", quest->timeLimit / 60, quest->timeLimit % 60);
    ticket_line_object->SetActive(quest->consumeStamina != 0);
    ticket_num->text = std::to_string(quest->consumeStamina);
    rewards->SetStage(*quest, in_clear);
    ShowBosses(in_stage_id);
}

// Returns the master data of a boss. If they are missing, returns a row with a substitute icon, so that
// players still see that there is a boss.
static MasterRow<EnemyDataMasterData> FindBoss(int enemy_id) {
    if (const auto known = MasterDataAccessor::instance()->GetEnemyData(enemy_id)) return known;
    log::Error("the boss {} is not in the master data", enemy_id);
    EnemyDataMasterData unknown;
    unknown.icon_addressable_name = "StyleIcon_100131004";
    return MasterRow(unknown);
}

void StageInfoStageDetail::ShowBosses(int stage_id) {
    const auto master = MasterDataAccessor::instance();
    MasterRows<EnemyDataMasterData> bosses;
    // Bosses are taken in the order of the waves, and a boss that occurs in two waves takes two
    // icons. Bosses beyond the number of icons are dropped.
    for (auto wave : master->GetMultiCoopEnemyLotteryMasterData(stage_id))
        for (auto enemy : master->GetMultiCoopEnemyGroupMasterData(wave->enemyGroupId))
            if (enemy->isBoss == 1 && bosses.size() < boss_icons.size())
                bosses.push_back(FindBoss(enemy->enemyId));
    // Icons without a boss are set too, with a null row. Otherwise they would keep the boss of the
    // stage shown before.
    for (size_t i = 0; i < boss_icons.size(); ++i)
        boss_icons[i]->SetData(i < bosses.size() ? bosses[i] : nullptr, true);
}

}
