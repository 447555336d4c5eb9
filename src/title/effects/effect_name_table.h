// Creates effects by name and leaves out those that a level must not show.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the class name to look up: the given one, a replacement, or a name that no class has where the level must
/// not show the effect.
inline constexpr Original<Ptr<char>(Ptr<char> class_name, Ptr<char> instance_name), Registers<EAX, EDI>>
    effect_name_remap{0x0013CF30};

/// Creates an effect of a named class under a name of its own and returns it; 0 for an unknown or suppressed one.
inline constexpr Original<Ptr<EffectObject>(Ptr<char> class_name, Ptr<char> instance_name)> effect_create_by_name{
    0x0013D750};

}  // namespace title
