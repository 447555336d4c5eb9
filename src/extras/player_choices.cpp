// Reads the settings for the game.
#include "app/settings.h"
#include "gpu/window_overlay.h"
#include "title/system/extras.h"

namespace title {

bool bean_kinds_are_spoken() {
    return app::settings().bean_names;
}

bool cutscene_bars_are_drawn() {
    return app::settings().cutscene_bars || gpu::frame_aspect() != gpu::Aspect::sixteen_to_nine;
}

}  // namespace title
