// The screen is drawn by a thread of its own. It tells the progress by what the main thread has counted.
#include "title/levels/loading_screen.h"

#include "hle/system_calls.h"
#include "title/drawing/material_block.h"
#include "title/drawing/render_device.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/models/model_mesh.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_link.h"
#include "title/script/commands/script_level_flow.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_event.h"
#include "title/system/title_thread.h"
#include "title/system/title_timer.h"

namespace title {

namespace {

// Covers the screen with a picture, a progress bar and a fade from black while a level loads.
// loading_screen_start clears the counters, loads the pictures and builds the materials, then
// starts a thread that redraws the screen about eight times a second at most. The main thread
// raises the object and instance counts as it loads, and the drawing thread turns them into the
// length of the bar. loading_screen_stop ends the thread before it releases anything that the
// thread draws with.
constexpr Vec2 first_corner{0, 0}, last_corner{1, 1};

MaterialBlock picture_material(Ptr<TextureRecord> picture) {
    return {
        .colours = MaterialBlock::texture_by_colour,
        .alphas = MaterialBlock::texture_by_colour,
        .textures = {picture},
        .clamping = {MaterialBlock::clamped},
        .source_blend = MaterialBlock::in_full,
        .depth_comparison = MaterialBlock::always_visible,
        .culling = MaterialBlock::cull_nothing,
    };
}

constexpr Ptr<Ptr<TextureRecord>> loading_texture{0x356AC4};

// The shade drawn with this is black, so it adds no light and only dims what lies below by the
// rest of its alpha. At brightness 0.25 the alpha is 0.75 and a quarter of the picture remains.
MaterialBlock fade_material() {
    return {
        .colours = MaterialBlock::colour_alone,
        .alphas = MaterialBlock::colour_alone,
        .textures = {*loading_texture},
        .clamping = {MaterialBlock::clamped},
        .destination_blend = MaterialBlock::by_rest_of_alpha,
        .depth_comparison = MaterialBlock::always_visible,
        .culling = MaterialBlock::cull_nothing,
    };
}

/// How much of the expected number has been loaded.
f64 share(u32 count, u32 expected) {
    // A level that expects none would divide by zero; it counts as 0 instead. The result is not
    // capped here and passes 1 when more is loaded than expected.
    return expected == 0 ? 0 : static_cast<f64>(count) / expected;
}

constexpr Ptr<f32> loading_progress{0x356B34};  // 0 to 1

/// Objects that are loaded with each level, for the bar.
constexpr Array<const u32, 76> expected_object_counts{0x21B8F8};

/// Models and room objects that are set up with each level, for the bar.
constexpr Array<const u32, 76> expected_instance_counts{0x21BA30};

// Takes the mean of the two shares, so each kind fills half the bar however many items it has: 30
// of 40 objects and 10 of 40 instances give (0.75 + 0.25) / 2 = 0.5. Only the mean is capped at 1.
// Both tables are read by level number, which must be below 76.
void update_progress() {
    const f64 objects = share(*loaded_object_count, expected_object_counts[*current_level]);
    const f64 instances = share(*loaded_instance_count, expected_instance_counts[*current_level]);
    *loading_progress = static_cast<f32>(std::min((objects + instances) / 2, 1.0));
}

constexpr Ptr<MaterialBlock> loading_material{0x356AD0};
constexpr Ptr<MaterialBlock> loading_bar_material{0x356A68};

void draw_picture_and_bar() {
    constexpr f32 bar_left = 62, bar_top = 400, bar_bottom = 404;
    constexpr Number bar_begin{0x2047CC, 62};
    constexpr Number loading_bar_length{0x20DAB4, 516};  // points of the screen
    material_block_apply(*loading_material);
    screen_box_draw(0, 0, 640, 480, &first_corner, &last_corner, &white, 1);
    material_block_apply(*loading_bar_material);
    // Progress 0 puts the right edge at 62, on the left edge, so the bar has no width; 0.5 gives
    // 320 and 1 gives 578.
    const f32 bar_right = static_cast<f32>(*loading_progress * loading_bar_length + bar_begin);
    screen_box_draw(bar_left, bar_top, bar_right, bar_bottom, &first_corner, &last_corner, &white, 1);
}

constexpr Ptr<f32> loading_start_time{0x356B90};  // when the screen opened, in units of the title's clock
constexpr Ptr<f32> loading_brightness{0x356AC0};  // 0: black, 1: fully shown
constexpr Ptr<MaterialBlock> loading_fade_material{0x356B38};

/// The picture comes up from black in half a second.
void draw_fade() {
    // The rate is in ticks a second, so a quarter of a second gives 0.25 * 2 = 0.5, and from half
    // a second on the cap holds the value at 1.
    const f64 passed = static_cast<f64>(title_timer_read(*title_clock)) - *loading_start_time;
    *loading_brightness = static_cast<f32>(std::min(passed * 2 / *stopwatch_rate, 1.0));
    // Once the picture is fully shown, the black box would change nothing and is left out.
    if (*loading_brightness < 1) {
        const Vec4 shade{0, 0, 0, 1 - *loading_brightness};
        material_block_apply(*loading_fade_material);
        screen_box_fill(0, 0, 640, 480, shade);
    }
}

void set_sound_levels(f32 music, f32 speech, f32 effects) {
    sound_group_set_volume(*music_sounds, music);
    sound_group_set_volume(*speech_sounds, speech);
    sound_group_set_volume(*effect_sounds, effects);
}

}  // namespace

constexpr Ptr<Ptr<ResourceRecord>> loading_picture{0x356B8C};
constexpr Ptr<Ptr<ResourceRecord>> loading_bar_picture{0x356B24};
constexpr Ptr<Ptr<TextureRecord>> loading_bar_texture{0x356ACC};
constexpr Ptr<b8> loading_screen_must_stop{0x356B98};
constexpr Ptr<Ptr<TitleEvent>> loading_screen_finished{0x356AC8};  // set when its thread ends

// Everything the thread reads is set before the thread exists. The materials take the texture
// pointers as they are at that moment, so both pictures must be loaded first; counters left from
// an earlier level would start the bar part way.
GUEST_FUNCTION(sub_00148400, loading_screen_start);
void loading_screen_start() {
    *loaded_object_count = 0;
    *loaded_instance_count = 0;
    *intro_cutscene_count = 0;
    *cutscene_is_starting = false;
    held_picture_load(Text{0x20DAD4, "loading.tga"}, loading_picture, loading_texture);
    held_picture_load(Text{0x20DAB8, "loading bar.tga"}, loading_bar_picture, loading_bar_texture);
    *loading_material = picture_material(*loading_texture);
    *loading_bar_material = picture_material(*loading_bar_texture);
    *loading_fade_material = fade_material();
    *loading_brightness = 0;
    *loading_start_time = static_cast<f32>(title_timer_read(*title_clock));
    set_sound_levels(0, 0, 0);

    *loading_screen_must_stop = false;
    *loading_screen_finished = title_event_create();
    // The event must be unset before the thread starts, or loading_screen_stop could pass its wait
    // while the thread still draws.
    title_event_set(*loading_screen_finished, false);
    *loading_screen_thread = title_thread_create(loading_screen_run, 0, 0x2000);
    title_thread_set_priority(*loading_screen_thread, 1);
}

GUEST_FUNCTION(sub_00148100, loading_screen_run);
void loading_screen_run(u32) {
    constexpr u32 pause = 120;  // milliseconds; loading has the processor meanwhile
    *loading_progress = 0;
    // The flag is read once a round, so a stop may have to wait for a whole frame and the pause
    // after it.
    while (!*loading_screen_must_stop) {
        update_progress();
        draw_list_frame_begin(nullptr, nullptr);
        draw_picture_and_bar();
        draw_fade();
        draw_list_frame_end();
        sound_voice_update_all();
        hle::sdk_thread_sleep(pause);
    }
    // By now the last frame has been submitted and the thread no longer touches the materials or
    // textures.
    title_event_set(*loading_screen_finished);
}

GUEST_FUNCTION(sub_00148650, loading_screen_stop);
void loading_screen_stop() {
    *loading_screen_must_stop = true;
    // If no thread was made, nothing sets the event and the wait would last for ever.
    if (*loading_screen_thread) {  // else the console had no memory for it
        title_event_wait(*loading_screen_finished, -1);
    }
    title_thread_remove(*loading_screen_thread);
    *loading_screen_thread = nullptr;
    // Stands between the thread's last frame and the release of the textures which that frame
    // used.
    render_device_finish();
    title_event_destroy(*loading_screen_finished);
    *loading_screen_finished = nullptr;

    held_picture_release(loading_picture, loading_texture);
    held_picture_release(loading_bar_picture, loading_bar_texture);
    // These rounds come after both pictures have been given up, and the links come before the
    // resource ticks, so that what a link lets go can still be dealt with by the ticks below.
    for (int i = 0; i < 3; ++i) {
        scene_link_release_deferred();
    }
    for (int i = 0; i < 3; ++i) {
        resource_tick_unloads();
    }
    // Ends the silence that loading_screen_start set, with the player's own levels rather than
    // those in force before.
    set_sound_levels(player_options->music_level, player_options->speech_level, player_options->effects_level);
}

}  // namespace title
