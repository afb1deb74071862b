/*
 * Fills a menu with enemies from the fields the player can reach, counts down to the return of
 * defeated ones, and sells their early return for gems. Load joins master data with the return
 * times from the server and keeps the server's records in defeatedEnemies_, from which the rows
 * and the reset button take what they hand to Repop. Repop asks first, then checks times and gems,
 * sends the request, and ends by leaving through MoveMap or loading the list again. MoveMap
 * changes the stored place, marks the game data as not valid and closes the menu.
 */
#include "game/menus/field/EnemyListMenuScene.h"

#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/gacha/GachaPurchasePopups.h"
#include "game/net/api/FieldAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/SmallIcons.h"

namespace solvane {
namespace {

std::string EnemyText(const char* key) {
    return LocalizeManager::instance()->GetLocalizedString("FieldSystem", key);
}

// Reads the holdings at the moment of the call, which lets Repop compare the gems before and after
// its request.
int RepopFreeGems() { return SystemUtility::GetItemNum(GameDefine::ITEM_FREE_GEM); }
int RepopPaidGems() { return SystemUtility::GetItemNum(GameDefine::ITEM_PAID_GEM); }

// Returns the first enemy of a group, which represents the group in the list.
MasterRow<EnemyDataMasterData> EnemyOf(int generateId) {
    const auto master = MasterDataAccessor::instance();
    // Each lookup needs the row found by the one before. If one is missing, the later ones are
    // skipped and the result is null.
    const auto slot = master->GetFieldGenerateIdMasterWithGenerateId(generateId);
    const auto group = slot ? master->GetDinamicEnemyGroupMasterData(slot->DinamicGroupId) : nullptr;
    const auto enemy = group ? master->GetDinamicEnemyMasterData(group->DinamicId) : nullptr;
    return enemy ? master->GetEnemyData(enemy->EnemyId) : nullptr;
}

}

// The row of an enemy

bool MainEnemyListMenuScrollCellData::IsWaiting() const { return nextAt > GameNowMilliseconds(); }

void MainEnemyListMenuScrollCellView::Show(const MainEnemyListMenuScrollCellData& enemy) {
    // The row keeps its own copy because OnFrame needs the return time long after this call.
    enemy_ = enemy;
    _enemyIcon->SetData(EnemyOf(enemy.generateId), false);
    _namedMark->object().SetActive(enemy.isNamed);
    const auto field = MasterDataAccessor::instance()->GetFieldMaster(enemy.fieldId);
    _fieldNameLabel->text =
        field ? LocalizeManager::instance()->GetLocalizedString("FieldName", field->name) : "";
    ShowState();
}

// Sets up the row for one of its two states, waiting or back. It runs when the row gets an enemy
// and once more when the countdown ends.
void MainEnemyListMenuScrollCellView::ShowState() {
    is_waiting_ = enemy_.IsWaiting();
    // No real countdown has the value -1, so the OnFrame call below is sure to write the time over
    // the "--".
    shown_seconds_ = -1;
    _repopCountdownLabel->text = "--";
    _moveFieldButtonBadge->SetActive(!is_waiting_);
    _button_label->text = EnemyText(is_waiting_ ? "REPOP" : "MOVE_REPOP");
    OnFrame();
}

void MainEnemyListMenuScrollCellView::OnFrame() {
    if (!is_waiting_) return;
    // The time has run out since the last frame. ShowState then clears is_waiting_, so its own
    // call to OnFrame returns at once and the two methods don't call each other endlessly.
    if (!enemy_.IsWaiting()) return ShowState();
    // Part seconds are dropped: 3,725,900 ms gives 3725 seconds, shown as 01:02:05. Hours aren't
    // wrapped into days, so 90,000 seconds appear as 25:00:00.
    const int64_t seconds = (enemy_.nextAt - GameNowMilliseconds()) / 1000;
    // Stores the new value and compares the old one in a single step, so the text is built once a
    // second rather than in every frame.
    if (std::exchange(shown_seconds_, seconds) != seconds)
        _repopCountdownLabel->text =
            fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

// The list of enemies

Task<> MainEnemyListMenuScene::Begin() {
    co_await Prepare(KeyGuideType::EnemyCooldown, {"FieldSystem", "FieldName"}, "ENEMY_LIST");
    _list->id = &MainEnemyListMenuScrollCellData::generateId;
    // A row does one of two things: an enemy that is back leads to its field, while a waiting one
    // is looked up in the server's records by generateId and offered for payment.
    _list->chosen = {this, [this](const MainEnemyListMenuScrollCellData& enemy) {
                         if (!enemy.IsWaiting()) return MoveMap(enemy.fieldId);
                         const auto away = std::ranges::find(defeatedEnemies_, enemy.generateId,
                                                             &ClientAPI::IoRepopEnemyData::generateId);
                         if (away != defeatedEnemies_.end())
                             RunExclusive([&] { return Repop({*away}, false); });
                     }};
    _resetAllButton->AddClickEvent(
        {this, [this] {
             // Works on a copy, so defeatedEnemies_ stays as loaded. Enemies whose time has passed
             // are removed and not paid for; if none remain, Repop gets an empty list and only
             // tells the player.
             auto away = defeatedEnemies_;
             std::erase_if(away, [](const auto& enemy) { return enemy.repopTime <= GameNowMilliseconds(); });
             RunExclusive([&] { return Repop(away, true); });
         }});
    _gemButton->AddClickEvent({this, [this] { RunExclusive([this] { return VisitGemShop(); }); }});
    // The menu opens even if loading failed. OnOpened reads this flag and closes it again.
    is_loaded_ = co_await Load();
    Open();
}

void MainEnemyListMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    if (!is_loaded_) GoBack();
}

void MainEnemyListMenuScene::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::North, _resetAllButton);
    data.SetUICommonButton(Type::RightStickPress, _gemButton);
}

