/*
 * Builds the icons and balloons that appear over places and characters in the field. SuggestLook
 * makes the pill with a button, MarkerLook the quest pointers, and Balloon the speech bubble,
 * which SignedBalloon extends with an animated sign. The templates below them pick a component
 * type, a color and a sign and register the result under an address. Several of them then reuse
 * the pill's label for a message, a timer or a place name, so the label has to keep existing even
 * where it is hidden.
 */
#include "content/ui/Widgets.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/field/free/SuggestObject.h"
#include "game/field/scene/FieldMessage.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/ui/UISimpleAnimationPlayer.h"

using namespace solvane;

namespace {

// The look of field icons such as TalkIcon and ShopIcon: a pill with a sign and a text.
template <class Icon>
Icon& SuggestLook(SceneObject& root, const char* color, const char* sign, float width = 360) {
    // The root is 16 units taller than the pill, which leaves 8 above and below it.
    parts::SizedRoot(root, {width, 88});
    root.Add<CanvasGroup>();
    Icon& icon = root.Add<Icon>();
    auto& back = ui::Panel(root, "Back", {width, 72});
    back.radius = 36;
    icon.button = &back.object().template Add<CustomButton>();
    auto& row = ui::Row(back, "Row", {.spacing = 16, .padding = {12, 0}});
    // A radius of half the size makes the sign a circle. It ignores hits so that they reach the
    // button on the pill behind it.
    ui::Picture(row, "Sign", {52, 52},
                Paint({.color = color, .text = sign, .width = 64, .height = 64, .radius = 32}))
        .hittable = false;
    icon.label = &ui::Text<CustomRichText>(row, "Text", "", {.weight = FontWeight::Bold});
    icon.label->maxSize = theme.body;
    icon.label->hittable = false;
    ui::Sized(*icon.label, {-1, 56}, 1);
    // The icon shows these exclamation marks if a main or side quest continues at the icon's place.
    auto mark = [&](const char* name, const char* tint, float x) {
        auto& picture =
            ui::Picture(root, name, {44, 44},
                        Paint({.color = tint, .text = "！", .width = 96, .height = 96, .radius = 48}));
        // The mark is centred near the pill's upper right corner. The offsets -20 and -68 are 48
        // apart, so two marks of 44 fit side by side with a gap of 4.
        Rect::Of(picture.object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {x, -6});
        picture.hittable = false;
        // Both marks start hidden, as an icon may stand where no quest continues.
        picture.object().SetActive(false);
        return &picture.object();
    };
    icon.mainQuestMarker = mark("MainQuest", "#F0B429", -20);
    icon.subQuestMarker = mark("SubQuest", "#3D6FC7", -68);
    root.Add<StateAnimation>().AddInOut(PopSheet());
    // The player goes on the same object as the StateAnimation that holds the states.
    icon.animationPlayer = &root.Add<UISimpleAnimationPlayer>();
    return icon;
}

// The marker over a place where a quest continues.
void MarkerLook(SceneObject& root, const char* color) {
    parts::SizedRoot(root, {84, 108});
    root.Add<QuestMarkerIcon>();
    auto& tip = ui::Text(root, "Tip", "▼",
                         {.size = theme.heading, .color = ParseColor(color), .horizontal = Align::Middle});
    tip.outline = 4;
    // The tip is 108 - 58 + 6 = 56 units high. It starts above the sign's lower edge at 80, and
    // the sign is added later, so the sign covers the overlap.
    Rect::Of(tip.object())->Fill(0, 58, 0, -6);
    auto& sign = ui::Picture(root, "Sign", {80, 80},
                             Paint({.color = color, .text = "！", .width = 96, .height = 96, .radius = 48}));
    sign.hittable = false;
    Rect::Of(sign.object())->AnchorAt({0.5f, 1}, {0.5f, 1}, {0, 0});
}

}

