// Raises events when an object enters or leaves a volume and at button prompts.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Fires each frame while the target is inside the volume.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_volume_inside{0x00054CD0};

/// Fires and knocks the hero down when the target is inside the box.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_hazard_box{0x00054EA0};

/// Fires each frame while the target is outside the volume.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_volume_outside{0x00055000};

/// Offers context action 6 in the volume and fires on the action button.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_prompt_6{0x000551C0};

/// Offers context action 37 in the volume and fires on the action button.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_prompt_37{0x00055220};

/// Offers context action 3 in the volume; on the action button cancels a cast and fires.
inline constexpr Original<void(Ptr<EventBinding> binding)> event_poll_prompt_3{0x00055280};

}  // namespace title
