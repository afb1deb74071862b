/*
 * Tests the key guide, the key pictures and texts for the present screen. The first test reads the
 * content files without a game and checks that their keys, pictures and actions fit together. The
 * others register screens through `ControllerData`, open windows or press keys, let frames pass
 * and compare the guide's texts or the icon's place. Registrations stack up: the guide follows the
 * newest one and returns to the one before when it is removed.
 */
#include "game/ui/KeyGuide.h"
#include "content/ui/Windows.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/input/Input.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/InputWindow.h"
#include "tests/support/Pad.h"

using namespace solvane;

template <class T> static T Content(const char* path) {
    return FromJson<T>(ReadFile(ContentFolder() / path));
}

TEST_CASE("no text or picture is missing in the key guide of any screen") {
    auto texts = Content<std::map<std::string, std::string>>("texts/ja/System.json");
    auto looks = Content<std::map<std::string, SpriteLook>>("atlas/KeyGuideIcon.json");
    std::map<std::string, std::string> pictures;
    for (auto& picture :
         Content<KeyGuideImageDataList>("keyguide/KeyGuideImageDataList.json").keyGuideImageDatas)
        pictures[picture.keyName] = picture.imageName;
    InputActions actions(SolvaneActions::Definition());
    // A gamepad binding counts only if its path maps to a picture name that the atlas knows.
    auto hasPicture = [&](const BindingData& binding) {
        return binding.path.find("<Gamepad>") != std::string::npos && looks.contains(pictures[binding.path]);
    };
    std::set<KeyGuideType> guides;
    for (auto& guide : Content<KeyGuideSetDataList>("keyguide/KeyGuideSetDataList.json").keyGuideDatas) {
        CAPTURE(EnumName(guide.type));
        // `second` is false for a repeated type, so two guides can't share one type.
        CHECK(guides.insert(guide.type).second);
        CHECK_FALSE(guide.keyGuideDatas.empty());
        for (const KeyGuideData& cell : guide.keyGuideDatas) {
            CAPTURE(cell.keyGuidTextKey);
            CHECK_FALSE(texts[cell.keyGuidTextKey].empty());
            CHECK_FALSE(cell.keyGuideActionDatas.empty());
            for (const KeyGuideActionData& told : cell.keyGuideActionDatas) {
                auto* action = actions.Find(told.actionMapName + "/" + told.actionName);
                // Stops the test here on a missing action, because the next check dereferences it.
                REQUIRE(action);
                CHECK(std::ranges::any_of(action->bindings, hasPicture));
            }
        }
    }
    // None needs no guide, so it is added by hand. The set must then have as many members as the
    // enum, and a new type without a guide fails.
    guides.insert(KeyGuideType::None);
    CHECK(guides.size() == NamesOfEnum(KeyGuideType()).names.size());
}

TEST_CASE("the key guide shows only keys that work on the present screen") {
    Game game;
    Input::ConnectGamepad(true);
    // The wait ends early on a match; the check afterwards repeats the comparison so that a
    // failure prints the actual text.
    auto shows = [&](const std::string& expected) {
        game.Until([&] { return KeyGuideTexts() == expected; }, 5);
        CHECK(KeyGuideTexts() == expected);
    };
    // The pop-up's cursor registers the direction keys (選択) after the pop-up has registered its own keys.
    // The guide must show all of them.
    CommonWindowInitData question;
    question._key_guide_type = KeyGuideType::Sort;
    UIManager::instance()->OpenPopup(question);
    shows("選択 決定 キャンセル ");
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    using enum ControllerData::UICommonType;
    // Registers a screen's keys under `name`. The callbacks do nothing, since these tests need
    // only the presence of a key. `SetFinished` comes last, after the keys are set.
    auto screen = [](const char* name, std::initializer_list<ControllerData::UICommonType> inputs) {
        auto data = ControllerData::New(KeyGuideType::AwakeningPopup, name);
        for (auto input : inputs)
            data->SetUICommonAction(input, [] {});
        data->SetFinished();
    };
    // MoveLeft and MoveRight share one entry, so four inputs give three texts.
    screen("A", {MoveLeft, MoveRight, Decide, Cancel});
    shows("選択・数の変更 決定 キャンセル ");
    screen("B", {Cancel, ChangeTabRight});
    shows("キャンセル 最小・最大 ");
    // When a screen adds keys, the guide stays in its place.
    game.StepFrames(60);
    screen("B", {Decide, Cancel, ChangeTabRight});
    game.StepFrames(3);
    CHECK(Rect::Of(Game::Find<KeyGuideController>()->_animationPlayer->object())->position.y == 0);
    shows("決定 キャンセル 最小・最大 ");
    SolvaneActionsAssessor::instance()->RemoveControllerData("B");
    shows("選択・数の変更 決定 キャンセル ");
    // The guide is empty while a screen without keys is open, and returns when that screen closes.
    screen("B", {});
    shows("");
    game.StepFrames(60);
    SolvaneActionsAssessor::instance()->RemoveControllerData("B");
    shows("選択・数の変更 決定 キャンセル ");
    // Without a gamepad, the guide leaves out the gamepad's right stick.
    auto scrolls = ControllerData::New(KeyGuideType::DailyBattleTop, "C");
    for (auto input : {Cancel, MoveRightStickUp})
        scrolls->SetUICommonAction(input, [] {});
    scrolls->SetFinished();
    shows("戻る スクロール ");
    Input::ConnectGamepad(false);
    Input::Set("<Keyboard>/enter", 1);
    shows("戻る ");
}