Task<bool> MainEnemyListMenuScene::Load() {
    const auto reply = co_await Fetch<ClientAPI::GetRepopEnemyAPI>();
    // Comes before the check of the reply, so the gem labels are filled even when the request
    // fails.
    ShowGems();
    // On failure the rows and defeatedEnemies_ keep their previous contents.
    if (!reply) co_return false;
    defeatedEnemies_ = reply->repopEnemyDataList;
    const auto master = MasterDataAccessor::instance();
    const int quest = GameDataAccessor::instance()->game->quest_id;
    std::vector<int> fields;
    for (const auto jump : master->GetMapJumpMasters(quest, QuestUtility::GetStep(quest)))
        if (const auto map = master->GetMap2DMasterData(jump->map2dId)) fields.push_back(map->fieldId);
    std::vector<MainEnemyListMenuScrollCellData> enemies;
    for (const auto slot : master->GetFieldGenerateIdMasterCurrentFieldEnemy(fields)) {
        if (!slot->isDisplay) continue;
        // An enemy without a record from the server isn't defeated. It gets the time 0, which
        // IsWaiting treats as already back.
        const auto away =
            std::ranges::find(defeatedEnemies_, slot->GenerateId, &ClientAPI::IoRepopEnemyData::generateId);
        enemies.push_back({slot->GenerateId, slot->FieldId,
                           away == defeatedEnemies_.end() ? 0 : away->repopTime, slot->isUnique});
    }
    // Groups the rows by field. The sort is stable, so enemies of the same field stay in the order
    // of the master data.
    std::ranges::stable_sort(enemies, {}, &MainEnemyListMenuScrollCellData::fieldId);
    _list->Set(std::move(enemies));
    _resetAllButton->interactable = !defeatedEnemies_.empty();
    co_return true;
}

void MainEnemyListMenuScene::ShowGems() {
    const auto texts = LocalizeManager::instance();
    _freeDiaLabel->text = texts->ToStringInteger(RepopFreeGems());
    _paidDiaLabel->text = texts->ToStringInteger(RepopPaidGems());
}

Task<> MainEnemyListMenuScene::VisitGemShop() {
    co_await MenuManager::instance()->ShowMenuModal(
        MenuScene::GemShop, nullptr, {this, [this](bool is_shown) { SetCanvasEnabled(is_shown); }}, false);
    // The number of gems may have changed in the shop, so the labels are read again.
    ShowGems();
}

// Stores in the game data that the player continues in the field `fieldId`, and closes this menu. MenuEvent
// then loads that field.
void MainEnemyListMenuScene::MoveMap(int fieldId) {
    ContinuedGameData& place = GameDataAccessor::instance()->game->continued_freemode;
    const auto master = MasterDataAccessor::instance();
    // If the player is already in this field, the map stays null and the stored position and
    // rotation are kept.
    const auto map = place.field_id == fieldId ? nullptr : master->GetMap2DMasterDataByFieldId(fieldId);
    if (const auto point = map ? master->GetMapJumpPointMasterDataByMap2DId(map->map2dId) : nullptr) {
        // Field, position and rotation change together, and only when a jump point was found, so
        // the stored position belongs to the stored field.
        place.field_id = fieldId;
        place.player_position = {point->charaPosX, point->charaPosY, point->charaPosZ};
        place.player_rotation = FromDegrees({0, float(point->charaDirection), 0});
    }
    // Revived enemies appear only in a newly loaded field. So load the field again, even if the player is
    // there already.
    GameDataAccessor::instance()->game->valid = false;
    GoBack();
}

