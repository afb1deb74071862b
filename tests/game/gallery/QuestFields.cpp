/*
 * Goes through a table of quest steps and takes one picture for each. Every pass opens the field
 * with that step as the current quest, moves the player to the place, lets the game run and turns
 * the view. The field lives for one pass, so nothing is carried over to the next step.
 */
#include "engine/render/Camera.h"
#include "game/field/main/CameraController.h"
#include "tests/support/FieldWalk.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/ShownField.h"

using namespace solvane;

// Characters and things that quests place in the fields.
static const Exhibit questFields("quest", [](Gallery& gallery) {
    // `visit` is set in the test that presses every button. This exhibit has no windows to test.
    if (gallery.visit) return;
    // `place` is where the player goes, `frames` is how long the game runs there, and `view` is
    // the horizontal value of the free look camera, 0 if a row gives none.
    struct State {
        const char* name;
        CurrentQuestParameter quest;
        int field;
        glm::vec3 place;
        int frames;
        float view = 0;
    };
    const auto story = [](int quest, int step) {
        return CurrentQuestParameter(quest, int(QuestTypes::Main), step, 0);
    };
    const auto beside = [](int quest, int step) {
        return CurrentQuestParameter(quest, int(QuestTypes::Sub), step, 0);
    };
    // The first row has to name State, because the type of the list can't be deduced from braces
    // alone.
    for (const State& state : {State{"duel", story(1003, 2), 3, {0, 0, -0.5f}, 60},
                               {"library", beside(20002, 1), 3, {5, 0, 16.5f}, 60},
                               {"tail", beside(20002, 2), 3, {5, 0, 17}, 400},
                               {"crate", beside(20003, 2), 2, {-18, 0, 27.3f}, 60},
                               {"halls", story(2001, 3), 2, {7, 0, 55}, 60, 255},
                               {"flag", story(2002, 2), 1, {-1.5f, 0, -2}, 60, 350},
                               {"square", story(2002, 2), 1, {0, 0, 34}, 60},
                               {"sailor", story(2002, 5), 1, {-3.6f, 0, 33.2f}, 400},
                               {"boatswain", story(2002, 7), 2, {-20.5f, 0, 32}, 60, 15},
                               {"roof", story(2003, 3), 3, {-26, 7.4f, 16}, 60},
                               {"captain", story(2003, 6), 2, {-5, 0, 33.5f}, 60, 10}}) {
        // Wait until the previous state's field is removed, which happens at the end of a frame.
        gallery.game.StepFrames(2);
        using enum TipsType;
        ShownField field(gallery, state.field, {TutorialHome, TutorialMove, TutorialQuestNotice},
                         {2026, 6, 1}, state.quest);
        WaitForField(gallery.game);
        const auto eye = PlayerUI::instance()->camera_controller;
        // The main camera is off until the view is ready. For "tail" that is 400 + 30 = 430
        // frames, the last 30 of them after the view is set, so that the camera can follow.
        eye->main_camera->SetEnabled(false);
        GoTo(state.place);
        gallery.game.StepFrames(state.frames);
        eye->free_look_camera->xAxis.value = state.view;
        gallery.game.StepFrames(30);
        eye->main_camera->SetEnabled(true);
        field.Take(state.name);
    }
});
