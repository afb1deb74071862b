/*
 * Furnishes a player account on the local server, steps the game until a battle begins, and then
 * fights it with simulated button presses. A StoryFight does all of this in its constructor:
 * GoToFight prepares the account and drives the quest, and Hands::Play then runs before each
 * engine step until the battle ends, the whole party has fallen or the time is over. Changes to
 * the account have to come before Refresh and the start of the quest, because the client works on
 * its own copy of the data. The tables in StoryFighter supply the party that goes in.
 */
#include "tests/support/StoryFight.h"

#include "engine/core/Random.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/ui/TimerUI.h"
#include "game/data/GameClock.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "localserver/QuestProgress.h"
#include "tests/support/Player.h"
#include "tests/support/QuestPlay.h"

using namespace engine;
using namespace solvane;

namespace {

using Act = ButtonActionMapping;

// Returns the closest enemy that is alive and taking part in the battle, or an empty reference if
// there is none. Callers must check for that.
Ref<BattleController> Nearest(glm::vec3 place) {
    Ref<BattleController> nearest;
    float least = 1e9f;
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy)) {
        const auto parameter = enemy->GetBattleParameter();
        if (!parameter || parameter->IsDead() || !enemy->IsBattle()) continue;
        const float distance = glm::distance(enemy->GetOwner()->transform().Position(), place);
        if (distance < least) {
            least = distance;
            nearest = enemy;
        }
    }
    return nearest;
}

// Holds the movement keys that come closest to the direction `way`, seen from the camera. `way`
// must have length 1, or be zero to release all four keys. The threshold 0.38 is about the sine of
// 22.5°, which divides the circle into eight equal directions. A target 30° to the right of the
// view gives up = 0.87 and right = 0.5, so W and D are held together.
void Walk(glm::vec3 way) {
    const Transform& camera = PlayerUI::instance()->camera_controller->main_camera->transform();
    const glm::vec3 forward = glm::normalize(camera.Forward() * glm::vec3(1, 0, 1));
    const float up = glm::dot(way, forward), right = glm::dot(way, camera.Right());
    Input::Set("<Keyboard>/w", up > 0.38f);
    Input::Set("<Keyboard>/s", up < -0.38f);
    Input::Set("<Keyboard>/d", right > 0.38f);
    Input::Set("<Keyboard>/a", right < -0.38f);
}

void Push(Act button) { PlayerUI::instance()->PushActionButton(button); }

// Gives the account the levels, party and equipment of `fighter`.
void Furnish(localserver::PlayerAccount& player, const StoryFighter& fighter) {
    player.info.userData.exp = fighter.player_exp;
    for (auto& character : player.info.characterList)
        character.exp = fighter.character_exp;
    for (auto& style : player.info.styleList)
        style.exp = fighter.style_exp;
    auto& party = player.info.partyList.at(0).detailList;
    party.resize(size_t(fighter.members));
    for (auto& member : party) {
        // A lone fighter wears nothing, so the default equipment ids are ignored here.
        if (fighter.members == 1) continue;
        int64_t* slots[] = {&member.slot1EquipInsId, &member.slot2EquipInsId, &member.slot3EquipInsId};
        for (size_t i = 0; i < std::size(slots); ++i) {
            if (fighter.equipment[i] == 0) continue;
            // Every member gets a piece of their own. The next lines rely on the new piece being
            // the last in equipList.
            player.Give(int(ItemType::Equip), fighter.equipment[i], 1);
            player.info.equipList.back().exp = fighter.equipment_exp;
            *slots[i] = player.info.equipList.back().equipInsId;
        }
    }
    // Empty the client's copy of the party, because Refresh overwrites only the members that the server
    // sends.
    for (auto& slot : PlayerData().party.at(0).party_style_parameters)
        slot.style_id = 0;
}

