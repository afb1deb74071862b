/*
 * Runs the lobby's first page for the quest group selected in the temporary game data. A group
 * with `coopType` 1 holds permanent quests; other groups count as events and also get the time,
 * the missions and the bonus list. Load fills the page from the master data, and OnShown then adds
 * the banners and reports a lost room. The play buttons store the number of players in the scene
 * and lead to the stage selection, while the shop and the missions open as menus over the lobby,
 * after which the points are read again.
 */
#include "game/multiplayer/lobby/MenuTopMain.h"

#include "game/core/MenuScene.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/rewards/MissionMenuScene.h"
#include "game/menus/shop/ShopMenuScene.h"
#include "game/modes/marathon/EventBonusListPopup.h"
#include "game/multiplayer/lobby/StageRewards.h"
#include "game/multiplayer/lobby/StageSelectMain.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/IconAddresses.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/EventBannerListCtrl.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void MenuTopMain::OnCreate() {
    // The later pages treat a `PlayerMax` of 1 as playing alone: CreateTeamMain then hides the
    // room's number, the password and the ready button.
    solo_play_button->AddClickEvent({this, [this] { Choose(1); }});
    multi_play_button->AddClickEvent({this, [this] { Choose(MultiManager::PLAYER_MAX); }});
    shop_button->AddClickEvent({this, [this] { RunExclusive([this] { return OpenShop(); }); }});
    bonus_button->AddClickEvent({this, [this] { RunExclusive([this] { return ShowBonuses(); }); }});
    challenge_button->AddClickEvent({this, [this] {
                                         RunExclusive([this] {
                                             return Open(MenuScene::Mission,
                                                         std::make_shared<MissionMenuSceneInitParameter>(
                                                             MissionMenuScene::MissionType::Limited));
                                         });
                                     }});
}

void MenuTopMain::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    event_banner_list_ctrl->SetController(data, Type::LeftStickPress, Type::ChangeTabLeft,
                                          Type::ChangeTabRight);
    data.SetUICommonButton(Type::Decide, multi_play_button);
    // Load shows this button only for events. Without the check, the North button would be
    // assigned to a hidden button on a page of permanent quests.
    if (bonus_button->object().ActiveSelf())
        data.SetUICommonButton(Type::North, bonus_button, &bonus_button->object());
}

void MenuTopMain::Choose(int player_max) {
    // Set this before leaving the page. GoTo ends the page, and MultiCoopScene::Play then opens
    // the stage selection, which belongs to the same scene.
    scene->PlayerMax = player_max;
    GoTo(scene->stage_select_main);
}

Task<> MenuTopMain::Open(MenuScene menu, MenuSceneInitParameterPtr parameter) {
    co_await scene->ShowMenuModal(menu, std::move(parameter));
    // The player may have spent points in `menu`.
    ShowPoints();
}

// Events have a shop of their own. For permanent quests, this opens the shop where players pay with points.
Task<> MenuTopMain::OpenShop() {
    using Shop = ShopMenuScene::ShopType;
    const auto group = MasterDataAccessor::instance()->GetMultiCoopQuestGroupMasterData(
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id);
    // If the group isn't found, the shop for points opens.
    const bool is_event = group && group->coopType != 1;
    return Open(MenuScene::Shop,
                std::make_shared<ShopMenuSceneInitParameter>(is_event ? Shop::Event : Shop::Point));
}

Task<bool> MenuTopMain::Load() {
    co_await Prepare(KeyGuideType::MultiPlayMenuMenuTop, {"Multiplay", "Menu"}, "LABEL_MULTI_COOP");
    const int group_id = GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id;
    const auto group = MasterDataAccessor::instance()->GetMultiCoopQuestGroupMasterData(group_id);
    // Without a group, the page still opens, with the contents it had before. A result of false
    // would make Stay skip the page and return PreviousPage, which is null here, so the player
    // would leave the lobby for the Home scene.
    if (!group) co_return true;
    const bool is_event = group->coopType != 1;
    // Call this for permanent quests too, as it also decides whether the play buttons are visible.
    ShowTime(is_event);
    challenge_button->object().SetActive(is_event);
    bonus_button->object().SetActive(is_event);
    ShowRewards();
    ShowPoints();
    // Pictures that are still missing are loaded again, as the last attempt may have failed.
    const auto show = [](const Ref<Image>& image, const std::string& key) {
        // Load doesn't wait for the pictures, because Stay blocks all input until Load has
        // finished.
        if (!image->sprite) ShowPicture({}, key, image).Forget();
    };
    constexpr const char* folder = "Assets/2D/Texture/Multiplay";
    show(shop_point_item_icon, SystemUtility::GetItemIconAddressName(group->itemId, ItemType::Event));
    show(top_image, fmt::format("{}/CharaImage/{}.png", folder, group->imageId));
    show(appeal_image, fmt::format("{}/AppealImage/{}.png", folder, group->appealId));
    co_return true;
}

