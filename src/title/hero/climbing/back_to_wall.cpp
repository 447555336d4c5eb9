// The hero stands and steps with his back to a wall.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/climbing/back_to_wall.h"

#include <cmath>
#include <span>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/wall_peek.h"
#include "title/hero/climbing/wall_placement.h"
#include "title/hero/controller.h"
#include "title/hero/part_table.h"
#include "title/hero/touching/contact_notice.h"
#include "title/hero/walking/footing.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hud/context_action.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

GUEST_FUNCTION(sub_00081700, hero_back_to_wall_enter);
void hero_back_to_wall_enter(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    hero_part_table_add(HeroPart::at_wall);
    const WallPlacement& request = controller->wall_placement;
    auto& wall = controller->scratch<HeroWallState>();
    wall.phase = HeroWallState::stepping_to_wall;
    if (request.mode > WallPlacement::without_animation) {
        return;
    }
    wall.normal = request.normal;
    wall.placement = request.placement;
    if (request.mode == WallPlacement::with_animation) {
        hero_play(HeroModel::leaving_wall, PlayMode::once_backward);
    }
}

namespace {

using Hero = Ptr<ActorRecord>;
using Wall = HeroWallState;

constexpr f32 least_push = 0.5f;  // of the stick

/// What he works with in a frame.
struct AtWall {
    Hero hero;
    Ptr<HeroController> controller;
    Wall& wall;
    const GatherBuffer& colliders;  // around him
};

/// Whoever takes room at his place learns that he touches him. He himself stays where he is.
void notice_contacts(Hero hero, const GatherBuffer& colliders) {
    constexpr Number added_height{0x1FBF9C, 20};
    const GuestLocal<GatherBuffer> bodies;
    for (const GatherEntry& entry : std::span(colliders.entries, colliders.count)) {
        if (!entry.frame) {
            bodies->entries[bodies->count++] = entry;
        }
    }
    const GuestLocal<Mat4> place(scene_frame_world(hero->frame));
    BodyMoveRecord test{};
    test.mover = hero;
    test.placement = place;
    test.half_extents = hero->volume.half_extents;
    test.half_extents.y = static_cast<f32>(test.half_extents.y + added_height);
    test.colliders = bodies;
    test.pass_limit = 1;
    test.on_contact = hero_contact_notice_post;
    collider_body_resolve(test);
}

/// Turns him and takes him to his place at the wall; true when he is there.
bool come_to_place(Hero hero, const Wall& wall) {
    constexpr Number least_cosine{0x205B5C, 0.999}, greatest_turn{0x1FB5EC, 0.4};
    constexpr f64 way_of_step = 5, steps_in_second = 60;
    const f64 steps = *frame_duration * steps_in_second;

    const Mat4& present = scene_frame_world(hero->frame);
    const Vec3 rest = wall.placement.translation() - present.translation();
    const f64 distance = length(rest), way = way_of_step * steps;
    const bool has_turned = dot(present.axis(2), wall.placement.axis(2)) > least_cosine, has_come = distance <= way;

    Mat4 place = wall.placement;
    if (!has_turned) {
        place_face(place, hero_turned_towards(present.axis(2), place.axis(2), greatest_turn * steps));
    }
    if (!has_come) {
        place.translation() = present.translation() + rest * static_cast<f32>(way / distance);
    }
    scene_frame_move(hero->frame, place);
    return has_turned && has_come;
}

void stand(Hero hero, Wall& wall) {
    wall.phase = Wall::standing;
    wall.playing_model = HeroModel::at_wall;
    if (hero->models.last_played != hero_models[HeroModel::at_wall].model) {
        hero_play(HeroModel::at_wall, PlayMode::loop);
    }
}

/// The stick takes him to a side, or away from the wall.
void follow_stick(const AtWall& at) {
    const Mat4& place = scene_frame_world(at.hero->frame);
    const Vec3 stick = unrotate(stick_direction(), place);
    if (stick.z > least_push) {
        at.wall.phase = Wall::turning_away;
    } else if (std::abs(stick.x) > least_push) {
        at.wall.move_direction = place.axis(0) * (stick.x < 0 ? -1.0f : 1.0f);
        at.wall.phase = Wall::looking_along;
    }
}

Vec3 body_centre(const AtWall& at, const Mat4& place) {
    return transform(at.hero->volume.centre, place);
}

bool has_ground(const AtWall& at, const Mat4& place) {
    constexpr f32 tolerance = 20;  // of the height
    Mat4 body = place;
    body.translation() = body_centre(at, place);
    Vec3 reach = at.hero->volume.half_extents;
    reach.y += tolerance;
    f32 height = 0;
    return hero_ground_probe_height(body, reach, at.colliders, height);
}

void start_move(const AtWall& at, Wall::Phase phase, HeroModel model, const Mat4& target) {
    at.wall.phase = phase;
    at.wall.playing_model = model;
    at.wall.step_start = scene_frame_world(at.hero->frame);
    at.wall.placement = target;
    hero_play(model, PlayMode::once);
}

/// He leaves the wall where there is ground before it, and room for him.
void turn_away(const AtWall& at) {
    constexpr f32 way = 30, rise = 0.5f;
    Mat4 place = scene_frame_world(at.hero->frame);
    at.wall.move_direction = place.axis(2);
    place.translation() += place.axis(2) * way;
    Mat4 body = place;
    body.translation() = body_centre(at, place) + Vec3{0, rise, 0};
    if (has_ground(at, place) &&
        body_has_room(body, at.hero->volume.half_extents, at.colliders, passable_surface, *steepest_ground)) {
        context_action_offer(ContextAction::none);
        start_move(at, Wall::leaving, HeroModel::leaving_wall, place);
    } else {
        stand(at.hero, at.wall);
    }
}

/// Leads him from where his move began to where it ends; false once he is there.
bool go_on(const AtWall& at) {
    const f64 share = hero_animation_share(at.hero, at.wall.playing_model);
    const bool goes_on = actor_is_animated(at.hero);
    scene_frame_move(at.hero->frame, place_between(at.wall.step_start, at.wall.placement, goes_on ? share : 1));
    return goes_on;
}

bool has_wall_behind(const AtWall& at, const Mat4& place) {
    constexpr f32 reach = 4;  // in depths of his body
    const Vec3 middle = body_centre(at, place);
    SegmentHit hit{};
    return line_hits(middle, middle - place.axis(2) * (at.hero->volume.half_extents.z * reach), at.colliders, hit);
}

/// Where a step would lead past the end of the wall he goes as far as it reaches, and peeks round it.
void go_to_end(const AtWall& at, const Vec3& way) {
    at.wall.placement = scene_frame_world(at.hero->frame);
    for (const f32 share : {0.75f, 0.5f, 0.25f}) {
        Mat4 place = scene_frame_world(at.hero->frame);
        place.translation() += way * share;
        if (has_wall_behind(at, place)) {
            at.wall.placement = place;
            break;
        }
    }
    at.wall.phase = Wall::going_to_end;
}

/// The wall and the ground before it have to go on for the length of a step, and nothing may stand there.
void look_along(const AtWall& at) {
    constexpr f32 least_cosine = 0.7f;  // between his directions before and after a step
    const Mat4& place = scene_frame_world(at.hero->frame);
    const Vec3& side = at.wall.move_direction;
    // Which of the two steps leads to which side was measured in their animations.
    const auto& steps = at.controller->wall_step_offsets;
    const bool is_first = (steps[0].x < 0) == (dot(side, place.axis(0)) < 0);
    const Vec3 way = side * std::abs(steps[is_first ? 0 : 1].x);

    Mat4 next = place;
    next.translation() += way;
    const Vec3 middle = body_centre(at, place);
    WallPlacement found{};
    SegmentHit hit{};
    if (line_hits(middle, middle + way + side * at.hero->volume.half_extents.x, at.colliders, hit) ||
        !has_ground(at, next)) {
        stand(at.hero, at.wall);
    } else if (hero_wall_placement_probe(at.hero, at.controller, found, -1, next) &&
               dot(found.placement.axis(2), place.axis(2)) > least_cosine) {
        start_move(at, Wall::stepping, is_first ? HeroModel::wall_step : HeroModel::second_wall_step, found.placement);
    } else if (!has_wall_behind(at, next)) {
        go_to_end(at, way);
    } else {
        stand(at.hero, at.wall);
    }
}

/// His animation carries him along the wall. His frame makes up for the rest of the way, and follows at its end.
void step(const AtWall& at) {
    const bool is_first = at.wall.playing_model == HeroModel::wall_step;
    Mat4 carried = at.wall.step_start;
    carried.translation() += rotate(at.controller->wall_step_offsets[is_first ? 0 : 1], carried);
    if (actor_is_animated(at.hero)) {
        const f64 share = hero_animation_share(at.hero, at.wall.playing_model);
        const Mat4 rest = place_difference(carried, at.wall.placement);
        scene_frame_move(at.hero->frame, place_along(at.wall.step_start, rest, share));
        return;
    }
    hero_play(HeroModel::at_wall, PlayMode::loop, 0);
    hero_put(at.hero, at.wall.placement);
    if (dot(stick_direction(), at.wall.move_direction) > least_push) {
        at.wall.phase = Wall::looking_along;
    } else {
        stand(at.hero, at.wall);
    }
}

void act(const AtWall& at) {
    switch (at.wall.phase) {
        case Wall::stepping_to_wall:
            if (come_to_place(at.hero, at.wall) && !actor_is_animated(at.hero)) {
                stand(at.hero, at.wall);
            }
            break;
        case Wall::standing:
            follow_stick(at);
            break;
        case Wall::turning_away:
            turn_away(at);
            break;
        case Wall::leaving:
            if (!go_on(at)) {
                at.controller->state = HeroState::start_on_foot;
            }
            break;
        case Wall::looking_along:
            look_along(at);
            break;
        case Wall::stepping:
            step(at);
            break;
        case Wall::going_to_end:
            if (come_to_place(at.hero, at.wall)) {
                hero_wall_peek_start(at.hero, at.wall);
            }
            break;
        default:
            if (!hero_wall_peek_update(at.hero, *at.controller)) {
                stand(at.hero, at.wall);
            }
    }
}

void update(Hero hero, Ptr<HeroController> controller) {
    constexpr f32 reach = 250;
    auto& wall = controller->scratch<HeroWallState>();
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(scene_frame_world(hero->frame).translation(), reach, *colliders, hero);
    notice_contacts(hero, controller->colliders);
    if (wall.phase <= Wall::going_to_end) {
        wall.peek_side = Wall::no_side;
    }
    if (wall.phase <= Wall::ending_spell) {
        act({hero, controller, wall, *colliders});
    }
}
GUEST_SUBSTITUTE(sub_00091C70, update);

}  // namespace

}  // namespace title
