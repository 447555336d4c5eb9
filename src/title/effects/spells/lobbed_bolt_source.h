// Stands for the effect from which a bolt is lobbed at the hero and shows nothing itself.
#pragma once

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/records.h"

namespace title {

struct LobbedBoltSource : CommandedEffect {};
static_assert(sizeof(LobbedBoltSource) == 272);

inline constexpr Ptr<u32> lobbed_bolt_source_node_type{0x353980};

}  // namespace title