Task<> MainEnemyListMenuScene::TellAlreadyBack() {
    CommonWindowInitData news("FieldSystem", "REPOP_CHECK_TITLE", "REPOP_CHECK_POPED_ENEMY_BODY");
    // There is nothing to decide here, so the first button is turned off and the answer is
    // ignored.
    news._button1Parameter._enable = false;
    co_await UIManager::instance()->Ask(std::move(news));
    co_await Load();
}

Task<> MainEnemyListMenuScene::Repop(std::vector<ClientAPI::IoRepopEnemyData> enemies, bool isAll) {
    // All enemies may have come back since the list was loaded.
    if (enemies.empty()) co_return co_await TellAlreadyBack();
    // The price grows with the number of enemies: with a setting of 10, three enemies cost 30
    // gems.
    const int cost = int(enemies.size()) * MasterDataAccessor::instance()->GetSettingMasterInt(
                                               "ResetUserOnceDailyFieldObjectReceiveDateConsumeStone");
    const auto question = co_await CreatePopup<EnemyRepopPopup>(EnemyRepopPopup::address, _popups,
                                                                EnemyRepopPopup::InitData{cost, isAll});
    if (co_await question->Ask() != Choice::Ok) co_return;
    const auto is_back = [](const auto& enemy) { return enemy.repopTime <= GameNowMilliseconds(); };
    // Time went on while the question was open. If even one enemy has returned by now, the whole
    // purchase stops before anything is paid, and the list is loaded again.
    if (std::ranges::any_of(enemies, is_back)) co_return co_await TellAlreadyBack();
    if (SystemUtility::GetGemNumPaidAndFree() < cost) {
        // After the offer this attempt ends, whether or not gems were bought. The player has to
        // choose the enemy again from the fresh list.
        co_await GemPurchasePopup::Offer(_popups, {.table_name = "FieldSystem", .table_key = "SHORTAGE_DIA"});
        co_await Load();
        co_return;
    }
    // Starts with the gems held before the request. Subtracting the later holdings turns them into
    // the amounts spent: 50 before and 20 after give 30.
    EnemyRepopResultPopup::InitData result{RepopFreeGems(), RepopPaidGems(), isAll};
    // The request for all enemies carries no list. The other one sends just the first element,
    // which exists because an empty list was turned away at the top.
    const bool is_done = isAll ? bool(co_await Change<ClientAPI::AllResetReceiveDateAPI>())
                               : bool(co_await Change<ClientAPI::ResetReceiveDateAPI>(enemies[0].generateId,
                                                                                      enemies[0].fieldId));
    if (is_done) {
        GameDataAccessor::instance()->game->valid = false;
        result.freeSpent -= RepopFreeGems();
        result.paidSpent -= RepopPaidGems();
        ShowGems();
        const auto told =
            co_await CreatePopup<EnemyRepopResultPopup>(EnemyRepopResultPopup::address, _popups, result);
        // MoveMap closes the menu, so the list isn't loaded again on this path. The pop-up turns
        // its travel button off when all enemies were brought back, as they may be in different
        // fields.
        if (co_await told->Ask() == Choice::Ok) co_return MoveMap(enemies[0].fieldId);
    }
    co_await Load();
}

// The pop-ups

void EnemyRepopPopup::Initialize(const InitData& data) {
    CommonWindowInitData window;
    window._titleText = EnemyText("REPOP_CHECK_TITLE");
    window._bodyText = EnemyText(data.isAll ? "REPOP_CHECK_ALL_BODY" : "REPOP_CHECK_BODY");
    window._ignoresHastyPresses = true;
    Initialize(window);
    // Free gems are spent first.
    const int from_free = std::min(RepopFreeGems(), data.cost);
    // With 30 free gems and a cost of 50, the labels show 30 taken from the free gems and 20 from
    // the paid ones.
    _freeDia.Show(RepopFreeGems(), from_free);
    _paidDia.Show(RepopPaidGems(), data.cost - from_free);
}

void EnemyRepopResultPopup::Initialize(const InitData& data) {
    CommonWindowInitData window;
    window._titleText = EnemyText("REPOP_CHECK_TITLE");
    window._bodyText = EnemyText(data.isAll ? "REPOP_ALL_BODY" : "REPOP_BODY");
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._tableName = "FieldSystem";
    window._button2Parameter._key = "MOVE_REPOP";
    window._button2Parameter._enable = !data.isAll;
    Initialize(window);
    // The gems are already gone at this point, so the spent amount is added back to get the
    // earlier holdings: 20 left and 30 spent show as 50, with 30 taken.
    _freeDia.Show(RepopFreeGems() + data.freeSpent, data.freeSpent);
    _paidDia.Show(RepopPaidGems() + data.paidSpent, data.paidSpent);
}

}
