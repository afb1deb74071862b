/*
 * Tries out parts of the interface and the backdrop by putting them on an otherwise empty screen
 * and reading back what they show. A test case creates its Engine or Game first, opens the screen,
 * adds a widget or instantiates it from an authored template, and then steps the engine so that
 * layout, loading and input can take effect. Most expectations therefore hold only after a certain
 * number of steps, and the steps between two checks are part of what is tested. The backdrop and
 * screenshot cases render real pixels and judge the result by colour.
 */
#include "engine/assets/Assets.h"
#include "engine/device/LocalDevice.h"
#include "engine/ui/Build.h"
#include "game/core/UIManager.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/DuskBackdrop.h"
#include "game/ui/LocalizationTextComponent.h"
#include "game/ui/PhysicsShapeRaycastFilter.h"
#include "game/ui/SafeAreaAdjuster.h"
#include "game/ui/ScreenShot.h"
#include "game/ui/SimpleTextTyper.h"
#include "game/ui/SlideBarItem.h"
#include "game/ui/SortFilterButtons.h"
#include "game/ui/SystemUI.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

SceneObject& EmptyScreen() { return ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object(); }

// The type T has to be on the instantiated template itself, since the component is required there.
// The reference points into the scene, so it is valid only as long as the screen exists.
template <class T> T& MakePart(SceneObject& screen, const char* key) {
    return AuthoredTemplate::Find(key)->Instantiate(screen).GetRequired<T>();
}

}

TEST_CASE("a clickable image reacts to clicks only within the image's outline") {
    using Filter = PhysicsShapeRaycastFilter;
    // The corners are 40 from the middle, so a point is inside if |x| + |y| is below 40. (30, 30)
    // gives 60 and is outside, although it is within the bounding box, while (10, -20) gives 30
    // and is inside.
    const std::vector<glm::vec2> diamond = {{0, -40}, {40, 0}, {0, 40}, {-40, 0}};
    struct Case {
        glm::vec2 point;
        bool inside;
    };
    // IsInPolygon counts how often a horizontal line from the point crosses the outline. At the height 0 the
    // line passes exactly through a corner, which must count as one crossing.
    for (Case c : {Case{{0, 0}, true}, Case{{-39, 0}, true}, Case{{-41, 0}, false}, Case{{41, 0}, false},
                   Case{{30, 30}, false}, Case{{10, -20}, true}, Case{{-60, 40}, false}}) {
        INFO(c.point.x, " ", c.point.y);
        CHECK(Filter::IsInPolygon(diamond, c.point) == c.inside);
    }
    // An outline without corners has no edge to cross, so it contains no point.
    CHECK_FALSE(Filter::IsInPolygon({}, {0, 0}));

    Engine engine;
    Fingers fingers(engine);
    auto& image = ui::Picture(EmptyScreen(), "Picture", {400, 200});
    // The 100 x 100 picture has four bytes per pixel, hence 40000. It is drawn 400 x 200 large, so
    // a click has to be scaled back to the picture's size before it is compared with the outline.
    image.sprite.picture = std::make_shared<Picture>(Pixels{{100, 100}, std::vector<uint8_t>(40000)});
    int clicks = 0;
    image.object().Add<Button>().clicked.Add([&] { ++clicks; });
    image.object().Add<Filter>();
    engine.Step();
    glm::vec2 middle = Fingers::MiddleOf(image.object());
    float scale = image.object().GetRequired<Rect>().canvas()->Scale();
    // The sprite has no outline yet, and the filter then rejects clicks even in the middle of the
    // image.
    fingers.Click(middle);
    CHECK(clicks == 0);
    // The outline has two shapes, of which the second is the lower half.
    image.sprite.outline = std::make_shared<Sprite::Outline>(
        Sprite::Outline{{{30, 30}, {40, 30}, {40, 40}}, {{-50, 0}, {50, 0}, {50, -50}, {-50, -50}}});
    // Screen heights count downwards, but outline heights count upwards. The offset (150, 50)
    // becomes (37.5, -25) in the picture, which is in the second shape. Without the scaling, 150
    // would be beyond the shape's edge at 50.
    fingers.Click(middle + glm::vec2(150, 50) * scale);
    CHECK(clicks == 1);
    // This point is (0, 25) in the outline, above the lower half and to the left of the small
    // triangle, so the count stays at 1.
    fingers.Click(middle - glm::vec2(0, 50) * scale);
    CHECK(clicks == 1);
}

