// It hops about its home, from point to point of a circle. Once sent off it runs there along a path.
#include "title/creatures/hopper.h"

#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model_names.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/prop_object.h"
#include "title/effects/borrowed_effects.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/point_curve_advance.h"
#include "title/navigation/turn_and_run_segment.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

namespace {

// Drives the creature as a state machine whose data lives in its HopperBlock. hopper_create builds
// the block, hopper_update runs the current state through act, and put_in_place then carries the
// block's position and heading over to the scene frame. Idle and hopping alternate by random
// times, while hopper_start_run puts the creature on its path, from which it lands and goes idle
// again. A catch awards the prize, switches the object off and skips the rest of the frame.
constexpr u32 point_count = std::size(HopperBlock{}.hop_points);
constexpr Item prize = Item{16};

void play(Ptr<MultiPartModel> model, PlayMode mode, f32 blend = 0.2f) {
    constexpr f32 rate = 24;
    if (model) {
        multi_part_model_play_whole(model, mode, rate, blend);
    }
}

/// 2 to 4 seconds.
f32 random_time() {
    // A random value of 0.5 gives 3 seconds.
    return static_cast<f32>((random_f32() + 1) * 2);
}

// Called at creation and at the end of a run. The change between idle and hopping keeps the times
// drawn here.
void draw_times(HopperBlock& block) {
    block.idle_wait = random_time();
    // hopper_start_hop avoids the index stored here, so the next hop goes to one of the points 1
    // to 6.
    block.hop_point = 0;
    block.hopping_time = random_time();
}

// The states change position and heading in the block alone, so this has to run after them for the
// model to move.
void put_in_place(Ptr<ActorRecord> hopper, HopperBlock& block) {
    const Vec3& centre = hopper->volume.centre;
    Mat4 place = identity;
    actor_transform_build(place, {centre.x, 0, centre.z}, block.position, block.heading, &block.up);
    actor_ground_align(hopper, place, block.position);
    scene_frame_place(hopper->frame, place);
}

// Needs a run_path; both callers test for it first.
void run_along_path(HopperBlock& block) {
    constexpr f32 speed = 156;
    constexpr s32 steps = 5;
    Vec3 direction{};
    point_curve_advance(block.run_path, block.run_parameter, block.position, &direction, speed, steps);
    // The heading is an angle on the ground, so the slope of the path is taken out before the
    // direction is normalised.
    direction.y = 0;
    normalise(direction);
    block.heading = heading_of(direction);
}

}  // namespace

GUEST_FUNCTION(sub_00059FE0, hopper_create);
void hopper_create(Ptr<ActorRecord> hopper) {
    const auto block = heap_new<HopperBlock>();
    // Stored even if the allocation failed: a null controller makes the update, the run and the
    // destruction return at once.
    hopper->controller = block;
    if (!block) {
        return;
    }
    const Mat4 world = scene_frame_world(hopper->frame);
    block->position = transform(hopper->volume.centre, world);
    block->heading = heading_of(world.axis(2));
    block->up = {0, 1, 0};
    const Ptr<char> path_name = named_object_text(hopper, Text{0x2044A8, "run path"});
    if (const Ptr<TypePath> path = path_name && *path_name ? named_object_find_path(*root_object, path_name) : nullptr;
        path && path->path.point_count != 0) {
        block->run_path = Ptr<CurvePath>::of(path->path);
        // With a path, home is its last point, where a run ends. This must be set before the hop
        // points, which are laid out around position.
        block->position = path->path.points[path->path.point_count - 1].xyz();
    }
    // Without the property the radius is 0 and the seven points coincide.
    const f32 radius = named_object_number(hopper, hop_radius_property, 0);
    for (u32 i = 0; i < point_count; ++i) {
        constexpr Number hop_point_angle{0x204494, 0.8975979};  // radians between two of the seven hop points
        f32 sine, cosine;
        // With a radius of 100, point 0 lies 100 from home along x, and point 1 at about 62 along
        // x and 78 along z.
        math_sine_cosine(static_cast<f32>(i * hop_point_angle), sine, cosine);
        block->hop_points[i] = Vec3{radius * cosine, world.translation().y, radius * sine} + block->position;
    }
    block->state = HopperBlock::idle;
    draw_times(*block);
    block->idle_model = prop_object_load_model(hopper, stand_suffix);
    block->moving_model = prop_object_load_model(hopper, Text{0x204484, "hop"});
    play(block->idle_model, PlayMode::loop);
    hopper->flags |= NamedObject::no_focus_target;
}

GUEST_FUNCTION(sub_0005A9B0, hopper_destroy);
void hopper_destroy(Ptr<ActorRecord> hopper) {
    const auto block = hopper->controller.as<HopperBlock>();
    if (!block) {
        return;
    }
    multi_part_model_release(block->idle_model);
    multi_part_model_release(block->moving_model);
    // Cleared before the block is freed, so that the actor does not keep a pointer to released
    // memory.
    hopper->controller = nullptr;
    heap_free(block);
}

