#include "tests/support/Gallery.h"

#include "engine/core/Ranges.h"
#include "engine/core/Text.h"
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "engine/localisation/Localisation.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Template.h"
#include "game/core/MenuManager.h"
#include "game/core/UIManager.h"
#include "game/ui/SafeAreaAdjuster.h"
#include "game/ui/SystemUI.h"
#include "game/ui/WebViewPopup.h"
#include "tests/support/ScreenFaults.h"
#include "tests/support/WindowWalk.h"

using namespace engine;

struct Exhibit::Known {
    Show show;
    const char* file;
    // The exhibit's states, such as the pages of a menu, by name. The value is true if a window or menu is
    // open in that state. `Walk` tests only the states with the value true.
    std::map<std::string, bool> states;
};

std::map<std::string, Exhibit::Known>& Exhibit::All() {
    static std::map<std::string, Known> all;
    return all;
}

Exhibit::Exhibit(std::string name, Show show, const char* file) {
    All()[std::move(name)] = {show, file, {}};
    // This constructor runs for each exhibit, but doctest drops equal test cases. So each file has only these
    // two test cases.
    using Case = doctest::detail::TestCase;
    doctest::detail::regTest(Case(&Draw, file, 1, {}) * "the exhibits can be shown, and their texts fit");
    doctest::detail::regTest(Case(&Walk, file, 2, {}) *
                             "the windows can be used and left with the keyboard alone, and with the gamepad "
                             "alone");
}

std::map<std::string, Exhibit::Known*> Exhibit::Wanted() {
    const char* name = std::getenv("GALLERY");
    const auto& file = doctest::getContextOptions()->currentTest->m_file;
    std::map<std::string, Known*> wanted;
    for (auto& [exhibit, known] : All())
        if (file == known.file && exhibit.find(name ? name : "") != std::string::npos)
            wanted[exhibit] = &known;
    return wanted;
}

// Replaces each text by the longest text whose key differs only in the numbers. So the test finds UI
// templates that have no room for the longest text.
static void UseLongestTexts() {
    auto kind = [](std::string key) {
        std::erase_if(key, [](char c) { return isdigit(uint8_t(c)); });
        return key;
    };
    for (auto& file : std::filesystem::directory_iterator("content/texts/ja")) {
        auto& entries = const_cast<StringTable&>(*Localisation::GetTableNow(file.path().stem())).entries;
        std::map<std::string, std::string> longest;
        for (auto& [key, text] : entries)
            if (std::string& of = longest[kind(key)]; Length(text) > Length(of)) of = text;
        for (auto& [key, text] : entries)
            text = longest[kind(key)];
    }
}

// Further screen sizes, with the aspect ratios 4:3 and 21:9. Only a few exhibits are drawn at these sizes,
// one for each kind of screen: home, a list, a grid, the HUD, a picture that fills the screen, and a story.
constexpr glm::ivec2 otherSizes[] = {{1024, 768}, {1680, 720}};
constexpr std::string_view inOtherSizes[] = {"home",      "presents", "style-list",
                                             "hud-field", "gachas",   "story"};

// Returns the screen sizes in the environment variable GALLERY_SIZE, such as "1024x768 2400x1080". By
// default, those of a PC and a phone, and `otherSizes`.
static std::vector<glm::ivec2> Sizes() {
    const char* wanted = std::getenv("GALLERY_SIZE");
    if (!wanted) return {{1280, 720}, {1560, 720}, otherSizes[0], otherSizes[1]};
    std::vector<glm::ivec2> sizes;
    std::istringstream words(wanted);
    char times;
    for (glm::ivec2 size; words >> size.x >> times >> size.y;)
        sizes.push_back(size);
    return sizes;
}

void Exhibit::Draw() {
    const auto wanted = Wanted();
    if (wanted.empty()) return;
    const LoggedErrors errors;
    for (glm::ivec2 size : Sizes()) {
        auto drawn = wanted;
        if (!std::getenv("GALLERY_SIZE") && Contains(otherSizes, size))
            std::erase_if(drawn, [](auto& exhibit) { return !Contains(inOtherSizes, exhibit.first); });
        if (drawn.empty()) continue;
        Gallery gallery(size);
        UseLongestTexts();
        for (auto& [name, exhibit] : drawn) {
            gallery.Show(name, exhibit->show);
            exhibit->states = gallery.takenStates_;
        }
    }
    CHECK(errors.texts.empty());
}

void Exhibit::Walk() {
    auto wanted = Wanted();
    const auto hasNoWindow = [](const auto& exhibit) {
        const auto& states = exhibit.second->states;
        return !states.empty() && std::ranges::none_of(states, [](auto& state) { return state.second; });
    };
    std::erase_if(wanted, hasNoWindow);
    if (wanted.empty()) return;
    Gallery gallery({1280, 720}, false);
    for (auto& [name, exhibit] : wanted) {
        if (exhibit->states.empty()) {
            gallery.visit = [](auto&) {};
            gallery.Show(name, exhibit->show);
            exhibit->states = gallery.takenStates_;
        }
        for (bool gamepad : {false, true})
            Walk(gallery, name, *exhibit, gamepad);
    }
}

