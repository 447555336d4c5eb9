// Creates the hero's private record for a level and measures how far his animations carry him.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/controller_setup.h"

#include <algorithm>
#include <cmath>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/characters/patrols/patrol_music.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/controller.h"
#include "title/hero/hold.h"
#include "title/hero/part_table.h"
#include "title/hero/touching/contact_registry.h"
#include "title/hero/update.h"
#include "title/hero/walking/airborne.h"
#include "title/hero/walking/placement.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_block.h"
#include "title/rooms/entity_volumes.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/scene/typed_object.h"
#include "title/sound/object_sound.h"
#include "title/special_levels/sinking_part.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Builds the hero's controller for a level and turns his animations into numbers that movement
// code can use. create_controller clears the module's shared state, allocates the record, loads
// the models and then poses the hero at chosen frames, reading where nodes of his model come to
// lie and storing places or differences between them. Order matters: models must be loaded before
// measuring, and measure_ledges finds the hand nodes that later measurements read. Afterwards he
// is put back into his standing loop, and the record is linked to parts, effects and properties of
// the level's objects.
constexpr u32 end = last_animation_frame;

/// A moment of one of the hero's animations.
struct Pose {
    HeroModel model;
    u32 frame;
};
// The common starting pose: offsets measured from here tell how far a move carries his root away
// from where he stood.
constexpr Pose standing{HeroModel::standing, 0};

/// Poses the hero and tells where nodes of his model are then.
class Measurement {
  public:
    explicit Measurement(Ptr<ActorRecord> hero) : hero_(hero) {}

    // Passing the same frame as start and end holds the animation at that one moment, so the node
    // is read in exactly this pose. The hero really is posed, despite the const, and stays so
    // until something else is played.
    Vec3 node(Pose pose, s32 node) const {
        multi_part_model_play(hero_models[pose.model].model, PlayMode::once, pose.frame, pose.frame, 0, 0);
        return hero_node_place(hero_, node);
    }
    Vec3 root(Pose pose) const { return node(pose, 0); }
    /// How far his root is from one pose to the other; nowhere when the level does not need one of them.
    Vec3 way(Pose from, Pose to) const {
        // Tested before any posing, because node itself plays the model without looking whether it
        // is there.
        if (!hero_models[from.model].model || !hero_models[to.model].model) {
            return {};
        }
        // Both poses use the same hero, so the first place is kept before the second pose replaces
        // it. The result is target minus start: from z 2 to z 5 gives +3, and swapping the poses
        // flips the sign.
        const Vec3 start = root(from);
        return root(to) - start;
    }
    // How far the animation itself moves his root, from its frame 0 to its end, whatever pose he
    // had before.
    Vec3 way(HeroModel model) const { return way({model, 0}, {model, end}); }

    s32 find_node(Ptr<char> name) const { return pose_object_find_node(hero_->models.pose, name); }
    f32 property(Ptr<char> name) const { return named_object_number(hero_, name, 0); }

  private:
    Ptr<ActorRecord> hero_;
};

// Guards measure_pushing_and_riding, which also poses models through node and root, where no test
// for a missing model is made. On the two levels named here the fields it fills, standing_root
// among them, are not written by these measurements.
bool has_all_moves() {
    return *current_level != Level::night_0 && *current_level != Level::day_1;
}

// Has to run before measure_steps and measure_pushing_and_riding, since both read hand_nodes[0],
// which is set here.
void measure_ledges(const Measurement& measure, HeroController& controller) {
    constexpr Text mount_touch_property{0x205E30, "touch frame"};  // animation frame in which his hand touches a ledge
    // Properties are floating-point numbers; the cast drops the fraction, so 12.7 means frame 12.
    const u32 touch_frame = static_cast<u32>(measure.property(mount_touch_property));
    controller.hand_nodes[0] = measure.find_node(carry_node_name);
    controller.hand_nodes[1] = measure.find_node(Text{0x205E10, "second hand"});
    controller.mount_distances[0] = measure.property(Text{0x205E58, "ledge distance 1"});
    controller.mount_distances[1] = measure.property(Text{0x205E44, "ledge distance 2"});
    // Relies on the two mounting models following each other in HeroModel, beginning with
    // mounting_low_ledge.
    for (u32 i = 0; i < 2; ++i) {
        const auto mount = HeroModel(HeroModel::mounting_low_ledge + i);
        controller.mount_models[i] = mount;
        controller.mount_offsets[i] = measure.way(standing, {mount, end});
        // A place and not a difference: where the first hand is at the moment of touching. The
        // first hand serves for both ledges.
        controller.mount_hand_offsets[i] = measure.node({mount, touch_frame}, controller.hand_nodes[0]);
        // Here the index chooses the hand, not the ledge: both hands are read in the same hanging
        // pose.
        controller.hand_grips[i] = measure.node({HeroModel::hanging, 0}, controller.hand_nodes[i]);
    }
    controller.hanging_root = measure.root({HeroModel::hanging, 0});
    // Measured backwards compared with its neighbours, from the end of the climb to the standing
    // pose. If the climb ends with his root at y 1.5 and he stands with it at 1.0, this holds -0.5
    // for y.
    controller.climb_up_offset = measure.way({HeroModel::climbing_up, end}, standing);
    controller.drop_offset = measure.way(standing, {HeroModel::dropping, end});
    // Ends in the same pose as drop_offset but begins where he hangs, so the two differ by the way
    // from the standing root to the hanging one.
    controller.drop_probe_offset = measure.way({HeroModel::hanging, 0}, {HeroModel::dropping, end});
}

