// How patrols get hold of the hero, and what tells them where he is.
#include "title/characters/patrols/patrol_signals.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_bearing.h"
#include "title/camera/shot_camera.h"
#include "title/characters/action_steps.h"
#include "title/characters/patrols/contact_patrol.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/reach_patrol.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/caught.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/context_action.h"
#include "title/level_files/level_object_loader.h"
#include "title/level_files/object_type_file.h"
#include "title/maths/random_numbers.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/progress/progress_restore.h"
#include "title/scene/scene_frame.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/music_cue.h"
#include "title/sound/music_track.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

// Carries the hero from being noticed to being caught, knocked down and given back. A noise sets
// the point where a kind of patrol looks; a catch by touch or reach starts the caught state and
// its music and raises hero_is_caught along with the patrol's own flag. The knock-down then starts
// from the patrol's animation, or from a time limit if no patrol does it, and both ways end in
// patrol_knock_down_finish. The two kinds have separate data, alert points and knock-down flags,
// but share hero_is_caught and the hero's state.
HeroState hero_state() {
    return hero_controller_get()->state;
}

/// Nobody can catch him. A hero without health would come back without any.
bool hero_is_out_of_reach() {
    // The knock-down state is asked as well as the hero's own, so a second catch cannot begin
    // while a knock-down is under way.
    const HeroState state = hero_state();
    return state == HeroState::start_door || state == HeroState::door || state == HeroState::riding ||
           state == HeroState::collapsing || player_progress->health == 0 || *knock_down_state != KnockDownState::none;
}

void play_caught_music() {
    constexpr f32 duration = 25;
    // The global cue is cleared and cues are disabled before the track starts, so that patrol or
    // room music does not compete with it.
    music_cue_clear_global();
    music_cue_disable();
    music_track_play_once(music_track_find(Text{0x206850, "caught"}), duration);
    *following_music = no_music;
}

/// A noise counts for several frames. Another one soon after it is not heard.
void hear(PatrolData& patrol, f32& alert_time, Vec3& alert_point, const Vec3& point, u32 at_hero) {
    constexpr f32 rest = 3;  // seconds
    constexpr u32 frames = 10;
    // Exactly 3 seconds is still too soon. The time is set back to 0 below, so it has to grow past
    // the limit again before the next noise counts.
    if (!(alert_time > rest)) {
        return;
    }
    // Added, not set: a patrol with 4 frames left has 14 afterwards.
    patrol.heard_count += frames;
    patrol.heard_time = alert_time = 0;
    // With at_hero set, point is ignored. The alert point belongs to the whole kind, so a new
    // noise replaces the place for its other patrols too.
    alert_point = at_hero ? hero_position() : point;
    event_post(*patrol_alert_event, *root_object, 0);
    event_post(*patrol_alert_event, named_object_find(shared_object_name), 0);
}

u32 pick(f32 count) {
    // The cast cuts off the fraction: a draw of 0.7 with a count of 3 gives 2.1 and so index 2.
    // The index stays below count as long as the draw stays below 1.
    return static_cast<u32>(random_f32() * count);
}

}  // namespace

bool hero_has_hands_full() {
    // In this file only the catch by touch asks this; patrol_catch_within_reach does not.
    switch (hero_state()) {
        case HeroState::start_taking_card:  // he may have paid for it
        case HeroState::taking_card:
        case HeroState::taking_object:
        case HeroState::searching:
        case HeroState::lifting:
        case HeroState::reward:
        // These have begun with the loss of an item.
        case HeroState::start_using_item:
        case HeroState::start_throwing:
        case HeroState::throwing:
        case HeroState::start_throwing_follower:
        case HeroState::throwing_follower:
            return true;
        default:
            return false;
    }
}

// When the hero is out of reach, it returns before any flag is written, so earlier flags stay.
// While a shot camera runs, both flags are written as false instead.
GUEST_FUNCTION(sub_000A8970, patrol_catch_within_reach);
bool patrol_catch_within_reach(Ptr<ActionRecord> action) {
    if (hero_is_out_of_reach()) {
        return false;
    }
    const bool is_caught = !shot_camera_is_running();
    if (is_caught) {
        hero_caught_start();
        play_caught_music();
    }
    *hero_is_caught = action->data<ReachPatrolData>().has_caught = is_caught;
    return is_caught;
}

