// The lists are plain calls, one module in a line.
#include "title/levels/module_list.h"

#include "guest/substitute.h"
#include "hle/d3d8_calls.h"
#include "title/characters/bystanders/animated_character.h"
#include "title/drawing/gamma_ramp.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/effect_browser.h"
#include "title/effects/effect_class_registry.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/effects/element_array_node.h"
#include "title/effects/facing_matrix.h"
#include "title/effects/particles/panel_particles.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/particles/placed_particles.h"
#include "title/effects/particles/spread_particles.h"
#include "title/effects/particles/trail_particles.h"
#include "title/effects/placed_sparkles.h"
#include "title/effects/scenery/flame_lights.h"
#include "title/effects/scenery/rising_dust.h"
#include "title/effects/scenery/shared_snow.h"
#include "title/effects/scenery/unseen_effects.h"
#include "title/effects/screen/distorted_parts.h"
#include "title/effects/screen/hero_reflection.h"
#include "title/effects/screen/level_mirror.h"
#include "title/effects/screen/live_picture.h"
#include "title/effects/screen/object_auras.h"
#include "title/effects/screen/part_surface.h"
#include "title/effects/screen/passing_auras.h"
#include "title/effects/screen/screen_distortion.h"
#include "title/effects/screen/screen_grab.h"
#include "title/effects/screen/screen_tint.h"
#include "title/effects/screen/screen_wipe.h"
#include "title/effects/shared_effect_pool.h"
#include "title/effects/unused_sparkles.h"
#include "title/effects/wind.h"
#include "title/hero/attached_effects.h"
#include "title/hud/level_text_overlay.h"
#include "title/hud/safe_area.h"
#include "title/lights/light_pool.h"
#include "title/lights/light_table.h"
#include "title/lights/light_table_lighting.h"
#include "title/lights/object_glow.h"
#include "title/lights/room_light_data.h"
#include "title/lights/scene_light_texture.h"
#include "title/lights/scene_lights.h"
#include "title/objects/character_shadow.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/fade_list.h"
#include "title/objects/ground_shades.h"
#include "title/objects/hero_veil.h"
#include "title/objects/named_objects.h"
#include "title/scene/camera_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/shadows/shadow_pass.h"
#include "title/special_levels/hub_rooms.h"
#include "title/spells/beam_effects.h"
#include "title/spells/bolt_burst.h"
#include "title/spells/bolt_slots.h"
#include "title/spells/cutting_spell_effect.h"
#include "title/spells/effect_pairs.h"
#include "title/spells/launched_spells.h"
#include "title/spells/lent_effects.h"
#include "title/spells/named_effects.h"
#include "title/spells/projectile_slots.h"
#include "title/spells/proximity_meter.h"
#include "title/spells/unlock_spell_effect.h"
#include "title/system/case_table.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"

