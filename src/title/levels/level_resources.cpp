// What a level starts with: its texts and font in the player's language.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/levels/level_resources.h"

#include "guest/substitute.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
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
GUEST_SUBSTITUTE(sub_00140850, load_resources);

/// Shows or hides the rooms around the one that the hero is in.
template <bool shown>
static void show_neighbour_rooms() {
    const Ptr<RoomRecord> room = *current_room;
    if (!room) {
        return;
    }
    for (const RoomNeighbour& neighbour : std::span(room->neighbours, room->neighbour_count)) {
        if (neighbour.room != room) {
            scene_frame_set_visible(neighbour.room->frame, shown);
        }
    }
}
GUEST_SUBSTITUTE(sub_00140670, show_neighbour_rooms<false>);
GUEST_SUBSTITUTE(sub_001407C0, show_neighbour_rooms<true>);

}  // namespace title
