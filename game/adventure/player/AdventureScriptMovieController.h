#pragma once

#include "engine/audio/MoviePlayer.h"
#include "game/adventure/engine/AdventureScriptBlockController.h"
#include "game/adventure/player/StoryPart.h"

namespace solvane {

// Plays the films of a story. A film is stopped when the next block of the story's script begins.
class AdventureScriptMovieController final : public StoryPart, public RecordHandler<ScriptMovieInfo> {
public:
    // Set by the scene. The MoviePlayer's scene object is active from the start of a film until `stopVideo`
    // is called.
    Ref<MoviePlayer> movie_controller;

    void playVideo(const std::string& file);
    void stopVideo();
    // True while the film is loading or playing.
    bool isPlaying() const;

    void Begin(const AdventureScriptBlock&) override { stopVideo(); }
    void Execute(std::shared_ptr<const ScriptMovieInfo> movie) override;
    bool IsBusy() const override;
    void End() override { stopVideo(); }
};

}
