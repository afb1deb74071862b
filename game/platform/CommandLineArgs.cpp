/*
 * Picks the viewer id and the one-time token out of the launch arguments and skips the rest.
 */
#include "game/platform/CommandLineArgs.h"

#include "engine/device/LocalDevice.h"

namespace solvane {

CommandLineArgs CommandLineArgs::Load() {
    CommandLineArgs parsed;
    for (std::string_view argument : LocalDevice::LaunchArguments()) {
        // For an argument of dashes alone, find_first_not_of returns npos, which std::min limits
        // to the argument's length.
        argument.remove_prefix(std::min(argument.find_first_not_of("-/"), argument.size()));
        size_t equals = argument.find('=');
        if (equals == std::string_view::npos) continue;
        std::string_view name = argument.substr(0, equals);
        if (name == "viewer_id") parsed.ViewerId = argument.substr(equals + 1);
        if (name == "onetime_token") parsed.OneTimeToken = argument.substr(equals + 1);
    }
    return parsed;
}

}