void MenuTopMain::OnShown() {
    const auto follow = [this](const BannerMasterData& banner) {
        // FollowBanner takes the id by value, so its coroutine doesn't need `banner` after it has
        // been called.
        RunExclusive([&] { return FollowBanner(banner.transition_value); });
    };
    event_banner_list_ctrl->Initialize(GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id,
                                       {this, follow});
    // The room may have closed while the player was looking at the battle's result.
    if (MultiManager::instance()->IsSessionLost()) RunExclusive([this] { return TellRoomLost(); });
}

Task<> MenuTopMain::FollowBanner(int gacha_id) {
    // Turns the callback of the banner list into a task that can be awaited. The callback holds
    // its own copy, which shares the result with `followed`. The task ends only when the callback
    // is called.
    const TaskSource<> followed;
    event_banner_list_ctrl->ExecuteBannerAction(
        [followed] { followed.SetResult(); },
        GachaMenuSceneParameter{.next_scene = SceneManager::Scene::MULTI_COOP, .gacha_id = gacha_id});
    co_await followed.task();
}

Task<> MenuTopMain::ShowBonuses() {
    return EventBonusListPopup::StartBonusList(
        _popups, GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id, QuestTypes::Multi);
}

// Shows how many the player has of the group's item, whose icon Load displays. Load calls this,
// and so does Open after a menu has closed.
void MenuTopMain::ShowPoints() {
    const auto group = MasterDataAccessor::instance()->GetMultiCoopQuestGroupMasterData(
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id);
    if (group)
        shop_point_text->text =
            LocalizeManager::instance()->ToStringInteger(SystemUtility::GetItemNum(group->itemId));
}

void MenuTopMain::ShowRewards() {
    const auto master = MasterDataAccessor::instance();
    // Gathers the ranks of all stages of the group in one list, stage by stage. Two stages with
    // three ranks each give six rows; stages that share a rank group add its rows once for each
    // stage.
    MasterRows<MultiCoopRankMasterData> ranks;
    for (auto quest : master->GetMultiCoopQuestMasterDataGroup(
             GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id))
        for (auto rank : master->GetMultiCoopRankMasterDatas(quest->rankGroupId))
            ranks.push_back(rank);
    rewards->SetQuestRewardItemCell(0, ranks, false);
}

// `is_shown` affects only the label. The play buttons depend on the schedule alone, and a group
// without a schedule is open without limit.
void MenuTopMain::ShowTime(bool is_shown) {
    const auto data = GameDataAccessor::instance();
    const auto schedule = MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(
        data->temp->selected_multi_coop_quest_group_id);
    const int64_t end = schedule ? ReadEpoch(schedule->closeDate) : 0;
    // The closing time itself still counts as open: with an end of 1000, the event is open at 1000
    // and closed at 1001. The 0 for a missing schedule is never compared.
    const bool event_open = !schedule || end >= data->system->GetNowTime();
    solo_play_button->object().SetActive(event_open);
    multi_play_button->object().SetActive(event_open);
    time_text->object().SetActive(is_shown);
    time_text->text = event_open ? "" : SystemUtility::GetMenuName("STATUS_CODE_20001");
    // A closed event keeps the message set above, and a group without a schedule keeps an empty
    // label.
    if (!event_open || !schedule) return;
    const DateTime day = SystemUtility::ConvertUnixTimeToLocalTime(end);
    time_text->text = fmt::format("{} {}", LocalizeManager::instance()->ToStringDateTime(day),
                                  SystemUtility::GetMenuName("TIME_TO"));
}

}
