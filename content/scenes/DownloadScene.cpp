/*
 * Builds the download screen in drawing order: the background, a film, and then the progress
 * display and the question, which lie in front of the film.
 */
#include "game/title/DownloadScene.h"
#include "content/ui/TitleWindows.h"

using namespace solvane;

static const AuthoredScene downloadScene("Assets/Scenes/Download", [](Scene& scene) {
    auto& screen = ui::Screen(scene, "DownloadScene");
    ui::Fill(screen, "Background", theme.background);
    auto& root = screen.object().Add<DownloadScene>();
    auto& film = ui::Fill(screen, "Movie", Color(1));
    film.fit = PictureFit::Whole;
    root.movie_controller = &film.object().Add<MoviePlayer>();
    // Inactive at first, so the background shows until the film's object is activated.
    film.object().SetActive(false);
    root._downloadUI = &parts::DownloadProgress(screen.object().AddChild("Downloading"));
    root._downloadCheckUI = &parts::DownloadQuestion(screen.object().AddChild("Confirm"));
});
