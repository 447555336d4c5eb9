// Jump tables of the image. They say which piece of the game's own code a number leads to, by its address there.
#pragma once

#include <algorithm>
#include <cstddef>
#include <span>

#include "guest/guest.h"

namespace title {

/// What to do in one state. `state` only tells readers which one that is: the image decides which row a state takes.
/// Rows of other shapes have it, too.
template <class State, class... Arguments>
struct StateStep {
    u32 place;
    State state;
    void (*take)(Arguments... arguments);
};

/// Returns the row for a number: the one with the address that the image's table has there. Each row begins with an
/// address, `place`. Null for a number outside the table.
template <class Row, std::size_t count>
const Row* find_case(const Row (&rows)[count], std::span<const u32> table, u32 number) {
    if (number < table.size()) {
        for (const Row& row : rows) {
            if (row.place == table[number]) {
                return &row;
            }
        }
    }
    return nullptr;
}

template <class Row, std::size_t count, u32 length>
const Row* find_case(const Row (&rows)[count], Array<const u32, length> table, u32 number) {
    return find_case(rows, table.first(length), number);
}

/// The same for a table with as many entries as there are rows.
template <class Row, std::size_t count>
const Row* find_case(const Row (&rows)[count], Ptr<const u32> table, u32 number) {
    return find_case(rows, items(table, count), number);
}

/// The same where numbers share entries of the table: `entries` has the one of each number.
template <class Row, std::size_t count>
const Row* find_case(const Row (&rows)[count], Ptr<const u32> table, std::span<const u8> entries, u32 number) {
    return number < entries.size() ? find_case(rows, table, entries[number]) : nullptr;
}

/// Numbers that the image has a table of its own for.
struct CaseRange {
    u32 first, count;
    Ptr<const u8> cases;  // which entry each number has; null: one after the other
    Ptr<const u32> entries;
    u32 entry_count;
};

/// The same for numbers that lie in several ranges. Null also for what the image gives no row.
template <class Row, std::size_t count>
const Row* find_case(const Row (&rows)[count], std::span<const CaseRange> ranges, u32 number) {
    for (const CaseRange& range : ranges) {
        if (const u32 index = number - range.first; index < range.count) {
            return find_case(rows, items(range.entries, range.entry_count), range.cases ? range.cases[index] : index);
        }
    }
    return nullptr;
}

/// Returns the value for a number of the image's table, where the places of the values in the game's own code are not
/// known, but their order is. Numbers can share a value. Null for a number outside the table.
template <class Value, std::size_t count>
const Value* find_ranked(const Value (&values)[count], std::span<const u32> table, u32 number) {
    if (number >= table.size()) {
        return nullptr;
    }
    std::size_t rank = 0;
    for (auto other = table.begin(); other != table.end(); ++other) {
        rank += *other < table[number] && std::find(table.begin(), other, *other) == other;
    }
    return rank < count ? &values[rank] : nullptr;
}

template <class Value, std::size_t count, u32 length>
const Value* find_ranked(const Value (&values)[count], Array<const u32, length> table, u32 number) {
    return find_ranked(values, table.first(length), number);
}

/// The same for a table with as many entries as there are values.
template <class Value, std::size_t count>
const Value* find_ranked(const Value (&values)[count], Ptr<const u32> table, u32 number) {
    return find_ranked(values, items(table, count), number);
}

}  // namespace title
