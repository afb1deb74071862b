/*
 * Walks up to people in the town and talks to them, once with a single person and once with a
 * group. Talk starts a conversation and waits for its touch panel, and Touch presses that panel to
 * go on. Between the talks, other places nearby are visited for a picture each.
 */
#include "game/field/events/EventManager.h"
#include "game/field/free/FreeNPCGenerator.h"
#include "game/field/free/FreeTalkGenerator.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"
#include "tests/support/ShownField.h"

using namespace solvane;

namespace {

void Talk(Game& game) {
    EventManager::instance()->Reaction(ButtonActionMapping::Check);
    if (!game.Until([] { return Game::Find<SeamlessFieldMessageTouchPanel>(); })) throw Error("nobody talks");
    game.StepFrames(60);
}

// The panel is looked up afresh for each press, so a conversation must be running when this is
// called.
void Touch(Game& game) {
    game.fingers.Click(*Game::Find<SeamlessFieldMessageTouchPanel>()->_button);
    game.StepFrames(3);
}

}

static const Exhibit townTalks("town-talks", [](Gallery& gallery) {
    Game& game = gallery.game;
    ShownField field(gallery, 1, {TipsType::FreeNpc});
    game.StepFrames(120);

    field.GoTo(Game::Find<FreeNPCGenerator>()->object());
    field.Take("near");
    Talk(game);
    field.Take("balloon");
    // The first conversation is played to its end, so that the walk to the next places starts
    // outside any event.
    while (EventManager::instance()->CheckEvent())
        Touch(game);

    for (const char* place : {"Mission", "Teller", "SeamlessMessage"}) {
        field.GoTo(*Game::Find<FreeNPCGenerator>()->object().Parent()->Find(place));
        field.Take(place);
    }

    field.GoTo(Game::Find<FreeTalkGenerator>()->object());
    field.Take("group");
    Talk(game);
    field.Take("line");
    // Stops as soon as the choices appear and answers none, which leaves them open for the
    // picture.
    while (!PlayerUI::instance()->talk_window->choices_manager->object().IsActive())
        Touch(game);
    game.StepFrames(30);
    field.Take("choices");
});
