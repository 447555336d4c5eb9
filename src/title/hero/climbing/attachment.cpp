// Lets the hero hold on to an object that he has touched, and move with it.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/climbing/attachment.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/climb_up.h"
#include "title/hero/controller.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hero/walking/edge_probe.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Attach = HeroAttachState;

/// There is nothing to hold: he stays where he is, on what carries him.
void stay(Hero hero, Attach& attach) {
    // With phase moving_along, hold_on skips reach_out and puts him at target in each frame while
    // it looks for a ledge between his hands.
    attach.phase = Attach::moving_along;
    attach.start = scene_frame_world(hero->frame);
    // Seen from the frame, the target moves along when the frame does. Without a frame it is a
    // place in the world, and hold_on multiplies it by identity instead.
    attach.target = attach.frame ? place_on(attach.start, attach.frame) : attach.start;
}

/// What lies below the middle of the thing that he goes to, or below the point that the request gives.
bool find_hold(const Attach& attach, Vec3& place) {
    // The sphere gathered round the middle of the line just covers it: with top at height 3000 the
    // line ends at -2000, and 2500 round height 500 reaches both ends.
    constexpr Number depth{0x1FAFDC, 5000};
    constexpr f32 reach = 2500;

    // Needs a frame, so start handles a request without one first. The height is that of the
    // frame's centre even where the request's point replaces x and z.
    Vec3 top = transform(attach.frame->centre.xyz(), scene_frame_world(attach.frame));
    if (attach.point.x != 0 || attach.point.z != 0) {
        top.x = attach.point.x;
        top.z = attach.point.z;
    }
    const Vec3 bottom = top - Vec3{0, depth, 0};
    const GuestLocal<GatherBuffer> colliders;
    collider_gather((top + bottom) * 0.5f, reach, *colliders, nullptr);
    // The line begins inside the thing he goes to, so its own colliders are blanked to keep them
    // from being the hit. The count stays as it is.
    for (u32 i = 0; i < colliders->count; ++i) {
        if (colliders->entries[i].frame == attach.frame) {
            colliders->entries[i] = {};
        }
    }
    SegmentQuery query{};
    query.start = {top.x, top.y, top.z, 1};
    query.end = {bottom.x, bottom.y, bottom.z, 1};
    query.colliders = colliders;
    SegmentHit hit{};
    const bool is_found = collider_segment_query(query, hit);
    place = hit.point;
    return is_found;
}

void start(Hero hero, Ptr<Attach> attach, Ptr<ContactAttachRequest> request) {
    constexpr Number short_delay{0x1FB5F4, 0.25};
    // Returns before anything is written, so an attachment under way keeps its phase, frame and
    // delay.
    if (request->is_busy) {
        return;
    }
    attach->delay = request->delay;
    attach->frame = request->frame;
    attach->unknown_8 = 0;
    // An animation that was already the last one played is not started again. The moving_along
    // phase lasts only while he is animated.
    if (hero_models[HeroModel::taking_off].model != hero->models.last_played) {
        hero_play(HeroModel::taking_off, PlayMode::once);
    }
    if (!request->frame) {
        stay(hero, *attach);
        return;
    }
    attach->point = request->point;
    attach->unknown_496 = request->unknown_24;
    Vec3 hold;
    // find_hold reads the frame and the point from the scratch area, so both are stored before
    // this call. On failure the short delay replaces the requested one, but the frame is kept and
    // he moves with it.
    if (!find_hold(*attach, hold)) {
        stay(hero, *attach);
        attach->delay = static_cast<f32>(short_delay);
        return;
    }
    attach->phase = Attach::free;
    attach->target = scene_frame_world(hero->frame);
    // Puts the underside of his volume on the hold: with half height 90 and centre 80, his origin
    // goes 10 above it, and 10 + 80 - 90 = 0. His rotation stays as it was.
    attach->target.translation() = hold + Vec3{0, hero->volume.half_extents.y - hero->volume.centre.y, 0};
}
GUEST_SUBSTITUTE(sub_00097800, start);

/// He moves with what he holds on to.
void follow_support(Hero hero, Attach& attach) {
    // Start has to be relative to the frame by now, or a place in the world if there is none. The
    // support placement points at start itself, not at a copy.
    scene_frame_move(hero->frame, attach.start * (attach.frame ? scene_frame_world(attach.frame) : identity));
    *hero_support = attach.frame;
    *hero_support_placement = Ptr<Mat4>::of(attach.start);
}

void take_hold(Hero hero, Attach& attach, Ptr<SceneFrame> frame) {
    constexpr f64 rate = 36;  // frames in a second
    hero_play_at(HeroModel::attached, PlayMode::once, rate, 0);
    attach.phase = Attach::catching_hold;
    attach.frame = frame;
    // Taken from where he is now, so the first follow_support leaves him in place and later ones
    // carry him with the frame.
    attach.start = place_on(scene_frame_world(hero->frame), frame);
    follow_support(hero, attach);
}

