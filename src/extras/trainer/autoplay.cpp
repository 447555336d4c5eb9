// Times count from the hero's first frame; with a checkpoint, from his first one in its level.
#include "extras/trainer/autoplay.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "app/input_clock.h"
#include "extras/trainer/hero_frame.h"
#include "extras/trainer/trainer_block.h"
#include "extras/trainer/trainer_report.h"
#include "extras/trainer/travel.h"
#include "kernel/kernel.h"
#include "title/actors/actor_record.h"
#include "title/progress/save_record.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace extras {
namespace {

using namespace std::chrono_literals;
using Seconds = std::chrono::duration<f64>;

// Plays commands from a text file at their times. The first autoplay_run reads the environment
// variables; a waiting checkpoint is restored before any step, and the clock starts once its level
// is reached. Each later call runs the steps that have come due, once each. The commands captures
// and quitafter only set values in timed, which a thread of its own looks at, so they work even
// while autoplay_run isn't called.
struct Step {
    f32 time;  // seconds
    std::string command, argument;
    bool is_done = false;
};

struct {
    std::vector<Step> steps;
    // Empty until autoplay_run finds the hero where the run begins; the times of the steps count
    // from it.
    std::optional<std::chrono::nanoseconds> start;
} play;

/// A checkpoint file.
struct Checkpoint {
    // Stored with the low byte first: 56 58 43 4B, which are the letters V, X, C, K.
    static constexpr u32 kind = 0x4B435856;  // "VXCK"

    u32 magic;
    u32 unknown_4;
    u32 level;
    u32 size;  // of what follows
    title::SaveRecord progress;
};
// The file is read straight over this struct, so its layout is the file format: four words make 16
// bytes, and the progress follows. A change in the size of SaveRecord stops the build here.
static_assert(sizeof(Checkpoint) == 16 + 19172);

// Both are set together, but waiting is given up at the restore, while level stays for is_at_start
// to compare with.
struct {
    std::unique_ptr<Checkpoint> waiting;  // until the hero's next frame
    u32 level = 0;                        // where it leads; 0: there was none
} boot;

// What happens at its time although the hero may have no frames then.
struct {
    // Atomic, because commands write these while the thread of run_timed reads them.
    std::atomic<s32> captures = 0;
    std::atomic<f32> capture_interval = 0;  // seconds
    std::atomic<f32> quit_time = 0;         // seconds; 0: never
} timed;

void run_timed() {
    // This clock starts with the thread, at the first captures or quitafter, and not with the
    // clock of the steps.
    const auto start = std::chrono::steady_clock::now();
    std::optional<f64> next_capture;
    for (;;) {
        std::this_thread::sleep_for(50ms);
        const f64 now = Seconds(std::chrono::steady_clock::now() - start).count();
        if (timed.captures > 0) {
            // The first picture comes one interval after the request is seen. Later times are
            // added to the planned one and not to now, so delays don't pile up: 2.5 s seen at 0.05
            // s gives 2.55, 5.05 and 7.55.
            next_capture = next_capture.value_or(now + timed.capture_interval);
            if (now >= *next_capture) {
                --timed.captures;
                *next_capture += timed.capture_interval;
                request_capture();
                std::fprintf(stderr, "[AUTO] timed capture at %.2f s\n", now);
            }
        }
        if (timed.quit_time > 0 && now >= timed.quit_time) {
            kernel::end_program(0);
        }
    }
}

void start_timed() {
    // The static is initialised once, so any number of calls starts only one thread.
    static const bool runs = [] {
        std::thread(run_timed).detach();
        return true;
    }();
    static_cast<void>(runs);
}

void set_captures(const char* argument) {
    f32 interval;
    s32 count;
    if (std::sscanf(argument, "%f %d", &interval, &count) == 2) {
        // Written before the count, since the thread looks at the count first and then needs the
        // interval.
        timed.capture_interval = interval;
        timed.captures = count;
        start_timed();
    }
}

void set_quit_time(const char* argument) {
    // Text without a number gives 0, which means never.
    timed.quit_time = std::strtof(argument, nullptr);
    start_timed();
}

void place_hero(const char* argument) {
    const Ptr<title::SceneFrame> frame = (*title::hero_actor)->frame;
    Vec3 position;
    // All three numbers must be there; "120 0" leaves the hero where he is.
    if (frame && std::sscanf(argument, "%f %f %f", &position.x, &position.y, &position.z) == 3) {
        scene_frame_place_at(frame, position);
    }
}

u32 number(const char* argument) {
    // Text without a number gives 0, so "god" with nothing after it switches god off.
    return static_cast<u32>(std::atoi(argument));
}

// Each entry ties a word of the file to a function that gets the rest of the line as text and
// reads its own numbers from it.
constexpr struct {
    const char* name;
    void (*run)(const char* argument);
} commands[] = {
    {"god", [](const char* value) { trainer_block->god = number(value); }},
    {"noclip", [](const char* value) { trainer_block->noclip = number(value); }},
    {"instakill", [](const char* value) { trainer_block->insta_kill = number(value); }},
    {"capture", [](const char*) { request_capture(); }},
    {"level", [](const char* value) { load_level_via_hub(number(value)); }},
    {"dump", [](const char* folder) { dump_memory(folder); }},
    {"script", start_script},
    {"captures", set_captures},
    {"quitafter", set_quit_time},
    {"tp", place_hero},
    {"quit", [](const char*) { kernel::end_program(0); }},
};

void run(const Step& step) {
    // The word is compared as a std::string, by its characters and with case: "Level" is not
    // found.
    const auto command = std::ranges::find(commands, step.command, [](const auto& known) { return known.name; });
    if (command != std::end(commands)) {
        command->run(step.argument.c_str());
    } else {
        std::fprintf(stderr, "[AUTO] there is no command %s\n", step.command.c_str());
    }
}

void read_variables() {
    if (const char* const path = std::getenv("RECOMP_BOOT_CHECKPOINT"); path && *path) {
        boot_checkpoint_load(path);
    }
    if (const char* const path = std::getenv("RECOMP_AUTOPLAY"); path && *path) {
        autoplay_load(path);
    }
}

/// Whether the hero stands where the checkpoint leads.
bool is_at_start() {
    // Without a checkpoint there is no level to wait for, and the clock may start at once.
    return boot.level == 0 || (*title::current_level == boot.level && !travel_is_under_way());
}

}  // namespace

