/*
 * Looks up a film by its master data ID, plays it through the scene's MoviePlayer and tells the
 * story whether it has to wait. Execute starts a film, and an ID without a row only logs an error.
 * Begin and End both go through stopVideo, so a film doesn't outlast its block.
 */
#include "game/adventure/player/AdventureScriptMovieController.h"

#include "game/adventure/engine/AdventureSkipController.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

void AdventureScriptMovieController::Execute(std::shared_ptr<const ScriptMovieInfo> movie) {
    const int id = movie->adventureMovieMasterID;
    if (const auto row = MasterDataAccessor::instance()->GetAdventureMovieMaster(id))
        playVideo(row->addressableName);
    else
        log::Error("a story plays film {}, which is not in the master data", id);
}

void AdventureScriptMovieController::playVideo(const std::string& file) {
    movie_controller->object().SetActive(true);
    movie_controller->SetFile(file);
    movie_controller->Play();
}

void AdventureScriptMovieController::stopVideo() {
    movie_controller->Stop();
    movie_controller->object().SetActive(false);
}

bool AdventureScriptMovieController::isPlaying() const {
    using enum MoviePlayer::Status;
    const auto status = movie_controller->GetStatus();
    // Preparing and Ready count as playing, or the story would run on between the call of Play and
    // the film's actual start.
    return status == Preparing || status == Ready || status == Playing;
}

// A film doesn't delay the story while the player skips or fast-forwards.
bool AdventureScriptMovieController::IsBusy() const {
    return isPlaying() && !AdventureSkipController::instance()->IsHurried();
}

}
