// Plays the scripted sequence in which the hero takes a level object, carries it and hands it over.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Scratch area of HeroState::taking_object, in which the hero receives an object and holds it. More may follow.
struct HeroHeldObjectState {
    enum Phase : u8 {
        beginning = 0,
        waiting = 1,
        holding = 2,
    };

    u8 variant;  // as in the InteractionCandidate
    Phase phase;
    u8 unknown_2[64];
    char first_model_name[64];
    char second_model_name[64];
    char third_model_name[64];
    Ptr<MultiPartModel> approach_model;  // its animation leads him to the object
    Ptr<MultiPartModel> first_model;
    Ptr<MultiPartModel> second_model;
    Ptr<MultiPartModel> third_model;
    u8 unknown_276[12];
    Mat4 approach;            // copy of the target
    Mat4 start;               // his place when he began
    Mat4 target;              // his place at the object
    f32 wait_time;            // seconds left of phase 1
    Ptr<NamedObject> source;  // object before which he stands
    Ptr<NamedObject> object;  // that he receives
    b8 object_is_taken;
    b8 unknown_493;          // cleared in each frame
    Ptr<SceneFrame> effect;  // belongs to the hero, shown as he receives the object
};
static_assert(offsetof(HeroHeldObjectState, effect) == 496);

/// Starts HeroState::taking_object: sets the names of its models and finds the object that the hero will receive.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_held_object_enter{
    0x000829A0};

/// Steps the sequence of HeroState::taking_object: wait, take the object, carry it, trigger its effect and end.
inline constexpr Original<void(Ptr<ActorRecord> hero, Ptr<HeroController> controller)> hero_held_object_update{
    0x00094DD0};

}  // namespace title
