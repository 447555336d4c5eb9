// What flies in the duel of beams: things that the opponent throws, and others that rise from their places by
// themselves. They fly straight to where the hero was, and break at what they meet.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/collision/oriented_box_overlap.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/maths/matrix_builders.h"
#include "title/objects/fade_list.h"
#include "title/obstacles/colliders.h"
#include "title/obstacles/flight_obstacle.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

using Hub = BeamOpponent;

void duel_missile_launch(DuelProp& slot, DuelProp::PartState state) {
    const Ptr<SceneFrame> frame = slot.missile->frame;
    const Vec3 from = scene_frame_world(frame).translation();
    Mat4 aimed = identity;
    mat4_set_look_at(aimed, from, actor_position(*hero_actor));
    mat4_orthonormalise(aimed);
    scene_frame_move(frame, aimed);
    slot.missile_state = state;
}

// How fast and how far it flies, only the game's own code knows.

namespace {

/// Returns true once the slot's clock has reached that many seconds.
bool has_passed(DuelProp& slot, f32 time) {
    slot.clock += *frame_duration;
    return slot.clock > time;
}

void appear_again(DuelProp& slot) {
    constexpr f32 rate = 1;
    const Ptr<SceneFrame> frame = slot.missile->frame;
    slot.missile_state = DuelProp::renewed;
    slot.clock = 0;
    scene_frame_move(frame, slot.missile_placement);
    scene_frame_skip_blend(frame);
    scene_frame_set_visible(frame, true);
    fade_list_fade_in_tree(frame, rate);
}

void rise(DuelProp& slot) {
    constexpr f32 height = 150, time = 1;
    const bool is_up = has_passed(slot, time);
    const Vec3& place = slot.missile_placement.translation();
    const f32 share = std::min(slot.clock / time, 1.0f);
    scene_frame_move(slot.missile->frame, place + Vec3{0, height * share, 0});
    if (is_up) {
        duel_missile_launch(slot, DuelProp::flying_by_itself);
    }
}

bool touch(Ptr<NamedObject> missile, Ptr<NamedObject> other) {
    const Mat4 between = scene_frame_world(other->frame) * rigid_inverse(scene_frame_world(missile->frame));
    return oriented_box_overlap_test(missile->half_extents, between, other->half_extents);
}

/// Tells what the missile meets on its next piece of way, and breaks that when it can.
bool meets_something(Hub& hub, const DuelProp& slot, const Vec3& from, const Vec3& to) {
    for (const DuelProp& other : hub.slots) {
        if (other.base && other.base != slot.base && !other.base_is_broken && touch(slot.missile, other.base)) {
            beam_opponent_break_base(other.base);
            return true;
        }
    }
    SegmentHit hit{};
    if (!flight_obstacle_find(slot.missile, from, to, hit)) {
        return false;
    }
    if (hit.object) {
        beam_opponent_break_base(hit.object);
    }
    return true;
}

void fly(Ptr<ActorRecord> opponent, Hub& hub, DuelProp& slot) {
    constexpr f32 speed = 500, range = 3000, hit_distance = 50;
    const Ptr<ActorRecord> hero = *hero_actor;
    const Mat4& world = scene_frame_world(slot.missile->frame);
    const Vec3 from = world.translation();
    const Vec3 to = from + world.axis(2) * static_cast<f32>(speed * *frame_duration);
    if (distance(actor_position(hero), to) < hit_distance) {
        hero->message = {.place = to, .source = opponent, .kind = ActorMessage::hit, .is_pending = true};
    } else if (!meets_something(hub, slot, from, to) && distance(slot.missile_placement.translation(), to) < range) {
        return scene_frame_move(slot.missile->frame, to);
    }
    beam_opponent_break_missile(slot.missile);
}

void update_slot(Ptr<ActorRecord> opponent, Ptr<Hub> hub, Ptr<DuelProp> slot) {
    constexpr f32 fade_time = 1;  // seconds
    switch (slot->missile_state) {
        case DuelProp::hidden:
            if (has_passed(*slot, slot->wait_time)) {
                appear_again(*slot);
            }
            return;
        case DuelProp::renewed:
            slot->missile_state = has_passed(*slot, fade_time) ? DuelProp::at_rest : DuelProp::renewed;
            return;
        case DuelProp::launch_is_asked:
            if (*game_clock >= slot->launch_time && !(hub->state == Hub::throwing && hub->slot == slot)) {
                slot->missile_state = DuelProp::rising;
            }
            return;
        case DuelProp::rising:
            return rise(*slot);
        case DuelProp::thrown:
        case DuelProp::flying_by_itself:
            return fly(opponent, *hub, *slot);
        default:
            return;
    }
}
GUEST_SUBSTITUTE(sub_000C03E0, update_slot);

}  // namespace

}  // namespace title
