// Freezes, resumes, places and destroys an object together with all its parts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<char> opened_property{0x1FBE2C};  // above 0.5 once the object has been used
inline constexpr Ptr<char> active_property{0x1FBEA8};  // 1 while an object that others follow is moving

/// Releases a frame and all frames attached below it.
inline constexpr Original<void(Ptr<SceneFrame> frame)> named_object_release_frames{0x00025640};

/// Destroys an object with its parts, frames and owned records and clears its table entries.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_release{0x000256E0};

/// Stops sound or animation of an object and its parts, once.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_freeze{0x00025C90};

/// Undoes a freeze for an object and its parts and restarts three classes' idle loops; nothing in game state 7.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_resume{0x00025DE0};

/// Measures an object and its parts once their models are loaded.
inline constexpr Original<void(Ptr<NamedObject> object)> named_object_place{0x00025FA0};

/// Suspends the model instance of every model frame in the tree.
inline constexpr Original<void(Ptr<SceneFrame> frame)> named_object_suspend_models{0x0014B570};

/// Resumes the model instance of every model frame in the tree.
inline constexpr Original<void(Ptr<SceneFrame> frame)> named_object_resume_models{0x0014B990};

}  // namespace title
