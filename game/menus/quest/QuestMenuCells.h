#pragma once

#include "game/data/SystemParameters.h"
#include "game/ui/CustomScrollView.h"

namespace engine {
class Label;
}

// The chapters of the story, and their episodes.
namespace solvane {

struct QuestMenuEpisodeScrollItemData final : CustomScrollItemData {
    int _id = 0, _group_id = 0;
    std::string _title_text, _episode_number_text, texture_path;
    QuestStatusType _status_type = QuestStatusType::Unopened;
    // The player's rank from which it can be played.
    int _need_level = 0;
};

struct MainQuestScrollItemData final : CustomScrollItemData {
    int _id = 0;
    std::string _title_text, texture_path;
    QuestStatusType _status_type = QuestStatusType::Unopened;
    // All that is open so far.
    bool is_cleared = false;
    // Nobody can play it yet.
    bool is_to_come = false;
    // Those that the player has reached, the newest first.
    std::vector<std::shared_ptr<QuestMenuEpisodeScrollItemData>> quest_cell_data_list;
};

// Covers what the player's rank is too low for, and says which rank it takes.
class LevelCapMask final : public Behaviour {
public:
    Ref<Label> _LevelCapMaskText;

    static bool IsReached(int need_level);
    void Show(int need_level);
};

// Tells how far the player is, in words while that is in focus.
class QuestStatus final : public Behaviour {
public:
    Ref<SceneObject> status_text;

    void SetTextEnable(bool enabled) { status_text->SetActive(enabled); }
};

class MainQuestScrollViewCell final : public CustomScrollViewCell {
public:
    Ref<QuestStatus> progress, clear;
    Ref<SceneObject> _focus_image;
    // Tells when a chapter opens that isn't open yet.
    Ref<Label> _closedHint;
    Ref<Label> _title_text, _chapter_number_text;
    Color _select_number_color = {1, 1, 1, 1}, _inactive_number_color = {1, 1, 1, 1};
    // "Roop" while the chapter is being played.
    Ref<UISimpleAnimationPlayer> _animation_player;

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override;
    // The looks of the chosen one, apart from its frame.
    void UpdateChapterNumUi(bool focused);
    void SetTitle(std::string title);
};

// Comes to rest with a chapter in the middle; a flick leads to the next one.
class MainQuestScrollView final : public CustomScrollView,
                                  public BeginDragHandler,
                                  public EndDragHandler,
                                  public ScrollHandler {
public:
    void UpdateScrollView(Items items, Callback<int> clicked = {}, int focus = 0) override;
    void OnViewResized(RecyclingList&) override { FillAnew(); }
    void OnBeginDrag(const PointerEvent&) override { from_ = GetFocusIndex(); }
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

private:
    int from_ = 0;
};

class QuestMenuEpisodeScrollViewCell final : public CustomScrollViewCell {
public:
    Ref<SceneObject> _focus_image, _progressImage, clear_image;
    Ref<Label> _title_text, _episode_number_text;
    Ref<LevelCapMask> _LevelCapMask;

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override { _focus_image->SetActive(focused); }
};

}
