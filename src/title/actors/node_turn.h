// Turns one part of a character's model, such as the head, toward the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Turns the part a little further towards the hero, or back to where the animation has it.
void node_turn_update(Ptr<ActorRecord> character, Ptr<ActionRecord> action, bool on);

/// How far from straight ahead the character sees the hero, in radians.
f32 node_turn_angle_to_hero(Ptr<ActorRecord> character);

/// Shows a node of the character's model turned about the upright axis.
void node_turn_show(Ptr<ActorRecord> character, s32 node, f32 angle);

inline constexpr Number negative_node_turn_limit{0x2053D4, -0.8};  // radians; to the other side

}  // namespace title