void autoplay_load(const char* path) {
    constexpr std::size_t most_steps = 128, longest_line = 299;
    // Clears the start too, so the clock begins anew for the new steps.
    play = {};
    std::ifstream file(path);
    for (std::string line; play.steps.size() < most_steps && std::getline(file, line);) {
        line.resize(std::min(line.size(), longest_line));
        f32 time;
        char command[16], argument[240] = "";
        // The widths 15 and 239 leave room for the closing zero in the two arrays. Two results are
        // enough, as a command may have no argument. The last part runs to the end of the line,
        // spaces included, without a carriage return: "12.5 tp 120 0 -35.5" gives 12.5, "tp" and
        // "120 0 -35.5".
        if (!line.starts_with('#') && std::sscanf(line.c_str(), "%f %15s %239[^\r\n]", &time, command, argument) >= 2) {
            play.steps.push_back({time, command, argument});
        }
    }
    std::fprintf(stderr, "[AUTO] %zu step(s) from %s\n", play.steps.size(), path);
}

void boot_checkpoint_load(const char* path) {
    // Cleared first, so a file that is refused leaves level 0 and no checkpoint waiting.
    boot = {};
    auto checkpoint = std::make_unique<Checkpoint>();
    std::ifstream file(path, std::ios::binary);
    // A file that is too short fails the read, and its fields are then not looked at.
    if (file.read(reinterpret_cast<char*>(checkpoint.get()), sizeof(Checkpoint)) &&
        checkpoint->magic == Checkpoint::kind && checkpoint->size == sizeof(checkpoint->progress) &&
        is_playable(checkpoint->level)) {
        boot.level = checkpoint->level;
        boot.waiting = std::move(checkpoint);
        std::fprintf(stderr, "[AUTO] boot checkpoint %s: level %u\n", path, boot.level);
    } else {
        std::fprintf(stderr, "[AUTO] boot checkpoint %s: not a checkpoint\n", path);
    }
}

void autoplay_run() {
    static std::once_flag once;
    std::call_once(once, read_variables);
    // Moving the pointer out leaves boot.waiting null, so the progress is restored once. The steps
    // wait for a later call.
    if (const auto checkpoint = std::move(boot.waiting)) {
        std::fprintf(stderr, "[AUTO] progress from the checkpoint (in level %u), loading level %u\n",
                     u32{*title::current_level}, boot.level);
        progress_restore(checkpoint->progress, boot.level);
        return;
    }
    if (play.steps.empty()) {
        return;
    }
    const std::chrono::nanoseconds now = app::input_time();
    if (!play.start) {
        if (!is_at_start()) {
            return;
        }
        play.start = now;
        std::fprintf(stderr, "[AUTO] clock starts in level %u\n", u32{*title::current_level});
    }
    const f64 time = Seconds(now - *play.start).count();
    // Steps due in the same call run in the order of their lines, not of their times.
    for (Step& step : play.steps) {
        if (!step.is_done && step.time <= time) {
            step.is_done = true;
            std::fprintf(stderr, "[AUTO] %7.2f s %s %s\n", time, step.command.c_str(), step.argument.c_str());
            run(step);
        }
    }
}

}  // namespace extras