TEST_CASE("an area of the interface stays within the safe part of the screen") {
    Engine engine({.size = {1080, 2200}});
    // The insets belong to the device and not to this engine, so the test sets them before it
    // relies on them.
    LocalDevice::SetSafeInsets({0, 0, 0, 0});
    auto& area = ui::Area(EmptyScreen(), "Area");
    area.object().Add<SafeAreaAdjuster>();
    engine.Step();
    CHECK(area.anchorMax == glm::vec2(1, 1));
    // The second inset is at the top and the fourth at the bottom. Anchors are fractions of the
    // height counted from below: 100 / 2200 for the lower edge and (2200 - 50) / 2200 for the
    // upper one. The adjuster must notice the change by itself in the next step.
    LocalDevice::SetSafeInsets({0, 50, 0, 100});
    engine.Step();
    CHECK(area.anchorMin == glm::vec2(0, 100.0f / 2200));
    CHECK(area.anchorMax.y == doctest::Approx(2150.0 / 2200));
}

TEST_CASE("SimpleTextTyper shows a text letter by letter, and scrolls to the last lines") {
    Engine engine;
    // The panel is only 84 high, so that the three lines used further down don't fit and the typer
    // has to scroll.
    auto& scroll = ui::Scroll(ui::Panel(EmptyScreen(), "Talk", {720, 84}), "Scroll");
    auto& label = ui::Text<CustomRichText>(*scroll.content, "Text", "");
    label.vertical = Align::Start;
    auto& typer = label.object().Add<SimpleTextTyper>();
    typer._scrollRect = &scroll;
    engine.Step();
    int ended = 0;
    typer.SetOnComplete([&] { ++ended; });
    // A negative interval selects the default of 0.05 s per letter. The first letter is visible at
    // once, so five letters need only four steps, and the callback comes together with the last
    // letter.
    typer.SetText("こんにちは", -1);
    for (int letters = 1; letters < 5; ++letters) {
        CHECK(label.visibleCharacters == float(letters));
        CHECK(ended == 0);
        engine.Step(0.05f);
    }
    CHECK(ended == 1);

    typer.SetText("途中まで", 0.1f);
    engine.Step(0.1f);
    // Two of the four letters are visible by now. Clearing must stop the typing without calling
    // the callback, however much time passes afterwards.
    typer.ClearText();
    engine.Step(1);
    engine.Step(1);
    CHECK(label.text.empty());
    CHECK(ended == 1);

    // Line breaks count as letters here, which makes five: the first appears at once, and the last
    // line's letter after four steps.
    typer.SetText("一\n二\n三", 0.1f);
    for (int i = 0; i < 3; ++i)
        engine.Step(0.1f);
    CHECK(typer._scrollRect->Offset().y == 0);
    engine.Step(0.1f);
    CHECK(ended == 2);
    // The scroll position follows one step after the last letter, because the new line must be
    // laid out before its height is known.
    engine.Step();
    CHECK(typer._scrollRect->Offset().y > 0);
    // An empty text has nothing to wait for, so the callback comes from within SetText, and the
    // scroll position returns to the top.
    typer.SetText("");
    CHECK(ended == 3);
    CHECK(typer._scrollRect->Offset().y == 0);

    // 20 letters appear per second, although 0.05 s isn't a whole number of frames.
    typer.SetText(std::string(41, 'a'));
    // After the first letter, 40 letters remain, which take 40 * 0.05 = 2 s or 60 frames. If the
    // time left over after a letter were dropped, each letter would take two whole frames, and the
    // text would need 80.
    for (int frame = 1; frame <= 60; ++frame) {
        CHECK(ended == 3);
        engine.Step(1.0 / 30);
    }
    CHECK(ended == 4);
}

