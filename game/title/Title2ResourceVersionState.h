#pragma once

#include "game/title/Title2Scene.h"

namespace solvane {

// Downloads the resources that are needed to enter the game: all of them, or only the first part for a player
// who begins with the tutorial.
struct Title2ResourceVersionState final : TitleState {
    void Enter() override;

private:
    Task<> Run();
    // The size of the download as a text for the player.
    static std::string SizeText(int64_t bytes);
    void RecordVersion(bool all, int version);
    void ShowError();
    // Shows the progress of the main download until it ends.
    Task<> Watch();
};

}
