#pragma once

#include "game/menus/quest/QuestMenuScene.h"

namespace solvane {

class ControllerData;

// A page of the quest menu with a list from which the player chooses. The page accepts input after it has
// appeared, until the player has chosen an entry.
class QuestMenuBaseState : public QuestMenuState {
protected:
    using Event = QuestMenuScene::StateEvent;
    using ControllerName = QuestMenuScene::ControllerName;

    // The page, and the animation that shows it when the player comes from the page `before`.
    struct Place {
        Event page, before;
        const char* animation;
        ControllerName controller;
    };
    explicit QuestMenuBaseState(const Place& place) : place_(place) {}
    void Enter() override { Show().Forget(); }

    // Fills the page. Not called when the player returns from a window or menu that was opened over it.
    virtual void Fill() = 0;
    virtual CustomScrollView& List() const = 0;
    virtual Task<> Choose(int index) = 0;
    virtual Task<> Back() = 0;
    virtual void SetMoves(ControllerData& data);
    virtual Task<> Begin() { co_return; }

    Callback<int> ChosenCallback() {
        return {this, [this](int index) { Choose(index).Forget(); }};
    }
    static Task<> TellLevelCap();

private:
    Task<> Show();
    std::shared_ptr<ControllerData> SetControllerData();
    void MoveFocus(int by);
    void Decide();

    const Place place_;
};

class QuestMenuSelectChapterState final : public QuestMenuBaseState {
public:
    QuestMenuSelectChapterState()
        : QuestMenuBaseState({Event::SelectChapter, Event::SelectQuest, "", ControllerName::SelectChapter}) {}

protected:
    void Fill() override;
    CustomScrollView& List() const override;
    Task<> Choose(int index) override;
    Task<> Back() override;
    void SetMoves(ControllerData& data) override;
};

class QuestMenuSelectQuestState final : public QuestMenuBaseState {
public:
    QuestMenuSelectQuestState()
        : QuestMenuBaseState(
              {Event::SelectQuest, Event::SelectChapter, "EpisodeIn", ControllerName::SelectQuest}) {}

protected:
    void Fill() override;
    CustomScrollView& List() const override;
    Task<> Choose(int index) override;
    Task<> Back() override;
    // Starts a tutorial if the menu has just opened on this page and a tutorial is due.
    Task<> Begin() override {
        if (menu().IsFirstPage()) co_await menu().CheckTutorial();
    }
};

class QuestMenuSelectSceneState final : public QuestMenuBaseState {
public:
    QuestMenuSelectSceneState()
        : QuestMenuBaseState(
              {Event::SelectScene, Event::SelectQuest, "ChapterIn", ControllerName::FreeScene}) {}

protected:
    void Fill() override;
    CustomScrollView& List() const override;
    Task<> Choose(int index) override;
    Task<> Back() override;
    Task<> Begin() override { return menu().CheckTutorial(); }
};

}
