/*
 * Shows what a story battle demands and gives before the player agrees to fight it. Initialize
 * sets the fixed texts and buttons, and Setup adds the battle itself as a list of rows: the scene,
 * the challenges under a title, and the reward icons under another. The rows are plain data of
 * different types, and TemplateFor picks the cell that draws each one. RewardsOf gathers the icons
 * from the master data and the player's progress.
 */
#include "game/menus/quest/QuestMenuBattleInfoPopup.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/MissionRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SkillTexts.h"

namespace solvane {
namespace {

using Rows = QuestMenuBattleInfoScrollView::Rows;

// Appends an empty row for the caller to fill. The list owns the row through a shared pointer, so
// the returned reference stays valid when the list grows and moves its pointers.
template <class Row> Row& Add(Rows& rows) {
    auto row = std::make_shared<Row>();
    rows.push_back(row);
    return *row;
}

// The gap is a row of its own, placed above the title to set it apart from the section before.
void AddTitle(Rows& rows, const char* key, float space) {
    Add<QuestRewardSpaceCellData>(rows).cellSize = space;
    Add<QuestRewardTitleCellData>(rows).titleText = SystemUtility::GetMenuName(key);
}

// Returns the icons of all rewards: for the first clear, for the challenges, and for every clear.
QuestMenuBattleInfoScrollView::Rewards RewardsOf(const FreeSceneData& scene,
                                                 const MainStoryQuestMasterData& quest) {
    const auto master = MasterDataAccessor::instance();
    QuestMenuBattleInfoScrollView::Rewards icons;
    // Takes any arguments, because the three kinds of reward are built from different ones:
    // first-clear rewards also pass whether the scene is cleared, and challenges pass their index
    // and whether they are met.
    const auto add = [&](const auto&... what) {
        icons.push_back(std::make_shared<QuestRewardIcon::Data>(what...));
    };
    for (const auto& reward : master->GetQuestFirstRewardMasterData(quest.firstRewardId))
        add(*reward, scene.statusType == QuestStatusType::Clear);
    const auto challenges = master->GetBattleChallengeGroupMasterDatas(quest.battleChallengeGropupId);
    const auto& met = scene.battleChallengeStatusList;
    // Challenges and their states are matched by position. The list of states can be shorter, and
    // a missing one counts as not met: three challenges with the states {1, 0} give met, not met,
    // not met.
    for (size_t i = 0; i < challenges.size(); ++i)
        add(*challenges[i], int(i), i < met.size() && met[i] != 0);
    // Two steps: the quest names a set of groups, and each group names a table with the rewards
    // themselves.
    for (const auto& group : master->GetQuestRewardGroupMasterData(quest.rewardGroupId))
        for (const auto& reward : master->GetQuestRewardTableMasterData(group->rewardId))
            add(*reward);
    // Done last, so that one filter covers all three sources. Tutorial flags aren't shown to the
    // player as rewards.
    std::erase_if(icons, [](const auto& icon) { return icon->itemType == ItemType::TutorialFlag; });
    return icons;
}

}

void QuestMenuBattleInfoScrollView::SetDatas(Rows rows) {
    _datas = std::move(rows);
    ShowRows();
}

const TemplateOf<QuestRewardCellViewBase>&
QuestMenuBattleInfoScrollView::TemplateFor(const QuestRewardCellDataBase& row) const {
    // The row's actual type decides. A type that isn't tested here is drawn with the space cell,
    // so a new kind of row needs its own test in this function.
    if (dynamic_cast<const QuestRewardListCellData*>(&row)) return _rewardListCell;
    if (dynamic_cast<const QuestRewardTitleCellData*>(&row)) return _titleCell;
    if (dynamic_cast<const QuestChapterInfoCellData*>(&row)) return _chapterInfoCell;
    if (dynamic_cast<const QuestBattleChallengeCellData*>(&row)) return _battleChallengeCell;
    return _spaceCell;
}

void QuestMenuBattleInfoPopup::OnCreate() {
    SetAnswer(_okButton, Choice::Ok);
    for (const auto& button : {_cancelButton, _backgroundButton})
        button->AddClickEvent({this, &QuestMenuBattleInfoPopup::ClickToClose});
}

// Knows nothing about the battle, which is why it ignores its parameter. The list stays without
// rows until Setup is called.
void QuestMenuBattleInfoPopup::Initialize(const WindowInitDataBase&) {
    const auto texts = LocalizeManager::instance();
    _titleLabel->text = texts->GetLocalizedString("MainStoryMenu", "QUEST_BATTLE_POPUP_TITLE");
    _bodyLabel->text = texts->GetLocalizedString("MainStoryMenu", "QUEST_BATTLE_POPUP_BODY");
    InitializeButton(_okButton, {._tableName = "Menu", ._key = "OK", ._size = {0, 0}});
    const WindowButtonParameter close = {
        ._tableName = "Menu", ._key = "CANCEL", ._size = {0, 0}, ._cueName = "se_sys_menu_close"};
    InitializeButton(_cancelButton, close);
    InitializeButton(_backgroundButton, close);
}

// The scene must belong to a story quest in the master data, as both the challenges and the
// rewards are looked up through that quest.
void QuestMenuBattleInfoPopup::Setup(std::shared_ptr<FreeSceneData> scene) {
    const auto master = MasterDataAccessor::instance();
    const auto quest = master->GetMainQuestMaster(scene->questId);
    Rows rows;
    Add<QuestChapterInfoCellData>(rows).chapterData = scene;
    AddTitle(rows, "BATTLE_CHALLENGE_CONDITION", _spaceSize);
    const auto challenges = master->GetBattleChallengeGroupMasterDatas(quest->battleChallengeGropupId);
    const auto& met = scene->battleChallengeStatusList;
    for (size_t i = 0; i < challenges.size(); ++i) {
        auto& row = Add<QuestBattleChallengeCellData>(rows);
        // The same match by position as in RewardsOf, but the exact status is kept here instead of
        // only met or not met. A challenge without a saved status gets None.
        row.status = i < met.size() ? BattleChallengeStatus(met[i]) : BattleChallengeStatus::None;
        row.text = SystemUtility::GetBattleChallengeText(challenges[i]);
    }
    AddTitle(rows, "CLEAR_REWARD", _spaceSize);
    // Appends to the rows made so far, so it has to follow the title CLEAR_REWARD and come before
    // the rows are moved into the view.
    _scroll->AddRewards(rows, RewardsOf(*scene, *quest), QuestRewardListCellView::VIEW_ICON_NUM);
    _scroll->SetDatas(std::move(rows));
}

void QuestMenuBattleInfoPopup::OnController() {
    using Type = ControllerData::UICommonType;
    constexpr float step = 10;
    _controllerData = ControllerData::New(KeyGuideType::EventMarathonPopup, CONTROLLER_NAME);
    _controllerData->SetUICommonButton(Type::Decide, _okButton, &_okButton->object());
    _controllerData->SetUICommonButton(Type::Cancel, _cancelButton, &_cancelButton->object());
    // A negative step leads back towards the start of the list: from position 30, up asks for 20
    // and down for 40.
    _controllerData->SetUICommonAction(Type::UpdateMoveUp, {this, [this] { _scroll->MoveScroll(-step); }});
    _controllerData->SetUICommonAction(Type::UpdateMoveDown, {this, [this] { _scroll->MoveScroll(step); }});
    _controllerData->SetFinished();
}

}
