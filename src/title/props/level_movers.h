// Runs two sliding parts and a turning part of one level, which set off when somebody stands at the right place.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Refreshes the frames of the three movers and tells whether all of them are there.
inline constexpr Original<bool()> level_movers_are_ready{0x000C6500};

/// Moves the progress of a sliding mover on, slow at both ends and faster in the middle.
inline constexpr Original<void(u16 slot)> level_mover_slide_advance{0x000C6550};

/// Stops the travel sound of a sliding mover and plays a random arrival sound.
inline constexpr Original<void(u32 sound)> level_mover_slide_sound_stop{0x000C65D0};

/// Stops all travel sounds of the sliding movers.
inline constexpr Original<void()> level_movers_silence{0x000C6650};

/// Starts the travel sound of the turning mover.
inline constexpr Original<void()> level_mover_turn_sound_start{0x000C66A0};

/// Stops the travel sound of the turning mover and plays a random arrival sound.
inline constexpr Original<void()> level_mover_turn_sound_stop{0x000C66C0};

/// Starts one of the two travel sounds of a sliding mover and returns its number.
inline constexpr Original<u32(u32 slot)> level_mover_slide_sound_start{0x000C6730};

/// Tells whether an actor is inside a presence box.
inline constexpr Original<bool(Ptr<VolumeDef> box, Ptr<ActorRecord> actor)> level_mover_box_contains{0x000C6790};

/// Switches the movers off until the next set-up.
inline constexpr Original<void()> level_movers_switch_off{0x000C6820};

/// Returns the index of the part of that name in the room of the movers, or -1.
inline constexpr Original<s32(Ptr<char> name)> level_movers_find_part{0x000C6830};

/// Puts every mover back to its start and stops the travel sounds.
inline constexpr Original<void()> level_movers_reset{0x000C6880};

/// Tells whether the turning mover may leave its far angle: the hero is in its call box.
inline constexpr Original<bool(u32 unused)> level_mover_turn_may_return{0x000C68F0};

/// Tells whether a character of class 2 or 25 is inside a presence box.
inline constexpr Original<bool(Ptr<VolumeDef> box)> level_mover_box_is_occupied{0x000C6990};

/// Tells whether a character stands in a box of a mover and has to wait there.
inline constexpr Original<bool(Ptr<ActorRecord> character)> level_mover_holds_character{0x000C6A90};

/// Clears the records of the three movers, looks up their parts and puts them to their start.
inline constexpr Original<void()> level_movers_reset_slots{0x000C6D70};

/// Tells whether the turning mover may leave its start: the hero is in its call box and both clear boxes are empty.
inline constexpr Original<bool(u32 unused)> level_mover_turn_may_leave{0x000C6E10};

/// Tells whether a sliding mover may leave end P: nobody is on it or waits there, and somebody waits at end Q.
inline constexpr Original<bool(u16 slot)> level_mover_slide_may_leave_p{0x000C6ED0};

/// Tells whether a sliding mover may leave end Q: nobody is on it or waits there, and somebody waits at end P.
inline constexpr Original<bool(u16 slot)> level_mover_slide_may_leave_q{0x000C7050};

/// Finds the room, the parts and the presence boxes of the movers at level set-up and switches them on.
inline constexpr Original<void()> level_movers_set_up{0x000C71D0};

/// Moves the turning mover for one frame between its two angles.
inline constexpr Original<void()> level_mover_turn_update{0x000C73C0};

/// Moves the two sliding movers and the turning one for one frame.
inline constexpr Original<void()> level_movers_update{0x000C7600};

}  // namespace title
