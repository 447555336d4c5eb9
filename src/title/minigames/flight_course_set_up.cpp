// Each kind of course brings its objects on and loads their models before the flight; all of them end in one tear-down.
#include "title/minigames/flight_course_set_up.h"

#include <algorithm>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model_names.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/glows/shrinking_glow.h"
#include "title/files/file_path.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hud/chase_bar.h"
#include "title/maths/random_numbers.h"
#include "title/minigames/course_modes.h"
#include "title/minigames/flight_commands.h"
#include "title/minigames/flight_course.h"
#include "title/minigames/flight_defaults.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/minigames/flight_steering.h"
#include "title/minigames/guide_chase.h"
#include "title/minigames/hoop_course.h"
#include "title/models/multi_part_model.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Brings on one of four flight courses by switching on its guide, finding paths, loading models
// and writing the results to shared globals that the rest of the flight reads. Each set-up stores
// its course type first and then calls flight_course_reset, which gives the running values their
// start and acts on that type. The guided, gate and swarm courses also build a hoop list before
// the reset. The tear-down undoes this in a fixed order: models go first, then the objects, then
// the type and HUD marks that it still had to read. The nine arrays of the swarm exist as long as
// swarm_objects is not null, so that pointer is tested before the others are used.
constexpr u32 swarm_size = 45;

// Gives null when the level has no object of that name, so callers can store the result at once
// and let load_model or command_effect_of deal with the gap.
Ptr<NamedObject> switch_on(Ptr<char> name) {
    const Ptr<NamedObject> object = named_object_find(name);
    if (object) {
        named_object_switch_on(object);
    }
    return object;
}

// Takes the pointer by reference and clears it, so a second call does nothing. With for_each over
// course_gates or the swarm it empties the slots themselves.
void switch_off(Ptr<NamedObject>& object) {
    if (object) {
        named_object_switch_off(object);
        object = nullptr;
    }
}

// Clearing the pointer matters beyond tidiness: the set-ups load a model again only when they find
// its pointer null. Unlike switch_off, this hands null pointers on as well.
void release(Ptr<MultiPartModel>& model) {
    multi_part_model_release(model);
    model = nullptr;
}

Ptr<MultiPartModel> load_model(Ptr<NamedObject> object, Ptr<char> folder_name, Ptr<char> name) {
    // Nothing reads this local; it works by its lifetime, which lasts until the return expression
    // has been evaluated. A temporary without a name would be gone before the model is created.
    const FileFolder folder(folder_name);
    return object ? multi_part_model_create_for_object(object, name) : nullptr;
}

/// Sends a command to the effect that an object has as a part of its own.
Ptr<NamedObject> command_effect_of(Ptr<NamedObject> owner, Ptr<char> suffix, EffectCommand command) {
    // The part found is a named object whose frame is the effect itself, hence the cast below. The
    // part is returned so that the guided course can keep it as guide_trail and the swarm course
    // can recolour it; it is null when the owner or the part is missing.
    const Ptr<NamedObject> effect = owner ? named_object_find_part(owner, suffix) : nullptr;
    if (effect) {
        effect_object_command(effect->frame.as<EffectObject>(), command, 1);
    }
    return effect;
}

// Without a hero the former place and room stay as they were. The swarm course does not call this
// and stores just the room.
void note_restart_place() {
    if (const Ptr<ActorRecord> hero = *hero_actor) {
        *restart_place = scene_frame_world(hero->frame);
        *restart_room = scene_frame_parent(hero->frame);
    }
}

// Null when there is no hero or he has no controller, so callers test the result before they touch
// the flags. The controller is not asked for without a hero.
FlightRecord* flight_of_hero() {
    const Ptr<HeroController> controller = *hero_actor ? hero_controller_get() : nullptr;
    return controller ? &controller->flight : nullptr;
}

}  // namespace

