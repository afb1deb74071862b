/*
 * Pictures the banners and the opening message of a battle, then real battles entered from the
 * field. For the latter, GoToChallengers must come before AcceptChallenge: the first waits until
 * the battle is on offer, and the second answers it and waits until the battle state is reached.
 */
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleAnimation.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/ui/FreeBattleEvent.h"
#include "game/battle/ui/OpeningMessageUI.h"
#include "game/field/events/EventManager.h"
#include "tests/support/Gallery.h"
#include "tests/support/QuestPlay.h"
#include "tests/support/ShownField.h"

using namespace solvane;

static const Exhibit battleBanners("battle-banners", [](Gallery& gallery) {
    for (auto [key, name] : {std::pair("Battle/Move/MoveStart", "start"),
                             {"Battle/Move/MoveStartInOut", "free"},
                             {"Battle/Move/MoveLose", "lose"},
                             {"Battle/Move/MoveTimeUp", "time-up"},
                             {"Main/Result/BattleResultClear", "clear"}}) {
        auto& banner = gallery.AddScreen<BattleAnimation>(key);
        banner.Enter({});
        gallery.Take(name);
        // The banner is removed so that the next one is pictured alone.
        SceneObject::Remove(&banner.object());
    }
    // Play is not awaited, so the picture is taken while the message is still up.
    gallery.AddWindow<OpeningMessageUI>("Main/Battle/OpeningMessage")
        .Play("桜井 春香　攻撃力が15%アップ\n\r防御力が15%アップ\n\r必殺技ゲージの増加量が20%アップ")
        .Forget();
    gallery.Take("opening");
});

// Places the player in front of the challengers in the free field, who then offer a battle.
static void GoToChallengers(Game& game, ShownField& field) {
    const auto spot = Game::Find<FreeBattleEvent>();
    field.GoTo(spot->object(), 3);
    // Being near isn't enough: the event must be found by the manager before Reaction can answer
    // it.
    game.Until([] { return EventManager::instance()->SearchEvent("free battle"); });
    game.StepFrames(60);
}
static void AcceptChallenge(Game& game) {
    EventManager::instance()->Reaction(ButtonActionMapping::Check);
    game.Until([] { return BattleManager::instance()->IsBattleState(); });
    game.StepFrames(60);
}

// The field number is a template argument, so each version is a plain function whose address can
// be given to an Exhibit.
template <int field_id> static void ShowChallengers(Gallery& gallery) {
    ShownField field(gallery, field_id);
    GoToChallengers(gallery.game, field);
    field.Take("offer");
    AcceptChallenge(gallery.game);
    field.Take("fight");
}
static const Exhibit gang("challengers-harbour", &ShowChallengers<2>);
static const Exhibit pupils("challengers-school", &ShowChallengers<3>);

// A picture of each second of a battle: first with the player's own attacks, then in automatic mode.
static const Exhibit fight("fight", [](Gallery& gallery) {
    ShownField field(gallery, 2);
    GoToChallengers(gallery.game, field);
    AcceptChallenge(gallery.game);
    const auto hud = PlayerUI::instance();
    // AutoBattle acts as a switch, so it is pressed here only if automatic mode is already on. The
    // fight then starts in manual mode, and the single press at second 5 turns automatic mode on.
    if (hud->GetPlayerController()->IsAutoBattle()) hud->AutoBattle();
    for (int second = 0; second < 10; ++second) {
        // The picture comes before the round's blows, so "00" shows the untouched start and "05"
        // still shows the result of manual play. Two digits keep the names in order.
        field.Take(fmt::format("{:02}", second));
        const bool is_auto = second >= 5;
        if (second == 5) hud->AutoBattle();
        // Four steps of 14 frames make 56 frames a round, with an attack key press before each
        // step while in manual mode.
        for (int blow = 0; blow < 4; ++blow) {
            if (!is_auto) PressKey(gallery.game, "<Keyboard>/enter");
            gallery.game.StepFrames(14);
        }
    }
});
