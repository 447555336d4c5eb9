// Chooses a cutscene, waits until it can begin, and knows the level that follows it.
#include "title/cutscenes/cutscene_selection.h"

#include "title/actors/actor_record.h"
#include "title/cutscenes/cutscene_episode_phase.h"
#include "title/cutscenes/cutscene_scenery.h"
#include "title/drawing/render_device.h"
#include "title/files/resource_loader.h"
#include "title/levels/level_change.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_link.h"
#include "title/sound/sound_stream.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

void cutscene_select_by_name_unhooked(Ptr<char> name) {
    *current_cutscene = -1;
    // Stops at the first match. If no name matches, the -1 set above remains, and the checks for
    // single cutscene numbers then all fail.
    for (u32 i = 0; i < *cutscene_count; ++i) {
        if (text_equals(name, cutscene_names[i])) {
            *current_cutscene = static_cast<s32>(i);
            return;
        }
    }
}

GUEST_FUNCTION(sub_000D0C10, cutscene_prepare);
void cutscene_prepare(Ptr<char> name) {
    // A mark of its own is needed because 0 is a valid last number: it would release the bare name
    // and the one numbered 0.
    constexpr u32 unnumbered = ~0u;
    constexpr struct {
        Ptr<char> name;
        u32 last_number;
    } parts[] = {{released_part_1_name, 3},
                 {Text{0x209110, "released part 02"}, unnumbered},
                 {Text{0x2090F8, "released part 03"}, unnumbered},
                 {Text{0x2090E0, "released part 04"}, 3},
                 {Text{0x2090C4, "released part 05"}, 6},
                 {Text{0x2090A8, "released part 06"}, 4},
                 {Text{0x20908C, "released part 07"}, 3},
                 {Text{0x209070, "released part 08"}, unnumbered},
                 {Text{0x209054, "released part 09"}, 2},
                 {Text{0x209034, "released part 10"}, 1},
                 {Text{0x209018, "released part 11"}, 6},
                 {Text{0x208FFC, "released part 12"}, unnumbered},
                 {released_part_13_name, unnumbered}};

    // Comes before the test, which takes no name and so can only go by the selected cutscene.
    cutscene_select_by_name(name);
    if (!cutscene_takes_room_apart()) {
        return;
    }
    for (const auto& part : parts) {
        // A last number of 3 releases up to five instances: the bare name and the numbers 0 to 3.
        if (part.last_number != unnumbered) {
            cutscene_scenery_release_numbered_parts(part.name, part.last_number);
        } else if (const Ptr<RoomInstance> instance = room_table_find_instance(part.name)) {
            room_instance_release(instance);
        }
    }

    // What was released for the frames in flight goes at once: the cutscene needs the memory.
    constexpr int frames_in_flight = 3;
    // The device has to finish first, so that it no longer uses what the loops below let go.
    render_device_finish();
    // One round for each frame in flight, in place of the frames that would otherwise have to
    // pass. The links go before the resources, whose unloads are counted down in the second loop.
    for (int i = 0; i < frames_in_flight; ++i) {
        scene_link_release_deferred();
    }
    for (int i = 0; i < frames_in_flight; ++i) {
        resource_tick_unloads();
    }
}

GUEST_FUNCTION(sub_000D0D40, cutscene_restore_room);
void cutscene_restore_room(Ptr<char> name) {
    cutscene_select_by_name(name);
    // Counterpart of cutscene_prepare: only the cutscenes that released parts need them created
    // again, and only if there is a current room.
    if (cutscene_takes_room_apart() && *current_room) {
        room_create_instances(*current_room);
    }
}

GUEST_FUNCTION(sub_000CED10, cutscene_actors_are_ready);
bool cutscene_actors_are_ready() {
    // Returns before the hero and the episode are read; for all other cutscenes both must exist
    // when this is called.
    if (cutscene_takes_room_apart() || *current_cutscene == 32) {
        return true;
    }
    const Ptr<RoomRecord> room = room_find_by_frame((*hero_actor)->frame);
    // A hero whose frame lies in no room does not hold the cutscene up.
    bool is_ready = !room || room_is_ready(room);
    // Each is asked, since asking has its files loaded.
    for (const Ptr<StagedFrame> staged : staged_frames(**current_episode)) {
        is_ready &= room_frame_tree_is_loaded(staged->frame);
    }
    return is_ready;
}

GUEST_FUNCTION(sub_000CEC30, cutscene_stream_start);
void cutscene_stream_start() {
    // A stream that already plays is not started again. The mark below is set even without a
    // stream, so whoever waits for the start is not held up.
    if (*cutscene_stream && sound_stream_get_status(*cutscene_stream) != SoundStreamStatus::playing) {
        sound_stream_play(*cutscene_stream);
    }
    *cutscene_stream_is_started = true;
}

GUEST_FUNCTION(sub_000CECB0, cutscene_change_level_after);
void cutscene_change_level_after() {
    switch (*cutscene_level) {
        // No level is requested, and the game state is not looked at.
        case 0:
            return;
        case 18:
            return level_change_request(Level::night_2);
        case 22:
            return level_change_request(Level::night_3);
        case 26:
            return level_change_request(Level::day_4);
        case 40:
            return level_change_request(Level::night_0);
    }
    // Matters only for values not listed above. A level change that is already under way is kept;
    // otherwise the frontend follows. The listed values make their request whatever the game state
    // is.
    const bool is_chosen = *game_state == GameState::level_change;  // by the cutscene's end, or by a script
    if (!is_chosen) {
        level_change_request(Level::frontend);
    }
}

}  // namespace title
