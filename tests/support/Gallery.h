#pragma once

#include "engine/ui/Build.h"
#include "game/core/LocalizeManager.h"
#include "game/ui/WindowBase.h"
#include "tests/support/Game.h"

// Shows UI templates, finds texts that don't fit, and saves pictures in build/gallery. To show a template,
// add an exhibit to tests/game/gallery:
//
//     static const Exhibit dots("dots", [](Gallery& gallery) {
//         gallery.Add<DotIndicator>("UI/Common/DotIndicator").Initialize(5, 2);
//     });
class Gallery {
public:
    explicit Gallery(glm::ivec2 size, bool pictures = true);

    Game game;
    // If set, `Take` calls this function instead of saving an image.
    std::function<void(const std::string& state)> visit;
    // Whether `Show` connects a gamepad before it shows an exhibit.
    bool connectsGamepad;
    // Fills the screen behind everything.
    engine::Image* background = nullptr;
    // The column in which `Add` puts the objects that it creates from templates.
    engine::LayoutGroup* column = nullptr;

    template <class T> T& Add(std::string_view templateKey) {
        return Add(templateKey).template GetRequired<T>();
    }
    engine::SceneObject& Add(std::string_view templateKey);
    // Adds a window, which fills the screen except for what a notch covers.
    template <class T> T& AddWindow(std::string_view templateKey) {
        return AddWindow(templateKey).template GetRequired<T>();
    }
    engine::SceneObject& AddWindow(std::string_view templateKey);
    // Adds something that fills the whole screen, such as the HUD of a battle.
    template <class T> T& AddScreen(std::string_view templateKey) {
        return AddScreen(templateKey).template GetRequired<T>();
    }
    engine::SceneObject& AddScreen(std::string_view templateKey);
    // Saves an image of the exhibit as it looks now. An exhibit with several states, such as the pages of a
    // menu, calls this for each state, with a name for the state.
    void Take(const std::string& state);

private:
    friend struct Exhibit;
    void Show(const std::string& name, void (*show)(Gallery&));
    void CheckTexts();
    engine::SceneObject* screen_ = nullptr;
    // The parent of windows: the part of the screen that no notch covers.
    engine::SceneObject* safe_ = nullptr;
    std::string name_;
    // The states for which `Take` was called, by name. The value is true if a window or menu was open then.
    std::map<std::string, bool> takenStates_;
    // Parts of the pictures' file names.
    std::string folder_, suffix_;
};

// Shows a whole scene, and hides the gallery's screen and the title scene.
class ShownScene {
public:
    ShownScene(Gallery& gallery, const char* key);
    ~ShownScene();

private:
    static void ShowTitle(bool is_shown);
    engine::Scene& scene_;
};

// Something that the gallery shows, such as a window. `GALLERY=dots ctest --test-dir build/test -R gallery`
// shows only exhibits with "dots" in their names.
struct Exhibit {
    using Show = void (*)(Gallery& gallery);
    // Adds the exhibit to the test cases of the source file `file`.
    Exhibit(std::string name, Show show, const char* file = __builtin_FILE());

private:
    struct Known;
    static std::map<std::string, Known>& All();
    // The exhibits that the running test case shows: those in the test's source file whose names contain the
    // text of the environment variable GALLERY.
    static std::map<std::string, Known*> Wanted();
    // Draws the exhibits at the sizes of a PC, a phone and other screens.
    static void Draw();
    // Tests the windows with the keyboard alone and with the gamepad alone.
    static void Walk();
    // Tests the windows of an exhibit with WindowWalk. WindowWalk closes all windows, so the exhibit is shown
    // again for each of its states in which a window or menu is open.
    static void Walk(Gallery& gallery, const std::string& name, const Known& exhibit, bool gamepad);
};

inline void LoadTexts(Gallery& gallery, std::initializer_list<const char*> tables) {
    for (const char* table : tables)
        gallery.game.Run(solvane::LocalizeManager::instance()->LoadStringTableAsync(table));
}

// Shows a pop-up that doesn't close by itself, and closes it after the answer.
inline engine::Task<> AskOnce(engine::Ref<solvane::PopupTransition> popup) {
    co_await popup->Ask();
    popup->Close();
}

// Adds a row in which several widgets stand side by side.
inline engine::SceneObject& Shelf(Gallery& gallery, const char* name, float height = 192) {
    auto& row = engine::ui::Row(*gallery.column, name, {.spacing = 24, .along = engine::Align::Middle});
    engine::ui::Sized(row, {1600, height});
    return row.object();
}

template <class T> T& Put(engine::SceneObject& shelf, const char* key) {
    return engine::AuthoredTemplate::Find(key)->Instantiate(shelf).template GetRequired<T>();
}
