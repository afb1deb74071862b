/*
 * These builders make the reward icons and the cells of the quest reward lists. RewardIcon does
 * the shared work: it stacks a badge strip, an icon and an optional space for a name, and
 * RewardLook sets the measures. The templates for single icons call it on their root, while the
 * list row calls it on one child per slot. Each cell for the lists reports a cellSize equal to the
 * height of its root, so the two must change together.
 */
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/QuestReward.h"

using namespace solvane;

// The picture gets no sprite here. BattleChallengeIcon holds the picture together with a lit and
// an unlit sprite to choose from.
BattleChallengeIcon& parts::ChallengeMark(ui::Parent parent, std::string name, float size) {
    auto& star = ui::Picture(parent, std::move(name), {size, size});
    // White leaves the painted colours of the sprites untinted.
    star.color = Color(1);
    auto& icon = star.object().Add<BattleChallengeIcon>();
    icon._image = &star;
    // A radius of half the side turns the square into a disc. It is painted at 72 and shown at
    // `size`, which is 24 in a badge and 36 in a list cell.
    icon._onSprite = Paint({.color = "#F0B429", .text = "★", .width = 72, .height = 72, .radius = 36});
    icon._offSprite = Paint(
        {.color = "#3A4663", .textColor = "#1B2233", .text = "★", .width = 72, .height = 72, .radius = 36});
    return icon;
}

namespace {

// Adds the animation with which the result pop-up reveals the object.
UISimpleAnimationPlayer& Reveal(SceneObject& root, Ref<CanvasGroup>& group) {
    // The group goes back through the parameter and the player as the result, so a caller fills
    // both of its fields with one call.
    group = &root.Add<CanvasGroup>();
    return parts::AnimationPlayer(root, "In", PopSheet());
}

// An icon gets this many marks, named Challenge0 to Challenge2, when it is built.
constexpr int challenges = 3;

struct RewardLook {
    float size = 144;
    // The distance between the icon and the badge above it.
    float gap = 10;
    // The height of the item's name below the icon, or 0 for no name.
    float nameHeight = 0;
};

QuestRewardIcon& RewardIcon(SceneObject& root, const RewardLook& look = {}) {
    constexpr float badgeHeight = 38;
    const float size = look.size;
    // The height is the sum of the stacked parts. By default it is 38 + 10 + 144 + 0 = 192, with a
    // name of 60 it is 252, and in a list row it is 38 + 0 + 110 + 0 = 148.
    parts::SizedRoot(root, {size, badgeHeight + look.gap + size + look.nameHeight});
    auto& reward = root.Add<QuestRewardIcon>();
    reward._icon = &parts::Icon(root, "Icon", size);
    // The icon is anchored to the bottom and raised by the name's height. With a name it covers 60
    // to 204, and the badge covers 214 to 252.
    Rect::Of(reward._icon->object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, look.nameHeight});
    // Badge and Rare both use this strip at the top, so they cover each other if both are active.
    auto mark = [&](const char* name, Color color) -> Image& {
        auto& badge = ui::Panel(root, name, {size, badgeHeight});
        Rect::Of(badge.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0});
        badge.color = color;
        badge.radius = 12;
        badge.shadow.a = 0;
        badge.hittable = false;
        return badge;
    };
    auto text = [](Image& on, std::string shown) {
        return &ui::Text(on, "Text", std::move(shown),
                         {.size = theme.small, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    };
    // The label and the challenge marks are children of the badge, so they disappear with it.
    auto& badge = mark("Badge", theme.raised);
    reward._badge = &badge.object();
    reward._firstLabel = text(badge, "");
    auto& row = ui::Row(badge, "Challenges", {.spacing = 8, .along = Align::Middle});
    for (int i = 0; i < challenges; ++i)
        reward._battleChallengeIcons.push_back(&parts::ChallengeMark(row, fmt::format("Challenge{}", i), 24));
    auto& rare = mark("Rare", ParseColor("#7A4FD0"));
    text(rare, "レア");
    reward._rareObj = &rare.object();
    auto& got = parts::Shape(reward._icon->object(), "Got", theme.dim, 16);
    text(got, "獲得済み");
    reward._getImageObj = &got.object();
    // A new icon shows none of these extras. Whatever fills in the reward has to activate those
    // that apply.
    for (auto& shown : {reward._badge, reward._rareObj, reward._getImageObj})
        shown->SetActive(false);
    reward._animationPlayer = &Reveal(root, reward._canvasGroup);
    return reward;
}

}

