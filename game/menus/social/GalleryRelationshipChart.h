#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct CharacterRelationshipChartMasterData;

// A part of the relationship chart: a character, a group of characters, or the relationship between two
// characters.
class GalleryRelationshipChartScrollViewCell final : public Behaviour {
public:
    Ref<Image> _picture;
    Ref<Label> _label;
    // Only the background behind a character's image. `_picture` shows the image itself.
    Ref<SceneObject> _portraitBackground;
    // The border around a group, and the plate behind the group's title. Both have the same colour.
    Ref<Image> _frame, _title;
    Ref<Label> _title_label;

    void Show(const CharacterRelationshipChartMasterData& part, glm::vec2 place);

private:
    LatestRequest pictureRequest_;
};

// The chart of relationships between the characters. Shows only what cleared quests of the story have
// revealed.
class GalleryRelationshipChart final : public Behaviour {
public:
    TemplateOf<GalleryRelationshipChartScrollViewCell> _cell_template;
    Ref<Rect> _content;
    // Shown while the chart is empty.
    Ref<SceneObject> _empty;
    glm::vec2 _place_size = {400, 330};

    void Show();
};

}
