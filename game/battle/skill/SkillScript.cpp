#include "game/battle/skill/SkillScript.h"

using solvane::skill::SkillScript;

static AnyAsset ReadSkillScript(const std::string& text) {
    // Without this check, any other JSON file would be read as a script without steps.
    if (text.find("\"skill_state_list\"") == std::string::npos)
        throw Error("the file is no skill script: it has no skill_state_list");
    return std::make_shared<SkillScript>(FromJson<SkillScript>(text));
}

Task<AnyAsset> engine::AssetKind<SkillScript>::Load(std::string key) {
    const AnyAsset read = co_await FromFile(key, &ReadSkillScript);
    auto script = std::make_shared<SkillScript>(*std::static_pointer_cast<const SkillScript>(read));
    script->name = key;
    co_return script;
}