// The guide is switched on before its trail and models are sought, because both are looked up
// through that object. Hero and guide share one path here, and the hoop list is built before the
// reset that hides its hoops.
GUEST_FUNCTION(sub_0006C8B0, guided_course_set_up);
void guided_course_set_up() {
    constexpr Number guided_course_guide_speed{0x205174, 10};  // initial course_object_speed
    *course_type = CourseType::guided;
    *stuck_frame_count = *hero_is_put_back = 0;
    *flight_guide = switch_on(guided_course_guide_name);
    *guide_path = *hero_path = named_object_find_path(nullptr, guided_course_path_name);
    *follows_hero_path = *turns_to_hero_path = 1;
    *course_object_speed = guided_course_guide_speed;
    *guide_trail = command_effect_of(*flight_guide, trail_effect_suffix, EffectCommand::start);
    // The fly model stands for the whole set: while it is loaded, the trick model is not loaded
    // either. If the guide was missing, load_model gave null and the next set-up tries again.
    if (!*guide_fly_model) {
        *guide_fly_model = load_model(*flight_guide, Text{0x205160, "characters\\g1\\"}, Text{0x205150, "guide_fly"});
        *guide_trick_model = load_model(*flight_guide, Text{0x205160, "characters\\g1\\"}, Text{0x205148, "trick"});
        *guide_animation_phase = 0;
    }
    flight_course_build(Text{0x20513C, "hoop a"});
    note_restart_place();
    flight_course_reset();
}

constexpr Ptr<Ptr<MultiPartModel>> guide_fourth_model{held<0x3327C4>};  // of the chase course; its use is not known

/// Also the model of the guide and the gates of the gate course.
constexpr Text chased_fly_model_name{0x2051BC, "chased1"};

// Variant 0 takes the first path and any other number the second. No hoop list is built here,
// which is why the reset leaves the hoops alone for this type; course_type must therefore be
// stored before the reset runs.
GUEST_FUNCTION(sub_0006C9E0, chase_course_set_up);
void chase_course_set_up(s32 variant) {
    *course_type = CourseType::chase;
    *flight_guide = switch_on(chase_course_guide_name);
    *guide_path = named_object_find_path(nullptr, variant ? Text{0x2051F0, "chase path 2"} : chase_course_path_name);
    // One test covers four models, as in the guided course. The pointer is shared with the guided
    // and swarm courses, so a model left from one of them would be kept; the tear-down clears it
    // between courses.
    if (!*guide_fly_model) {
        const auto load = [](Ptr<char> name) {
            return load_model(*flight_guide, Text{0x2051C8, "characters\\g4\\"}, name);
        };
        *guide_fly_model = load(chased_fly_model_name);
        *guide_trick_model = load(Text{0x2051B0, "chased2"});
        *guide_slow_model = load(Text{0x2051A4, "chased3"});
        *guide_fourth_model = load(Text{0x205198, "chased4"});
        *guide_animation_phase = 0;
    }
    note_restart_place();
    if (FlightRecord* const flight = flight_of_hero()) {
        // The gate and swarm courses set this flag; here it is taken away, in case an earlier
        // course left it on.
        flight->flags &= ~FlightRecord::on_course;
    }
    flight_course_reset();
}

