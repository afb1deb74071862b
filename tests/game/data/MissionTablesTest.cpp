/*
 * Checks the tables for banners, missions, login bonuses and terms of use. Several cases turn on
 * dates: the rows hold them as Japan time, while the lookups take and return UTC milliseconds,
 * nine hours behind. Small tables given as text pin down the exact moments, the sorting and the
 * handling of faulty rows. The last two cases go through the game's own content, to find missions,
 * bonuses or functions that lack the rows they need.
 */
#include "game/data/master/MissionTables.h"
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/SystemParameters.h"
#include "tests/support/LoggedErrors.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("a banner is shown from its start date until just before its end date, in Japan time") {
    // Banner 1 ends at the very moment banner 2 starts. Banner 3 has no start date and banner 4 no
    // end date.
    SetMasterRows("BannerMaster", "bannerid,transitiontype,transitionvalue,eventquestid,opendate,closedate\n"
                                  "1,Gacha,5,602,2026-05-01 00:00:00,2026-05-02 00:00:00\n"
                                  "2,Event,5,0,2026-05-02 00:00:00,2026-05-03 00:00:00\n"
                                  "3,Url,0,602,,2026-05-03 00:00:00\n"
                                  "4,Url,0,602,2026-05-01 00:00:00,\n");
    MissionTables tables;
    auto ids = [](const MasterRows<BannerMasterData>& rows) {
        std::vector<int> found;
        for (auto row : rows)
            found.push_back(row->banner_id);
        return found;
    };
    // 15:00 UTC is midnight in Japan.
    int64_t change = DateTime(2026, 5, 1, 15).UnixMilliseconds();
    // One millisecond before the change, banner 1 is still shown. At the change itself, banner 2
    // has taken its place, so the two never overlap. A missing start date means that the banner is
    // already open, but without an end date it isn't shown at all, which is why 4 appears in
    // neither list.
    CHECK(ids(tables.GetOpenBannerMasters(change - 1)) == std::vector{1, 3});
    CHECK(ids(tables.GetOpenBannerMasters(change)) == std::vector{2, 3});
    // Banners 1, 3 and 4 have this quest id, but 1 has just ended and 4 has no end date.
    CHECK(ids(tables.GetOpenBannerMastersFromEventQuestId(602, change)) == std::vector{3});
    // Banner 1 has the value 5 too, but its type is Gacha and not Event.
    CHECK(tables.GetEventBannerMaster(5)->banner_id == 2);
}

TEST_CASE("a mission group's start and end dates are read as Japan time") {
    ChallengeGroupMasterData group;
    group.openDate = "2026-05-01 09:00:00";
    group.closeDate = "2026-05-02 09:00:00";
    // 09:00 in Japan is midnight UTC on the same day.
    CHECK(group.GetOpenDateEpoch() == DateTime(2026, 5, 1).UnixMilliseconds());
    CHECK(group.GetCloseDateEpoch() == DateTime(2026, 5, 2).UnixMilliseconds());
    group.openDate = "soon";
    // An unreadable start date counts as later than the end date, so no moment lies between the
    // two and the group stays closed.
    CHECK(group.GetOpenDateEpoch() > group.GetCloseDateEpoch());
}

TEST_CASE(
    "if the table of terms-of-use versions has several rows, an error is logged and the first row is used") {
    MissionTables tables;
    // Collects the errors logged from here on, so that a correct table can be shown to log none.
    LoggedErrors errors;
    SetMasterRows("TermsVersionMaster", "temsversion,policyversion\n3,4\n");
    CHECK(tables.GetTermsVersionMasterData()->policyVersion == 4);
    CHECK(errors.texts.empty());
    SetMasterRows("TermsVersionMaster", "temsversion,policyversion\n3,4\n5,6\n");
    CHECK(tables.GetTermsVersionMasterData()->temsVersion == 3);
    SetMasterRows("TermsVersionMaster", "temsversion,policyversion\n");
    // An empty table has no first row to fall back on, so the result is empty. This logs the
    // second of the two errors counted below.
    CHECK_FALSE(tables.GetTermsVersionMasterData());
    CHECK(errors.texts.size() == 2);
}

TEST_CASE("battle challenges are sorted by their number") {
    // Group 1 has the numbers 3, 1, 2 and 1, in this order. Sorted, the condition types are 2, 4,
    // 3 and 1: the two rows with number 1 keep their order from the table.
    SetMasterRows("BattleChallengeGroupMaster", "battlechallengegropupid,challengeindex,conditiontype\n"
                                                "1,3,1\n1,1,2\n2,1,9\n1,2,3\n1,1,4\n");
    std::string types;
    for (auto row : MissionTables().GetBattleChallengeGroupMasterDatas(1))
        types += std::to_string(row->conditionType);
    CHECK(types == "2431");
}

