// Gives the hero what the multiworld sends him.
#pragma once

namespace ap {

/// Gives the next few items, in the order in which they were sent.
void deliver_items();

}  // namespace ap
