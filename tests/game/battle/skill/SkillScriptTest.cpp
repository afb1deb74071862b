/*
 * Checks how a SkillScriptData table turns a script id into loaded skill scripts. Each case writes
 * small JSON files to a folder, starts an engine on that folder and parses the table from
 * `tableText`, whose rows refer to the files by name. `Get` then steps the engine until the load
 * task is done. The cases cover reuse, damaged files and a load that is cancelled halfway.
 */
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"
#include "game/battle/skill/SkillScriptData.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/LoggedErrors.h"

using namespace solvane::skill;

namespace {

// Writes the given files to a folder, and runs an engine that has this folder as its content.
class ScriptFolder {
public:
    explicit ScriptFolder(const std::map<std::string, std::string>& files) {
        std::filesystem::create_directories(folder_.path);
        for (const auto& [name, text] : files)
            WriteFile(folder_.path / (name + ".json"), text);
        // The files and the variable must be in place before the engine is constructed on the next
        // line, because the engine is meant to run on this content.
        setenv("GAME_CONTENT", folder_.path.c_str(), 1);
        engine_.emplace();
    }
    ~ScriptFolder() { unsetenv("GAME_CONTENT"); }

    SkillScripts Get(const SkillScriptData& table, int id) {
        const Task<SkillScripts> scripts = table.GetSkillScript(id);
        engine_->StepUntil([&] { return scripts.IsDone(); });
        return scripts.Result();
    }

private:
    // Declared before `engine_`, so it is destroyed after it and the folder object outlives the
    // engine.
    KeptFolder folder_;
    std::optional<Engine> engine_;
};

// The label ends up in `element_name`, which lets a test tell from which file a loaded script
// came.
std::string Script(const std::string& label) {
    return R"({"skill_state_list": [{"element_name": ")" + label + R"(", "state_type": "DelayState"}]})";
}

// Id 3 has two rows, and the second names `effects` again. The first test still expects three
// scripts, in the order punch, sounds, effects. Id 7 has no row at all.
const char* const tableText = R"({"active_skill": [
    {"script_id": 3, "active_skill": "punch", "add_layer_list": ["sounds", "effects"]},
    {"script_id": 3, "active_skill": "effects"},
    {"script_id": 4, "active_skill": "punch", "add_layer_list": ["broken"]}]})";

}

TEST_CASE("if a skill's scripts are requested a second time, the loaded scripts are reused") {
    ScriptFolder folder({{"punch", Script("main")}, {"sounds", Script("a")}, {"effects", Script("b")}});
    const auto table = FromJson<SkillScriptData>(tableText);
    const SkillScripts scripts = folder.Get(table, 3);
    REQUIRE(scripts.size() == 3);
    CHECK(scripts[0]->skill_state_list.at(0).element_name == "main");
    CHECK(scripts[0]->name == "punch");
    CHECK(scripts[1]->skill_state_list.at(0).element_name == "a");
    CHECK(scripts[2]->skill_state_list.at(0).element_name == "b");
    CHECK(folder.Get(table, 3) == scripts);
}

TEST_CASE(
    "if one script of a skill is damaged, none of the skill's scripts is loaded, and an error is logged") {
    const std::string good = Script("main");
    // The three texts are JSON cut in half, an empty file, and valid JSON of another shape. The
    // empty file is reported like the wrong shape, not as broken JSON.
    const std::map<std::string, const char*> cases = {
        {good.substr(0, good.size() / 2), "Skill script 4: broken: JSON breaks"},
        {"", "Skill script 4: broken: the file is no skill script: it has no skill_state_list"},
        {R"({"data": [{"id": 1}]})",
         "Skill script 4: broken: the file is no skill script: it has no skill_state_list"}};
    for (const auto& [text, message] : cases) {
        CAPTURE(text);
        ScriptFolder folder({{"punch", good}, {"broken", text}});
        LoggedErrors errors;
        const auto table = FromJson<SkillScriptData>(tableText);
        CHECK(folder.Get(table, 4).empty());
        REQUIRE(errors.texts.size() == 1);
        CHECK(errors.texts[0].starts_with(message));
        // An id without a row also gives an empty list, but with a message of its own.
        CHECK(folder.Get(table, 7).empty());
        CHECK(errors.texts.back() == "Script null script_id -> 7");
    }
}

TEST_CASE("if the loading of a skill's scripts is cancelled, the scripts can be loaded again") {
    ScriptFolder folder({{"punch", Script("main")}, {"sounds", Script("a")}, {"effects", Script("b")}});
    const auto table = FromJson<SkillScriptData>(tableText);
    const Task<SkillScripts> late = table.GetSkillScript(3);
    // The engine hasn't been stepped since the request, so the load is still pending when the row
    // is released.
    table.active_skill[0].Release();
    CHECK(folder.Get(table, 3).size() == 3);
    // The first task stays cancelled although the second request for the same id has succeeded.
    CHECK_THROWS_AS(late.Result(), Cancelled);
}
