#pragma once

#include <filesystem>

#include <linux/capability.h>
#include <sys/syscall.h>
#include <unistd.h>

// While this object exists, this thread can't create, rename or delete files in the folder, not even as root.
// Existing files can still be overwritten.
class LockedFolder {
public:
    explicit LockedFolder(std::filesystem::path folder) : folder_(std::move(folder)) { Lock(true); }
    ~LockedFolder() { Lock(false); }

private:
    void Lock(bool is_locked) {
        using std::filesystem::perms;
        std::filesystem::permissions(folder_,
                                     is_locked ? perms::owner_read | perms::owner_exec : perms::owner_all);
        __user_cap_header_struct header = {_LINUX_CAPABILITY_VERSION_3, 0};
        __user_cap_data_struct rights[2];
        syscall(SYS_capget, &header, rights);
        const uint32_t override_permissions = rights[0].permitted & 1u << CAP_DAC_OVERRIDE;
        if (is_locked)
            rights[0].effective &= ~override_permissions;
        else
            rights[0].effective |= override_permissions;
        syscall(SYS_capset, &header, rights);
    }

    std::filesystem::path folder_;
};
