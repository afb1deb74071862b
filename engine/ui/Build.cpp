/*
 * Builds interface objects by adding children below a parent, giving them components and taking
 * colours and sizes from the theme. New objects start either as an Area, which covers its parent,
 * or through the file's own Sized, which gives them a fixed size; the larger controls are then put
 * together from Fill, Picture and Text. Since children are drawn after their parent and in sibling
 * order, the order of the calls decides what lies in front. Nothing is kept here between calls:
 * the results are references into the object tree.
 */
#include "engine/ui/Build.h"

namespace engine::ui {

Rect& Area(Parent parent, std::string name) {
    return parent.object.AddChild(std::move(name)).Add<Rect>().Fill();
}

Canvas& Screen(SceneObject& object, int sortingOrder) {
    // A Rect that is already there keeps its placement. One has to exist before the Canvas is
    // added, because Canvas::OnCreate requires it.
    if (!Rect::Of(object)) object.Add<Rect>().Fill();
    auto& canvas = object.Add<Canvas>();
    canvas.sortingOrder = sortingOrder;
    return canvas;
}

Canvas& Screen(Scene& scene, std::string name, int sortingOrder) {
    return Screen(scene.Add(std::move(name)), sortingOrder);
}

// Makes a new child, unlike the public Sized below, which sets the layout wishes of an existing
// part.
static Rect& Sized(Parent parent, std::string name, glm::vec2 size) {
    Rect& rect = parent.object.AddChild(std::move(name)).Add<Rect>();
    rect.size = size;
    return rect;
}

Image& Fill(Parent parent, std::string name, Color color) {
    auto& image = Area(parent, std::move(name)).object().Add<Image>();
    image.color = color;
    return image;
}

Image& Panel(Parent parent, std::string name, glm::vec2 size) {
    auto& image = Sized(parent, std::move(name), size).object().Add<Image>();
    image.color = theme.surface;
    image.radius = theme.radius * 1.5f;
    image.shadow = {0, 0, 0, 0.45f};
    image.shadowBlur = 48;
    return image;
}

Image& Picture(Parent parent, std::string name, glm::vec2 size, Sprite sprite) {
    auto& image = Sized(parent, std::move(name), size).object().Add<Image>();
    image.sprite = std::move(sprite);
    image.radius = theme.radius / 2;
    // Without a sprite a plain raised box stands in for the picture. Gauge and Field build on this
    // and put their own colour over it.
    if (!image.sprite) image.color = theme.raised;
    return image;
}

static LayoutGroup& Group(Parent parent, std::string name, Flow flow, const GroupLook& look) {
    Rect& rect = Area(parent, std::move(name));
    auto& group = rect.object().Add<LayoutGroup>();
    group.flow = flow;
    group.spacing = look.spacing;
    group.padding = look.padding;
    group.along = look.along;
    group.across = look.across;
    group.stretch = look.stretch;
    if (look.fit) {
        // Area has stretched the group over its parent. A group that fits its contents is tied to
        // the parent's centre instead, as its size now comes from its children.
        rect.AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0});
        group.fitWidth = group.fitHeight = true;
    }
    if (look.grow > 0) rect.object().Add<LayoutElement>().grow = look.grow;
    return group;
}

LayoutGroup& Row(Parent parent, std::string name, GroupLook look) {
    return Group(parent, std::move(name), Flow::Row, look);
}

LayoutGroup& Column(Parent parent, std::string name, GroupLook look) {
    return Group(parent, std::move(name), Flow::Column, look);
}

LayoutGroup& Grid(Parent parent, std::string name, glm::vec2 cell, GroupLook look) {
    auto& group = Group(parent, std::move(name), Flow::Grid, look);
    group.cellSize = cell;
    return group;
}

void Spacer(Parent parent) { Sized(parent, "Spacer", {0, 0}).object().Add<LayoutElement>().grow = 1; }

LayoutElement& Sized(const Behaviour& part, glm::vec2 size, float grow) {
    // Reuses the element that Group adds for `grow`, so that a part doesn't get two. The value is
    // overwritten, though: a Row made with a grow of 1 and passed here without one ends up with 0.
    auto found = part.object().Get<LayoutElement>();
    auto& element = found ? *found : part.object().Add<LayoutElement>();
    element.preferred = size;
    element.grow = grow;
    return element;
}