/// He goes to the place where he can hold on, and takes hold there, or of what he touches before.
void reach_out(Hero hero, Attach& attach) {
    constexpr Number speed_unit{0x204454, 1000};
    constexpr f64 fastest[] = {0.5, 1, 2};  // along each axis, in that unit
    constexpr f32 reach = 500;

    const Vec3 place = scene_frame_world(hero->frame).translation();
    const Vec3 rest = attach.target.translation() - place;
    const auto way_along = [&](f64 way, f64 speed) {
        // Limits each world axis by itself: in a frame of 1/60 second he goes at most about 8.3
        // along x, 16.7 along y and 33.3 along z. Clamping also keeps him from passing the target.
        const f64 most = speed * speed_unit * *frame_duration;
        return std::clamp(way, -most, most);
    };
    const Vec3 way{way_along(rest.x, fastest[0]), way_along(rest.y, fastest[1]), way_along(rest.z, fastest[2])};
    const GuestLocal<GatherBuffer> colliders;
    collider_gather(place, reach, *colliders, hero);
    SegmentHit hit{};
    // A hit on something without a frame does not count, and he moves on through it. A way of zero
    // length skips the test.
    const bool touches = length_squared(way) != 0 && line_hits(place, place + way, *colliders, hit) && hit.frame;
    if (!touches) {
        scene_frame_move(hero->frame, place + way);
    }
    // What he touches first wins over the requested frame, and he takes hold from where he stands,
    // without the last move.
    if (touches || distance(place + way, attach.target.translation()) < 1) {
        take_hold(hero, attach, touches ? hit.frame : attach.frame);
    }
}

u8 hold_on(Hero hero, Ptr<Attach> attach) {
    enum Result : u8 { goes_on = 0, ended = 1, hangs = 2 };
    // The frame that uses up the delay still returns here, so the phase acts from the next call
    // on.
    if (attach->delay > 0) {
        attach->delay -= *frame_duration;
        return goes_on;
    }
    switch (attach->phase) {
        case Attach::free:
            reach_out(hero, *attach);
            return goes_on;
        case Attach::catching_hold:
            follow_support(hero, *attach);
            return actor_is_animated(hero) ? goes_on : ended;
        case Attach::moving_along:
            scene_frame_move(hero->frame,
                             attach->target * (attach->frame ? scene_frame_world(attach->frame) : identity));
            break;
    }
    // Built after the move, because the probe works from his present place in the world.
    NodePairProbe probe{
        {attach->hand_nodes[0], attach->hand_nodes[1]}, attach->first_hand_grip, attach->second_hand_grip};
    // Tested before the end of the animation, so a ledge found in its last frame still counts. The
    // hang fields are written only on success.
    if (hero_node_pair_probe(hero, probe)) {
        attach->hang_matrix = probe.hang_matrix;
        attach->hang_frame = probe.frame;
        return hangs;
    }
    if (!actor_is_animated(hero)) {  // there is nothing more to reach for
        // Both are relative to the same frame, so follow_support can take over without a jump. The
        // next call then returns ended, unless an animation plays again.
        attach->start = attach->target;
        attach->phase = Attach::catching_hold;
    }
    return goes_on;
}
GUEST_SUBSTITUTE(sub_00097B10, hold_on);

/// His place when both hands hold the edge and he looks at what is behind it.
Mat4 place_at_edge(const LedgeEdge& edge, const NodePairProbe& probe) {
    Mat4 place = identity;
    place_face(place, -edge.outward);
    // Sets his origin so that the middle between his grips falls on the foot of the edge. With
    // outward (0, 0, 1) and a middle of (0, 150, 20) he ends 150 below it and 20 out from it.
    place.translation() = edge.foot - rotate((probe.first_hand_grip + probe.second_hand_grip) * 0.5f, place);
    return place;
}

/// The ledge is near his hands, and he looks at it.
bool is_within_reach(const LedgeEdge& edge, const Mat4& between_hands) {
    constexpr Number greatest_distance{0x20626C, 150}, facing_limit{0x205B50, -0.7};
    // Outward has to point against his facing: below -0.7 he may be turned about 45 degrees from
    // looking straight at the edge.
    return distance(edge.foot, between_hands.translation()) < greatest_distance &&
           dot(edge.outward, between_hands.axis(2)) < facing_limit;
}

bool find_ledge(Hero hero, NodePairProbe& probe) {
    constexpr Text ferry{0x2057A4, "ferry"};
    constexpr f32 clearance = 25, limit = 200;

    const Ptr<HeroController> controller = hero->controller.as<HeroController>();
    const Mat4& world = scene_frame_world(hero->frame);
    Mat4 between_hands = world;
    // Keeps his rotation but moves the origin to the middle between the two nodes, whose places
    // are given in his own space.
    between_hands.translation() =
        transform((hero_node_place(hero, probe.nodes[0]) + hero_node_place(hero, probe.nodes[1])) * 0.5f, world);
    LedgeEdge edge{};
    if (!hero_edge_probe_find(between_hands, hero->volume.half_extents, controller->colliders, clearance, limit, limit,
                              edge) ||
        !is_within_reach(edge, between_hands)) {
        return false;
    }
    const bool is_ferry = *current_level == Level::light_lesson && edge.frame && text_equals(edge.frame->name, ferry);
    probe.frame = edge.frame;
    // On the ferry he keeps his present placement; elsewhere he is aligned with the edge. This
    // comes before the climb test, which starts from that matrix, so the probe may be filled even
    // when the result is false.
    probe.hang_matrix = is_ferry ? world : place_at_edge(edge, probe);
    Mat4 top;
    Vec3 climb;
    // A ledge counts only if it has a frame to hang on and he could climb up from there. Where the
    // climb would lead is not kept.
    return probe.frame && hero_climb_up_test(hero, &probe.hang_matrix, top, climb, nullptr);
}
GUEST_SUBSTITUTE(sub_000982F0, find_ledge);

}  // namespace

}  // namespace title
