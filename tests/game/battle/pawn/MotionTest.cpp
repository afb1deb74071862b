/*
 * Plays characters frame by frame and measures their bones and transforms, to find flaws that a
 * state name wouldn't show: sinking or sliding feet, sudden turns and trembling steps. Some tests
 * also check that the movement really took place, since a character that stands still or floats
 * could pass the main check.
 */
#include "tests/support/Arena.h"

using namespace solvane;

static constexpr std::array bothFeet = {HumanBone::LeftFoot, HumanBone::RightFoot};

TEST_CASE("the feet of a running character don't sink into the ground") {
    for (const float battle : {0.0f, 1.0f}) {
        CAPTURE(battle);
        Playground game;
        PawnObject& pawn = game.AddCharacter(1001);
        pawn.SetController<PawnController>();
        pawn.GetAnimator()->SetFloat(NameHash("Battle"), battle);
        pawn.GetAnimator()->SetFloat(NameHash("Speed"), 1);
        float lowest = 1;
        for (int frame = 0; frame < 120; ++frame) {
            game.Play();
            for (const HumanBone bone : bothFeet)
                for (const glm::vec3 sole : {glm::vec3(0, -0.08f, -0.05f), glm::vec3(0, -0.08f, 0.12f)})
                    lowest = std::min(lowest, pawn.GetBoneTransform(bone)->transform.ToWorld(sole).y);
        }
        CHECK(lowest > -0.02f);
        // Without this bound, a character that floats above the ground would pass.
        CHECK(lowest < 0.01f);
    }
}

TEST_CASE("the feet of a patrolling enemy hardly slide") {
    Arena arena;
    PawnObject& pawn = *arena.AddEnemies({501}, {0, 0, 2}).at(0)->GetOwner();
    arena.PlayFor(1);
    const auto places = [&] {
        return std::array{pawn.transform().Position(),
                          pawn.GetBoneTransform(HumanBone::LeftFoot)->transform.Position(),
                          pawn.GetBoneTransform(HumanBone::RightFoot)->transform.Position()};
    };
    float walked = 0, slid = 0;
    for (int frame = 0; frame < 180; ++frame) {
        const auto before = places();
        arena.Play();
        const auto now = places();
        // Drops the height, so lifting a foot doesn't count as sliding.
        const auto way = [&](size_t i) { return glm::length((now[i] - before[i]) * glm::vec3(1, 0, 1)); };
        walked += way(0);
        // The enemy stands on the foot that moves less.
        slid += std::min(way(1), way(2));
    }
    CHECK(walked > 2);
    CHECK(slid < walked * 0.7f);
}

TEST_CASE("a patrolling enemy keeps walking slowly while its state changes between Walk and Run") {
    Arena arena;
    // This enemy's speed is almost exactly at the border between the two states.
    EnemyController& enemy = *arena.AddEnemies({502}, {0, 0, 2}).at(0);
    int changes = 0;
    bool wasRunning = false;
    for (int frame = 0; frame < 600; ++frame) {
        arena.Play();
        const bool isRunning = enemy.IsCurrentState("PawnRunActionState");
        // Frames in other states are skipped and leave wasRunning as it was, so Run, some other
        // state and Run again count as no change.
        if (!isRunning && !enemy.IsCurrentState("PawnWalkActionState")) continue;
        if (isRunning != std::exchange(wasRunning, isRunning)) ++changes;
        CHECK(enemy.GetOwner()->GetAnimator()->GetFloat(NameHash("Slow")) > 0.3f);
    }
    CHECK(changes > 2);
}

TEST_CASE("a character that is hit from behind turns at once, and its model within a few frames") {
    Arena arena;
    BattleController& enemy = *arena.AddEnemies({501}, {0, 0, 2}).at(0);
    arena.Start();
    arena.PlayFor(0.5);
    const Transform &pawn = enemy.GetOwner()->transform(),
                    &model = enemy.GetOwner()->GetBaseBone()->transform;
    const auto angle = [](const Transform& one, glm::vec3 way) {
        // Rounding can push the dot product of two unit vectors just past 1, where acos would give
        // NaN.
        return glm::degrees(std::acos(std::clamp(glm::dot(one.Forward(), way), -1.0f, 1.0f)));
    };
    const glm::vec3 behind = -pawn.Forward();
    skill::DamageActionData blow;
    blow.damage_anim_st = AssetRef<AnimationClip>("character/motion/FlinchHeavy").Get();
    blow.rotation = LookRotation(behind);
    enemy.Flinch(blow, false);
    for (int frame = 0; frame < 15; ++frame) {
        const glm::vec3 before = model.Forward();
        arena.Play();
        // The pawn turns by 180 degrees at once, but the model must turn by less than 70 in a
        // frame, so it needs at least three frames.
        CHECK(angle(model, before) < 70);
        if (enemy.IsCurrentState("PawnFlinchActionState")) CHECK(angle(pawn, behind) < 1);
    }
    // If the flinch had ended early, the check of the pawn's direction would have been skipped for
    // the remaining frames.
    CHECK(enemy.IsCurrentState("PawnFlinchActionState"));
    CHECK(angle(model, behind) < 1);
}

TEST_CASE("a foot that comes down after a punch isn't lifted again on its way") {
    Arena arena;
    arena.member_status.hp = 20000;
    PawnObject& pawn = *arena.AddMember(1001, {0, 0, 0}).GetOwner();
    arena.AddEnemies({501}, {0, 0, 2});
    arena.Start();
    arena.Press(ButtonActionMapping::AttackStarted);
    // In metres: PlantedFeet lifts a foot up to `top`, and a foot below `down` has arrived.
    constexpr float top = 0.08f, down = 0.03f, step = 0.005f;
    // The last two heights of each foot, the newer one first. They start at 0, which can't count
    // as a tremble, because `last` must be above `down` and also lower than `before`.
    std::map<HumanBone, std::array<float, 2>> heights;
    int trembles = 0;
    for (int frame = 0; frame < 150; ++frame) {
        arena.Play();
        for (const HumanBone bone : bothFeet) {
            const float now = pawn.GetBoneTransform(bone)->transform.Position().y - 0.08f;
            auto& [last, before] = heights[bone];
            // A foot that was sinking by more than `step`, from less than 0.085, and hasn't
            // arrived yet must not rise by more than `step`. Heights of 0.07, 0.05 and 0.06 count
            // as a tremble, but 0.07, 0.02 and 0.06 don't, since that foot had already come down.
            if (before < top + step && last < before - step && last > down && now > last + step) ++trembles;
            before = std::exchange(last, now);
        }
    }
    CHECK(trembles == 0);
}
