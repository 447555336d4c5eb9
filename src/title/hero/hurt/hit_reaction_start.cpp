// Takes health and beans from a hero who was hit and chooses how he reacts.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/hurt/hit_reaction_start.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/collision/collision_query.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/creatures/opponents/quake_companion.h"
#include "title/creatures/opponents/staged_encounter.h"
#include "title/creatures/spilled_pickups.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/effects/screen/screen_tint.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/hit_reaction.h"
#include "title/hero/update.h"
#include "title/hero/walking/airborne.h"
#include "title/hud/bean_counter.h"
#include "title/hud/context_action.h"
#include "title/maths/axis_rotation.h"
#include "title/maths/random_numbers.h"
#include "title/maths/scalar_math.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/obstacles/colliders.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/value_reading.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Hit = HeroHitState;

/// The class of who hit the hero.
ObjectClass class_of(Ptr<ActorRecord> source) {
    // Without a source the class is the zero value, the same as that of a source of class 0.
    // Callers that must tell the two apart test the pointer as well.
    return source ? source->class_number : ObjectClass{};
}

// Only the effect type of the message decides, so this also holds for a hit without a source.
bool is_hit_by_beam(Hero hero) {
    return hero->message.effect_type == *pulsing_wedges_node_type;
}

/// One to five beans jump out of the hero's pockets, as far as he has them.
void lose_beans(Hero hero) {
    // The draw gives 1 to 5, and the count he owns caps it: a draw of 5 with 3 beans loses 3, so
    // the subtraction below cannot take more than he has. With no beans the count is 0 and nothing
    // bursts out.
    const s16 count = std::min<s16>(random_u32() % 5 + 1, player_progress->bean_count);
    Mat4 place = scene_frame_world(hero->frame);
    place.translation().y += hero->volume.half_extents.y;
    player_progress->bean_count -= count;
    bean_counter_refresh_with_new_kind();
    *bean_kind = 0;
    if (count > 0) {
        spilled_pickups_burst_out(scene_frame_parent(hero->frame), place, count, false);
    }
}

/// A poisonous source also makes his health fall for a while.
void drain(Ptr<ActorRecord> source) {
    constexpr Text poisonous_source_name{0x1FAE8C, "stinger"};
    constexpr Number time{0x200FB4, 7};
    constexpr f32 tint = 0.8f;
    if (text_equals(source->name, poisonous_source_name)) {
        // hero_camera_effect_stop leaves the timer at -1, so a value below -0.5 means that no
        // drain runs. A second sting during a drain only sets the time back to its full length and
        // does not start the tint again.
        if (-0.5f > *drain_time) {
            screen_tint_start(tint);
        }
        *drain_time = static_cast<f32>(time);
    }
}

/// Takes health and beans, and returns how the hero reacts.
Hit::Kind suffer(Hero hero) {
    constexpr Behaviour shaker{36};
    constexpr f32 shock_damage = 0.35f;

    // Later tests override earlier ones: a shaker gives the plain reaction, a beam turns this into
    // a shock, and a source that is hurled or of class 0 gives a shock in any case. Without a
    // source and a beam he is thrown back and loses no health here.
    const Ptr<ActorRecord> source = hero->message.source;
    Hit::Kind kind = Hit::thrown_back;
    if (source && hero->message.effect_type == 0) {
        kind = source->behaviour_state == shaker ? Hit::plain : kind;
        if (source->behaviour_state == Behaviour::bean_taker) {
            lose_beans(hero);
        }
    }
    if (is_hit_by_beam(hero)) {
        kind = Hit::shocked;
        // While the beam opponent is active, a beam costs this fixed share only if the hero is its
        // own source.
        if (!beam_opponent_is_active() || source == hero) {
            hero_health_change(-shock_damage);
        }
    }
    // A source of another class takes the damage its message carries; hurled things and class 0
    // take the fixed share instead. The knock-down scales points of health by 0.01 for the same
    // call, so 0.35 corresponds to 35 points.
    if (source && class_of(source) != ObjectClass::hurled && class_of(source) != 0) {
        drain(source);
        hero_health_change(-hero->message.damage);
    } else if (source) {
        kind = Hit::shocked;
        hero_health_change(-shock_damage);
    }
    return kind;
}