// `Name` becomes part of the variable's name and of the address, and is also the component type.
// The type therefore needs the members that SuggestLook sets, such as `button`, `label` and the
// two quest markers.
#define PLAIN_ICON(Name, color, sign)                                                                        \
    static const AuthoredTemplate made##Name(                                                                \
        "UI/Suggest/" #Name, [](SceneObject& root) { SuggestLook<Name>(root, color, sign); });
PLAIN_ICON(CheckPointIcon, "#4CC38A", "入")
PLAIN_ICON(TalkIcon, "#3D6FC7", "話")
PLAIN_ICON(CheckIcon, "#9AA7C2", "調")
PLAIN_ICON(PickupIcon, "#4CC38A", "拾")
PLAIN_ICON(StrayBattleIcon, "#E5566D", "戦")
PLAIN_ICON(ShopIcon, "#F0B429", "店")
PLAIN_ICON(ArenaIcon, "#E5566D", "闘")
PLAIN_ICON(DailyQuestIcon, "#4CC38A", "日")
PLAIN_ICON(TeamConflictIcon, "#8C5BD9", "団")

static const AuthoredTemplate questMarker("UI/Suggest/QuestMarkerIcon",
                                          [](SceneObject& root) { MarkerLook(root, "#F0B429"); });
// Uses the color of the "SubQuest" mark in SuggestLook, as the marker above does for "MainQuest",
// so that quests of one kind look alike.
static const AuthoredTemplate subQuestMarker("UI/Suggest/SubQuestMarkerIcon",
                                             [](SceneObject& root) { MarkerLook(root, "#3D6FC7"); });
// The marker over a character who offers a new quest.
static const AuthoredTemplate offerMarker("UI/Suggest/OfferMarkerIcon",
                                          [](SceneObject& root) { MarkerLook(root, "#4CC38A"); });

static const AuthoredTemplate group(WorldSpaceUI::SUGGEST_OBJECT_ADDRESSABLE, [](SceneObject& root) {
    root.Add<Rect>();
    root.Add<SuggestObject>();
    auto& column = root.Add<LayoutGroup>();
    // The group takes its size from its icons. Without stretching, icons of different widths, such
    // as 360 and 76, keep their own and are centred.
    column.fitHeight = column.fitWidth = true;
    column.stretch = false;
    column.across = Align::Middle;
});

static const AuthoredTemplate fieldMessage("UI/Suggest/FieldMessageIcon", [](SceneObject& root) {
    root.tag = "FieldMessage";
    auto& icon = SuggestLook<FieldMessageIcon>(root, "#3D6FC7", "…", 620);
    // The message component writes into the pill's label, so the pill has to be built first.
    root.Add<FieldMessage>().message = icon.label;
});

static SeamlessFieldMessage& Balloon(SceneObject& root) {
    constexpr float width = 460;
    root.tag = "FieldMessage";
    // The root has no height and its pivot is at the bottom, so the balloon grows upwards from its
    // place as the text gets longer.
    parts::SizedRoot(root, {width, 0}).pivot = {0.5f, 0};
    root.Add<FieldMessageIcon>();
    auto& rows = ui::Column(root, "Balloon", {.spacing = 0, .padding = {26, 16}, .fit = true});
    Rect::Of(rows.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 18});
    auto& back = rows.object().Add<Image>();
    back.color = Faded(Color(1), 0.94f);
    back.radius = 26;
    auto& tail =
        ui::Text(rows, "Tail", "▼", {.size = theme.body, .color = back.color, .horizontal = Align::Middle});
    // The tail is a child of the column. Without this flag, it would take up a row of its own and
    // make the balloon taller.
    tail.object().Add<LayoutElement>().ignore = true;
    // The tail's middle is 7 units below the balloon's lower edge. With a height of 30, it reaches
    // 8 units into the balloon and 22 out of it.
    Rect::Of(tail.object())->AnchorAt({0.5f, 0}, {0.5f, 0.5f}, {0, -7}).size = {40, 30};
    auto& text = ui::Text(rows, "Text", "", {.size = theme.small, .color = theme.background});
    auto& balloon = root.Add<SeamlessFieldMessage>();
    balloon._message = &text;
    balloon.balloon = &rows.object();
    return balloon;
}
// Drops the returned balloon, as these two icons need nothing beyond the plain look.
#define BALLOON(name, key) static const AuthoredTemplate name(key, [](SceneObject& root) { Balloon(root); });
BALLOON(freeNpcIcon, "FreeNPCIcon")
BALLOON(freeTalker, "FreeTalkIcon")

