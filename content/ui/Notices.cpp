/*
 * Builds the banners that appear at the upper edge of the screen, with shared parts for other
 * notices and the quest notice itself. A builder adds its component first, then calls NoticeLook
 * for plate, place and animation, and puts its texts into the column that it returns.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"

using namespace solvane;

// The banner slides in, stays long enough to be read, and slides out.
static SheetPtr BannerSheet(float seconds) {
    // The way in and the way out take 0.3 s each, so the time must be more than 0.6 s to keep the
    // keys in order. With 5 seconds, the banner rests from 0.3 s to 4.7 s.
    const float end = seconds - 0.3f;
    auto sheet = std::make_shared<AnimationSheet>();
    sheet->seconds = seconds;
    sheet->tracks = {{"", Animated::MoveY, {{0, 160}, {0.3f, 0}, {end, 0}, {seconds, 160}}},
                     {"", Animated::Alpha, {{0, 0}, {0.3f, 1}, {end, 1}, {seconds, 0}}}};
    return sheet;
}

namespace solvane::parts {

LayoutGroup& NoticeLook(NoticeBanner& notice, float seconds) {
    SceneObject& root = notice.object();
    Rect& place = SizedRoot(root, {880, 132});
    // A builder that wants another height must set it after this call, as the quest notice does.
    place.AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -40});
    auto& plate = Shape(root, "Plate", theme.surface, theme.radius);
    plate.shadow = {0, 0, 0, 0.4f};
    root.Add<CanvasGroup>().blocksPointers = false;
    notice._animationPlayer = &AnimationPlayer(root, "In", BannerSheet(seconds));
    return ui::Column(root, "Rows", {.spacing = 4, .padding = {40, 16}, .stretch = true});
}

// Long texts shrink to stay on one line, whose height is 1.5 times the text size.
Label& NoticeText(ui::Parent parent, std::string name, ui::TextLook look) {
    auto& text = ui::Text(parent, std::move(name), "", look);
    text.wrap = false;
    text.autoSize = true;
    text.maxSize = look.size;
    ui::Sized(text, {-1, look.size * 1.5f});
    return text;
}

}

static const AuthoredTemplate questNotice("UI/QuestNotice", [](SceneObject& root) {
    auto& notice = root.Add<QuestNotice>();
    // Show this notice longer than other notices, so that the player has time to read the quest's goal.
    auto& rows = parts::NoticeLook(notice, 5);
    // Place the notice below the field's menu buttons, between the tasks and the map.
    Rect::Of(root)->position.y = -136;
    auto& row = ui::Row(rows, "Kind", {.spacing = 12});
    ui::Sized(row, {-1, 40});
    notice._quest_type_icon = &ui::Picture(row, "Icon", {36, 36});
    notice._quest_type_icon->color = Color(1);
    // The icons are painted at 72, twice the size at which they are shown, and the radius of 36
    // makes them round.
    notice._icon_main = Paint({.color = "#F0B429", .text = "主", .width = 72, .height = 72, .radius = 36});
    notice._icon_sub = Paint({.color = "#4CC38A", .text = "副", .width = 72, .height = 72, .radius = 36});
    auto kind = [&](const char* name, Color color) {
        auto& text = parts::NoticeText(row, name, {.size = theme.small, .color = color});
        // Both texts of this row grow equally and share the width beside the icon.
        text.object().GetRequired<LayoutElement>().grow = 1;
        return &text;
    };
    notice._quest_type_text = kind("Type", theme.faint);
    notice._quest_clear_text = kind("Clear", theme.good);
    notice._quest_name_text = &parts::NoticeText(rows, "Name", {.weight = FontWeight::Bold});
    notice._quest_goal_text = &parts::NoticeText(rows, "Goal", {.size = theme.small});
});