// Turning radius asked for in a hop. hop also measures its pace against it; the size of the circle
// of points comes from hop_radius_property instead.
constexpr Number hop_radius{0x1FBC88, 30};

GUEST_FUNCTION(sub_0005A270, hopper_start_hop);
void hopper_start_hop(Ptr<ActorRecord> hopper, HopperBlock& block) {
    u32 next = random_u32() % point_count;
    // A repeated draw moves on to the neighbour, and from 6 back to 0. A hop therefore has a new
    // goal, with that neighbour twice as likely as the other points.
    if (next == block.hop_point) {
        next = (next + 1) % point_count;
    }
    block.hop_point = static_cast<u8>(next);
    const Vec3 &from = block.position, &to = block.hop_points[next];
    const Vec3& forward = scene_frame_world(hopper->frame).axis(2);
    // The segment lies on the ground plane: it starts at the current position in the direction
    // that the model faces, and heights play no part.
    TurnAndRunRequest request{{from.x, from.z}, {to.x, to.z}, static_cast<f32>(hop_radius), {forward.x, forward.z}};
    turn_and_run_segment_build_fitted(block.hop, request);
    block.hop_progress = 0;
}

GUEST_FUNCTION(sub_00059EE0, hopper_start_run);
void hopper_start_run(Ptr<ActorRecord> hopper) {
    const auto block = hopper->controller.as<HopperBlock>();
    if (!block || !block->run_path) {
        return;
    }
    named_object_switch_on(hopper);
    // Makes hopper_update start the moving model, as the state is running by then.
    block->animation_is_started = false;
    block->run_parameter = 0;
    block->state = HopperBlock::running;
    run_along_path(*block);
    put_in_place(hopper, *block);
    // Being put at the start of the path is a jump, not a movement to blend from the last
    // placement.
    scene_frame_skip_blend(hopper->frame);
}

// What it does in a frame

namespace {

/// The hopper in this frame.
struct Hopper {
    Ptr<ActorRecord> actor;
    HopperBlock& block;

