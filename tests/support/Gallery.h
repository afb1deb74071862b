#pragma once

#include "engine/ui/Build.h"
#include "game/core/LocalizeManager.h"
#include "game/ui/WindowBase.h"
#include "tests/support/Game.h"

// Shows templates in their states, takes a picture of each and finds texts that don't fit: on a PC with a
// gamepad and on a phone, a few also in 4:3 and 21:9. The pictures lie in build/gallery. Windows are also
// used and left with the keyboard alone and with the gamepad alone. An exhibit is a few lines, beside its
// fellows in tests/game/gallery:
//
//     static const Exhibit dots("dots", [](Gallery& gallery) {
//         gallery.Add<DotIndicator>("UI/Common/DotIndicator").Initialize(5, 2);
//     });
class Gallery {
public:
    explicit Gallery(glm::ivec2 size, bool pictures = true);

    Game game;
    // What becomes of each state instead of a picture.
    std::function<void(const std::string& state)> visit;
    // While an exhibit begins.
    bool hasGamepad;
    // Fills the screen behind everything.
    engine::Image* back = nullptr;
    // Instances stand here one below the other.
    engine::LayoutGroup* room = nullptr;

    template <class T> T& Add(std::string_view templateKey) { return Add(templateKey).template Need<T>(); }
    engine::SceneObject& Add(std::string_view templateKey);
    // A window fills the screen, but for what a notch covers.
    template <class T> T& AddWindow(std::string_view templateKey) {
        return AddWindow(templateKey).template Need<T>();
    }
    engine::SceneObject& AddWindow(std::string_view templateKey);
    // What fills all of it, as the display of a fight does.
    template <class T> T& AddScreen(std::string_view templateKey) {
        return AddScreen(templateKey).template Need<T>();
    }
    engine::SceneObject& AddScreen(std::string_view templateKey);
    // A picture of one state, for exhibits that have several.
    void Take(const std::string& state);

private:
    friend struct Exhibit;
    void Show(const std::string& name, void (*show)(Gallery&));
    void CheckTexts();
    engine::SceneObject* screen_ = nullptr;
    // Where the game's own pages and windows stand.
    engine::SceneObject* safe_ = nullptr;
    std::string name_;
    // The states that were shown, each with whether a window was open.
    std::map<std::string, bool> taken_;
    // Of the pictures.
    std::string folder_, suffix_;
};

// A whole scene, in place of the gallery's screen and of the title.
class ShownScene {
public:
    ShownScene(Gallery& gallery, const char* key);
    ~ShownScene();

private:
    static void ShowTitle(bool is_shown);
    engine::Scene& scene_;
};

// Those of a file are test cases of that file. `GALLERY=dots ctest --test-dir build/test -R gallery` shows
// only what is named so.
struct Exhibit {
    using Show = void (*)(Gallery& gallery);
    Exhibit(std::string name, Show show, const char* file = __builtin_FILE());

private:
    struct Known;
    static std::map<std::string, Known>& All();
    // Of the test case's file.
    static std::map<std::string, Known*> Wanted();
    // At the sizes of a phone and of a PC.
    static void Draw();
    static void Walk();
    // Each state is the last that its exhibit shows, as the walk uses and closes whatever is open.
    static void Walk(Gallery& gallery, const std::string& name, const Known& exhibit, bool gamepad);
};

inline void LoadTexts(Gallery& gallery, std::initializer_list<const char*> tables) {
    for (const char* table : tables)
        gallery.game.Run(solvane::LocalizeManager::instance()->LoadStringTableAsync(table));
}

// Whoever asks closes the window after the answer.
inline engine::Task<> AskOnce(engine::Ref<solvane::PopupTransition> popup) {
    co_await popup->Ask();
    popup->Close();
}

// A row for instances that stand side by side.
inline engine::SceneObject& Shelf(Gallery& gallery, const char* name, float height = 192) {
    auto& row = engine::ui::Row(*gallery.room, name, {.spacing = 24, .along = engine::Align::Middle});
    engine::ui::Sized(row, {1600, height});
    return row.object();
}

template <class T> T& Put(engine::SceneObject& shelf, const char* key) {
    return engine::AuthoredTemplate::Find(key)->Instantiate(shelf).template Need<T>();
}