namespace {

constexpr Text gate_course_model_folder{0x2052E4, "characters\\g2\\"};

/// Which gate has which name and folder only the game's own table tells; this takes them in turn.
void load_gates() {
    constexpr Ptr<char> formats[] = {Text{0x2052D0, "gate a%d"}, Text{0x2052C0, "gate b%d"}, Text{0x2052B4, "gate c%d"},
                                     Text{0x2052A8, "gate d%d"}};
    constexpr Ptr<char> folders[] = {Text{0x20528C, "characters\\gate1\\"}, Text{0x205270, "characters\\gate2\\"},
                                     gate_course_model_folder, Text{0x205254, "characters\\gate3\\"}};
    // Name format and folder are chosen by the same index, which runs through the four kinds again
    // and again while the number keeps counting. So i = 0 gives "gate a1" from the first folder, i
    // = 5 gives kind 1 and "gate b6" from the second, and i = 9 ends with "gate b10".
    for (int i = 0; i < course_gates.size(); ++i) {
        const u32 kind = i % std::size(formats), number = i + 1;
        // The slot is overwritten two lines below, so an older model has to be given back first.
        // Unlike the guide's model, gate models are loaded anew at each set-up.
        release(gate_models[i]);
        course_gates[i] = switch_on(GuestText(format_text(formats[kind], Arguments{&number})));
        gate_models[i] = load_model(course_gates[i], folders[kind], chased_fly_model_name);
    }
}

/// Models of flight_companion for slots 50 to 95.
constexpr Array<const HeroModelRow, 46> companion_model_rows{0x212518};

// Row i fills slot i, which is slot 50 + i in the numbering of hero_models: row 0 is slot 50 and
// row 45 is slot 95. Without a companion the loop ends at once and the slots keep what they had.
void load_companion_models() {
    constexpr u8 last_frame = 0xFF, rate = 24;
    for (int i = 0; i < companion_model_rows.size() && *flight_companion; ++i) {
        release(companion_models[i].model);
        const GuestText name(companion_model_rows[i].name);
        companion_models[i] = {load_model(*flight_companion, Text{0x205220, "characters\\rider\\"}, name), 0,
                               last_frame, rate, true};
    }
}

constexpr Text gate_guide_effect_suffix{0x205128, "gate trail"};  // of the guide of the gate course

// The order carries meaning. The kept counters are cleared before the reset copies them back, and
// uses_companion is set before it so that flight_number_100 becomes 100. The companion is found
// before its models are loaded, since they are created for that object.
void set_up_gate_course() {
    constexpr s32 hoops = 5;
    *wanted_hoop_count = hoops;
    *uses_companion = 1;
    *course_counter_1 = *course_counter_2 = *kept_course_counter_1 = *kept_course_counter_2 = 0;
    *course_type = CourseType::gates;
    *flight_guide = switch_on(gate_guide_name);
    *guide_path = *hero_path = named_object_find_path(nullptr, gate_path_1_name);
    *follows_hero_path = 1;
    *gate_path_2 = named_object_find_path(nullptr, gate_path_2_name);
    *gate_path_3 = named_object_find_path(nullptr, Text{0x205324, "gate path 3"});
    *gate_path_4 = named_object_find_path(nullptr, Text{0x20530C, "gate path 4"});
    *gate_course_prop = switch_on(Text{0x205300, "gate prop"});
    // The guide of this course has a model pointer of its own, so guide_fly_model of the other
    // courses is not touched.
    if (!*gate_guide_model) {
        *gate_guide_model = load_model(*flight_guide, gate_course_model_folder, chased_fly_model_name);
    }
    load_gates();
    flight_course_build(Text{0x205248, "hoop b"});
    if (FlightRecord* const flight = flight_of_hero()) {
        flight->flags |= FlightRecord::on_course;
    }
    flight_course_reset();

    *flight_companion = switch_on(second_flyer_name).as<ActorRecord>();
    load_companion_models();
    // The tear-down sends the stop command to the same part, which it recognises by the guide's
    // name.
    command_effect_of(*flight_guide, gate_guide_effect_suffix, EffectCommand::start);
    note_restart_place();
}
// Callers reach this function through gate_course_set_up in the header, which is declared with the
// same number.
GUEST_SUBSTITUTE(sub_0006CAF0, set_up_gate_course);

constexpr Ptr<Ptr<Vec3>> swarm_positions{0x332674};  // in the world

// Nine arrays run side by side, and one index means the same member in each. An older swarm must
// be freed before this call, as the pointers are overwritten. An array added here also belongs in
// the block list of flight_course_free_swarm.
void allocate_swarm() {
    *swarm_objects = heap_new<Ptr<NamedObject>>(swarm_size);
    *swarm_velocities = heap_new<Vec3>(swarm_size);
    *swarm_angles = heap_new<f32>(swarm_size);
    *swarm_models = heap_new<Ptr<MultiPartModel>>(swarm_size);
    *swarm_animation_flags = heap_new<s32>(swarm_size);
    *swarm_timers = heap_new<s32>(swarm_size);
    *swarm_modes = heap_new<SwarmMode>(swarm_size);
    *swarm_offsets = heap_new<Vec3>(swarm_size);
    *swarm_positions = heap_new<Vec3>(swarm_size);
}

constexpr Text swarm_effect_suffix{0x2053BC, "fx"};  // objects of the guide and the swarm with their effects

// Index 0 becomes "swarm 1" and index 44 "swarm 45". A member that the level lacks still gets its
// null object and null model written, so the later release and switch-off passes find defined
// slots. The random angle is a whole number from 0 to 255 and the wait lies between 0 and 127
// frames, which keeps the members out of step.
void bring_on_member(u32 index) {
    constexpr u32 longest_wait = 0x7F;  // frames
    const u32 number = index + 1;
    const Ptr<NamedObject> member = switch_on(GuestText(format_text(Text{0x205398, "swarm %d"}, Arguments{&number})));
    (*swarm_objects)[index] = member;
    (*swarm_models)[index] = load_model(member, Text{0x205380, "characters\\swarm\\"}, run_suffix);
    (*swarm_angles)[index] = static_cast<f32>(random_u32() & 0xFF);
    (*swarm_timers)[index] = static_cast<s32>(random_u32() & longest_wait);
    // Reading the position needs a real object, unlike the writes above, which accept null.
    if (member) {
        (*swarm_positions)[index] = member->frame->worlds[0].translation();
        command_effect_of(member, swarm_effect_suffix, EffectCommand::start);
    }
}

// Replaces values that flight_defaults_apply sets, such as the swarm speeds 6 and 12, which become
// 1 and 3 here. The set-up calls this late, so values tuned before it are overwritten.
void set_chase_defaults() {
    constexpr Number low_speed{0x1FABCC, 400}, far{0x1FAFDC, 5000}, near{0x1FAB38, 300}, near_lead{0x204454, 1000};
    *chase_low_speed = low_speed;
    *chase_high_speed = start_guide_speed;
    *chase_near_lead = near_lead;
    *chase_far_lead = far;
    *swarm_near_speed = 1;
    *swarm_far_speed = 3;
    *swarm_near_distance = near;
    *swarm_far_distance = far;
    *skipped_point_count = 0;
    // One entry more than the limit is written, so the array must have room for
    // skipped_point_limit + 1 numbers.
    std::ranges::fill(items(skipped_points, skipped_point_limit + 1), -1);
}

// Copies base_flight_speed into the hero's record, so the caller has to set that speed first. The
// flags change in two steps: on_course goes on, then may_get_off goes off while the animation bits
// are set.
void prepare_hero_for_chase(FlightRecord& flight) {
    flight.flags |= FlightRecord::on_course;
    flight.streak_speed = flight.speed = *base_flight_speed;
    flight.flags = (flight.flags & ~FlightRecord::may_get_off) | FlightRecord::animation_bits;
    flight_rider_play_row(hero_controller_get(), FlightRow::flying_ahead, FlightRow::flying_ahead);
}

}  // namespace

