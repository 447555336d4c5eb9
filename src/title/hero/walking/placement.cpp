// Moves the hero through the world with collision while he stands or acts.
#include "title/hero/walking/placement.h"

#include <algorithm>
#include <cstring>

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/controller.h"
#include "title/hero/touching/contact_notice.h"
#include "title/hero/walking/movement_step.h"
#include "title/obstacles/colliders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// Moves the hero with collision in two ways and records what he stands on. hero_placement_step
// sends a downward pull through hero_move, limits the change in height and publishes the support,
// while hero_placement_move pushes his body out of what it overlaps. publish_support only adds
// bits to hero_support_flags, so hero_support_forget has to run before a frame's steps, or bits of
// the frame before would stay set.
void hero_support_forget() {
    constexpr u32 first = 0x356538, behind_last = 0x35658C;
    std::memset(Ptr<u8>{first}.get(), 0, behind_last - first);
}

/// Tells everybody on what the hero stands.
static void publish_support(const CharacterMoveRecord& move) {
    constexpr u8 stands = 1, has_frame = 2;
    *hero_support_flags |= stands;
    *hero_support_world = move.ground_world;
    *hero_support = move.ground_frame;
    *hero_support_object = move.ground_object;
    if (move.ground_frame) {
        *hero_support_flags |= has_frame;
    }
}

GUEST_FUNCTION(sub_00091A40, hero_placement_step);
void hero_placement_step(Ptr<ActorRecord> hero, Ptr<HeroController> controller, bool place_frame) {
    constexpr Number height_speed{0x1FAB38, 300};  // units a second
    constexpr Number ground_pull{0x205B58, -10};

    Mat4 place = scene_frame_world(hero->frame);
    const f32 height = place.translation().y;
    CharacterMoveRecord move = hero_move_request(hero, {0, static_cast<f32>(ground_pull), 0});
    hero_move(hero, place, move);

    // At 1/30 of a second the limit is 10 units, the whole of ground_pull; at 1/60 it is 5, so he
    // sinks by 5 at most.
    const f64 limit = *frame_duration * height_speed;
    place.translation().y = static_cast<f32>(height + std::clamp<f64>(place.translation().y - height, -limit, limit));

    // The state is read after hero_move, so one entered during the move counts too. Neither
    // support nor frame is touched then.
    if (controller->state == HeroState::riding || controller->state == HeroState::airborne) {
        return;
    }
    // Without ground the moved placement is dropped and his frame stays where it was. With
    // place_frame false the support is still published.
    if (move.result_flags & CharacterMoveRecord::stands_on_ground) {
        publish_support(move);
        if (place_frame) {
            scene_frame_move(hero->frame, place);
        }
    }
}

GUEST_FUNCTION(sub_000914A0, hero_placement_move);
void hero_placement_move(Ptr<GatherBuffer> colliders) {
    constexpr f32 reach = 200;
    constexpr u32 pass_limit = 5;

    const Ptr<ActorRecord> hero = *hero_actor;
    const GuestLocal<GatherBuffer> own_colliders;
    if (!colliders) {
        collider_gather(scene_frame_world(hero->frame).translation(), reach, *own_colliders, hero);
        colliders = own_colliders;
    }
    // His body is where his model's root is: an animation may have led it away from his frame.
    const GuestLocal<Mat4> body(scene_frame_world(hero->frame));
    const Vec3 root = hero_node_place(hero, 0);
    body->translation() = transform({root.x, hero->volume.centre.y, root.z}, *body);

    BodyMoveRecord move{};
    move.mover = hero;
    move.placement = body;
    move.half_extents = hero->volume.half_extents;
    move.colliders = colliders;
    move.pass_limit = pass_limit;
    move.on_contact = hero_contact_notice_post;
    collider_body_resolve(move);
    // The shift was found for the body at the root but is added to the frame, which keeps the
    // offset that the animation made between them.
    if (length_squared(move.shift) != 0) {
        scene_frame_move(hero->frame, scene_frame_world(hero->frame).translation() + move.shift);
    }
}

}  // namespace title
