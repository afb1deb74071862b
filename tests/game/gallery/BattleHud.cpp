/*
 * Puts the battle and field HUD into a gallery scene, brings its widgets into chosen states and
 * takes pictures of them. An exhibit here starts with a Battlefield, whose constructor sets up the
 * camera, the world, the battle assets and the HUD in that order. The exhibit then changes widgets
 * through `hud` and calls Battlefield::Take, which shows the state on both backgrounds. Exhibits
 * that need party members call AddParty, which hands them to the buttons of a HUD that is already
 * loaded. States build on one another: a later picture keeps what earlier steps have set.
 */
#include "content/world/World.h"
#include "engine/render/Camera.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/HitPresentationData.h"
#include "game/battle/ui/AttackSignUI.h"
#include "game/battle/ui/BattlePartyCharaButton.h"
#include "game/battle/ui/CutInUI.h"
#include "game/battle/ui/DamageUI.h"
#include "game/battle/ui/GuardGauge.h"
#include "game/battle/ui/LockOnMarker.h"
#include "game/battle/ui/MultipleGauge.h"
#include "game/battle/ui/OnomatopeUI.h"
#include "game/battle/ui/StatusEffectIconList.h"
#include "game/battle/ui/StatusEffectText.h"
#include "game/battle/ui/TargetIndicator.h"
#include "game/battle/ui/TeamAttackEvent.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/StatusEffectType.h"
#include "game/field/main/FreeTalkWindow.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldLog.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/platform/IconAddresses.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

namespace {

// The HUD in front of a very bright and a very dark background.
struct Battlefield {
    explicit Battlefield(Gallery& gallery) : gallery(gallery), scene(*gallery.column->object().scene()) {
        SceneObject& eye = scene.Add("Camera");
        // The camera stands 8 units in front of the plane z = 0 and looks along -z. The exhibits
        // place their bars, numbers and marks on that plane, so moving the camera shifts all of
        // them in the pictures.
        eye.transform.SetPosition({0, 1, 8});
        eye.transform.SetRotation(LookRotation({0, 0, -1}));
        eye.Add<Camera>().fieldOfView = 40;
        parts::AddWorld(scene);
        // Loaded to the end before the HUD is added, so that the widgets created later find the
        // battle's assets in place.
        gallery.game.Run(BattleManager::instance()->battle_data_assessor->LoadAsyncAssets());
        hud = &gallery.AddScreen<PlayerUI>("Main/PlayerUI");
        hud->Load();
        hud->minimap->SetMapLocationText("桜町商店街");
        // 61728 is exactly half of 123456, so the bar is half full.
        SetHp(*hud->player_hp_bar, 1, 123456, 61728);
        // Has the same maximum as the player's bar, so that both are on one scale: 90000 of 123456
        // is about 73%, which reaches past the 50% of the health.
        hud->auto_recovery_hp_bar->SetMaxValue(123456);
        hud->auto_recovery_hp_bar->SetValue(90000);
    }

    // Waits for the icon of the style before it initializes the bar, because Initialize takes the
    // loaded picture. The value comes last, when the bar already knows its maximum.
    void SetHp(HPBar& bar, int style_type, float max, float hp) {
        const std::string icon = SystemUtility::GetStyleTypeIconAddressName(StyleType(style_type));
        bar.Initialize(max, {gallery.game.Run(LoadAsset<Picture>(icon).WhenLoaded())});
        bar.SetValue(hp);
    }
    // Creates the widget `key` at a place in the world and fills its health bar. The maximum is
    // fixed at 100, so `hp` reads as a percentage. The object is returned so that the caller can
    // reach the other widgets in it. The widget must have an HPBar on its root object.
    SceneObject& AddBar(const char* key, glm::vec3 place, float hp) {
        SceneObject& bar = *gallery.game.Run(hud->world_space_ui->CreateUI(key, place))->created_object;
        SetHp(bar.GetRequired<HPBar>(), 2, 100, hp);
        return bar;
    }
    // Takes two pictures, whose names are `name` followed by the background: "ready-" gives
    // "ready-bright" and "ready-dark", and an empty name gives just "bright" and "dark".
    void Take(const std::string& name) {
        // Only the first entry spells out its type. The braces after it are converted to that same
        // pair type, so further entries must have the same shape.
        for (auto [light, background] :
             {std::pair("bright", Color(0.93f, 0.95f, 0.9f, 1)), {"dark", Color(0.03f, 0.04f, 0.07f, 1)}}) {
            gallery.background->color = background;
            gallery.Take(name + light);
        }
    }
    // Pauses animations in the middle, so that widgets that appear and disappear can be seen.
    void Freeze() {
        // Call this after the last widget has been added and right before Take. It pauses the
        // players that are under the HUD at this moment, so a widget created later would go on
        // moving, and so would a screen that isn't a child of the HUD.
        gallery.game.StepFrames(14);
        for (auto& animation : hud->object().GetAllInChildren<UISimpleAnimationPlayer>())
            animation->Pause();
    }

