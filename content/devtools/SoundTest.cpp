/*
 * Builds the sound test scene from code and registers a jump to it. The helpers add rows of
 * widgets and hand them to the SoundTest component, either in a small struct or by appending to
 * its lists. The component therefore has to exist before the rows do. Sheets, cues and streams are
 * chosen and played in the left half; volumes and system voices fill the right half. The stored
 * pointers refer to widgets that the scene owns, so they are valid just as long as its objects
 * exist.
 */
#include "game/devtools/SoundTest.h"
#include "content/ui/Widgets.h"
#include "engine/render/Camera.h"
#include "game/devtools/SceneJump.h"

using namespace solvane;

namespace {

// All sound sheets in content/Sound.
const std::vector<std::string> sheetNames = {"battle",
                                             "bgm_btl_normal",
                                             "bgm_daily_quest_01",
                                             "bgm_event_no_sd",
                                             "bgm_field",
                                             "bgm_gacha",
                                             "bgm_gacha_result",
                                             "bgm_gacha_top",
                                             "bgm_hensei",
                                             "bgm_home",
                                             "bgm_kousou",
                                             "bgm_log_in_bonus",
                                             "bgm_mission",
                                             "bgm_quest",
                                             "bgm_story",
                                             "bgm_style",
                                             "bgm_title",
                                             "config_se_normal",
                                             "config_se_system",
                                             "config_vo",
                                             "field",
                                             "footsteps",
                                             "gacha",
                                             "jingle_kousou",
                                             "login_bonus",
                                             "map",
                                             "menu",
                                             "quest",
                                             "result",
                                             "scn",
                                             "shop",
                                             "status",
                                             "story",
                                             "vo_title_call",
                                             "voice_1001",
                                             "voice_1002",
                                             "voice_1003",
                                             "voice_2001",
                                             "voice_2002",
                                             "voice_2003",
                                             "voice_battle",
                                             "voice_battle_enemy",
                                             "voice_battle_mio",
                                             "voice_battle_ren",
                                             "voice_battle_sora",
                                             "voice_free_npc",
                                             "voice_free_talk",
                                             "voice_gacha",
                                             "voice_home_101",
                                             "voice_home_102",
                                             "voice_home_201",
                                             "voice_home_301",
                                             "voice_home_401",
                                             "voice_login_bonus_101",
                                             "voice_login_bonus_102",
                                             "voice_login_bonus_201",
                                             "voice_login_bonus_301",
                                             "voice_login_bonus_401",
                                             "voice_system"};

LayoutGroup& Line(ui::Parent rows) { return ui::Row(rows, "Line", {.spacing = 16}); }

// Returns the widgets but leaves `names` as it is; the caller can fill that in. The widths add up
// to 150 + 72 + 560 + 72 = 854, and three gaps of 16 make 902, which fits into the 920 of a half.
SoundTest::Choice Choose(ui::Parent rows, const char* caption) {
    auto& line = Line(rows);
    ui::Sized(ui::Text(line, "Caption", caption, {.size = theme.small, .color = theme.faint}), {150, 64});
    SoundTest::Choice choice;
    choice.up = &ui::PushButton<CustomButton>(line, "Up", "◀", ui::ButtonKind::Plain, {72, 64});
    choice.text = &parts::Line(line, "Name", 64, {.size = theme.small, .horizontal = Align::Middle});
    ui::Sized(*choice.text, {560, 64});
    choice.down = &ui::PushButton<CustomButton>(line, "Down", "▶", ui::ButtonKind::Plain, {72, 64});
    return choice;
}

SoundTest::Player Play(ui::Parent rows) {
    auto& line = Line(rows);
    // An empty area as wide as a caption of Choose, so that the Play button starts below the first
    // arrow of the row above.
    ui::Sized(ui::Area(line, "Room"), {150, 64});
    SoundTest::Player player;
    player.play = &ui::PushButton<CustomButton>(line, "Play", "再生", ui::ButtonKind::Main, {220, 64});
    player.stop = &ui::PushButton<CustomButton>(line, "Stop", "停止", ui::ButtonKind::Plain, {220, 64});
    player.loop = &ui::Switch(line, "Loop");
    ui::Sized(ui::Text(line, "LoopText", "ループ", {.size = theme.small}), {100, 64});
    return player;
}

// Entry i of `text_volume_list` and entry i of `slider_volume_list` belong to the same row,
// because both are appended in the same pass. The texts start out empty, and the sliders run from
// 0 to 1.
void AddVolumes(ui::Parent rows, SoundTest& test) {
    for (int i = 0; i < 4; ++i) {
        auto& line = Line(rows);
        auto& text = ui::Text(line, "Volume", "", {.size = theme.small});
        ui::Sized(text, {260, 56});
        test.text_volume_list.emplace_back(&text);
        test.slider_volume_list.emplace_back(&ui::Slide(line, "Slider", 0, 1, 400));
    }
}

// The position in `system_voice_list` tells the fields apart: 0 is the character, 1 the action, 2
// and 3 the costumes. Changing the order of the captions therefore changes what a reader of the
// list gets.
void AddVoices(ui::Parent rows, SoundTest& test) {
    // The first pair is spelled out because it gives the list its element type; the bare braces
    // after it are converted to that type.
    for (const auto& [caption, value] : {std::pair("キャラID", "101"),
                                         {"アクション", "2"},
                                         {"コスチューム1", "0"},
                                         {"コスチューム2", "0"}}) {
        auto& line = Line(rows);
        ui::Sized(ui::Text(line, "Caption", caption, {.size = theme.small}), {260, 72});
        auto& field = ui::Field(line, "Number", "", 400);
        field.SetText(value, false);
        test.system_voice_list.emplace_back(&field);
    }
    // As wide as a row of the fields above: 260 + 16 + 400 = 676.
    test.system_voice_button =
        &ui::PushButton<CustomButton>(rows, "Voice", "システムボイス再生", ui::ButtonKind::Main, {676, 72});
}

// Two halves of 920, the gap of 40 between them and the padding of 20 at both ends make 1920. Rows
// have different widths, and `Align::Start` keeps their left ends in line.
LayoutGroup& Half(ui::Parent halves, const char* name) {
    auto& half = ui::Column(halves, name, {.spacing = 18, .across = Align::Start});
    ui::Sized(half, {920, 900});
    return half;
}

}

