// Linked lists whose nodes are part of the records that they link.
#pragma once

#include "guest/guest.h"

namespace title {

struct ListNode;

struct ListHead {
    Ptr<ListNode> first;
};

/// A node is also the head of the nodes behind it.
struct ListNode {
    Ptr<ListNode> next;
    Ptr<ListHead> previous;  // the list's head for the first node; null: in no list
    Ptr<void> owner;         // the record that it stands for

    ListHead& as_head() { return reinterpret_cast<ListHead&>(*this); }
};
static_assert(sizeof(ListNode) == 12);

/// Links a node directly behind a list's head or another node, notes its owner and returns the node.
Ptr<ListNode> list_node_insert(ListHead& after, ListNode& node, Ptr<void> owner);

/// Takes a node out of whatever list holds it.
void list_node_unlink(ListNode& node);

}  // namespace title
