/*
 * Raises a chain's hit count step by step and compares the party's status effects with rows that
 * the test itself puts into the two buff tables. ChainEvent turns the count into buffs and boosts
 * on the battle parameters and shows them in a ChainUI, which must disappear with the event. The
 * battle has to be started and the UI created before the first count is set.
 */
#include "game/battle/ui/ChainEvent.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/battle/ui/ChainUI.h"
#include "tests/support/FieldGame.h"
#include "tests/support/MasterRows.h"

using namespace engine;
using namespace solvane;

TEST_CASE("a longer chain of hits gives the party stronger buffs") {
    FieldGame game;
    SetMasterRows("ChainBuffMaster", "ssid,chainNum,statusEffectId,effectValue,visible\n"
                                     "1,5,2,500,1\n2,10,2,1000,1\n3,10,6,700,0\n4,30,2,2000,1\n");
    // The first row is for a style type that the player's character doesn't have, the second for all types.
    SetMasterRows("ChainBoostBuffMaster",
                  "ssid,chainNum,rarity,styleType,statusEffectId,effectValue,occurTime,visible\n"
                  "1,8,0,9,4,1000,20,1\n2,20,0,0,4,1500,20,1\n");
    game.hud.GetPlayerController()->BattleStart();
    const auto chain = game.events.CreateEvent<ChainEvent>(EventData("ChainEvent"));
    game.Run(chain->CreateChainUI("ChainUI", game.hud.SafeAreaObject));
    // Effects marked with remove_flag can still be in the list, so they are left out.
    const auto effects = [&](StatusEffect::BaseType base) {
        std::string all;
        for (const auto& effect : game.hud.battle_parameter()->status_effects)
            if (effect->base_type == base && !effect->remove_flag)
                all += fmt::format("{}:{:.2f} ", int(effect->status_effect_type), effect->param);
        return all;
    };
    struct Case {
        int count;
        const char *buffs, *boosts;
    };
    // Values are ten-thousandths: 500 gives 0.05. At 7 the row for 5 applies, and a drop to 3
    // keeps its buff. At 12 the rows for 10 replace it, so effect 2 has 0.10 and not 0.15. The
    // boost row for 8 has a foreign style, so the first boost comes at 21.
    for (const Case& test : {Case{4, "", ""}, Case{7, "2:0.05 ", ""}, Case{3, "2:0.05 ", ""},
                             Case{12, "2:0.10 6:0.07 ", ""}, Case{21, "2:0.10 6:0.07 ", "4:0.15 "}}) {
        CAPTURE(test.count);
        chain->SetChainCount(test.count);
        game.Play(60);
        CHECK(effects(StatusEffect::ChainBuff) == test.buffs);
        CHECK(effects(StatusEffect::ChainBoost) == test.boosts);
    }
    // After a while the boost ends. The banner keeps the boost's text, but becomes invisible.
    game.Play(180);
    CHECK(effects(StatusEffect::ChainBoost) == "");
    auto& shown = *game.hud.SafeAreaObject->GetInChildren<Battle::ChainUI>();
    // The row's 1500 is 15 percent on top of 100.
    CHECK(shown.chain_boost->buff_text->text == "×115%");
    CHECK(shown.chain_boost->canvas_group->alpha == 0);
    CHECK(shown.chain_num->num_list.at(2)->object().ActiveSelf() == false);
    // A character that is revived gets the chain's current buff, whether the chain grew before or after the
    // defeat.
    BattleParameter& own = *game.hud.GetPlayerController()->GetBattleParameter();
    const int hp = own.current_hp();
    // In the first round the chain grows from 21 to 30 during the defeat. In the second it already
    // stood at 30 before the defeat.
    for (int fall = 0; fall < 2; ++fall) {
        own.SetCurrentHp(0);
        chain->SetChainCount(30);
        game.Play(5);
        CHECK(effects(StatusEffect::ChainBuff) == "");
        own.SetCurrentHp(hp);
        game.Play(5);
        CHECK(effects(StatusEffect::ChainBuff) == "2:0.20 ");
    }
    game.events.DestroyEvent(chain);
    game.Play(2);
    CHECK(!game.hud.SafeAreaObject->GetInChildren<Battle::ChainUI>(true));
}
