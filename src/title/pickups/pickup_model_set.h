// The models of the collect animation, which pickups of one kind share.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Returns the shared set of three collect models of that name with one use more, loading it for the first user.
inline constexpr Original<Ptr<PickupModelSet>(Ptr<char> name)> pickup_model_set_acquire{0x0005AB90};

}  // namespace title
