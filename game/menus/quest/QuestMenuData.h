#pragma once

#include "engine/async/Task.h"

namespace solvane {

struct FreeSceneData;
struct MainQuestScrollItemData;
struct QuestMenuEpisodeScrollItemData;

// The story as the player has reached it, for the lists of its menu.
class QuestMenuData {
public:
    using Chapter = std::shared_ptr<MainQuestScrollItemData>;
    using Episode = std::shared_ptr<QuestMenuEpisodeScrollItemData>;

    // In their order, with the one at the end that is yet to come.
    static std::vector<Chapter> Chapters();
    // The newest first.
    static std::vector<std::shared_ptr<FreeSceneData>> Scenes(const QuestMenuEpisodeScrollItemData& episode);
    // The banners of all of them. One that can't be loaded stays away.
    static Task<> LoadBanners(std::vector<Chapter> chapters);
};

}
