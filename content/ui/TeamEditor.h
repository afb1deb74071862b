#pragma once

#include "engine/ui/Build.h"

namespace solvane {
class FormationRow;
class TeamEditor;
class UnionDecisiveBattleTeamStruggleEXSelectMenu;
}

namespace solvane::parts {

// A team's formation in the middle of a part that is so large: its rows lie one above the other, or side by
// side where that is flat.
FormationRow& Formation(ui::Parent parent, glm::vec2 size);

// The pages on which the player edits a team, over the parts of the menu that they hide meanwhile.
void TeamEditorPages(SceneObject& screen, TeamEditor& editor, const std::vector<Ref<SceneObject>>& covered);
UnionDecisiveBattleTeamStruggleEXSelectMenu& UnionTeamEditor(SceneObject& screen,
                                                             const std::vector<Ref<SceneObject>>& covered);

}
