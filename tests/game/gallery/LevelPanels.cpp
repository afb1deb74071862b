/*
 * Takes pictures of the parts and popups through which characters, styles and abilities grow. The
 * exhibits share one starting account, set up by BeginGrowing, whose amounts decide which costs
 * can be met. Parts are built straight into the gallery column or a shelf, while popups are either
 * added as windows or opened by the same calls that ask the player a question. Those questions are
 * tasks that stay pending, so the exhibits start them with Forget, step frames or wait for the
 * window, set a value and then take the picture.
 */
#include "content/ui/GrowthParts.h"
#include "content/ui/LevelPanel.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/growth/AbilityPopups.h"
#include "game/menus/growth/AwakeningPopups.h"
#include "game/menus/growth/CharacterUpgradeMenuLvPanel.h"
#include "game/menus/growth/CharacterUpgradeMenuLvUpCanvas.h"
#include "game/menus/growth/GrowthSigns.h"
#include "game/menus/growth/PotentialPopups.h"
#include "game/menus/styles/StyleUpgradeStatusAddItemCellCanvas.h"
#include "game/menus/styles/StyleUpgradeWidgets.h"
#include "game/platform/GameDefine.h"
#include "game/ui/CountChangeButtons.h"
#include "tests/support/Gallery.h"
#include "tests/support/Player.h"

using namespace solvane;

// Gives the player money, experience points and some of the items that are needed for upgrades.
static void BeginGrowing(Gallery& gallery) {
    UseMasterContent({"StyleMaster", "StyleAwakeningMaster", "StyleLevelMaster", "CharacterLevelMaster",
                      "PotentialReleaseMaster", "PotentialReleaseItemMaster", "AnotherCharacterMaster",
                      "ItemMaster", "PieceMaster", "AbilityMaster", "AbilityEffectGroupMaster",
                      "SkillSetMaster", "SkillItemMaster", "SkillLevelMaster", "AbilityLevelCurrencyMaster",
                      "StatusEffectMaster", "CharacterMaster"});
    localserver::PlayerAccount& player = NewPlayer(gallery.game);
    player.Give(int(ItemType::Currency), GameDefine::ITEM_MONEY, 42000);
    player.Give(int(ItemType::Experience), GameDefine::ITEM_CHARACTER_EXP, 3000);
    player.Give(int(ItemType::Experience), GameDefine::ITEM_STYLE_EXP, 3000);
    // Item 14000002 and the pieces get no amount here, so an exhibit that asks for them can show a
    // need that is not met.
    player.Give(int(ItemType::SkillAbilityUpgrade), 14000001, 20);
    // Comes after the last Give, so that the refreshed data includes these amounts.
    Refresh(gallery.game);
    LoadTexts(gallery, {"ItemName"});
}

static const Exhibit growthParts("growth-parts", [](Gallery& gallery) {
    BeginGrowing(gallery);
    // The player holds 42000, so 4500 can be paid and 99999999 cannot, which shows the line in
    // both states.
    for (const int cost : {4500, 99999999})
        parts::MoneyLine(*gallery.column).SetSkillUpgradeData(cost);
    // The first need is met, as 9 of the 20 given items are asked for. The other two ask for 3 and
    // 260 of things that BeginGrowing does not give.
    parts::NeededItems(*gallery.column)
        .SetNeeded({{int(ItemType::SkillAbilityUpgrade), 14000001, 9},
                    {int(ItemType::SkillAbilityUpgrade), 14000002, 3},
                    {int(ItemType::Piece), 1001, 260}});
    parts::AwakeningStars(*gallery.column, 40).SetStarImage(2);
    auto& rows = ui::Column(*gallery.column, "Status", {.spacing = 2, .stretch = true, .fit = true});
    auto& status = parts::StyleStatus(rows, 32);
    // Both calls name style 1001, first with level 1 and then with 60, so the rows compare two
    // levels of the same style.
    status.SetParameterData(1001, 1);
    status.SetUpgradeParameterData(1001, 60);
});

