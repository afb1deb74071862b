#pragma once

#include "game/data/EventSpecialEffectData.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EventBonusBadge;
class ExtraAbilityLevelIcon;
class ItemIcon;

// A character's style or a piece of equipment that has bonuses in an event.
struct EventSpecialEffectIconData {
    explicit EventSpecialEffectIconData(std::vector<EventSpecialEffectData> datas);

    std::vector<EventSpecialEffectData> datas;
    // Whether the player owns the item.
    bool have = false;
    // For a style, how often the player has awakened the style. For equipment, the highest level of extra
    // abilities among the player's copies of this piece.
    int awaking = 0;
};

class EventBonusIconCell final : public ItemCell<EventSpecialEffectIconData> {
public:
    Ref<ItemIcon> _itemIcon;
    // Covers items that the player doesn't own.
    Ref<SceneObject> _cover;
    std::vector<Ref<EventBonusBadge>> _eventBonusBadges;
    // Shown only in cells for equipment.
    Ref<ExtraAbilityLevelIcon> _extraAbilityLevelIcon;
    // Shown only in cells for a character's style.
    Ref<SceneObject> _styleInfoRoot, _capUnlockIcon;
    Ref<Label> _capUnlockLabel;
    Ref<Image> _styleRareIcon;

    void Show(const EventSpecialEffectIconData& data) override;
};

// Lists the styles and equipment that have bonuses in an event. Choosing one shows its details.
class EventBonusListPopup final : public CommonWindow {
public:
    static constexpr const char* address = "EventBonusListPopup";

    Ref<ItemList<EventSpecialEffectIconData>> _list;

    // Shows the list until the player has closed it. `inEventQuestId` is the id of an event's quest, or in
    // co-op the id of a group of quests.
    static Task<> StartBonusList(Ref<SceneObject> inPopupParent, int inEventQuestId, QuestTypes inQuestType);
    using CommonWindow::Initialize;
    void Initialize(const std::pair<int, QuestTypes>& quest);

protected:
    void SetupController(ControllerData& data) override;
    void FinishOpen() override;

private:
    Task<> ShowDetail(EventSpecialEffectIconData data);
};

}
