// Gives the whole title its linked lists and its comparison of names without regard to case.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Links a node directly behind a list head or another node, notes its owner and returns the node.
inline constexpr Original<Ptr<ListNode>(Ptr<ListHead> after, Ptr<ListNode> node, Ptr<void> owner)> list_node_insert{
    0x0017C8A0};

/// Takes a node out of whatever list holds it; an unlinked node is left as it is.
inline constexpr Original<void(Ptr<ListNode> node)> list_node_unlink{0x0017C8D0};

}  // namespace title
