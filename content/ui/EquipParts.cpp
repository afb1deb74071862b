/*
 * Builds the widgets that show pieces of equipment in lists and panels, and stores references to
 * them in components that are filled with data later. EquipHeads, EquipRowLook and EquipCardLook
 * first add an EquipMenuSelectEquipBaseInfo, then pass it to EquipWords, MemoryCard and
 * EquipBonuses, and each of these sets some of its fields. The small helpers for level, stars and
 * ability level are shared by the row and the card, so a change to them shows in both.
 */
#include "content/ui/EquipParts.h"

#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/menus/equipment/EquipMenuSelectEquipBaseInfo.h"
#include "game/menus/equipment/EquipReleaseNum.h"
#include "game/platform/GameDefine.h"
#include "game/ui/EventBonusBadge.h"
#include "game/ui/MemorySoulIcon.h"
#include "game/ui/SmallIcons.h"
#include "game/ui/SortFilterButtons.h"

namespace solvane::parts {
namespace {

// Adds both labels directly to `parent`, which should be a row: EquipHeads later looks for a
// LayoutGroup on the parent of the level's label.
void LevelText(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info) {
    ui::Text(parent, "Lv", "Lv", {.size = theme.tiny, .color = theme.faint});
    info._equipLevel = &ui::Text(parent, "Level", "", {.size = theme.body, .weight = FontWeight::Bold});
    ui::Sized(*info._equipLevel, {40, 40});
}

void AbilityLevel(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info) {
    info._equipExtraAbilityLevelIcon =
        &EquipPart<ExtraAbilityLevelIcon>(parent, "UI/Common/ExtraAbilityLevelIcon");
    ui::Sized(*info._equipExtraAbilityLevelIcon, {40, 40});
}

// A star for each limit break.
EquipReleaseNum& ReleaseStars(ui::Parent parent) {
    auto& row = ui::Row(parent, "Stars", {.spacing = 2, .fit = true});
    auto& stars = row.object().Add<EquipReleaseNum>();
    // Paints a glyph on a transparent ground, so that the four states of a star differ just in
    // sign and colour.
    const auto star = [](const char* color, const char* sign) {
        return Paint({.color = "#00000000", .textColor = color, .text = sign, .width = 48, .height = 48});
    };
    stars._noReleaseSprite = star("#6B7896", "☆");
    stars._releaseSprite = star("#F0B429", "★");
    stars._upgradeReleaseSprite = star("#4CC38A", "★");
    stars._allReleaseSprite = star("#FF8A5C", "★");
    // There is one picture for each possible limit break, added from left to right, so an index
    // into `_images` is also the star's place in the row.
    for (int i = 0; i < GameDefine::EQUIP_LIMIT_BREAK_MAX; ++i) {
        stars._images.push_back(&ui::Picture(row, "Star", {28, 28}));
        stars._images.back()->color = Color(1);
    }
    return stars;
}

}

Label& EquipCaption(ui::Parent parent, const char* key, float height) {
    auto& text = Line(parent, key, height, {.size = theme.small, .color = theme.faint});
    Localised(text, "Menu", key);
    ui::Sized(text, {-1, height});
    return text;
}

// `key` also serves as the object's name, with "Button" in its place if it is null; the label then
// stays empty. PushButton has to create a Label among the button's children, because the label is
// used right away.
CustomButton& EquipButton(ui::Parent parent, const char* key, glm::vec2 size, ui::ButtonKind kind) {
    auto& button = ui::PushButton<CustomButton>(parent, key ? key : "Button", "", kind, size);
    ui::Sized(button, size);
    Label& label = *button.object().GetInChildren<Label>();
    label.maxSize = theme.small;
    if (key) Localised(label, "Menu", key);
    TightGlyph(button);
    return button;
}

void EquipWords(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info) {
    auto& words = ui::Column(parent, "Words", {.spacing = 6, .stretch = true});
    // The two lines need 40 + 6 + 40 = 86 of the 88 units. The weight of 1 gives the column the
    // width that the other parts of the row leave over.
    ui::Sized(words, {-1, 88}, 1);
    info._equipName = &Line(words, "Name", 40, {.weight = FontWeight::Bold});
    auto& row = ui::Row(words, "State", {.spacing = 9});
    ui::Sized(row, {-1, 40});
    info._rarity = &ui::Picture(row, "Rarity", {64, 34});
    info._rarity->color = Color(1);
    info._rarity->fit = PictureFit::Whole;
    LevelText(row, info);
    info._equipReleaseNum = &ReleaseStars(row);
    AbilityLevel(row, info);
}

void MemoryCard(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info, glm::vec2 size, bool has_stars) {
    auto& icon = EquipPart<MemorySoulIcon>(parent, "UI/Common/MemorySoulIcon");
    const glm::vec2 own = Rect::Of(icon.object())->size;
    // The smaller ratio keeps the icon's proportions and keeps it inside `size`. For example, an
    // icon of 712 by 220 in a card of 356 by 220 gets min(0.5, 1) = 0.5. The template's own size
    // must not be zero, as it is the divisor.
    const float scale = std::min(size.x / own.x, size.y / own.y);
    icon.transform().SetLocalScale({scale, scale, 1});
    // The icon covers the cell, whose button is on the root. Pointers have to pass through the
    // icon to reach that button.
    icon.object().Add<CanvasGroup>().blocksPointers = false;
    info._memorySoulIcon = &icon;
    auto& plate = Shape(parent, "Plate", theme.dim, 12);
    // In a parent as high as `size`, the plate is 56 - 10 = 46 units high and lies at the lower
    // edge.
    Rect::Of(plate.object())->Fill(12, size.y - 56, 12, 10);
    auto& row = ui::Row(plate, "Row", {.spacing = 6, .padding = {8, 0}});
    LevelText(row, info);
    if (has_stars) info._equipReleaseNum = &ReleaseStars(row);
    ui::Spacer(row);
    AbilityLevel(row, info);
}

void EquipBonuses(ui::Parent parent, EquipMenuSelectEquipBaseInfo& info, float aside) {
    auto& row = ui::Row(parent, "Bonuses", {.spacing = 8, .along = Align::End});
    // The parent can be a layout itself, as in EquipRowLook. Without this, the layout would line
    // the badges up with its other items and override the anchor below.
    row.object().GetOrAdd<LayoutElement>().ignore = true;
    Rect::Of(row.object())->AnchorAt({1, 1}, {1, 1}, {-aside, -10}).size = {270, 36};
    // Each call appends two badges, so call this once for a component.
    for (int i = 0; i < 2; ++i)
        info._eventBonusBadges.push_back(&EquipPart<EventBonusBadge>(row, "UI/Common/EventBonusBadge"));
}

// Both heads are added to `rows`, one below the other, and neither is hidden here. Choosing the
// visible one is left to the user of the returned references.
std::pair<EquipMenuSelectEquipBaseInfo&, EquipMenuSelectEquipBaseInfo&> EquipHeads(LayoutGroup& rows) {
    const auto head = [&](const char* name, bool is_memory) -> EquipMenuSelectEquipBaseInfo& {
        auto& row = ui::Row(rows, name, {.spacing = 20});
        ui::Sized(row, {-1, 112});
        auto& info = row.object().Add<EquipMenuSelectEquipBaseInfo>();
        info._upText = false;
        if (is_memory) {
            auto& picture = ui::Area(row, "Picture");
            ui::Sized(picture, {168, 104});
            info._memorySoulIcon = &EquipPart<MemorySoulIcon>(picture, "UI/Common/MemorySoulIcon");
            info._memorySoulIcon->transform().SetLocalScale({0.57f, 0.57f, 1});
        } else {
            info._icon = &Icon(row, "Icon", 104);
        }
        EquipWords(row, info);
        EquipBonuses(row, info);
        // Let the text shrink, as the level and its maximum must fit into one line.
        info._equipLevel->wrap = false;
        info._equipLevel->autoSize = true;
        info._equipLevel->maxSize = theme.body;
        // Replaces the 40 by 40 units from LevelText, which are too narrow for a level with its
        // maximum.
        ui::Sized(*info._equipLevel, {80, 40});
        // The label's parent is the row "State" from EquipWords. Its five parts have four gaps, so
        // going from 9 to 6 wins back 12 units of width.
        info._equipLevel->object().Parent()->GetRequired<LayoutGroup>().spacing = 6;
        return info;
    };
    auto& normal = head("Normal", false);
    return {normal, head("Memory", true)};
}

std::vector<Ref<Label>> AbilityLines(LayoutGroup& rows) {
    std::vector<Ref<Label>> lines;
    for (int i = 0; i < GameDefine::EQUIP_EXTRA_ABILITY_MAX; ++i) {
        auto& text = ui::Text<CustomRichText>(rows, "Ability", "", {.size = theme.small});
        text.wrap = false;
        text.autoSize = true;
        text.maxSize = theme.small;
        ui::Sized(text, {-1, 34});
        lines.push_back(&text);
    }
    return lines;
}

void PlaceEquips(ItemListBase& list, const char* empty) {
    // Leave room for the cursor's frame around the first and last pieces.
    constexpr float room = 10;
    Rect::Of(list.object())
        ->Fill(equip_margin - room, 216 - room, equip_margin + equip_side + equip_gap - room, 184);
    // The padding undoes the enlargement for the pieces: the list starts at 64 - 10 = 54 units
    // from the left, and the first piece at 54 + 10 = 64. Change both together.
    list._scroller->padding = room;
    list._fromLeft = true;
    Localised(*list._empty->Get<Label>(), "Menu", empty);
}

SortFilterButtons& EquipOrder(ui::Parent parent) {
    auto& buttons = EquipPart<SortFilterButtons>(parent, "UI/Common/SortFilterButtons");
    // 64 + 600 + 40 = 704 units from the right edge is also where PlaceEquips ends the column of
    // pieces.
    Rect::Of(buttons.object())->AnchorAt({1, 1}, {1, 1}, {-equip_margin - equip_side - equip_gap, -120});
    return buttons;
}

// The background and the button are on the root itself. The contents are children, so they are
// drawn above the background, and the button covers the whole cell.
void EquipCellLook(ItemCellBase& cell, glm::vec2 size) {
    SceneObject& root = cell.object();
    SizedRoot(root, size);
    auto& back = root.Add<Image>();
    back.color = theme.raised;
    back.radius = theme.radius;
    cell._button = &root.Add<CustomButton>();
}

// `info` must be set before the calls that dereference it. The words take the spare width and push
// the worn icon to the right end; the badges keep 92 units away from the edge to leave it room.
void EquipRowLook(SceneObject& root, Ref<EquipMenuSelectEquipBaseInfo>& info, Ref<EquippedStyleIcon>& worn) {
    auto& row = ui::Row(root, "Row", {.spacing = 24, .padding = {20, 8}});
    info = &row.object().Add<EquipMenuSelectEquipBaseInfo>();
    info->_icon = &Icon(row, "Icon", 92);
    EquipWords(row, *info);
    EquipBonuses(row, *info, 92);
    worn = &EquipPart<EquippedStyleIcon>(row, "UI/Common/EquippedStyleIcon");
}

// The worn icon is a child of the root, added after the piece, and so is drawn above the card. The
// badges stay 72 units from the right edge, which leaves the corner to this icon.
void EquipCardLook(SceneObject& root, Ref<EquipMenuSelectEquipBaseInfo>& info, Ref<EquippedStyleIcon>& worn,
                   bool has_stars) {
    auto& piece = ui::Area(root, "Piece");
    info = &piece.object().Add<EquipMenuSelectEquipBaseInfo>();
    MemoryCard(piece, *info, equip_card, has_stars);
    EquipBonuses(piece, *info, 72);
    worn = &EquipPart<EquippedStyleIcon>(root, "UI/Common/EquippedStyleIcon");
    Rect::Of(worn->object())->AnchorAt({1, 1}, {1, 1}, {-12, -12});
}

void EquipMark(ItemCellBase& cell) {
    cell._chosenMark = &Shape(cell.object(), "Chosen", theme.chosen, theme.radius, 6).object();
}

}