    // References, so the gallery and its scene must outlive this object. The exhibits keep it as a
    // local variable, which ensures that.
    Gallery& gallery;
    Scene& scene;
    Ref<PlayerUI> hud;
};

// Initializes the list before the first icon is added. Each number becomes part of an icon's name,
// so 5 adds "StatusEffectIcon_5", and the icons are added in the order given.
void ShowIcons(StatusEffectIconList& list, std::initializer_list<int> effects) {
    list.Initialized(100);
    for (int effect : effects)
        list.AddIcon(fmt::format("StatusEffectIcon_{}", effect));
}

// Starts loading both pictures of a button, for example "SkillIcon_1_On" and "SkillIcon_1_Off",
// and then waits for each of them. The data that it returns is therefore ready for
// SkillButton::Initialized.
skill::SkillButton::SkillIconData Icons(Gallery& gallery, const std::string& name) {
    skill::SkillButton::SkillIconData icons{name, LoadAsset<Picture>(name + "_On"),
                                            LoadAsset<Picture>(name + "_Off")};
    gallery.game.Run(icons.enable_icon.WhenLoaded());
    gallery.game.Run(icons.disable_icon.WhenLoaded());
    return icons;
}

}

static const Exhibit battleHud("battle-hud", [](Gallery& gallery) {
    Battlefield field(gallery);
    PlayerUI& hud = *field.hud;
    ShowIcons(*hud.status_icon_list_ui, {2, 5, 22, 24, 37, 49});
    HudButtons& buttons = *hud.buttons;
    // Pairs each button with the base name of its pictures. The same table is used again below to
    // set the waiting ratio of these buttons.
    const std::pair<Ref<skill::SkillButton>, const char*> icons[] = {
        {buttons.sa_skill_button, "SkillIcon_1"},
        {buttons.grapple_skill_button, "SkillIcon_2"},
        {buttons.special_button, "SkillIcon_SP"}};
    for (const auto& [button, name] : icons) {
        // The object is activated before its button is initialized.
        button->object().SetActive(true);
        button->Initialized(Icons(gallery, name));
    }
    GuardGauge& guard = *hud.guard_gauge;
    // Brings the widgets into one state and takes its pictures. `wait` goes to all three skill
    // buttons. `guard_left` is turned round for the avoid button: 0.45 of the guard left gives it
    // a ratio of 0.55, and a full guard gives it 0.
    const auto show = [&](const char* name, float wait, float guard_left) {
        for (const auto& [button, icon] : icons)
            button->SetRatio(wait);
        buttons.avoid_button->SetRatio(1 - guard_left);
        // The gauge and the icon list are advanced by hand here, after the new ratios have been
        // set, so that the pictures show the state that was just made.
        guard.PlayableUpdate(0.1f);
        hud.status_icon_list_ui->PlayableUpdate(0.1f);
        field.Take(name);
    };
    // The first state is shown without the guard gauge, which is turned on again for the two
    // states after it.
    guard.SetEnabled(false);
    show("ready-", 0, 1);
    guard.SetEnabled(true);
    guard.PlayGuardAnim();
    // The gauge gets a high ratio first, so that the damage has something to take away. The 0.45
    // given to Damage is the same number that `show` gets for the avoid button, which keeps the
    // two widgets in agreement.
    guard.SetRatio(0.8f);
    guard.Damage(0.45f);
    show("guard-", 0.6f, 0.45f);
    guard.PlayGuardBreakAnim();
    // Moves the animation of the break on before the ratio changes to 0.3. `show` then adds its
    // own short update.
    guard.PlayableUpdate(0.5f);
    guard.SetRatio(0.3f);
    show("broken-", 0.1f, 0.3f);
});

