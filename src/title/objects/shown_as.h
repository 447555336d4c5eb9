// What others meet of an object: the values of its `shown`.
#pragma once

#include "guest/guest.h"

namespace title {

namespace ShownAs {
enum : u8 {
    nothing = 0,
    shape = 1,     // its models, triangle by triangle
    body = 2,      // its volume, as of a character
    passable = 4,  // nobody is held up by it
};
}  // namespace ShownAs

}  // namespace title