void SetText(Label& label, std::string text, const TextLook& look) {
    label.text = std::move(text);
    label.fontSize = look.size;
    label.color = look.color;
    label.weight = look.weight;
    label.horizontal = look.horizontal;
    // The smallest size that can be read on a phone.
    label.minSize = theme.tiny;
    // Texts let the pointer through to what lies behind them, such as the image of the button they
    // caption.
    label.hittable = false;
}

Color TextColorOn(Color ground, float contrast) {
    // White stays when its contrast is exactly the one asked for; only a lower one switches to the
    // dark text.
    return Contrast(theme.textOnAction, ground) < contrast ? theme.textOnLight : theme.textOnAction;
}

Label& AddButtonGraphics(SceneObject& object, std::string text, ButtonKind kind, glm::vec2 size) {
    // Indexed by ButtonKind, so the entries must keep the order of that enum, and a new kind needs
    // its entry here.
    static constexpr Color Theme::* colors[] = {&Theme::raised, &Theme::action, &Theme::alert,
                                                &Theme::raised};
    auto found = Rect::Of(object);
    Rect& rect = found ? *found : object.Add<Rect>();
    // Replaces any earlier placement, such as the stretched one that PushButton gets from Area.
    rect.AnchorAt({0.5f, 0.5f}, {0.5f, 0.5f}, {0, 0}).size = size;
    auto& image = object.Add<Image>();
    image.color = theme.*colors[size_t(kind)];
    if (kind == ButtonKind::Quiet) image.color.a = 0.01f;
    // At most half the height: 80 high gives 18 with the theme's radius, 30 high gives 15.
    image.radius = std::min(theme.radius, size.y / 2);
    auto& label =
        Text(object, "Label", std::move(text), {.weight = FontWeight::Bold, .horizontal = Align::Middle});
    label.color = kind == ButtonKind::Quiet ? theme.faint : theme.textOnAction;
    // Together with the minimum that SetText has set, this lets the caption range from 22 to 30
    // with the theme's sizes.
    label.autoSize = true;
    label.maxSize = theme.body;
    // The margins leave the caption 374 x 72 of a button of the default 406 x 80.
    Rect::Of(label.object())->Fill(16, 4, 16, 4);
    return label;
}

// The track has a radius of half its height, which makes round ends. A knob of 44 in a height of
// 56 leaves 6 above and below, the same distance that it keeps from its end of the track. The lit
// track carries a knob of its own, so both appear and vanish together.
Toggle& Switch(Parent parent, std::string name, bool on) {
    Rect& rect = Sized(parent, std::move(name), {104, 56});
    auto& track = rect.object().Add<Image>();
    track.color = theme.line;
    track.radius = 28;
    auto& lit = Fill(rect, "On", theme.chosen);
    lit.radius = 28;
    lit.hittable = false;
    auto& knobOff =
        Sized(rect, "Knob", {44, 44}).AnchorAt({0, 0.5f}, {0, 0.5f}, {6, 0}).object().Add<Image>();
    auto& knobOn = Sized(lit, "Knob", {44, 44}).AnchorAt({1, 0.5f}, {1, 0.5f}, {-6, 0}).object().Add<Image>();
    for (Image* knob : {&knobOff, &knobOn}) {
        knob->radius = 22;
        knob->color = theme.text;
        knob->hittable = false;
    }
    knobOff.color = theme.faint;
    knobOn.color = theme.textOnLight;
    // The knob for "off" lies behind the lit track, which hides it while the switch is on.
    knobOff.object().SetSiblingIndex(0);
    auto& toggle = rect.object().Add<Toggle>();
    toggle.mark = &lit.object();
    toggle.SetOn(on, false);
    return toggle;
}

Slider& Slide(Parent parent, std::string name, float lowest, float highest, float width) {
    Rect& rect = Sized(parent, std::move(name), {width, 56});
    // A transparent image, so that the slider reacts to the pointer over its whole height.
    rect.object().Add<Image>().color = {0, 0, 0, 0};
    auto& track = Fill(rect, "Track", theme.line);
    Rect::Of(track.object())->Fill(0, 23, 0, 23);
    auto& fill = Fill(track, "Fill", theme.accent);
    // Fill and handle are children of the track, so their positions are relative to its width,
    // which is the slider's whole width.
    auto& handle = Sized(track, "Handle", {40, 40}).object().Add<Image>();
    for (Image* part : {&track, &fill, &handle}) {
        part->radius = 20;
        part->hittable = false;
    }
    handle.shadow = {0, 0, 0, 0.4f};
    auto& slider = rect.object().Add<Slider>();
    slider.lowest = lowest;
    slider.highest = highest;
    slider.target = &handle;
    slider.fill = Rect::Of(fill.object());
    slider.handle = Rect::Of(handle.object());
    // Comes after the range and the moving parts are set, so that the first value meets a complete
    // slider.
    slider.SetValue(lowest, false);
    return slider;
}

