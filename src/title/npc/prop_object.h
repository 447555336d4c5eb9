// Props that characters bring out, work with and put away.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// First-frame initialiser of a prop; it sets the initialised flag; the rest is not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<PropStateRecord> state)> prop_object_prepare{0x0007A8F0};

/// Loads the seventeen models of the object into its state record.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<PropStateRecord> state)> prop_object_load_models{
    0x0007AB50};

/// Tells whether all models of the object are loaded.
inline constexpr Original<bool(Ptr<ActorRecord> object, Ptr<PropStateRecord> state)> prop_object_is_ready{0x0007ACC0};

/// Returns the state byte of a prop object.
inline constexpr Original<u8(Ptr<ActorRecord> object)> prop_object_get_state{0x0007ADD0};

/// Takes a free slot for a prop object, makes its state record, loads its models and hides it.
inline constexpr Original<void(Ptr<ActorRecord> object)> prop_object_create{0x0007ADE0};

/// Brings out the prop that a character is to work with and returns it; not all explained yet.
inline constexpr Original<Ptr<ActorRecord>(Ptr<ActorRecord> character)> prop_object_bring_out{0x0007C690};

/// Hides a prop object after use and drops its lights and attached sprites.
inline constexpr Original<void(Ptr<Ptr<ActorRecord>> holder)> prop_object_put_away{0x0007C7B0};

/// Tells the class of carried objects that one was put into a socket and starts animations; not explained yet.
inline constexpr Original<void(Ptr<ActorRecord> object, Ptr<NamedObject> socket)> prop_object_enter_socket{0x0007C960};

}  // namespace title
