// Starts and stops the parts of SDL from any thread.
#include "platform/sdl.h"

#include <SDL.h>

#include <mutex>

namespace platform {

static std::mutex starting;

bool sdl_start(u32 part) {
    const std::lock_guard lock(starting);
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // Ctrl+C ends the program
    SDL_SetHint(SDL_HINT_APP_NAME, "Velkin Run");   // in the desktop's mixer, and as what keeps the screen awake
    if (is_built_upon_sdl3()) {
        // Its own way to PipeWire, which it would prefer, hangs for ever when headphones with another number of
        // channels come. PipeWire answers as PulseAudio, too.
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "pulseaudio,pipewire,alsa");
    }
    return SDL_InitSubSystem(part) == 0;
}

void sdl_set_hint(const char* name, bool value) {
    const std::lock_guard lock(starting);
    SDL_SetHint(name, value ? "1" : "0");
}

void sdl_stop(u32 part) {
    const std::lock_guard lock(starting);
    SDL_QuitSubSystem(part);
}

bool is_built_upon_sdl3() {
    SDL_version version;
    SDL_GetVersion(&version);
    return SDL_VERSIONNUM(version.major, version.minor, version.patch) >= SDL_VERSIONNUM(2, 32, 50);
}

}  // namespace platform
