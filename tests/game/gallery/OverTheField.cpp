/*
 * Takes pictures of what is drawn on top of the game: battle displays, notices, messages, loading
 * indicators and the chain counter. The battle and chain windows are added alone and fed with
 * numbers by hand, so no battle has to run. The notices and system messages go through the shared
 * managers and player data, so those exhibits also wait for things to disappear.
 */
#include "engine/input/Input.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/battle/ui/ChainUI.h"
#include "game/battle/ui/DailyQuestBattleUI.h"
#include "game/battle/ui/EventQuestBattleUI.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/Notices.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit eventBattle("event-battle", [](Gallery& gallery) {
    LoadTexts(gallery, {"DailyQuestMenu"});
    auto& battle = gallery.AddWindow<EventQuestBattleUI>("EventQuestBattleUI");
    battle.timer_ui->SetTimerText(605);
    battle.enemy_count_ui->SetNowEnemyCountFunc([] { return 108; });
    battle.enemy_count_ui->EnemyCountUpdate();
    battle.event_point_ui->AddEventPoint(234567);
    gallery.Take("");
    // Changes the same window for a second picture: the recovery timer gets its additional time,
    // and the event points are set to 120 after the 234567 added before.
    battle.recovery_timer_ui->SetAdditionalTimerCount(65.5f);
    battle.recovery_timer_ui->PlayEndDisable();
    battle.event_point_ui->SetEventPoint(120);
    gallery.Take("bonus");
});

static const Exhibit dailyBattle("daily-battle", [](Gallery& gallery) {
    LoadTexts(gallery, {"DailyQuestMenu"});
    auto& battle = gallery.AddWindow<DailyQuestBattleUI>(DailyQuestBattleUI::address);
    battle.SetTimer(605, {});
    gallery.Take("time");
    battle.SetEnemyCount({}, 0);
    battle.SetEnemyCount(108);
    gallery.Take("");
});

static const Exhibit notices("notices", [](Gallery& gallery) {
    UseMasterContent({"ChallengeMaster", "MainStoryQuestMaster", "SubQuestMaster", "QuestFirstRewardMaster",
                      "QuestRewardGroupMaster", "QuestRewardTableMaster", "ItemMaster", "EquipMaster",
                      "PieceMaster"});
    LoadTexts(gallery,
              {"MissionNotice", "MissionName", "QuestNotice", "SubQuestName", "MainStoryEpisodeName"});
    auto& banner = *NoticeManager::instance()->challenge_notice;
    // Takes the first row of the loaded challenges, so no fixed id is needed here. The call isn't
    // waited for; the wait after the picture does that.
    banner.ShowNotice(MasterDataAccessor::instance()->GetChallengeMaster().at(0).challengeId).Forget();
    gallery.Take("mission");
    // Without this wait the challenge notice could still be visible in the pictures of the quest
    // notices.
    gallery.game.Until([&] { return !banner.IsShowNotice(); });
    auto& quests = GameDataAccessor::instance()->system->quest_status;
    // `quests` is a reference, so this replaces the quest statuses in the shared game data. The
    // two ids are the ones that the loop announces: 1001 as started and 20001 as cleared.
    quests = {{1001, int(QuestTypes::Main), 2, {}}, {20001, int(QuestTypes::Sub), 3, {}}};
    for (auto [quest, type] : {std::pair(1001, QuestNotice::QuestNoticeType::Start),
                               {20001, QuestNotice::QuestNoticeType::Clear}}) {
        auto& notice = gallery.AddWindow<QuestNotice>("UI/QuestNotice");
        notice.ShowNotice(quest, type);
        gallery.game.StepFrames(65);
        gallery.Take(type == QuestNotice::QuestNoticeType::Start ? "main" : "sub");
        // Each pass adds its own window, so the old one must go before the next notice is shown.
        SceneObject::Remove(&notice.object());
    }
});

// Messages and loading indicators, which are drawn over all screens.
static const Exhibit overlays("system", [](Gallery& gallery) {
    UseMasterContent({"TopicsMaster", "SDCharacterMaster"});
    LoadTexts(gallery, {"TopicsTitle", "TopicsBody"});
    auto ui = UIManager::instance()->SystemUI();
    std::string text = "通信が切れました。電波の良い場所でもう一度お試しください。";
    ToastManager::instance()->Show(ToastType::Normal, std::make_shared<ToastData>(text, text));
    ui->ConnectUIDisp(true);
    ui->_backDownloadUICtrl->UpdateProgress(1, 1);
    ui->_backDownloadUICtrl->downloadCanvas->SetActive(true);
    // The controller is disabled while the frames run and the picture is taken, so that the
    // progress and canvas set by hand stay as they are. It is enabled again right after the
    // picture.
    ui->_backDownloadUICtrl->SetEnabled(false);
    gallery.game.StepFrames(10);
    gallery.Take("indicators");
    ui->_backDownloadUICtrl->SetEnabled(true);
    ui->ConnectUIDisp(false);
    gallery.game.StepFrames(120);
    ui->DisplayLoadScreen(true);
    gallery.Take("loading");
    // The loading screen stays open here, so the two pictures differ by the waiting part.
    ui->_loadUICtrl->waiting->SetActive(true);
    gallery.game.StepFrames(10);
    gallery.Take("waiting");
    ui->DisplayLoadScreen(false, {}, true);
    gallery.game.StepFrames(60);
});

static const Exhibit chain("chain", [](Gallery& gallery) {
    auto& shown = gallery.AddWindow<Battle::ChainUI>("ChainUI");
    const Sprite icon = Paint({.color = "#E5566D", .text = "攻", .width = 88, .height = 88, .radius = 16});
    shown.chain_num->CountUp(128).Forget();
    // The steps add up: the count has run for 40 + 40 = 80 frames in the first picture and for 130
    // in the second, which shows the boost 50 frames after its start.
    gallery.game.StepFrames(40);
    shown.chain_buff->Show(icon, "×110%");
    gallery.game.StepFrames(40);
    gallery.Take("");
    shown.chain_boost->Show(100, icon, "×115%").Forget();
    gallery.game.StepFrames(50);
    gallery.Take("boost");
});