// A new ticket for the arena, with three enemies and the boss of this grade.
ClientAPI::ArenaTicketInfo ArenaTicket(int grade) {
    // The rows must be sorted by grade, with equally many for each grade and the boss last. With 5
    // rows per grade, grade 2 has its boss at index 9 and takes the enemies at 8, 7 and 6. With 3
    // rows per grade, the boss is at 5 and the enemies are 4, 3 and 4 again, because the remainder
    // wraps around. A grade needs at least two rows.
    const auto enemies = MasterColumn("ArenaEnemyMaster.arenaEnemyId");
    const size_t of_grade = enemies.size() / MasterColumn("ArenaTicketGradeMaster.grade").size();
    const size_t boss = size_t(grade) * of_grade - 1;
    ClientAPI::ArenaTicketInfo ticket{
        .ticketId = "ticket", .bossEnemyId = std::stoi(enemies.at(boss)), .creator = true, .grade = grade};
    for (size_t i = 0; i < 3; ++i)
        ticket.enemyIdList.push_back(std::stoi(enemies.at(boss - 1 - i % (of_grade - 1))));
    return ticket;
}

// This is a plain function, not a coroutine: the account is prepared as soon as it is called, and
// only the returned task is left for Game::Run. In each case Refresh follows the changes to the
// account, so that the quest starts with them.
Task<bool> Begin(Game& game, localserver::PlayerAccount& player, const StoryFighter& fighter) {
    const int quest = fighter.quest;
    switch (fighter.type) {
    case QuestTypes::Daily:
        for (const std::string& id : MasterColumn("DailyQuestMaster.dailyQuestId"))
            localserver::SetQuestStatus(player, std::stoi(id), QuestTypes::Daily, QuestStatusType::Clear);
        Refresh(game);
        return BeginDailyQuest(quest);
    case QuestTypes::Event: {
        constexpr int schedule = 1;
        const auto run = MasterDataAccessor::instance()->GetEventQuestScheduleMasterData(schedule);
        // Move the clock to 21 hours after the event's opening date in Japan time, so that the
        // schedule has begun. The client's login time has to be the same moment.
        GoToTime(game, FromJapanTime(ReadDate(run->openDate)->AddHours(21)));
        PlayerData().SetResLoginUtcTime(FromJapanTime(ReadDate(run->openDate)->AddHours(21)));
        // Stages open only after good results in earlier ones.
        for (const std::string& id : MasterColumn("BattleEventQuestMaster.battleQuestId"))
            player.field.stagePoints[std::stoi(id)] = 10000;
        Refresh(game);
        return BeginEventBattle(run->eventQuestId, quest);
    }
    case QuestTypes::Arena:
        player.info.ticketList = {ArenaTicket(quest)};
        Refresh(game);
        // In the game, the arena's menu fills this list.
        GameDataAccessor::instance()->temp->arena_enemy_list = player.info.ticketList.front().enemyIdList;
        GameDataAccessor::instance()->temp->arena_enemy_list.push_back(
            player.info.ticketList.front().bossEnemyId);
        return BeginArenaBattle("ticket", false);
    default:
        // Replace the whole list, so that the story continues at exactly this step. All types
        // without a case of their own come here, too.
        player.info.currentQuestList = {{quest, int(QuestTypes::Main), fighter.step, 0}};
        localserver::SetQuestStatus(player, quest, QuestTypes::Main, QuestStatusType::InProgress);
        Refresh(game);
        return PlayStory(quest);
    }
}

// Adds up the points of the defeated enemies. An enemy that was defeated several times is in the
// list as often, and counts each time. The stage decides which group of points applies.
int EventPoints(int stage) {
    const auto master = MasterDataAccessor::instance();
    int points = 0;
    for (const int enemy : GameDataAccessor::instance()->temp->battle_event_enemy_kill_list)
        points += master
                      ->GetEventEnemyPointMasterData(
                          master->GetBattleEventQuestMasterData(stage)->eventEnemyPointGroupId, enemy)
                      ->point;
    return points;
}

}

