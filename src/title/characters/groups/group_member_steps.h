// Single steps of a group member: taking its turn, choosing a walk, touching the hero.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives a member the turn, unless another one has it.
void group_member_take_turn(Ptr<ActorRecord> character);

/// Returns how many of the three projectile effects are running.
u8 group_member_count_projectiles();

/// Tells whether all models of the character are loaded.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<GroupMember> record)> group_member_is_ready{0x00075160};

/// Starts a walk to a cell at a random distance or clear of a point; true when there is a path.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<GroupMember> record)> group_member_start_wander{
    0x000752B0};

/// Starts a walk to a random cell well away from the character; true when there is a path.
bool group_member_start_random_walk(Ptr<ActorRecord> character, Ptr<GroupMember> record);

/// Starts a walk to a point or a cell near it, else to a random cell; true when there is a path.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<GroupMember> record)> group_member_start_walk_near_point{
    0x00075420};

/// Starts a walk to a cell beyond a point, else to a random cell; true when there is a path.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<GroupMember> record)> group_member_start_walk_past_point{
    0x000754D0};

/// Lets the character leap at the hero.
void group_member_start_lunge(Ptr<ActorRecord> character, Ptr<GroupMember> record);

/// Called in the state block that slides the character along during an animation.
inline constexpr Original<void(Ptr<ActorRecord> character, Ptr<GroupMember> record)> group_member_slide_prepare{
    0x00075610};

/// Lets it go back to the nearest free cell of its grid.
void group_member_start_return(Ptr<ActorRecord> character, Ptr<GroupMember> record);

/// First test of the walking states, before a new walk is chosen: whether the character casts at the hero instead.
inline constexpr Original<bool(Ptr<ActorRecord> character, Ptr<GroupMember> record)> group_member_walk_check{
    0x00075780};

/// Tells whether the character touches the hero, who is then hit.
inline constexpr Original<bool(Ptr<ActorRecord> character, GroupMember& record)> group_member_touches_hero{0x00075960};

/// Lets it strike where it stands.
void group_member_start_strike(Ptr<ActorRecord> character, Ptr<GroupMember> record);

}  // namespace title