void measure_jumps(const Measurement& measure, HeroController& controller) {
    // The second gap jump is measured from the first_frame that the model table gives for
    // standing, the first one from frame 0.
    const Pose before_second{HeroModel::standing, hero_models[HeroModel::standing].first_frame};
    const Pose before[] = {standing, before_second};
    for (u32 i = 0; i < 2; ++i) {
        const auto jump = HeroModel(HeroModel::crossing + i);
        controller.gap_jump_models[i] = jump;
        controller.gap_jump_offsets[i] = measure.way(before[i], {jump, end});
        // First and last frames lie in pairs: the first jump uses entries 0 and 1, the second 2
        // and 3.
        controller.gap_jump_frames[2 * i] = hero_models[jump].first_frame;
        controller.gap_jump_frames[2 * i + 1] = hero_models[jump].last_frame;
    }
    // jump_offset includes the change from the standing pose into the jump; jump_rise below covers
    // the animation alone.
    controller.jump_offset = measure.way(standing, {HeroModel::jumping_off, end});
    controller.jump_rise = measure.way(HeroModel::jumping_off);
    // Keeps the direction without the length: a rise of (0, 3, 4) has length 5 and gives (0, 0.6,
    // 0.8).
    controller.jump_direction = normalised(controller.jump_rise);
}

void measure_steps(const Measurement& measure, HeroController& controller) {
    constexpr Text peek_node_name{0x205598, "eye"};       // node of the hero's model
    constexpr Text standing_node_name{0x205E08, "belt"};  // node of the hero's model
    controller.wall_step_offsets[0] = measure.way(HeroModel::wall_step);
    controller.wall_step_offsets[1] = measure.way(HeroModel::second_wall_step);
    controller.peek_place = measure.node({HeroModel::second_peeking, end}, measure.find_node(peek_node_name));
    controller.standing_node_place = measure.node(standing, measure.find_node(standing_node_name));
    controller.shock_offset = measure.way(HeroModel::shocked);
    // Relies on four dodge models standing in a row in HeroModel from first_dodge on; their order
    // there is also the order of both arrays.
    for (u32 i = 0; i < 4; ++i) {
        const auto move = HeroModel(HeroModel::first_dodge + i);
        controller.dodge_models[i] = move;
        controller.dodge_offsets[i] = measure.way(standing, {move, end});
    }
    // node does not test the model, so this must; without the model reward_node_place is left
    // unwritten here.
    if (hero_models[HeroModel::sliding_object].model) {
        constexpr u32 touch_frame = 20;
        controller.reward_node_place = measure.node({HeroModel::sliding_object, touch_frame}, controller.hand_nodes[0]);
    }
}

