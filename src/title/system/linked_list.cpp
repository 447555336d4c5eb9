// Links and unlinks list nodes.
#include "title/system/linked_list.h"

namespace title {

// Both functions rely on a node beginning with the same pointer as a head, so the first node needs
// no case of its own: its previous is the list's head.
GUEST_FUNCTION(sub_0017C8A0, list_node_insert);
Ptr<ListNode> list_node_insert(ListHead& after, ListNode& node, Ptr<void> owner) {
    const auto self = Ptr<ListNode>::of(node);
    node = {after.first, Ptr<ListHead>::of(after), owner};
    if (node.next) {
        node.next->previous = Ptr<ListHead>::of(node.as_head());
    }
    after.first = self;
    return self;
}

GUEST_FUNCTION(sub_0017C8D0, list_node_unlink);
void list_node_unlink(ListNode& node) {
    if (node.previous) {
        node.previous->first = node.next;
    }
    if (node.next) {
        node.next->previous = node.previous;
    }
    // Null links make a second unlink do nothing.
    node.next = nullptr;
    node.previous = nullptr;
}

}  // namespace title
