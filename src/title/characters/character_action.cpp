// Which routines begin and update each kind of action.
#include "title/characters/character_action.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/characters/action_steps.h"
#include "title/characters/attackers/bobbing_chaser.h"
#include "title/characters/attackers/hero_follow_action.h"
#include "title/characters/attackers/roam_chase_action.h"
#include "title/characters/attackers/timed_chase_action.h"
#include "title/characters/attackers/waypoint_follow.h"
#include "title/characters/begin_only_action.h"
#include "title/characters/bystanders/hero_flee_action.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/bystanders/scripted_path_walk.h"
#include "title/characters/bystanders/single_path_walk.h"
#include "title/characters/bystanders/stand_and_idle.h"
#include "title/characters/bystanders/watch_and_react.h"
#include "title/characters/groups/group_flee_action.h"
#include "title/characters/groups/wander_flee_action.h"
#include "title/characters/patrols/contact_patrol.h"
#include "title/characters/patrols/dash_patrol.h"
#include "title/characters/patrols/path_guard_action.h"
#include "title/characters/patrols/reach_patrol.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/scene_frame.h"
#include "title/system/case_table.h"

namespace title {

namespace {

using Routine = Callback<void(Ptr<ActorRecord> character, Ptr<ActionRecord> action)>;

/// The routine for a place in the game's own code. Where there is none, an action just begins with its first state.
struct Case {
    // Address expected in the entry table for one ActionKind. A kind is never matched directly:
    // its table entry is read first and then looked up among the rows, so these values must stay
    // equal to the table's entries.
    u32 place;
    // May be null only in the rows for beginning an action, where first_state then takes over; the
    // update path calls it without a test.
    Routine run;
    // Read only when run is null, so rows with a routine leave it at its default.
    ActionState first_state{};
};

/// Nobody knows more of this kind than that it launches an effect: without the game's own code it stands there.
void begin_unexplained(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    // The state is set before the grid is joined, and update_unexplained never changes it, so the
    // action stays in this state for as long as these two routines drive it.
    action->state = ActionState::unexplained_start;
    action_join_grid(character, *action);
}
// The address is the one behind unexplained_action_enter, which the last row of the begin cases
// names.
GUEST_SUBSTITUTE(sub_000A55E0, begin_unexplained);

// Only closes the frame, keeping the character upright; it reads no message and makes no decision.
void update_unexplained(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    action_end_frame(character, action, ActionGround::upright);
}
GUEST_SUBSTITUTE(sub_000A57E0, update_unexplained);

}  // namespace

/// Where in the game's own code each kind of action is updated and begun, by ActionKind.
constexpr Array<const u32, 20> action_update_entries{0xAF900};
// Both tables are indexed by the same ActionKind but hold different addresses, so a kind needs a
// row in each case list to be both begun and updated.
constexpr Array<const u32, 20> action_begin_entries{0xAFB50};

// Fills in the pose that every kind starts from, then looks up the kind's row and either runs its
// routine or just sets a first state. The pose comes first so that the routine can rely on up,
// heading and position.
GUEST_FUNCTION(sub_000AF950, character_action_begin);
void character_action_begin(Ptr<ActorRecord> character, ActionRecord& action) {
    static const Case cases[] = {
        {0xAFA23, nullptr, ActionState::stand_start},
        {0xAFA2F, watch_and_react_enter},
        {0xAFA3F, path_stroll_enter},
        {0xAFA4F, single_path_walk_enter},
        {0xAFA5F, hero_follow_action_enter},
        {0xAFA6F, hero_flee_action_enter},
        {0xAFA7F, path_guard_action_enter},
        {0xAFA8F, begin_only_action_enter},
        {0xAFA9F, group_flee_action_enter},
        {0xAFAAF, nullptr, ActionState::waypoint_start},
        {0xAFABF, timed_chase_action_enter},
        {0xAFACF, wander_flee_action_enter},
        {0xAFADF, scripted_path_walk_enter},
        {0xAFAEF, contact_patrol_enter},
        {0xAFAFF, reach_patrol_enter},
        {0xAFB0F, roam_chase_action_enter},
        {0xAFB1F, dash_patrol_enter},
        {0xAFB2F, bobbing_chaser_enter},
        {0xAFB3F, unexplained_action_enter},
    };
    // The frame's world matrix supplies both the heading, from its third axis, and the change from
    // the character's own space to the world.
    const Mat4& world = scene_frame_world(character->frame);
    const auto& [x, y, z] = character->volume.centre;
    action.up = {0, 1, 0};
    action.heading = heading_of(world.axis(2));
    // Takes the middle of the volume's underside, not its centre. With a centre height of 1 and a
    // half extent of 0.9, the point lies at 0.1 in the character's space before the matrix is
    // applied.
    action.position = transform({x, y - character->volume.half_extents.y, z}, world);
    // Drops a message left from before, so that the new action does not react to it. This happens
    // ahead of the begin routine.
    character->message.is_pending = false;

    // A kind without a row keeps the state it already had; only the pose and the message flag have
    // changed by then.
    if (const Case* const begun = find_case(cases, action_begin_entries, action.kind)) {
        if (begun->run) {
            begun->run(character, Ptr<ActionRecord>::of(action));
        } else {
            // Reached by two rows: entry 0xAFA23 gives stand_start and 0xAFAAF gives
            // waypoint_start.
            action.state = begun->first_state;
        }
    }
}

// Runs one frame in a fixed order: models, turn radius, the kind's routine, then the message flag.
// The kind begun by begin_only_action_enter has no row here, so for it only the steps around the
// routine take place.
GUEST_FUNCTION(sub_000AF7D0, character_action_update);
void character_action_update(Ptr<ActorRecord> character, ActionRecord& action) {
    static const Case cases[] = {
        {0xAF83A, stand_and_idle_update},     {0xAF846, watch_and_react_update},
        {0xAF852, path_stroll_update},        {0xAF85E, single_path_walk_update},
        {0xAF867, hero_follow_action_update}, {0xAF870, hero_flee_action_update},
        {0xAF879, path_guard_action_update},  {0xAF882, group_flee_action_update},
        {0xAF88B, waypoint_follow_update},    {0xAF894, timed_chase_action_update},
        {0xAF89D, wander_flee_action_update}, {0xAF8A6, scripted_path_walk_update},
        {0xAF8AF, contact_patrol_update},     {0xAF8B8, reach_patrol_update},
        {0xAF8C1, roam_chase_action_update},  {0xAF8CA, dash_patrol_update},
        {0xAF8D3, bobbing_chaser_update},     {0xAF8DC, unexplained_action_update},
    };
    constexpr Number usual_turn_radius{0x1FBF9C, 20};
    // Leaving here also skips the clearing at the end, so a message that arrives during loading
    // stays pending until the first update that gets past this test.
    if (!character_model_all_loaded(character, action)) {
        return;
    }
    // Done before the routine runs, so that it already sees the final radius. Clearing the flag
    // keeps the property from being looked up again each frame.
    if (action.turn_radius_is_due) {
        // Read at the first update when the character has no size, else 20.
        constexpr Text late_radius_property{0x206FEC, "turn size"};
        const f32 usual = static_cast<f32>(usual_turn_radius);
        action.turn_radius = named_object_number(character, late_radius_property, usual);
        action.turn_radius_is_due = false;
    }
    if (const Case* const updated = find_case(cases, action_update_entries, action.kind)) {
        updated->run(character, Ptr<ActionRecord>::of(action));
    }
    // Cleared after the routine, which can therefore still read the message in this frame; it does
    // not carry over into the next one. Kinds without a row lose theirs too.
    character->message.is_pending = false;
}

}  // namespace title