/// The level's data tell how far a whole cycle of each walk leads; the hero needs the way of one frame.
void measure_strides(const Measurement& measure, HeroController& controller) {
    // A cycle of 60 units whose last frame is 30 gives 2 units a frame. A last frame of 0 gives a
    // stride of 0 instead of a division by zero.
    const auto stride = [&](HeroModel model, Ptr<char> name) {
        const u8 last_frame = hero_models[model].last_frame;
        return last_frame ? measure.property(name) / last_frame : 0;
    };
    controller.stance_strides[0] = stride(HeroModel::stepping_forward, Text{0x205D8C, "aim stride 1"});
    controller.stance_strides[1] = stride(HeroModel::stepping_back, Text{0x205D74, "aim stride 2"});
    controller.stance_strides[2] = stride(HeroModel::stepping_left, Text{0x205D6C, "aim 3"});
    // The index runs against the gait numbers: gait 3, running, comes first and gait 1, the slow
    // walk, last.
    controller.gait_strides[0] = stride(HeroModel::running, run_stride_property);
    controller.gait_strides[1] = stride(HeroModel::walking, Text{0x205D64, "pace 2"});
    controller.gait_strides[2] = stride(HeroModel::walking_slowly, Text{0x205D58, "stride 1"});

    // Frames and thresholds are taken as the level gives them, not divided by a cycle's length.
    controller.stop_frames[0] = measure.property(Text{0x205E8C, "stop frame 1"});
    controller.stop_frames[1] = measure.property(Text{0x205E7C, "stop frame 2"});
    controller.stop_frames[2] = measure.property(Text{0x205E6C, "stop frame 3"});
    // Index 0 holds where gait 2 begins and index 1 where gait 3 begins; gait 1 needs no entry,
    // being what lies below.
    controller.gait_thresholds[0] = measure.property(Text{0x205C1C, "gait 2 from"});
    controller.gait_thresholds[1] = measure.property(Text{0x205C08, "gait 3 from"});
}

/// Two levels do without pushing and riding.
void measure_pushing_and_riding(const Measurement& measure, HeroController& controller) {
    // Only the size of the movement along z is kept, so a pull of -0.8 is stored as 0.8 and users
    // must supply the direction. Sideways and vertical movement is dropped.
    controller.push_step = std::fabs(measure.way(HeroModel::push).z);
    controller.pull_step = std::fabs(measure.way(HeroModel::pull).z);
    controller.grip_place = measure.node({HeroModel::gripping, end}, controller.hand_nodes[0]);

    const Pose turn_start{HeroModel::riding, 0};
    // Runs from the end of the riding animation back to its start, so its sign is opposite to the
    // movement the animation shows.
    controller.course_turn_offset = measure.way({HeroModel::riding, end}, turn_start);
    controller.course_turn_start = measure.way(standing, turn_start);
    controller.standing_root = measure.root(standing);
    controller.course_turn_root = measure.root(turn_start);
    // Only the height counts here, again without its sign.
    controller.course_step_height = std::fabs(measure.way(HeroModel::ride_step).y);
    controller.course_exit_offset = measure.way(HeroModel::ride_end);
    controller.course_mount_offset = measure.way(HeroModel::ride_start);
}

// Passes null through, so the result of a search can be handed in directly and the caller tests
// once.
Ptr<SceneFrame> frame_of(Ptr<NamedObject> object) {
    return object ? object->frame : nullptr;
}

/// What the hero throws hangs on one of his model's nodes, whose number the part keeps in place of a behaviour.
void link_thrown_things(Ptr<ActorRecord> hero, HeroController& controller) {
    constexpr Text follower_suffix{0x2059E4, "prize 6"};
    controller.thrown.object = named_object_find_part(hero, Text{0x205D4C, "thrown"});
    controller.thrown.is_flying = false;
    // Without such a part in the level, neither of the two hand_node fields is written here.
    if (controller.thrown.object) {
        // The cast keeps the low byte of the state; the same node number then serves the
        // follower's throw too.
        controller.thrown.hand_node = static_cast<u8>(controller.thrown.object->behaviour_state);
        controller.follower_throw.hand_node = controller.thrown.hand_node;
        named_object_switch_off(controller.thrown.object);
    }
    *hero_follower = named_object_find_part(hero, follower_suffix);
}

void link_parts(Ptr<ActorRecord> hero, HeroController& controller) {
    constexpr Text lift_sound_suffix{0x205CE0, "gear 5"}, casting_part_name{0x1FADA0, "worn1"};
    controller.casting_part = scene_frame_find(hero->frame, casting_part_name, 0);
    // Searched among the named objects at large, unlike the neighbours found as parts of the hero.
    controller.charge_object = named_object_find(charge_effect_name);
    controller.first_worn_object = named_object_find_part(hero, Text{0x205CF0, "gear 4"});
    controller.lift_sound = named_object_find_part(hero, lift_sound_suffix).as<ObjectSound>();
    // The same name as that of the first hand node in measure_ledges, here used to find an object
    // instead of a node number.
    controller.hand_object = named_object_find_part(hero, carry_node_name);
    controller.shock_effect = frame_of(named_object_find(Text{0x205CC8, "shock effect"})).as<EffectObject>();
    constexpr Ptr<char> swinging[] = {Text{0x205C74, "swing 1"}, Text{0x205C68, "swing 2"}, Text{0x205C5C, "swing 3"},
                                      Text{0x205C50, "swing 4"}};
    // Node numbers are written in the order of the names, so swing_nodes needs room for four and
    // its index follows this list.
    std::ranges::transform(swinging, controller.swing_nodes,
                           [&](Ptr<char> name) { return pose_object_find_node(hero->models.pose, name); });
}

