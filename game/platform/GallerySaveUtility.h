#pragma once

#include "engine/core/Event.h"

namespace engine {
class Picture;
}

namespace solvane {

enum class PermissionStatus;

// Saves pictures where the player finds them: in an album of the photo gallery.
class GallerySaveUtility {
public:
    static PermissionStatus CheckPermission();
    static PermissionStatus RequestPermission();
    // The callback gets whether the picture was saved.
    static void Save(const Picture& picture, const std::string& album, const std::string& fileName,
                     Callback<bool> callback = {});
    // `bytes` is an encoded picture, such as a PNG file.
    static void Save(std::string_view bytes, const std::string& album, const std::string& fileName,
                     Callback<bool> callback = {});

private:
    static void MediaSaveCallback(bool success, const std::string& path);
};

}
