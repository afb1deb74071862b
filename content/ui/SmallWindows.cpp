#include "engine/ui/Build.h"
#include "game/ui/TipsWindow.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMask.h"

using namespace solvane;

static const AuthoredTemplate toastTemplate("UI/Toast/Toast", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& place = root.Add<LayoutGroup>();
    place.stretch = false;
    place.padding = {64, 160};
    auto& pill = ui::Panel(root, "Message", {1040, 96});
    pill.radius = 48;
    pill.hittable = false;
    auto& toast = root.Add<Toast>();
    toast._label = &ui::Text(pill, "Text", "", {.horizontal = Align::Middle});
    toast._label->autoSize = true;
    toast._label->maxSize = theme.body;
    Rect::Of(toast._label->object())->Fill(40, 8, 40, 8);
    toast._verticalLayoutGroup = &place;
    root.Add<CanvasGroup>().blocksPointers = false;
    root.Add<StateAnimation>().AddState("Out", FadeSheet()).AddState("In", FadeSheet(), -1);
    toast._animationPlayer = &root.Add<UISimpleAnimationPlayer>();
});

static const AuthoredTemplate tipsWindow("UI/TutorialTips", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    ui::Fill(root, "Dim", theme.dim);
    auto& frame = ui::Panel(root, "Window", {1280, 760});
    frame.object().Add<CanvasGroup>();
    auto& rows = ui::Column(frame, "Rows", {.spacing = 28, .padding = 48, .stretch = true});
    auto& tips = root.Add<TipsWindow>();
    tips.title = &ui::Text(rows, "Title", "", {.size = theme.heading, .weight = FontWeight::Bold});
    tips.body = &ui::Text(rows, "Body", "");
    tips.body->vertical = Align::Start;
    ui::Sized(*tips.body, {-1, 100}, 1);
    auto& buttons = ui::Row(rows, "Buttons", {.along = Align::Middle});
    ui::Sized(buttons, {-1, theme.buttonHeight});
    tips.closeButton = &ui::PushButton<CustomButton>(buttons, "Close", "閉じる", ui::ButtonKind::Main);
    frame.object().Add<StateAnimation>().AddInOut(PopSheet());
    tips._animationPlayer = &frame.object().Add<UISimpleAnimationPlayer>();
    root.SetActive(false);
});

static const AuthoredTemplate tutorialExplain("UI/Tutorial/Explain", [](SceneObject& root) {
    root.Add<Rect>().Fill();
    auto& tutorial = root.Add<TutorialMask>();
    tutorial._mask = &ui::Area(root, "Mask").object().Add<HoleMask>();
    tutorial._mask->color = theme.dim;
    tutorial._label = &ui::Text(root, "Message", "", {.size = theme.heading, .horizontal = Align::Middle});
    auto& button = ui::Area(root, "Tap").object();
    button.Add<Image>().color = {0, 0, 0, 0};
    tutorial._button = &button.Add<CustomButton>();
});
