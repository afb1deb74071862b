/*
 * Presents a gacha page from behind a cover: it waits for the picture, lifts the cover, lets a
 * film play out if there is one, and then reveals the name plate. The waits go through _playback,
 * and a false result from it means that a newer call has taken over, so the coroutine must return
 * without touching the widgets again.
 */
#include "game/menus/gacha/GachaTopView.h"

#include "engine/audio/MoviePlayer.h"
#include "game/data/master/ShopRows.h"
#include "game/menus/gacha/GachaStyleNamePlate.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

static constexpr double FADE_SECOND = 0.25;

void GachaTopView::Stop() {
    _playback.Clear();
    _movie_controller->Stop();
    _particle->object().SetActive(false);
    _style_name_plate->SetActive(false);
    _cover_animation->SetLastFrame("In");
}

Task<bool> GachaTopView::Cover() { return _playback.Await(_cover_animation->PlayToEnd("In")); }

Task<bool> GachaTopView::Show(MasterRow<GachaTopMasterData> page) {
    Stop();
    _style_name_plate->Initialize(page->style_id);
    const auto picture = co_await _playback.Await(
        TryPicture(fmt::format("Assets/2D/Texture/Gacha/Still/{}.png", page->background_id)));
    // Two cases are kept apart here: an empty result means that the wait was superseded, while a
    // null picture inside it only disables the image, and the page goes on without it.
    if (!picture) co_return false;
    _still_image->sprite = {*picture};
    _still_image->SetEnabled(*picture != nullptr);
    const bool has_film = page->background_type == GachaTopMasterData::BackgroundType::Video;
    _movie_animation->SetLastFrame(has_film ? "In" : "Out");
    if (!has_film) {
        _cover_animation->Play("Out");
    } else if (!co_await Play("Movie/" + page->background_id)) {
        co_return false;
    }
    if (has_film || !_is_tutorial) {
        _particle->object().SetActive(true);
        _particle->Play("Loop");
    }
    _style_name_plate->SetActive(true);
    co_return true;
}

// Plays the film, and then fades to `_still_image`. If the film can't be loaded, shows that picture at once.
// Returns false if another page was shown or `Stop` was called meanwhile.
Task<bool> GachaTopView::Play(std::string film) {
    using Status = MoviePlayer::Status;
    const auto player = _movie_controller;
    player->SetFile(film);
    player->Prepare();
    const auto settled = [player] {
        return player->GetStatus() == Status::Ready || player->GetStatus() == Status::Error;
    };
    if (!co_await _playback.Await(Until(settled))) co_return false;
    const bool is_there = player->GetStatus() == Status::Ready;
    if (is_there) player->Play();
    _cover_animation->Play("Out");
    // Starts the fade 0.25 seconds before the film's end: 300 frames at 30 per second give 9.75.
    const double seconds = is_there ? double(player->FrameCount()) / player->FrameRate() - FADE_SECOND : 0;
    if (!co_await _playback.Await(Delay(seconds))) co_return false;
    _movie_animation->Play("Out");
    co_return true;
}

}