static const Exhibit battleEnemies("battle-enemies", [](Gallery& gallery) {
    Battlefield field(gallery);
    // Three bars stand side by side at one height and differ in x. This one is full and shows an
    // advantage, with its guard gauge turned off and a white attack sign.
    SceneObject& weak = field.AddBar("Main/Battle/EnemyHP", {3.2f, 1.3f, 0}, 100);
    weak.GetRequired<HPBar>().SetCompatibility(Compatibility::Advantage);
    weak.GetInChildren<GuardGauge>(true)->SetEnabled(false);
    weak.GetInChildren<AttackSignUI>(true)->Play(AttackSignStateType::White, 60);

    SceneObject& guarding = field.AddBar("Main/Battle/EnemyHP", {1.2f, 1.3f, 0}, 40);
    guarding.GetRequired<HPBar>().SetCompatibility(Compatibility::DisAdvantage);
    auto& guard = *guarding.GetInChildren<GuardGauge>(true);
    // Set before the damage, so that the hit falls on a gauge that is nearly full.
    guard.SetRatio(0.9f);
    guard.Damage(0.5f);
    auto& effects = *guarding.GetInChildren<StatusEffectIconList>(true);
    ShowIcons(effects, {3, 6, 38});

    SceneObject& boss = field.AddBar("Main/Battle/EnemyBossHP", {-2, 1.3f, 0}, 100);
    // The boss has a gauge of several layers on the same object as the HPBar that AddBar has
    // filled. The number of layers is set before the values 100 and 55.
    auto& layers = boss.GetRequired<MultipleGauge>();
    layers.SetCompatibility(Compatibility::Advantage);
    layers.SetGaugeCount(4);
    layers.FallGauge(100);
    layers.SetValue(55);
    auto& bossGuard = *boss.GetInChildren<GuardGauge>(true);
    bossGuard.PlayGuardBreakAnim();
    bossGuard.SetRatio(0.35f);
    auto& bossEffects = *boss.GetInChildren<StatusEffectIconList>(true);
    ShowIcons(bossEffects, {2, 4, 26, 24});
    boss.GetInChildren<AttackSignUI>(true)->Play(AttackSignStateType::Red, 60);
    // Gives the bars and the attack signs time to move before the pictures.
    gallery.game.StepFrames(30);
    // The two lists with icons get one more update by hand after the frames, with a step of 0. The
    // first bar has no icons and is left out.
    for (auto* list : {&effects, &bossEffects})
        list->PlayableUpdate(0);
    field.Take("");
});

static const Exhibit battleNumbers("battle-numbers", [](Gallery& gallery) {
    Battlefield field(gallery);
    const auto& world = field.hud->world_space_ui;
    float x = -4;
    // Walks through the enum by number, so a type added between the two ends appears without a
    // change here. Odd types show 1234 at height 3 and even types 56789 at 2.3, which keeps
    // neighbours that are 0.95 apart from covering each other. The tasks are let go instead of
    // awaited, because Freeze has to catch the numbers on their way.
    for (int type = int(DamageNumberType::Enemy); type <= int(DamageNumberType::EnemyGuardBreak);
         ++type, x += 0.95f)
        DamageUI::Show(world, {type % 2 ? 1234 : 56789, DamageNumberType(type)}, {x, type % 2 ? 3 : 2.3f, 0})
            .Forget();
    x = -4.5f;
    // `x` grows inside the call, before it is used, so the words stand at -2.7, -0.9, 0.9 and 2.7.
    // The second letter picks the colour: "Bashi" and "Gakin" get Color(1), while "Dogo" and
    // "Dokan" are red.
    for (const char* word : {"Bashi", "Dogo", "Dokan", "Gakin"}) {
        const Onomatope sound = {1, std::string("Battle/Word/") + word, OnomatopeSize::Medium};
        OnomatopeUI::Show(world, sound, {x += 1.8f, 1.3f, 0}, word[1] == 'a' ? Color(1) : Color(1, 0, 0, 1))
            .Forget();
    }
    for (float y : {0.2f, 0.55f}) {
        // Awaited, unlike the numbers above, because the created object is needed at once to start
        // its text.
        const auto made = gallery.game.Run(world->CreateUI("Battle/StatusEffectText", {0, y, 0}));
        made->created_object->GetRequired<StatusEffectText>().TextActive("クリティカルダメージアップ",
                                                                         theme.warning, "TextIn", "TextOut");
    }
    field.Freeze();
    field.Take("");
});

static const Exhibit cutIns("battle-cut-in", [](Gallery& gallery) {
    Battlefield field(gallery);
    auto& cutIn = gallery.AddScreen<CutInUI>("Battle/CutIn");
    // The picture is loaded completely before the animation starts, so none of the 30 frames below
    // are spent waiting for it.
    cutIn.PlayCutInAnim(gallery.game.Run(LoadAsset<Picture>("icons/CutIn_1001").WhenLoaded()), {});
    gallery.game.StepFrames(30);
    // Freeze looks only under the HUD, and this screen was added to the gallery separately, so its
    // own player is paused here. Both backgrounds then show the same moment.
    cutIn.ui_simple_anim_player->Pause();
    field.Take("");
});

