// Puts the house together: each part starts here, in this order, and then the title runs.
#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "guest/dispatch.h"
#include "guest/processor.h"
#include "kernel/exports.h"
#include "kernel/kernel.h"
#include "kernel/log.h"
#include "kernel/memory.h"
#include "runtime/crash.h"
#include "runtime/start_up.h"
#include "runtime/watchdog.h"

int main() {
    if (!runtime::enter_home()) {
        return 0;
    }
    runtime::watch_for_crashes();

    const runtime::Image image = runtime::load_title("game/default.xbe");
    if (!kernel::memory_reserve(g_xbox_image_lo, g_xbox_image_hi - g_xbox_image_lo, kernel::PageUse::image)) {
        runtime::refuse_to_start("game/default.xbe leaves no memory for the console.");
    }
    kernel::link_imports(image.import_table);
    guest::code_loaded();
    kernel::log_open();
    kernel::start();

    const char* const patience = std::getenv("RECOMP_WATCHDOG");
    if (const int seconds = patience ? std::atoi(patience) : 0; seconds > 0) {
        runtime::start_watchdog(std::chrono::seconds(seconds));
    }

    std::fprintf(stderr, "[BOOT] the title starts at 0x%08X\n", image.entry_point);
    kernel::run_title(image.entry_point);
    std::fprintf(stderr, "[EXIT] the title has returned\n");
    kernel::end_program(0);
}
