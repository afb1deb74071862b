#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/StateAnimation.h"
#include "engine/ui/TextInput.h"

// Functions that build the interface of a template in few lines:
//
//     auto& window = ui::Panel(parent, "Window", {900, 600});
//     auto& rows = ui::Column(window, "Rows", {.padding = 32});
//     ui::Text(rows, "Title", "設定", {.size = theme.title, .weight = FontWeight::Bold});
//     auto& close = ui::PushButton(rows, "Close", "閉じる");
//
// All of them use the colours and sizes of the theme. They return a component, through which the new object
// can be reached.
namespace engine {

// The colours, font sizes and distances that all screens use.
struct Theme {
    Color background = ParseColor("#10141F");
    Color surface = ParseColor("#1B2233");
    Color raised = ParseColor("#28324A");
    Color line = ParseColor("#3A4663");
    Color text = ParseColor("#F2F5FB");
    Color faint = ParseColor("#9AA7C2");
    // For blue lines, gauges and texts on dark backgrounds.
    Color accent = ParseColor("#6EA4FF");
    // For a page's main button, and the white text on it.
    Color action = ParseColor("#2B66E0");
    Color textOnAction = ParseColor("#FFFFFF");
    // For selected tabs and rows, and switches that are on.
    Color chosen = ParseColor("#FFB07A");
    // For texts on the light colours `accent`, `chosen`, `good` and `warning`. `ui::TextColorOn` chooses
    // between this and white.
    Color textOnLight = ParseColor("#10141F");
    Color good = ParseColor("#4CC38A");
    Color warning = ParseColor("#F0B429");
    // For red lines, gauges and texts on dark backgrounds.
    Color danger = ParseColor("#F07C8C");
    // For red buttons, badges and marks, which have white texts.
    Color alert = ParseColor("#C93A54");
    Color dim = ParseColor("#05070CB8");
    // The background of texts that lie on pictures.
    Color plate = ParseColor("#10141FC8");

    float tiny = 22;
    float small = 24;
    float body = 30;
    float subheading = 34;
    float heading = 38;
    float title = 52;

    float gap = 16;
    float padding = 32;
    float radius = 18;
    float buttonHeight = 80;
};
inline const Theme theme;

namespace ui {

// A parameter that accepts an object or any of its components.
struct Parent {
    SceneObject& object;
    Parent(SceneObject& object) : object(object) {}
    Parent(const Behaviour& behaviour) : object(behaviour.object()) {}
};

// Adds an empty object that covers its parent.
Rect& Area(Parent parent, std::string name);
// Creates the root canvas of a screen: on a new object of the scene, or on an existing object.
Canvas& Screen(Scene& scene, std::string name, int sortingOrder = 0);
Canvas& Screen(SceneObject& object, int sortingOrder = 0);

Image& Fill(Parent parent, std::string name, Color color);
Image& Panel(Parent parent, std::string name, glm::vec2 size);
Image& Picture(Parent parent, std::string name, glm::vec2 size, Sprite sprite = {});

struct GroupLook {
    float spacing = theme.gap;
    Margins padding;
    Align along = Align::Start;
    Align across = Align::Middle;
    bool stretch = false;
    // The group's share of the space left over in its parent group.
    float grow = 0;
    // Whether the group is as large as its contents. Otherwise it covers its parent.
    bool fit = false;
};
LayoutGroup& Row(Parent parent, std::string name, GroupLook look = {});
LayoutGroup& Column(Parent parent, std::string name, GroupLook look = {});
LayoutGroup& Grid(Parent parent, std::string name, glm::vec2 cell, GroupLook look = {});
// Adds an empty element that takes the space left over in a group.
void Spacer(Parent parent);
LayoutElement& Sized(const Behaviour& part, glm::vec2 size, float grow = 0);

struct TextLook {
    float size = theme.body;
    Color color = theme.text;
    FontWeight weight = FontWeight::Regular;
    Align horizontal = Align::Start;
};
void SetText(Label& label, std::string text, const TextLook& look);
// Returns a readable text colour for a background: white, or dark if the contrast of white is too low. For
// icons, a `contrast` of 3 is enough.
Color TextColorOn(Color ground, float contrast = 4.5f);
template <class T = Label> T& Text(Parent parent, std::string name, std::string text, TextLook look = {}) {
    T& label = Area(parent, std::move(name)).object().Add<T>();
    SetText(label, std::move(text), look);
    return label;
}

enum class ButtonKind : uint8_t { Plain, Main, Danger, Quiet };
// Adds a button's background and caption to an object. The caller adds the Button itself, or a control
// derived from it.
Label& AddButtonGraphics(SceneObject& object, std::string text, ButtonKind kind = ButtonKind::Plain,
                         glm::vec2 size = {406, 80});
template <class T = Button> T& PushButton(Parent parent, std::string name, std::string text,
                                          ButtonKind kind = ButtonKind::Plain, glm::vec2 size = {406, 80}) {
    SceneObject& object = Area(parent, std::move(name)).object();
    Label& label = AddButtonGraphics(object, std::move(text), kind, size);
    T& button = object.Add<T>();
    button.caption = &label;
    return button;
}

Toggle& Switch(Parent parent, std::string name, bool on = false);
Slider& Slide(Parent parent, std::string name, float lowest, float highest, float width = 480);
TextInput& Field(Parent parent, std::string name, std::string placeholder, float width = 480);
// A bar whose filled part is set by `fillAmount`.
Image& Gauge(Parent parent, std::string name, glm::vec2 size, Color color = theme.accent);

// A scroll view that places the children of its `content` one after the other.
ScrollView& Scroll(Parent parent, std::string name, bool horizontal = false);
// A scroll view for long lists, which has objects only for the rows in view.
RecyclingList& List(Parent parent, std::string name, float spacing = 12, bool horizontal = false);

}
}