void Exhibit::Walk(Gallery& gallery, const std::string& name, const Known& exhibit, bool gamepad) {
    // The message about the end of the service can't be closed.
    const bool staysOpen = name == "service-end";
    struct Visited {};
    gallery.connectsGamepad = gamepad;
    for (auto& [state, hasWindow] : exhibit.states) {
        if (!hasWindow) continue;
        gallery.visit = [&](const std::string& now) {
            if (now != state) return;
            const std::string where =
                fmt::format("{} {} by {}", name, state, gamepad ? "gamepad" : "keyboard");
            CAPTURE(where);
            WindowWalk walk(gallery.game, gamepad);
            // Once a password has been typed in the data-link window, the Cancel key doesn't press the cancel
            // button. So test only `Leave`, which also tries other keys.
            if (name != "data-link" || state != "password-typed") walk.UseEverything();
            if (!staysOpen) walk.Leave();
            throw Visited();
        };
        try {
            gallery.Show(name, exhibit.show);
        } catch (const Visited&) {
        }
    }
}

// Recognises phones by their aspect ratio. Even wider screens belong to PCs.
static bool IsPhone(glm::ivec2 size) {
    const float shape = float(size.x) / float(size.y);
    return shape > 2 && shape < 2.3f;
}

Gallery::Gallery(glm::ivec2 size, bool pictures)
    : game({.pictures = pictures, .size = size}), connectsGamepad(!IsPhone(size)) {
    if (std::getenv("GALLERY_SIZE"))
        folder_ = fmt::format("{}x{}/", size.x, size.y);
    else if (size != glm::ivec2(1280, 720))
        suffix_ = IsPhone(size) ? "-phone" : size.x > 2 * size.y ? "-21x9" : "-4x3";
    std::filesystem::create_directories("build/gallery/" + folder_);
    if (!IsPhone(size)) return;
    // Insets for a notch at the sides and the system's bar at the bottom.
    LocalDevice::SetSafeInsets(glm::vec4(88, 0, 88, 38) * (float(size.y) / 720));
}

void Gallery::Show(const std::string& name, void (*show)(Gallery&)) {
    struct Tidy {
        Game& game;
        ~Tidy() {
            engine::Scene::Close(*engine::Scene::FindOpen("Gallery"));
            solvane::MenuManager::instance()->UnLoadAllScene().Forget();
            solvane::UIManager::instance()->SystemUI()->DeleteAllPopup();
            solvane::UIManager::instance()->CloseKeyGuide();
            game.StepFrames(2);
        }
    };
    name_ = name;
    auto& canvas = ui::Screen(engine::Scene::Open("Gallery", nullptr), "Exhibit", 900);
    Tidy tidy{game};
    screen_ = &canvas.object();
    background = &ui::Fill(*screen_, "Back", theme.background);
    safe_ = &ui::Area(*screen_, "SafeArea").object();
    auto& safe = safe_->Add<solvane::SafeAreaAdjuster>();
    safe._foot = 64;
    safe.ForceUpdateSafeArea();
    column = &ui::Column(*safe_, "Room", {.spacing = 32, .padding = 48, .along = Align::Middle});
    takenStates_.clear();
    Input::ConnectGamepad(connectsGamepad);
    show(*this);
    if (takenStates_.empty()) Take("");
}

ShownScene::ShownScene(Gallery& gallery, const char* key)
    : scene_(engine::Scene::Open(key, AuthoredScene::Find(key))) {
    gallery.background->object().Parent()->SetActive(false);
    ShowTitle(false);
}

ShownScene::~ShownScene() {
    engine::Scene::Close(scene_);
    ShowTitle(true);
}

void ShownScene::ShowTitle(bool is_shown) {
    for (const auto& root : engine::Scene::FindOpen("Assets/Scenes/Title2")->Roots())
        root->SetActive(is_shown);
}

static SceneObject& Make(std::string_view key, SceneObject& parent) {
    auto made = AuthoredTemplate::Find(key);
    if (!made) throw Error("there is no template {}", key);
    return made->Instantiate(parent);
}

SceneObject& Gallery::Add(std::string_view key) { return Make(key, column->object()); }
SceneObject& Gallery::AddWindow(std::string_view key) { return Make(key, *safe_); }

SceneObject& Gallery::AddScreen(std::string_view key) { return Make(key, *screen_); }

void Gallery::Take(const std::string& state) {
    // Run for one second, so that animations end.
    for (int i = 0; i < 12; ++i)
        game.engine.Step(1.0 / 12);
    // Wait for web pages, which are loaded from the server.
    const auto isLoading = [](auto& view) {
        return view->IsOpen() && view->LoadingSpinner && view->LoadingSpinner->IsActive();
    };
    game.Until([&] { return std::ranges::none_of(FindAll<solvane::WebView>(), isLoading); }, 10);
    takenStates_[state] = WindowWalk::CountOpenWindows() > 0;
    if (visit) return visit(state);
    GraphicsDevice::SavePng(
        fmt::format("build/gallery/{}{}{}{}.png", folder_, name_, state.empty() ? "" : "-" + state, suffix_));
    CheckTexts();
    for (const std::string& fault : ScreenFaults())
        FAIL_CHECK(folder_, name_, state.empty() ? "" : "-" + state, suffix_, ": ", fault);
}

void Gallery::CheckTexts() {
    // Smaller letters can't be read on a phone.
    constexpr float smallest = 22;
    for (auto& label : screen_->GetAllInChildren<Label>()) {
        if (label->text.empty()) continue;
        if (label->autoSize) label->fontSize = std::min(smallest, label->maxSize);
        glm::vec2 area = Rect::Of(label->object())->ActualSize(), text = label->TextSize(area.x);
        INFO(name_, suffix_, ": ", label->object().DebugName(), " \"", label->text, "\" needs ", text.x,
             " x ", text.y, " and has ", area.x, " x ", area.y);
        CHECK((text.x <= area.x + 2 && text.y <= area.y + 2));
    }
}
