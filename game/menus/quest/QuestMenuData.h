#pragma once

#include "engine/async/Task.h"

namespace solvane {

struct FreeSceneData;
struct MainQuestScrollItemData;
struct QuestMenuEpisodeScrollItemData;

// The story's chapters, episodes and scenes with the player's progress, for the lists of the story menu.
class QuestMenuData {
public:
    using Chapter = std::shared_ptr<MainQuestScrollItemData>;
    using Episode = std::shared_ptr<QuestMenuEpisodeScrollItemData>;

    // All chapters in order. The last entry stands for the next chapter, which isn't released yet.
    static std::vector<Chapter> Chapters();
    // The scenes that the player has reached, the newest first.
    static std::vector<std::shared_ptr<FreeSceneData>> Scenes(const QuestMenuEpisodeScrollItemData& episode);
    // Loads the banners of all chapters and their episodes. A banner that can't be loaded is left out.
    static Task<> LoadBanners(std::vector<Chapter> chapters);
};

}