TEST_CASE("a volume bar has steps of 10 %, and the speaker icon shows how loud the volume is") {
    Engine engine;
    auto& bar = MakePart<SlideBarItem>(EmptyScreen(), "UI/Common/SlideBar");
    auto shown = [&] { return bar.speakerIcon->sprite.picture; };
    auto silent = shown();
    engine.Step();
    CHECK(shown() == silent);
    struct Case {
        float value;
        int level;
        const char* speaker;
    };
    // The value is cut off to tenths and not rounded, so 0.77 gives level 7 and 0.05 gives level
    // 0, which has the icon for silence. Levels 4 and 7 share an icon, and 8 has the next one.
    for (Case c : {Case{0.77f, 7, SlideBarItem::speakerKeyLv2}, Case{0.45f, 4, SlideBarItem::speakerKeyLv2},
                   Case{0.8f, 8, SlideBarItem::speakerKeyLv3}, Case{0.19f, 1, SlideBarItem::speakerKeyLv1},
                   Case{0.05f, 0, SlideBarItem::speakerKeyOff}}) {
        INFO(c.value);
        bar.SetSlideValue(c.value);
        engine.Step();
        CHECK(bar.slider->Value() == doctest::Approx(float(c.level) / 10));
        CHECK(bar.valInt() == c.level);
        CHECK(bar.parameterLabel->text == std::to_string(c.level));
        auto speaker = LoadAsset<Picture>(c.speaker);
        // The icon's picture loads in the background, so the test waits until it has arrived and
        // is shown.
        CHECK(engine.StepUntil([&] { return speaker.IsDone() && shown() == speaker.Result(); }, 5));
    }
    // A level that was set is still the same two frames later.
    for (int level = 0; level <= 10; ++level) {
        // An integer is taken as a level from 0 to 10, a float as a fraction of the full volume.
        // The slider holds the level as a tenth, and cutting off decimals when it is read back
        // must not lower the level.
        bar.SetSlideValue(level);
        engine.Step();
        engine.Step();
        CHECK(bar.valInt() == level);
    }
}

TEST_CASE("the menu backdrop fills screens of any shape and keeps faint text readable") {
    // The shapes are 4:3, 16:9 and 32:9.
    for (const glm::ivec2 size : {glm::ivec2(640, 480), glm::ivec2(640, 360), glm::ivec2(1280, 360)}) {
        INFO(size.x, " x ", size.y);
        Game game({.pictures = true, .size = size});
        auto& screen = EmptyScreen();
        // White shows through wherever the backdrop leaves a gap, and such pixels then enter the
        // contrast check below.
        ui::Fill(screen, "Below", Color(1));
        // The backdrop is on a page with margins for notches, but must fill the whole screen.
        ui::Area(screen, "Safe").Fill(100, 40, 100, 90).object().Add<DuskBackdrop>();
        game.StepFrames(2);
        const Pixels shown = GraphicsDevice::Screen()->Read();
        // 21 is the highest contrast ratio there is, that of black and white, so the first pixel
        // can only lower it. 4.5 is the usual minimum for readable text.
        float least = 21;
        for (int y = 0; y < size.y; ++y)
            for (int x = 0; x < size.x; ++x)
                least = std::min(least, Contrast(theme.faint, glm::vec4(shown.At(x, y)) / 255.0f));
        CHECK(least >= 4.5f);
        // The backdrop must not be one flat colour: red differs by more than 20 of 255 between
        // these two rows.
        CHECK(shown.At(size.x / 2, size.y * 3 / 4).r > shown.At(size.x / 2, 5).r + 20);
    }
}