void link_properties(Ptr<ActorRecord> hero, HeroController& controller) {
    // Yields a pointer to the property's value, not a copy, so writing through it changes the
    // property of the hero himself.
    const auto property = [&](Ptr<char> name) { return named_object_get_property(hero, name).as<f32>(); };
    controller.second_vessel_fill = property(Text{0x200FD8, "fill 26"});
    controller.first_vessel_fill = property(Text{0x200FC8, "fill 21"});
    // The property may be missing, hence the test; otherwise it takes over the fill kept in the
    // player's progress.
    if (controller.second_vessel_fill) {
        *controller.second_vessel_fill = player_progress->second_vessel_fill;
    }
    if (controller.first_vessel_fill) {
        *controller.first_vessel_fill = player_progress->first_vessel_fill;
    }
    // Both stay pointers, so later reads see the current value, whereas the three numbers below
    // are read once, at creation.
    controller.charge_gate = property(Text{0x205CA8, "may charge"});
    controller.cast_spell = property(Text{0x205C98, "cast spell"});

    *steepest_ground = named_object_number(hero, Text{0x205C8C, "slope"}, 0);
    *safe_fall = named_object_number(hero, Text{0x205C80, "safe fall"}, 0);
    *particle_vent_damage = named_object_number(hero, Text{0x205C40, "hit damage"}, 0);
}

/// A barrier of the level that is open until the hero carries something.
Ptr<EntityVolume> create_barrier(Ptr<char> room_name, Ptr<char> volume_name) {
    const Ptr<RoomRecord> room = room_find_by_name(room_name);
    const Ptr<VolumeDef> definition = named_object_find_volume(*root_object, volume_name);
    // Needs both the room and the volume; if either is not found there is no barrier, and the
    // caller stores null.
    const Ptr<EntityVolume> barrier = room && definition ? entity_volume_create(definition, room) : nullptr;
    // Tested again because the creation itself may also yield null.
    if (barrier) {
        barrier->is_enabled = false;
    }
    return barrier;
}

// The pointers outlive a level, so they are cleared first; otherwise a level without barriers
// would keep those of the one before.
void create_barriers() {
    *first_carry_barrier = nullptr;
    *second_carry_barrier = nullptr;
    *ferry_carry_barrier = nullptr;
    if (*current_level == Level::cutting_lesson) {
        *first_carry_barrier = create_barrier(sinking_level_room_f_name, Text{0x205BD8, "barrier 1"});
        *second_carry_barrier = create_barrier(sinking_level_room_f_name, Text{0x205BC0, "barrier 2"});
    } else if (*current_level == Level::light_lesson) {
        *ferry_carry_barrier = create_barrier(Text{0x205BB8, "slope3"}, Text{0x205BA8, "barrier 3"});
    }
}

// Runs before the controller is allocated, so this shared state belongs to the new hero even when
// the allocation fails.
void reset_module(Ptr<ActorRecord> hero) {
    constexpr Number usual_step_share{0x205464, 0.15};
    *hold_is_requested = false;
    *kept_model = nullptr;
    hero_part_table_load();
    std::ranges::fill(touching_objects, nullptr);
    *drain_time = -1;
    hero_support_forget();
    *step_share = static_cast<f32>(usual_step_share);
    hero_animations_clear();
    *held_hero = hero;
}

void load_models(Ptr<ActorRecord> hero) {
    // Every bit except bit 2, which is the value 4.
    constexpr u32 all_but_flight = ~4u;
    hero_animations_select(hero, all_but_flight);
    // Waits with all bits set, because the measurements that follow pose these models at once.
    hero_animations_wait(~0u);
}

}  // namespace

