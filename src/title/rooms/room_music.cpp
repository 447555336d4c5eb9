// Lets the music follow the hero through the rooms.
#include "title/rooms/room_music.h"

#include "title/rooms/room_table.h"
#include "title/sound/music_cue.h"
#include "title/sound/music_track.h"

namespace title {

// Picks the music cue that fits the hero's place and then lets the tracks catch up. The cue of the
// current room goes before the global cue; with neither, no cue is followed in that frame, but the
// tracks are still updated. The setters write into the room's record, which the evaluation reads
// in each frame.
GUEST_FUNCTION(sub_0002F890, music_cue_update);
void music_cue_update() {
    music_cue_evaluate();
    music_track_update();
}

GUEST_FUNCTION(sub_0002F420, music_cue_evaluate);
void music_cue_evaluate() {
    if (const Ptr<RoomRecord> room = *current_room) {
        *room_has_alternate_speakers = room->has_alternate_speakers;
        music_cue_follow(room->music_cue);
    } else if (*has_global_cue) {
        music_cue_follow(*global_cue);
    }
}

GUEST_FUNCTION(sub_0002FAB0, music_cue_set_room);
void music_cue_set_room(Ptr<RoomRecord> room, Ptr<char> first_name, Ptr<char> second_name, s16 mode, f32 shortest_time,
                        f32 longest_time) {
    const auto add = [](Ptr<char> name) {
        // An empty name adds no track. The first character is read at once, so the name itself
        // must not be null.
        return static_cast<s16>(*name ? music_track_add(name, MusicTrack::streamed) : no_music);
    };
    // Replaces the whole cue, so tracks and fades have to be set after it.
    room->music_cue = music_cue_create(mode, shortest_time, longest_time);
    room->music_cue.first_track = add(first_name);
    room->music_cue.second_track = add(second_name);
}

GUEST_FUNCTION(sub_0002F310, music_cue_set_room_fades);
void music_cue_set_room_fades(Ptr<RoomRecord> room, f32 first, f32 second) {
    constexpr Number tenths{0x1FAC6C, 10};
    // The fraction is cut off, not rounded: 1.25 seconds become 12.5 and are stored as 12.
    room->music_cue.first_fade = static_cast<s16>(static_cast<s64>(first * tenths));
    room->music_cue.second_fade = static_cast<s16>(static_cast<s64>(second * tenths));
}

GUEST_FUNCTION(sub_0002F2E0, music_cue_set_room_speakers);
void music_cue_set_room_speakers(Ptr<RoomRecord> room, f32 value) {
    room->has_alternate_speakers = value > 0;
}

}  // namespace title
