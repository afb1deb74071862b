#include "tests/support/StoryFight.h"

#include "engine/core/Random.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/data/master/ItemRows.h"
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

// The party that he had before is gone.
void Furnish(localserver::PlayerAccount& player, const StoryFighter& fighter) {
    player.info.userData.exp = fighter.player_exp;
    for (auto& character : player.info.characterList)
        character.exp = fighter.character_exp;
    auto& party = player.info.partyList.at(0).detailList;
    party.resize(size_t(fighter.members));
    // Those that the lesson on equipment recommends.
    for (auto& member : party) {
        if (fighter.members == 1) continue;
        int64_t* slots[] = {&member.slot1EquipInsId, &member.slot2EquipInsId, &member.slot3EquipInsId};
        for (size_t i = 0; i < std::size(slots); ++i) {
            player.Give(int(ItemType::Equip), std::array{102001, 102003, 102010}[i], 1);
            *slots[i] = player.info.equipList.back().equipInsId;
        }
    }
    for (auto& slot : PlayerData().party.at(0).party_style_parameters)
        slot.style_id = 0;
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
    if (is_threatened && sees_it && now - threat_since > 0.2) guards_until = now + 0.2;
    const bool guards = now < guards_until;
    if (guards && !is_guarding) Push(Act::GuardStarted);
    if (!guards && is_guarding) Push(Act::GuardEnd);
    return is_guarding = guards;
}

void Hands::Play() {
    const auto hud = PlayerUI::instance();
    const auto me = hud->GetPlayerController();
    if (!me) return;
    me->is_auto = style == FightingStyle::Automatic;
    if (me->is_auto) return;
    const glm::vec3 place = me->GetOwner()->transform().Position();
    const auto enemy = Nearest(place);
    if (!enemy) return Walk({0, 0, 0});
    const glm::vec3 way = (enemy->GetOwner()->transform().Position() - place) * glm::vec3(1, 0, 1);
    const bool is_near = glm::length(way) < 1.3f;
    if (style == FightingStyle::Skilled && Guard(place)) return Walk({0, 0, 0});
    Walk(is_near ? glm::vec3(0) : glm::normalize(way));
    if (Time::Now() < next_press || !is_near) return;
    next_press = Time::Now() + 0.25;
    if (style == FightingStyle::Skilled) {
        const BattleParameter& my = *me->GetBattleParameter();
        if (my.GetHpRatio() < 0.35f) Push(Act::OnCharacterChangeUp);
        if (my.special_gauge >= GameDefine::MAX_ANGER_GAUGE) return Push(Act::Special);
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
    PlayerData().version.HoldResources(game.server.api.resourceVersion);
    UseAllMasterContent();
    KnowLessons(player);
    Furnish(player, fighter);
    player.info.currentQuestList = {{fighter.quest, int(QuestTypes::Main), fighter.step, 0}};
    localserver::SetQuestStatus(player, fighter.quest, QuestTypes::Main, QuestStatusType::InProgress);
    Refresh(game);
    if (!game.Run(PlayStory(fighter.quest))) throw Error("the quest {} doesn't begin", fighter.quest);
    for (int look = 0; !BattleManager::instance() || !BattleManager::instance()->IsBattleState(); ++look) {
        if (look > 3000) throw Error("nobody fights in {}-{}", fighter.quest, fighter.step);
        if (auto* crowd = Game::Find<BackgroundNpcManager>()) crowd->SetCreateEnables(false);
        if (look % 4 == 0) PlayQuest(game, fighter.quest);
        game.engine.Step(0.05);
    }
}

StoryFighter StoryFighter::At(int quest) {
    static constexpr StoryFighter known[] = {{1001, 4},
                                             {1002, 2, 100, 100, 2},
                                             {1003, 2, 200, 245, 2},
                                             {2001, 3, 350, 645, 3},
                                             {2002, 7, 500, 750, 3},
                                             {2003, 6, 650, 900, 3}};
    const auto found = std::ranges::find(known, quest, &StoryFighter::quest);
    if (found == std::end(known)) throw Error("nobody has fought in {} yet", quest);
    return *found;
}

StoryFighter StoryFighter::Upgraded() const {
    constexpr int level_19 = 2334;
    StoryFighter upgraded = *this;
    upgraded.character_exp = std::max(character_exp, level_19);
    return upgraded;
}

StoryFight::StoryFight(const StoryFighter& fighter, FightingStyle style, uint64_t seed) {
    constexpr double longest = 300;
    Game game;
    GoToFight(game, fighter);
    Random::Seed(seed);
    const auto& party = GameDataAccessor::instance()->game->party;
    std::vector<int> hp;
    for (const auto& member : party)
        hp.push_back(member->current_hp());
    const auto has_fallen = [&] {
        return std::ranges::all_of(party, [](const auto& member) { return member->IsDead(); });
    };
    const double begin = Time::Now();
    Hands hands{style};
    while (BattleManager::instance()->IsBattleState() && !has_fallen() && seconds < longest) {
        hands.Play();
        game.engine.Step(1 / 30.0);
        seconds = Time::Now() - begin;
        for (size_t i = 0; i < party.size(); ++i) {
            const int before = std::exchange(hp[i], party[i]->current_hp());
            lost += float(std::max(before - hp[i], 0)) / float(party[i]->GetMaxHpBuffContainValue());
        }
    }
    is_won = !has_fallen() && seconds < longest;
}
