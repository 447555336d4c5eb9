// Objects that react in their own way when a spell strikes them.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Record of an object that reacts in its own way to spells.
struct ReactiveCreatureData {
    /// Each kind has some of them.
    enum State : s32 {
        plain = 0,
        opening = 1,
        closing = 2,
        open = 5,
        closed = 6,
        struck_growing = 7,  // growing because a spell has struck it
        struck_shrinking = 8,
        growing = 9,  // because a script wants it
        shrinking = 10,
        large = 11,
        small = 12,
        full = 13,  // of pickups
        emptied = 14,
        bouncing = 15,
        fixed = 18,
        loose = 19,  // after the first hit
        held = 23,   // until a script frees it
        freed = 24,
        released = 25,
        whole = 28,
        burst = 29,
    };

    /// As properties tell it.
    struct Animation {
        u32 first_frame;
        u32 last_frame;
        f32 rate;  // frames in a second
    };

    State state;
    u8 unknown_4[12];
    Mat4 start_place;
    f32 reaction_time;    // game_clock when it began; a loose one counts its hits here
    Animation animation;  // of its own; empty without one
    u8 unknown_96[4];
    Ptr<NamedObject> linked_object;  // named by a property; may be null
    s32 kind;                        // 1 to 17
    u8 unknown_108[16];
    Vec4 start_position;
    u8 unknown_140[4];
    u8 reaction_flag;  // given to the last reaction
    b8 has_linked_object;
    u8 unknown_146[2];
    f32 number;         // value of creature_number_property; its use is not known
    u32 reaction_word;  // cleared with each reaction
    u8 unknown_156[4];
    s32 unknown_160;  // -1 at the start, as unknown_176
    u8 unknown_164[12];
    s32 unknown_176;
    u8 unknown_180[12];
};
static_assert(sizeof(ReactiveCreatureData) == 192);

/// Lets an object that a spell has struck react by its kind and the spell.
inline constexpr Original<void(Ptr<ActorRecord> object, u8 flag)> reactive_creature_react{0x00068670};

/// Releases an object that was held, with the animation for that.
void reactive_creature_release(Ptr<ActorRecord> object);

/// Lets an object of the kind that grows shrink for a small value, and grow for any other.
void reactive_creature_switch_growing(Ptr<ActorRecord> object, f32 value);

/// Runs the object for one frame: animations, events and its linked mover.
inline constexpr Original<void(Ptr<ActorRecord> object)> reactive_creature_update{0x00068BE0};

/// Closes the object for a small value, and opens it for any other, with the animation for that.
void reactive_creature_switch(Ptr<ActorRecord> object, f32 value);

/// Builds the object's record when its behaviour state begins and chooses its first state by its kind.
inline constexpr Original<void(Ptr<ActorRecord> object)> reactive_creature_create{0x00069130};

/// Posts an event for a struck object and may start a script of the one that it is linked with, which may be null.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<NamedObject> linked, u32 flag)>
    reactive_creature_run_script{0x0009FAA0};

}  // namespace title
