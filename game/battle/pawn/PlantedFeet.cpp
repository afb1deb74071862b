#include "game/battle/pawn/PlantedFeet.h"

namespace solvane {

// Height of the lowest point of a foot's sole. In all models the sole is at the same place below the ankle.
static float SoleHeight(const SceneObject& foot) {
    const glm::vec3 heel = {0, -0.08f, -0.05f}, toe = {0, -0.08f, 0.12f};
    return std::min(foot.transform.ToWorld(heel).y, foot.transform.ToWorld(toe).y);
}

void PlantedFeet::Step(Foot& foot, const SceneObject& bone, float ground, bool is_planted, float seconds) {
    // `slow` is in metres per second, `timeConstant` in seconds, the others are in metres.
    constexpr float clear = 0.03f, top = 0.08f, slack = 0.1f, reached = 0.02f, slow = 0.6f,
                    timeConstant = 0.04f;
    const auto flat = [](glm::vec3 way) { return way * glm::vec3(1, 0, 1); };
    const glm::vec3 place = bone.transform.Position(), behind = flat(foot.shown - place);
    const float sole = SoleHeight(bone) - ground, way = glm::length(behind);
    const float speed = glm::length(flat(place - foot.clip)) / std::max(seconds, 1e-4f);
    // A planted foot is lifted when it is too far from its position in the clip. The foot comes down when it
    // is close to this position, and the clip hardly moves the foot any more.
    foot.isStepping = is_planted && (foot.isStepping ? way > reached || speed > slow : way > slack);
    const float rise = foot.isStepping ? 1 + speed * 0.4f : -1;
    foot.lift = std::clamp(foot.lift + rise * seconds, 0.0f, std::max(top - sole, 0.0f));
    glm::vec3 offset = flat(foot.shown - foot.clip);
    if (sole + foot.lift > clear)
        offset *= std::exp(-seconds / timeConstant);
    else if (is_planted)
        offset = behind;
    foot.clip = place;
    foot.shown = place + offset + glm::vec3(0, foot.lift, 0);
}

void PlantedFeet::Update(PawnObject& pawn, bool is_planted, float seconds) {
    constexpr std::array bones = {HumanBone::LeftFoot, HumanBone::RightFoot};
    constexpr std::array limbs = {IkGoal::LeftFoot, IkGoal::RightFoot};
    const Ref<Animator> animator = pawn.GetAnimator();
    if (!animator) return;
    for (size_t i = 0; i < feet.size(); ++i) {
        const SceneObject* bone = pawn.GetBoneTransform(bones[i]);
        if (!bone) return;
        Foot& foot = feet[i];
        const glm::vec3 place = bone->transform.Position();
        // Reset the foot in the first frame, and after the pawn was moved to another place. `foot.clip` is
        // far away then.
        constexpr float farthest = 1;
        if (glm::distance(foot.clip, place) > farthest) foot = {place, place};
        Step(foot, *bone, pawn.transform().Position().y, is_planted, seconds);
        if (glm::distance(foot.shown, place) < 1e-3f) continue;
        animator->Reach(limbs[i], foot.shown);
        // If the leg is too short, the foot doesn't reach its goal, so read its real position.
        foot.shown = bone->transform.Position();
    }
}

}
