// Single steps of a group character.
#include "title/characters/groups/group_member_steps.h"

#include <algorithm>
#include <limits>

#include "guest/substitute.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/groups/group_member.h"
#include "title/characters/groups/group_member_lifecycle.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_placement.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/spells/projectile_slots.h"
#include "title/system/game_state.h"

namespace title {

// Hands out the turn and starts the single actions of a group character: walks, lunge, strike,
// cast and the return to the grid. The walks share one course: look_around puts the walker where
// the member stands, a search looks for a way, and walk sets the motion if one was found. Lunge,
// strike, cast and return set the record's state themselves, while the walks report success by
// their result and leave the state to the caller.
GUEST_FUNCTION(sub_000750D0, group_member_take_turn);
void group_member_take_turn(Ptr<ActorRecord> character) {
    const auto record_of = [](Ptr<ActorRecord> member) { return member->controller.as<GroupMember>(); };
    // Empty places, the character itself and members still waiting do not stand in the way. A
    // member that already has the turn therefore keeps it when it asks again, and a refused one
    // simply goes on waiting.
    const bool is_free = std::ranges::all_of(group_members, [&](Ptr<ActorRecord> member) {
        return !member || member == character || record_of(member)->waits_for_turn;
    });
    if (is_free) {
        record_of(character)->waits_for_turn = false;
    }
}

GUEST_FUNCTION(sub_00075120, group_member_count_projectiles);
u8 group_member_count_projectiles() {
    // A slot counts only if it holds an effect whose state is not zero, so a slot with an idle
    // effect adds nothing.
    const auto flies = [](const LaunchedProjectile& projectile) {
        return projectile.effect && effect_object_get_state(projectile.effect);
    };
    return static_cast<u8>(std::ranges::count_if(launched_projectiles, flies));
}

// Does nothing for a null model, so a character lacking one still changes state in the callers.
// The rate stays f64 until this call narrows it.
static void play(Ptr<MultiPartModel> model, PlayMode mode, f64 rate) {
    constexpr f32 fade = 0.2f;
    if (model) {
        multi_part_model_play_whole(model, mode, static_cast<f32>(rate), fade);
    }
}

GUEST_FUNCTION(sub_000755C0, group_member_start_lunge);
void group_member_start_lunge(Ptr<ActorRecord>, Ptr<GroupMember> record) {
    constexpr Number usual_rate{0x1FB5C4, 20};  // frames a second
    record->lunge_time = 0;
    // A lunge_speed of 1.5 plays the animation at 30 frames a second.
    play(record->lunge_model, PlayMode::once, record->lunge_speed * usual_rate);
    record->state = GroupMember::lunging;
}

GUEST_FUNCTION(sub_00075A40, group_member_start_strike);
void group_member_start_strike(Ptr<ActorRecord>, Ptr<GroupMember> record) {
    play(record->strike_model, PlayMode::once, 24);
    record->state = GroupMember::striking;
}

// Units a frame times frames a second: a stride of 5 at a rate of 24 gives 120 units a second.
static f32 walking_speed(const GroupMember& record) {
    return record.stride * record.walk_rate;
}

GUEST_FUNCTION(sub_00075700, group_member_start_return);
void group_member_start_return(Ptr<ActorRecord> character, Ptr<GroupMember> record) {
    constexpr f32 turn_radius = 50;
    // The curve starts from the recorded position along the frame's own forward axis, not along
    // record->heading. At zero speed it is not started, while animation and state are set all the
    // same.
    if (const f32 speed = walking_speed(*record); speed > 0) {
        Vec3 ahead = scene_frame_world(character->frame).axis(2);
        curve_follower_start_to_grid(record->grid, record->curve, record->position, ahead, speed, 0, turn_radius, 0);
    }
    play(record->walk_model, PlayMode::loop, record->walk_rate);
    record->state = GroupMember::returning;
}

namespace {

/// Lets the walker look for ways from where the member stands.
void look_around(const GroupMember& record) {
    walker_set_grid_position(record.walker, record.position);
    walker_set_window_centre(record.walker, record.position);
    walker_rebuild_window(record.walker, 1);
}

/// Sends the member along the way that was found.
bool walk(const GroupMember& record) {
    constexpr Number acceleration{0x205594, 0.05};
    constexpr f32 turn_radius = 200, for_ever = std::numeric_limits<f32>::max();
    record.walker->acceleration = static_cast<f32>(acceleration);
    walker_motion_set_heading(record.walker, walking_speed(record), *frame_duration, turn_radius, for_ever, nullptr);
    return true;
}

}  // namespace

GUEST_FUNCTION(sub_00075390, group_member_start_random_walk);
// The motion is set only when the search finds a way; otherwise the result is false and no walk
// begins.
bool group_member_start_random_walk(Ptr<ActorRecord>, Ptr<GroupMember> record) {
    look_around(*record);
    return walker_path_random_away(record->walker, record->position) == PathResult::found && walk(*record);
}

// ---- Steps of which only the purpose is known ----

namespace {

constexpr f32 clearance = 200;  // from the hero

bool is_ready(Ptr<ActorRecord>, Ptr<GroupMember> record) {
    const auto is_loaded = [](Ptr<MultiPartModel> model) { return !model || multi_part_model_is_ready(model); };
    // Reads four model pointers in a row from stand_model on: stand, walk, cast and model_24. This
    // depends on their order in GroupMember, so a field put between them would break the test. A
    // null model counts as loaded, and models_44 is not looked at.
    return std::ranges::all_of(items(Ptr<Ptr<MultiPartModel>>::of(record->stand_model), 4), is_loaded) &&
           is_loaded(record->lunge_model) && is_loaded(record->strike_model) && is_loaded(record->dazzled_model);
}
GUEST_SUBSTITUTE(sub_00075160, is_ready);

bool touches_hero(Ptr<ActorRecord> character, Ptr<GroupMember>) {
    return hero_bearing_touches(character);
}
GUEST_SUBSTITUTE(sub_00075960, touches_hero);

/// Goes anywhere, but away from the hero when he is near.
bool start_wander(Ptr<ActorRecord>, Ptr<GroupMember> record) {
    look_around(*record);
    const Vec3 hero = actor_position(*hero_actor);
    bool has_way = walker_path_random_distance(record->walker, record->position) == PathResult::found;
    // The second search runs when the first found nothing or the hero is nearer than 200 units: at
    // 150, 22500 is below 40000. Because of the |=, one success of the two is enough, so a failed
    // second search does not cancel the first.
    if (!has_way || distance_squared(hero, record->position) < clearance * clearance) {
        has_way |= walker_path_clear_of_point(record->walker, hero, record->position, clearance) == PathResult::found;
    }
    return has_way && walk(*record);
}
GUEST_SUBSTITUTE(sub_000752B0, start_wander);

// If no cell near the hero can be reached, it falls back to a random walk, which looks around once
// more. False means that both searches failed.
bool start_walk_to_hero(Ptr<ActorRecord> character, Ptr<GroupMember> record) {
    look_around(*record);
    return walker_path_near_point(record->walker, actor_position(*hero_actor), clearance) == PathResult::found
               ? walk(*record)
               : group_member_start_random_walk(character, record);
}
GUEST_SUBSTITUTE(sub_00075420, start_walk_to_hero);

// Same fallback as the walk to the hero, but the search also needs the member's own position to
// tell which side lies beyond him.
bool start_walk_past_hero(Ptr<ActorRecord> character, Ptr<GroupMember> record) {
    look_around(*record);
    return walker_path_beyond_point(record->walker, record->position, actor_position(*hero_actor)) == PathResult::found
               ? walk(*record)
               : group_member_start_random_walk(character, record);
}
GUEST_SUBSTITUTE(sub_000754D0, start_walk_past_hero);

/// It casts at a hero whom it sees from afar, while nobody's projectile flies and not too often.
bool start_cast(Ptr<ActorRecord> character, Ptr<GroupMember> record) {
    constexpr f32 least_range = 400, seconds_between = 1;
    constexpr Number sight_range{0x1FAFDC, 5000};
    const Vec3 hero = actor_position(*hero_actor);
    const f64 apart = distance(hero, record->position);
    // The near limit is inclusive and the far one is not: 400 units pass, 5000 do not. The test of
    // sight comes last, so it runs only when all the others have passed. A refusal changes nothing
    // in the record, which leaves the caller free to choose a walk.
    if (!record->cast_model || record->time_since_stop < seconds_between || apart < least_range ||
        apart >= sight_range || actor_is_busy(*hero_actor) || group_member_count_projectiles() > 0 ||
        !actor_sees_point(character, hero, *hero_actor)) {
        return false;
    }
    // The range test above keeps the two at least 400 units apart, so this direction is never a
    // zero vector.
    const Vec3 way = hero - record->position;
    record->heading = heading_of(way);
    // Starts the wait anew: the next cast is refused until this has grown to a second again.
    record->time_since_stop = 0;
    play(record->cast_model, PlayMode::once, 24);
    record->state = GroupMember::casting;
    return true;
}
GUEST_SUBSTITUTE(sub_00075780, start_cast);

}  // namespace

}  // namespace title