namespace title {

namespace {

// Calls the effect, light, shadow and spell modules of a level in fixed order, one function for
// each stage of its life. Set-up registers effect classes before it creates effects; loading adds
// what depends on the level's objects; the update and draw lists serve the frames; reset undoes
// part of the loading, and shutdown takes the modules down largely in reverse. The particle
// emitters have a set-up and shutdown pair of their own. Several stages choose their work by
// current_level, so it has to stay the same from set-up to shutdown.
bool is_among(Level level, std::initializer_list<u32> levels) {
    return std::ranges::find(levels, level) != levels.end();
}

// Asked at both set-up and shutdown. If the level number changed in between, a wipe could be left
// unreleased, or one released that was never created.
bool level_has_screen_wipe() {
    return is_among(*current_level, {Level::day_0, Level::beam_duel, Level::beam_duel_2, Level::first_cutscene,
                                     Level::beam_duel_cutscene, Level::beam_duel_cutscene_2});
}

// Both flags are assigned anew for each level, so nothing carries over from the one before. They
// are not opposites: a level in neither list leaves both false.
void set_level_groups() {
    using namespace Levels;
    *is_level_by_night = is_among(
        *current_level, {night_0, night_1, night_2, night_3, beside_night_3, night_4, beside_night_4, night_5,
                         staged_encounter, winglock_flight, board_puzzle, beam_duel, beam_duel_2, cutscene_by_night});
    *is_level_by_day = is_among(*current_level, {day_0, day_1, light_lesson, day_2, bounce_lesson, day_3,
                                                 cutting_lesson, day_4, fire_lesson, day_5, match, day_6});
}

// A name that the level does not have is passed over without a word. The action is a plain
// function pointer, so a lambda given here cannot capture anything.
void with_object(Ptr<char> name, void (*act)(Ptr<NamedObject>)) {
    if (const Ptr<NamedObject> object = named_object_find(name)) {
        act(object);
    }
}

void light_objects(std::initializer_list<Ptr<char>> names) {
    for (const Ptr<char> name : names) {
        with_object(name, [](Ptr<NamedObject> object) { flame_light_add(object); });
    }
}

void add_scene_light(Ptr<char> name) {
    with_object(name, [](Ptr<NamedObject> object) { scene_light_add_object(object); });
}

constexpr Ptr<Ptr<EffectObject>> level_20_effect{held<0x34FA34>};  // null in other levels

// The effect is placed and hung on the view camera before it is made visible, so it does not show
// at a place it should not have. If creation fails, the pointer stays null and the next load tries
// again.
void create_level_20_effect() {
    *level_20_effect = effect_create_by_class_name(Text{0x20A80C, "empty"}, Text{0x20BF1C, "level20"});
    if (*level_20_effect) {
        scene_frame_place(*level_20_effect, identity, 0);
        scene_frame_attach_as_local(*view_camera, *level_20_effect, SceneLink::is_visitor);
        scene_frame_set_visible(*level_20_effect, true);
    }
}

// Takes the address of the pointer so that it can clear it. A second call then does nothing, and
// module_list_run_load can tell that the level 20 effect has to be made again.
void destroy_effect(Ptr<Ptr<EffectObject>> effect) {
    if (*effect) {
        scene_frame_destroy(*effect);
        *effect = nullptr;
    }
}

}  // namespace

// The order of the calls below is the game's: a module may rely on what those before it have prepared.

GUEST_FUNCTION(sub_000EF470, module_list_run_emitter_setup);
// The placed particles are registered before module_list_run_emitter_setup creates them in its
// last step. module_list_run_emitter_shutdown goes the other way round.
void module_list_run_emitter_setup() {
    trail_particle_register();
    spread_particles_create();
    panel_particle_register();
    placed_particle_register();
    placed_sparkle_open_list();
    unused_sparkles_init();
    placed_particle_create_all();
}

// Created near the end of set-up, when the unseen effects' class is registered, and destroyed at
// the start of shutdown, while that class still exists.
constexpr Ptr<Ptr<EffectObject>> shell_effect{held<0x34FA30>};

// The effect list comes first, then the effect classes, then the modules that make or hold
// effects. A new module belongs after those it relies on, and needs its counterpart at the
// matching place in module_list_run_shutdown.
GUEST_FUNCTION(sub_000F4190, module_list_run_init);
void module_list_run_init() {
    gamma_ramp_set(0.99f);
    effect_list_init();
    plain_effect_register();
    effect_light_register();
    unused_effect_register();
    unseen_effect_register();
    effect_name_list_reset();
    commanded_effects_register();
    scenery_effects_register();
    named_effects_create();
    wind_init();
    proximity_meter_init();
    scene_light_init();
    particle_burst_init();
    bolt_burst_init();
    knock_back_slot_init();
    fire_slot_init();
    screen_distortion_init();
    element_array_node_register_type();
    character_shadows_create();
    ground_shade_init();
    collect_effect_init();
    effect_pair_init();
    hero_aimed_slot_init();
    lent_effect_reset();
    named_effects_reset();
    // This and effect_pair_add_user below register a use, not a set-up; each is balanced by one
    // remove_user call in shutdown.
    hero_placed_effect_add_user();
    part_surface_init();
    launched_spell_reset();
    cutting_spell_effect_reset();
    bolt_slot_init();
    unlock_spell_effect_init();
    hero_reflection_reset();
    screen_tint_reset();
    effect_pair_add_user();
    distorted_part_reset();
    object_mirror_create();
    point_mirror_create();
    projectile_slots_init();
    beam_effect_create_all();
    fade_list_init();
    live_picture_init();
    object_glow_reset();
    follower_effect_init();
    passing_aura_init();
    object_aura_init();
    shared_effect_pool_reset();
    light_table_init();
    light_pool_init();
    hero_second_effect_create();
    hero_launch_effect_create();
    animated_character_init();
    if (level_has_screen_wipe()) {
        screen_wipe_create();
    }
    effect_browser_reset();
    *shell_effect = unseen_effect_create(Text{0x20BF0C, "shell effect"});

    // The day and night flags change only here, so an init call above that read them would see the
    // values of the level before.
    set_level_groups();
    *hero_is_veiled = false;
    // Counted up as the last step and down as the first step of shutdown, so that a level half set
    // up or half taken down is not counted.
    ++*module_set_up_count;
}

// The 65 entries cover levels 7 to 71. Each entry is an index into the three places below.
constexpr Array<const u8, 65> level_lookup_cases{0xF4400};  // by level number, from level 7 on
constexpr Array<const u32, 3> level_lookup_places{0xF43F4};

// Finds the surface of a level in two steps: the level number gives a case, the case gives a
// place, and the row with that place names the room. Levels outside the table have no surface to
// register.
GUEST_FUNCTION(sub_000F43B0, module_list_run_find_water);
void module_list_run_find_water() {
    constexpr Text surface_part_name{0x2095F4, "water"};  // also the one object that stays solid in level 71
    constexpr struct {
        u32 place;
        Ptr<char> room_name;
    } surfaces[] = {
        {0xF43CB, Text{0x1FC1D4, "frame"}},
        {0xF43DE, hub_entry_room_name},
    };
    constexpr u32 first_level = 7;
    // The subtraction is unsigned, so a single comparison catches both ends: level 7 gives 0,
    // level 71 gives 64, the last entry, and level 72 gives 65, which is refused. Level 3 wraps
    // round to 4294967292 and is refused too.
    const u32 level = *current_level - first_level;
    if (level >= u32{level_lookup_cases.size()}) {
        return;
    }
    // There are three places but only two rows, so a level whose place has no row gets null here
    // and registers nothing.
    if (const auto* const surface = find_case(surfaces, level_lookup_places, level_lookup_cases[level])) {
        part_surface_register(surface->room_name, surface_part_name);
    }
}

// The objects are looked up by name, so they must exist before this runs; one that is added later
// gets no light from here.
GUEST_FUNCTION(sub_000F45B0, module_list_run_load);
void module_list_run_load() {
    const Level level = *current_level;
    if (level == Level::fire_lesson) {
        constexpr Text level_20_lit_object_1_name{0x20B3A8, "l20_1"};  // object that gets a light
        light_objects({level_20_lit_object_1_name, Text{0x20BEE4, "l20_2"}, Text{0x20B248, "l20_3"},
                       Text{0x20BE54, "l20_4"}, Text{0x20B2F4, "l20_5"}});
        // The first of the five objects gets a scene light besides the flame light it has just
        // been given.
        add_scene_light(level_20_lit_object_1_name);
    } else if (level == Level::board_puzzle) {
        light_objects({Text{0x20A208, "l28"}, Text{0x208AA4, "l28_2"}});
    } else if (level == Level::light_lesson) {
        add_scene_light(Text{0x20BC80, "l9_1"});
    }

    light_table_load_level();
    scene_light_load_level();
    snow_volumes_list();
    object_mirror_load();
    point_mirror_load();
    live_picture_load_level();

    // The null check keeps a second load without a reset between from making another effect and
    // losing the pointer to the first.
    if (level == Level::fire_lesson && !*level_20_effect) {
        create_level_20_effect();
    } else if (is_among(level, {Level::beam_duel, Level::beam_duel_2, Level::beam_duel_cutscene})) {
        duel_scenery_show_first();
    } else if (level == Level::beam_duel_cutscene_2) {
        duel_scenery_show_second();
    }
}

GUEST_FUNCTION(sub_000F4730, module_list_run_reset);
// Undoes only part of the load. The light table and the two mirrors have no call here; theirs are
// in module_list_run_shutdown.
void module_list_run_reset() {
    live_picture_reset();
    destroy_effect(level_20_effect);
    snow_volumes_free();
    scene_light_reset();
    room_light_data_release_all();
}

GUEST_FUNCTION(sub_000EF4A0, module_list_run_emitter_shutdown);
// Particles are released before their class is unregistered, as with placed_particle_release_all
// and placed_particle_unregister; the other order would leave particles whose class is gone.
void module_list_run_emitter_shutdown() {
    placed_particle_release_all();
    unused_sparkles_shutdown();
    placed_sparkle_release();
    placed_particle_unregister();
    panel_particle_unregister();
    spread_particles_release();
    trail_particle_unregister();
}

// Users go before what they use: first the modules that hold effects, then the effect classes, and
// the effect list at the very end.
GUEST_FUNCTION(sub_000F4450, module_list_run_shutdown);
void module_list_run_shutdown() {
    --*module_set_up_count;
    destroy_effect(shell_effect);
    // The same test as in set-up, so the wipe is released just in those levels that created it.
    if (level_has_screen_wipe()) {
        screen_wipe_release();
    }
    hero_launch_effect_release();
    hero_second_effect_release();
    light_table_shutdown();
    light_pool_shutdown();
    passing_aura_shutdown();
    object_aura_shutdown();
    object_glow_shutdown();
    live_picture_shutdown();
    fade_list_shutdown();
    beam_effect_release_all();
    lent_effect_release();
    point_mirror_release();
    object_mirror_release();
    distorted_part_reset();
    effect_pair_remove_user();
    screen_grab_release_first();
    // Each module that spawned effects gives back its use.
    lent_effect_release();
    // The repeated calls are not to be merged. Each one gives back a single use, and there are
    // nine in this function, spread over the places where the users go down; dropping one would
    // leave a use outstanding.
    lent_effect_release();
    lent_effect_release();
    part_surface_shutdown();
    hero_placed_effect_remove_user();
    lent_effect_release();
    lent_effect_release();
    lent_effect_release();
    ground_shade_shutdown();
    character_shadows_release();
    element_array_node_release_type();
    screen_distortion_shutdown();
    lent_effect_release();
    lent_effect_release();
    bolt_burst_shutdown();
    particle_burst_shutdown();
    scene_light_shutdown();
    proximity_meter_shutdown();
    // The named effects go while their classes are still registered. The classes then follow in
    // exact reverse of their registration: scenery first, plain effects last.
    named_effects_release();
    scenery_effects_unregister();
    commanded_effects_unregister();
    unseen_effect_unregister();
    unused_effect_unregister();
    effect_light_unregister();
    plain_effect_unregister();
    effect_list_shutdown();
}

GUEST_FUNCTION(sub_000EF4D0, module_list_run_update_sparkles);
void module_list_run_update_sparkles() {
    unused_sparkles_update();
    placed_sparkle_update_all();
}

GUEST_FUNCTION(sub_000F48B0, module_list_run_draw_ground);
void module_list_run_draw_ground() {
    shadow_pass_draw();
    ground_shade_draw_all();
    hero_reflection_draw();
}

GUEST_FUNCTION(sub_000EF4E0, module_list_run_draw_sparkles);
void module_list_run_draw_sparkles() {
    placed_sparkle_draw_all();
    unused_sparkles_draw();
}

GUEST_FUNCTION(sub_000F48D0, module_list_run_draw_effects);
// The order is the layering: what is drawn later lies over what came before. The part surface and
// the queued effects therefore come before the distortion, and the tint, wipe and text after it.
void module_list_run_draw_effects() {
    passing_aura_reset_draw();
    object_aura_draw();
    distorted_part_restore();
    rising_dust_draw_queued();
    part_surface_draw();
    effect_draw_queue_draw();
    distorted_part_queue();
    screen_distortion_draw();
    // Marks the border between the scene with its distortion and the layers for the whole screen
    // that follow.
    hle::scene_is_drawn();
    screen_tint_draw();
    // Called without the level test, so also in levels for which set-up created no wipe.
    screen_wipe_draw();
    level_text_overlay_draw();
}

GUEST_FUNCTION(sub_000F4910, module_list_run_draw_panels);
// Finishes what module_list_run_draw_effects began for the passing auras: that list resets their
// drawing, this one draws them. The safe area comes last and so lies over the other panels.
void module_list_run_draw_panels() {
    passing_aura_draw();
    live_picture_draw_panel();
    effect_browser_draw();
    safe_area_draw();
}

// The game's own order of the two lists below is in its image. A title without them runs these.

static void update_play() {
    // While play is suspended, spells, projectiles, their effects and the scene lights stand
    // still. The effect browser is outside the condition and goes on working.
    if (!shell_query_is_play_suspended()) {
        proximity_meter_update();
        knock_back_slot_update();
        fire_slot_update();
        cutting_spell_effect_update();
        hero_aimed_slot_update();
        bolt_slot_update();
        unlock_spell_effect_update();
        projectile_slots_update();
        beam_effect_update_all();
        collect_effect_update();
        follower_effect_update();
        effect_pair_update();
        named_effects_update();
        shared_effect_pool_update();
        launched_spell_update();
        lent_effect_update();
        scene_light_update();
        flame_lights_update();
        screen_distortion_update();
    }
    effect_browser_update();
}

static void update_scene() {
    // The counter moves before the other updates, so that they all run within the same step of it.
    // Unlike update_play, this list has no check for suspended play.
    frame_delta_timer_advance_counter();
    effect_list_update_lights();
    facing_matrix_update();
    wind_update();
    passing_aura_rebuild();
    light_table_update();
    light_pool_update();  // with what the table has given to who appears in this picture
    scene_light_texture_update();
    object_glow_update();
    particle_burst_update();
    fade_list_update();
    distorted_part_update();
    live_picture_render();
    // The shadows are brought up to date before they are rendered; the other order would render
    // them as they were a frame ago.
    character_shadows_update();
    character_shadows_render();
    // The effects are updated last but their lights near the top, so what changes here reaches
    // effect_list_update_lights in the next run.
    effect_list_update();
}

// Both functions are static, so these two lines are the only way by which they are reached.
GUEST_SUBSTITUTE(sub_000F4760, update_play);
GUEST_SUBSTITUTE(sub_000F4800, update_scene);

}  // namespace title
