// The icon blinks on a thread of its own, so that it goes on while the main thread loads.
#include "title/levels/loading_icon.h"

#include <cmath>

#include "title/drawing/material_block.h"
#include "title/drawing/render_device.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/level_files/level_object_loader.h"
#include "title/levels/level_content.h"
#include "title/objects/room_visits.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_draw_list.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/system/title_event.h"
#include "title/system/title_thread.h"
#include "title/system/title_timer.h"

namespace title {

// Draws a blinking picture, frame after frame, until the main thread says that loading is over.
// The picture is requested at level start; loading_icon_start then makes the event and the thread,
// whose body does the drawing. loading_icon_stop raises a flag, waits for the event that the body
// sets as its last step, and only then clears up. That flag and that event are how the two threads
// agree on the end.
void loading_icon_draw(Ptr<TextureRecord> icon) {
    material_block_apply({
        .colours = MaterialBlock::texture_alone,
        .alphas = MaterialBlock::texture_alone,
        .textures = {icon},
        .clamping = {MaterialBlock::clamped},
        .source_blend = MaterialBlock::by_alpha,
        .destination_blend = MaterialBlock::by_rest_of_alpha,
        .depth_comparison = MaterialBlock::always_visible,
        .culling = MaterialBlock::cull_nothing,
    });
    constexpr Vec2 first{0, 0}, last{1, 1};
    screen_box_draw(32, 384, 96, 448, &first, &last, &white, 0.5f);
}

GUEST_FUNCTION(sub_00147770, loading_icon_reset);
void loading_icon_reset() {
    *level_slot_count = 0;
    *visiting_object_count = 0;
    *named_object_count = 0;
    *root_object = nullptr;
    *all_slots_are_released = false;
    *loading_icon_picture = resource_acquire(Text{0x20DA3C, "loading icon.tga"});
}

constexpr Ptr<b8> loading_icon_must_stop{0x356A54};
constexpr Ptr<Ptr<TitleEvent>> loading_icon_finished{0x356948};  // set when its thread ends

// The flag and the event are ready before the thread is created, because its body reads the flag
// at once and sets the event when it ends.
GUEST_FUNCTION(sub_00147C30, loading_icon_start);
void loading_icon_start() {
    *loading_icon_must_stop = false;
    *loading_icon_finished = title_event_create();
    title_event_set(*loading_icon_finished, false);
    *loading_icon_thread = title_thread_create(loading_icon_run, 0, 0x2000);
    title_thread_set_priority(*loading_icon_thread, 1);
    resource_queue_wait();
    *game_state = GameState::loading;
}

GUEST_FUNCTION(sub_00147A90, loading_icon_run);
void loading_icon_run(u32) {
    constexpr f64 blink_period = 1;  // seconds
    while (!*loading_icon_must_stop) {
        draw_list_frame_begin(nullptr, nullptr);
        // Hidden in the first half of each second, shown in the second: at 12.3 s the remainder is
        // 0.3 and nothing is drawn, at 12.7 s it is 0.7 and the icon appears.
        if (std::fmod(title_clock_seconds(), blink_period) > blink_period / 2) {
            const ResourceUse<TextureRecord> icon(*loading_icon_picture);
            // While the picture cannot be had, the frame goes out without it.
            if (icon) {
                loading_icon_draw(icon);
            }
        }
        draw_list_frame_end();
        sound_voice_update_all();
    }
    title_event_set(*loading_icon_finished);
}

GUEST_FUNCTION(sub_00147A40, loading_icon_stop);
void loading_icon_stop() {
    *loading_icon_must_stop = true;
    // With no thread, nothing would set the event and the wait would not end.
    if (*loading_icon_thread) {  // else the console had no memory for it
        title_event_wait(*loading_icon_finished, -1);
    }
    title_thread_remove(*loading_icon_thread);
    // The event may go only after the wait, since the thread still has to set it.
    title_event_destroy(*loading_icon_finished);
    render_device_finish();
    *loading_icon_thread = nullptr;
    *loading_icon_finished = nullptr;
    *game_state = GameState::playing;
}

}  // namespace title