static const AuthoredTemplate questRewardIcon("UI/Common/QuestRewardIcon",
                                              [](SceneObject& root) { RewardIcon(root); });

static const AuthoredTemplate namedRewardIcon("UI/Common/NamedRewardIcon", [](SceneObject& root) {
    // Eight letters fit into a line, so compound names such as イベントスキップチケット break between their
    // words.
    constexpr float height = 60;
    // A full-width letter is about as wide as the font size, and 2 units are left as slack. The
    // name in the example takes two lines, with 8 and 4 letters.
    const float width = 8 * theme.tiny + 2;
    auto& reward = RewardIcon(root, {.nameHeight = height});
    // This must follow RewardIcon, which has just set the root's width to that of the icon. The
    // parts are anchored to the centre, so they stay in the middle.
    Rect::Of(root)->size.x = width;
    auto& name = ui::Text(root, "Name", "", {.size = theme.tiny, .horizontal = Align::Middle});
    Rect::Of(name.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 0}).size = {width, height};
    name.autoSize = true;
    // The font can only shrink from its normal size.
    name.maxSize = name.fontSize;
    reward._nameLabel = &name;
});

static const AuthoredTemplate questRewardList("UI/Common/QuestRewardListCell", [](SceneObject& root) {
    // Two of these rows must fit into QuestMenuBattleInfoPopup. Narrower icons would cut numbers with seven
    // digits.
    constexpr RewardLook look = {.size = 110, .gap = 0};
    // The icons are 148 high with this look, which leaves 12 units of the row free.
    constexpr float height = 160;
    parts::SizedRoot(root, {1184, height});
    auto& cell = root.Add<QuestRewardListCellView>();
    cell.cellSize = height;
    auto& row = ui::Row(root, "Row", {.spacing = 58, .padding = {16, 0}});
    // RewardIcon adds its components to the object it is given, so each slot needs a child of its
    // own.
    for (int i = 0; i < QuestRewardListCellView::VIEW_ICON_NUM; ++i)
        cell._iconList.push_back(&RewardIcon(row.object().AddChild(fmt::format("Reward{}", i)), look));
});

static const AuthoredTemplate questRewardTitle("UI/Common/QuestRewardTitleCell", [](SceneObject& root) {
    constexpr float height = 56;
    parts::SizedRoot(root, {1184, height});
    auto& cell = root.Add<QuestRewardTitleCellView>();
    cell.cellSize = height;
    cell._titleLabel = &parts::Heading(ui::Row(root, "Row", {.padding = {16, 0}}));
    cell._animationPlayer = &Reveal(root, cell._canvasGroup);
});

// This cell draws nothing and only puts 5 units between its neighbours.
static const AuthoredTemplate questRewardSpace("UI/Common/QuestRewardSpaceCell", [](SceneObject& root) {
    parts::SizedRoot(root, {1184, 5});
    root.Add<QuestRewardSpaceCellView>().cellSize = 5;
});

static const AuthoredTemplate
    questBattleChallenge("UI/Common/QuestBattleChallengeCell", [](SceneObject& root) {
        constexpr float height = 44;
        parts::SizedRoot(root, {1184, height});
        auto& cell = root.Add<QuestBattleChallengeCellView>();
        cell.cellSize = height;
        cell._icon = &parts::ChallengeMark(root, "Icon", 36);
        // The mark is 36 high in a cell of 44, so 4 units remain above and below it.
        Rect::Of(cell._icon->object())->AnchorAt({0, 1}, {0, 1}, {24, -4});
        cell._label = &ui::Text(root, "Condition", "");
        cell._label->vertical = Align::Start;
        Rect& text = *Rect::Of(cell._label->object());
        text.pivot = {0, 1};
        // The mark ends at 24 + 36 = 60, so a left inset of 80 keeps the text 20 units away from
        // it.
        text.Fill(80, 0, 24, 0);
    });