static void create_controller(Ptr<ActorRecord> hero) {
    constexpr Text guarded_room_name{0x205D28, "frame"};
    reset_module(hero);
    const auto controller = heap_allocate(sizeof(HeroController)).as<HeroController>();
    // Stored before the test, so after a failed allocation the hero's controller is null and not a
    // leftover pointer.
    hero->controller = controller;
    if (!controller) {
        return;
    }
    load_models(hero);
    // Passes the first entry of cast_animations; three entries in a row are filled from there.
    hero_controller_create_animations(hero, Ptr<AnimationRange>::of(controller->cast_animations[0]));

    if (const Ptr<SceneFrame> effect = frame_of(named_object_find(Text{0x1FAD5C, "worn 2"}))) {
        effect_object_command(effect.as<EffectObject>(), EffectCommand::start, 1);
    }
    const Measurement measure(hero);
    measure_ledges(measure, *controller);
    measure_jumps(measure, *controller);
    measure_steps(measure, *controller);
    measure_strides(measure, *controller);
    if (has_all_moves()) {
        measure_pushing_and_riding(measure, *controller);
    }
    // Measuring left him in the last pose that was read, so he is returned to standing only once
    // all measurements are done.
    hero_play(HeroModel::standing, PlayMode::loop, 0);

    link_thrown_things(hero, *controller);
    link_parts(hero, *controller);
    link_properties(hero, *controller);
    controller->state = HeroState::start_on_foot;

    *deadly_ground = room_table_find_instance(Text{0x205BFC, "lava"});
    *no_hanging_room = room_find_by_name(Text{0x205BF0, "smooth"});
    *guarded_room = room_find_by_name(guarded_room_name);
    *first_spell_gate = nullptr;
    progress_block_refresh_spell_props();
    progress_block_refresh_spell_parts();
    patrol_music_reset();
    create_barriers();
}
// The address is the one that the header gives for hero_controller_create.
GUEST_SUBSTITUTE(sub_0008A410, create_controller);

constexpr Ptr<f32> body_width_unit{0x33E180};  // half width of the hero's body when he stands

/// Notes how large he is and how falls hurt him, unless the game's own create_controller has done so.
static void measure_body(Ptr<ActorRecord> hero) {
    const Vec3& size = hero->volume.half_extents;
    // The first of each pair is a reference, so the loop writes the shared word itself. The size
    // along x goes into two words.
    const std::pair<f32&, f32> measures[] = {
        {upright_half_extents->x, size.x},
        {upright_half_extents->y, size.y},
        {upright_half_extents->z, size.z},
        {*body_width_unit, size.x},
        {*body_depth_unit, size.z},
        {*landing_damage_factor, named_object_number(hero, Text{0x205C30, "fall damage"}, 0)},
    };
    // Starts as zeros and persists between calls, which lets the next call recognise a value that
    // was written by this one.
    static f32 last[std::size(measures)];  // of the hero before, who may have had others
    for (u32 i = 0; i < std::size(measures); ++i) {
        const auto& [word, measure] = measures[i];
        // Zero means nobody has set the word; equal to last means it still holds the former hero's
        // measure. With a width of 0.4 and then 0.5, the word goes from 0 to 0.4 to 0.5. Had it
        // been set to 0.45 in between, it would stay. Comparing floats exactly works because the
        // values are copied, not recalculated.
        if (word == 0 || word == last[i]) {
            word = measure;
        }
        last[i] = measure;
    }
}

GUEST_FUNCTION(sub_0008A290, hero_controller_create_animations);
void hero_controller_create_animations(Ptr<ActorRecord> hero, Ptr<AnimationRange> entries) {
    constexpr Ptr<char> names[] = {Text{0x205BA0, "cast"}, Text{0x205B8C, "cast aim"}, Text{0x205B7C, "cast after"}};

    measure_body(hero);
    // The prefix is shared state that applies to file names until changed, so it is set back after
    // the loop.
    file_path_set_prefix(animation_folder);
    for (AnimationRange& entry : items(entries, std::size(names))) {
        constexpr Text cast_animation_format{0x205B70, "hero%s.anm"};  // of file names
        // The entry's position in the array selects its name, and the guest address of that text
        // is what the format takes: the name cast becomes herocast.anm.
        const u32 name[] = {names[&entry - entries.get()].address};
        const GuestText file(format_text(cast_animation_format, Arguments{name}));
        entry.animation = pose_animation_create(hero->models.pose, file, ModelLoading::now);
        entry.first_frame = 0;
        // One less than the reported last frame: 30 is stored as 29.
        entry.last_frame = static_cast<u16>(anim_play_last_frame(entry.animation) - 1);
    }
    file_path_set_prefix(empty_text);
}

}  // namespace title