GUEST_FUNCTION(sub_000A6010, patrol_catch_on_contact);
void patrol_catch_on_contact(u32, Ptr<ActorRecord> touched, Ptr<ActionRecord> action) {
    const HeroState state = hero_state();
    // Without an action, nobody is a patrol any more who could let him go.
    if (!action || hero_is_out_of_reach() || hero_has_hands_full() || state == HeroState::start_flying ||
        state == HeroState::flying) {
        return;
    }
    const Ptr<ActorRecord> hero = *hero_actor;
    // Touching something other than the hero also gets this far, and then clears both flags below.
    const bool is_caught = !shot_camera_is_running() && touched == hero;
    if (is_caught) {
        // A spell still being cast is ended before the caught state replaces what the hero is
        // doing.
        spell_cast_end(hero, hero->controller.as<HeroController>());
        hero_caught_start();
        play_caught_music();
    }
    *hero_is_caught = action->data<ContactPatrolData>().has_caught = is_caught;
}

bool patrol_knock_down(const Patrol& patrol, f64 frame, Ptr<b8> has_knocked_down) {
    const Ptr<MultiPartModel> shown = patrol.character->models.last_played;
    // Holds the knock-down back only while the catching animation is still playing and has not
    // passed the frame. With frame 20 it waits at 20 and goes ahead at 20.5; a finished animation
    // or another model does not hold it back.
    const bool is_catching = shown == character_model(*patrol.action, CharacterModel::catch_hero).model &&
                             actor_is_animated(patrol.character) && !(multi_part_model_get_frame(shown) > frame);
    // Cleared even when the function returns false, so noises heard earlier do not count on during
    // a catch.
    patrol.data().heard_count = 0;
    if (*has_knocked_down || is_catching) {
        return false;
    }
    *alerted_patrol = patrol.action;
    // The rest of the work is handed over as a callback.
    hero_knock_down_start(false, patrol_knock_down_finish);
    *has_knocked_down = true;
    return true;
}

void patrol_release_forgotten_hero() {
    constexpr f32 longest_catch = 10;  // seconds
    static f32 caught_time = 0;
    const bool waits = hero_state() == HeroState::caught && *knock_down_state == KnockDownState::none;
    // The time lives on between calls and adds one frame's duration per call, so a second call in
    // a frame would make it run twice as fast. At 30 frames a second the limit is passed after
    // about 300 calls; one frame without waiting sets it back to 0.
    caught_time = waits ? caught_time + *frame_duration : 0;
    if (caught_time > longest_catch) {
        *contact_has_knocked_down = *reach_has_knocked_down = true;  // or the patrol does it again when it wakes
        *hero_is_caught = false;                                     // or the others say nothing any more
        hero_knock_down_start(false, patrol_knock_down_finish);
    }
}

GUEST_FUNCTION(sub_000A6100, patrol_knock_down_finish);
void patrol_knock_down_finish() {
    // The caught state ends first, then the offered action is emptied, and only then do the
    // scripts learn that he is back.
    hero_caught_end();
    context_action_offer({});
    event_post(*hero_respawn_event, named_object_find(shared_object_name), 0);
}

GUEST_FUNCTION(sub_000A6E50, patrol_alert);
void patrol_alert(const Vec3& point, u32 at_hero, Ptr<ActionRecord> action) {
    // Nobody knows of which kind the patrol is. Where one kind has the time, the other has flags, which are next to
    // nothing as a time.
    if (action) {
        auto& data = action->data<ContactPatrolData>();
        hear(data, data.alert_time, *contact_alert_point, point, at_hero);
    }
    // Outside the test because the function checks for a null action itself.
    patrol_alert_reach_kind(point, at_hero, action);
}

GUEST_FUNCTION(sub_000A8E80, patrol_alert_reach_kind);
void patrol_alert_reach_kind(const Vec3& point, u32 at_hero, Ptr<ActionRecord> action) {
    if (action) {
        auto& data = action->data<ReachPatrolData>();
        hear(data, data.alert_time, *reach_alert_point, point, at_hero);
    }
}

GUEST_FUNCTION(sub_000A6CF0, patrol_notice_pick_of_three);
// Gives 0 to 2, an index into the three entries of reach_chase_voices and its captions.
u32 patrol_notice_pick_of_three() {
    return pick(3);
}

GUEST_FUNCTION(sub_000A8E60, patrol_notice_pick_of_four);
// Gives 0 to 3, for the four entries of reach_caught_voices.
u32 patrol_notice_pick_of_four() {
    return pick(4);
}

GUEST_FUNCTION(sub_000A8E70, patrol_notice_pick_of_six);
// Gives 0 to 5, for the six entries of reach_search_voices. A larger table would need a larger
// count here, or its last lines would never be drawn.
u32 patrol_notice_pick_of_six() {
    return pick(6);
}

}  // namespace title
