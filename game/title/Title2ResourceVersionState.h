#pragma once

#include "game/title/Title2Scene.h"

namespace solvane {

// Fetches what the game needs before it can be entered: all of it, or for the tutorial the first part.
struct Title2ResourceVersionState final : TitleState {
    void Enter() override;

private:
    Task<> Run();
    // What the player is told about the size.
    static std::string SizeText(int64_t bytes);
    void RecordVersion(bool all, int version);
    void TellError();
    // Shows how far the main download is, until it ends.
    Task<> Watch();
};

}