bool Hands::Guard(glm::vec3 place) {
    const double now = Time::Now();
    bool is_threatened = false;
    for (const auto& enemy :
         ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
        is_threatened |= enemy->IsBattle() && enemy->IsAttack() && !enemy->GetBattleParameter()->IsDead() &&
                         glm::distance(enemy->GetOwner()->transform().Position(), place) < 3.5f;
    if (!is_threatened)
        threat_since = -1;
    else if (threat_since < 0) {
        threat_since = now;
        sees_it = Random::Below(100) < 70;
    }
    // The end moves on with every frame of the attack, so the guard outlasts the attack by 0.2
    // seconds.
    if (is_threatened && sees_it && now - threat_since > 0.2) guards_until = now + 0.2;
    const bool guards = now < guards_until;
    if (guards && !is_guarding) Push(Act::GuardStarted);
    if (!guards && is_guarding) Push(Act::GuardEnd);
    return is_guarding = guards;
}

// Movement is updated in every frame, but attacks are at least 0.25 seconds apart. The early
// returns set the priority: guarding comes before walking, and walking up to the enemy before
// attacking.
void Hands::Play() {
    const auto hud = PlayerUI::instance();
    const auto me = hud->GetPlayerController();
    if (!me) return;
    me->is_auto = style == FightingStyle::Automatic;
    if (me->is_auto) return;
    const glm::vec3 place = me->GetOwner()->transform().Position();
    const auto enemy = Nearest(place);
    // Release the movement keys, which would otherwise stay pressed from an earlier frame.
    if (!enemy) return Walk({0, 0, 0});
    const glm::vec3 way = (enemy->GetOwner()->transform().Position() - place) * glm::vec3(1, 0, 1);
    const bool is_near = glm::length(way) < 1.3f;
    if (style == FightingStyle::Skilled && Guard(place)) return Walk({0, 0, 0});
    // Normalize only when the enemy is farther away, because a vector of length zero has no
    // direction.
    Walk(is_near ? glm::vec3(0) : glm::normalize(way));
    if (Time::Now() < next_press || !is_near) return;
    next_press = Time::Now() + 0.25;
    if (style == FightingStyle::Skilled) {
        const BattleParameter& my = *me->GetBattleParameter();
        // There is no return here, so an attack follows the change of character in the same frame.
        if (my.GetHpRatio() < 0.35f) Push(Act::OnCharacterChangeUp);
        if (my.special_gauge >= GameDefine::MAX_ANGER_GAUGE) return Push(Act::Special);
        // Each draw happens only if the one before it failed. Without a full gauge, the chances
        // are therefore 30% for Skill, 0.7 × 20% = 14% for Skill2, 0.56 × 10% = 5.6% for the team
        // attack, and about 50% for a punch.
        if (Random::Below(100) < 30) {
            Push(Act::SkillStarted);
            return Push(Act::Skill);
        }
        if (Random::Below(100) < 20) return Push(Act::Skill2);
        if (Random::Below(100) < 10) return Push(Act::TeamAttackUp);
    }
    Push(Act::AttackStarted);
}

void GoToFight(Game& game, const StoryFighter& fighter) {
    localserver::PlayerAccount& player = NewPlayer(game);
    PlayerData().version.SetDownloadedVersion(game.server.api.resourceVersion);
    UseAllMasterContent();
    CompleteTutorials(player);
    Furnish(player, fighter);
    if (!game.Run(Begin(game, player, fighter))) throw Error("the quest {} doesn't begin", fighter.quest);
    // Give up after 3000 steps of 0.05 seconds, which is 150 seconds of game time. The quest gets
    // its input only in every fourth step, so 0.2 seconds apart.
    for (int look = 0; !BattleManager::instance() || !BattleManager::instance()->IsBattleState(); ++look) {
        if (look > 3000) throw Error("no battle begins in the quest step {}-{}", fighter.quest, fighter.step);
        // Look for the crowd in every step, because its manager may not exist yet when the loop
        // begins.
        if (auto* crowd = Game::Find<BackgroundNpcManager>()) crowd->SetCreateEnables(false);
        if (look % 4 == 0) PlayQuest(game, fighter.quest);
        game.engine.Step(0.05);
    }
}

// Throws for a quest that isn't in the table. Fields that a row leaves out keep their defaults, so
// quest 1001 is fought by one member without experience.
StoryFighter StoryFighter::At(int quest) {
    // The player's experience points are the rewards of the earlier quests. Those of the characters are the
    // average of the first two members, who get 100 for a quest and 20 for a fight.
    static constexpr StoryFighter known[] = {{1001, 4},
                                             {1002, 2, 50, 60, 2},
                                             {1003, 2, 110, 180, 2},
                                             {2001, 3, 190, 300, 3},
                                             {2002, 7, 290, 440, 3},
                                             {2003, 6, 410, 560, 3}};
    const auto found = std::ranges::find(known, quest, &StoryFighter::quest);
    if (found == std::end(known)) throw Error("the fights of quest {} are not in the table", quest);
    return *found;
}

// Only raises the characters' experience: 560 points become 2334, while 14500 stay as they are.
// Styles, equipment and the number of members don't change.
StoryFighter StoryFighter::Upgraded() const {
    constexpr int level_19 = 2334;
    StoryFighter upgraded = *this;
    upgraded.character_exp = std::max(character_exp, level_19);
    return upgraded;
}

StoryFighter StoryFighter::OnDay(int day, QuestTypes type, int quest) {
    // On the first day, the player fights the battles of the main story before any daily quest. `At` returns
    // the party without rewards from daily quests.
    if (day == 1 && type == QuestTypes::Main) return At(quest);
    // The experience points for level 40, the highest level of a style without an awakening.
    constexpr int style_level_40 = 12940;
    // The player's party after 1, 3, 7 and 30 days, estimated from the rewards of the daily quests. Each
    // character gains about 5,200 experience points a day, up to level 100. The equipment is what the
    // tutorial recommends, and later what the daily quests drop.
    static constexpr std::pair<int, StoryFighter> known[] = {
        {1, {0, 0, 1300, 4000, 3, 3000}},
        {3, {0, 0, 2700, 14500, 3, 9800, {102011, 102012, 102014}, 2210}},
        {7, {0, 0, 5400, 35500, 3, style_level_40, {102016, 102017, 102018}, 3290}},
        {30, {0, 0, 15500, 130115, 3, style_level_40, {102016, 102017, 102018}, 29765}}};
    const auto found = std::ranges::find(known, day, &std::pair<int, StoryFighter>::first);
    if (found == std::end(known)) throw Error("no party is known for day {}", day);
    StoryFighter fighter = found->second;
    fighter.quest = quest;
    fighter.type = type;
    // The rows hold 0 for quest and step. A fight of the main story takes its step from `At`, so
    // its quest must be in that table, too.
    if (type == QuestTypes::Main) fighter.step = At(quest).step;
    return fighter;
}

StoryFight::StoryFight(const StoryFighter& fighter, FightingStyle style, uint64_t seed) {
    // The fight counts as lost after this many seconds. Battle events last longer, because defeated enemies
    // extend the time limit.
    const double longest = fighter.type == QuestTypes::Event ? 900 : 300;
    // The game lives only as long as this constructor. Whatever a test needs afterwards must be
    // copied into the fields.
    Game game;
    GoToFight(game, fighter);
    // Seed only now, so that the fight's random numbers don't depend on how many were drawn on the
    // way to it.
    Random::Seed(seed);
    const auto& party = GameDataAccessor::instance()->game->party;
    std::vector<int> hp;
    for (const auto& member : party)
        hp.push_back(member->current_hp());
    const auto has_fallen = [&] {
        return std::ranges::all_of(party, [](const auto& member) { return member->IsDead(); });
    };
    // Check this reference before each use: the timer is removed together with the battle's HUD.
    const Ref<TimerUI> timer = Game::Find<TimerUI>();
    bool is_time_up = false;
    const double begin = Time::Now();
    Hands hands{style};
    while (BattleManager::instance()->IsBattleState() && !has_fallen() && seconds < longest) {
        hands.Play();
        game.engine.Step(1 / 30.0);
        seconds = Time::Now() - begin;
        // Remember that the time was up, because the timer may be gone when the loop ends.
        is_time_up |= timer && timer->IsTimeUp();
        for (size_t i = 0; i < party.size(); ++i) {
            // Count only losses, so that healing doesn't cancel them. With a full HP of 100, going
            // from 100 to 70, 90 and 80 adds 0.3 and 0.1. A member who is healed can thus lose
            // more than 1 in total.
            const int before = std::exchange(hp[i], party[i]->current_hp());
            lostHpShare += float(std::max(before - hp[i], 0)) / float(party[i]->GetMaxHpBuffContainValue());
        }
    }
    is_won = !has_fallen() && seconds < longest;
    // In a battle event, an expired timer is no defeat, and the points measure the result. In
    // other fights it turns a surviving party's win into a loss.
    if (fighter.type == QuestTypes::Event)
        points = EventPoints(fighter.quest);
    else
        is_won &= !is_time_up;
}
