/*
 * Draws the relationship chart from those parts of the master data that cleared quests reveal. The
 * chart's Show discards the old cells and creates a new one for each known part. Each cell places
 * itself on the grid and sets its texts, colours and picture by the type of its part. The chart
 * then sizes its content to enclose all parts and shrinks it to fit the view.
 */
#include "game/menus/social/GalleryRelationshipChart.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

using Part = CharacterRelationshipChartMasterData;
using DisplayType = RelationshipChartDisplayType;

// Returns the size of a part in cells of the chart's grid. Only a group covers more than one cell.
static glm::vec2 SizeOf(const Part& part) {
    return part.display_type == DisplayType::Group ? glm::vec2(part.image_scale_x, part.image_scale_y)
                                                   : glm::vec2(1);
}

// Returns the parts that cleared quests have revealed. Groups come first, so that they are drawn behind their
// members.
static std::vector<MasterRow<Part>> KnownParts() {
    std::vector<MasterRow<Part>> groups, others;
    for (const QuestStatusParameter& quest : GameDataAccessor::instance()->system->quest_status)
        if (quest.status == int(QuestStatusType::Clear))
            for (const auto& part :
                 MasterDataAccessor::instance()->GetCharacterRelationshipChartMaster(quest.questId))
                (part->display_type == DisplayType::Group ? groups : others).push_back(part);
    std::ranges::move(others, std::back_inserter(groups));
    return groups;
}

void GalleryRelationshipChart::Show() {
    const auto parts = KnownParts();
    for (const auto& cell : _content->object().Children())
        SceneObject::Remove(cell.Get());
    glm::vec2 end = {};
    for (const auto& part : parts) {
        const glm::vec2 place = {part->index_x - 1, part->index_y - 1};
        // Track the far corner of the area in use. A group at index (2, 1) that covers 2 by 3
        // cells has its place at (1, 0) and ends at (3, 3), which makes the content 1200 by 990
        // with the default place size.
        end = glm::max(end, place + SizeOf(*part));
        _cell_template.Instantiate(_content->object()).Show(*part, _place_size);
    }
    _content->size = end * _place_size;
    // The content only ever shrinks. A view of 900 by 990 around content of 1200 by 990 gives a
    // scale of 0.75 on both axes, so that proportions are kept. The lower bound of 1 avoids a
    // division by zero when the chart is empty.
    const glm::vec2 fit = Rect::Of(object())->ActualSize() / glm::max(_content->size, glm::vec2(1));
    _content->transform().SetLocalScale(glm::vec3(std::min({1.0f, fit.x, fit.y})));
    _empty->SetActive(parts.empty());
}

// `part.index_x` and `part.index_y` select a cell of the grid, counting from 1 at its upper left corner. For
// a group, this is the group's upper left cell.
void GalleryRelationshipChartScrollViewCell::Show(const Part& part, glm::vec2 place) {
    const bool is_group = part.display_type == DisplayType::Group;
    const glm::vec2 scale = {part.image_scale_x, part.image_scale_y};
    // Rows count downwards, but positions grow upwards from the upper left anchor, so y is
    // negated. Index (3, 2) gives (2, -1), which is (800, -330) for a place of 400 by 330.
    const glm::vec2 index = {part.index_x - 1, 1 - part.index_y};
    Rect& rect = object().GetRequired<Rect>();
    rect.AnchorAt({0, 1}, {0, 1}, index * place + glm::vec2(part.offset_x, part.offset_y)).size =
        place * SizeOf(part);
    _portraitBackground->SetActive(part.display_type == DisplayType::Character);
    _frame->object().SetActive(is_group);
    _frame->color = _title->color = ParseColor(part.group_frame_color_code);
    _title_label->color = ParseColor(part.group_title_color_code);
    (is_group ? _title_label : _label)->text =
        LocalizeManager::instance()->GetLocalizedString("CharacterRelationshipChart", part.text_id);
    _label->horizontal = part.text_alignment == RelationshipChartAlignment::Left    ? Align::Start
                         : part.text_alignment == RelationshipChartAlignment::Right ? Align::End
                                                                                    : Align::Middle;
    (is_group ? _title->rect() : _label->rect()).position +=
        glm::vec2(part.text_offset_x, part.text_offset_y);
    // A group's scale already went into the size of its cell, so scaling its picture too would
    // apply it twice. Other parts keep a cell of one place and scale the picture instead.
    _picture->transform().SetLocalScale({is_group ? glm::vec2(1) : scale, 1});
    ShowPicture(pictureRequest_, part.texture_addressable_name, _picture, {}).Forget();
}

}