// Finds the guide and path by the names it is given; the hero's progress is measured on a separate
// track. The chase counts as running only if both track and path exist, but the objects, hoops and
// HUD are set up either way.
GUEST_FUNCTION(sub_0006CE50, swarm_course_set_up);
void swarm_course_set_up(Ptr<char> guide_name, Ptr<char> path_name) {
    constexpr Number chase_speed{0x1FABD0, 50};
    constexpr s32 hoops = 5;
    // This has to come before the assignments below, because the tear-down also clears course_type
    // and flight_shows_hud and switches the guide off.
    if (*swarm_objects) {
        flight_course_tear_down();  // or its swarm would be lost
    }
    allocate_swarm();
    *follows_hero_path = 0;
    *hero_track = named_object_find_path(nullptr, hero_track_name);
    *wanted_hoop_count = hoops;
    *flight_shows_hud = 1;
    *base_flight_speed = chase_speed;
    // Runs after base_flight_speed is set, so the hero starts at the chase speed of 50.
    if (FlightRecord* const flight = flight_of_hero()) {
        prepare_hero_for_chase(*flight);
    }
    *course_type = CourseType::swarm;
    *flight_guide = switch_on(guide_name);
    *guide_path = named_object_find_path(nullptr, path_name);
    *flight_is_swarm_chase = *hero_track && *guide_path;  // else nobody is there to be chased
    // The cast holds only if this part of the guide is a shrinking glow. The members use the same
    // suffix but are not recoloured.
    if (const Ptr<NamedObject> glow = command_effect_of(*flight_guide, swarm_effect_suffix, EffectCommand::start)) {
        shrinking_glow_set_second_colours(glow->frame.as<ShrinkingGlow>());
    }
    if (!*guide_fly_model) {
        *guide_fly_model = load_model(*flight_guide, Text{0x2053A4, "characters\\g3\\"}, run_suffix);
        *guide_animation_phase = 0;
    }
    for (u32 i = 0; i < swarm_size; ++i) {
        bring_on_member(i);
    }
    flight_course_build(swarm_hoop_prefix);
    set_chase_defaults();
    *restart_room = *hero_actor ? scene_frame_parent((*hero_actor)->frame) : nullptr;
    chase_bar_show(1);
    flight_course_reset();
    *guide_sound =
        *hero_actor ? named_object_find_part(*hero_actor, Text{0x205368, "flight"}).as<ObjectSound>() : nullptr;
    // The continuous sound is attached with gain 0, so it starts silent.
    // flight_course_silence_guide detaches it again.
    if (*guide_sound) {
        object_sound_attach_continuous(*guide_sound);
        (*guide_sound)->sound.gain = 0;
    }
}

