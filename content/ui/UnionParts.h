#pragma once

#include "content/ui/Widgets.h"

// Parts that the pages and windows of the union decisive battle share.
namespace solvane::parts {

// A text from the table of the union battle event.
inline Label& UnionText(ui::Parent parent, const char* key, ui::TextLook look = {}) {
    auto& text = ui::Text(parent, key, "", look);
    Localised(text, "UnionStruggleThemeSystem", key);
    return text;
}
inline Label& UnionCaption(ui::Parent parent, const char* key) {
    auto& caption = UnionText(parent, key, {.size = theme.small, .color = theme.faint});
    caption.wrap = false;
    return caption;
}
// An image whose picture is loaded later.
inline Image* UnionPicture(ui::Parent parent, const char* name, glm::vec2 size,
                           PictureFit fit = PictureFit::Whole) {
    auto& image = ui::Picture(parent, name, size);
    image.color = Color(1);
    image.fit = fit;
    image.hittable = false;
    return &image;
}
inline CustomButton& UnionButton(ui::Parent parent, const char* key, ui::ButtonKind kind, glm::vec2 size) {
    auto& button = ui::PushButton<CustomButton>(parent, key, "", kind, size);
    Localised(*button.object().GetInChildren<Label>(), "UnionStruggleThemeSystem", key);
    return button;
}
// A small pill-shaped badge with a text.
inline SceneObject& UnionMark(ui::Parent parent, const char* key, Color color, glm::vec2 size = {150, 40}) {
    auto& mark = ui::Panel(parent, key, size);
    mark.color = color;
    mark.radius = size.y / 2;
    mark.shadow.a = 0;
    mark.hittable = false;
    auto& word = UnionText(mark, key,
                           {.size = theme.tiny,
                            .color = ui::TextColorOn(color),
                            .weight = FontWeight::Bold,
                            .horizontal = Align::Middle});
    word.wrap = false;
    return mark.object();
}

}
