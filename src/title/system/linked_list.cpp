// Links and unlinks list nodes.
#include "title/system/linked_list.h"

namespace title {

GUEST_FUNCTION(sub_0017C8A0, list_node_insert);
Ptr<ListNode> list_node_insert(Ptr<ListHead> after, Ptr<ListNode> node, Ptr<void> owner) {
    const Ptr<ListNode> following = after->first;
    *node = {following, after, owner};
    if (following) {
        following->previous = node.as<ListHead>();
    }
    after->first = node;
    return node;
}

GUEST_FUNCTION(sub_0017C8D0, list_node_unlink);
void list_node_unlink(Ptr<ListNode> node) {
    if (node->previous) {
        node->previous->first = node->next;
    }
    if (node->next) {
        node->next->previous = node->previous;
    }
    node->next = nullptr;
    node->previous = nullptr;
}

}  // namespace title
