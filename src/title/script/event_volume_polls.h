// Raises events when an object enters or leaves a volume and at button prompts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fires each frame while the target is inside the volume.
void event_poll_volume_inside(Ptr<EventBinding> binding);

/// Fires and knocks the hero down when the target is inside the box.
void event_poll_hazard_box(Ptr<EventBinding> binding);

/// Fires each frame while the target is outside the volume.
void event_poll_volume_outside(Ptr<EventBinding> binding);

/// Offers context action 6 in the volume and fires on the action button.
void event_poll_prompt_6(Ptr<EventBinding> binding);

/// Offers context action 37 in the volume and fires on the action button.
void event_poll_prompt_37(Ptr<EventBinding> binding);

/// Offers context action 3 in the volume; on the action button cancels a cast and fires.
void event_poll_prompt_3(Ptr<EventBinding> binding);

}  // namespace title