    // Follows whichever model was played last, so the queries for frame and end need not know the
    // state.
    Ptr<MultiPartModel> shown() const { return actor->models.last_played; }
    bool is_animated() const { return multi_part_model_is_playing(shown()) != PlayMode::stopped; }
    void rest() {
        play(block.idle_model, PlayMode::loop);
        block.state = HopperBlock::idle;
    }
};

/// Its feet are off the ground only in a part of the animation.
bool is_in_air(const Hopper& hopper) {
    constexpr f32 first_frame = 6;
    constexpr Number hop_last_frame{0x2044B4, 18};  // the hopper moves from frame 6 of its animation to this one
    const f64 frame = multi_part_model_get_frame(hopper.shown());
    return frame >= first_frame && frame <= hop_last_frame;
}

// Travel happens only in the airborne frames of the loop; in the others the hopper keeps its
// place, so its feet do not slide.
void hop(Hopper& hopper) {
    constexpr Number hop_pace{0x201230, 156};
    HopperBlock& block = hopper.block;
    if (is_in_air(hopper)) {
        const f64 rate = hop_radius / block.hop.radius;
        multi_part_model_set_rate(hopper.shown(), static_cast<f32>(rate));
        // Progress is a share of the segment's length. With a length of 312 and a rate of 1, the
        // pace of 156 needs two seconds in the air.
        block.hop_progress =
            static_cast<f32>(block.hop_progress + *frame_duration / block.hop.length * rate * hop_pace);
        // The new segment begins at the position of the last frame and is evaluated at progress 0
        // below, so the change causes no jump.
        if (block.hop_progress > 1) {
            hopper_start_hop(hopper.actor, block);
        }
        PoseFrame pose;
        turn_and_run_segment_evaluate(block.hop, block.hop_progress, pose);
        // The segment is flat: its y is the z of the world, and the height stays as it was.
        block.position = {pose.position.x, block.position.y, pose.position.y};
        block.heading = heading_of(pose.direction);
    }
    // Tested on the ground too. The hopper goes idle wherever it is, even between two points.
    if (block.state_time > block.hopping_time) {
        hopper.rest();
    }
}

bool hero_is_near(Ptr<ActorRecord> hopper) {
    constexpr Number reach_squared{0x204400, 2500};
    const Vec3 place = scene_frame_world(hopper->frame).translation();
    // Both sides are squares, so 2500 means a distance of 50.
    return reach_squared > distance_squared(place, hero_position());
}

/// Returns true when the hero has caught it.
bool present(Hopper& hopper) {
    enum Step : u8 { waiting = 0, starting = 1, repeating = 2, ending = 3 };
    constexpr f32 time_limit = 5;
    HopperBlock& block = hopper.block;
    const auto go_on = [&](Step next, Ptr<MultiPartModel> model, PlayMode mode) {
        play(model, mode);
        block.presentation_step = next;
    };
    switch (block.presentation_step) {
        case waiting:
            if (!hopper.is_animated()) {
                go_on(starting, block.presentation_start_model, PlayMode::once);
            }
            break;
        case starting:
            if (!hopper.is_animated()) {
                // Counts the time limit from the start of the loop. hopper_update clears this
                // clock at a change of state, not at a change of step.
                block.state_time = 0;
                go_on(repeating, block.presentation_model, PlayMode::loop);
            }
            break;
        case repeating:
            if (hero_is_near(hopper.actor)) {
                named_object_switch_off(hopper.actor);
                block.animation_is_started = false;
                item_award(prize);
                return true;
            }
            if (block.state_time > time_limit) {
                go_on(ending, block.presentation_end_model, PlayMode::once);
            }
            break;
        case ending:
            if (!hopper.is_animated()) {
                hopper.actor->flags &= static_cast<u8>(~NamedObject::no_focus_target);
                hopper.rest();
            }
            break;
    }
    return false;
}

void run(Hopper& hopper) {
    constexpr Number reach_squared{0x1FABBC, 0.05};
    HopperBlock& block = hopper.block;
    // The run, too, advances only in the airborne frames.
    if (!block.run_path || !is_in_air(hopper)) {
        return;
    }
    run_along_path(block);
    const Vec3& end = block.run_path->points[block.run_path->point_count - 1].xyz();
    // A squared distance again: 0.05 means about 0.22 from the last point.
    if (reach_squared > distance_squared(end, block.position)) {
        draw_times(block);
        block.state = HopperBlock::landing;
        // Must be read before the model is played again. The loop is swapped for a single play at
        // the same frame, so the movement goes on unbroken and then stops, which the landing state
        // waits for.
        const f64 frame = multi_part_model_get_frame(hopper.shown());
        play(block.moving_model, PlayMode::once);
        multi_part_model_set_frame(hopper.shown(), static_cast<f32>(frame));
    }
}

/// Returns true when the hero has caught it.
bool act(Hopper& hopper) {
    HopperBlock& block = hopper.block;
    switch (block.state) {
        case HopperBlock::idle:
            if (block.state_time > block.idle_wait) {
                hopper_start_hop(hopper.actor, block);
                play(block.moving_model, PlayMode::loop);
                block.state = HopperBlock::hopping;
            }
            break;
        case HopperBlock::hopping:
            hop(hopper);
            break;
        case HopperBlock::presenting:
            return present(hopper);
        case HopperBlock::running:
            run(hopper);
            break;
        case HopperBlock::landing:
            if (!hopper.is_animated()) {
                hopper.rest();
            }
            break;
    }
    return false;
}

/// Hoppers of one class are caught wherever the hero meets them.
void catch_at_once(Hopper& hopper) {
    const Ptr<ActorRecord> actor = hopper.actor;
    item_award(prize);
    hopper.block.animation_is_started = false;
    collect_effect_play(hopper.block.position);
    event_post(*hopper_caught_event, actor, 0);
    // The sound is a part of the hero, not of the hopper that is switched off below.
    if (const Ptr<NamedObject> sound = named_object_find_part(*hero_actor, Text{0x2044B8, "hop caught"})) {
        object_sound_attach(sound.as<ObjectSound>());
    }
    named_object_switch_off(actor);
}

}  // namespace

GUEST_FUNCTION(sub_0005A350, hopper_update);
void hopper_update(Ptr<ActorRecord> actor) {
    const auto block = actor->controller.as<HopperBlock>();
    if (!block) {
        return;
    }
    if (!block->animation_is_started) {
        // A change of state may play either model, so both have to be loaded. Until then nothing
        // runs, not even the state's clock.
        if (!multi_part_model_is_ready(block->idle_model) || !multi_part_model_is_ready(block->moving_model)) {
            return;
        }
        play(block->state == HopperBlock::running ? block->moving_model : block->idle_model, PlayMode::loop, 0);
        block->animation_is_started = true;
    }
    Hopper hopper{actor, *block};
    block->state_time += *frame_duration;
    const HopperBlock::State before = block->state;
    // A caught hopper has been switched off and needs no new placement.
    if (act(hopper)) {
        return;
    }
    // idle_wait, hopping_time and the limit in present are measured from the start of a state, so
    // the clock must begin again at 0.
    if (block->state != before) {
        block->state_time = 0;
    }
    if (actor->class_number == ObjectClass::easy_hopper && hero_is_near(actor)) {
        return catch_at_once(hopper);
    }
    put_in_place(actor, *block);
}

}  // namespace title
