#include "tests/support/Gallery.h"

#include "engine/core/Text.h"
#include "engine/device/Phone.h"
#include "engine/localisation/Localisation.h"
#include "engine/render/Device.h"
#include "engine/scene/Template.h"
#include "game/core/MenuManager.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

using namespace engine;

static std::map<std::string, Exhibit::Show>& Exhibits() {
    static std::map<std::string, Exhibit::Show> exhibits;
    return exhibits;
}

Exhibit::Exhibit(std::string name, Show show) { Exhibits()[std::move(name)] = show; }

// Whatever a template shows must have room for the longest name or text of its kind: keys that differ in
// their numbers only are of one kind.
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

void Exhibit::ShowAll(const std::string& wanted) {
    for (glm::ivec2 size : {glm::ivec2{1280, 720}, glm::ivec2{1560, 720}}) {
        Gallery gallery(size);
        UseLongestTexts();
        for (auto& [name, show] : Exhibits())
            if (name.find(wanted) != std::string::npos) gallery.Show(name, show);
    }
}

void Exhibit::VisitAll(Gallery& gallery, const std::string& wanted,
                       std::function<void(const std::string& name)> visitor) {
    struct Visited {};
    for (auto& [name, show] : Exhibits()) {
        if (name.find(wanted) == std::string::npos) continue;
        bool visited = true;
        for (int number = 0; visited; ++number) {
            int seen = 0;
            visited = false;
            gallery.visit = [&](const std::string& state) {
                if (seen++ < number) return;
                visited = true;
                visitor(name + " " + state);
                throw Visited();
            };
            try {
                gallery.Show(name, show);
            } catch (const Visited&) {
            }
        }
    }
}

Gallery::Gallery(glm::ivec2 size, bool pictures)
    : game({.pictures = pictures, .size = size}), suffix_(size.x > 1280 ? "-phone" : "") {
    std::filesystem::create_directories("build/gallery");
    // A phone has a notch and a bar to swipe on.
    if (!suffix_.empty()) Phone::SetSafeInsets({48, 0, 48, 20});
}

void Gallery::Show(const std::string& name, void (*show)(Gallery&)) {
    struct Tidy {
        Game& game;
        ~Tidy() {
            engine::Scene::Close(*engine::Scene::FindOpen("Gallery"));
            solvane::MenuManager::instance()->UnLoadAllScene().Forget();
            solvane::UIManager::instance()->SystemUI()->DeleteAllPopup();
            solvane::UIManager::instance()->CloseKeyGuide();
            game.Frames(2);
        }
    };
    name_ = name;
    auto& canvas = ui::Screen(engine::Scene::Open("Gallery", nullptr), "Exhibit", 900);
    Tidy tidy{game};
    screen_ = &canvas.object();
    ui::Fill(*screen_, "Back", theme.background);
    room = &ui::Column(*screen_, "Room", {.spacing = 32, .padding = 48, .along = Align::Middle});
    taken_ = false;
    show(*this);
    if (!taken_) Take("");
}

ShownScene::ShownScene(Gallery& gallery, const char* key)
    : scene_(engine::Scene::Open(key, AuthoredScene::Find(key))) {
    gallery.room->object().Parent()->SetActive(false);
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

SceneObject& Gallery::Add(std::string_view key) { return Make(key, room->object()); }
SceneObject& Gallery::AddWindow(std::string_view key) { return Make(key, *screen_); }

void Gallery::Take(const std::string& state) {
    taken_ = true;
    // A second, for animations to end.
    for (int i = 0; i < 12; ++i)
        game.engine.Step(1.0 / 12);
    if (visit) return visit(state);
    Device::SavePng(
        fmt::format("build/gallery/{}{}{}.png", name_, state.empty() ? "" : "-" + state, suffix_));
    CheckTexts();
}

void Gallery::CheckTexts() {
    // Smaller letters can't be read on a phone.
    constexpr float smallest = 18;
    for (auto& label : screen_->GetAllInChildren<Label>()) {
        if (label->text.empty()) continue;
        if (label->autoSize) label->fontSize = std::min(smallest, label->maxSize);
        glm::vec2 area = Rect::Of(label->object())->Area(), text = label->TextSize(area.x);
        INFO(name_, suffix_, ": ", label->object().DebugName(), " \"", label->text, "\" needs ", text.x,
             " x ", text.y, " and has ", area.x, " x ", area.y);
        CHECK((text.x <= area.x + 2 && text.y <= area.y + 2));
    }
}
