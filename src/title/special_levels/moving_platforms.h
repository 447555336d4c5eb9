// Runs two sliding parts and a turning part of one level, which set off when somebody stands at the right place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/released.h"

namespace title {

/// Part of a level that slides or turns to those who wait for it.
struct MovingPlatform {
    /// Sliding parts have the first four, turning ones the others.
    enum State : s32 {
        waiting_at_top = 0,
        waiting_at_bottom = 1,
        sliding_to_top = 2,
        sliding_to_bottom = 3,
        waiting_at_far_angle = 4,
        waiting_at_start_angle = 5,
        turning_out = 6,
        turning_back = 7,
    };

    State state;
    f32 wait_end;      // game clock
    f32 progress;      // 0 to 1 on the way
    f32 speed;         // progress in a frame
    f32 angle;         // degrees
    Vec3 top;          // ends of a sliding part
    Vec3 bottom;       // of a sliding part
    Vec3 start;        // of the present trip
    Vec3 destination;  // of the present trip
    Vec3 position;
    Ptr<SceneFrame> frame;  // of its part; null while the room is switched off
    s32 instance_index;     // of its part in the room; -1: not found
    u32 sound;              // number of the travel sound, 0 to 3
};
static_assert(sizeof(MovingPlatform) == 92);

/// At the start of their level: finds the room, the platforms and where the hero can stand on them.
void moving_platforms_set_up();

/// They stand still until the next level that has them.
void moving_platforms_switch_off();

/// Puts every mover back to its start and stops the travel sounds.
void moving_platforms_reset();

/// Moves the two sliding movers and the turning one for one frame.
void moving_platforms_update();

/// Tells whether a character stands in a box of a mover and has to wait there.
inline constexpr Original<bool(Ptr<ActorRecord> character)> moving_platform_holds_character{0x000C6A90};

inline constexpr Array<MovingPlatform, 3> moving_platforms{held<0x33F740>};  // two sliding ones and a turning one

inline constexpr Ptr<b8> platforms_are_active{0x33F86C};

inline constexpr Ptr<Ptr<RoomRecord>> platforms_room{held<0x33F72C>};  // null: the level has none

inline constexpr Text marked_part_2_name{0x207BAC, "moving part 2"};  // hidden from the start

// Boxes in which somebody may stand

enum class SliderEnd : u32 { top, bottom };

/// Those at one end of a sliding mover.
struct SliderBoxes {
    Ptr<VolumeDef>& clear;        // must be empty before it leaves
    Ptr<VolumeDef>& call;         // who stands there calls it, or keeps it
    Ptr<VolumeDef>& first_hold;   // characters wait there until it has come
    Ptr<VolumeDef>& second_hold;  // as well; that at the top of slider 0 belongs to the turning mover
};
SliderBoxes moving_platform_slider_boxes(u32 slider, SliderEnd end);

inline constexpr Ptr<Ptr<VolumeDef>> turn_call_box{held<0x33F860>};  // the hero in it starts the turning mover

inline constexpr Ptr<Ptr<VolumeDef>> turn_return_box{held<0x33F708>};  // the hero in it calls the turning mover back

/// Must be empty before the turning mover leaves its start.
inline constexpr Ptr<Ptr<VolumeDef>> turn_clear_box{held<0x33F85C>};

// Steps of the set-up

/// Clears the records of the three movers, looks up their parts and puts them to their start.
void moving_platforms_reset_slots();

/// Returns the index of the part of that name in the room of the movers, or -1.
s32 moving_platforms_find_part(Ptr<char> name);

// Steps of the update: who stands where

/// Refreshes the frames of the three movers and tells whether all of them are there.
bool moving_platforms_are_ready();

/// Tells whether an actor is inside a presence box.
bool moving_platform_box_contains(Ptr<VolumeDef> box, Ptr<ActorRecord> actor);

/// Tells whether a character of class 2 or 25 is inside a presence box.
bool moving_platform_box_is_occupied(Ptr<VolumeDef> box);

/// Tell whether a sliding mover may leave an end: nobody is on it or waits there, and somebody waits at the other end.
bool moving_platform_slide_may_leave_top(u16 slot);
bool moving_platform_slide_may_leave_bottom(u16 slot);

/// Tells whether the turning mover may leave its start: the hero is in its call box and both clear boxes are empty.
bool moving_platform_turn_may_leave(u32 unused);

/// Tells whether the turning mover may leave its far angle: the hero is in its call box.
bool moving_platform_turn_may_return(u32 unused);

// Steps of the update: motion and sounds

/// Moves the progress of a sliding mover on, slow at both ends and faster in the middle.
void moving_platform_slide_advance(u16 slot);

/// Moves the turning mover for one frame between its two angles.
inline constexpr Original<void()> moving_platform_turn_update{0x000C73C0};

/// Starts one of the two travel sounds of a sliding mover and returns its number.
u32 moving_platform_slide_sound_start(u32 slot);

/// Stops the travel sound of a sliding mover and plays a random arrival sound.
void moving_platform_slide_sound_stop(u32 sound);

/// Starts the travel sound of the turning mover.
void moving_platform_turn_sound_start();

/// Stops the travel sound of the turning mover and plays a random arrival sound.
void moving_platform_turn_sound_stop();

/// Stops all travel sounds of the sliding movers.
void moving_platforms_silence();

}  // namespace title
