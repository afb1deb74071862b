#pragma once

#include "engine/ui/Controls.h"
#include "game/devtools/debug_menu/Items.h"
#include "game/devtools/debug_menu/Menu.h"

namespace solvane::debug_menu::view {

class Group;

// Draws the menu's current page, which can also be used with mouse and touch.
class Menu final : public debug_menu::Menu {
public:
    float item_width = 900, item_height = 64, text_font_size = 28;
    Color frame_color = {1, 1, 1, 1}, selected_frame_color = {1, 235 / 255.0f, 4 / 255.0f, 1};
    Color text_color = {0, 0, 0, 1}, selected_text_color = {0, 0, 0, 1};
    // Active while the menu is open.
    Ref<SceneObject> screen;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnChangeCurrent() override;

private:
    std::unique_ptr<Group> current_view_;
};

// Draws an item as a row of the page.
class Item {
public:
    Item(Menu& menu, debug_menu::Item& item, SceneObject& parent);

    debug_menu::Item& item() const { return item_; }
    SceneObject& object() const { return *object_; }
    void SetSelected(bool selected);
    // Shows the item's current value.
    void Update();

private:
    void Draw(debug_menu::Group& group);
    void Draw(Func& func);
    void Draw(Bool& flag);
    void Draw(MessageText& message);
    void Draw(InputText& input);
    template <class T> void Draw(Number<T>& number);
    template <class T> bool DrawAs();
    void AddText(Align align);
    void AddClick(Callback<> clicked);
    void AddHalf(float side, std::string text, Callback<> clicked);

    Menu& menu_;
    debug_menu::Item& item_;
    Ref<SceneObject> object_;
    // The row's background, highlighted while the item is selected. Null for an InputText.
    Ref<Image> image_;
    Ref<Label> text_;
    // Returns the label's text, for items whose value is shown.
    std::function<std::string()> shown_;
};

// Draws a group as a page: a title, which leads back to the parent page, and a list of the items.
class Group {
public:
    Group(Menu& menu, std::shared_ptr<debug_menu::Group> group);
    ~Group();

    void Update();

private:
    void CreateItemObject();
    void OnChangeSelected();

    Menu& menu_;
    const std::shared_ptr<debug_menu::Group> group_;
    Ref<SceneObject> object_;
    Ref<ScrollView> scroll_rect_;
    std::vector<std::unique_ptr<Item>> items_;
    const debug_menu::Item* last_selected_ = nullptr;
};

}
