// The record of every hero, character and creature, and what others tell it.
#pragma once

#include "guest/guest.h"
#include "title/objects/named_objects.h"
#include "title/records.h"

namespace title {

/// What another object does to an actor: a hit, a request or a hold; cleared as a whole once it is dealt with.
struct ActorMessage {
    enum Kind : u16 {
        hit = 1,
        first_double_hit = 10,  // answered in two ways, as variant tells
        second_double_hit = 11,
    };

    Vec3 place;  // where it happens, mostly a place in the world
    u8 unknown_12[4];
    Ptr<ActorRecord> source;  // who hits, seizes or holds the actor
    f32 hold_time;            // seconds left of a hold; -1: it does not run out
    Kind kind;
    u8 variant;       // of kinds 10 and 11; not 0: the second reaction
    u8 hold_mark[4];  // two values of the hold, 0, and its state (bits 0 and 1: started; bit 2: ended)
    b8 is_pending;    // the message waits to be dealt with
    b8 is_held;       // a hold is running; no new message is written meanwhile
    f32 damage;       // taken off the health of who is hit
    u32 effect_type;  // node type of the effect that hit; 0: none
    u8 unknown_44[12];
};
static_assert(sizeof(ActorMessage) == 56);

/// Hero, character or creature: a NamedObject with behaviour state and message block.
struct ActorRecord : NamedObject {
    /// Record of its kind or behaviour state: HeroController, CharacterClassRecord, ActorStateData, OpponentControl;
    /// null without one.
    Ptr<void> controller;

    // What scripts give its behaviour state to work with. Each state reads these words in its own way.
    union {
        Ptr<NavGrid> state_grid{};
        Ptr<CurvePath> pacing_path;  // of PacingCharacter
    };
    union {
        Ptr<CurvePath> state_path{};
        Ptr<NamedObject> first_alternating_object;  // of the spell opponent
    };
    union {
        Ptr<NamedObject> state_target{};
        Ptr<NamedObject> second_alternating_object;  // of the spell opponent
    };
    Vec3 state_position;  // world place given to behaviour state 43
    Vec3 state_stand;     // place given to behaviour state 43 with a facing
    Vec3 state_facing;    // third row of the frame given to behaviour state 43
    u8 unknown_272[460];
    // The same, for states that roam on a grid or follow a path.
    union {
        Ptr<CurvePath> walk_path{};
        Ptr<NavGrid> roaming_grid;  // of ThrowingCharacter and the classes of CharacterClassRecord
    };
    union {
        Ptr<NavGrid> walk_grid{};
        f32 roaming_range;  // of the same
    };
    u32 walk_value;  // number, or a flag in its first byte
    u8 unknown_744[20];
    ActorMessage message;  // pending hit, request or hold
    u8 unknown_820[68];
};
static_assert(sizeof(ActorRecord) == 888);

/// The middle of the actor in the world, and where he stands, whatever the height of his box.
Vec3 actor_position(Ptr<ActorRecord> actor);
Vec3 actor_foot(Ptr<ActorRecord> actor);

/// Where the box around the actor's body is in the world. Its half size is that of his volume.
Mat4 actor_body_place(const ActorRecord& actor);

}  // namespace title
