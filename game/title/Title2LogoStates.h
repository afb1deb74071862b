#pragma once

#include "game/title/Title2Scene.h"

namespace solvane {

// From the first frame to the account: service end, access, logos and the save file, music.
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
