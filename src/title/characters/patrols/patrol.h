// What the patrols of both kinds share: they walk their path, look and listen, go to look, chase the hero, and come
// back.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/characters/path_walk_steps.h"
#include "title/records.h"
#include "title/system/case_table.h"
#include "title/system/released.h"

namespace title {

/// Begin of the ActionRecord data of a patrol.
struct PatrolData : PathWalkData {
    u8 unknown_24[200];
    u32 heard_count;  // frames in which it heard the hero; it reacts from the sixth on
    f32 heard_time;   // seconds since it last heard him
};
static_assert(sizeof(PatrolData) == 232);

/// When a patrol says something.
enum class PatrolOccasion { search, chase, caught };

struct Patrol;

/// What a patrol does in a state.
using PatrolStep = StateStep<ActionState, Patrol&>;

/// What tells the kinds of patrol apart where they do the same.
struct PatrolKind {
    ActionState walking;
    ActionState idling;
    ActionState chase_start;
    ActionState chasing;
    ActionState return_start;
    ActionState returning;
    ActionState alerted;
    ActionState investigating;
    ActionState rejoining;
    Ptr<Vec3> alert_point;  // where it goes to look
    void (*say)(const Patrol& patrol, PatrolOccasion occasion);
    const PatrolStep* (*find_step)(ActionState state);  // null: none
};

/// A patrol in this frame.
struct Patrol {
    const PatrolKind& kind;
    Ptr<ActorRecord> character;
    Ptr<ActionRecord> action;
    u32 awareness;  // AwarenessFlags
    Vec3 hero;      // his middle

    PatrolData& data() const { return action->data<PatrolData>(); }
};

/// Clears the timers of a patrol, finds its entry on the grid, and chooses by language how long its lines stay. The
/// tables of the image tell the time for languages 3 to 11.
void patrol_begin(Ptr<ActorRecord> character, Ptr<ActionRecord> action, Ptr<const u32> line_time_entries,
                  Ptr<const u8> line_time_cases);

/// Notes that a patrol has just begun to say something, with a caption or without one.
void patrol_note_line(Ptr<char> caption);

/// Takes the last line of any patrol away, and gives the word back, when its time is over or somebody else speaks.
/// Called in every frame.
void patrol_follow_line();

/// Lets the patrol have the word when nobody else speaks.
bool patrol_take_word(Ptr<ActorRecord> character);

/// Lets the patrol look and listen, take the step of its state, and stand where its action record says.
void patrol_act(Patrol& patrol, f32& alert_time);

// Parts of what it does in its states.

/// Plays the model in a loop once the present animation has ended.
void patrol_keep_playing(const Patrol& patrol, CharacterModel model);

/// Whether it sees the hero before it, and may chase him.
bool patrol_notices_hero(const Patrol& patrol);

/// Goes to look where it hears the hero, when it has not just done so.
void patrol_heed_noise(const Patrol& patrol);

void patrol_set_off(const Patrol& patrol);
void patrol_watch_from_path(const Patrol& patrol, bool heeds_noise);
void patrol_step_on_path(const Patrol& patrol);

/// Plans a way to the hero; false when there is none.
bool patrol_plan_chase(const Patrol& patrol);

/// Plans the way anew while it sees the hero, and gives up when it has lost him.
void patrol_keep_up(const Patrol& patrol);

/// Turns away from who stood in its way for a frame; true when it is done.
bool patrol_turn(const Patrol& patrol);

/// Plans the way back to the path. It ends in a direction along the path unless another one is given.
void patrol_plan_return(const Patrol& patrol, const Vec2* direction);

// What both kinds do in these states.

void patrol_go_to_look(Patrol& patrol);
void patrol_investigate(Patrol& patrol);
void patrol_idle(Patrol& patrol);
void patrol_start_chase(Patrol& patrol);
void patrol_return(const Patrol& patrol, bool heeds_noise);
void patrol_rejoin(Patrol& patrol);

inline constexpr Number first_sight_time{0x1FABC8, 0.01};  // from which a patrol counts how long it sees the hero
inline constexpr Ptr<f32> patrol_line_time{0x2180E4};      // seconds a patrol's line stays; set by language

/// Last patrol that began or caught the hero; his effects alert it where they hit.
inline constexpr Ptr<Ptr<ActionRecord>> alerted_patrol{held<0x33E6D0>};

inline constexpr Ptr<Ptr<ActorRecord>> speaking_patrol{held<0x33E940>};  // whose line is shown; null: none

inline constexpr Text voice_property{0x206D28, "voice"};  // not 0: the character takes the second set of lines

}  // namespace title
