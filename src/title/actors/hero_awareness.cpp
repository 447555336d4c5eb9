// How an actor notices the hero: by sight, by hearing and by touch.
#include "title/actors/hero_awareness.h"

#include <cmath>

#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/collision/collision_shape.h"
#include "title/hero/controller.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

/// Ranges of an actor without settings.
constexpr Number default_side_range{0x1FB5F8, 150};
// The defaults apply together, when the actor has no settings at all; a single range of 0 in
// existing settings is used as it is.
constexpr Number default_hearing_range{0x1FABD8, 300};
constexpr Number default_front_range{0x1FABA8, 200};

/// The flags that tell how near and where the hero is.
u32 notice(Ptr<ActorRecord> actor, Ptr<AwarenessSettings> settings, f32 faced_range, const Vec3& to_hero) {
    // A cosine of 0.8 is about 37 degrees to either side of straight ahead, and 0.95 about 18
    // degrees.
    constexpr Number sight_cosine{0x1FAC2C, 0.8};
    constexpr Number far_sight_cosine{0x20677C, 0.95};  // within which the hero is seen at the longer range
    const f64 side_range = settings ? settings->side_range : f64{default_side_range};
    const f64 hearing_range = settings ? settings->hearing_range : f64{default_hearing_range};
    const f64 front_range = settings ? settings->front_range : f64{default_front_range};

    const f32 apart = static_cast<f32>(length(to_hero));
    // Dividing by the distance makes the product with the actor's forward axis a cosine. If both
    // stand on the same spot, the result is not a number, the comparisons with it fail, and only
    // the hearing flag can still be set.
    const f64 cosine = dot(scene_frame_world(actor->frame).axis(2), to_hero * (1 / apart));
    const bool is_in_front = cosine > sight_cosine;
    u32 flags = 0;
    // The tests are independent, so several flags can be set together. A faced range of 0 means
    // twice the front range, which is 400 with the default of 200. The flag for ahead covers 90
    // degrees to either side, and hearing ignores direction.
    const auto set = [&](AwarenessFlag flag, bool on) { flags |= on ? u32{flag} : 0; };
    set(AwarenessFlag::seen, is_in_front && apart < front_range);
    set(AwarenessFlag::faced,
        cosine > far_sight_cosine && apart < (faced_range == 0 ? front_range * 2 : f64{faced_range}));
    set(AwarenessFlag::ahead, cosine >= 0 && apart < side_range);
    set(AwarenessFlag::heard, *hero_is_audible && apart < hearing_range);
    set(AwarenessFlag::in_front, is_in_front);
    return flags;
}

/// Whatever else the hero does, he goes unnoticed.
bool hero_can_be_noticed() {
    const auto controller = hero_controller_get();
    // Without a controller the hero counts as held and so goes unnoticed.
    switch (controller ? controller->state : HeroState::held) {
        case HeroState::on_foot:
        case HeroState::aiming:
        case HeroState::idling:
        case HeroState::unlocking:
            return true;
        default:
            return false;
    }
}

}  // namespace

GUEST_FUNCTION(sub_000A2950, hero_awareness_flags);
u32 hero_awareness_flags(Ptr<ActorRecord> actor, Ptr<AwarenessSettings> settings, f32 range) {
    const Vec3 to_hero = actor_foot(*hero_actor) - actor_foot(actor);
    // The feet must differ in height by less than half the actor's height. With a half extent of
    // 90 and a hero 100 higher, the result is 0, without even the flag for the same level.
    if (!(actor->volume.half_extents.y > std::fabs(to_hero.y))) {
        return 0;
    }
    // A busy hero, or one in another control state, still yields the flag for the same level but
    // no others.
    const bool is_noticed = hero_can_be_noticed() && !actor_is_busy(*hero_actor);
    return AwarenessFlag::same_level | (is_noticed ? notice(actor, settings, range, to_hero) : 0);
}

// The flag for the same level is set here without comparing heights, so callers cannot learn from
// it where the hero stands.
GUEST_FUNCTION(sub_000A2BB0, hero_awareness_flags_any_level);
u32 hero_awareness_flags_any_level(Ptr<ActorRecord> actor, Ptr<AwarenessSettings> settings, f32 range) {
    const bool is_noticed = !actor_is_busy(*hero_actor);
    return AwarenessFlag::same_level |
           (is_noticed ? notice(actor, settings, range, actor_foot(*hero_actor) - actor_foot(actor)) : 0);
}

GUEST_FUNCTION(sub_000A2F10, hero_awareness_reach_test);
bool hero_awareness_reach_test(Ptr<ActorRecord> actor, const Vec3& position, const Vec3& direction, f32 reach,
                               f32 radius) {
    const Ptr<ActorRecord> hero = *hero_actor;
    // A hidden hero is out of reach, except while the camera is in its look-around mode.
    if (hero->frame->is(SceneFrame::hidden) && *camera_mode != CameraMode::look_around) {
        return false;
    }
    // The sphere sits half the actor's height above the given position. Normalising the direction
    // makes the reach alone decide how far ahead it is.
    const Vec3 hand = position + Vec3{0, actor->volume.half_extents.y, 0} + normalised(direction) * reach;
    // Both spheres have the same radius, so with 30 the hero is touched when the centres are less
    // than 60 apart.
    return collision_shape_spheres_overlap(actor_position(hero), radius, hand, radius);
}

}  // namespace title