TEST_CASE("a screenshot is taken without the interface, which is shown again afterwards") {
    Game game({.pictures = true, .size = {320, 180}});
    auto& screen = EmptyScreen();
    // The red menu covers this green area, so a green pixel in the middle proves that the menu was
    // hidden when the picture was taken.
    ui::Fill(screen, "Behind", {0, 1, 0, 1});
    auto& menu = ui::Fill(screen, "Menu", {1, 0, 0, 1}).object();
    // This object is inactive from the start. It must stay so afterwards, which means that the
    // screenshot may not simply activate everything in its list.
    auto& off = ui::Fill(screen, "Off", {1, 0, 0, 1}).object();
    off.SetActive(false);
    auto& shot = screen.Add<ScreenShot>();
    auto& ui = UIManager::instance()->SystemUI()->object();
    std::optional<Pixels> taken;
    shot.TakeScreenShot({&menu, &off}, [&](const Pixels& picture) { taken = picture; });
    // The interface is hidden within the call, while the picture arrives in a later frame.
    CHECK_FALSE(ui.ActiveSelf());
    CHECK(game.Until([&] { return taken.has_value(); }));
    glm::u8vec4 middle = taken->At(160, 90);
    CHECK(middle.g > 250);
    CHECK(middle.r < 5);
    CHECK(menu.ActiveSelf());
    CHECK_FALSE(off.ActiveSelf());
    CHECK(ui.ActiveSelf());

    // A screenshot hides the interface. If the screen is removed before the screenshot is taken, the
    // interface must be shown again.
    taken.reset();
    shot.TakeScreenShot({&menu}, [&](const Pixels& picture) { taken = picture; });
    // This also removes the ScreenShot component while its request is pending, so its callback
    // must not run any more. The system interface isn't part of this screen and has to be
    // restored.
    SceneObject::Remove(&screen);
    game.StepFrames(5);
    CHECK(ui.ActiveSelf());
    CHECK_FALSE(taken);
}

TEST_CASE("a filter button shows whether a filter is set, and a recovery timer shows the time left") {
    Game game;
    auto& screen = EmptyScreen();
    auto& buttons = MakePart<SortFilterButtons>(screen, "UI/Common/SortFilterButtons");
    auto look = [](const Ref<CustomButton>& button) {
        return button->object().GetRequired<Image>().sprite.picture;
    };
    // The look without a filter is recorded first, to compare the later looks with it.
    buttons.SetFilter(false);
    auto off = look(buttons._filterButton);
    buttons.SetFilter(true);
    CHECK(buttons._filterButtonLabel->text == "絞り込み中");
    CHECK(look(buttons._filterButton) != off);
    buttons.SetFilter(false);
    CHECK(buttons._filterButtonLabel->text == "絞り込み");
    CHECK(look(buttons._filterButton) == off);
    buttons.SetAscAndDes(true);
    CHECK(
        look(buttons._sortAscAndDesButton) ==
        UIManager::instance()->GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas, "Common_Btn_Rise").picture);

    auto& time = MakePart<RecoverTimeUI>(screen, "UI/Common/RecoverTime");
    time.Initialize("あと{0}");
    // Negative times are shown as zero, and minutes aren't carried over into hours, so 3600
    // seconds give 60:00. The time replaces the {0} in the text passed to Initialize.
    for (auto [seconds, text] : {std::pair(-5, "あと00:00"), {59, "あと00:59"}, {3600, "あと60:00"}}) {
        time.SetTime(seconds);
        CHECK(time.label->text == text);
    }

    // A label whose table isn't loaded yet gets its text later.
    auto& label = ui::Text(screen, "Fixed", "");
    auto& text = label.object().Add<LocalizationTextComponent>();
    text.text_label = &label;
    text.table_name = "MissionMenu";
    text.key = "EXPIRED_ITEM_RECEIVED";
    CHECK(game.Until([&] { return label.text.starts_with("期限"); }));
}
