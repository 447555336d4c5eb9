// The game's image tells exactly which modules a level starts, runs, draws and ends, in which order. This is the order
// for titles whose image has no such code.
#include "title/levels/level_state.h"

#include "guest/substitute.h"
#include "hle/d3d8/device.h"
#include "title/actors/character_model_pool.h"
#include "title/actors/glance_table.h"
#include "title/actors/level_object_slots.h"
#include "title/camera/camera_manager.h"
#include "title/camera/follow_camera.h"
#include "title/characters/bystanders/card_screen_lines.h"
#include "title/characters/patrols/patrol_captions.h"
#include "title/creatures/creature_module.h"
#include "title/cutscenes/cutscene_bars.h"
#include "title/cutscenes/cutscene_episode_end.h"
#include "title/drawing/render_device.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/placed_sparkles.h"
#include "title/effects/screen/screen_fade.h"
#include "title/files/archive_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hero/animations.h"
#include "title/hero/touching/notice.h"
#include "title/hero/touching/usable_places.h"
#include "title/hud/action_hud.h"
#include "title/hud/bean_counter.h"
#include "title/hud/caption_panel.h"
#include "title/hud/chase_bar.h"
#include "title/hud/focus_target.h"
#include "title/hud/health_hud.h"
#include "title/hud/inventory_hud.h"
#include "title/hud/quest_item_notice.h"
#include "title/hud/run_counter.h"
#include "title/hud/timed_icon.h"
#include "title/input/active_pad.h"
#include "title/input/pad_feedback.h"
#include "title/levels/level_content.h"
#include "title/levels/level_record.h"
#include "title/levels/level_resources.h"
#include "title/levels/loading_icon.h"
#include "title/levels/loading_screen.h"
#include "title/levels/module_list.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/collectibles_screen_resources.h"
#include "title/menus/level_save_screen.h"
#include "title/menus/pause_menu.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/minigames/flight_score_panel.h"
#include "title/navigation/walker_table.h"
#include "title/objects/billboards.h"
#include "title/objects/level_box_list.h"
#include "title/objects/movers/object_motion.h"
#include "title/objects/timed_object_list.h"
#include "title/progress/task_list.h"
#include "title/rooms/room_activation.h"
#include "title/rooms/room_table.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_link.h"
#include "title/script/commands/script_level_flow.h"
#include "title/script/commands/script_speech.h"
#include "title/script/script_context.h"
#include "title/shadows/shadow_record.h"
#include "title/shadows/shadow_texture_pool.h"
#include "title/sound/footsteps.h"
#include "title/sound/music_track.h"
#include "title/sound/object_sound.h"
#include "title/sound/sound_stream_worker.h"
#include "title/sound/speech.h"
#include "title/special_levels/circling_objects.h"
#include "title/special_levels/following_backdrop.h"
#include "title/special_levels/hub_frame.h"
#include "title/special_levels/moving_platforms.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/section_profiler.h"
#include "title/system/text_compare.h"
#include "title/system/title_timer.h"
#include "title/text/string_table.h"
#include "title/text/text_font.h"

