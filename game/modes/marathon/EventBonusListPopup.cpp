/*
 * Builds a popup with one icon per style or piece of equipment that earns bonuses in an event
 * quest. StartBonusList loads the text tables, creates the popup and waits for it to close.
 * Initialize turns the groups of effects into icon data, which looks up what the player owns, and
 * hands them to the list, whose cells draw them. Choosing a cell opens the item's detail popup on
 * top while this window is locked.
 */
#include "game/modes/marathon/EventBonusListPopup.h"

#include "engine/ui/Layout.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EventRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/PageCursor.h"
#include "game/menus/shop/ShopItemDetailPopup.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

using Target = EventSpecialEffectData::Target;

// All effects in `datas` belong to one target, which is read from the first, so the vector must
// not be empty. The parameter has been moved from by the time the body runs, hence `this->datas`.
EventSpecialEffectIconData::EventSpecialEffectIconData(std::vector<EventSpecialEffectData> datas)
    : datas(std::move(datas)) {
    const auto player = GameDataAccessor::instance();
    const EventSpecialEffectMasterData& row = *this->datas.front().eventSpecialEffectMasterData;
    if (Target(row.type) == Target::Style) {
        // A null style means that the player doesn't own it: `have` becomes false and `awaking`
        // stays 0.
        const auto* style = player->GetStyleParameter(row.targetId);
        have = style;
        if (style) awaking = style->awakening;
    } else {
        // The loop doesn't stop at the first match, because the player can own several copies.
        // Copies at levels 1 and 3 give 3.
        for (const EquipParameter& piece : player->system->equipments)
            if (piece.equip_id == row.targetId) {
                have = true;
                awaking = std::max<int>(awaking, piece.extra_ability_release_num);
            }
    }
}

// Sets the parts for styles and those for equipment on each call, so a cell that showed a style
// before can show equipment next without leftovers.
void EventBonusIconCell::Show(const EventSpecialEffectIconData& data) {
    const EventSpecialEffectMasterData& row = *data.datas.front().eventSpecialEffectMasterData;
    const bool is_style = Target(row.type) == Target::Style;
    _itemIcon->SetData(row.targetId, ItemType(row.type), 0, false);
    _cover->SetActive(!data.have);
    _extraAbilityLevelIcon->object().SetActive(!is_style);
    _extraAbilityLevelIcon->SetLevel(data.awaking);
    _styleInfoRoot->SetActive(is_style);
    _capUnlockIcon->SetActive(data.awaking > 0);
    _capUnlockLabel->text = std::to_string(data.awaking);
    // Null for equipment, which turns the rarity image off and leaves its sprite as it was.
    const auto style = is_style ? MasterDataAccessor::instance()->GetStyleMaster(row.targetId) : nullptr;
    _styleRareIcon->SetEnabled(bool(style));
    if (style)
        _styleRareIcon->sprite =
            UIManager::instance()->GetRaritySprite(style->rarity, UIManager::RarityIconType::Type01);
    SystemUtility::SetupEventBonusBadgesData(_eventBonusBadges, data.datas, data.awaking, true);
}

Task<> EventBonusListPopup::StartBonusList(Ref<SceneObject> inPopupParent, int inEventQuestId,
                                           QuestTypes inQuestType) {
    // The tables come first because Initialize looks up its description without waiting for a
    // load.
    for (const char* table : {"EventBonusListDesc", "ShopMenu", "StyleName", "StyleExplanation",
                              "CharacterName", "Equip_Name", "EquipExplanation"})
        co_await LocalizeManager::instance()->LoadStringTableAsync(table);
    const auto popup = co_await CreatePopup<EventBonusListPopup>(address, inPopupParent,
                                                                 std::pair(inEventQuestId, inQuestType));
    co_await popup->Ask();
}

void EventBonusListPopup::Initialize(const std::pair<int, QuestTypes>& quest) {
    CommonWindowInitData window;
    window._titleText = SystemUtility::GetMenuName("EVENT_BONUS_LIST");
    // The description is chosen by quest id: quest 12 reads the key EventBonusListDesc_12.
    window._bodyText = LocalizeManager::instance()->GetLocalizedString(
        "EventBonusListDesc", fmt::format("EventBonusListDesc_{}", quest.first));
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._key_guide_type = KeyGuideType::EventMarathonPopup;
    // The argument's type selects the overload of CommonWindow, which the using declaration in the
    // class keeps visible, so this isn't a recursion.
    Initialize(window);
    std::vector<EventSpecialEffectIconData> icons;
    for (auto& of_target : EventSpecialEffectData::FindAll(quest.first, quest.second))
        icons.emplace_back(std::move(of_target));
    // The handler can't wait for the detail popup, so it starts the task and lets it run on.
    _list->chosen = {this, [this](const EventSpecialEffectIconData& data) { ShowDetail(data).Forget(); }};
    // The rows must be set before the height is measured below.
    _list->Set(std::move(icons));
    // Request enough height for all rows. If the screen isn't tall enough, the layout shrinks the list.
    RecyclingList& rows = *_list->_scroller;
    // CellEnd takes the index of the last row, so 5 rows ask for cell 4. An empty list would ask
    // for cell -1 and is left at its old height.
    if (const int count = rows.NumberOfCells(); count > 0)
        rows.object().GetRequired<LayoutElement>().preferred.y = rows.CellEnd(count - 1);
}

void EventBonusListPopup::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West, {_list.Get(), &ItemListBase::OnSubmit});
}

void EventBonusListPopup::FinishOpen() {
    CommonWindow::FinishOpen();
    // With no items there is no cell for the cursor to go to.
    if (!_list->Items().empty()) object().GetRequired<PageCursor>().MoveTo(_list);
}

// Takes its own copy of the data, since the list's reference may be gone while this coroutine
// waits for the popup. `row` is reached through that copy.
Task<> EventBonusListPopup::ShowDetail(EventSpecialEffectIconData data) {
    // Held until the coroutine ends, so it covers the whole time that the detail popup is open.
    const auto lock = LockWindow();
    const EventSpecialEffectMasterData& row = *data.datas.front().eventSpecialEffectMasterData;
    const ShopItemDetailPopup::InitData item = {{.itemId = row.targetId, .remainCount = -1}, row.type};
    const auto popup =
        co_await CreatePopup<ShopItemDetailPopup>(ShopItemDetailPopup::address, object().Parent(), item);
    co_await popup->Ask();
}

}
