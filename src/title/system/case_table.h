// Jump tables of the image. They say which piece of the game's own code a number leads to, by its address there.
#pragma once

#include <cstddef>

#include "guest/guest.h"

namespace title {

/// Returns the row for a number: the one with the address that the image's table has there. Each row begins with an
/// address, `place`, and stands for one entry of the table. Null for a number outside the table.
template <class Row, std::size_t count>
const Row* find_case(const Row (&rows)[count], Ptr<const u32> table, u32 number) {
    if (number < count) {
        for (const Row& row : rows) {
            if (row.place == table[number]) {
                return &row;
            }
        }
    }
    return nullptr;
}

}  // namespace title
