#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct CharacterRelationshipChartMasterData;

// Somebody, a group around several of them, or what is between two.
class GalleryRelationshipChartScrollViewCell final : public Behaviour {
public:
    Ref<Image> _picture;
    Ref<Label> _label;
    // Behind the picture of somebody.
    Ref<SceneObject> _portrait;
    // Around a group, with its title in the same colour.
    Ref<Image> _frame, _title;
    Ref<Label> _title_label;

    void Show(const CharacterRelationshipChartMasterData& part, glm::vec2 place);

private:
    Latest slot_;
};

// Who is what to whom, as far as the player knows the story.
class GalleryRelationshipChart final : public Behaviour {
public:
    TemplateOf<GalleryRelationshipChartScrollViewCell> _cell_template;
    Ref<Rect> _content;
    // Nothing is known yet.
    Ref<SceneObject> _empty;
    glm::vec2 _place_size = {400, 330};

    void Show();
};

}
