/*
 * Declares a confirmation window for one story scene, together with the data it is opened with.
 */
#pragma once

#include "game/ui/WindowBase.h"

namespace engine {
class Label;
}

namespace solvane {

class QuestMenuChapterInfo;
struct FreeSceneData;

struct MainQuestSelectWindowInitData : WindowInitDataBase {
    // Must not be null, since Initialize dereferences it to fill the scene's panel.
    std::shared_ptr<FreeSceneData> freeSceneData;
};

// Asks whether to play a scene of the story.
class MainQuestSelectWindow final : public WindowBase<MainQuestSelectWindowInitData, PopupTransition> {
public:
    Ref<QuestMenuChapterInfo> _chapterInfo;
    Ref<Label> _title_text, _main_text;
    Ref<CustomButton> _ok_button, _cancel_button, _back_ground_button;

    void Initialize(const MainQuestSelectWindowInitData& data) override;

protected:
    void OnCreate() override;
    void OnController() override;
    // Goes through the Cancel button's click, so the back key needs no closing code of its own.
    void OnBackKey() override { _cancel_button->ClickEventController(); }
};

}
