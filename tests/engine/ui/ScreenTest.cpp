/*
 * Builds small screens and checks how they respond to touches, typing, scrolling and layout. The
 * tests keep pointers to the controls that they create, and use them once the scene is built.
 * Fingers touches a place on the screen, so a click reaches whatever lies in front there, not
 * necessarily the control that was named. Row and Rows serve the list test alone: the list asks
 * Rows for its cells, and Rows fills them in.
 */
#include "engine/core/Text.h"
#include "engine/ui/Build.h"
#include "tests/support/Fingers.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

struct Row : ListCell {
    Ref<Label> label;
};

struct Rows : Behaviour, ListSource {
    TemplateOf<Row> cell{"Row", [](SceneObject& root) {
                             auto& image = root.Add<Rect>().object().Add<Image>();
                             image.color = theme.surface;
                             image.radius = theme.radius;
                             auto& row = ui::Row(root, "Row", {.padding = {24, 8}});
                             ui::Picture(row, "Icon", {72, 72}).color = theme.accent;
                             auto& label = ui::Text(row, "Name", "");
                             ui::Sized(label, {-1, -1}, 1);
                             ui::PushButton(row, "Buy", "交換", ui::ButtonKind::Main, {180, 64});
                             root.Add<Row>().label = &label;
                         }};
    int count = 200;
    int GetNumberOfCells(RecyclingList&) override { return count; }
    // The height of a cell without the gap to the next one. The test expects cell 150 at 150 *
    // 108, so the gap is 12.
    float GetCellViewSize(RecyclingList&, int) override { return 96; }
    ListCell& GetCellView(RecyclingList& list, int index, int) override {
        Row& row = list.GetCell(cell);
        // GetCell may return a cell that showed another row before. Without this line, it would
        // keep the old number.
        row.label->text = fmt::format("アイテム {}", index);
        return row;
    }
};

}

TEST_CASE("the controls of a settings screen react to touches") {
    Engine engine({.pictures = true, .size = {1280, 720}});
    LoggedErrors errors;
    Slider* volume = nullptr;
    Toggle* notices = nullptr;
    Button *close = nullptr, *behind = nullptr;
    TextInput* name = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        auto& screen = ui::Screen(scene, "Options");
        ui::Fill(screen, "Background", theme.background).bottomColor = theme.surface;
        behind = &ui::PushButton(screen, "Behind", "うしろ");
        ui::Fill(screen, "Dim", theme.dim);
        auto& window = ui::Panel(screen, "Window", {1000, 760});
        auto& rows = ui::Column(window, "Rows", {.spacing = 28, .padding = 48, .stretch = true});
        ui::Text(rows, "Title", "サウンド設定", {.size = theme.title, .weight = FontWeight::Bold});
        ui::Text(
            rows, "Note",
            "音量を<color=#4C8DFF>スライダー</color>で調整できます。変更はすぐに反映されます。長い説明文は、"
            "枠の幅で<b>折り返し</b>て表示されます。",
            {.size = theme.small, .color = theme.faint});
        auto line = [&](std::string text) -> LayoutGroup& {
            auto& row = ui::Row(rows, text);
            ui::Sized(row, {-1, 72});
            ui::Sized(ui::Text(row, "Label", text), {-1, -1}, 1);
            return row;
        };
        volume = &ui::Slide(line("BGM音量"), "Slider", 0, 10);
        notices = &ui::Switch(line("お知らせ通知"), "Switch");
        name = &ui::Field(line("プレイヤー名"), "Field", "名前を入力");
        ui::Spacer(rows);
        auto& buttons = ui::Row(rows, "Buttons", {.along = Align::Middle});
        ui::Sized(buttons, {-1, 80});
        ui::PushButton(buttons, "Back", "キャンセル");
        close = &ui::PushButton(buttons, "Ok", "決定", ui::ButtonKind::Main);
    });
    engine.Step();
    Fingers fingers(engine);
    int clicks = 0;
    close->clicked.Add([&] { ++clicks; });
    // Dim was added after this button and lies in front of it. A touch that gets through would
    // raise the count to 101.
    behind->clicked.Add([&] { clicks += 100; });
    fingers.Click(*close);
    CHECK(clicks == 1);
    fingers.Click(*behind);
    CHECK(clicks == 1);
    fingers.Click(*notices);
    CHECK(notices->IsOn());
    // The middle of the range 0 to 10 is 5. The drag ends 80 pixels further right and has to add
    // 2.5, a quarter of the range.
    fingers.Drag(Fingers::MiddleOf(volume->object()), Fingers::MiddleOf(volume->object()) + glm::vec2(80, 0));
    CHECK(volume->Value() == doctest::Approx(7.5));
    fingers.Click(*name);
    // The limit counts UTF-16 units, in which the emoji takes two: 1 + 2 + 1 uses up all four, so
    // the last letter is dropped.
    name->characterLimit = 4;
    name->Type("あ😀いう");
    CHECK(name->Text() == "あ😀い");
    name->Press(EditKey::Backspace);
    CHECK(name->Text() == "あ😀");
    for (int i = 0; i < 30; ++i)
        engine.Step();
    GraphicsDevice::SavePng("build/settings.png");
    CHECK(errors.texts.empty());
}