TEST_CASE("every mission in the content has a condition and a reward") {
    UseMasterContent({"ChallengeMaster", "ChallengeConditionsMaster", "ChallengeRewardMaster", "HonourMaster",
                      "LoginBonusMaster", "LoginBonusScheduleMaster", "FunctionReleaseConditionMaster"});
    auto challenges = MasterColumn("ChallengeMaster.challengeId");
    // The lists are compared as they stand, so the conditions must have the same ids as the
    // missions, equally often and in the same order.
    CHECK(MasterColumn("ChallengeConditionsMaster.challengeId") == challenges);
    auto rewards = MasterColumn("ChallengeRewardMaster.challengeId");
    // A mission may have several rewards, so only the sets of ids are compared. This finds both
    // missions without a reward and rewards without a mission.
    CHECK(std::set(rewards.begin(), rewards.end()) == std::set(challenges.begin(), challenges.end()));

    MissionTables tables;
    for (const std::string& bonus : MasterColumn("LoginBonusMaster.loginBonusId")) {
        CAPTURE(bonus);
        int day = 0;
        // The days must come back as 1, 2, 3 and so on, without a gap or a repetition. The check
        // after the loop catches a bonus without any days, for which the loop would check nothing.
        for (auto row : tables.GetLoginBonusScheduleMasterDataList(std::stoi(bonus)))
            CHECK(row->login_days == ++day);
        CHECK(day > 0);
    }
    // None and Max only mark the ends of the enum and need no row. A value added between them is
    // checked without a change here.
    for (int type = int(FunctionReleaseType::None) + 1; type < int(FunctionReleaseType::Max); ++type)
        CHECK(tables.GetFunctionReleaseConditionMaster(FunctionReleaseType(type)));
}

TEST_CASE("the tables for missions and notices refer only to existing rows and texts") {
    // Where an entry names more than one target, the value may be found in any of them. A
    // mission's reward, for example, can be an item, a title, a piece or equipment. A mission's
    // openConditionsId points back into the missions' own table.
    CheckMasterReferences({
        {"ChallengeGroupMaster.nameId", "texts/MissionGroupName"},
        {"ChallengeMaster.nameId", "texts/MissionName"},
        {"ChallengeMaster.challengeGroupId", "ChallengeGroupMaster.challengeGroupId"},
        {"ChallengeMaster.openConditionsId", "ChallengeMaster.challengeId"},
        {"ChallengeRewardMaster.itemId", "ItemMaster.itemId", "HonourMaster.titleId", "PieceMaster.pieceId",
         "EquipMaster.equipId"},
        {"HonourMaster.challengeId", "ChallengeMaster.challengeId"},
        {"MainStoryQuestMaster.battleChallengeGropupId",
         "BattleChallengeGroupMaster.battleChallengeGropupId"},
        {"BattleChallengeGroupMaster.itemId", "ItemMaster.itemId"},
        {"LoginBonusMaster.nameId", "texts/LoginBonusName"},
        {"LoginBonusScheduleMaster.loginBonusScheduleId", "LoginBonusMaster.loginBonusId"},
        {"LoginBonusScheduleMaster.itemId", "ItemMaster.itemId", "PieceMaster.pieceId",
         "EquipMaster.equipId"},
        {"SerialCodeMaster.serialCodeId", "texts/SerialCode"},
        {"SerialCodeMaster.serialCodeRewardId", "SerialCodeRewardMaster.serialCodeRewardId"},
        {"SerialCodeCondRewardMaster.serialCodeRewardId", "SerialCodeRewardMaster.serialCodeRewardId"},
        {"SerialCodeCondRewardMaster.serialCodeId", "SerialCodeMaster.serialCodeId"},
        {"SerialCodeRewardMaster.itemId", "ItemMaster.itemId"},
        {"AchievementMaster.missionId", "ChallengeMaster.challengeId"},
        {"LeaderboardMaster.missionId", "ChallengeMaster.challengeId"},
        {"BannerMaster.typeTextId", "texts/HomeBanner"},
        {"BannerMaster.nameId", "texts/HomeBanner"},
        {"BannerMaster.eventQuestId", "MultiCoopQuestGroupMaster.multiCoopQuestGroupId",
         "BattleEventMaster.battleEventId"},
        {"TopicsMaster.titleKey", "texts/TopicsTitle"},
        {"TopicsMaster.bodyKey", "texts/TopicsBody"},
        {"FunctionReleaseConditionMaster.questId", "MainStoryQuestMaster.mainStoryQuestId"},
    });
}
