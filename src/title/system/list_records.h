// Goes through the records of a linked list.
#pragma once

#include "guest/guest.h"
#include "title/system/linked_list.h"

namespace title {

/// The records of a list, as a loop needs them. Each may leave the list in its turn.
template <class Record>
struct ListRecords {
    struct Iterator {
        Ptr<ListNode> node;
        Ptr<ListNode> next = node ? node->next : nullptr;  // noted before the record can leave

        Ptr<Record> operator*() const { return node->owner.as<Record>(); }
        void operator++() { *this = {next}; }
        bool operator==(std::nullptr_t) const { return !node; }
    };

    Ptr<ListNode> first;

    Iterator begin() const { return {first}; }
    std::nullptr_t end() const { return nullptr; }
};

/// `for (const Ptr<SoundVoice> voice : records<SoundVoice>(group->voices))`
template <class Record>
ListRecords<Record> records(const ListHead& list) {
    return {list.first};
}

}  // namespace title
