// Lets the hero hold on to an object that he has touched, and move with it.
#include "title/hero/climbing/attachment.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/climb_up.h"
#include "title/hero/controller.h"
#include "title/hero/walking/animated_moves.h"
#include "title/hero/walking/edge_probe.h"
#include "title/models/anim_play_record.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

#include <algorithm>

#include "guest/substitute.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Attach = HeroAttachState;

/// He holds on to what carries him and waits there.
void stay(Hero hero, Attach& attach) {
    attach.phase = Attach::moving_along;
    attach.start = scene_frame_world(hero->frame);
}

/// What lies below the middle of the thing that he goes to, or below the point that the request gives.
bool find_hold(const Attach& attach, Vec3& place) {
    constexpr Ptr<const f32> depth{0x1FAFDC};
    constexpr f32 reach = 2500;

    Vec3 top = transform(attach.frame->centre.xyz(), scene_frame_world(attach.frame));
    if (attach.point.x != 0 || attach.point.z != 0) {
        top.x = attach.point.x;
        top.z = attach.point.z;
    }
    const Vec3 bottom = top - Vec3{0, *depth, 0};
    const GuestLocal<GatherBuffer> colliders;
    collider_gather((top + bottom) * 0.5f, reach, *colliders, nullptr);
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
    constexpr Ptr<const f32> short_delay{0x1FB5F4};
    if (request->is_busy) {
        return;
    }
    attach->delay = request->delay;
    if (hero_models[HeroModel::taking_off].model != hero->models.last_played) {
        hero_play(HeroModel::taking_off, PlayMode::once);
    }
    if (!request->frame) {
        stay(hero, *attach);
        return;
    }
    attach->point = request->point;
    attach->frame = request->frame;
    Vec3 hold;
    if (!find_hold(*attach, hold)) {
        stay(hero, *attach);
        attach->delay = static_cast<f32>(*short_delay);
        return;
    }
    attach->phase = Attach::free;
    attach->target = scene_frame_world(hero->frame);
    attach->target.translation() = hold + Vec3{0, hero->volume.half_extents.y - hero->volume.centre.y, 0};
}
GUEST_SUBSTITUTE(sub_00097800, start);

/// He moves with what he holds on to.
void follow_support(Hero hero, Attach& attach) {
    if (attach.frame) {
        const Mat4 place = attach.start * scene_frame_world(attach.frame);
        scene_frame_place(hero->frame, place, true);
        *hero_support = attach.frame;
        *hero_support_placement = Ptr<Mat4>::of(attach.start);
    }
}

/// He goes to the place where he can hold on, and takes hold when he is there.
void reach_out(Hero hero, Attach& attach) {
    constexpr f64 speed = 500, rate = 36;  // units and frames in a second
    Mat4 place = scene_frame_world(hero->frame);
    const Vec3 rest = attach.target.translation() - place.translation();
    const f64 way = *frame_duration * speed, distance = length(rest);
    place.translation() += rest * static_cast<f32>(distance > way ? way / distance : 1);
    scene_frame_place(hero->frame, place, true);
    if (distance <= way) {
        hero_play_at(HeroModel::attached, PlayMode::once, rate, 0);
        attach.phase = Attach::catching_hold;
        attach.start = place * rigid_inverse(scene_frame_world(attach.frame));
    }
}

u32 hold_on(Hero hero, Ptr<Attach> attach) {
    enum Result : u32 { goes_on = 0, ended = 1, hangs = 2 };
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
            return hero_is_animated(hero) ? goes_on : ended;
        case Attach::moving_along:
            break;
    }
    NodePairProbe probe{
        {attach->hand_nodes[0], attach->hand_nodes[1]}, attach->first_hand_grip, attach->second_hand_grip};
    if (hero_node_pair_probe(hero, probe)) {
        attach->hang_matrix = probe.hang_matrix;
        attach->hang_frame = probe.frame;
        return hangs;
    }
    return hero_is_animated(hero) ? goes_on : ended;
}
GUEST_SUBSTITUTE(sub_00097B10, hold_on);

/// His place when both hands hold the edge and he looks at what is behind it.
Mat4 place_at_edge(const LedgeEdge& edge, const NodePairProbe& probe) {
    Mat4 place = identity;
    place_face(place, -edge.outward);
    place.translation() = edge.foot - rotate((probe.first_hand_grip + probe.second_hand_grip) * 0.5f, place);
    return place;
}

bool find_ledge(Hero hero, NodePairProbe& probe) {
    constexpr Ptr<char> ferry{0x2057A4};
    constexpr Ptr<const f32> reach{0x20626C};
    constexpr f32 clearance = 20, height = 25;

    const Ptr<HeroController> controller = hero->controller.as<HeroController>();
    const Mat4& world = scene_frame_world(hero->frame);
    Mat4 between_hands = world;
    between_hands.translation() =
        transform((hero_node_place(hero, probe.nodes[0]) + hero_node_place(hero, probe.nodes[1])) * 0.5f, world);
    LedgeEdge edge{};
    if (!hero_edge_probe_find(between_hands, hero->volume.half_extents, controller->colliders, clearance,
                              static_cast<f32>(*reach), height, edge) ||
        dot(edge.outward, world.axis(2)) > 0) {
        return false;
    }
    const bool is_ferry =
        *current_level == Level::light_lesson && edge.frame && text_compare(edge.frame->name, ferry) == 0;
    probe.frame = edge.frame;
    probe.hang_matrix = is_ferry ? world : place_at_edge(edge, probe);
    Mat4 top;
    Vec3 climb;
    return probe.frame && hero_climb_up_test(hero, &probe.hang_matrix, top, climb, nullptr);
}
GUEST_SUBSTITUTE(sub_000982F0, find_ledge);

}  // namespace

}  // namespace title
