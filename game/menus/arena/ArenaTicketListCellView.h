#pragma once

#include "game/data/ArenaTicketCellData.h"
#include "game/ui/ItemList.h"

namespace solvane {

class EnemyIcon;

// An arena ticket: its grade, whom one fights, and its marks. In a list, or by itself.
class ArenaTicketListCellView final : public ItemCell<ArenaTicketCellData> {
public:
    // All but its frame.
    Ref<SceneObject> _content;
    Ref<Image> _gradeImage;
    Ref<Label> _gradeLabel;
    // Of the badge, by the grade.
    std::vector<Color> _gradeColors;
    // The player has made, won or shares it; and over those that can't be shared.
    Ref<SceneObject> _createImage, _clearImage, _shareObject, _mask;
    std::vector<Ref<EnemyIcon>> _enemyIcons;

    void Show(const ArenaTicketCellData& data) override;
    // By itself, where nobody presses it. It may be empty.
    void SetData(const std::optional<ArenaTicketCellData>& data);
};

}
