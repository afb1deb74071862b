/*
 * Plays fights of the story from beginning to end, and checks that they can be won but cost the
 * party HP. The first three tests hand a fighter, a style and a random seed to StoryFight, and
 * look only at the outcome. The last one drives a whole Game itself, because it has to lose on
 * purpose and then press the retry button.
 */
#include "tests/support/StoryFight.h"

#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/ui/BattleLoseResult.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/PlayerUI.h"

using namespace solvane;

// The benchmark StoryFights plays more of these fights, and shows how they end.
TEST_CASE("the party can beat the first boss in automatic battle, but loses much HP") {
    const StoryFight fight(StoryFighter::At(1003), FightingStyle::Automatic, 1);
    CHECK(fight.is_won);
    CHECK(fight.lostHpShare > 0.3f);
}

TEST_CASE("in automatic battle, a party of two can win quest 2001 without equipment, but loses much HP") {
    StoryFighter fighter = StoryFighter::At(2001);
    fighter.members = 2;
    fighter.equipment = {};
    // This party wins about five fights in six. Play until it has won twice, because chance decides a single
    // fight.
    int won = 0;
    // Plays at most five seeds. If each fight is won with a chance of 5/6, fewer than two wins in
    // five happen in only 26 of 7776 cases. The share of lost HP is checked in lost fights too.
    for (int seed = 1; seed <= 5 && won < 2; ++seed) {
        const StoryFight fight(fighter, FightingStyle::Automatic, uint64_t(seed));
        won += fight.is_won;
        CHECK(fight.lostHpShare > 0.3f);
    }
    CHECK(won == 2);
}

TEST_CASE("a player who only punches wins the fight of the second quest, but loses some HP") {
    const StoryFight fight(StoryFighter::At(1002), FightingStyle::Punches, 1);
    CHECK(fight.is_won);
    CHECK(fight.lostHpShare > 0.05f);
}

TEST_CASE("a retry after a defeat restores the party's HP and equipment effects") {
    Game game;
    GoToFight(game, StoryFighter::At(1003));
    const auto& party = GameDataAccessor::instance()->game->party;
    REQUIRE(party.size() == 2);
    // Counts the icons that the HUD shows for a member, which may differ from the number of its
    // effects.
    const auto icons = [](const BattleParameter& member) {
        const auto& slots =
            PlayerUI::instance()->party_buttons->Of(member)->status_effect_icon_list->icon_slot_list;
        return std::ranges::count_if(slots, [](const auto& slot) { return slot->object().ActiveSelf(); });
    };
    // Describes each member as text, so that a failed comparison shows at once which value
    // differs.
    const auto look = [&] {
        std::vector<std::string> members;
        for (const auto& member : party)
            members.push_back(fmt::format("{} of {} HP, {} effects, {} icons", member->current_hp(),
                                          member->GetMaxHpBuffContainValue(), member->status_effects.size(),
                                          icons(*member)));
        return members;
    };
    // Without a visible icon to begin with, the comparison after the retry couldn't tell whether
    // icons are restored.
    REQUIRE(game.Until([&] { return icons(*party.back()) > 0; }));
    const auto before = look();
    // Each leader gets a deadly blow, and then the next living member takes over. Between two
    // leaders there may be none, or a dead one, so such rounds only let frames pass.
    while (!Game::Find<BattleLoseResult>()) {
        const auto leader = PlayerUI::instance()->GetPlayerController();
        AttackColliderParameter blow;
        blow.damage = 1000000;
        blow.attaker = party.front();
        if (leader && !leader->GetBattleParameter()->IsDead()) leader->battle_component->Damage(blow);
        game.StepFrames(10);
    }
    auto& screen = game.WaitForWindow<BattleLoseResult>();
    // Wait until the last party member lies on the ground as well.
    game.StepFrames(600);
    game.fingers.Click(*screen._retryButton);
    REQUIRE(game.Until([] { return BattleManager::instance()->IsBattleState(); }));
    // The result is ignored on purpose: if the wait fails, the check below reports both
    // descriptions.
    game.Until([&] { return look() == before; }, 2);
    CHECK(look() == before);
}
