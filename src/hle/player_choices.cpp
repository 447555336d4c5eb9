// Reads the settings for the game.
#include "hle/player_choices.h"

#include "app/settings.h"
#include "gpu/window_overlay.h"

namespace hle {

bool bean_kinds_are_spoken() {
    return vexa_BeanNames();
}

bool cutscene_bars_are_drawn() {
    return app::Get().cutscene_bars || gpu::frame_aspect() != gpu::Aspect::sixteen_to_nine;
}

}  // namespace hle
