#pragma once

#include "game/data/SystemParameters.h"
#include "game/ui/CustomScrollView.h"

namespace engine {
class Label;
}

// Cells for the chapters and episodes of the story
namespace solvane {

struct QuestMenuEpisodeScrollItemData final : CustomScrollItemData {
    int _id = 0, _group_id = 0;
    std::string _title_text, _episode_number_text, texture_path;
    QuestStatusType _status_type = QuestStatusType::Unopened;
    // The rank (the player's own level) that the episode requires.
    int _need_level = 0;
};

struct MainQuestScrollItemData final : CustomScrollItemData {
    int _id = 0;
    std::string _title_text, texture_path;
    QuestStatusType _status_type = QuestStatusType::Unopened;
    // Whether the player has cleared all quests of the chapter that are open so far.
    bool is_cleared = false;
    // Whether this is the next chapter, which isn't released yet.
    bool is_to_come = false;
    // The episodes that the player has reached, the newest first.
    std::vector<std::shared_ptr<QuestMenuEpisodeScrollItemData>> quest_cell_data_list;
};

// Covers entries that require a higher rank of the player, and shows that rank.
class LevelCapMask final : public Behaviour {
public:
    Ref<Label> _LevelCapMaskText;

    static bool IsReached(int need_level);
    void Show(int need_level);
};

// Marks a chapter as in progress or as cleared. `status_text` is visible only while the chapter has the
// focus.
class QuestStatus final : public Behaviour {
public:
    Ref<SceneObject> status_text;

    void SetTextEnable(bool enabled) { status_text->SetActive(enabled); }
};

class MainQuestScrollViewCell final : public CustomScrollViewCell {
public:
    Ref<QuestStatus> progress, clear;
    Ref<SceneObject> _focus_image;
    // Tells how to unlock the chapter, or that it isn't released yet. Visible only on locked chapters.
    Ref<Label> _closedHint;
    Ref<Label> _title_text, _chapter_number_text;
    Color _select_number_color = {1, 1, 1, 1}, _inactive_number_color = {1, 1, 1, 1};
    // Plays the animation "Roop" (a loop) while the chapter is in progress.
    Ref<UISimpleAnimationPlayer> _animation_player;

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override;
    // Sets the colour of the chapter's number, and shows or hides the text about the player's progress.
    void UpdateChapterNumUi(bool focused);
    void SetTitle(std::string title);
};

// The list of chapters. It always stops with a chapter in the middle; a flick leads to the next one.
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
