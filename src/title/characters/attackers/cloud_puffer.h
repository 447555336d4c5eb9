// A creature that puffs out air which makes the hero dizzy, until he strikes it down and takes what it guarded.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Its record. More may follow.
struct CloudPuffer {
    /// The game's own table says which step belongs to most of these.
    enum State : u32 {
        starting = 0,
        waking = 1,
        settling = 2,
        resting = 3,
        puffing = 4,
        falling = 6,  // after a hit
        lying = 7,
    };

    Ptr<MultiPartModel> models[7];
    State state;
    Ptr<EffectObject> effect;
    u8 unknown_36[4];
    b8 rests_longer;       // and puffs no cloud the next time; who sets it is not known
    b8 is_hit;             // reacts to a hit only once
    b8 effect_is_started;  // in the present state
    Vec3 position;         // from which the nearness of the hero is measured
    u8 unknown_56[8];
    f32 state_end;          // game clock; until then the hero suffers near by
    Ptr<NamedObject> part;  // named after the actor; its property tells that the actor was hit
    Ptr<f32> part_value;    // value of a property of the part
};
static_assert(offsetof(CloudPuffer, part_value) == 72);

/// True when all its models are ready.
bool cloud_puffer_ready(Ptr<CloudPuffer> record);

/// Allocates the actor's record, loads its models and finds its named object and properties.
inline constexpr Original<void(Ptr<ActorRecord> actor)> cloud_puffer_create{0x0009D2D0};

/// Runs nearness, hit reaction and the eight-state machine of the actor for one frame.
inline constexpr Original<void(Ptr<ActorRecord> actor)> cloud_puffer_update{0x0009D3C0};

/// Releases the models, the shared camera effect and the record.
void cloud_puffer_destroy(Ptr<ActorRecord> actor);

/// Damage that its touch does to the hero; value of a property.
inline constexpr Ptr<f32> cloud_puffer_damage{0x33E250};

inline constexpr Ptr<b8> cloud_puffer_tints_view{0x356519};  // the actors hold a share of the camera effect

/// 1: the actor was hit; set to 0 when the hero takes its part up.
inline constexpr Text is_down_property{0x20629C, "down"};

}  // namespace title
