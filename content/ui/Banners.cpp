/*
 * Builds the banner carousel: a sideways list with page dots, an arrow at each side and a cursor
 * frame, all handed to BannerList through its fields. BannerCell isn't called here but passed on
 * as the template for the list's cells. The cells, the list and the arrows' tap areas all take
 * their measures from bannerSize, so a new banner size carries through to them.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/BannerList.h"

using namespace solvane;

namespace {

constexpr glm::vec2 bannerSize = {840, 280};

// The order of the children is their order in depth: the loading ring comes first, so the picture
// lies over it, and the type and the name lie over the picture.
void BannerCell(SceneObject& root) {
    root.Add<Rect>().size = bannerSize;
    auto& back = root.Add<Image>();
    back.color = theme.surface;
    back.radius = theme.radius;
    auto& cell = root.Add<BannerListCellView>();
    cell._loading = &parts::LoadingRing(root, 72);
    cell._bannerImage = &ui::Fill(root, "Picture", Color(1));
    cell._bannerImage->radius = theme.radius;
    cell._bannerImage->hittable = false;
    for (const char* color : {"#7A4FD0", "#C93A54", "#3D6FC7", "#3A4663", "#1F7A4F", "#9A6410"})
        cell._banner_type_images.push_back(Paint({.color = color, .width = 120, .height = 44, .radius = 12}));
    // A text size that can still be read on the home screen, which shows banners at half their size.
    constexpr float readable = 44;
    auto& type = ui::Picture(root, "Type", {360, 64});
    Rect::Of(type.object())->AnchorAt({0, 1}, {0, 1}, {16, -16});
    type.color = Color(1);
    type.hittable = false;
    cell._type = &type.object();
    cell._type_Image = &type;
    cell._typeLabel = &ui::Text(type, "Text", "",
                                {.size = readable, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    cell._nameLabel = &ui::Text(root, "Name", "", {.weight = FontWeight::Bold});
    cell._nameLabel->plate = theme.plate;
    cell._nameLabel->autoSize = true;
    // Equal limits pin the text at the readable size, so auto-sizing can't shrink a long name
    // below it.
    cell._nameLabel->minSize = cell._nameLabel->maxSize = readable;
    // The insets leave a strip 64 high, 8 above the lower edge: 280 - 208 - 8 = 64.
    Rect::Of(cell._nameLabel->object())->Fill(24, bannerSize.y - 72, 24, 8);
    cell._button = &root.Add<CustomButton>();
    cell._button->_buttonAnimation = false;
}

// `side` is 0 for the left edge and 1 for the right, and serves as both anchor and pivot. The
// arrow sits 20 above the root's middle because the list leaves 40 free below it, which puts the
// list's own middle 20 higher.
CustomButton& Arrow(SceneObject& root, const char* name, const char* text, float side) {
    auto& button = ui::PushButton<CustomButton>(root, name, text, ui::ButtonKind::Plain, {56, 96});
    auto& label = *button.object().GetInChildren<Label>();
    label.maxSize = theme.title;
    Rect::Of(label.object())->Fill(4, 0, 4, 8);
    Rect::Of(button.object())->AnchorAt({side, 0.5f}, {side, 0.5f}, {0, 20});
    // The home screen shows the list at half its size, so the area that reacts to taps must be larger than
    // the arrow. The area is as high as the banner.
    const float outside = 40, inside = 16, above = (bannerSize.y - 96) / 2;
    // Negative insets make the area larger than the button: 40 + 56 + 16 = 112 wide and 92 + 96 +
    // 92 = 280 high. On the inner side it ends 72 from the root's edge, exactly where the list
    // begins.
    Rect::Of(ui::Fill(button, "TapArea", Color(0)).object())
        ->Fill(side == 0 ? -outside : -inside, -above, side == 0 ? -inside : -outside, -above);
    button.acbAssetAddress = "Sound/menu";
    button.cueName = "se_sys_menu_choose_01";
    return button;
}

const AuthoredTemplate bannerList("UI/Common/BannerList", [](SceneObject& root) {
    // The extra 144 and 40 are the insets of the list below, 72 at each side and 40 underneath, so
    // the list is exactly one banner in size.
    root.Add<Rect>().size = bannerSize + glm::vec2(144, 40);
    auto& banners = root.Add<BannerList>();
    auto& list = ui::List(root, "List", 0, true);
    Rect::Of(list.object())->Fill(72, 0, 72, 40);
    banners._scroller = &list;
    banners._cellSize = bannerSize.x;
    banners._cellTemplate = {"Banner", &BannerCell};
    banners._carouselScroller = &list.object().Add<CarouselScroller>();
    banners._dotIndicator =
        &AuthoredTemplate::Find("UI/Common/DotIndicator")->Instantiate(root).GetRequired<DotIndicator>();
    Rect::Of(banners._dotIndicator->object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0}).size.y = 24;
    banners._leftButton = &Arrow(root, "Left", "‹", 0);
    banners._rightButton = &Arrow(root, "Right", "›", 1);
    auto& cursor = ui::Fill(list, "Cursor", theme.text);
    cursor.radius = theme.radius;
    cursor.border = 6;
    cursor.hittable = false;
    cursor.object().SetActive(false);
    banners.parentCursor = &cursor.object();
});

}