static const AuthoredScene soundTest("Assets/Scenes/SoundTest", [](Scene& scene) {
    scene.Add("Camera").Add<Camera>();
    auto& screen = ui::Screen(scene, "SoundTest");
    // Added before the widgets, because the helpers below write straight into it.
    auto& test = screen.object().Add<SoundTest>();
    ui::Fill(screen, "Back", theme.background);
    auto& halves =
        ui::Row(parts::SafeArea(screen), "Halves", {.spacing = 40, .padding = 20, .along = Align::Middle});
    auto& left = Half(halves, "Sounds");
    test.sheets = Choose(left, "キューシート");
    // Only the sheets are known in advance. The names of cues and streams aren't set here.
    test.sheets.names = sheetNames;
    auto& loads = Line(left);
    ui::Sized(ui::Area(loads, "Room"), {150, 64});
    test.load_button =
        &ui::PushButton<CustomButton>(loads, "Load", "ロード", ui::ButtonKind::Plain, {456, 64});
    test.unload_button =
        &ui::PushButton<CustomButton>(loads, "Unload", "アンロード", ui::ButtonKind::Plain, {456, 64});
    test.cues = Choose(left, "キュー");
    test.cue_player = Play(left);
    test.streams = Choose(left, "ストリーム");
    test.stream_player = Play(left);
    test.category_text = &ui::Text(left, "Category", "", {.size = theme.small, .color = theme.faint});
    ui::Sized(*test.category_text, {900, 48});
    auto& right = Half(halves, "Volumes");
    AddVolumes(right, test);
    AddVoices(right, test);
    // Added after both halves and over the whole screen. The component gets the object instead of
    // the image, so that it can switch the entire layer on and off. It is left active here.
    test.object_loading = &ui::Fill(screen, "Loading", theme.dim).object();
});
// The path has to equal the name under which the scene above is registered.
static const SceneJump soundTestJump("サウンドテスト", "Assets/Scenes/SoundTest");
