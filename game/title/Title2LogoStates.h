#pragma once

#include "game/title/Title2Scene.h"

namespace solvane {

// The states that run while the logos are shown: they check whether the service has ended, ask for access to
// the server, and load the save file.
class Title2LogoStates {
public:
    struct BootState final : TitleState {
        void Enter() override;
    };
    struct CheckServiceEndedState final : TitleState {
        void Enter() override;

    private:
        Task<> Check();
    };
    struct AccessServerState final : TitleState {
        void Enter() override;

    private:
        Task<> Access();
    };
    struct WaitState final : TitleState {
        void Update() override;
    };
};

struct Title2GameServiceWarnigState final : TitleState {
    void Enter() override;
};

// Binds the title's buttons and starts its music and film.
struct Title2InitState final : TitleState {
    void Enter() override;
};

struct Title2DeviceCheckState final : TitleState {
    void Enter() override;
};

}
