#pragma once

namespace solvane {

// Selects the main scene's next state. `None` keeps the state. `Next` builds a field or, once it is built,
// lets the player play there.
enum class MainStateEvent { None, Next, Menu, Title, Download, MultiPlay };

}
