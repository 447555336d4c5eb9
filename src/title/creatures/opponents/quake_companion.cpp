// The companion that the quake creature takes up and throws at the hero.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/opponents/quake_companion.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/actors/hero_request.h"
#include "title/collision/collision_geometry.h"
#include "title/creatures/opponents/quake_creature.h"
#include "title/creatures/opponents/quake_creature_targets.h"
#include "title/input/pad_feedback.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/obstacles/flight_obstacle.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"

namespace title {

using Companion = QuakeSubRecord;

GUEST_FUNCTION(sub_000BDC20, quake_companion_update_flight);
// Does nothing while no companion is published or while its state is anything but flying. The
// carrier and flag handed on are those that quake_companion_take_up stored, so that must have run
// before a throw.
void quake_companion_update_flight() {
    const Ptr<Companion> companion = *carried_companion;
    if (companion && companion->state == Companion::flying) {
        quake_companion_update(companion->carrier, companion, companion->flag);
    }
}

GUEST_FUNCTION(sub_000BD420, quake_companion_publish);
void quake_companion_publish(Ptr<Companion> companion) {
    *carried_companion = companion;
}

GUEST_FUNCTION(sub_000BD430, quake_companion_take_up);
// Keeps the address of the caller's byte, not its value, so the record holding the flag has to
// outlive the companion's use of it. The state is set even when there is no object; update then
// returns before looking at it.
void quake_companion_take_up(Ptr<ActorRecord> carrier, Ptr<Companion> companion, u8& flag) {
    companion->state = Companion::taken_up;
    companion->carrier = carrier;
    companion->flag = Ptr<u8>::of(flag);
    if (companion->companion) {
        multi_part_def_keep_visible(companion->companion->models, false);
    }
}

GUEST_FUNCTION(sub_000BD400, quake_companion_reset_throw);
// The old direction may stay, because fly has begin_throw overwrite it while has_begun is false.
// Were has_begun left set, the next throw would go the way of the last one.
void quake_companion_reset_throw(QuakeThrow& flight) {
    constexpr Number first_speed_factor{0x1FAC3C, 1.5};
    flight.has_begun = false;
    flight.speed_factor = first_speed_factor;
}

namespace {

void play_queued_animation(Ptr<NamedObject> object) {
    multi_part_def_swap_and_play(object->models, PlayMode::once, 1, 1, 30, 0);
}

/// Its middle lies in the hand.
void place_in_hand(Ptr<ActorRecord> carrier, Ptr<Companion> companion) {
    const Ptr<NamedObject> object = companion->companion;
    Mat4 hand;
    pose_object_get_node_matrix(carrier->models.pose, static_cast<s32>(companion->carrier_node), hand);
    // The node's matrix is relative to the carrier's model; multiplying by his frame's world
    // matrix brings it into the world.
    hand = hand * scene_frame_world(carrier->frame);
    // The object's origin is moved back by its turned centre. With an unturned hand at {100, 50,
    // 0} and a centre of {0, 10, 0}, the origin goes to {100, 40, 0} and the middle lies at the
    // hand.
    hand.translation() -= rotate(object->centre, hand);
    scene_frame_place(object->frame, hand);
    // Only the first placement is a jump from wherever the object was before, so only that one
    // skips the blend. Later ones, in state carried, follow the hand.
    if (companion->state == Companion::taken_up) {
        scene_frame_skip_blend(object->frame);
    }
}
GUEST_SUBSTITUTE(sub_000BD460, place_in_hand);

void take_up(Ptr<ActorRecord> carrier, Companion& companion) {
    const Ptr<NamedObject> object = companion.companion;
    scene_frame_change_parent(object->frame, scene_frame_parent(carrier->frame));
    scene_frame_set_visible(object->frame, true);
    // While the carrier is hidden the state stays taken_up, so each update tries again until he
    // shows.
    if (!named_object_is_hidden(carrier)) {
        play_queued_animation(object);
        quake_companion_place_in_hand(carrier, Ptr<Companion>::of(companion));
        // Must come after the placement, which skips the blend only while it still sees taken_up.
        companion.state = Companion::carried;
    }
}

/// It leaves the hand towards the hero, never quite straight, and belongs to his room from then on.
void begin_throw(Companion& companion, const Vec3& from, const Vec3& hero) {
    constexpr f64 spread = 0.05;  // of the direction, to each side
    // The difference of two random numbers favours small values: 0.9 and 0.3 give 0.6 * 0.05 =
    // 0.03.
    const auto stray = [] { return (random_f32() - random_f32()) * spread; };
    const f64 aside = stray(), ahead = stray();
    // The inner normalising makes the stray independent of the distance to the hero. The outer one
    // restores length 1, so that the step in fly is the true speed.
    companion.flight.direction = normalised(normalised(hero - from) + Vec3{aside, 0, ahead});
    companion.flight.has_begun = true;
    scene_frame_change_parent(companion.companion->frame, scene_frame_parent((*hero_actor)->frame));
}

/// It turns over in the air, around its middle.
void tumble(const Companion& companion, Mat4& place) {
    constexpr f32 turn_speed = 8;  // radians a second
    const Vec3& way = companion.flight.direction;
    // Level and at right angles to the way: a flight along {0, 0, 1} turns around {1, 0, 0}.
    const Vec3 axis = normalised(Vec3{way.z, 0, -way.x});
    const Vec3 middle = transform(companion.companion->centre, place);
    collision_geometry_turn_matrix(place, {axis.x, axis.y, axis.z, turn_speed * *frame_duration}, &middle);
}

void fly(Companion& companion) {
    constexpr f32 speed = 600;  // units a second, before the factor
    constexpr Number damage{0x1FABBC, 0.05};
    const Ptr<SceneFrame> frame = companion.companion->frame;
    // A copy, taken before begin_throw changes the frame's parent, so the flight starts from where
    // the hand held it.
    Mat4 place = scene_frame_world(frame);
    const Vec3 from = place.translation();
    Vec3 hero{};
    hero_bearing_point(hero);
    if (!companion.flight.has_begun) {
        begin_throw(companion, from, hero);
    }
    // At the factor 1.5 and a frame of 1/30 second, this is 600 * 1.5 / 30 = 30 units.
    const f32 step = static_cast<f32>(speed * companion.flight.speed_factor * *frame_duration);
    // The direction is fixed at the start of the throw, so a hero who moves away can be missed.
    Vec3 to = from + companion.flight.direction * step;

    SegmentHit hit{};
    // The carrier is left out because the throw starts in his hand. A hit without an object still
    // stops the flight, as null differs from the carrier.
    if (flight_obstacle_find(companion.companion, from, to, hit) && hit.object != companion.carrier) {
        to = hit.point;
        // Holds for whatever was met; the hero's case below replaces it with striking. Either way
        // quake_companion_update_flight stops serving the companion, and the remaining states need
        // a direct call of quake_companion_update.
        companion.state = Companion::dropped;
        if (hit.object == *hero_actor) {
            *companion_hit_place = hit.point;
            hero_request_hit(hero, companion.companion, damage);
            pad_rumble(1, 0.5f);
            companion.state = Companion::striking;
        }
    }
    place.translation() = to;
    // Comes after the translation is set, since the middle to turn around is worked out from the
    // new place. The turn may shift the origin as well.
    tumble(companion, place);
    scene_frame_move(frame, place);
}

void update(Ptr<ActorRecord> carrier, Ptr<Companion> companion, Ptr<u8>) {
    const Ptr<NamedObject> object = companion->companion;
    if (!object || !object->frame) {
        return;
    }
    // After a hit the states run striking, dropped, gone, one for each update; after a miss they
    // start at dropped. The carried state lasts until it is changed from outside this switch.
    switch (companion->state) {
        case Companion::lying:
            return scene_frame_set_visible(object->frame, true);
        case Companion::striking:
            play_queued_animation(object);
            event_post(*hit_event, object, 0);
            // Leaving the state at once makes the hit event go out a single time; the object is
            // hidden one update later.
            companion->state = Companion::dropped;
            return;
        case Companion::dropped:
            named_object_hide(object);
            companion->state = Companion::gone;
            return;
        case Companion::flying:
            return fly(*companion);
        case Companion::taken_up:
            return take_up(carrier, *companion);
        case Companion::carried:
            return quake_companion_place_in_hand(carrier, companion);
        case Companion::gone:
            return;
    }
}
GUEST_SUBSTITUTE(sub_000BD5F0, update);

void restart_with_companion(Ptr<ActorRecord> creature, QuakeCreatureRecord& record) {
    constexpr Number away_limit{0x1FBC88, 30};
    record.away_time = 0;
    record.away_limit = away_limit;
    record.is_curious = true;
    record.is_at_station = false;
    record.ring_has_hit_hero = false;

    // The companion's state lies inside the creature's record, so the published pointer is good
    // only as long as that record.
    const auto companion = Ptr<Companion>::of(record.companion_state);
    quake_companion_take_up(creature, companion, record.companion_flag);
    quake_companion_reset_throw(companion->flight);
    quake_companion_publish(companion);
    if (const Ptr<NamedObject> object = companion->companion) {
        play_queued_animation(object);
        // Stays out of sight until take_up shows it again, once an update runs with the state
        // taken_up.
        scene_frame_set_visible(object->frame, false);
    }
    record.stamp_time = 0;
    quake_creature_draw_wait(Ptr<QuakeCreatureRecord>::of(record));
    scene_frame_set_visible(creature->frame, true);
}

}  // namespace

GUEST_FUNCTION(sub_000BA5F0, quake_creature_restart);
void quake_creature_restart() {
    constexpr f32 first_pause = 2;  // seconds
    const bool has_companion = *current_level == Level::night_2;
    const Ptr<char> name = has_companion ? carrying_quake_creature_name : quake_creature_name;
    const auto creature = named_object_find(name).as<ActorRecord>();
    const auto record = creature ? creature->controller.as<QuakeCreatureRecord>() : nullptr;
    // Without a creature of that name, or without his controller, nothing at all is changed.
    if (!record) {
        return;
    }
    if (has_companion) {
        restart_with_companion(creature, *record);
    } else {
        *quake_is_on = false;
        *quake_pause = first_pause;
        *quake_pause_time = 0;
        record->settle_time = 0;
    }
    record->mode = QuakeCreatureRecord::calm;
    record->unknown_756 = quake_start_value_756;
    record->is_dismissed = false;
    quake_creature_set_pace(*record);
}

}  // namespace title