static const Exhibit levelPanels("level-panels", [](Gallery& gallery) {
    BeginGrowing(gallery);
    const CharacterParameter character{.character_id = 1, .level = 12, .exp = 1100, .migrate_num = 1};
    StyleParameter style(1001, 0);
    style.awakening = 2;
    SceneObject& shelf = Shelf(gallery, "Panels", 400);
    // Builds a panel as a template, puts a copy on the shelf and returns the component found in
    // that copy. The template is local and ends with the call, so the returned reference must
    // belong to the copy and not to the template.
    const auto panel = [&](parts::LevelUpTarget target) -> CharacterUpgradeMenuLvPanel& {
        const Template made("Panel", [target](SceneObject& root) {
            ui::Sized(root.Add<Rect>(), {760, 400});
            parts::LevelPanel(root, target);
        });
        return *made.Instantiate(shelf).GetInChildren<CharacterUpgradeMenuLvPanel>();
    };
    auto& ofCharacter = panel(parts::LevelUpTarget::Character);
    auto& ofStyle = panel(parts::LevelUpTarget::Style);
    ofCharacter.SetCharacterData(character);
    ofStyle.SetStyleData(style);
    gallery.Take("closed");
    // Works for both panels, since the type of the data passed in picks the matching AskLevel.
    const auto ask = [&](const char* state, CharacterUpgradeMenuLvPanel& asked, const auto& about,
                         int level) {
        // Disable this button, as the page does while the question is open.
        asked._levelUpButton->interactable = false;
        // The question waits for an answer that comes further down, so waiting for it here would
        // never end.
        asked.AskLevel(about).Forget();
        gallery.game.StepFrames(30);
        // The canvas gets 30 frames to open before its value is set. It gets 30 more after Close,
        // so that the next question does not start over a closing one.
        const auto canvas = asked._characterUpgradeMenuLvUpCanvas;
        canvas->_countChangeButtons->SetValue(level);
        gallery.Take(state);
        canvas->Close();
        gallery.game.StepFrames(30);
    };
    // The character stands at level 12, so choosing 20 shows a rise of 8 levels.
    ask("character", ofCharacter, character, 20);
    ask("style", ofStyle, style, 12);
    CharacterUpgradeMenuLvUpToast::ShowRise(12, 18, "LEVEL_UP");
    // The toast is not returned by ShowRise, so it has to be looked up. The 20 frames after that
    // let it move into view.
    gallery.game.Until([] { return Game::Find<CharacterUpgradeMenuLvUpToast>(); });
    gallery.game.StepFrames(20);
    gallery.Take("toast");
});

static const Exhibit abilityPopups("ability-popups", [](Gallery& gallery) {
    BeginGrowing(gallery);
    auto& learning =
        gallery.AddWindow<StyleUpgradePopup_SkillLearning>(StyleUpgradePopup_SkillLearning::address);
    // Run finishes loading the data before the question starts, so the picture does not show a
    // half-filled popup.
    gallery.game.Run(learning.SetData(MasterDataAccessor::instance()->GetAbilityMaster(10018), 1001));
    AskOnce(&learning).Forget();
    gallery.Take("learn");
    auto& rising = gallery.AddWindow<StyleUpgradePopup_SkillLvUp>(StyleUpgradePopup_SkillLvUp::address);
    gallery.game.Run(rising.SetData({.skill_id = 10018, .level = 1}));
    AskOnce(&rising).Forget();
    // The skill was set at level 1, so a value of 3 shows the popup with more than the smallest
    // step chosen.
    rising._countChangeButtons->SetValue(3);
    gallery.Take("level-up");
});

static const Exhibit potentialPopups("potential-popups", [](Gallery& gallery) {
    BeginGrowing(gallery);
    // Both questions below take a parent object, and the parent of the column serves as that.
    SceneObject& room = *gallery.column->object().Parent();
    ReleasePotential(&room, 101).Forget();
    auto& release = gallery.game.WaitForWindow<CharacterMigratePopup>();
    gallery.Take("release");
    gallery.game.fingers.Click(*release._bounsButton);
    auto& bonuses = gallery.game.WaitForWindow<CharacterMigrateBounsPopUp>();
    gallery.Take("bonuses");
    // The bonuses lie over the release popup, so they close first. Both get frames to go away
    // before the awakening question opens.
    bonuses.Close();
    gallery.game.StepFrames(30);
    release.Close();
    gallery.game.StepFrames(30);
    AwakenStyle(&room, 1001).Forget();
    auto& awakening = gallery.game.WaitForWindow<CharacterUpgradeMenuCapUnlockPopup>();
    awakening._countChangeButtons->SetValue(3);
    gallery.Take("awaken");
    gallery.game.fingers.Click(*awakening._caplockPopupButton);
    gallery.game.WaitForWindow<CharacterUpgradeMenuCapUnlockStepPopup>();
    gallery.Take("caps");
});
