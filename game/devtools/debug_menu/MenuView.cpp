/*
 * Draws the menu's current page as UI objects and passes clicks back to the items. Whenever the
 * current group changes, Menu discards the old view and builds a Group, which creates one Item row
 * for each entry. After that the view polls: in each frame Group checks whether its list or
 * selection has changed, and the rows fetch their values again. Clicks call the items' own
 * methods, so the view keeps no values of its own.
 */
#include "game/devtools/debug_menu/MenuView.h"

#include "engine/ui/Build.h"

namespace solvane::debug_menu::view {

// The menu

void Menu::OnCreate() { screen->SetActive(false); }

// The base class goes first, as it may change the page or the selection. The view then shows the
// result in the same frame.
void Menu::OnFrame() {
    debug_menu::Menu::OnFrame();
    if (current_view_) current_view_->Update();
}

void Menu::OnChangeCurrent() {
    // Destroys the old view, and with it the old page's objects, before a new one is built. When
    // the menu closes, it simply stays null.
    current_view_ = nullptr;
    if (screen) screen->SetActive(IsOpen());
    if (IsOpen()) current_view_ = std::make_unique<Group>(*this, current());
}

// Drawing a page of the menu

static Label& AddLabel(ui::Parent parent, const Menu& menu, std::string text, Align align) {
    auto& label = ui::Text(parent, "Text", std::move(text),
                           {.size = menu.text_font_size, .color = menu.text_color, .horizontal = align});
    label.rect().Fill(16, 0, 16, 0);
    // Names appear literally and on one line. What doesn't fit is cut off with an ellipsis.
    label.wrap = label.markup = false;
    label.overflow = Overflow::Ellipsis;
    return label;
}

Group::Group(Menu& menu, std::shared_ptr<debug_menu::Group> group) : menu_(menu), group_(std::move(group)) {
    auto& page = ui::Area(menu, group_->name);
    object_ = &page.object();
    auto& title = ui::Picture(page, "Title", {menu.item_width, menu.item_height});
    title.color = menu.frame_color;
    title.rect().AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0});
    AddLabel(title, menu, "<< " + group_->name, Align::Start);
    // Holds a shared pointer to the group, so the group lives at least as long as this handler.
    title.object().Add<Button>().clicked.Add([&menu, back = group_] { back->OnCancel(menu); });
    auto& scroll = ui::Scroll(page, "ScrollRect");
    auto& rect = scroll.object().GetRequired<Rect>();
    rect.AnchorAt({0.5f, 1}, {0.5f, 1}, {0, -menu.item_height});
    // Stretches the list over the page's full height. This must follow AnchorAt, which sets the
    // anchors. The negative height in `size` then takes off the title's row: on a page 1000 high,
    // with rows of 64, the list is 936 high.
    rect.anchorMin.y = 0;
    rect.size = {menu.item_width, -menu.item_height};
    scroll.content->object().GetRequired<LayoutGroup>().spacing = 0;
    scroll_rect_ = &scroll;
    CreateItemObject();
}

Group::~Group() {
    if (object_) SceneObject::Remove(object_.Get());
}

// Builds all rows anew. The old objects are removed before `items_` is cleared, because only the
// rows in it lead to them.
void Group::CreateItemObject() {
    for (const auto& old : items_)
        SceneObject::RemoveNow(&old->object());
    items_.clear();
    for (const auto& item : group_->items())
        items_.push_back(std::make_unique<Item>(menu_, *item, scroll_rect_->content->object()));
    group_->update_item = false;
    // Forgets the selection, so that Update finds a difference and highlights the selected item's
    // new row.
    last_selected_ = nullptr;
}

void Group::Update() {
    if (group_->update_item) CreateItemObject();
    for (const auto& row : items_)
        row->Update();
    // Stores the new selection and compares the old one with it. OnChangeSelected thus finds the
    // new item in `last_selected_`.
    if (std::exchange(last_selected_, group_->selected()) != group_->selected()) OnChangeSelected();
}

void Group::OnChangeSelected() {
    for (const auto& row : items_)
        row->SetSelected(&row->item() == last_selected_);
    // Rows have equal heights and no spacing, so the index gives the position: with a height of
    // 64, index 3 starts at 192.
    scroll_rect_->KeepInView(
        {{0, menu_.item_height * float(group_->GetSelectItem())}, {menu_.item_width, menu_.item_height}});
}

