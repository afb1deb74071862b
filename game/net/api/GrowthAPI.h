/*
 * Describes each growth endpoint with three types: a request, a reply, and an API class that joins
 * them and passes the endpoint's path to `ClientAPIBase`. A caller first sets the request's values
 * with `SetRequestParam`; `Success` later receives the reply and writes it to the game data. Each
 * struct repeats its members in `DERIVED_FIELDS`, so a new member needs an entry there too.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Requests for upgrading characters, styles and skills. Upgrades cost items. In the replies,
// `consumeItemList` contains how many of these items the player has left.
namespace solvane::ClientAPI {

struct RequestCharacterUpgrade : ApiRequestStructBase {
    int charaId = 0;
    ItemData addCharaExp;
    DERIVED_FIELDS(RequestCharacterUpgrade, ApiRequestStructBase, charaId, addCharaExp)
};
struct ResponceCharacterUpgrade : ApiResponseStructBase {
    // What the player has left of the experience item. `Success` stores it as the new amount.
    ItemData possessionCharaExp;
    // The character's new total. The reply has no level, because the client looks it up from this
    // number.
    int64_t charaExp = 0;
    DERIVED_FIELDS(ResponceCharacterUpgrade, ApiResponseStructBase, possessionCharaExp, charaExp)
};
// One upgrade can raise the level by several steps, since the level is computed from the new
// total, not counted up.
class CharacterUpgradeAPI final : public ClientAPIBase<RequestCharacterUpgrade, ResponceCharacterUpgrade> {
public:
    CharacterUpgradeAPI() : ClientAPIBase("/character/addExp") {}
    void SetRequestParam(int inCharaId, const ItemData& inCharaExp);

private:
    void Success(const ResponceCharacterUpgrade& reply) override;
};

struct RequestCharacterPotential : ApiRequestStructBase {
    int charaId = 0;
    DERIVED_FIELDS(RequestCharacterPotential, ApiRequestStructBase, charaId)
};
struct ResponceCharacterPotential : ApiResponseStructBase {
    // The resulting number of releases, not the number added. It is stored in 8 bits, so it must
    // stay below 256.
    int potentialReleaseNum = 0;
    std::vector<ItemData> consumeItemList;
    DERIVED_FIELDS(ResponceCharacterPotential, ApiResponseStructBase, potentialReleaseNum, consumeItemList)
};
class CharacterPotentialAPI final
    : public ClientAPIBase<RequestCharacterPotential, ResponceCharacterPotential> {
public:
    CharacterPotentialAPI() : ClientAPIBase("/character/releasePotential") {}
    // This function hides the one without arguments in the base class, so that name must be
    // qualified. The base function returns the request by reference, which lets the value be set
    // in place.
    void SetRequestParam(int inCharacterId) { ClientAPIBase::SetRequestParam().charaId = inCharacterId; }

private:
    // Releasing a potential costs the character all levels, so this function also resets the level to 1.
    void Success(const ResponceCharacterPotential& reply) override;
};

struct RequestStyleUpgrade : ApiRequestStructBase {
    int styleId = 0;
    ItemData addStyleExp;
    DERIVED_FIELDS(RequestStyleUpgrade, ApiRequestStructBase, styleId, addStyleExp)
};
struct ResponceStyleUpgrade : ApiResponseStructBase {
    std::vector<ItemData> consumeItemList;
    int64_t styleExp = 0;
    // Skills that the style learns with this upgrade. `Success` appends each at level 1 without
    // looking for existing entries, so the list must name only new skills.
    std::vector<int> learnActiveSkillList;
    DERIVED_FIELDS(ResponceStyleUpgrade, ApiResponseStructBase, consumeItemList, styleExp,
                   learnActiveSkillList)
};
class StyleUpgradeAPI final : public ClientAPIBase<RequestStyleUpgrade, ResponceStyleUpgrade> {
public:
    StyleUpgradeAPI() : ClientAPIBase("/style/addExp") {}
    void SetRequestParam(int inStyleId, const ItemData& inStyleExp);

private:
    void Success(const ResponceStyleUpgrade& reply) override;
};

using SkillData = UserInfo::SkillData;

struct RequestStylePotential : ApiRequestStructBase {
    // `awakeningReleaseNum` is the number to reach, not a step: a successful request with 3 sets
    // the style's awakening to 3.
    int styleId = 0, awakeningReleaseNum = 0;
    DERIVED_FIELDS(RequestStylePotential, ApiRequestStructBase, styleId, awakeningReleaseNum)
};
struct ResponceStylePotential : ApiResponseStructBase {
    uint8_t awakeningReleaseNum = 0;
    std::vector<ItemData> consumeItemList;
    // The skills whose levels the awakening has raised.
    std::vector<SkillData> skillList;
    DERIVED_FIELDS(ResponceStylePotential, ApiResponseStructBase, awakeningReleaseNum, consumeItemList,
                   skillList)
};
// Awakening can also raise skill levels. Those come with the reply and apply only to active skills
// the style already has.
class StylePotentialAPI final : public ClientAPIBase<RequestStylePotential, ResponceStylePotential> {
public:
    StylePotentialAPI() : ClientAPIBase("/style/awakening") {}
    void SetRequestParam(int inStyleId, int inPotentialReleaseNum);

private:
    void Success(const ResponceStylePotential& reply) override;
};

struct RequestPassiveSkillLearning : ApiRequestStructBase {
    int styleId = 0, passiveSkillId = 0;
    DERIVED_FIELDS(RequestPassiveSkillLearning, ApiRequestStructBase, styleId, passiveSkillId)
};
struct ResponcePassiveSkillLearning : ApiResponseStructBase {
    int passiveSkillId = 0;
    std::vector<ItemData> consumeItemList;
    DERIVED_FIELDS(ResponcePassiveSkillLearning, ApiResponseStructBase, passiveSkillId, consumeItemList)
};
// Teaches a new ability to a character. `inStyleId` is one of the character's styles.
class PassiveSkillLearningAPI final
    : public ClientAPIBase<RequestPassiveSkillLearning, ResponcePassiveSkillLearning> {
public:
    PassiveSkillLearningAPI() : ClientAPIBase("/skill/learnPassiveSkill") {}
    void SetRequestParam(int inStyleId, int inPassiveSkillId);

private:
    void Success(const ResponcePassiveSkillLearning& reply) override;
};

struct RequestSkillUpgrade : ApiRequestStructBase {
    int styleId = 0, skillId = 0;
    // 1 for an active skill of the style, 2 for an ability of the style's character.
    int skillType = 0;
    int skillLevel = 0;
    DERIVED_FIELDS(RequestSkillUpgrade, ApiRequestStructBase, styleId, skillId, skillType, skillLevel)
};
struct ResponceSkillUpgrade : ApiResponseStructBase {
    // `skillType` has the same meaning as in the request and decides which list `Success` changes.
    // There is no skill id here, so that comes from the request.
    int skillLevel = 0, skillType = 0;
    std::vector<ItemData> consumeItemList;
    DERIVED_FIELDS(ResponceSkillUpgrade, ApiResponseStructBase, skillLevel, skillType, consumeItemList)
};
class SkillUpgradeAPI final : public ClientAPIBase<RequestSkillUpgrade, ResponceSkillUpgrade> {
public:
    SkillUpgradeAPI() : ClientAPIBase("/skill/levelUpSkill") {}
    void SetRequestParam(int inStyleId, int inSkillId, int inSkillType, int inSkillLevel);

private:
    void Success(const ResponceSkillUpgrade& reply) override;
};

}