TEST_CASE("a long list creates only a few cells, and reuses these cells while scrolling") {
    Engine engine({.pictures = true, .size = {1280, 720}});
    RecyclingList* list = nullptr;
    Rows* rows = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        auto& screen = ui::Screen(scene, "Shop");
        ui::Fill(screen, "Background", theme.background);
        list = &ui::List(screen, "List");
        Rect::Of(list->object())->Fill(200, 100, 200, 100);
        rows = &list->object().Add<Rows>();
    });
    engine.Step();
    list->SetSource(rows);
    list->ReloadData();
    engine.Step();
    // Cells begin 108 apart, so cell 8 begins at 864 and cell 9 at 972. The visible part of the
    // list has to end between the two.
    CHECK(list->GetCellViewAt(0));
    CHECK(list->GetCellViewAt(8));
    CHECK_FALSE(list->GetCellViewAt(9));
    GraphicsDevice::SavePng("build/list.png");

    Fingers fingers(engine);
    fingers.Drag({600, 500}, {600, 200});
    CHECK(list->ScrollPosition() > 300);
    bool arrived = false;
    list->JumpTo(150, {.seconds = 0.2f, .whenDone = [&] { arrived = true; }});
    for (int i = 0; i < 20; ++i)
        engine.Step();
    CHECK(arrived);
    CHECK(list->ScrollPosition() == doctest::Approx(150 * 108));
    CHECK(list->GetCellViewAt(150)->object().IsActive());
    // Nine cells fill the view at the start. Fewer than 14 after a jump across some 150 rows means
    // that cells were reused.
    CHECK(list->object().Find("Content")->Children().size() < 14);
}

TEST_CASE("Japanese text wraps between two words where possible, although no spaces separate the words") {
    Engine engine;
    Label* label = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        label = &ui::Text(ui::Screen(scene, "Screen"), "Label", "");
        // At font size 20, a Japanese letter is 20 wide, so five of them fit into this width of
        // 100.
        Rect::Of(label->object())->AnchorAt({0.5, 0.5}, {0.5, 0.5}, {0, 0}).size = {100, 100};
    });
    label->fontSize = 20;
    struct Case {
        const char* text;
        int lines, characters;
    };
    // Line breaks, spaces and sprites count as characters, but known tags don't. The unknown tag x
    // is shown as text, which gives 11 characters. A line break at the end opens another, empty
    // line. Two letters at 200% and one at 100% take 40 + 40 + 20 = 100, which still fits into one
    // line.
    for (Case c :
         {Case{"あいうえお", 1, 5}, Case{"あいうえおか", 2, 6}, Case{"あいうえお。", 2, 6},
          Case{"a\nb\n", 3, 4}, Case{"hello hello hello", 2, 17}, Case{"<size=200%>あい</size>う", 1, 3},
          Case{"1 < 2 <x> <b>b</b>", 1, 11}, Case{"<sprite=2>A<br>B", 2, 4}, Case{"", 0, 0}}) {
        CAPTURE(c.text);
        label->text = c.text;
        CHECK(label->LineCount() == c.lines);
        CHECK(label->CharacterCount() == c.characters);
    }
    label->text = "あいう";
    CHECK(label->TextSize().x == doctest::Approx(60));

    // A word that doesn't fit into the first line moves to the next line as a whole.
    Rect::Of(label->object())->size.x = 200;
    // Ten letters fit into the width of 200. The word at index 7 would end at 13 with its full
    // stop, so the first line keeps just seven letters.
    label->text = "仲間の真ん中に立っている。";
    CHECK(label->LineCount() == 2);
    CHECK(label->LineOf(6) == 0);
    CHECK(label->LineOf(7) == 1);

    // Lines break between words where possible, even if a part of the next word would still fit into the
    // line.
    struct Word {
        const char* text;
        int begin;
    };
    // In the first text, the word at index 7 would end at 11 with its comma, one more than fits.
    // The last text has no words to break between, so its first line takes all ten letters.
    for (Word c : {Word{"レベルの上限が上がり、強くなる。", 7}, Word{"キャラクターのスタイルなら使えます", 7},
                   Word{"新しいスイーツのお店ができた", 8}, Word{"あいうえおかきくけこさしすせそたち", 10}}) {
        CAPTURE(c.text);
        label->text = c.text;
        CHECK(label->LineOf(c.begin - 1) == 0);
        CHECK(label->LineOf(c.begin) == 1);
        CHECK(label->LineCount() == 2);
    }

    // These texts are only a little longer than the line. They are broken near their middle, between two
    // words if possible, so that the second line doesn't consist of a single letter.
    Rect::Of(label->object())->size.x = 140;
    // Seven letters fit into the width of 140, and the texts have eight or nine. A full first line
    // would leave just one or two letters for the second.
    for (Word c : {Word{"スキップチケット", 4}, Word{"祭りのちょうちん", 3}, Word{"ダウンロード完了", 6},
                   Word{"プレイヤー経験値", 5}, Word{"キャラクター経験値", 6}}) {
        CAPTURE(c.text);
        label->text = c.text;
        CHECK(label->LineOf(c.begin - 1) == 0);
        CHECK(label->LineOf(c.begin) == 1);
    }
}

