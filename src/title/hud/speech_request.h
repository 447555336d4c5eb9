// Finds the voice and lip-sync files of a line and hands them to the speech module.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Gives the speaker's face frames the lip-sync weights, or their saved ones back for 0; returns the next free save
/// index.
inline constexpr Original<u32(Ptr<SceneFrame> frame, Ptr<TypedObject> weights, u32 index)> speech_set_face{0x0004F550};

/// Speaks the line of a key with lip-sync on the speaker.
inline constexpr Original<void(Ptr<ActorRecord> speaker, Ptr<char> key)> speech_speak{0x0004F6B0};

/// Speaks the line of a key without a speaker.
inline constexpr Original<void(u32 unused, Ptr<char> key)> speech_speak_without_speaker{0x0004FB10};

}  // namespace title