TEST_CASE("while a text is entered with a gamepad, the key guide shows the key that ends the input") {
    Game game;
    Input::ConnectGamepad(true);
    const auto shown = [&] {
        game.StepFrames(90);
        return KeyGuideTexts();
    };
    auto& screen = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
    const auto window =
        game.Run(CreatePopup<InputWindow>(InputWindow::address, &screen, InputWindowInitData{.limit = 8}));
    window->Open();
    game.WaitForWindow<InputWindow>();
    // Taken before the field has the focus, as the text that must return at the end.
    const std::string before = shown();
    const auto press = [&](const char* button) {
        Input::Set(button, 1);
        game.StepFrames(2);
        Input::Set(button, 0);
    };
    press("<Gamepad>/buttonWest");
    REQUIRE(TextInput::Focused());
    CHECK(shown() == "入力を確定 ");
    // A pop-up over the text field has other keys.
    UIManager::instance()->OpenPopup(CommonWindowInitData("", "", ""));
    CHECK(shown() != "入力を確定 ");
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    game.StepFrames(60);
    // Closing the pop-up may already have ended the input. The press is then left out, because it
    // would no longer go to the text field.
    if (TextInput::Focused()) press("<Gamepad>/buttonSouth");
    CHECK_FALSE(TextInput::Focused());
    CHECK(shown() == before);
}

TEST_CASE("a wide key icon fits into an on-screen button without covering the button's text") {
    Game game;
    auto& screen = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
    auto& button = ui::PushButton<CustomButton>(screen, "Wear", "おすすめ", ui::ButtonKind::Plain, {300, 88});
    const KeyGuideImage& key = parts::TightGlyph(button);
    // `place` and `text` are references, so each check below sees the layout of that moment;
    // `text_start` and `end` are copies kept for comparison.
    const Rect& place = *Rect::Of(key.object());
    const Label& text = *button.object().GetInChildren<Label>();
    // The left edge: at position 150 with pivot 0.5 and width 100 it is 150 - 50 = 100.
    const auto start = [](const Rect& rect) { return rect.position.x - rect.pivot.x * rect.size.x; };
    const float text_start = start(*Rect::Of(text.object()));
    const auto press = [&](ControllerData::UICommonType type) {
        auto data = ControllerData::New(KeyGuideType::None, "Page");
        data->SetUICommonButton(type, &button);
        data->SetFinished();
        game.StepFrames(3);
    };
    Input::Set("<Keyboard>/enter", 1);
    game.StepFrames(1);
    Input::Set("<Keyboard>/enter", 0);
    using enum ControllerData::UICommonType;
    press(North);
    const float end = start(place) + place.size.x;
    CHECK(start(*Rect::Of(text.object())) == text_start);
    press(Decide);
    // This picture must be wider than the room up to where the first one ended, or else the checks
    // below would prove nothing about moving the text.
    REQUIRE(place.size.x > end);
    CHECK(start(place) >= 0);
    CHECK(start(*Rect::Of(text.object())) > start(place) + place.size.x);
    // The key for `North` has a short name again, so the picture and the text return to their earlier places.
    press(North);
    CHECK(start(place) + place.size.x == end);
    CHECK(start(*Rect::Of(text.object())) == text_start);
}
