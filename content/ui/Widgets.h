#pragma once

#include "engine/ui/Build.h"
#include "game/ui/BackButton.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/HoldingLabels.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/ItemList.h"
#include "game/ui/Notices.h"

namespace solvane {
class BattleChallengeIcon;
class EnemyIcon;
class TipsButton;
}

// Small widgets from which menus and windows are built, such as buttons and icons.
namespace solvane::parts {

// Gives the root of a template its size.
Rect& SizedRoot(SceneObject& root, glm::vec2 size);
// A coloured shape that covers its parent. Clicks and taps go through it.
Image& Shape(ui::Parent parent, std::string name, Color color, float radius, float border = 0);
// The background of the chosen row, dark enough for white text.
Image& ChosenRow(ui::Parent row, std::string name, float radius = theme.radius);
// Shows the text with this key, in the player's language.
void Localised(Label& label, const char* table, const char* key);
// A single line in a row or column, cut short where there is no more room.
Label& Line(ui::Parent parent, const char* name, float height, ui::TextLook look = {});
// Like Line, but for text that a player has written. Markup in the text is shown as plain text.
Label& PlayerText(ui::Parent parent, const char* name, float height, ui::TextLook look = {});
// A row with a caption and a value. Returns the value.
Label& Value(ui::Parent rows, const char* name, const char* caption);
// A row that shows how much of something the player has now, and will have after an action.
HoldingLabels Holding(ui::Parent rows, const char* name, const char* caption);
// `Items` adds a list from which the player chooses, with cells made from the template `cellTemplate`.
// `Items` calls `ItemsLook`, which sets the cell template, columns and spacing of the new list.
void ItemsLook(ItemListBase& list, const char* cellTemplate, int columns, float spacing);
template <class Item> ItemList<Item>& Items(ui::Parent parent, std::string name, const char* cellTemplate,
                                            int columns = 1, float spacing = 16) {
    auto& list = ui::List(parent, std::move(name), spacing).object().template Add<ItemList<Item>>();
    ItemsLook(list, cellTemplate, columns, spacing);
    return list;
}
// A frame that marks its parent while the parent has the focus of a gamepad or keyboard. It extends `outside`
// units beyond the parent's edges.
SceneObject& CursorFrame(ui::Parent parent, float radius, float outside = 8);
void ButtonCursor(CustomButton& button, float radius, float outside = 8);
// An image whose picture is loaded later.
Image& Thumbnail(ui::Parent parent, float inset);
// A coloured disc with a letter or a short word.
Image& Sign(ui::Parent parent, const char* color, const char* text, float size);
// A text on a coloured background with round ends. The background is the label's parent.
Label& Pill(ui::Parent parent, const char* name, Color color, float width, float height = 48);
// Adds a copy of the template at `address` to a row or column, scaled by `scale`. `size` is the template's
// original size.
template <class T> T& ScaledCopy(ui::Parent parent, const char* address, glm::vec2 size, float scale) {
    auto& place = ui::Area(parent, address);
    ui::Sized(place, size * scale);
    SceneObject& made = AuthoredTemplate::Find(address)->Instantiate(place.object());
    made.transform.SetLocalScale({scale, scale, 1});
    return made.template GetRequired<T>();
}
// The look of a large button with a sign above its text. `key` is the text's key in `table`, or the text
// itself if `table` is null.
struct SignLook {
    const char* table;
    const char* key;
    const char* sign;
    const char* color;
};
void SignButtonLook(CustomButton& button, const SignLook& look, glm::vec2 size);
template <class T = CustomButton> T& SignButton(ui::Parent parent, const SignLook& look, glm::vec2 size) {
    T& button = ui::PushButton<T>(parent, look.key, "", ui::ButtonKind::Plain, size);
    SignButtonLook(button, look, size);
    return button;
}
// The "NEW" on the upper left corner of an icon.
Image& NewMark(ui::Parent parent);
// A row of badges that ends at the upper right corner of its parent.
std::vector<Ref<Badge>> CornerBadges(ui::Parent parent, int count = 1);
CommonTabBar& TabBar(ui::Parent parent, std::string name, int count, glm::vec2 tab = {280, 72});
// The buttons in the upper corners of a menu.
BackButton& MenuBackButton(ui::Parent screen);
TipsButton& MenuTipsButton(ui::Parent screen);
// The icon of an extra condition of a battle.
BattleChallengeIcon& ChallengeMark(ui::Parent parent, std::string name, float size);
// A ring that is shown while something loads, `size` wide. The ring doesn't move.
Image& LoadingRing(ui::Parent parent, float size);
// Like LoadingRing, but the ring turns.
Image& TurningLoadingRing(ui::Parent parent, float size);
SheetPtr TurnSheet(float seconds);
// Adds the icon's pictures and labels to the icon's object.
void IconLook(ItemIcon& icon, float size = 160);
template <class T = ItemIcon> T& Icon(ui::Parent parent, std::string name, float size = 160) {
    T& icon = ui::Area(parent, std::move(name)).object().template Add<T>();
    IconLook(icon, size);
    return icon;
}
void IconLook(EnemyIcon& icon);
// The buttons that change a quantity, with a gap of the width `middle` for the quantity.
CountChangeButtons& AddCountChangeButtons(ui::Parent parent, std::string name, float middle = 240);
// Adds an animation to the object, and a player for it. `state` is the animation's name.
UISimpleAnimationPlayer& AnimationPlayer(SceneObject& object, std::string state, SheetPtr sheet);
// Adds an area that leaves out the parts of the screen hidden by a phone's notch, corners or system bars.
Rect& SafeArea(ui::Parent parent);
// Like SafeArea, but a phone's system bar may cover the lowest 64 units. Keep these free for the key guide.
Rect& MenuArea(ui::Parent parent);
// Gives a notice its look. Add the texts to the returned column.
LayoutGroup& NoticeLook(NoticeBanner& notice, float seconds = 3);
// A line whose text shrinks if there isn't enough room.
Label& NoticeText(ui::Parent parent, std::string name, ui::TextLook look);

}
