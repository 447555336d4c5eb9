// Puts the house together: each part starts here, in this order, and then the title runs.
#include <cstdio>

#include "guest/guest.h"
#include "guest/processor.h"
#include "kernel/exports.h"
#include "runtime/crash.h"
#include "runtime/start_up.h"

// Where the stack of the title's first thread begins; it grows down.
constexpr u32 first_stack = 0x77'FFF0;

int main() {
    if (!runtime::enter_home()) {
        return 0;
    }
    runtime::watch_for_crashes();
    const runtime::Image image = runtime::load_title("game/default.xbe");
    kernel::link_imports(image.import_table);
    guest::code_loaded();
    g_esp = first_stack;

    std::fprintf(stderr, "[BOOT] the title starts at 0x%08X\n", image.entry_point);
    Original<void()>{image.entry_point}();
    std::fprintf(stderr, "[EXIT] the title has returned\n");
    return 0;
}
