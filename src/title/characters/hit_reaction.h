// Makes a character react to a hit, and ends it when it has taken enough hits.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells a listener that a character was hit.
struct HitReport {
    Ptr<ActorRecord> source;  // who hit; null from watch_and_react
    Ptr<ActorRecord> target;  // the character that was hit
    Vec3 place;
    u8 unknown_20[12];
};
static_assert(sizeof(HitReport) == 32);

/// Handles a hit: takes it off the character's hit count and starts the reaction or the defeat of its action kind.
void hit_reaction_handle(Ptr<ActorRecord> character, Ptr<ActionRecord> action);

/// Tells the listener of a hit on the character.
void hit_reaction_report(Ptr<ActorRecord> character, Ptr<ActorRecord> source);

/// Whether a spell struck that was cast well, even if the hero has tapped another button since.
bool hit_is_strong(const ActorMessage& message);

}  // namespace title