TextInput& Field(Parent parent, std::string name, std::string placeholder, float width) {
    Rect& rect = Sized(parent, std::move(name), {width, theme.buttonHeight});
    auto& image = rect.object().Add<Image>();
    image.color = theme.background;
    image.radius = theme.radius;
    auto& edge = Fill(rect, "Edge", theme.line);
    edge.radius = theme.radius;
    edge.border = 2;
    edge.hittable = false;
    Rect& line = Area(rect, "Line").Fill(24, 0, 24, 0);
    // Add the highlight of selected text, which lies behind the text, and the caret, which lies in front of
    // it.
    auto along = [&](const char* part, Color color) {
        auto& image = Picture(line, part, {3, theme.body * 1.4f});
        image.color = color;
        image.radius = 0;
        image.hittable = false;
        return &Rect::Of(image.object())->AnchorAt({0, 0.5f}, {0, 0.5f}, {0, 0});
    };
    auto& input = rect.object().Add<TextInput>();
    // The next four parts must be created in this order, as later siblings are drawn in front:
    // mark, text, placeholder, caret.
    input.mark = along("Mark", theme.action);
    input.label = &Text(line, "Text", "");
    input.placeholder = &Text(line, "Placeholder", std::move(placeholder), {.color = theme.faint});
    input.caret = along("Caret", theme.text);
    // Both texts stay on one line and are cut where it ends, as the field has a fixed height.
    for (auto& text : {input.label, input.placeholder}) {
        text->wrap = false;
        text->overflow = Overflow::Cut;
    }
    return input;
}

Image& Gauge(Parent parent, std::string name, glm::vec2 size, Color color) {
    auto& track = Picture(parent, std::move(name), size);
    track.color = theme.line;
    track.radius = size.y / 2;
    auto& fill = Fill(track, "Fill", color);
    fill.radius = size.y / 2;
    fill.fill = FillKind::FromLeft;
    // The filled part is returned, not the track, so that the caller can set `fillAmount`
    // directly. The gauge as a whole is its parent object.
    return fill;
}

static ScrollView& EmptyScroll(Parent parent, std::string name, bool horizontal) {
    Rect& rect = Area(parent, std::move(name));
    // A transparent image, which receives drags that begin between the rows.
    rect.object().Add<Image>().color = {0, 0, 0, 0};
    // Cuts the content off at the edges of the view, for drawing as well as for pointer hits.
    rect.object().Add<Mask>();
    auto& view = rect.object().Add<ScrollView>();
    view.horizontal = horizontal;
    view.vertical = !horizontal;
    // Starts as a point at the upper left corner. The next statement stretches it across the
    // scrolling direction: a vertical view gets anchors from 0 to 1 in x, so its content is as
    // wide as the view, while a horizontal one gets them in y.
    Rect& content = Sized(rect, "Content", {0, 0}).AnchorAt({0, 1}, {0, 1}, {0, 0});
    (horizontal ? content.anchorMin.y : content.anchorMax.x) = horizontal ? 0 : 1;
    view.content = &content;
    return view;
}

ScrollView& Scroll(Parent parent, std::string name, bool horizontal) {
    ScrollView& view = EmptyScroll(parent, std::move(name), horizontal);
    // The group makes the content grow with its children along the scrolling direction; the other
    // side already follows the view.
    auto& group = view.content->object().Add<LayoutGroup>();
    group.flow = horizontal ? Flow::Row : Flow::Column;
    group.spacing = theme.gap;
    (horizontal ? group.fitWidth : group.fitHeight) = true;
    return view;
}

RecyclingList& List(Parent parent, std::string name, float spacing, bool horizontal) {
    // The content gets no LayoutGroup here, unlike in Scroll; the list sits on the same object as
    // the ScrollView.
    auto& list = EmptyScroll(parent, std::move(name), horizontal).object().Add<RecyclingList>();
    list.spacing = spacing;
    return list;
}

}
