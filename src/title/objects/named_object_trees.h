// Freezes, resumes, places and destroys an object together with all its parts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Destroys a frame with all that hangs below it, except visitors from other places.
void named_object_release_frames(Ptr<SceneFrame> frame);

/// Destroys an object with its parts, frames and owned records, and whatever still names it in the table and in events.
void named_object_release(Ptr<NamedObject> object);

/// Releases what an object or its template holds besides frame, parts and name.
void named_object_release_holdings(Ptr<NamedObject> object);

/// Stops sound or animation of an object and its parts, once, and lets their files be unloaded.
void named_object_freeze(Ptr<NamedObject> object);

/// Undoes a freeze of an object and its parts, and restarts the loops of what is active or opened.
void named_object_resume(Ptr<NamedObject> object);

/// Measures an object and its parts, each once its models are loaded.
void named_object_place(Ptr<NamedObject> object);

/// Suspend and resume every model in a frame tree.
void named_object_suspend_models(Ptr<SceneFrame> frame);

void named_object_resume_models(Ptr<SceneFrame> frame);

inline constexpr Text opened_property{0x1FBE2C, "opened"};  // above 0.5 once the object has been used
inline constexpr Text active_property{0x1FBEA8, "active"};  // 1 while an object that others follow is moving

}  // namespace title