static const Exhibit teamCutIn("battle-team-cut-in", [](Gallery& gallery) {
    Battlefield field(gallery);
    auto& cutIn = gallery.AddScreen<TeamAttackCutInUI>("Battle/TeamCutIn");
    // Waits for one picture at a time. Both are there before PlayCutInAnim is called.
    const auto picture = [&](const char* key) {
        return gallery.game.Run(LoadAsset<Picture>(key).WhenLoaded());
    };
    cutIn.PlayCutInAnim(picture("icons/CutIn_1001"), picture("icons/CutIn_2001"), {});
    gallery.game.StepFrames(30);
    cutIn.ui_simple_anim_player->Pause();
    field.Take("");
});

// The marker of a lock-on, and the arrows to targets outside the picture.
static const Exhibit targetMarks("battle-marks", [](Gallery& gallery) {
    Battlefield field(gallery);
    const auto marker =
        gallery.game.Run(field.hud->world_space_ui->CreateUI("Main/Battle/LockOnMarkerUI", {1, 1, 0}));
    // The marker is a widget in the world at a fixed place and doesn't need an enemy here.
    marker->created_object->GetRequired<LockOnMarker>().StartLookOn();
    for (auto [type, place] : {std::pair(TargetIndicator::IconType::Boss, glm::vec3(30, 4, 0)),
                               {TargetIndicator::IconType::Normal, {-30, 0, 0}}}) {
        // The targets are empty objects 30 units to either side, with the camera 8 units away from
        // their plane. That is about 75 degrees off the direction in which it looks, far outside
        // the picture.
        SceneObject& target = field.scene.Add("Target");
        target.transform.SetPosition(place);
        auto& indicator =
            Put<TargetIndicator>(*field.hud->SafeAreaObject, "Main/Battle/Event/TargetIndicator");
        // Finds the camera by the name that Battlefield gives it, so the two names must stay the
        // same. The indicator is initialized with the camera before it gets a target.
        indicator.Init(field.scene.Find("Camera")->Get<Camera>(), type, true);
        indicator.SetTarget(&target);
    }
    gallery.game.StepFrames(30);
    field.Take("");
});

namespace {

// Adds a party of three, in which the player controls the first member.
PartyButtons::Party AddParty(Battlefield& field) {
    // These tables must be in place before the loop, which looks up each style and its skills in
    // them.
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "CharacterGalleryMaster",
                      "SkillSetMaster", "SkillMaster", "SkillEffectGroupMaster",
                      "CharacterSpecialGaugeMaster"});
    PartyButtons::Party party;
    for (int style : {1001, 2001, 3001}) {
        GameStyleParameter parameter;
        parameter.style_id = style;
        parameter.style_level = parameter.character_level = 1;
        // A member gets the skills of its style's skill set, in the order of the rows.
        for (auto row : MasterDataAccessor::instance()->GetSkillSetMaster(
                 MasterDataAccessor::instance()->GetStyleMaster(style)->skill_set_id))
            parameter.skills->emplace_back(row->skillId);
        party.push_back(std::make_shared<BattleParameter>(parameter, BattleStatus{.hp = 2000}));
        // Reset comes after the member has been built with its 2000 health points. The exhibits
        // rely on that number when they set lower values.
        party.back()->Reset();
    }
    // Chosen before the buttons get the party.
    GameDataAccessor::instance()->temp->player_controller_index = 0;
    field.gallery.game.Run(field.hud->party_buttons->ResetPartyButtonData(party));
    // Returned so that the caller can change members later, as the party exhibit does with their
    // health.
    return party;
}

}

// The HUD in the field: first with all menus, then with an attack button that opens the menu of the team
// conflict.
static const Exhibit fieldHud("hud-field", [](Gallery& gallery) {
    Battlefield field(gallery);
    LoadTexts(gallery, {"FieldSystem"});
    AddParty(field);
    field.Take("free-");
    // From here on the HUD is in its second state. The food set below ends 1700000 ms from now,
    // which is 28 minutes and 20 seconds, so it is still in effect in the picture.
    field.hud->buttons->SetMenusActive(false);
    field.hud->buttons->PushAttackButtonSprite(HudButtons::FieldActionType::TEAM_CONFLICT);
    // The player has eaten food that strengthens the party, and has a sub quest.
    GameDataAccessor::instance()->game->field_buff_item_data_list = {
        {19000001, int(StatusEffectType::FieldItemAttackGain), GameNowMilliseconds() + 1700000}};
    const auto& request = field.hud->main_story->GetRequired<StoryProgressUI>().sub_story;
    request.text->text = "港で積み荷を探そう";
    request.destination_text->text = "港";
    request.block->SetActive(true);
    field.hud->field_log->AddLog("メモリアルフォトを手に入れた");
    field.hud->field_log->AddLog("キャラクター経験値を1200手に入れた");
    field.Take("quest-");
});

