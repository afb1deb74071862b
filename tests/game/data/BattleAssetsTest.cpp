/*
 * Parses short JSON texts into battle data types and checks both the values that the JSON gives
 * and a default that fills a gap.
 */
#include "engine/files/Json.h"
#include "game/data/SkillAssets.h"
#include "game/data/StatusEffectData.h"

using namespace solvane;

TEST_CASE("if a value is missing in the JSON of battle data, the default value is used") {
    auto attack = FromJson<TeamAttackSkillData>(R"({"cut_in_base_addressable_name": "CutIn_"})");
    // The JSON leaves max_gauge_value out, so 100 comes from the default of TeamAttackSkillData.
    CHECK(attack.max_gauge_value == 100);
    auto hits = FromJson<DamageAnimData>(R"({"data": [{"group_id": 2, "size": "L"}]})");
    CHECK(hits.data.at(0).size == PawnSize::L);
    auto offsets =
        FromJson<IkOffsetData>(R"({"offset_data": [{"id": 1, "ik_data": [{"defense_bone": 10}]}]})");
    CHECK(offsets.offset_data.at(0).ik_data.at(0).defense_bone == 10);
    CHECK(FromJson<SkillCutInData>(R"({"data": [{"id": 4}]})").data.at(0).id == 4);
    // The number 6 stands for a combination of flags: Icon with Effect has to match it, and
    // swapping Effect for Text has to make the match fail.
    auto status = FromJson<StatusEffectData>(R"({"data": [{"direct_type": 6}]})").data.at(0);
    CHECK(status.IsDirectType(StatusEffectDirectData::Icon | StatusEffectDirectData::Effect));
    CHECK_FALSE(status.IsDirectType(StatusEffectDirectData::Icon | StatusEffectDirectData::Text));
}
