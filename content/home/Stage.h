#pragma once

namespace engine {
class Scene;
}

namespace solvane {
class HomeCharacterAction;
}

namespace solvane::parts {

// What lies behind the buttons of the home screen: a terrace in the evening, the people who pass by, and the
// party, which stands still until somebody lets it go on.
HomeCharacterAction& HomeStage(Scene& scene);

}