constexpr Array<f32, 10> gate_values_3{0x335D30};  // 0 after a reset
constexpr Ptr<s32> gate_course_number_3{0x3360AC};
constexpr Ptr<s32> gate_course_number_4{0x3360B0};
constexpr Array<s32, 5> gate_course_numbers{0x33606C};  // 0 after a reset; their use is not known
constexpr Ptr<Vec3> gate_course_vector{0x336094};       // 0 after a reset; its use is not known

/// 340 after a reset; use not known, as for all ten-fold values of the gates.
constexpr Array<f32, 10> gate_speeds{0x33264C};

// Clears the running values but keeps objects, models and paths, so the course can start afresh
// without loading. It reads course_type and uses_companion, which the set-ups therefore store
// beforehand. The two course counters are not cleared but taken back from their kept copies.
GUEST_FUNCTION(sub_0006C5E0, flight_course_reset);
void flight_course_reset() {
    constexpr Number gate_speed_at_start{0x204E88, 340};
    constexpr s32 restart_number = 100;
    std::ranges::fill(gate_speeds, f32{gate_speed_at_start});
    std::ranges::fill(gate_values_1, 0.0f);
    std::ranges::fill(gate_values_2, 0.0f);
    std::ranges::fill(gate_values_3, 0.0f);
    std::ranges::fill(gate_numbers, 0);
    for (const Ptr<f32> value : {gate_course_value_1, gate_course_value_2, gate_course_value_3, guide_path_parameter,
                                 guide_last_yaw, guide_last_bank, hero_path_parameter, gate_speed, guide_speed}) {
        *value = 0;
    }
    for (const Ptr<s32> value :
         {gate_course_number_2, guide_animation_phase, gate_course_number_1, placed_hoop_count, gate_course_number_3,
          gate_course_number_4, bonus_hit_count, dropped_hoop_count, flight_counter_1, flight_fade_runs}) {
        *value = 0;
    }
    std::ranges::fill(gate_course_numbers, 0);
    *guide_speed_blend = start_speed_blend;
    *next_placed_hoop = 1;
    *gate_course_vector = {};

    // The hoops are hidden but stay in the list, so they can be shown again. Entries whose object
    // the level lacks are passed over.
    if (*course_type != CourseType::chase) {
        for (const CourseEntry& hoop : course_hoops()) {
            if (hoop.object) {
                named_object_switch_off(hoop.object);
            }
        }
    }
    *course_counter_1 = *kept_course_counter_1;
    *course_counter_2 = *kept_course_counter_2;
    if (*uses_companion) {
        *flight_number_100 = restart_number;
    }
}