TEST_CASE("if an image's hit filter rejects a touch, the button behind the image receives the touch") {
    Engine engine;
    Button* button = nullptr;
    Image* cover = nullptr;
    StateAnimation* player = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        auto& screen = ui::Screen(scene, "Screen");
        button = &ui::PushButton(screen, "Button", "OK");
        player = &ui::Area(screen, "Cover").object().Add<StateAnimation>();
        player->AddInOut(FadeSheet(0.1f));
        cover = &player->object().Add<Image>();
    });
    int clicks = 0;
    button->clicked.Add([&] { ++clicks; });
    engine.Step();
    Fingers fingers(engine);
    fingers.Click(*button);
    CHECK(clicks == 0);
    // The filter returns whether the image takes the touch. In the middle of the screen the
    // distance is 0, and 0 > 30 is false, so the touch goes on to the button.
    cover->hitFilter = [](glm::vec2 point) { return glm::distance(point, designSize / 2.0f) > 30; };
    fingers.Click(*button);
    CHECK(clicks == 1);

    player->Play("In");
    // Play has to apply the start of the fade at once, without waiting for an engine step.
    CHECK(player->object().GetRequired<CanvasGroup>().alpha == 0);
    engine.Step(0.05);
    CHECK(player->IsPlaying("In"));
    engine.Step(0.06);
    CHECK_FALSE(player->IsPlaying("In"));
    CHECK(player->object().GetRequired<CanvasGroup>().alpha == 1);
}

TEST_CASE("grid cells that exactly fill a row stay in one row at any screen size") {
    for (int width = 900; width < 1100; width += 7) {
        CAPTURE(width);
        Engine engine({.size = {width, width * 3 / 4}});
        std::vector<Rect*> cells;
        Scene::Open("test", [&](Scene& scene) {
            // Two cells of 940 and the gap of 40 add up to 1920, with no room to spare. A tiny
            // rounding error in the scale would be enough to push the second cell into the next
            // row.
            auto& grid = ui::Grid(ui::Screen(scene, "Menu"), "Grid", {940, 300}, {.spacing = 40});
            for (int i = 0; i < 2; ++i)
                cells.push_back(&ui::Area(grid, "Cell"));
        });
        engine.Step();
        CHECK(cells[0]->position.y == cells[1]->position.y);
    }
}

TEST_CASE("a new control has the right position even before the screen is drawn") {
    struct Maker : Behaviour {
        Ref<Rect> made;
        glm::vec2 corner = {0, 0};
        void OnFrame() override {
            // Reading comes before creating, so the position is read one frame after the control
            // was made, not in the same frame.
            if (made) corner = made->ToScreen()[2];
            if (!made) made = &object().AddChild("Made").Add<Rect>().AnchorAt({0, 1}, {0, 1}, {300, -200});
        }
    };
    Engine engine({.size = {1280, 720}});
    auto& maker = ui::Screen(Scene::Open("test"), "Screen").object().Add<Maker>();
    const float scale = maker.object().GetRequired<Canvas>().Scale();
    // This runs two engine steps before the screen is drawn: `maker` creates the control in the first step,
    // and reads the control's position in the second.
    engine.StepPicture(1.0 / 30);
    // The control hangs 300 to the right of the top left corner and 200 below it. Its y is -200
    // because y points up in the UI, but down on the screen.
    CHECK(glm::distance(maker.corner, glm::vec2(300, 200) * scale) < 0.5f);
}
