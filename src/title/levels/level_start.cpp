// What a level starts with: its texts and font in the player's language.
#include "title/levels/level_start.h"

#include "guest/substitute.h"
#include "title/text/game_text.h"

namespace title {

static void load_resources() {
    constexpr u32 font_of_play = 1;
    const GuestText name("play");
    if (!*level_texts) {
        *level_texts = game_text_load_table(name);
    }
    *level_font = game_text_load_font(font_of_play, name);
}
GUEST_SUBSTITUTE(sub_00140850, load_resources)

}  // namespace title
