// What the hero is doing, which nearly every room asks for.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace HeroStates {
/// What the hero does. A state whose name begins with start asks for the one behind it, which takes over in the next
/// frame.
enum HeroState : s32 {
    start_on_foot = 1,  // also what most states end with
    on_foot = 2,
    start_attached = 3,
    attached = 4,  // holds on to a touched object and moves with it
    start_mounting = 5,
    mounting = 6,  // climbs onto a ledge
    start_forced_move = 7,
    forced_move = 8,  // moved by the room that he is in
    start_pushing = 9,
    pushing = 10,  // grips an object, to push and pull it
    start_crossing = 11,
    crossing = 12,  // jumps from an edge to a place beyond it
    start_airborne = 13,
    airborne = 14,  // jumps or falls
    start_hanging = 17,
    hanging = 18,  // from a ledge
    start_at_wall = 19,
    at_wall = 20,  // stands and steps with his back to it
    start_aiming = 21,
    aiming = 22,  // faces the object in focus
    start_dodging = 23,
    dodging = 24,  // a quick move to one side
    start_releasing_spell = 25,
    releasing_spell = 26,
    start_idling = 27,
    idling = 28,
    held = 29,  // by a script or a camera shot
    start_hit = 30,
    hit = 31,
    start_queued_move = 32,
    queued_move = 33,
    caught = 34,
    start_door = 35,
    door = 36,  // goes through it
    start_flying = 37,
    flying = 38,
    start_carrying = 39,
    carrying = 40,
    start_riding = 41,
    riding = 42,  // on a vertical course
    start_taking_object = 43,
    taking_object = 44,
    start_taking_card = 45,
    taking_card = 46,
    start_searching = 47,
    searching = 48,
    start_using_item = 49,
    using_item = 50,
    start_sliding_object = 51,
    sliding_object = 52,  // pushes one of sliding_places aside
    start_throwing = 55,
    throwing = 56,
    start_throwing_follower = 57,
    throwing_follower = 58,
    start_unlocking = 59,
    unlocking = 60,  // casts the spell that opens locks
    start_reward = 63,
    reward = 64,  // an object fills an item for him
    start_launched = 65,
    launched = 66,  // thrown through the air
    collapsing = 67,
    knocked_down = 68,
    start_lifting = 69,
    lifting = 70,
    start_retrieving = 71,
    retrieving = 72,  // takes up what he has thrown
};
}  // namespace HeroStates
using HeroStates::HeroState;

}  // namespace title