void post_hit(Hero hero) {
    constexpr f32 by_hurled_thing = 3, by_beam = 4, by_other_head = 5;
    const ObjectClass source = class_of(hero->message.source);
    // The class of the source goes before the effect: a hurled thing whose message also has the
    // beam's effect type posts 3, not 4. 0 means that nothing is posted.
    const f32 number = source == ObjectClass::other_head ? by_other_head
                       : source == ObjectClass::hurled   ? by_hurled_thing
                       : is_hit_by_beam(hero)            ? by_beam
                                                         : 0;
    if (number != 0) {
        post_to_bindings(*hit_event, [&](const EventBinding& binding) {
            return binding.target == hero && value_number(binding.first_parameter) == number;
        });
    }
}

void start_shock(Hero hero, Hit& hit) {
    constexpr u32 first_frame = 6;
    const Mat4& world = scene_frame_world(hero->frame);
    const ObjectClass source = class_of(hero->message.source);
    // This is the test by which suffer makes a shock of such a hit. For these hits the direction
    // comes from companion_hit_place, even while a beam opponent exists.
    const bool is_by_companion = hero->message.source && (source == ObjectClass::hurled || source == 0);
    const Vec3 direction = *beam_opponent && !is_by_companion
                               ? normalised(actor_position(*beam_opponent) - actor_position(hero))
                               : *companion_hit_place;
    hero_play_frames(HeroModel::shocked, PlayMode::once, first_frame, last_animation_frame, 1, hero_blend);
    // Rounding can push the product of two unit vectors slightly past 1, where the arccosine has
    // no value; hence the clamp.
    const f64 angle = math_arccosine(std::clamp<f32>(dot(direction, world.axis(2)), -1, 1));
    hit.turn_axis = {0, 1, 0};
    // The arccosine gives the size of the angle but not the side, which the hero's x axis
    // supplies. If he faces +z and the direction is -x, the angle is a quarter turn and the sign
    // becomes negative.
    hit.turn_angle = static_cast<f32>(dot(direction, world.axis(0)) < 0 ? -angle : angle);
    hit.curve_height = 0;
    hit.playback_factor = 1;
    hit.throw_time = 0;
    hit.hit_direction = direction;
}

// Looks straight down from the point, and only among the gathered colliders. Callers read the
// ground only after a true result.
bool find_ground(Ptr<GatherBuffer> colliders, const Vec3& point, f32 depth, SegmentHit& ground) {
    SegmentQuery query{};
    query.start = {point.x, point.y, point.z, 1};
    query.end = {point.x, point.y - depth, point.z, 1};
    query.colliders = colliders;
    return collider_segment_query(query, ground);
}

/// The direction along which he has room to land, away from what hit him; its length is the way to there.
bool find_landing(Hero hero, Ptr<GatherBuffer> colliders, Vec3& direction, f32& way, f32& height) {
    constexpr Number short_way{0x1FAC3C, 1.5};
    constexpr f64 usual_way = 4;                                    // both in half depths of his body
    constexpr Text short_throw_room_name{0x205B60, "narrow room"};  // where a hit throws the hero less far
    constexpr int try_limit = 3;

    const Vec3 centre = actor_position(hero), &size = hero->volume.half_extents;
    // The tested box is raised by one step and its half height shortened by one, so its top stays
    // and its bottom rises by two. With a half height of 10 and a step of 2 it reaches from 6
    // below the centre to 10 above.
    const f32 step = size.y * *step_share;  // what is lower does not hold him up
    const bool is_narrow = *current_room && text_equals((*current_room)->frame->name, short_throw_room_name);
    way = static_cast<f32>(upright_half_extents->z * (is_narrow ? f64{short_way} : usual_way));
    for (int i = 0; i < try_limit; ++i) {
        Vec3 target = centre + direction * way;
        // The direction can slope when the source is higher or lower than he is; the landing is
        // tested at his present height.
        target.y = centre.y;
        const GuestLocal<Mat4> body(identity);
        body->translation() = target + Vec3{0, step, 0};
        const GuestLocal<CollisionHit> wall;
        BodyMoveRecord fit{};
        fit.mover = hero;
        fit.placement = body;
        fit.half_extents = size - Vec3{0, step, 0};
        fit.colliders = colliders;
        fit.pass_limit = 1;
        fit.triangle = wall;
        SegmentHit ground{};
        // The body must fit there and ground must lie within two half heights below the centre,
        // which is at most one half height below his feet.
        if (collider_body_resolve(fit) && find_ground(colliders, target, 2 * size.y, ground)) {
            // Converts the height of the ground to that of his frame's origin, to match
            // start_height. With ground at 0, a half height of 10, the centre at 12 and the origin
            // at 2, the result is 10 - 10 = 0.
            height = ground.point.y + size.y - (centre.y - scene_frame_world(hero->frame).translation().y);
            return true;
        }
        Vec3 normal;
        triangle_normal(*wall, normal);
        // A level direction along the wall, flipped if needed to the side he already heads for.
        // Averaging bends the next try towards it: (0.6, 0, 0.8) against a wall facing -z becomes
        // about (0.89, 0, 0.45).
        const Vec3 along = cross({0, 1, 0}, normal);
        direction = normalised((direction + (dot(along, direction) < 0 ? -along : along)) * 0.5f);
    }
    // The caller still uses the way and the direction, which has by now been turned after each
    // try; the height has not been written.
    return false;
}