namespace title {

namespace {

/// Levels of two kinds have a folder of their own, which is called like the beginning of their names.
std::string folder_of(Ptr<char> level_name) {
    // Three characters; levels named so lie in an archive folder of their own.
    constexpr Text short_level_prefix{0x20D3D0, "lev"};
    // The length says how many characters of the level's name are compared, so "lev05" matches the
    // short prefix and gives the folder "lev\". The first match wins; a name that matches neither
    // gets no folder.
    constexpr struct {
        Ptr<char> prefix;
        u32 length;
    } folders[] = {{long_level_prefix, 5}, {short_level_prefix, 3}};
    for (const auto& [prefix, length] : folders) {
        if (text_compare_start(level_name, prefix, length) == 0) {
            return std::string(prefix.get()) + '\\';
        }
    }
    return "";
}

// The file name is the part of the level's name before the separator, or all of it when there is
// none: "lev05" gives "archives\lev\lev05_lv.arc".
GuestText archive_of(Ptr<char> level_name) {
    const std::string_view name(level_name.get());
    return GuestText(Text{0x20D3D4, "archives\\"}.get() + folder_of(level_name) +
                     std::string(name.substr(0, name.find(name_separator.get()))) + Text{0x20D3B0, "_lv.arc"}.get());
}

// Counts the mounts that succeeded. It must outlive enter, because leave needs it to undo just as
// many, and it is back at 0 before the next level starts.
u32 archive_count = 0;  // of the level that runs

void mount_archives(Ptr<char> level_name, Ptr<char> key) {
    constexpr Text extra_archive_path{0x20D39C, "archives\\ex.arc"};  // mounted in some levels only
    // The game knows which levels have the second archive. Here each has it that finds it on the disc.
    const GuestText own = archive_of(level_name);
    // The paths point into `own`, which therefore has to live until the loop is over.
    for (const Ptr<char> path :
         {Ptr<char>(own), Ptr<char>(extra_archive_path), Ptr<char>(Text{0x20D36C, "archives\\common.arc"})}) {
        // Only the extra archive is looked for first; the level's own and the common one are
        // always tried. A mount that fails is not counted, so it causes no unmount later.
        const bool is_there = path != extra_archive_path || file_path_exists(path);
        archive_count += is_there && archive_list_mount(path, key) ? 1 : 0;
    }
}

void unmount_archives() {
    for (; archive_count; --archive_count) {
        archive_list_unmount(empty_text);
    }
}

void release_unused() {
    for (int i = 0; i < 3; ++i) {
        scene_link_release_deferred();
        resource_tick_unloads();
    }
}

// Ticks start at one second's worth, not at 0, while the game clock does start at 0. The stamp
// must equal the tick count, and enter later sets the title clock to match it.
void reset_clock() {
    *game_state = GameState::loading;
    *tick_count = *ticks_per_second;
    *game_clock = *debug_notice_end = 0;
    frame_clock_set_rate(static_cast<f32>(*ticks_per_second));
    frame_clock_set_stamp(*tick_count);
    frame_clock_set_fraction(0);
}

// Whatever is added here needs its counterpart on the way out. Part of that is in release_modules;
// leave itself releases the particle emitter, the shadows, speech, the walkers, the character
// models and the health, focus and action displays.
void load_modules() {
    particle_emitter_register();
    shadow_record_set_up();
    *shadow_picture = resource_acquire(Text{0x20D358, "shadow.tga"});
    shadow_texture_pool_create();
    module_list_run_emitter_setup();
    module_list_run_init();

    billboard_clear_all();
    bean_counter_load();
    timed_icon_load();
    run_counter_load();
    chase_bar_load();
    inventory_hud_load();
    quest_item_texts_load();
    health_hud_load();
    focus_target_load();
    action_hud_load();
    flight_score_panel_load();
    caption_panel_create();
    level_save_screen_load();
    pause_menu_load();
    collectibles_screen_resources_load();
    card_screen_line_load_keys();
    task_list_load();
    hero_notice_texts_load();
    patrol_captions_load_contact_kind();
    patrol_captions_load_reach_kind();
    speech_load();
    footstep_load_sounds();
    music_track_list_create();
    *level_walkers = walker_table_create();
    character_model_pool_create();
}

// Takes down its modules in the reverse of the order in which load_modules made them. Keep the two
// in step when one is added.
void release_modules() {
    music_track_list_destroy();
    footstep_release_sounds();
    task_list_release();
    collectibles_screen_resources_release();
    pause_menu_release();
    level_save_screen_release();
    caption_panel_release();
    flight_score_panel_release();
    quest_item_texts_release();
    inventory_hud_release();
    chase_bar_release();
    run_counter_release();
    timed_icon_release();
    bean_counter_release();
    billboard_clear_all();
}

/// Levels set up what is their own in level_content_set_up_level. Each of these does nothing in the other levels.
void release_own_modules() {
    circling_objects_release_effect();
    hub_frame_release();
    following_backdrop_release();
}

constexpr Array<Ptr<ProfileSection>, 10> level_profile_sections{0x356718};  // only the first four are made

void create_profile_sections() {
    const Ptr<char> names[] = {Text{0x20D354, "all"}, Text{0x20D34C, "scripts"}, Text{0x20D340, "drawing"},
                               Text{0x20D334, "objects"}};
    for (u32 i = 0; i < std::size(names); ++i) {
        level_profile_sections[i] = profile_section_create(names[i]);
    }
}

void destroy_profile_sections() {
    // Goes over all ten places although four are filled, so empty ones must be skipped. Each is
    // cleared after use, which keeps a destroyed section from being destroyed again.
    for (Ptr<ProfileSection>& section : level_profile_sections) {
        if (section) {
            profile_section_destroy(section);
            section = nullptr;
        }
    }
    section_profiler_shutdown();
}

void begin_play() {
    // Both are needed: a running intro script without any cutscene counted goes straight to play.
    const bool has_intro = *intro_script_runs && *intro_cutscene_count;
    *game_state = has_intro ? GameState::cutscene : GameState::playing;
    if (*hero_actor) {
        // The hero and the camera have just been put in their places, so there is no earlier
        // position from which a picture could sensibly blend.
        scene_frame_skip_blend((*hero_actor)->frame);
    }
    scene_frame_skip_blend(*view_camera);
    level_object_slots_fill();
    screen_fade_start_to_black(0);
    // With no cutscene counted, the fade to the picture replaces the black that was just asked
    // for. Otherwise the screen is left black here.
    if (*intro_cutscene_count == 0) {
        screen_fade_start_to_picture(1);
    }
    if (*cutscene_level == 0) {
        creature_module_start_level();
    }
    if (*current_level != Level::beam_duel) {
        timed_icon_restart();
    }
}

// Order matters throughout: archives are mounted before anything is read from them, lists are
// emptied and modules made before the level's content is loaded, and the clock is set once the
// slow part is over.
void enter(Ptr<char> level_name, Ptr<char> key) {
    if (!level_name) {
        // archive_of builds a string from the name, which a null pointer would not allow.
        level_name = empty_text;  // a title need not have all levels
    }
    mount_archives(level_name, key);
    loading_screen_start();
    // Stays pushed while the level runs; the matching pop is the last step of leave.
    heap_tag_push(1);

    *object_heap = *default_heap;
    level_box_list_reset();
    glance_table_reset();
    hero_places_clear();
    timed_object_list_reset();
    cutscene_bars_reset();
    reset_clock();
    level_resources_load();
    // Cutscene levels are numbered from 1, so that 0 can mean an ordinary level: the first gives
    // 1, the third gives 3. This has to be settled before the steps below that test for 0.
    const bool is_cutscene = *current_level >= Level::first_cutscene && *current_level <= Level::last_cutscene;
    *cutscene_level = is_cutscene ? *current_level - Level::first_cutscene + 1 : 0;
    *game_random_seed = 1;

    load_modules();
    room_table_create();
    object_motion_reset();
    loading_icon_reset();
    level_content_load(key, level_name);  // the level's own objects have no name before theirs
    // All rooms are switched off after loading, and the current room is cleared below, so the
    // forced update starts without a room left from before.
    room_table_deactivate_all();
    module_list_run_find_water();
    placed_sparkle_close_list();

    *pause_menu_is_blocked = 0;
    *current_room = nullptr;
    *ticks_last_second = 0;
    *active_pad = active_pad_update();
    create_profile_sections();
    if (*current_level == Level::day_3) {
        hero_animations_update();
    }
    room_table_force_update();
    if (*cutscene_level == 0) {
        follow_camera_place();
        camera_manager_update();
    }
    object_sound_update_all();

    loading_screen_stop();
    // Leaves the time spent loading out of the count, or the first frame would try to catch up on
    // it. With 60 ticks a second and a stopwatch rate of 1000, tick 60 gives 60 * 1000 / 60 =
    // 1000, at which exactly one tick is due.
    title_timer_set(*title_clock, *tick_count * *stopwatch_rate / *ticks_per_second);
    module_list_run_load();
    begin_play();
}

// Undoes enter, but not in strict reverse: drawing is finished first, the level's state is stored
// while its objects still exist, and the archives go near the end.
void leave() {
    render_device_finish();
    room_table_release_frames();
    module_list_run_reset();
    // Reads the root object and the named objects, so it must come before
    // level_content_release_all.
    level_record_store_current();
    pad_feedback_stop();
    if (*game_state == GameState::cutscene || *cutscene_level) {
        cutscene_episode_end();
    }
    release_own_modules();
    if (*level_font) {
        text_font_release(*level_font);
        *level_font = nullptr;
    }
    camera_manager_release();

    moving_platforms_switch_off();
    flight_course_tear_down();
    speech_release();
    level_content_release_all();
    character_model_pool_destroy();
    glance_table_release();
    hero_places_release();
    timed_object_list_release();
    walker_table_destroy(*level_walkers);
    level_box_list_release();
    // The texts are loaded only when this pointer is null, so clearing it is what makes the next
    // level load them again.
    if (*level_texts) {
        string_table_destroy(*level_texts);
        *level_texts = nullptr;
    }
    destroy_profile_sections();
    release_modules();
    room_table_release();
    module_list_run_emitter_shutdown();
    module_list_run_shutdown();
    resource_release(*shadow_picture);
    shadow_record_clean_up();
    shadow_texture_pool_release();
    particle_emitter_unregister();
    health_hud_release();
    focus_target_release();
    action_hud_release();

    release_unused();
    // Sound streams and queued resources are waited for before the archives go, as work still
    // under way could otherwise lose the file it reads from.
    sound_stream_wait_for_releases();
    resource_queue_wait();
    unmount_archives();
    *current_room = nullptr;
    heap_compact_descriptors(*default_heap);
    heap_tag_pop();
}

}  // namespace

GUEST_SUBSTITUTE(sub_001409F0, enter);
GUEST_SUBSTITUTE(sub_001419A0, leave);

}  // namespace title