static const Exhibit tutorialHud("hud-tutorial", [](Gallery& gallery) {
    Battlefield field(gallery);
    AddParty(field);
    // Brings the HUD into battle before the tutorial highlights any of its buttons.
    field.hud->BattleStart();
    using Tutorial = ButtonActionMapping;
    for (auto [tutorial, name, text] :
         {std::tuple(Tutorial::AttackStarted, "attack-", "このボタンをタップして攻撃しよう！"),
          {Tutorial::Avoid, "dodge-", "スティックをすばやくフリックすると、\n敵の攻撃を避けられるぞ！"},
          {Tutorial::OnCharacterChangeUp, "change-", "仲間をタップすると、\nキャラクターを交代できる！"},
          {Tutorial::TeamAttackUp, "team-",
           "チームアタックが使えます。\nこのボタンで、仲間といっしょに攻撃しましょう。"}}) {
        // Each highlight is awaited before its pictures. The mask isn't unloaded between the
        // steps, but once after the last one.
        gallery.game.Run(field.hud->tutorial->TutorialButtonHighlight(tutorial, text, text));
        field.Take(name);
    }
    field.hud->tutorial->UnLoadTutorialMask();
});

static const Exhibit talkHud("hud-talk", [](Gallery& gallery) {
    Battlefield field(gallery);
    field.hud->Out();
    // Time for the HUD to leave before the window of the talk opens.
    gallery.game.StepFrames(60);
    FreeTalkWindow& talk = *field.hud->talk_window;
    talk.SetFreeTalkUIActive(true);
    talk.SetFreeTalkName("桜町高校の女子生徒");
    talk.SetFreeTalkMessage("ねえねえ、聞いた？　駅前の商店街に、新しいスイーツのお店ができたんだって！\n"
                            "放課後、みんなで行ってみない？");
    talk.SetFreeTalkArrow(true);
    field.Take("message-");
    // The choices are filled in before they are shown. The message stays, so the second state has
    // both.
    talk.SetFreeTalkChoices({{"もちろん、行く！", {}},
                             {"今日は部活があるから、また今度", {}},
                             {"その前に、このあたりで怪しい人を見なかったか聞いてみる", {}}});
    talk.SetFreeChoicesUIActive(true);
    field.Take("choices-");
});

static const Exhibit partyHud("hud-party", [](Gallery& gallery) {
    Battlefield field(gallery);
    const auto party = AddParty(field);
    PlayerUI& hud = *field.hud;
    hud.BattleStart();
    // The menus of the field make way for the buttons of a battle.
    hud.SetHomeButtonActive(false);
    hud.SetMenuButtonActive(false);
    hud.SetPauseButtonActive(true);
    hud.SetAutoButtonActive(PlayerUI::AutoButtonType::Battle);
    for (const char* icon : {"StatusEffectIcon_1", "StatusEffectIcon_4", "StatusEffectIcon_22"})
        hud.PartyCharaButtonAddStatusIcon(*party[1], icon);
    // The first state has a full gauge. With 2000 health points at most, the second member is at
    // 65% and the third at 20%.
    BattleManager::instance()->SetTeamAttackGaugeMax();
    party[1]->SetCurrentHp(1300);
    party[2]->SetCurrentHp(400);
    field.Take("ready-");
    // Emptied first, because the 40 would otherwise be added to a gauge that is already full.
    BattleManager::instance()->ResetTeamAttackGauge();
    BattleManager::instance()->AddTeamAttackGauge(40);
    // The cooldown is started before its ratio is set, and every button is stopped at the same
    // 0.6.
    hud.party_buttons->ForEach([](BattlePartyCharaButton& button) {
        button.StartCharaChangeCoolTime();
        button.SetCharaChangeCoolTimeRatio(0.6f);
    });
    party[2]->SetCurrentHp(0);
    // Called only while auto battle is off, so that a mode that is already on isn't switched by
    // the call.
    if (!GameDataAccessor::instance()->temp->is_auto_battle) hud.AutoBattle();
    field.Take("waiting-");
});