void start_throw(Hero hero, Ptr<HeroController> controller, Hit& hit) {
    constexpr f32 safe_time = 5, reach = 400;
    constexpr Number ground_reach{0x1FAC3C, 1.5};  // half heights of his body

    spell_cast_end(hero, controller);
    *focus_object = nullptr;
    hero_play(HeroModel::thrown_back, PlayMode::once);
    actor_hold_start(hero->message, safe_time, 1, 0);

    const Vec3 centre = actor_position(hero);
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(centre, reach, *colliders, hero);
    for (u32 i = 0; i < colliders->count; ++i) {
        const Ptr<NamedObject> owner = colliders->entries[i].owner;
        // Entries with an owner shown in another way are blanked in place, so the count stays
        // valid. This must come before both searches below, which share the buffer. Entries
        // without an owner stay.
        if (owner && owner->shown != ShownAs::shape && owner->shown != ShownAs::body) {
            colliders->entries[i] = {};
        }
    }
    // Measured from the centre: a half height of 10 gives a depth of 15, so ground up to 5 below
    // his feet counts as what he stands on.
    const f32 depth = static_cast<f32>(hero->volume.half_extents.y * ground_reach);
    if (SegmentHit ground{}; find_ground(colliders, centre, depth, ground)) {
        hit.ground_frame = ground.frame;
    }
    hit.ground_start = hit.ground_frame ? scene_frame_world(hit.ground_frame) : identity;

    const Ptr<ActorRecord> source = hero->message.source;
    // Without ground close below him, or without a source, he is thrown straight backwards from
    // where he faces.
    const bool is_away_from_source = source && hit.ground_frame;
    Vec3 direction = is_away_from_source ? normalised(centre - actor_position(source)) : -hit.start_pose.axis(2);
    f32 way = 0;
    hit.start_height = hit.start_pose.translation().y;
    hit.throw_time = find_landing(hero, colliders, direction, way, hit.landing_height) ? 0 : -1;
    // He comes to rest at the end of the way.
    hit.throw_direction = direction;
    // With this speed and acceleration he has covered 2 * way * t - way * t * t at time t: for a
    // way of 40 that is 30 at half time and 40 at time 1, when the speed reaches 0.
    hit.throw_speed = 2 * way;
    hit.throw_acceleration = -2 * way;
    Vec4 turn;
    // He is turned to face against the throw, so that he flies backwards.
    vec3_turn_between(hit.start_pose.axis(2), -direction, turn);
    hit.turn_axis = turn.xyz();
    hit.turn_angle = turn.w;
}

void react(Hero hero, Ptr<HeroController> controller) {
    auto& hit = controller->scratch<HeroHitState>();
    // start_throw sets the frame only when it finds ground, so one left from an earlier hit must
    // be cleared first.
    hit.ground_frame = nullptr;
    context_action_offer(ContextAction::none);
    hit.kind = suffer(hero);
    hit.phase = 0;
    if (*current_level == Level::staged_encounter) {
        // Must follow suffer, so that the check sees the health after this hit.
        staged_encounter_check_health();
    }
    post_hit(hero);

    // start_throw reads this pose for his facing and his start height, so it has to be stored
    // before the branches.
    hit.start_pose = scene_frame_world(hero->frame);
    if (hit.kind == Hit::shocked) {
        start_shock(hero, hit);
    } else if (hit.kind == Hit::plain) {
        // Shares the animation of the throw, but no direction, speed or landing is prepared.
        hero_play(HeroModel::thrown_back, PlayMode::once);
    } else {
        start_throw(hero, controller, hit);
    }
}
GUEST_SUBSTITUTE(sub_000889C0, react);

}  // namespace

}  // namespace title
