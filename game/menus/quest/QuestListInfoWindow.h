#pragma once

#include "game/menus/quest/QuestList.h"
#include "game/ui/CustomButton.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

class RewardItemScrollView;

// Describes the selected quest, with a button that brings the player to the quest's field.
class QuestListInfoWindow final : public Behaviour {
public:
    // Only one of the two is visible: the selected quest, or a message that there is none.
    Ref<SceneObject> _quest_info_content, _non_quest_toast;
    Ref<Label> _non_quest_toast_text;
    Ref<Label> _quest_name_text, _quest_period_text, _quest_info_text, _quest_destination_text;
    Ref<Label> _reward_item_text;
    Ref<RewardItemScrollView> _reward_item_scroll_view;
    Ref<CustomButton> _move_button;
    Ref<Label> _move_button_text;

    void Initialize();
    void UpdateQuestInfo(const QuestListData& quest, ContractType type);
    // Says why a list is empty.
    void DisplayNonQuestContent(ContractType type);
    // The position of a story quest as text: chapter, episode and number.
    static std::string GetPeriodText(int quest_id);
};

}
