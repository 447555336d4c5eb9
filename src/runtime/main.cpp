// Puts the house together: each part starts here, in this order, and then the title runs.
#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "ap/bridge.h"
#include "ap/game_side.h"
#include "app/settings.h"
#include "app/settings_overlay.h"
#include "audio/apu_core.h"
#include "extras/image_report/image_report.h"
#include "extras/trainer/trainer_block.h"
#include "gpu/game_window.h"
#include "guest/dispatch.h"
#include "guest/processor.h"
#include "hle/save_folders.h"
#include "kernel/exports.h"
#include "kernel/hard_disk.h"
#include "kernel/kernel.h"
#include "kernel/log.h"
#include "kernel/memory.h"
#include "kernel/volumes.h"
#include "nv2a/chip/chip_registers.h"
#include "platform/message_box.h"
#include "platform/switches.h"
#include "platform/window.h"
#include "runtime/crash.h"
#include "runtime/original_code.h"
#include "runtime/start_up.h"
#include "runtime/watchdog.h"
#include "usb/ohci_controller.h"
#include "video/movie_window.h"

/// Ends the program in good order when somebody stops it from outside; a second request ends it at once.
static void end_on_request() {
    // Blocked signals stay pending until sigwait takes one, so end_program runs in an ordinary
    // thread and not inside a signal handler, where little may be called.
    sigset_t requests;
    sigemptyset(&requests);
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
        struct sigaction before;
        if (sigaction(signal, nullptr, &before) == 0 && before.sa_handler != SIG_IGN) {  // as under nohup
            sigaddset(&requests, signal);
        }
    }
    // A thread that left these signals open could take one with its usual action and end the
    // program before sigwait sees it, so this stands before the parts below are started.
    pthread_sigmask(SIG_BLOCK, &requests, nullptr);  // in all threads that follow, too
    std::thread([requests] {
        int signal = 0;
        sigwait(&requests, &signal);
        // Opening them in this thread alone is enough: Linux hands a signal for the process to a
        // thread that does not block it, so a second one strikes even while end_program is busy.
        pthread_sigmask(SIG_UNBLOCK, &requests, nullptr);
        // By the shell's custom: SIGTERM, 15, gives 143.
        kernel::end_program(128 + signal, "stopped by signal " + std::to_string(signal));
    }).detach();
}

int main(int argument_count, char** arguments) {
    // enter_home has to precede whatever opens files by relative paths or reads switches: it makes
    // the program's folder the current one and takes in debug.env. It returns false when another
    // instance holds the folder's lock.
    if (platform::is_started_for_message(argument_count, arguments) || !runtime::enter_home()) {
        return 0;
    }
    app::load_settings();
    runtime::watch_for_crashes();

    // Does not return when the file is missing, damaged or refused, so guest memory holds the
    // image from here on.
    const runtime::Image image = runtime::load_title("game/default.xbe");
    if (!kernel::memory_reserve(g_xbox_image_lo, g_xbox_image_hi - g_xbox_image_lo, kernel::PageUse::image)) {
        runtime::refuse_to_start("game/default.xbe leaves no memory for the console.");
    }
    end_on_request();
    kernel::link_imports(image.import_table);
    guest::code_loaded();
    runtime::obey_original_switch();
    platform::when_display_is_lost([] { kernel::end_program(1, "the display has gone, and the game with it"); });
    kernel::at_end([] {
        if (!app::settings_are_kept()) {
            app::save_settings();  // the disk may have room again
        }
    });
    if (app::settings().debug_logs) {
        kernel::log_open();
    }
    kernel::remove_old_drafts(kernel::hard_disk_folder());
    hle::remove_unfinished_saves(kernel::hard_disk_folder());
    if (!kernel::hard_disk_takes_files()) {
        app::show_notice("Your games cannot be saved: you may not write to the folder saves beside the program.");
    }
    kernel::start();
    // A later start finds the folder locked, reports to this process and leaves.
    runtime::on_second_start(gpu::bring_game_window_to_front);
    // enter_home sets this to 1 unless the environment or debug.env already has a value.
    if (platform::is_switched_on("RECOMP_AC97_READY")) {
        audio::mcpx_apu_init_standalone();
        std::fputs("[BOOT] emulated APU ready\n", stderr);
    }
    usb::ohci_init();
    nv2a::graphics_chip_start();
    video::watch_for_movies();
    extras::trainer_start();
    ap::start_client();
    ap::listen_to_game();

    const char* const patience = std::getenv("RECOMP_WATCHDOG");
    // Unset, zero, negative or without a leading number means no watchdog; "30" means thirty
    // seconds.
    if (const int seconds = patience ? std::atoi(patience) : 0; seconds > 0) {
        runtime::start_watchdog(std::chrono::seconds(seconds));
    }

    std::fprintf(stderr, "[BOOT] the title runs %u functions itself whose C++ is for other titles (GUEST_SUBSTITUTE)\n",
                 guest::count_functions_of_image());
    extras::report_image();
    std::fprintf(stderr, "[BOOT] the title starts at 0x%08X\n", image.entry_point);
    kernel::run_title(image.entry_point);
    kernel::end_program(0, "the title has returned");
}
