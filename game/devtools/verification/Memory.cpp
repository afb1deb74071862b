/*
 * Reads the heap's figures from the C library and the size of the RAM from sysconf.
 */
#include "game/devtools/verification/Memory.h"

#include <malloc.h>
#include <unistd.h>

namespace solvane {

Memory Memory::Now() {
    const struct mallinfo2 info = mallinfo2();
    Memory memory;
    // Blocks that malloc maps separately are in neither arena nor uordblks, so hblkhd is added to
    // both, and reserved equals allocated plus unused.
    memory.reserved = int64_t(info.arena + info.hblkhd);
    memory.allocated = int64_t(info.uordblks + info.hblkhd);
    memory.unused = int64_t(info.fordblks);
    memory.system = int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGE_SIZE);
    return memory;
}

void Memory::Collect() { malloc_trim(0); }

std::string Megabytes(int64_t bytes) { return fmt::format("{}mb", bytes / 1000000); }

}
