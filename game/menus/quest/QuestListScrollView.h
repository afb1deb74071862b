#pragma once

#include "game/ui/ChoiceScrollView.h"
#include "game/ui/CustomRichText.h"

namespace solvane {

struct QuestListScrollItemData final : CustomScrollItemData {
    int _quest_id = 0;
    std::string _quest_name;
};

// A quest by its name. Whoever has seen it there knows it: it no longer counts as new in the home's menu.
class QuestListScrollViewCell final : public CustomScrollViewCell {
public:
    Ref<CustomRichText> _quest_text;
    Ref<SceneObject> _badge_image, _clear_badge_image;
    Ref<SceneObject> _select_button_image, _unselect_button_image;
    Color _select_text_color = {1, 1, 1, 1}, _unselect_text_color = {1, 1, 1, 1};

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override;

protected:
    void OnCreate() override { ChangeFocusCellEvent(false); }
};

// The quests of a menu, one of which is chosen.
class QuestListScrollView final : public ChoiceScrollView {
protected:
    void CellButtonEvent(int index) override;
};

}
