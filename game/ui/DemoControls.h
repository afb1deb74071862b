#pragma once

#include "engine/render/Camera.h"
#include "game/ui/CustomButton.h"

// The player's controls during a cut scene.
namespace solvane {

// The buttons that are available during a cut scene: one covers the whole screen, the other opens the pause
// menu.
class DemoController final : public Behaviour {
public:
    Ref<CustomButton> _full_screen, _menu;
    void AddClickEvent(Callback<> listener) { _full_screen->AddClickEvent(std::move(listener)); }
    void AddClickEventMenu(Callback<> listener) { _menu->AddClickEvent(std::move(listener)); }
};

// The pause menu of cut scenes.
class DemoPaused final : public Behaviour {
public:
    Ref<CustomButton> _resume, _skip, _log, _option, _fullscreen;

    void AddClickEventResume(Callback<> listener) { _resume->AddClickEvent(std::move(listener)); }
    void AddClickEvent(Callback<> listener) { _skip->AddClickEvent(std::move(listener)); }
    void AddClickEventLog(Callback<> listener) { _log->AddClickEvent(std::move(listener)); }
    void AddClickEventOption(Callback<> listener) { _option->AddClickEvent(std::move(listener)); }
    void AddClickEventFullScreen(Callback<> listener) { _fullscreen->AddClickEvent(std::move(listener)); }
};

// For cut scenes with their own camera: draws the user interface on top of what `demoCamera` shows.
class DemoCameraController final : public Behaviour {
public:
    Ref<Camera> demoCamera;

protected:
    void OnCreate() override;
};

}