// Shows a sign over a character who has something to say, until the character speaks.
static void SignedBalloon(SceneObject& root, const char* color, const char* text) {
    auto& balloon = Balloon(root);
    // Replaces the balloon's width of 460 with the sign's size: 76 wide, and 76 + 8 high because
    // the sign stands 8 units up.
    root.GetRequired<Rect>().size = {76, 84};
    auto& sign = ui::Picture(root, "Sign", {76, 76},
                             Paint({.color = color, .text = text, .width = 96, .height = 96, .radius = 48}));
    sign.hittable = false;
    Rect::Of(sign.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 8});
    auto loop = std::make_shared<AnimationSheet>();
    loop->seconds = 0.9f;
    loop->wrap = Wrap::Loop;
    // The sign rises by 12 units and returns to 0 after 0.9 seconds, so the loop has no jump. The
    // constant alpha track keeps the sign opaque and undoes the 0 with which the other sheet ends.
    loop->tracks = {{"Sign", Animated::Alpha, {{0, 1}, {0.9f, 1}}},
                    {"Sign", Animated::MoveY, {{0, 0}, {0.45f, 12}, {0.9f, 0}}}};
    auto away = std::make_shared<AnimationSheet>();
    away->seconds = 0.1f;
    away->tracks = {{"Sign", Animated::Alpha, {{0, 1}, {0.1f, 0}}}};
    // Has to equal the name given to AddState below, where it belongs to the sheet that fades the
    // sign out in 0.1 seconds.
    balloon._startStateName = "Start";
    auto& look = root.Add<StateAnimation>();
    // The state's name appears twice in this line, and both have to be spelled the same.
    look.AddState("IconRoop", loop).AddState("Start", away).Play("IconRoop");
    balloon._animation = &root.Add<UISimpleAnimationPlayer>();
}
static const AuthoredTemplate seamlessNpc("SeamlessNPCIcon",
                                          [](SceneObject& root) { SignedBalloon(root, "#3D6FC7", "話"); });
static const AuthoredTemplate seamlessMission("SeamlessMissionIcon", [](SceneObject& root) {
    SignedBalloon(root, "#F0B429", "！");
});

static const AuthoredTemplate mapChange("UI/Suggest/MapChangeIcon", [](SceneObject& root) {
    auto& icon = SuggestLook<MapChangeIcon>(root, "#4CC38A", "→");
    // Long texts shrink to fit the pill, down to the small size set below.
    icon.label->autoSize = true;
    icon.label->minSize = theme.small;
    icon.text = icon.label;
});

static const AuthoredTemplate freeTalkIcon("UI/Suggest/FreeTalkReadIcon", [](SceneObject& root) {
    // The width of 76 is the sign's 52 plus the row's padding of 12 on both sides, so the pill has
    // no room for a text and its label is switched off.
    auto& icon = SuggestLook<FreeTalkReadIcon>(root, "#3D6FC7", "話", 76);
    icon.label->object().SetActive(false);
    auto& mark = ui::Picture(root, "NotRead", {24, 24});
    Rect::Of(mark.object())->AnchorAt({1, 1}, {0.5f, 0.5f}, {-20, -16});
    mark.color = theme.alert;
    // Half of 24, which makes the mark a round dot.
    mark.radius = 12;
    icon.not_aready_read_icon = &mark.object();
});

static const AuthoredTemplate coolDown("UI/Suggest/CoolDownIcon", [](SceneObject& root) {
    auto& icon = SuggestLook<CoolDownIcon>(root, "#3A4663", "待");
    // The timer uses the pill's label instead of a text of its own.
    icon._timerText = icon.label;
});