// Releases the models of whichever course was set up, since the pointers of the others are null.
// It must run before flight_course_free_swarm, because the swarm's models are listed in one of the
// blocks freed there.
void flight_course_release_models() {
    for (const Ptr<Ptr<MultiPartModel>> model :
         {guide_trick_model, guide_slow_model, guide_fourth_model, guide_fly_model, gate_guide_model}) {
        release(*model);
    }
    std::ranges::for_each(gate_models, release);
    // Goes through the whole array of 150 slots, though the gate course fills only the first 46.
    for (HeroModelSlot& slot : companion_models) {
        release(slot.model);
        slot.is_ready = false;
    }
    if (*swarm_objects) {
        std::ranges::for_each(items(*swarm_models, swarm_size), release);
    }
}

// Frees the memory alone: the members must have been switched off and their models released
// before, as the lists of both are lost here. Just swarm_objects is set to null; the other eight
// pointers keep old addresses until the next allocation and must not be read.
void flight_course_free_swarm() {
    if (!*swarm_objects) {
        return;
    }
    const Ptr<void> blocks[] = {*swarm_objects, *swarm_velocities,      *swarm_angles,
                                *swarm_models,  *swarm_animation_flags, *swarm_timers,
                                *swarm_modes,   *swarm_offsets,         *swarm_positions};
    std::ranges::for_each(blocks, heap_free);
    *swarm_objects = nullptr;
}

// The pointer is cleared after the detach, so calling this twice does no harm.
void flight_course_silence_guide() {
    if (*guide_sound) {
        object_sound_detach(*guide_sound);
        *guide_sound = nullptr;
    }
}

// Works from the globals alone and tests what it finds, so it does not need to be told which
// course ran.
GUEST_FUNCTION(sub_0006C370, flight_course_tear_down);
void flight_course_tear_down() {
    // The effect is found through the guide, so it must be stopped before switch_off clears that
    // pointer.
    if (*flight_guide && text_equals((*flight_guide)->name, gate_guide_name)) {
        command_effect_of(*flight_guide, gate_guide_effect_suffix, EffectCommand::stop);
    }
    flight_course_release_models();
    switch_off(*flight_guide);
    switch_off(*gate_course_prop);
    std::ranges::for_each(course_gates, switch_off);
    flight_course_stop();
    // Both marks are read here and cleared further down; clearing them earlier would leave the bar
    // on the screen.
    if (*course_type == CourseType::gates || *flight_shows_hud) {
        chase_bar_hide();
    }
    flight_course_silence_guide();
    *course_type = CourseType::none;
    *flight_shows_hud = 0;
    *uses_companion = 0;
    // The members are switched off while the block that lists them still exists, and then the
    // blocks are freed.
    if (*swarm_objects) {
        std::ranges::for_each(items(*swarm_objects, swarm_size), switch_off);
        flight_course_free_swarm();
    }
}

// Only drops pointers and switches nothing off, nor does it detach the sound. The guide, the gates
// and the models are not among them; the tear-down clears those.
void flight_course_forget_level() {
    *hero_trail = *guide_trail = nullptr;
    *flight_companion = nullptr;
    *hero_path = *guide_path = *hoop_path = *hero_track = nullptr;
    std::ranges::fill(flight_sounds, nullptr);
    *guide_sound = nullptr;
}

}  // namespace title