// Drawing an item's row

Item::Item(Menu& menu, debug_menu::Item& item, SceneObject& parent) : menu_(menu), item_(item) {
    auto& row = ui::Picture(parent, item.name, {menu.item_width, menu.item_height});
    row.color = menu.frame_color;
    image_ = &row;
    object_ = &row.object();
    // Stops at the first type that fits. An item of another type keeps a plain row without a
    // label.
    DrawAs<debug_menu::Group>() || DrawAs<Func>() || DrawAs<Number<int>>() || DrawAs<Number<float>>() ||
        DrawAs<MessageText>() || DrawAs<Bool>() || DrawAs<InputText>();
    Update();
}

template <class T> bool Item::DrawAs() {
    T* item = dynamic_cast<T*>(&item_);
    if (item) Draw(*item);
    return item;
}

void Item::SetSelected(bool selected) {
    if (image_) image_->color = selected ? menu_.selected_frame_color : menu_.frame_color;
    if (text_) text_->color = selected ? menu_.selected_text_color : menu_.text_color;
}

void Item::Update() {
    // `shown_` is set only by Draw methods that have called AddText before, so `text_` is set here
    // too.
    if (shown_) text_->text = shown_();
}

void Item::AddText(Align align) { text_ = &AddLabel(*object_, menu_, item_.name, align); }

void Item::AddClick(Callback<> clicked) { object_->Add<Button>().clicked.Add(std::move(clicked)); }

void Item::Draw(debug_menu::Group& group) {
    AddText(Align::Start);
    text_->text = "(+)" + group.name;
    // The handler refers to the item itself, as do those of the other Draw methods, so a row must
    // not be used after its item is gone.
    AddClick([&menu = menu_, &group] { group.OnDecide(menu); });
}

void Item::Draw(Func& func) {
    AddText(Align::Start);
    text_->text = "(x)" + func.name;
    AddClick([&func] { func.OnDecide(); });
}

void Item::Draw(Bool& flag) {
    AddText(Align::Start);
    shown_ = [&flag] { return fmt::format("{}:{}", flag.name, TrueOrFalse(flag.flag())); };
    AddClick([&flag] { flag.OnFlip(); });
}

void Item::Draw(MessageText& message) {
    AddText(Align::Start);
    // The message sends its text when it has some, so this row needs no `shown_`.
    message.SetMessageAction({text_.Get(), [text = text_](const std::string& said) { text->text = said; }});
}

void Item::Draw(InputText& input) {
    auto& field = ui::Field(*object_, "Field", "", menu_.item_width);
    field.object().GetRequired<Rect>().Fill();
    auto& back = field.object().GetRequired<Image>();
    back.color = {0.5f, 0.5f, 0.5f, 1};
    back.radius = 0;
    field.changed.Add([&input](const std::string& text) { input.SetInputValue(text); });
    // Keeps SetSelected from recolouring the background, as the field covers the row.
    image_ = nullptr;
}

// The left half of the row decreases the number, and the right half increases it.
template <class T> void Item::Draw(Number<T>& number) {
    AddText(Align::Middle);
    shown_ = [&number] { return fmt::format("{}:{}", number.name, number.number()); };
    // Selects the number before changing it, so that a click also moves the highlight to this row.
    // `by` chooses between OnSub and OnAdd.
    const auto change = [&menu = menu_, &number](void (Number<T>::*by)()) {
        return [&menu, &number, by] {
            if (menu.current()) menu.current()->Select(&number);
            (number.*by)();
        };
    };
    AddHalf(0, fmt::format("[-{}]", number.step), change(&Number<T>::OnSub));
    AddHalf(1, fmt::format("[+{}]", number.step), change(&Number<T>::OnAdd));
}

// `side` is both the horizontal anchor and the choice of half: 0 is the left edge, 1 the right.
// The button's picture is fully transparent, so the row's colour shows through.
void Item::AddHalf(float side, std::string text, Callback<> clicked) {
    auto& half =
        ui::Picture(*object_, side == 0 ? "Left" : "Right", {menu_.item_width / 2, menu_.item_height});
    half.color = {0, 0, 0, 0};
    half.rect().AnchorAt({side, 0.5f}, {side, 0.5f}, {0, 0});
    AddLabel(half, menu_, std::move(text), side == 0 ? Align::Start : Align::End);
    half.object().Add<Button>().clicked.Add(std::move(clicked));
}

}
