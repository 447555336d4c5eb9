// One movie at a time, on a thread of its own. The window belongs to the thread that serves all windows.
#include "video/movie_window.h"

#include <strings.h>

#include <atomic>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <system_error>
#include <thread>

#include "gpu/game_window.h"
#include "kernel/files.h"
#include "kernel/kernel.h"
#include "video/movie.h"

namespace video {

namespace {

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

// Plays a movie in a side window on a detached thread, and ties that to the kernel's hooks for
// opened files and for the end of the title and the program. play_file() claims has_movie before
// it starts the thread, and play() gives it back as its last step, when device and window are
// gone. is_stopped is the way to end the loop in play_in() from another thread.
std::atomic<bool> has_movie = false;  // until everything of the last movie has gone
std::atomic<bool> is_stopped = false;

void stop() {
    is_stopped = true;
}

/// Waits for the movie's end and tells how long that took.
milliseconds await_end(milliseconds longest, milliseconds interval) {
    milliseconds waited{0};
    // Adds up the intervals instead of measuring, so the real wait can be longer. Without a movie
    // the answer is 0.
    for (; has_movie && waited < longest; waited += interval) {
        std::this_thread::sleep_for(interval);
    }
    return waited;
}

/// Saves two pictures if the environment asks for that.
void dump_picture(const Movie& movie, u32 presented) {
    const char* const path = std::getenv("RECOMP_FMV_DUMP");
    if (path && (presented == 60 || presented == 80)) {
        movie.save_picture(std::string(path) + "." + std::to_string(presented) + ".bmp");
    }
}

void play_in(SDL_Window* window, const std::string& path) {
    // Created before the movie, so it is destroyed after it: the movie holds a reference to the
    // device and a texture made by it.
    const std::unique_ptr<d3d8::Device> device = d3d8::Device::create({.window = window});
    if (!device) {
        return;
    }
    Movie movie(*device);
    if (!movie.open(path)) {
        std::fprintf(stderr, "  [VIDEO] could not open %s\n", path.c_str());
        return;
    }
    std::fprintf(stderr, "  [VIDEO] playing %s\n", path.c_str());
    u32 presented = 0;
    for (Clock::time_point previous = Clock::now(); !is_stopped;) {
        const Clock::time_point now = Clock::now();
        // The first step is close to zero, which is enough for the first picture.
        if (!movie.update(std::chrono::duration<f64>(now - previous).count())) {
            break;
        }
        previous = now;
        constexpr u32 black = 0xFF00'0000;
        device->clear(d3d8::clear_colour | d3d8::clear_depth, black, 1, 0);
        device->begin_scene();
        movie.render();
        device->end_scene();
        if (device->present() != d3d8::Result::ok) {
            break;
        }
        dump_picture(movie, ++presented);
        std::this_thread::sleep_for(milliseconds(1));
    }
    std::fprintf(stderr, "  [VIDEO] finished %s after %u presented frames\n", path.c_str(), presented);
}

void play(const std::string& path) {
    SDL_Window* const window =
        gpu::open_side_window({.title = "Velkin Run - Video", .size = {640, 480}, .in_background = true}, stop);
    if (window) {
        play_in(window, path);
        gpu::close_side_window(window);
    } else {
        std::fputs("  [VIDEO] window creation failed\n", stderr);
    }
    // Has to come last. Whoever waits for the flag may end the program right after.
    has_movie = false;
}

void take_opened_file(const std::string& path) {
    constexpr std::string_view ending = ".wmv";
    // The name needs something before the ending, and case does not matter: "INTRO.WMV" counts,
    // ".wmv" alone does not.
    const bool is_movie =
        path.size() > ending.size() && strcasecmp(path.c_str() + path.size() - ending.size(), ending.data()) == 0;
    // The variable just has to exist; its value is not looked at.
    if (is_movie && std::getenv("RECOMP_FMV_HOST")) {
        play_file(path);
    }
}

void await_last_movie() {
    if (const milliseconds waited = await_end(milliseconds(60'000), milliseconds(50)); waited.count() > 0) {
        std::fprintf(stderr, "  [KERNEL] waited %dms for the video to finish\n", static_cast<int>(waited.count()));
    }
}

/// The movie's device must go before the program does.
void end_movie() {
    stop();
    await_end(milliseconds(1000), milliseconds(5));
}

}  // namespace

int play_file(const std::string& path) {
    // The exchange tests and claims in one step, so of two callers at once only one gets through.
    // An empty path is turned away before it can claim anything.
    if (path.empty() || has_movie.exchange(true)) {
        return -1;
    }
    // Reset after the claim and before the thread starts, or the stop of an earlier movie would
    // end this one at once.
    is_stopped = false;
    try {
        std::thread(play, path).detach();
    } catch (const std::system_error&) {
        // No thread runs that could give the claim back.
        has_movie = false;
        return -1;
    }
    return 0;
}

bool is_playing() {
    return has_movie;
}

void watch_for_movies() {
    kernel::file_opened = take_opened_file;
    kernel::title_ends = await_last_movie;
    kernel::at_end(end_movie);
}

}  // namespace video
