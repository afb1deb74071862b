/*
 * Shows quests as cells of a list from which one is chosen. UpdateData fills a cell from its item
 * and marks the quest as seen, ChangeFocusCellEvent switches its look, and CellButtonEvent adds a
 * sound to the choice.
 */
#include "game/menus/quest/QuestListScrollView.h"

#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"

namespace solvane {

void QuestListScrollViewCell::UpdateData(const CustomScrollItem& item) {
    // The cast gives null for an item of another type. The cell then keeps its previous content,
    // and no quest is marked as seen.
    const auto quest = std::dynamic_pointer_cast<QuestListScrollItemData>(item);
    if (!quest) return log::Warning("QuestListScrollItemDataの変換に失敗しました。");
    _quest_text->text = quest->_quest_name;
    const auto game = GameDataAccessor::instance();
    const auto state = game->GetQuestStatusParameter(quest->_quest_id);
    const auto status = state ? QuestStatusType(state->status) : QuestStatusType::Unopened;
    _badge_image->SetActive(status == QuestStatusType::Unopened);
    _clear_badge_image->SetActive(status == QuestStatusType::Clear);
    if (auto& seen = game->badge->info) seen->quest_list.AddConfirmed(quest->_quest_id);
}

void QuestListScrollViewCell::ChangeFocusCellEvent(bool focused) {
    _select_button_image->SetActive(focused);
    _unselect_button_image->SetActive(!focused);
    // The focused cell loses its button, so the quest that is already chosen can't be clicked
    // again.
    _cell_button->object().SetActive(!focused);
    _quest_text->color = focused ? _select_text_color : _unselect_text_color;
}

void QuestListScrollView::CellButtonEvent(int index) {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    ChoiceScrollView::CellButtonEvent(index);
}

}
